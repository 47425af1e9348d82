/*
 * Keeps a row of seats in step with the people and bots in a room, and runs the count-down before
 * a match. Init builds empty seats; UpdateSeat then compares them with the list from occupants,
 * clears those whose holder is gone, fills free ones and redraws the row. LetGo starts a routine
 * that waits for seats and teams and hands over to CoolDown, which the clip calls again at its end
 * until the stored callback runs. StopLetGo breaks this off at either stage. Init has to come
 * first, since it sets the room and the seats.
 */
#include "screens/lobby/room/LobbySeat.h"

#include "engine/Scene.h"
#include "engine/text/Markup.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/language/Phrases.h"
#include "gamedata/match/PlayModeData.h"
#include "match/bots/BotSystem.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "ui/popups/PopupPage.h"

namespace {

constexpr std::int32_t countDownFrom = 3;

}  // namespace

void LobbySeat::Init(WaitingRoom& room) {
    m_waitingroom = &room;
    // A function set before Init is kept; an empty one is replaced by the list of the real room.
    if (!occupants) occupants = FindOccupants;
    t_Letgo->SetActive(false);
    // The list is emptied as its nodes are destroyed, so a second Init starts from nothing instead
    // of adding to the old seats.
    for (const auto& seat : std::exchange(lobbySeatObjs, {})) engine::Destroy(seat->GetNode());
    // t_Seats must hold at least two places, because clamp needs its bounds in order. With four
    // places, a maxSeat of 1 gives 2 seats, 3 gives 3 and 8 gives 4; three seats share the layout
    // "4".
    const std::int32_t count = std::clamp(room.preparingdata->maxSeat(), 2, std::int32_t(t_Seats.size()));
    layout->LoadLayout(count == 2 ? "2" : "4");
    GetNode()->SetActive(false);
    for (std::int32_t i = 0; i < count; ++i) {
        LobbySeatObj* seat = Service::GameObj::Created(pSeatLobby.Get(), t_Seats[std::size_t(i)].Get());
        seat->GetNode()->SetActive(true);
        seat->Init(i, room);
        lobbySeatObjs.emplace_back(seat);
    }
}

void LobbySeat::Show() {
    GetNode()->SetActive(true);
    UpdateSeat();
}

// People are listed before bots, so if free seats run short in one pass, newly arrived people are
// served first.
std::vector<LobbySeat::Occupant> LobbySeat::FindOccupants() {
    std::vector<Occupant> all;
    for (const auto& person : RoomConnect::players())
        all.push_back({.photonID = person->userId,
                       .playingID = RoomLine::PlayerIDOf(person),
                       .isHost = person->number == RoomConnect::Room()->master,
                       .isSelf = person->isMine});
    BotSystem::InitBotPlayer();
    for (const auto& bot : BotSystem::BotsPlayingData()) all.push_back({bot->m_playerID, bot->m_playerID, true, false, false});
    return all;
}

// Players keep their seats; new ones take the first free seat.
void LobbySeat::UpdateSeat() {
    if (!m_waitingroom || !m_waitingroom->IsReady()) return;
    const std::vector<Occupant> here = occupants();
    // Leavers go first, so that their seats are free for newcomers in the same pass.
    for (const auto& seat : lobbySeatObjs)
        if (!seat->m_isEmpty && !std::ranges::count(here, seat->m_photonID, &Occupant::photonID)) seat->OnExitSeat();
    for (const Occupant& each : here) {
        // Those already seated enter again too, because the host or their playing id may have
        // changed since the last call. Somebody who finds no free seat is passed over until a
        // later call.
        LobbySeatObj* seat = FindSeatByPhotonID(each.photonID);
        if (!seat) seat = FindSeatEmpty();
        if (seat) seat->OnEnterSeat(each);
    }
    for (const auto& seat : lobbySeatObjs) seat->UpdateInterface();
    VerifyBlackList();
}

void LobbySeat::UpdateSeat(const std::string& playingID) {
    if (LobbySeatObj* seat = FindSeatByPlayingID(playingID)) seat->UpdateInterface();
}

// ---- who is where

LobbySeatObj* LobbySeat::Find(const std::function<bool(const LobbySeatObj&)>& is) const {
    for (const auto& seat : lobbySeatObjs)
        if (is(*seat)) return seat.Get();
    return nullptr;
}
LobbySeatObj* LobbySeat::FindSeatByPhotonID(const std::string& id) const {
    return Find([&](const LobbySeatObj& s) { return !s.m_isEmpty && s.m_photonID == id; });
}
LobbySeatObj* LobbySeat::FindSeatByPlayingID(const std::string& id) const {
    return Find([&](const LobbySeatObj& s) { return !s.m_isEmpty && s.m_playingID == id; });
}
LobbySeatObj* LobbySeat::FindSeatEmpty() const {
    return Find([](const LobbySeatObj& s) { return s.m_isEmpty; });
}
LobbySeatObj* LobbySeat::FindHostSeat() const {
    return Find([](const LobbySeatObj& s) { return s.isHost; });
}
std::int32_t LobbySeat::SeatActiveCount() const {
    return std::int32_t(std::ranges::count_if(lobbySeatObjs, [](const auto& s) { return !s->m_isEmpty; }));
}
std::int32_t LobbySeat::CountReady() const {
    return std::int32_t(std::ranges::count_if(lobbySeatObjs, [](const auto& s) { return s->isReady(); }));
}

