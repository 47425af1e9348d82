#include "match/event/EventGate.h"

#include <map>

#include "match/MatchReset.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

namespace EventGate {
namespace {

std::map<PlayerEventType, std::int32_t> lastIndex;
const bool isReset = MatchReset::Add(Forget);

bool IsHost(const online::RelayPlayerPtr& from) { return RoomKey::line && RoomKey::line->MasterNumber() == from->number; }

bool Drives(const online::RelayPlayerPtr& from, const PlayingData* player) {
    if (!player) return false;
    return player->isBot() || !player->m_photonplayer ? IsHost(from) : player->m_photonplayer->number == from->number;
}

// Who ended his turn: he himself, or anybody once he is gone or his time is over.
bool MayEndTurn(const PlayerEventData& e, const online::RelayPlayerPtr& from) {
    if (!e.Formula["playerEnd"].isHave) return IsHost(from);
    const PlayingData* ended = PlayingData::OfSeat(e.Formula["playerEnd"].ValueInt());
    if (!ended || Drives(from, ended) || !ended->isAlive()) return true;
    return ended->isMyTurn() && ended->isTimeOver();
}

}  // namespace

std::string_view Refusal(const PlayerEventData& e, const online::RelayPlayerPtr& from) {
    if (!from) return {};  // offline
    const PlayingData* about = PlayingData::OfSeat(e.UserSeat);
    switch (e.Event) {
        case PlayerEventType::PlayerMove:
        case PlayerEventType::PlayerTakeAction:
        case PlayerEventType::Message: return Drives(from, about) ? "" : "speaks for a player of another";
        case PlayerEventType::PlayerChooseGround: return IsHost(from) || Drives(from, about) ? "" : "opens blocks in another's name";
        case PlayerEventType::Update:
            return IsHost(from) || Drives(from, about ? about : PlayingData::OfSeat(PlayingRoom::PlayerTurn.Int())) ? "" : "changes what is not his";
        case PlayerEventType::EndTurn: return MayEndTurn(e, from) ? "" : "ends another's turn";
        case PlayerEventType::Next:
        case PlayerEventType::RoomInfomation: return IsHost(from) ? "" : "is not the host";
        case PlayerEventType::Broadcast:
            if (e.Message == "DiractWalking" && !Drives(from, PlayingData::OfSeat(e.Formula["playerID"].ValueInt()))) return "moves a player of another";
            return e.Message == "ChangeFlag" && !IsHost(from) ? "is not the host" : "";
        default: return {};
    }
}

bool isCheckCallBackIndexDtas(PlayerEventType type, std::int32_t number) {
    const auto [last, isFirst] = lastIndex.try_emplace(type, number);
    if (isFirst) return true;
    if (last->second >= number) return false;
    last->second = number;
    return true;
}

void Forget() { lastIndex.clear(); }

}  // namespace EventGate
