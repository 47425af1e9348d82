/*
 * Leads through two views and then out of the match. OnLoad plays the rewards and offers Next;
 * OnNext switches to the cards of the players, and InitAllplayer shows the ways out once these are
 * dealt. OnHome and LetgoReplay both pass through Leaves, so that only one of them takes effect.
 * The reward and the winning team, copied in by OpenPage, feed both views.
 */
#include "screens/hud/end/SummaryBoardPage.h"

#include "engine/draw/Camera.h"
#include "match/player/PlayingData.h"
#include "player/tools/UtilsLocal.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/end/LeaveMatch.h"
#include "screens/hud/end/LevelUpPage.h"
#include "screens/hud/end/WinningStreakPage.h"

SummaryBoardPage* SummaryBoardPage::OpenPage(const EndgameRewardData& reward, std::int32_t winnerTeam) {
    SummaryBoardPage* page = OpenAnew();
    if (!page) return nullptr;
    page->m_reward = reward;
    page->m_winnerTeam = winnerTeam;
    return page;
}

bool SummaryBoardPage::isWin() const { return PlayingData::player && PlayingData::player->userTeam() == m_winnerTeam; }

void SummaryBoardPage::OnInit() {
    isLeaving = false;
    for (const auto& button : {Next, Exit, ExitOnly, PlayAgain}) button->GetNode()->SetActive(false);
    allPlayer->GetNode()->SetActive(false);
    progressBoard->GetNode()->SetActive(true);
    progressBoard->Init(m_reward, PlayingData::player.get(), isWin());
    allPlayer->Init(m_reward.Match.launchMode, m_winnerTeam);
    // Rules gives null if the reward has no launch mode, which counts as no replay.
    replay->Init(Rules() && Rules()->isPlayAgain);
}

engine::Routine SummaryBoardPage::OnLoad() {
    co_await engine::NextFrame();
    ShowIsland();
    if (isPlayersFirst) co_return OnNext();
    // The board runs this routine itself, so it belongs to the view that OnNext switches off.
    const engine::Running playing = progressBoard->Run(progressBoard->Play());
    co_await engine::Ended(playing);
    Next->GetNode()->SetActive(true);
}

// Shows the island as a still picture: neither it nor the console is drawn any more. Its camera stays, since other code needs it.
void SummaryBoardPage::ShowIsland() {
    if (engine::Camera* camera = engine::Camera::Main()) {
        behind->camera = camera;
        behind->GetNode()->SetActive(true);
        camera->layers = 0;
        camera->clear = engine::Camera::Clear::color;
    }
    if (ConsoleManager::Instant) ConsoleManager::Instant->onHide(true);
}

void SummaryBoardPage::OnClose() {
    // Either page may still be open when this one closes, and shouldn't outlast it.
    Page::Clear(engine::Ref<Page>(LevelUpPage::Instant));
    Page::Clear(engine::Ref<Page>(WinningStreakPage::Instant));
}

// Whatever still runs on the first view ends with it.
void SummaryBoardPage::OnNext() {
    Next->GetNode()->SetActive(false);
    progressBoard->GetNode()->SetActive(false);
    allPlayer->GetNode()->SetActive(true);
    Run(InitAllplayer());
}
engine::Routine SummaryBoardPage::InitAllplayer() {
    const engine::Running dealing = allPlayer->Run(allPlayer->StateAllplayer());
    co_await engine::Ended(dealing);
    // Asked once, so that the buttons agree: Exit appears together with PlayAgain, ExitOnly
    // without it.
    const bool isCanReplay = replay->IsCanReplay();
    (isCanReplay ? Exit : ExitOnly)->GetNode()->SetActive(true);
    PlayAgain->GetNode()->SetActive(isCanReplay);
    replay->Show();
}

void SummaryBoardPage::OnPlayAgain() { replay->OnAcceptReplay(); }

// ---- out: whichever comes first counts

bool SummaryBoardPage::Leaves() {
    // Sets the flag and looks at its old value: the first call finds false and goes on, a later
    // one finds true and is turned away until OnInit resets it.
    if (std::exchange(isLeaving, true)) return false;
    for (const auto& button : {Next, Exit, ExitOnly, PlayAgain}) button->GetNode()->SetActive(false);
    return true;
}

void SummaryBoardPage::OnHome() {
    if (!Leaves()) return;
    // Rules is null without a launch mode, so this check also covers the use of launchMode in the
    // next line.
    if (Rules() && Rules()->isContinueToPreparing && Owner::User)
        Owner::Tools()->Local->MatchMaking->EventOnResumeGame({.launch = m_reward.Match.launchMode->launchType});
    replay->OnStopReplay();
    LeaveMatch::GoBack();
}

void SummaryBoardPage::LetgoReplay() {
    if (!Leaves()) return;
    // The room for the next match is handed over before GoBack starts to leave this one.
    if (Owner::User) Owner::Tools()->Local->MatchMaking->EventOnResumeGame(replay->NextRoom());
    LeaveMatch::GoBack();
}
