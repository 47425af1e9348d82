// Two people on machines of their own, over one server: from a room's code on a slip of paper to the second match together.
#include "app/Player.h"
#include "HostLife.h"
#include "engine/Random.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/ProgressData.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "match/relay/RoomConnect.h"
#include "match/turn/TurnBaseManager.h"
#include "player/UserData.h"
#include "player/api/BucketGame.h"
#include "player/record/UserProperty.h"
#include "player/tools/AllTools.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "screens/lobby/JoinRoomPage.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/InviteBanner.h"
#include "screens/social/FriendslistObj.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/PlayerProfilePage.h"
#include "ui/overlays/LoadingPage.h"

namespace {

// The servers live inside the home folder, so home is declared first and outlives host.
class TwoFriendsTest : public testing::Test {
protected:
    const Home home;
    const HostLife host{home.folder / "servers", {.content = PROJECT_FOLDER "/build/content"}};
};

// One of them. What the friends tell each other outside of the game is passed on in files.
class Friend {
public:
    // Both friends get the same folder for their messages and a subfolder each for their game. The
    // settings must be written before the player is built, which is why player is an optional
    // filled in here. Different seeds keep the two games from drawing the same random numbers.
    Friend(const std::filesystem::path& f, const std::string& s, bool first)
        : folder(f), server(s), isFirst(first), me(first ? "Mochi" : "Taro"), other(first ? "Taro" : "Mochi") {
        core::WriteFile(folder / me / "values.json", R"({"buildType":"Master","language":"EN"})");
        player.emplace(folder / me, server);
        engine::SeedRandom(first ? 1 : 2);
    }

    // An ASSERT leaves only the method it stands in, so failures are checked again after each
    // step. HasFailed looks at the whole test: when one friend fails, the other stops at the next
    // check too instead of waiting at each meeting.
    void SpendTheEvening() {
        ASSERT_TRUE(EnterMenu(*player, me));
        player->bench.Run(1);
        Owner::User->m_userproperty->GameData.Progression.Exp = PlayerProgressData::GetByLv(10)->Exp;  // everything is unlocked
        Meet("menu");
        if (HasFailed()) return;

        // The roles are complementary, and each step of one waits for messages from the other. A
        // change in one branch usually needs its counterpart in the other.
        isFirst ? OpenRoom() : JoinByCode();
        if (HasFailed()) return;
        BecomeFriends();
        if (HasFailed()) return;
        isFirst ? Invite() : LeaveAndComeBackInvited();
        if (HasFailed()) return;
        LookAtFriend();
        if (HasFailed()) return;
        for (int match = 1; match <= 2 && !HasFailed(); ++match) {
            Play(match);
            if (!HasFailed()) PlayAgain(match);
        }
        // The lost connection is brought about by the test itself, so its complaint is expected.
        // Every line without one of these two texts still fails the test.
        std::erase_if(player->complaints, [](const std::string& line) {
            return line.find("same sound") != line.npos || line.find("connection ended") != line.npos;
        });
        EXPECT_THAT(player->complaints, testing::IsEmpty()) << me;
    }

private:
    static bool HasFailed() { return testing::Test::HasFailure(); }
    // Waits until both have come this far. Their clocks are independent, so neither may run ahead.
    void Meet(const std::string& where) {
        // Speaking before listening is what prevents a deadlock. The files stay, so a name may be
        // used for one meeting only; a second "match" would pass at once, hence "match1" and
        // "match2".
        Say(where);
        EXPECT_TRUE(Wait([&] { return Heard(where).has_value(); })) << me << " alone at: " << where;
    }
    // The speaker's name is the file's ending: Mochi's code is written to "code.Mochi", and Taro's
    // Heard("code") reads that file. Until it exists, Heard gives no value, while an empty message
    // does count as heard.
    void Say(const std::string& what, const std::string& text = {}) const { core::WriteFile(folder / (what + "." + me), text); }
    std::optional<std::string> Heard(const std::string& what) const { return core::ReadFile(folder / (what + "." + other)); }
    bool Wait(const std::function<bool()>& test) { return player->WaitWithOthers(test); }
    static bool IsRoomReady() { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }
    // IsRoomReady has to come first, because FriendsSeat uses the room without checking that there
    // is one.
    static bool AreBothHere() { return IsRoomReady() && FriendsSeat() && FriendsSeat()->isReady(); }
    // Needs an existing room. Gives the first seat taken by a person other than oneself, or null;
    // bots don't count, so it still finds the friend when the room is full.
    static LobbySeatObj* FriendsSeat() {
        for (const auto& seat : WaitingRoom::Instant->lobbySeat->lobbySeatObjs)
            if (!seat->m_isEmpty && !seat->isSelf && !seat->m_isBot) return seat.Get();
        return nullptr;
    }
    // Null while no visible row has the friend's name. The callers look the row up anew instead of
    // keeping it across waits.
    FriendslistObj* FriendsRow() const {
        for (FriendslistObj* row : engine::FindAll<FriendslistObj>())
            if (row->GetNode()->IsActive() && row->ui_textName->text == other) return row;
        return nullptr;
    }

