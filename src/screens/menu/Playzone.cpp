/*
 * Takes the player from the menu into a match, and back if that fails. The buttons for a match and
 * OnTryHero end in OnGotoWaittingRoom, whose GoTo makes the ticket, hides the menu and then lets
 * Search begin. An online search leads to Arrive or ComeBack, while an offline one hands over at
 * once. playingMode decides what can be pressed, isOnTheWay holds while the outcome is open, and
 * the caller and the search share one ticket.
 */
#include "screens/menu/Playzone.h"

#include "engine/Log.h"
#include "foundation/sound/Sound.h"
#include "match/player/OwnLoadout.h"
#include "match/relay/RoomConnect.h"
#include "player/UserData.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/FlowParts.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/SelectModePage.h"

using LaunchType = LaunchMode::LaunchType;

namespace {

constexpr float longestSearch = 30;  // seconds in which nothing can be pressed

void Tell(const Playzone::Entry& entry, const std::string& state) {
    if (entry.state) entry.state(state);
}

}  // namespace

MainMenuPage& Playzone::menu() const { return *GetNode()->GetAbove<MainMenuPage>(); }

void Playzone::InitPlayzone() {
    isOnTheWay = false;
    OnPlayBtnState(PlayingMode::normal);
    const auto* rules = LaunchMode::Find(LaunchType::COMPETE);
    note->text = rules ? rules->Name() : "";
}

void Playzone::OnPlayBtnState(PlayingMode mode) {
    if (mode == PlayingMode::cancelFinding && playingMode != mode) Sound::Play(Sound::Playlist().sfx_room_matching);  // a longer search
    playingMode = mode;
    const bool isLocked = mode == PlayingMode::locktoPlay, isSearching = isLocked || mode == PlayingMode::cancelFinding;
    t_locktoPlay->SetActive(isSearching);
    if (isSearching) ui_btnCancelFinding->isEnabled = !isLocked;
    if (InterfaceSystem* system = InterfaceSystem::instan()) system->NotClickAll(isLocked);
    // Every call ends the time limit. Search therefore sets the lock first and starts the timer
    // after it; in the other order the timer would be deleted at once.
    if (patience) patience->StopAndDelete();
}

// ---- buttons

void Playzone::OnCOMPETE_SOLO() { OnCOMPETE("mode_ffa", JoinType::join, LaunchType::COMPETE); }
void Playzone::OnCOMPETE_TEAM() { OnCOMPETE("mode_team", JoinType::party, LaunchType::PARTY); }

// A player with unclaimed rewards of an old season sees those first, and has to press again.
void Playzone::OnCOMPETE(const std::string& modeID, JoinType join, LaunchType launch) {
    // The answer counts only if it comes during the call below. A later one sets a flag that is no
    // longer read, and shared ownership keeps that flag alive until then.
    const auto isNothingLeft = std::make_shared<bool>(false);
    FlowParts::Get().screens.ShowSeasonReward([isNothingLeft] { *isNothingLeft = true; });
    if (*isNothingLeft) OnGotoWaittingRoom({.modeID = modeID, .joinType = join, .launchType = launch});
}

void Playzone::OnSelectMode() { MainMenuPage::LeaveMenu(SelectModePage::OpenPage); }

void Playzone::OnCloseFinding() {
    OnPlayBtnState(PlayingMode::none);
    RoomConnect::OnStopJoinToRoom();
}

// ---- into a room

Playzone::Ticket Playzone::OnGotoWaittingRoom(const Entry& entry) {
    return MainMenuPage::Instant && Owner::User ? MainMenuPage::Instant->playzone->GoTo(entry) : nullptr;
}

Playzone::Ticket Playzone::GoTo(const Entry& entry) {
    engine::LogInfo("to a match: " + entry.modeID + ' ' + std::string(core::NameOf(entry.joinType)) + ' ' + entry.roomname + ' ' +
                    std::string(core::NameOf(entry.permission)) + ' ' + std::string(core::NameOf(entry.launchType)));
    Tell(entry, "start");
    const Ticket ticket =
        PlayingCompact::Init(*Owner::User, entry.modeID, entry.joinType, entry.permission, entry.roomname, entry.launchType);
    Tell(entry, "preparing");
    OnPlayBtnState(PlayingMode::none);
    // Set before the pages close, so that whoever asks IsOnTheWay while they do already gets true.
    isOnTheWay = true;
    menu().CloseAll();
    menu().ShowHeroOnly();
    // The search holds the same ticket that is returned here, so what the caller adds before it
    // begins, as OnTryHero does, takes part in it.
    menu().HideInterface([this, entry, ticket] { Search(entry, ticket); }, false);
    return ticket;
}

void Playzone::Search(const Entry& entry, const Ticket& ticket) {
    Tell(entry, "findingroom");
    const bool isOffline = entry.joinType == JoinType::offline || entry.joinType == JoinType::tryhero;
    // There is no lock, time limit or callback on this way, so neither Arrive nor ComeBack
    // follows, and isOnTheWay stays true.
    if (isOffline) return RoomConnect::OnHandleJoinToRoom(ticket, {}, {}, {});  // the match begins at once, and closes the menu
    OnPlayBtnState(PlayingMode::locktoPlay);
    patience = Service::Timmer::Wait(longestSearch, GetNode(), [this, entry] {
        ErrorHandle::Photon::RoomError(ErrorHandle::Photon::ErrorType::Timeout, "findingroom");
        ComeBack(entry);
    });
    // The answers may come when the zone is gone, so they hold a reference that is checked before
    // use.
    const engine::Ref<Playzone> zone = this;
    RoomConnect::OnHandleJoinToRoom(
        ticket,
        [zone, entry, ticket] {
            if (zone) zone->Arrive(entry, ticket);
        },
        [zone, entry] {
            // Does nothing once Arrive or ComeBack has settled the outcome; otherwise the menu
            // could return over an open room.
            if (zone && zone->isOnTheWay) zone->ComeBack(entry);
        },
        [zone, entry](const online::OperationResponse& refusal) {
            // The refusal is told even if the zone is gone. A handler in the entry replaces the
            // usual message.
            entry.failure ? entry.failure(refusal) : ErrorHandle::Photon::ConnectError(refusal);
            if (zone) zone->ComeBack(entry);
        });
}

void Playzone::Arrive(const Entry& entry, const Ticket& ticket) {
    Tell(entry, "finish-findingroom");
    isOnTheWay = false;
    // Lifts the lock and ends the time limit, which would otherwise report a timeout in the room.
    OnPlayBtnState(PlayingMode::none);
    menu().GoAway(WaitingRoom::Open(ticket), false);
}

void Playzone::ComeBack(const Entry& entry) {
    Tell(entry, "fail-findingroom");
    isOnTheWay = false;
    menu().OnBackfromWaittingRoom();
}

void Playzone::OnTryHero(const PlayingCompact::UserCharacter& character) {
    // Without a menu or a user there is no ticket to complete.
    if (const auto ticket = OnGotoWaittingRoom({.joinType = JoinType::tryhero, .launchType = LaunchType::PRACTICE}))
        ticket->ucharacter = character;
}
