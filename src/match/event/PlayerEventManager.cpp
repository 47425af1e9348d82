/*
 * Sends this client's events and takes in those of the room. The On functions fill a
 * PlayerEventData, and Send turns it into text for the relay or, offline, passes it straight to
 * ReturnMessage. ReturnMessage parses and checks it, plays talk at once and hands whatever changes
 * the match to EventOrder, which later calls Play and so PlayEvent. The history is kept here too:
 * lastHeard lets a client compare what it received with what the host did, and underWay feeds
 * HasPlayedAll.
 */
#include "match/event/PlayerEventManager.h"

#include <map>
#include <set>
#include <unordered_set>

#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/UniKey.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/event/Broadcast.h"
#include "match/event/ChooseGround.h"
#include "match/event/EndTurn.h"
#include "match/event/EventGate.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/event/RoomSetup.h"
#include "match/event/TakeAction.h"
#include "match/event/Update.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "match/room/PlayingRoom.h"
#include "match/turn/TurnBaseManager.h"

namespace {

// 524288 bytes, checked before the text is parsed.
constexpr std::size_t mostBytes = 512 << 10;

PlayerEventData m_Callback;
std::set<std::string> underWay;  // sent, and not yet received

// Those that change the match, or ask for its state.
bool IsOrdered(const PlayerEventData& e) {
    switch (e.Event) {
        case PlayerEventType::RoomInfomation:
        case PlayerEventType::EndTurn:
        case PlayerEventType::Next:
        case PlayerEventType::PlayerTakeAction:
        case PlayerEventType::PlayerMove:
        case PlayerEventType::PlayerChooseGround:
        case PlayerEventType::Update:
        case PlayerEventType::GameOver: return true;
        // Of the broadcasts, these three wait in order; others play as soon as they arrive.
        case PlayerEventType::Broadcast: return e.Message == "DiractWalking" || e.Message == "ChangeFlag" || e.Message == "reconnect";
        default: return false;
    }
}

void Send(PlayerEventData data) {
    if (Reconnect::IsAway()) return;  // it would come from an earlier moment of the match
    // A part keeps the name that NamePart gave it, by which EventOrder::Add recognises it. Other
    // events draw a random key.
    if (data.Uni.empty()) data.Uni = Service::String::RandomUniKey(0, true);
    if (PlayerEventManager::send && IsOrdered(data)) underWay.insert(data.Uni);
    const std::string text = data.PushDataToString();
    if (PlayerEventManager::send) PlayerEventManager::send(std::string(core::NameOf(data.Event)), text);
    else PlayerEventManager::ReturnMessage(text, nullptr);
}

void Send(PlayerEventType type, const PlayingData* player, const Service::Formula& formula, const std::string& part = {}) {
    PlayerEventData data{.Event = type, .UserSeat = PlayerEventManager::ValidateSeat(player), .Uni = part};
    data.Amount = PlayingRoom::TurnRunningNumber.Int();
    data.Formula.AddFormulas(formula);
    Send(std::move(data));
}

struct Told {
    double since = 0;
    int lines = 0;
};
std::map<std::int32_t, Told> told;  // by the sender's number

// Logs at most ten lines a second for each sender.
void Complain(const online::RelayPlayerPtr& from, std::string_view what) {
    Told& t = told[from ? from->number : 0];
    // A line more than a second after the count began opens a new one. Within that second the
    // eleventh line is counted but not logged.
    if (engine::RealTime() - t.since > 1) t = {engine::RealTime(), 0};
    if (++t.lines <= 10) engine::LogWarning("event from " + (from ? from->userId : "this game") + ": " + std::string(what));
}

// A received event.
struct Heard {
    PlayerEventData event;
    EventGate::Sender from;  // its player is null offline
    std::string before = {};        // the event that came before it
    RoomLine::Values hosts = {};  // with the next turn: the match as its host had it
};
constexpr int mostInTurn = 100;  // events of one guest; honest ones send a dozen
std::map<std::int32_t, int> heardInTurn;  // by the sender's number
std::string lastHeard;
std::unordered_set<std::size_t> heardTexts;
const bool isReset = MatchReset::Add([] {
    lastHeard.clear();
    underWay.clear();
    heardTexts.clear();
    heardInTurn.clear();
    told.clear();
});

// The player who walks or acts; -1 if nobody does.
std::int32_t SeatOfActor(const PlayerEventData& e) {
    // A broadcast names its player in the formula, since OnBroadcast leaves UserSeat at -1.
    if (e.Event == PlayerEventType::Broadcast) return e.Formula[EventKey::playerID].isHave ? e.Formula[EventKey::playerID].ValueInt() : -1;
    return e.Event == PlayerEventType::PlayerMove || e.Event == PlayerEventType::PlayerTakeAction ? e.UserSeat : -1;
}

// Between two turns every client takes over the host's match, in case something went differently here after all. This is only
// right if both have received the same events: the host names the last one that it had played. A client that is back and has
// received none since then has missed it.
void TakeHostsMatch(const Heard& next) {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    const bool isBack = Reconnect::IsBack();
    if (!turn || !turn->IsReady()) return;
    // If the host's after says k7 and k7 came before this event here too, the histories agree. If
    // k6 did, the client keeps its own match. A client that is back also passes with an empty
    // before, which OnReturn brings about.
    if (next.event.Formula[EventKey::after].Text != next.before && !(isBack && next.before.empty())) return;
    // TakeOver stands first so that it runs in both cases; a client that is back takes the room's
    // match even if TakeOver returns false.
    if (RoomKey::line->TakeOver(next.hosts) || isBack) ArenaManager::Instant->TakeRoomsMatch();
    Reconnect::OnCaughtUp();
}

void PlayEvent(const Heard& heard) {
    const PlayerEventData& e = heard.event;
    PlayingData* sender = PlayingData::OfSeat(e.UserSeat);
    const auto HasBegun = [](std::int32_t turn) { return TurnBaseManager::Get() && TurnBaseManager::Get()->HasBegun(turn); };
    // A function and not a value, because the check also notes the number: asked twice for one
    // event, it would refuse the second time. So it is called just where the event would otherwise
    // count.
    const auto isNew = [&] { return EventGate::isCheckCallBackIndexDtas(e.Event, e.Amount); };
    const bool isOut = sender && !sender->hasHeartLeft();  // without hearts a player can't act any more
    switch (e.Event) {
        case PlayerEventType::Regis:
            Playing::PlayingInfo(e.Message).Update({.isEnable = true});  // written by the player's own client only
            PlayerEventManager::onRegister(e.Message);
            break;
        case PlayerEventType::RoomInfomation: EventRenderManager::RoomSetup::Callback(); break;
        case PlayerEventType::EndTurn:
            // During turn 7 an EndTurn with 8 counts, and one with 7 comes too late. Before turn 0
            // has begun, the number doesn't matter.
            if (e.Amount > PlayingRoom::TurnRunningNumber.Int() || !HasBegun(0))
                EventRenderManager::EndTurn::OnCallbackEndTurn(sender, e.Formula, e.Amount);
            break;
        case PlayerEventType::Next:
            if (HasBegun(e.Amount)) break;
            // First the host's values, then the new turn that builds on them. Offline there is no
            // host to follow.
            if (heard.from.player) TakeHostsMatch(heard);
            EventRenderManager::EndTurn::OnCallbackNextTurn(sender, e.Formula, e.Amount);
            break;
        case PlayerEventType::PlayerTakeAction:
            if (isOut) break;
            // isNew stands first, so the number is noted even when the setting allows more
            // actions.
            if (!isNew() && !GameSetting::setting().isUnlimitedActionCount) {
                // A new host may repeat what the last one did for a bot.
                if (!heard.from.isHost) Complain(heard.from.player, "PlayerTakeAction: acts twice in a turn");
                break;
            }
            EventGate::OnAction(e);
            EventRenderManager::TakeAction::Callback(sender, e.Formula, e.Amount);
            break;
        case PlayerEventType::PlayerMove:
            if (!isOut && isNew()) EventRenderManager::Walk::Callback(sender, e.Formula, e.Amount, {});
            break;
        case PlayerEventType::PlayerChooseGround: EventRenderManager::ChooseGround::Callback(sender, e.Formula); break;
        case PlayerEventType::Update: EventRenderManager::Update::Callback(sender, e.Formula, e.Amount); break;
        case PlayerEventType::Broadcast: EventRenderManager::Broadcast::Callback(e.Message, e.Formula); break;
        case PlayerEventType::Message:
            PlayerEventManager::onMessage(e.UserSeat, e.Formula);
            break;
        case PlayerEventType::GameOver:
            if (TurnBaseManager* turn = TurnBaseManager::Get()) {
                // A client that was away may have missed the cause: it believes the host.
                const bool isCertain = !heard.from.player || (Reconnect::IsBack() && heard.from.isHost);
                if (!turn->OnToldGameOver(e.Amount, e.Formula, isCertain)) Complain(heard.from.player, "GameOver: the match goes on here");
            }
            break;
        default: break;
    }
}

// An event may be sent, and offline played, while another plays.
void Play(const Heard& heard) {
    // Kept in a local, since a callback may play another event inside this one. A std::exception
    // is logged below and doesn't leave Play, so the outer event is restored in that case too.
    PlayerEventData outer = std::exchange(m_Callback, heard.event);
    try {
        PlayEvent(heard);
    } catch (const std::exception& e) {
        Complain(heard.from.player, std::string(core::NameOf(heard.event.Event)) + ": " + e.what());
    }
    m_Callback = std::move(outer);
}

}  // namespace