    void OpenRoom() {
        Playzone::OnGotoWaittingRoom({.modeID = "mode_ffa", .joinType = JoinType::created, .launchType = LaunchMode::LaunchType::CASUAL});
        ASSERT_TRUE(Wait(IsRoomReady));
        // The code is read from the header only after the room is ready, and passed on as the
        // content of the message.
        Say("code", WaitingRoom::Instant->headerBar.ui_textCode->text);
        EXPECT_TRUE(Wait(AreBothHere)) << "the friend never came";
    }
    void JoinByCode() {
        ASSERT_TRUE(Wait([&] { return Heard("code").has_value(); }));
        MainMenuPage::LeaveMenu([] { return JoinRoomPage::Open({}); });
        player->bench.Run(0.5);
        std::string code = *Heard("code");
        // A code shown as "ABC" is typed as "abc" and must still lead to the room.
        for (char& c : code) c = char(std::tolower(c));  // as one types it
        player->bench.Type(code);
        JoinRoomPage::Instant->OnJoinRoom();
        EXPECT_TRUE(Wait(AreBothHere)) << "the code leads nowhere";
    }

    // One finds the other by name; the other adds the friend from the seat in the room.
    void BecomeFriends() {
        Meet("room");
        // The id is taken from the seat at each call, so the friend must stay seated while this is
        // polled.
        const auto isFriend = [&] { return Owner::Tools()->Friend->IsFriend(FriendsSeat()->userID()); };
        ASSERT_TRUE(FriendsSeat());
        EXPECT_EQ(FriendsSeat()->m_username, other);
        if (isFirst) {
            FriendslistPage* page = FriendslistPage::OpenPage();
            player->bench.Run(0.5);
            page->ui_input->SetText(other);
            page->OnFind();
            ASSERT_TRUE(Wait([&] { return FriendsRow() != nullptr; })) << page->lb_textCallbackMessage->text;
            EXPECT_TRUE(FriendsRow()->bt_addfriend->IsActive());
            FriendsRow()->OnAdd();
            EXPECT_TRUE(Wait(isFriend));
            // Two things are waited for: the friendship in the player's data above, and here the
            // row that shows it.
            EXPECT_TRUE(Wait([&] { return FriendsRow() && FriendsRow()->t_done->IsActive(); })) << "the friend is in this room";
            EXPECT_EQ(FriendsRow()->ui_textStatus->text, LanguageTools::LoadName("friend_online"));
            page->onClose();
        } else {
            // The seat's option is given by its text, so it is looked up in the current language
            // rather than written out.
            FriendsSeat()->OnOption_PlayerSeat({.text = LanguageTools::LoadName("addfriend")});
            EXPECT_TRUE(Wait(isFriend));
        }
        Meet("friends");
    }

