#include "match/event/EventGate.h"

#include <algorithm>
#include <array>
#include <map>

#include "gamedata/match/ActionData.h"
#include "match/MatchReset.h"
#include "match/board/BlockObj.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

namespace EventGate {
namespace {

std::map<PlayerEventType, std::int32_t> lastIndex;
const bool isReset = MatchReset::Add(Forget);

bool Drives(const Sender& from, const PlayingData* player) {
    if (!player) return false;
    return player->isBot() || !player->m_photonplayer ? from.isHost : player->m_photonplayer->number == from.player->number;
}

// The blocks and seats that the event itself is about. Records look up their own.
bool IsOnBoard(const PlayerEventData& e) {
    const auto areBlocks = [&](std::string_view tag) {
        return std::ranges::all_of(e.Formula.GetFormulas(EventKey::blockID, tag),
                                   [](const auto& id) { return BlockObj::GetBlock(id->ValueInt()) || id->ValueInt() == -1; });
    };
    const auto isSeat = [&](std::string_view name) { return !e.Formula[name].isHave || PlayingData::OfSeat(e.Formula[name].ValueInt()); };
    if (e.UserSeat != -1 && !PlayingData::OfSeat(e.UserSeat)) return false;
    switch (e.Event) {
        case PlayerEventType::PlayerMove: return areBlocks(EventKey::walk);
        case PlayerEventType::PlayerTakeAction:
            return BlockObj::GetBlock(e.Formula[EventKey::blockID].ValueInt()) &&
                   ActionData::GetActionData(e.Formula[EventKey::action].Text);
        case PlayerEventType::PlayerChooseGround:
            return areBlocks(EventKey::Header::openBlock) && areBlocks(EventKey::Header::readybrakeBlock);
        case PlayerEventType::Broadcast: return areBlocks(EventKey::walk) && isSeat(EventKey::playerID);
        case PlayerEventType::EndTurn:
        case PlayerEventType::Next: return isSeat(EventKey::playerStart) && isSeat(EventKey::playerEnd);
        default: return true;
    }
}

// Words of a waiting room that only its host may say.
bool IsHostsWord(std::string_view broadcast) {
    return std::ranges::count(std::array<std::string_view, 5>{"kick", "already", "startarena", "updateroom", "ChangeFlag"}, broadcast) > 0;
}

const PlayingData* Ended(const PlayerEventData& e) {
    return e.Formula[EventKey::playerEnd].isHave ? PlayingData::OfSeat(e.Formula[EventKey::playerEnd].ValueInt()) : nullptr;
}

}  // namespace

Sender SenderOf(const online::RelayPlayerPtr& player) {
    return {player, player && RoomKey::line && RoomKey::line->MasterNumber() == player->number};
}

std::string_view Refusal(const PlayerEventData& e, const Sender& from) {
    const PlayingData* about = PlayingData::OfSeat(e.UserSeat);
    switch (e.Event) {
        case PlayerEventType::PlayerMove:
        case PlayerEventType::PlayerTakeAction: return Drives(from, about) ? "" : "speaks for a player of another";
        case PlayerEventType::Message:  // before a match there are no seats: whoever the relay names speaks
            return PlayingData::players.empty() || Drives(from, about) ? "" : "speaks for a player of another";
        case PlayerEventType::PlayerChooseGround: return from.isHost || Drives(from, about) ? "" : "opens blocks in another's name";
        case PlayerEventType::EndTurn: return from.isHost || Ended(e) ? "" : "is not the host";
        case PlayerEventType::Next:
        case PlayerEventType::RoomInfomation: return from.isHost ? "" : "is not the host";
        case PlayerEventType::Broadcast:
            if (e.Message == "DiractWalking" && !Drives(from, PlayingData::OfSeat(e.Formula[EventKey::playerID].ValueInt())))
                return "moves a player of another";
            return IsHostsWord(e.Message) && !from.isHost ? "is not the host" : "";
        default: return {};
    }
}

std::string_view Untimely(const PlayerEventData& e, const Sender& from) {
    if (!IsOnBoard(e)) return "speaks of what is not there";
    if (e.Event == PlayerEventType::Update) {
        const PlayingData* about = PlayingData::OfSeat(e.UserSeat);
        return from.isHost || Drives(from, about ? about : PlayingData::OfSeat(PlayingRoom::PlayerTurn.Int())) ? ""
                                                                                                               : "changes what is not his";
    }
    // Who ended his turn: he himself, or anybody once he is gone or his time is over.
    const PlayingData* ended = e.Event == PlayerEventType::EndTurn ? Ended(e) : nullptr;
    return !ended || Drives(from, ended) || !ended->isAlive() || (ended->isMyTurn() && ended->isTimeOver()) ? "" : "ends another's turn";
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