void PlayerEventManager::OnPlayerRegister(const std::string& playerID) { Send({.Event = PlayerEventType::Regis, .Message = playerID}); }
void PlayerEventManager::OnBroadcast(const std::string& name, const Service::Formula& f, const std::string& part) {
    PlayerEventData data{.Event = PlayerEventType::Broadcast, .Message = name, .Amount = PlayingRoom::TurnRunningNumber.Int(), .Uni = part};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnPlayerChooseGround(const PlayingData* p, const Service::Formula& f, const std::string& part) {
    Send(PlayerEventType::PlayerChooseGround, p, f, part);
}
void PlayerEventManager::OnPlayerTakeAction(const PlayingData* p, const Service::Formula& f) {
    Send(PlayerEventType::PlayerTakeAction, p, f);
}
void PlayerEventManager::OnPlayerMove(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::PlayerMove, p, f); }
void PlayerEventManager::OnUpdate(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::Update, p, f); }
// The number comes from the caller, not from the current turn; PlayEvent compares it with the turn
// that runs when the event is played.
void PlayerEventManager::OnEndTurn(const PlayingData* p, const Service::Formula& f, std::int32_t turnNumber) {
    PlayerEventData data{.Event = PlayerEventType::EndTurn, .UserSeat = ValidateSeat(p), .Amount = turnNumber};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnNextTurn(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::Next, p, f); }
