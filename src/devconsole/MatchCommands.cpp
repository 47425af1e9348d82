// Commands on the relay's room, the match in it and the map editor.
#include <stdexcept>

#include "arena/staging/CombatCamera.h"
#include "devconsole/BlockTools.h"
#include "devconsole/DebugContentData.h"
#include "devconsole/DebugContentQuery.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/ActionData.h"
#include "mapeditor/MapEditorInterface.h"
#include "match/ArenaManager.h"
#include "match/board/WinnerObj.h"
#include "match/event/EventService.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/Playzone.h"

namespace {

using Line = DebugContentQuery::Line;

// Carries good news as well as errors: Room() reports its success through it too.
void Say(std::string status) { DebugContentQuery::exception = std::move(status); }

// Tells the reason itself, so callers just return on false.
bool IsInMatch() {
    if (!ArenaManager::isReady) Say("on arena-only");
    return ArenaManager::isReady;
}
// Only the host may change the room or the flag: other clients refuse such changes by guests.
bool IsHost() {
    // Outside a room nobody else is affected, so the player counts as host there.
    const bool isHost = !RoomConnect::inRoom() || RoomConnect::isHost();
    if (!isHost) Say("only the host can do that");
    return isHost;
}

// Throws instead of returning null, so callers can use the result without a check.
PlayingData& Player() {
    if (PlayingData::player) return *PlayingData::player;
    throw std::runtime_error("there is no player here");
}

// Reads the first word after the command; both limits are allowed. For 1 to 3600, 3600 passes and
// 3601 throws.
std::int32_t Within(const Line& line, std::int32_t least, std::int32_t most) {
    const std::int32_t number = line.Whole(1);
    if (number >= least && number <= most) return number;
    throw std::out_of_range("the number has to be from " + std::to_string(least) + " to " + std::to_string(most));
}

// Gives the player a new card, which flies into the hand.
void Give(ActionData& action) {
    // Does nothing, without a message, outside a match or without a console. AddAction() therefore
    // checks both itself when a single card is asked for.
    if (ArenaManager::isReady && ConsoleManager::Instant) ConsoleManager::Instant->keeper->OnKeepAction(action, nullptr, {});
}

void RestartClean() {
    WelcomeScreen::isEnding = false;
    GameSetting::setting().Clean();
    GameUtility::RestartGame();
}

// Both checks come before isFinish, so a refused command isn't marked as finished. Whatever the
// caller put in, the room becomes private and casual.
void GoToRoom(Playzone::Entry entry) {
    if (!MainMenuPage::Instant) return Say("MainMenuPage == null.");
    if (!MainMenuPage::IsReady()) return Say("MainMenuPage not isActive.");
    DebugContentQuery::isFinish = true;
    entry.permission = RoomPermission::Private;
    entry.launchType = LaunchMode::LaunchType::CASUAL;
    Playzone::OnGotoWaittingRoom(entry);
}

constexpr const char* testMode = "admin-test";

}  // namespace

// ---- rooms

void MatchCommands::Room(const Line& line) {
    if (!RoomConnect::inRoom()) {
        DebugContentQuery::isFinish = false;
        DebugContentQuery::isEnded = true;
        return Say("you not join room.");
    }
    const std::string& word = line.Word(1);
    const bool isOpening = word == "open" || word == "close", isListing = word == "hide" || word == "unhide";
    // An unknown word returns before IsHost() is asked, so it doesn't cause the message about the
    // host.
    if ((!isOpening && !isListing) || !IsHost()) return;
    // Two separate switches: "close" calls SetOpen(false), while "unhide" calls SetVisible(true)
    // and leaves the other alone.
    if (isOpening) RoomConnect::Link().SetOpen(word == "open");
    else RoomConnect::Link().SetVisible(word == "unhide");
    DebugContentQuery::isFinish = true;
    Say("room is " + word + '.');
}

void MatchCommands::NewRoom(const Line& line) {
    // The command itself is word 0, so more than one word means that a mode was given.
    GoToRoom({.modeID = line.words.size() > 1 ? line.Word(1) : testMode, .joinType = JoinType::created});
}
void MatchCommands::JoinRoom(const Line& line) {
    Playzone::Entry entry{.joinType = JoinType::joinbyroomname};
    // With one argument it is the room's name and the mode is testMode; with two, the mode comes
    // first and the name second.
    if (line.words.size() == 2) {
        entry.modeID = testMode;
        entry.roomname = line.Word(1);
    } else if (line.words.size() == 3) {
        entry.modeID = line.Word(1);
        entry.roomname = line.Word(2);
    }
    GoToRoom(entry);
}

// ---- rules

void MatchCommands::TurnDuration(const Line& line) {
    auto& test = GameSetting::setting().Override;
    const bool isCleared = line.Word(1) == "clear";
    // "clear" is no number and must not get here. It only lifts the flag, and the old duration
    // stays unused. A number out of range throws before the flag changes, so an earlier setting
    // survives.
    if (!isCleared) test.TurnDuraion = Within(line, 1, 3600);
    test.isFixTurnDuraion = !isCleared;
}
void MatchCommands::WalkSpeed(const Line& line) {
    auto& test = GameSetting::setting().Override;
    // 0 is allowed here. The flag follows only after the number has been accepted.
    test.WalkArea = Within(line, 0, 99);
    test.isFixWalkArea = true;
}

