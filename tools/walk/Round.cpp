/*
 * Takes the player from the menu through a room and a match to its end, and back. Four text routes
 * name the buttons to try; Follow gets each one once the screen that it starts from is open, and
 * single presses lead on to the next screen. If one of those presses fails, the round ends,
 * because the later routes would start from the wrong screen.
 */
#include "walk/Round.h"

#include "match/ArenaManager.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/MainMenuPage.h"

namespace {

// Under "friend", back from the shop leads straight to the menu, so the friends list "stays": a
// second escape would be one too many.
constexpr std::string_view fromTheMenu = R"(
heroes  CharacterPalettePage
  card  CustomCharacterPage
profile/plate  PlayerProfilePage
  btn_reward  LevelRewardPage
  btn_avatar  ChangeAvatarPage
  btn_finishHim  ChangeFinishHimPage
missions  MissionPage
bag  ItemBagPage
shop  ShopPage
trade  ExchangePage
rank  RankTirePage
pass  BattlePassPage
friend  FriendslistPage  stays
  more  ShopPage  home
mail  MailboxPage
news  NewsBoard  twice
manual  ManualPage
gifts  LevelRewardPage
settings  SettingsMenuPage
modes  SelectModePage
  code  JoinRoomPage  over
more  ShopPage
)";

constexpr std::string_view fromARoom = R"(
heroButton  CharacterPalettePage
pocket  PocketPage
settings  SettingsMenuPage
all  MessagePage  over
)";

constexpr std::string_view fromAMatch = R"(
settings  SettingsMenuPage
all  MessagePage  over
touch  PlayerMiniProfilePage  over  stays
  settings  SettingsMenuPage  home
)";

constexpr std::string_view fromItsEnd = R"(
grid/option  PlayerProfilePage
)";

// The main menu must already exist, as it is refreshed from the changed data.
void OpenAll() {
    auto& data = Owner::User->m_userproperty->GameData;
    data.Progression.Exp = 5000;
    data.Currency = {.Coin = 50'000, .Gem = 5000, .Jigsaw = 500, .LeafPoint = 500};
    MainMenuPage::Instant->RefreshInterface();
}

}  // namespace

void WalkRound(Walk& walk) {
    OpenAll();
    walk.Rest(2);
    walk.Follow(fromTheMenu);
    if (!walk.Press("modes") || !walk.Press("SelectModePage/start") || !walk.Await("WaitingRoom")) return;
    walk.Follow(fromARoom);
    WaitingRoom::Instant->bots.AddBot(2);
    if (!walk.Press("WaitingRoom/start") || !walk.Await("ConsoleManager")) return;
    walk.Rest(5);  // the match begins
    walk.Follow(fromAMatch);
    // Press waits until each button is uncovered, so the pages need no waits of their own.
    for (const char* button : {"settings", "SettingsMenuPage/leave", "yes", "GameOverPage/main", "SummaryBoardPage/next"})
        if (!walk.Press(button)) return;
    walk.Rest(5);  // all cards are dealt
    if (!walk.Press("SummaryBoardPage/list")) return;
    walk.Follow(fromItsEnd);
    if (walk.Press("SummaryBoardPage/leaveOnly")) walk.Await("MainMenuPage");
}
