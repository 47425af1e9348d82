/*
 * Decides whether an event from a client may be played, answering with an empty text for yes or
 * with the reason against it. Refusal asks whether this sender may send such an event; Untimely
 * compares it with the board, the turn and what has happened so far. For that, OnTurn, OnAction
 * and OnDirectWalk must record the match as it proceeds, since FaultInTurn and FaultInCause look
 * those records up. FaultInCause also uses them up, so Untimely is to be asked once per event.
 * Forget empties the records for the next match.
 */
#include "match/event/EventGate.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <set>

#include "engine/Time.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/MatchReset.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockObj.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "match/room/PlayingRoom.h"
#include "match/turn/TurnBaseManager.h"

namespace EventGate {
namespace {

// Counted back from the present turn, which is kept too: OnTurn(10) drops the records up to turn 6
// and keeps 7, 8, 9 and 10.
constexpr std::int32_t turnsKept = 3;

std::map<PlayerEventType, std::int32_t> lastIndex;
std::map<std::int32_t, std::int32_t> seatOfTurn;
// The block at which the latest recorded action aimed. FaultInCause clears it, so one action
// accounts for at most one opening.
struct Action {
    std::int32_t seat = -1, blockID = -1;
} lastAction;
// A recorded walk waits here for the broadcast with the same seat and block. `turn` lets OnTurn
// drop it if none comes.
struct DirectWalk {
    std::int32_t seat, blockID, turn;
};
std::vector<DirectWalk> directWalks;
struct Talk {
    double since = 0;
    int count = 0;
};
std::map<std::int32_t, Talk> talks;  // by the sender's number
const bool isReset = MatchReset::Add(Forget);

// Compares relay numbers, and needs a non-null from.player as soon as the player has a client.
bool IsOwn(const Sender& from, const PlayingData* player) {
    return player && player->m_photonplayer && player->m_photonplayer->number == from.player->number;
}
// A bot, or a player without a client, is driven by the host. Any other player is driven by their
// own client alone, so the host does not speak for them here.
bool Drives(const Sender& from, const PlayingData* player) {
    if (!player) return false;
    return player->isBot() || !player->m_photonplayer ? from.isHost : IsOwn(from, player);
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

// Messages of a waiting room that only its host may send.
bool IsHostsWord(std::string_view broadcast) {
    constexpr std::array<std::string_view, 7> words{"kick",       "already",           "startarena", "lobby_refresh",
                                                    "updateroom", "onmatchedcallback", "ChangeFlag"};
    return std::ranges::count(words, broadcast) > 0;
}

// Answers -1 for none and for several alike, so an event that names two blocks does not match a
// single recorded target.
std::int32_t BlockOf(const PlayerEventData& e, std::string_view tag) {
    const auto blocks = e.Formula.GetFormulas(EventKey::blockID, tag);
    return blocks.size() == 1 ? blocks.front()->ValueInt() : -1;
}

// A player's own walk ends nearby, or further away with some buffs. A player with no way out is flown, hardly ever to a flag.
bool IsInReach(const PlayerEventData& e) {
    if (e.Event == PlayerEventType::Broadcast) return true;  // `FaultInCause` checks what carries the player
    PlayingData* player = e.Event == PlayerEventType::PlayerMove ? PlayingData::OfSeat(e.UserSeat) : nullptr;
    BlockObj *home = player ? player->block() : nullptr, *target = BlockObj::GetBlock(BlockOf(e, EventKey::walk));
    // Only PlayerMove looks up a player above, so a flag record in another event, such as an
    // action, ends here as out of reach.
    if (!home || !target) return false;
    Core::CoreBuff::WalkDir walk(player);
    walk.blocks = BlockAreaSystem::Around(*home, -1, PlayModeData::CurrentPlayModeData()->WalkArea());
    const Blocks open = BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Filter_IgnoreRedZone(walk.blocks));
    if (std::ranges::count(walk.blocks, target)) return true;
    // The plain area did not hold the target. If nothing but the player's own block is open, the
    // warp blocks replace that area; otherwise the buffs' rules may change it before the second
    // look.
    if (open.empty() || open == Blocks{home}) walk.blocks = BlockAreaSystem::GetBlockAvalibleForWarp(*home);
    else walk.CallEvent(Core::Call::calculate);
    return std::ranges::count(walk.blocks, target) > 0;
}

// Nobody is hurt or healed twice by one event. A flag goes to the team of the player who comes to its block.
std::string_view FaultInResults(const PlayerEventData& e) {
    const PlayingData* taker =
        PlayingData::OfSeat(e.Event == PlayerEventType::Broadcast ? e.Formula[EventKey::playerID].ValueInt() : e.UserSeat);
    // Pairs of result and seat: hurt and heal for seat 2 may stand together, but a second hurt for
    // seat 2 may not.
    std::set<std::pair<std::string_view, std::int32_t>> seen;
    for (const auto& record : e.Formula.GetTag(EventKey::eventData)) {
        const bool isFlag = record->Name == EventKey::Header::flagwinner;
        if (!isFlag && record->Name != EventKey::Header::hit) continue;
        const std::int32_t seat = record->GetArg(EventKey::hitSeat).Int();
        const bool isHurt = record->isHaveArg(EventKey::damage) && record->GetArg(EventKey::damage).Int() > 0;
        // A hit with damage above 0 counts as hurt even if it also heals. One with neither stays
        // empty and may repeat.
        const std::string_view what = isFlag ? "flag" : isHurt ? "hurt" : record->isHaveArg(EventKey::heal) ? "heal" : "";
        if (!what.empty() && !seen.emplace(what, seat).second) return "does the same to a player twice";
        if (!isFlag) continue;
        const PlayingData* winner = PlayingData::OfSeat(seat);
        if (!taker || !winner || !winner->isTeamOf(*taker) || BlockOf(e, EventKey::walk) != PlayingRoom::BlockFlagID.Int() ||
            !IsInReach(e))
            return "takes a flag from afar";
    }
    return {};
}

// Outside of walks and actions: a trap hurts a player who fell into it; stones make way for what a player places in their own turn.
std::string_view FaultInUpdate(const PlayerEventData& e) {
    // Each record must pass by itself. For seat 2, a hit on seat 2 passes and one on seat 3 does
    // not. Without a seat (-1), only `update` records and the removal of a stone pass.
    for (const auto& record : e.Formula.GetTag(EventKey::eventData)) {
        if (record->Name == EventKey::Header::update) continue;
        if (e.UserSeat != -1 && record->Name == EventKey::Header::hit && record->GetArg(EventKey::hitSeat).Int() == e.UserSeat) continue;
        const EnvironmentData* lies = EnvironmentData::GetEnvironmentData(record->GetArg(EventKey::Environment::environmentID).String());
        const bool isStone = lies && lies->CallEffect == CallEffect::stone &&
                             record->GetArg(EventKey::Environment::environment_act_type).String() == EventKey::Environment::environment_des;
        if (e.UserSeat != -1 || record->Name != EventKey::Header::environment || !isStone) return "changes what belongs to others";
    }
    return {};
}

// An event outside the steps of a turn needs a cause that every client has seen.
std::string_view FaultInCause(const PlayerEventData& e) {
    if (e.Event == PlayerEventType::PlayerChooseGround) {
        const bool isDug = e.UserSeat == lastAction.seat && BlockOf(e, EventKey::Header::openBlock) == lastAction.blockID &&
                           e.Formula.GetFormulas(EventKey::blockID, EventKey::Header::readybrakeBlock).empty();
        // Cleared whether it matched or not, so a second opening needs a new action.
        lastAction = {};
        return isDug ? "" : "opens a block that was not its target";
    }
    if (e.Event != PlayerEventType::Broadcast || e.Message != "DiractWalking") return {};
    const std::int32_t seat = e.Formula[EventKey::playerID].ValueInt(), to = BlockOf(e, EventKey::walk);
    const auto walk = std::ranges::find_if(directWalks, [&](const DirectWalk& w) { return w.seat == seat && w.blockID == to; });
    if (walk == directWalks.end()) return "moves a player whom nothing carries";
    // Used up, so one recorded walk allows one broadcast.
    directWalks.erase(walk);
    return {};
}

// A client that is back, or has no turn manager, cannot tell, and takes the turn as begun.
bool HasBegun(std::int32_t turn) {
    return Reconnect::IsBack() || !TurnBaseManager::Get() || TurnBaseManager::Get()->HasBegun(turn);
}

// For walks and actions, e.Amount is the turn they were played in; for EndTurn and Next it is the
// turn that follows. With now = 12, EndTurn 13 ends the present turn and 14 is too far ahead.
std::string_view FaultInTurn(const PlayerEventData& e) {
    const std::int32_t now = PlayingRoom::TurnRunningNumber.Int();
    switch (e.Event) {
        case PlayerEventType::PlayerMove:
        case PlayerEventType::PlayerTakeAction: {
            if (e.Amount > now || !HasBegun(e.Amount)) return "belongs to a later turn";
            const std::int32_t playing = PlayingRoom::PlayerTurn.Int();
            const auto turn = seatOfTurn.find(e.Amount);
            const bool isKnown = turn != seatOfTurn.end();
            // The present turn is compared with PlayerTurn, an earlier one with the seat that
            // OnTurn recorded. If no seat is recorded, that does not count against the event.
            if (e.Amount == now ? playing != e.UserSeat : isKnown && turn->second != e.UserSeat) return "plays in another's turn";
            // Only an event that was on its way as its turn ended may come later. A client that was away may not know whose turn it was.
            const bool isLate = playing != e.UserSeat && (e.Amount >= now - turnsKept || Reconnect::IsBack());
            // With now = 12, a late event may come from turn 9, 10 or 11, and from turn 8 only if
            // this client is back. If the same seat is playing again, its older events are
            // refused.
            return e.Amount == now || isLate ? "" : "belongs to an earlier turn";
        }
        case PlayerEventType::EndTurn:
            if (e.Amount == now + 1 && !HasBegun(now)) return "ends a turn that has not begun";
            return e.Amount > now + 1 ? "belongs to a later turn" : "";
        case PlayerEventType::Next: return e.Amount > now + 1 ? "belongs to a later turn" : "";
        default: return {};
    }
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
        case PlayerEventType::PlayerTakeAction: return Drives(from, about) ? "" : "speaks for another client's player";
        case PlayerEventType::Message:  // before a match there are no seats: the relay names the sender
            return PlayingData::players.empty() || Drives(from, about) ? "" : "speaks for another client's player";
        case PlayerEventType::PlayerChooseGround: return from.isHost || Drives(from, about) ? "" : "opens blocks in another's name";
        case PlayerEventType::EndTurn: return from.isHost || Ended(e) ? "" : "is not the host";
        case PlayerEventType::GameOver: {
            const std::string& why = e.Formula[EventKey::case_of_win].Text;
            const bool isTeam = std::ranges::any_of(PlayingData::players, [&](const auto& p) { return p && p->userTeam() == e.Amount; });
            // The sender's role does not matter here, but the reason must be one of these three,
            // and the winner either -1 or a team that some player has.
            const bool isPossible = (why == "kill" || why == "flag" || why == "outofblock") && (e.Amount == -1 || isTeam);
            return isPossible ? "" : "names an impossible end";
        }
        case PlayerEventType::Regis: return e.Message == RoomLine::PlayerIDOf(from.player) ? "" : "registers another player";
        case PlayerEventType::Next:
        case PlayerEventType::RoomInfomation: return from.isHost ? "" : "is not the host";
        case PlayerEventType::Broadcast:
            if (e.Message == "DiractWalking" && !Drives(from, PlayingData::OfSeat(e.Formula[EventKey::playerID].ValueInt())))
                return "moves another client's player";
            if (e.Message.starts_with("replay-")) {
                const PlayingData* asked = PlayingData::OfSeat(e.Formula[EventKey::seat].ValueInt());  // null: the match has been left
                if (asked && !IsOwn(from, asked)) return "answers in another's name";
            }
            return IsHostsWord(e.Message) && !from.isHost ? "is not the host" : "";
        default: return {};
    }
}

// What the event refers to is checked first, then its turn, its results and its cause. The cause
// comes after the others because it uses up its record: an event refused earlier leaves that
// record for the one it belongs to.
std::string_view Untimely(const PlayerEventData& e, const Sender& from) {
    if (!IsOnBoard(e)) return "refers to something that does not exist";
    if (const std::string_view fault = FaultInTurn(e); !fault.empty()) return fault;
    if (!from.isHost && !Reconnect::IsBack())  // a client that is back has not seen everything, and soon takes over the host's match
        for (const auto check : {FaultInResults, FaultInCause})
            if (const std::string_view fault = check(e); !fault.empty()) return fault;
    if (e.Event == PlayerEventType::Update && !from.isHost) {
        const PlayingData* about = PlayingData::OfSeat(e.UserSeat);
        // An update without a seat is put down to the player whose turn it is, so the client that
        // drives that player may send it.
        if (!Drives(from, about ? about : PlayingData::OfSeat(PlayingRoom::PlayerTurn.Int()))) return "changes what belongs to others";
        return FaultInUpdate(e);
    }
    // The player whose turn it is may end it; everybody may if that player is gone or out of time.
    const PlayingData* ended = e.Event == PlayerEventType::EndTurn ? Ended(e) : nullptr;
    if (!ended || e.Amount <= PlayingRoom::TurnRunningNumber.Int()) return {};  // the first turn; or it has ended, and this is not played
    const bool isOver = Drives(from, ended) || !ended->isAlive() || ended->isTimeOver();
    return ended->isMyTurn() && isOver ? "" : "ends another's turn";
}

bool IsTalkingTooFast(const Sender& from) {
    constexpr int mostInSecond = 10;
    Talk& talk = talks[from.player->number];
    // More than a second away from the start of the window opens a new one; abs also covers a
    // clock that has gone back. If the window starts at 5.0, the eleventh message up to 6.0 is too
    // many, and one at 6.1 counts as the first again. The host is counted but not held up.
    if (std::abs(engine::RealTime() - talk.since) > 1) talk = {engine::RealTime(), 0};
    return ++talk.count > mostInSecond && !from.isHost;
}

void OnTurn(std::int32_t number, std::int32_t seat) {
    seatOfTurn[number] = seat;
    seatOfTurn.erase(seatOfTurn.begin(), seatOfTurn.lower_bound(number - turnsKept));
    std::erase_if(directWalks, [&](const DirectWalk& w) { return w.turn < number - turnsKept; });
}
// Replaces the earlier target, so an opening has to be checked before the next action is recorded.
void OnAction(const PlayerEventData& e) { lastAction = {e.UserSeat, e.Formula[EventKey::blockID].ValueInt()}; }
void OnDirectWalk(std::int32_t seat, std::int32_t blockID) {
    directWalks.push_back({seat, blockID, PlayingRoom::TurnRunningNumber.Int()});
}

// Takes the numbers of each type only in rising order and records what it takes, so asking twice
// about one event gives false the second time. After 5, another 5 or a 4 is refused and 7 is
// taken. Types are counted apart: a walk and an action of turn 5 both pass.
bool isCheckCallBackIndexDtas(PlayerEventType type, std::int32_t number) {
    const auto [last, isFirst] = lastIndex.try_emplace(type, number);
    if (!isFirst && last->second >= number) return false;
    // Whatever is not PlayerMove is noted as ActedTurn.
    last->second = number;
    (type == PlayerEventType::PlayerMove ? PlayingRoom::WalkedTurn : PlayingRoom::ActedTurn).Set(number);
    return true;
}

// lastIndex has to go as well: a leftover 12 would refuse turn 1 of the next match as a repeat.
void Forget() {
    lastIndex.clear();
    seatOfTurn.clear();
    directWalks.clear();
    lastAction = {};
    talks.clear();
}

}  // namespace EventGate