void PlayerEventManager::OnMessage(const PlayingData* p, const Service::Formula& f) {
    PlayerEventData data{.Event = PlayerEventType::Message, .UserSeat = ValidateSeat(p)};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnSetupRoom(const PlayingData* p, const Service::Formula& f) {
    PlayerEventData data{.SenderEvent = DeviceSide::Server,
                         .Event = PlayerEventType::RoomInfomation,
                         .UserSeat = ValidateSeat(p),
                         .Amount = PlayingRoom::TurnRunningNumber.Int()};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnGameOver(std::int32_t winner, std::string_view caseOfWin) {
    // The winner goes into Amount and into the formula, and OnToldGameOver receives both.
    PlayerEventData data{.Event = PlayerEventType::GameOver, .Amount = winner};
    data.Formula.AddFormula(EventKey::winner, winner);
    data.Formula.AddFormula(EventKey::case_of_win, caseOfWin);
    Send(std::move(data));
}

void PlayerEventManager::ReturnMessage(std::string_view text, const online::RelayPlayerPtr& from) {
    if (text.size() > mostBytes) return Complain(from, "too large");
    // Shared, because the queued function outlives this call. SenderOf runs now, as another player
    // may be host by the time the event plays.
    const auto heard = std::make_shared<Heard>(Heard{PlayerEventData::PushStringToData(text), EventGate::SenderOf(from)});
    const PlayerEventData& e = heard->event;
    // Comes before the refusals below, or a refused event of this client would keep HasPlayedAll
    // false.
    underWay.erase(e.Uni);
    if (e.Event == PlayerEventType::none) return Complain(from, "not an event");
    if (!from) return Play(*heard);  // offline
    const auto refuse = [from, type = e.Event](std::string_view why) {
        Complain(from, std::string(core::NameOf(type)) + ": " + std::string(why));
    };
    if (const std::string_view refusal = EventGate::Refusal(e, heard->from); !refusal.empty()) return refuse(refusal);
    if (!IsOrdered(e)) return EventGate::IsTalkingTooFast(heard->from) ? refuse("talks too fast") : Play(*heard);
    // Next starts a new count. The 100th ordered event of a guest in a turn still passes, the
    // 101st is refused; the host isn't counted.
    if (e.Event == PlayerEventType::Next) heardInTurn.clear();
    else if (!heard->from.isHost && ++heardInTurn[from->number] > mostInTurn) return refuse("is one of too many in this turn");
    if (!heardTexts.insert(std::hash<std::string_view>()(text)).second) return refuse("came twice");
    // Read on arrival: when the event gets its turn in the queue, the room may hold newer values.
    if (e.Event == PlayerEventType::Next) heard->hosts = RoomKey::line->Written();
    // Taken before lastHeard moves on. If A and then B arrive, B carries A in before, whether or
    // not A has been played by then.
    heard->before = lastHeard;
    if (e.Event != PlayerEventType::Broadcast || e.Message != "reconnect") lastHeard = e.Uni;  // that changes nothing
    EventOrder::Add({.key = e.Uni, .seat = SeatOfActor(e), .play = [heard, refuse] {
                         const std::string_view refusal = EventGate::Untimely(heard->event, heard->from);
                         refusal.empty() ? Play(*heard) : refuse(refusal);
                     }});
}

// A departure takes a place in the history like an event: after "left 3", the next ordered event
// has that text in before. A host and a client that saw it at different points may therefore
// disagree in TakeHostsMatch.
void PlayerEventManager::OnLeft(std::int32_t seat) { lastHeard = "left " + std::to_string(seat); }

void PlayerEventManager::OnReturn() {
    EventGate::Forget();  // some of this client's events have not reached anybody
    // An empty lastHeard is what TakeHostsMatch accepts from a client that is back.
    lastHeard.clear();
    underWay.clear();
}

std::int32_t PlayerEventManager::ValidateSeat(const PlayingData* player) { return player ? player->userSeat() : -1; }
const PlayerEventData& PlayerEventManager::Playing() { return m_Callback; }
const std::string& PlayerEventManager::LastHeard() { return lastHeard; }
bool PlayerEventManager::HasPlayedAll() {
    // Online, nothing may be under way or queued, and the event that EventOrder plays has to be
    // the one in m_Callback. Between events both keys are empty, so that holds; while an event's
    // animations run on after Play has returned, it doesn't.
    return GameSetting::setting().IsOffline() || (underWay.empty() && !EventOrder::IsWaiting() && EventOrder::Playing() == m_Callback.Uni);
}