    void LeaveAndComeBackInvited() {
        // The id is needed after leaving, when there is no seat left to ask.
        const std::string id = FriendsSeat()->userID();
        Owner::Tools()->BlackList->AddBlackList(id, other);
        WaitingRoom::Instant->OnExit(false);
        // The room must be gone, the menu back and the connection to the room closed before "gone"
        // is said, since the friend sends the invitation upon it.
        ASSERT_TRUE(Wait([] { return !WaitingRoom::Instant && !MainMenuPage::Instant->IsAway() && !RoomConnect::inRoom(); }));
        player->bench.Run(1);
        Say("gone");
        const InviteBanner& banner = *MainMenuPage::Instant->invite;
        ASSERT_TRUE(Wait([&] { return Heard("invited").has_value(); }));
        // The banner's absence proves something only if it had time to appear, so the game runs on
        // for two seconds after the friend has invited.
        player->bench.Run(2);
        EXPECT_FALSE(banner.root->IsActive()) << "the friend was blocked";
        // Unblocking comes before "forgiven", so that the second invitation can't arrive while the
        // friend is still blocked.
        Owner::Tools()->BlackList->RemovedBlackList(id);
        Say("forgiven");
        ASSERT_TRUE(Wait([&] { return banner.root->IsActive(); })) << "no invitation";
        EXPECT_EQ(banner.lb_name->text, other);
        MainMenuPage::Instant->invite->OnEnterInvite();
        EXPECT_TRUE(Wait(AreBothHere)) << "the invitation leads nowhere";
    }
    void Invite() {
        // The message can be faster than the room's own news, so the seat must be empty here as
        // well.
        ASSERT_TRUE(Wait([&] { return Heard("gone") && !FriendsSeat(); }));
        FriendslistPage* page = FriendslistPage::OpenPage();
        ASSERT_TRUE(Wait([&] { return FriendsRow() && FriendsRow()->bt_invite->IsActive(); }));
        // This first invitation has to be ignored by the other side; the one after "forgiven" has
        // to arrive. The half second after each lets the game run on before the test continues.
        FriendsRow()->OnInvite();
        player->bench.Run(0.5);
        Say("invited");
        ASSERT_TRUE(Wait([&] { return Heard("forgiven").has_value(); }));
        FriendsRow()->OnInvite();
        player->bench.Run(0.5);
        page->onClose();
        EXPECT_TRUE(Wait(AreBothHere)) << "the friend didn't follow";
    }

    void LookAtFriend() {
        Meet("again");
        FriendsSeat()->OnOption_PlayerSeat({.text = LanguageTools::LoadName("viewprofile")});
        ASSERT_TRUE(Wait([] { return bool(PlayerProfilePage::Instant); }));
        player->bench.Run(0.5);
        EXPECT_EQ(PlayerProfilePage::Instant->profile.ui_txtPlayerName->text, other);
        PlayerProfilePage::Instant->onClose();
        player->bench.Run(0.5);
        // Without this meeting the host could fill the room and start while the friend still has
        // the profile open.
        Meet("seen");
    }

