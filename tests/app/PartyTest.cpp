// Two friends who play as a team: they find two others, or bots after a minute, and stay together.
#include "app/Player.h"
#include "HostLife.h"
#include "engine/Random.h"
#include "gamedata/progress/ProgressData.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "player/server/NakamaService.h"
#include "player/tools/AllTools.h"
#include "screens/flow/FlowParts.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "ui/overlays/LoadingPage.h"

namespace {

// Runs several complete clients against one local host and checks that partners end up in the same
// match and team. Players 0 and 1 form a pair, as do 2 and 3; they learn of each other only
// through files in the shared home folder, which carry the room code, the player IDs and the sign
// that somebody is done. Each Life runs one player, and the players have to run side by side
// because they wait for each other's files.
class PartyTest : public testing::Test {
protected:
    std::filesystem::path File(const std::string& name, int number) const { return home.folder / (name + std::to_string(number)); }

    // The first of each pair opens the room, the other one joins by its code.
    void Play(int number, int players) const {
        // Must be written before the Player is made from this folder, so that the language is
        // already chosen.
        core::WriteFile(File("player", number) / "values.json", R"({"buildType":"Master","language":"EN"})");
        Player player(File("player", number), host.address);
        // A seed of its own for each player, or all of them would draw the same random numbers.
        engine::SeedRandom(std::uint64_t(number + 1));
        ASSERT_TRUE(EnterMenu(player, "Mochi" + std::to_string(number)));
        player.bench.Run(1);
        Owner::User->m_userproperty->GameData.Progression.Exp = PlayerProgressData::GetByLv(10)->Exp;  // heroes are blessed by then
        // Division pairs them up: 0 and 1 share code0, 2 and 3 share code1. The even number of
        // each pair opens the room.
        const std::filesystem::path code = File("code", number / 2);
        const bool isFirst = number % 2 == 0;
        ASSERT_TRUE(isFirst || player.WaitFor([&] { return std::filesystem::exists(code); }));
        Playzone::OnGotoWaittingRoom({.roomname = isFirst ? "" : core::ReadFile(code).value(),
                                      .modeID = "mode_team",
                                      .joinType = isFirst ? JoinType::party : JoinType::joinbyroomname,
                                      .launchType = LaunchMode::LaunchType::PARTY});
        ASSERT_TRUE(player.WaitFor([] { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }));
        const WaitingRoom& room = *WaitingRoom::Instant;
        EXPECT_EQ(room.lobbySeat->lobbySeatObjs.size(), 2u);
        // Written only now that the room is ready, because the partner joins as soon as the file
        // exists.
        if (isFirst) core::WriteFile(code, RoomConnect::Room()->name);
        EXPECT_TRUE(player.WaitWithOthers([&] {
            // Only the opener starts, and only with both seats taken; min lets a lone player start
            // with one. Instant is tested before `room`, since the reference dangles once the
            // waiting room is gone.
            if (isFirst && WaitingRoom::Instant && room.IsReady() && room.lobbySeat->SeatActiveCount() == std::min(players, 2))
                WaitingRoom::Instant->OnLetGo();
            return ArenaManager::isReady;
        })) << "player " << number << ", room " << bool(WaitingRoom::Instant) << ", curtain " << LoadingPage::IsCovering();
        std::map<std::string, std::int32_t> teams;
        for (const PlayingData* each : PlayingData::Ready()) teams[each->m_playerID] = each->userTeam();
        const std::string me = PlayingData::player ? PlayingData::player->m_playerID : "nobody";
        core::WriteFile(File("id", number), me);
        // Flipping the lowest bit gives the other one of the pair: 0 and 1, 2 and 3.
        const std::filesystem::path partner = File("id", number ^ 1);
        if (players > 1) {
            // The partner may get into the match later, and its ID is needed to look up its team.
            EXPECT_TRUE(player.WaitFor([&] { return std::filesystem::exists(partner); }));
            EXPECT_EQ(teams[me], teams[core::ReadFile(partner).value_or("")]) << "partners are apart";
        }
        // Four in any case: with two players, the other two are bots.
        EXPECT_EQ(PlayingData::Ready().size(), 4u);
        EXPECT_TRUE(PlayingData::player && PlayingData::player->playingInfo().playingCompact.Stored().isBlessing) << "it pays less";
        core::WriteFile(File("done", number), "");
        // Everybody stays until all are done, so that nobody leaves the match while another still
        // checks it.
        player.WaitFor([&] {
            for (int i = 0; i < players; ++i)
                if (!std::filesystem::exists(File("done", i))) return false;
            return true;
        });
    }
    void PlayAll(int players) const {
        std::vector<std::unique_ptr<Life>> all;
        // The index is captured by value because the loop goes on while the players run. The
        // pointers keep each Life until the end of the function, so the next one starts without
        // waiting for the last.
        for (int i = 0; i < players; ++i) all.push_back(std::make_unique<Life>([this, i, players] { Play(i, players); }));
    }

