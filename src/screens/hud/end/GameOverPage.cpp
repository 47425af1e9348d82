/*
 * Shows the winners, places and titles of a match, books the player's reward and then leads on.
 * OnInit fills the page and starts the animation; TakeResult sets isFinsih and starts a timer once
 * the reward is there. That timer and the player both go through OnContinue, which lets only the
 * first of them reach HandOver. Places and titles are filled a second time during the animation,
 * because other clients may deliver their values late.
 */
#include "screens/hud/end/GameOverPage.h"

#include <algorithm>
#include <tuple>

#include "engine/Log.h"
#include "engine/text/Markup.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "match/counted/MatchOutcome.h"
#include "match/counted/MvpTitle.h"
#include "match/counted/RampageManager.h"
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/hud/SamplePlayers.h"
#include "screens/hud/end/LeaveMatch.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "ui/lists/FillList.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

constexpr float fanfare = 3;  // seconds

// Each client counts its own player's points in the room, with all that the end has brought; those of bots are counted here.
std::int32_t PointsOf(const PlayingData& player) {
    // For the own player the shared value alone counts. For the others it is the larger one: a
    // shared 0 and a local count of 300 give 300.
    return std::max(player.stateData->RampagePoint.Int(), player.isSelf() ? 0 : RampageManager::GetAllRampagePoint(player));
}

bool IsLeft() { return PlayingRoom::RoomState() == RoomPlayingState::GamePlaying; }  // by this player; the others go on

}  // namespace

GameOverPage* GameOverPage::OpenPage(std::int32_t winnerTeam) {
    GameOverPage* page = OpenAnew();
    // OnInit chooses texts, order and room state by this value, so it has to be set before OnInit
    // runs.
    if (page) page->WinnerTeam = winnerTeam;
    return page;
}

void GameOverPage::OnInit() {
    Manager::gameState = Manager::GameState::gameover;
    btn->GetNode()->SetActive(false);
    t_popup->SetActive(false);
    isFinsih = false;
    // Without a winner the room state stays as it is, and IsLeft can still tell a player who left
    // from a match that nobody won. It has to come before ShowWinners and ShowPlaces, which both
    // ask IsLeft.
    if (WinnerTeam != -1) PlayingRoom::SetRoomState(RoomPlayingState::GameOver);
    Sound::OnDimBgmVolume();
    ShowWinners();
    ShowPlaces();
    TakeResult();
    Run(OnAnimationEndGame(PlayingData::player && PlayingData::player->userTeam() == WinnerTeam));
}

void GameOverPage::ShowWinners() {
    std::vector<PlayingData*> all = PlayingData::Ready();
    std::erase_if(all, [this](const PlayingData* player) { return player->userTeam() != WinnerTeam; });
    std::string names;
    // The names are escaped so that signs in them aren't read as markup by the label.
    for (const PlayingData* player : all) names += (names.empty() ? "" : " & ") + engine::EscapeMarkup(player->userName());
    winners->text = all.empty() ? LanguageTools::LoadName(IsLeft() ? "match_left" : "match_nobody")
                                : LanguageTools::LoadName(all.size() > 1 ? "match_winners" : "match_winner", "name", names);
}

// Winners come first; then players who fell later, then those with more points. A team shares its place.
void GameOverPage::ShowPlaces() {
    std::vector<PlayingData*> all = PlayingData::Ready();
    // The smallest tuple comes first, and false is smaller than true, so larger numbers are
    // negated to lead. Of two losers who are out, OutBefore 3 becomes -3 and stands ahead of 1,
    // which becomes -1. Players still alive have 0 there, so among them the points decide.
    const auto rank = [this](const PlayingData* player) {
        const bool isOut = !player->isAlive();
        return std::tuple(player->userTeam() != WinnerTeam, isOut, isOut ? -player->stateData->OutBefore.Int() : 0, -PointsOf(*player));
    };
    std::ranges::stable_sort(all, {}, rank);
    // Lists each team once, in the order of its best player. Rows of teams 2, 0, 2, 1 give the
    // list 2, 0, 1, so both players of team 2 get number 1, team 0 gets 2 and team 1 gets 3.
    std::vector<std::int32_t> teams;
    for (const PlayingData* player : all)
        if (std::ranges::count(teams, player->userTeam()) == 0) teams.push_back(player->userTeam());
    const float scale = all.size() > 4 ? 1 : 1.2f;  // six fill the panel
    // With four players or fewer the rows are 1.2 times as large and the cells 178 * 1.44, about
    // 256 wide.
    grid->cellWidth = 178 * scale * scale;
    FillList(*grid, player, all, [&](PlaceRow& row, const PlayingData* each) {
        row.GetNode()->SetLocalScale({scale, scale, 1});
        row.Init(*each);
        row.number->text = std::to_string(std::ranges::find(teams, each->userTeam()) - teams.begin() + 1);
        row.points->text = function_string::WithGroups(PointsOf(*each));
        row.you->SetActive(each->isSelf());
        // A player who left early sees no places, since the others are still playing for them.
        row.place->SetActive(!IsLeft());
    });
}