    // The second friend loses the connection in the first match.
    void Play(int match) {
        const std::string number = std::to_string(match);
        // The condition also acts: at each poll the host adds one bot while fewer than four seats
        // are taken, and then starts the match. With two friends seated, two bots are missing. Who
        // is host is asked each time, and the other friend only waits until arena and turns are
        // ready.
        EXPECT_TRUE(Wait([&] {
            if (WaitingRoom::IsHost() && AreBothHere()) {
                if (WaitingRoom::Instant->lobbySeat->SeatActiveCount() < 4) WaitingRoom::Instant->bots.AddBot(1);
                else WaitingRoom::Instant->OnLetGo();
            }
            return ArenaManager::isReady && TurnBaseManager::Get()->IsReady();
        })) << me << ", room " << bool(WaitingRoom::Instant) << ", curtain " << LoadingPage::IsCovering();
        if (HasFailed()) return;
        EXPECT_EQ(PlayingData::Ready().size(), 4u);
        EXPECT_TRUE(ConsoleManager::Instant) << "the player can't do anything in this match";
        Meet("match" + number);
        if (!isFirst && match == 1) {
            Player::LoseLines(server);
            // Being away is awaited first. Otherwise the next wait could pass at once, before the
            // game has noticed the loss.
            EXPECT_TRUE(Wait(Reconnect::IsAway));
            EXPECT_TRUE(Wait([] { return !Reconnect::IsAway() && RoomConnect::inRoom(); })) << "the player never came back";
        }
        Meet("whole" + number);
        // The host has all flags, and both clients know it.
        PlayingData* winner = PlayingData::OfSeat(0);
        // Both friends run this loop on their own copy of seat 0, one new flag for each point
        // needed.
        for (int i = 0; i < PlayingSetting::maxWinnerPoint(); ++i) {
            Service::Formula flag;
            flag.AddFormula("flag", true).SetNewUniID();
            for (const auto& each : flag.GetFormulaDatas()) winner->stateData->WinnerPoint.AddStack(each);
        }
        Meet("flags" + number);
        // Only the first friend ends the match, after both have the flags. The second calls
        // nothing and has to reach the page through the game.
        if (isFirst) TurnBaseManager::Get()->OnFixGameOver_byFlag(winner->userTeam());
        EXPECT_TRUE(Wait([] { return GameOverPage::Instant && GameOverPage::Instant->btn->GetNode()->IsActive(); })) << me;
    }

    void PlayAgain(int match) {
        const std::string number = std::to_string(match);
        GameOverPage::Instant->OnContinue();
        // Pages through the summary: each poll presses Next if it is shown, until the button for
        // playing again is there.
        EXPECT_TRUE(Wait([] {
            SummaryBoardPage* board = SummaryBoardPage::Instant.Get();
            if (board && board->Next->GetNode()->IsActive()) board->OnNext();
            return board && board->PlayAgain->GetNode()->IsActive();
        })) << me << " can't play again";
        if (HasFailed()) return;
        for (const auto& card : SummaryBoardPage::Instant->allPlayer->avatarObjs)
            if (card->lb_playerName->text == other) {
                EXPECT_TRUE(card->befriended->IsActive());
                card->OnLike();
            }
        // Both have given their like before either leaves the board.
        Meet("board" + number);
        SummaryBoardPage::Instant->OnPlayAgain();
        EXPECT_TRUE(Wait(AreBothHere)) << me << " is alone, room " << bool(WaitingRoom::Instant) << ", menu " << MainMenuPage::IsReady();
        if (HasFailed()) return;
        // A taken seat doesn't show whose room it is, so the friends exchange the names of their
        // rooms and compare them.
        Say("next" + number, RoomConnect::Room()->name);
        EXPECT_TRUE(Wait([&] { return Heard("next" + number).has_value(); }));
        EXPECT_EQ(Heard("next" + number), RoomConnect::Room()->name);
        std::optional<std::int32_t> likes;
        Bucket::Game::GetVote(Owner::User->m_userproperty->UserID, [&](std::int32_t count) { likes = count; });
        EXPECT_TRUE(Wait([&] { return likes.has_value(); }));
        // Each match brings one like from the friend, so the count is 1 after the first and 2
        // after the second. Without an answer likes is empty, which fails too.
        EXPECT_EQ(likes, match);
    }

    const std::filesystem::path folder;
    const std::string server;
    const bool isFirst;
    const std::string me, other;
    std::optional<Player> player;
};

// Each Friend lives only inside its lambda, so a game closes as soon as its evening is over,
// whatever the other is doing.
TEST_F(TwoFriendsTest, MeetByACodeAndPlayUntilLate) {
    const Life first([&] { Friend(home.folder, host.address, true).SpendTheEvening(); });
    const Life second([&] { Friend(home.folder, host.address, false).SpendTheEvening(); });
}

}  // namespace