    const Home home;
    // Declared after `home`, whose folder it needs: members are made in this order and destroyed
    // in reverse.
    const HostLife host{home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"}};
};

TEST_F(PartyTest, TwoPartiesMeetAndPartnersShareATeam) {
    PlayAll(4);
}
TEST_F(PartyTest, GoesOnTogetherAfterAMatch) {
    const auto goOn = [this](int number) {
        core::WriteFile(File("player", number) / "values.json", R"({"buildType":"Master","language":"EN"})");
        Player player(File("player", number), host.address);
        ASSERT_TRUE(EnterMenu(player, "Mochi" + std::to_string(number)));
        // Both players resume with the same party code, which is all that brings them together
        // here; no room code passes between them.
        Owner::Tools()->Local->MatchMaking->EventOnResumeGame({.resumeEvent = UtilsMatchMaking::ResumeEvent::Replay,
                                                               .launch = LaunchMode::LaunchType::PARTY,
                                                               .joinType = JoinType::party,
                                                               .playmodeID = "mode_team",
                                                               .code = "party|of-two-1"});
        // The menu is closed and opened anew, so that the fresh one finds the event and goes on to
        // the waiting room.
        MainMenuPage::Instant->onClose();
        FlowParts::Get().screens.OpenMainWorld();
        FlowParts::Get().screens.OpenMainMenu();
        EXPECT_TRUE(player.WaitWithOthers([] {
            const WaitingRoom* room = WaitingRoom::Instant.Get();
            return room && room->IsReady() && room->lobbySeat->SeatActiveCount() == 2;
        })) << "player " << number << " is alone";
        core::WriteFile(File("done", number), "");
        player.WaitFor([&] { return std::filesystem::exists(File("done", 1 - number)); });
    };
    // Both hold `goOn` by reference; it is declared first and therefore outlives them.
    const Life first([&] { goOn(0); }), second([&] { goOn(1); });
}
// The other party leaves as soon as it is matched.
TEST_F(PartyTest, GoesOnWithBotsWhenTheOthersNeverCome) {
    // Number 9 keeps its folder apart from those of players 0 and 1.
    const Life ghost([this] {
        core::WriteFile(File("player", 9) / "values.json", R"({"buildType":"Master","language":"EN"})");
        Player player(File("player", 9), host.address);
        ASSERT_TRUE(EnterMenu(player, "Ghost"));
        NakamaService& service = *NakamaService::Instance();
        // The search starts in the callback, once the party exists; it accepts anybody, in groups
        // of two to four.
        service.OnCreateParty(1, [&](const std::string&) { service.OnPartyMatchmaker("*", 2, 4); });
        // Being matched is all it waits for. The function then ends and its Player with it, so the
        // pair has opponents who never enter the room.
        EXPECT_TRUE(player.WaitFor([&] { return !service.ConnectedOpponents.empty(); })) << "nobody found this player";
    });
    PlayAll(2);
}
// Nobody else searches here, yet PlayAll still expects four in the match, two of them bots.
TEST_F(PartyTest, BotsComeWhenNobodyElseIsThere) {
    PlayAll(2);
}

}  // namespace