// ---- the match

void MatchCommands::AddAction(const Line& line) {
    // The list can also be opened outside a match, since Give() checks for one again at each
    // click.
    if (line.Has("!add-actions")) {
        for (ActionData* action : ActionData::ActionDatas.All()) {
            DebugContentData& row = DebugContentData::Add(action->Name() + " [ " + action->ActionID() + " ]", action->Description());
            row.Icon = action->ActionIcon();
            row.OnClick = [action] { Give(*action); };
        }
        DebugContentQuery::isFinish = true;
        return;
    }
    // Looked up before the match is checked, so a wrong ID is reported anywhere.
    ActionData* action = ActionData::GetActionData(line.Word(1));
    if (!action) return Say("'" + line.Word(1) + "'action not found!.");
    if (!IsInMatch()) return;
    if (!ConsoleManager::Instant) return Say("console not found!.");
    Give(*action);
    DebugContentQuery::isFinish = true;
}

void MatchCommands::Unhide(const Line&) {
    if (!IsInMatch()) return;
    // The local player's flag decides for everybody, so players whose flags differ end up alike:
    // if it is off here, it goes on for all.
    const bool isSeen = !Player().localdata.isFixUnhide;
    for (PlayingData* player : PlayingData::Ready()) {
        player->localdata.isFixUnhide = isSeen;
        // A player may have no character; then only the flag changes. Otherwise OnHide() lets the
        // character follow the new flag.
        if (CharacterObj* character = player->character()) character->OnHide();
    }
}
void MatchCommands::OpenBlockIndex(const Line&) {
    if (IsInMatch()) BlockTools::OpenBlockIndex();
}
void MatchCommands::EnergyFull(const Line&) {
    if (IsInMatch() && ConsoleManager::Instant) ConsoleManager::Instant->keeper->OnKeepEnergy(1, nullptr);
}
// Works without a check for a match; with no local player, Player() throws.
void MatchCommands::BotOpen(const Line&) { Player().playingInfo().Update({.isBot = true}); }
void MatchCommands::BotClose(const Line&) { Player().playingInfo().Update({.isBot = false}); }

void MatchCommands::ChangeFlag(const Line&) {
    if (!IsInMatch() || !IsHost()) return;
    WinnerObj::IsReborn() ? WinnerObj::ChangeFlag() : Say("this match has no flag");
}

// All clients count the flags that the player still needs; the last one ends the match for everybody.
void MatchCommands::IAmWinner(const Line&) {
    if (!IsInMatch() || !IsHost()) return;
    PlayingData& winner = Player();
    const std::int32_t wanted = PlayingSetting::maxWinnerPoint();
    // Comes before the subtraction: with 0 wanted the loop below would end at once, without
    // telling why.
    if (wanted == 0) return Say("this match is not won by flags");
    if (!winner.isAlive()) return Say("a dead player can't win");
    // With 3 wanted and 1 held, lacks runs 2, 1 and sends two updates. A player who already has
    // enough sends none.
    for (std::int32_t lacks = wanted - winner.stateData->WinnerPoint.CountPoint(); lacks > 0; --lacks) {
        // A new formula for each flag, so that each update carries exactly one flag event.
        Service::Formula flag;
        flag.AddFormula(EventService::CreateEvent::UpdateFlagPoint(winner));
        PlayerEventManager::OnUpdate(&winner, flag);
    }
}

void MatchCommands::FixCombat(const Line&) {
    // The camera is asked for only while an ArenaManager exists. Each call switches isFixCombat
    // over.
    CombatCamera* camera = ArenaManager::Instant ? CombatCamera::instance() : nullptr;
    if (!camera) return Say("Arena CombatCamera == null.");
    camera->isFixCombat = !camera->isFixCombat;
}

// ---- the map editor

// The editor replaces the title, which has to be open first.
void MatchCommands::MapEdit(const Line&) {
    RestartClean();
    // The restart doesn't deliver the title at once, so this looks for it every 0.2 s. The timer
    // gets no node, as it has to go on across the restart.
    Service::Timmer::WaitInfinity(0.2f, nullptr, [](AddOn::Timmer& timer) {
        if (!WelcomeScreen::Instant) return;
        // Without this the editor would be opened again every 0.2 s.
        timer.StopAndDelete();
        MapEditorInterface::Open();
    });
}
void MatchCommands::MapExit(const Line&) {
    // Dropped before the restart, so that the game doesn't come back with the test map still set.
    Map::MapData::map_test_online = nullptr;
    RestartClean();
}
void MatchCommands::MapOnlineTest(const Line&) {
    if (!MapEditorInterface::Instant) throw std::runtime_error("the map editor is not open");
    MapEditorInterface::Instant->OnlineTest();
}
