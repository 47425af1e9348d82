// Four players, each with their own game, decide after a match whether they go on together.
#include <fstream>

#include "HudBench.h"
#include "engine/Files.h"
#include "match/OnlineMatch.h"
#include "match/view/MatchDoors.h"
#include "player/SamplePlayer.h"
#include "player/tools/UtilsLocal.h"
#include "screens/hud/end/SummaryBoardPage.h"

namespace {

// A letter for each player, for the answer (yes, no, late, once asked, too late), and the file where the next rooms are noted.
constexpr const char* task = "PLAY_AGAIN";

// Taps through the board after the match, and answers as the task says.
void SitDown(std::int32_t client) {
    const char* words = std::getenv(task);
    // Other tests set no task, and their clients keep the console they have.
    if (!words) return;
    std::string answers, file;
    // The task looks like "yyyl /tmp/file". It is split at the space, so the path must not contain
    // one.
    std::istringstream(words) >> answers >> file;
    const char answer = answers[std::size_t(client)];

    // The pilot is set aside while the real screens start and then put back, so that it goes on
    // playing the match below them.
    auto console = std::move(MatchView::Get().console);
    const auto makeCard = MatchView::Get().makeCard;
    StartUi();
    StartArena();
    StartScreens();
    MatchView::Get().console = std::move(console);
    MatchView::Get().makeCard = makeCard;
    engine::CreateNode("interface")->Add<engine::Root>();
    static const SamplePlayer player;

    auto& pilot = dynamic_cast<Pilot&>(*MatchView::Get().console);
    // The pilot's own ending is kept and called only on the way out, so a client stays until its
    // player has decided.
    pilot.onGameOver = [=, end = pilot.onGameOver](std::int32_t winner) {
        MatchDoors::Get().onExit = [=] {
            const auto& next = Owner::Tools()->Local->MatchMaking->GetContentOnResume();
            const bool isReplay = Owner::Tools()->Local->MatchMaking->isHaveResumeEvent();
            // All clients write to the same file, so each appends one line, such as 0PAN01 or
            // 1menu.
            std::ofstream(file, std::ios::app) << client << (isReplay ? next->code : "menu") << '\n';
            end(winner);
        };
        PlayingData::player->playingInfo().Update({.isEnable = true});  // as the waiting room did
        GameReward::Endgame::EndgameRewardData reward;
        reward.Match.launchMode = LaunchMode::Find(LaunchMode::LaunchType::PRACTICE);
        SummaryBoardPage::OpenPage(reward, winner);
        // Looks at the board again and again until an answer is given. The late player looks only
        // every 4 seconds, the others every half second.
        Service::Timmer::WaitInfinity(answer == 'l' ? 4 : 0.5f, nullptr, [=](AddOn::Timmer& time) {
            SummaryBoardPage* board = SummaryBoardPage::Instant.Get();
            if (!board) return;
            const bool isAsked = board->replay->t_root->IsActive();
            // The player who answers once asked stays on this page until the question of the
            // others appears.
            if (board->Next->GetNode()->IsActive() && (answer != 'o' || isAsked)) board->OnNext();
            if (board->ExitOnly->GetNode()->IsActive()) {
                board->OnHome();
                time.StopAndDelete();
            }
            static bool wasAsked = false;
            // The exchange gives what was known at the last look. Too late means that the question
            // was seen then or earlier and is gone now; the first look that sees it gives false.
            const bool isTooLate = std::exchange(wasAsked, wasAsked || isAsked) && !isAsked;
            if (!board->PlayAgain->GetNode()->IsActive() || (answer == 't' && !isTooLate)) return;
            // Where playing again is no longer possible, a yes leads home as well.
            answer == 'n' || !board->PlayAgain->isEnabled ? board->OnHome() : board->OnPlayAgain();
            time.StopAndDelete();
        });
    };
}
// Set while the globals are initialized, so it is in place before a test starts a client.
const bool isDressed = [] {
    OnlineMatch::dress = SitDown;
    return true;
}();

TEST(PlayAgain, AllWhoAgreedMeetInTheNextRoom) {
    // The process number keeps test runs at the same time apart.
    const std::string file = testing::TempDir() + "play-again-" + std::to_string(getpid());
    const struct {
        const char *answers, *rooms;
        std::int32_t cut = -1;  // the player who is disconnected as the first one says yes
        const char* mode = "mode_ffa";
    } cases[] = {{"yyyl", "0PAN01 1PAN01 2PAN01 3PAN01 "},
                 {"ynyy", "0PAN01 1menu 2PAN01 3PAN01 "},
                 {"yyyy", "0PAN01 1PAN01 2PAN01 3PAN01 ", 0},
                 {"yyyo", "0PAN01 1PAN01 2PAN01 3PAN01 ", 3},
                 {"yyyt", "0PANDA-0 1PANDA-1 2PANDA-1 3menu ", -1, "mode_team"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.answers);
        // Clients only append, so lines of the last case would be counted again.
        std::filesystem::remove(file);
        setenv(task, (std::string(c.answers) + ' ' + file).c_str(), 1);
        OnlineMatch match({.clients = 4, .seats = 4, .delay = 0.08, .mode = c.mode});
        double asked = 0;
        match.as("replay-accept", 1, OnlineMatch::Moment::said, [&](auto) {
            // Stays 0 if nobody says yes. A case with a cut then fails below unless the whole
            // match was shorter than 20 seconds.
            asked = match.time;
            if (c.cut >= 0) match.Cut(std::size_t(c.cut), 5);
        });
        EXPECT_TRUE(match.Play(600));
        if (c.cut >= 0) {
            EXPECT_LT(match.time - asked, 20) << "somebody's answer never came";
        }
        // Clients of later tests must not find the task.
        unsetenv(task);
        // Clients finish in any order. The set sorts their lines, which begin with the client's
        // number, so they can be compared with one text.
        std::set<std::string> lines;
        std::ifstream answers(file);
        for (std::string line; std::getline(answers, line);) lines.insert(line);
        std::string rooms;
        for (const std::string& line : lines) rooms += line + ' ';
        EXPECT_EQ(rooms, c.rooms);
    }
    std::filesystem::remove(file);
}

}  // namespace