// The titles of other players come from their own clients.
void GameOverPage::ShowTitles() {
    std::vector<PlayingData*> all = PlayingData::Ready();
    // Drops players without a known title, so that the pointer from GetMvp can be dereferenced for
    // each one that remains.
    std::erase_if(all, [](const PlayingData* player) { return !MvpTitle::GetMvp(player->playingInfo().mvp()); });
    FillList(*titles, title, all, [](Honour& each, const PlayingData* player) {
        const MvpTitle::MvpData& honour = *MvpTitle::GetMvp(player->playingInfo().mvp());
        each.Init(*player);
        each.badge->texture = honour.Icon;
        each.title->text = LanguageTools::LoadName(honour.ID);
        PopupInfoService::InitPopupInfoService(honour.ID, each.frame->GetNode());
    });
}

// After an error it isn't tried again, since half of it may already be booked.
void GameOverPage::TakeResult() {
    try {
        // If nothing was booked, an empty reward is stored. HandOver dereferences reward, so it
        // must hold a value before OpenContinue makes going on possible.
        reward = MatchOutcome::Book().value_or(EndgameRewardData());
        OpenContinue();
    } catch (const std::exception& e) {
        ErrorHandle::Game::Error(ErrorHandle::Game::ErrorType::Gameover, e.what());
    }
}

engine::Routine GameOverPage::OnAnimationEndGame(bool isWinner) {
    co_await engine::Seconds(0.25);
    plate->paint = engine::Load<engine::Paint>(isWinner ? "sun" : "sky");
    caption->text = LanguageTools::LoadName(isWinner ? "match_won" : "match_lost");
    caption->effectColor = plate->paint->outline;
    glory->SetActive(isWinner);
    t_popup->SetActive(true);
    ShowTitles();
    anim->Play(isWinner ? "popup_winner" : "popup_lose");
    Sound::Play(isWinner ? Sound::Playlist().sfx_winner : Sound::Playlist().sfx_loser);
    Service::Timmer::Wait(fanfare, GetNode(), Sound::OnResetBgmVolume);
    co_await engine::Seconds(0.8);
    ShowTitles();  // those of bots come from the host, which may be slower
    ShowPlaces();  // the other clients send what the end has brought their players
    // The flag is false if the booking threw, and false again if the player has already gone on;
    // in both cases the button stays hidden.
    btn->GetNode()->SetActive(isFinsih);
}

void GameOverPage::OpenContinue() {
    isFinsih = true;
    // Stops an earlier timer, so that only one is left to lead on.
    if (conclusion) conclusion->StopAndDelete();
    conclusion = Service::Timmer::Wait(wiattingContinue, GetNode(), [this] { OnContinue(); });
}

void GameOverPage::OnContinue() {
    // Reads and clears the flag in one step: a tap and the timer can't both start the closing, and
    // a call before the reward is ready does nothing.
    if (!std::exchange(isFinsih, false)) return;
    if (conclusion) conclusion->StopAndDelete();
    Sound::OnResetBgmVolume();  // the player may continue before the fanfare is over
    btn->GetNode()->SetActive(false);
    anim->Play("popup_win_close");
    // Leaves time for the closing animation before another page takes over.
    Service::Timmer::Wait(0.65f, GetNode(), [this] { HandOver(); });
}

void GameOverPage::HandOver() {
    const auto& ticket = PlayingCompact::CurrentPreparingData;
    // The summary needs a ticket with a launch mode that asks for it, and a player who hasn't
    // switched it off. If one of these is lacking, the match is left directly.
    const bool isSummary = !GameSetting::setting().isIgnoreScoreBoard && ticket && ticket->launchmode &&
                           ticket->launchmode->gameplay.isSummaryBoard;
    if (!isSummary) return LeaveMatch::GoBack();
    // The summary page stores its own copy of the reward, so this page can close right afterwards.
    SummaryBoardPage::OpenPage(*reward, WinnerTeam);
    onClose();
}

std::vector<Page::Sample> GameOverPage::GetSamples() {
    // Builds the preparation for one sample with the given winner. Titles repeat when there are
    // more seats than titles: with 5 titles, seat 7 takes index 2.
    const auto end = [this](std::int32_t winner) {
        return [this, winner] {
            SeatSamplePlayers();
            for (const PlayingData* player : PlayingData::Ready()) {
                player->stateData->RampagePoint.Set(1240);
                player->playingInfo().Update(
                    {.mvp = Store::Game().MvpDatas[std::size_t(player->userSeat()) % Store::Game().MvpDatas.size()].ID});
            }
            WinnerTeam = winner;
        };
    };
    return {{"won", end(0)}, {"lost", end(2)}, {"nobody", end(-1)}};
}