// Passes when the numbers are exactly 0 to size - 1, in whatever order. With four seats 2, 0, 1, 3
// passes, while 2, 0, 2, 3 fails at the second 2. A free or unregistered seat gives -1 and fails
// at once.
bool LobbySeat::IsUserSeatAllPlayerReadyToPlay() const {
    std::vector<bool> isTaken(lobbySeatObjs.size());
    for (const auto& seat : lobbySeatObjs) {
        const std::int32_t number = seat->userSeat();
        if (number < 0 || std::size_t(number) >= isTaken.size() || isTaken[std::size_t(number)]) return false;
        isTaken[std::size_t(number)] = true;
    }
    return true;
}

// Asks once about each blocked player: stay, or leave.
void LobbySeat::VerifyBlackList() {
    std::string names;
    for (const auto& seat : lobbySeatObjs) {
        if (!seat->isBlacklist() || std::ranges::count(askedAbout, seat->m_photonID)) continue;
        // The ids are kept as long as this object lives, so a blocked player who leaves and comes
        // back under the same id brings up no second question.
        askedAbout.push_back(seat->m_photonID);
        Phrases::Append(names, engine::EscapeMarkup(seat->m_username));
    }
    if (names.empty() || m_waitingroom->IsRush()) return;
    PopupPage::Open(PopupType::Confirm, {.Message = LanguageTools::LoadName("room_blocked", names),
                                         .ButtonText = LanguageTools::LoadName("room_stay"),
                                         .Close = engine::Bound(m_waitingroom.Get(), [room = m_waitingroom] { room->OnExit(true); })});
}

// ---- the count-down

void LobbySeat::LockAndPlay() {
    for (const auto& seat : lobbySeatObjs) seat->SetLocked(true);
}
void LobbySeat::UnLockAndPlay() {
    for (const auto& seat : lobbySeatObjs) seat->SetLocked(false);
}

// Stopping the earlier wait leaves one routine at most, and the new callback replaces the old one.
// Locking the seats is left to LockAndPlay.
void LobbySeat::LetGo(std::function<void()> then) {
    engine::Stop(waiting);
    finish = std::move(then);
    waiting = m_waitingroom->Run(WaitForTeams());
}

engine::Routine LobbySeat::WaitForTeams() {
    co_await engine::FrameEnd();
    co_await engine::Until(IsTeamSetupReady);
    if (m_waitingroom->IsRush()) {
        // The callback is taken out before it runs, so it runs once and may itself call LetGo.
        if (const auto then = std::exchange(finish, {})) then();
        co_return;
    }
    coolDown = countDownFrom;
    CoolDown();
}

// An empty player list counts as not ready, while a null entry in it is passed over. The team
// matters only if the current mode has teams.
bool LobbySeat::IsTeamSetupReady() {
    const bool hasTeams = PlayModeData::CurrentPlayModeData()->TeamActive;
    return !PlayingData::players.empty() && std::ranges::all_of(PlayingData::players, [&](const auto& player) {
        return !player || (player->playingInfo().isSetSeat() && (!hasTeams || player->playingInfo().isSetTeamDone()));
    });
}

// Counts one step per call: 3, 2 and 1 show the number, 0 shows the go text, and the fifth call
// finds -1, hides the display and runs the callback.
void LobbySeat::CoolDown() {
    if (!finish) return;
    if (coolDown < 0) {
        t_Letgo->SetActive(false);
        return std::exchange(finish, {})();
    }
    Sound::Play(coolDown ? Sound::Playlist().sfx_room_letgo_numbercountdown : Sound::Playlist().sfx_room_letgo_startgame);
    ui_textGoAnim->text = coolDown ? std::to_string(coolDown) : LanguageTools::LoadName("intro_go");
    t_Letgo->SetActive(true);
    animGo->Stop();
    animGo->Play("321");
    --coolDown;
}

void LobbySeat::StopLetGo() {
    engine::Stop(waiting);
    // With the callback gone, a CoolDown that the clip still calls returns at its first line.
    finish = {};
    t_Letgo->SetActive(false);
    UnLockAndPlay();
}
