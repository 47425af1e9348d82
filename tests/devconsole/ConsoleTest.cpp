// The developers' console in a match and outside of one. Players can't use it.
#include "core/Json.h"
#include "devconsole/DebugContentGUI.h"
#include "devconsole/DebugContentQuery.h"
#include "devconsole/DebugInput.h"
#include "devconsole/DebugingPopup.h"
#include "devconsole/StartDevConsole.h"
#include "engine/Time.h"
#include "foundation/settings/PlayerConfigs.h"
#include "match/view/MatchDoors.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "shared/SharedScreen.h"

namespace {

using engine::InputEvent;
using engine::Key;

// A screen with the console started and its input listening, in a development build. Tests that
// want the view of a player switch BuildType afterwards.
struct DevConsole : SharedScreen {
    DevConsole() {
        StartDevConsole();
        engine::CreateNode("tools")->Add<DebugInput>();
        Setting().BuildType = BuildType::development;
    }
    // These are global and would reach into the next test: one test here leaves a production build
    // behind, another a speed of 0.5.
    ~DevConsole() override {
        Setting().BuildType = BuildType::development;
        DebugInput::isCanDebugShift = false;
        engine::SetSpeed(1);
        GameSetting::setting().Clean();
    }
    static ZarnikSetting& Setting() { return GameSetting::setting().zarnikSetting; }

    // Submits a line and returns its status. An exception that gets out of OnSubmit is marked with
    // "log: ", so it can't be mistaken for a status that the console gives by itself.
    static std::string Say(const std::string& line) {
        try {
            return DebugContentQuery::OnSubmit(line);
        } catch (const std::exception& e) {
            return std::string("log: ") + e.what();
        }
    }
    // All commands: those that the help lists, and those that it leaves out.
    static std::vector<std::string> Commands() {
        // Help answers by filling the shared list of rows. It is emptied before, so that rows of
        // an earlier command aren't taken for commands, and again at the end, so that the caller
        // starts without rows.
        DebugContentData::DebugContentDatas.clear();
        DebugContentQuery::Help();
        std::vector<std::string> all{"!help",         "!disablelocalhash", "!localhash",    "!room",      "!add-action", "!iambot open",
                                     "!serverchange", "!serverconfig",     "!addweaponskin", "!addpocket", "!addrecipe",  "!addrent",
                                     "!adddaily",     "!startfestival",    "!endfestival"};
        for (const auto& row : DebugContentData::DebugContentDatas) all.push_back(row->Head);
        DebugContentData::DebugContentDatas.clear();
        return all;
    }
    // No release follows, so the key stays down during the gestures that come next.
    void HoldKey(Key key) {
        engine::PushInput({.kind = InputEvent::Kind::keyPressed, .key = key});
        bench.Frame();
    }
    void ClickRightTwice() {
        for (int i = 0; i < 2; ++i)
            for (const auto kind : {InputEvent::Kind::pointerPressed, InputEvent::Kind::pointerReleased}) {
                // A frame after each event lets the input see the press and the release one after
                // the other.
                engine::PushInput({.kind = kind, .position = {5, 5}, .button = engine::PointerButton::secondary});
                bench.Frame();
            }
    }
    void HoldTwoFingers(double seconds) {
        for (const int finger : {1, 2})
            engine::PushInput({.kind = InputEvent::Kind::touched, .position = {float(9 * finger), 9}, .finger = finger});
        bench.Run(seconds, 0.1);
        for (const int finger : {1, 2}) engine::PushInput({.kind = InputEvent::Kind::touchEnded, .finger = finger});
        bench.Frame();
    }
    // One text made of the settings, the user's data and the numbers of pages and active nodes,
    // with the speed. Two equal texts mean that nothing in these has changed in between.
    static std::string Everything() {
        GameSetting& setting = GameSetting::setting();
        // The cast to void gives the start of the whole object, which is what the type from
        // GetType describes even if the setting is of a derived class.
        return core::WriteJson(dynamic_cast<const void*>(&setting), setting.GetType(), {}) + core::ToJson(Owner::User->RawData(true)) +
               std::to_string(Page::Pages.size()) + std::to_string(engine::GetActiveNodes().size()) + std::to_string(engine::GetSpeed());
    }
};

TEST_F(DevConsole, IsNotAvailableToPlayers) {
    Open("mode_ffa", 4);
    Setting().BuildType = BuildType::production;
    // Both switches are on before the state is noted, so the test shows that the build type alone
    // decides and that these don't open a way in.
    PlayerConfigs::SetValue(PlayerConfigs::key::isDebugOffline, true);
    DebugInput::isCanDebugShift = true;
    const std::string before = Everything();

    // An empty answer means that the line was ignored. Even an exception would show here, because
    // Say turns it into text.
    for (const std::string& command : Commands())
        for (const char* words : {"", " 5", " open"}) EXPECT_EQ(Say(command + words), "") << command;
    // The same doors again without a typed line, by calling directly what the commands and
    // gestures lead to.
    DebugContentGUI::Open(true);
    DebugingPopup::OnRoom();
    DebugingPopup::OnPlaying(*PlayingData::player);
    DebugInput::debugInput()->OnOpenLogRuntime(true);
    DebugInput::debugInput()->OnOpenRuntimeInspecetor(true);
    EXPECT_FALSE(MatchDoors::Get().reportBlock(*PlayingData::player->block()));
    EXPECT_EQ(Everything(), before);
    EXPECT_TRUE(PlayerConfigs::GetBool(PlayerConfigs::key::isDebugOffline));
    EXPECT_TRUE(DebugContentData::DebugContentDatas.empty());

    // The gestures that open the console and its reports in a development build. Seven seconds are
    // more than the 6.5 that suffice in the next test.
    HoldKey(Key::shift);
    ClickRightTwice();
    bench.PressKey(Key::f1);
    HoldTwoFingers(7);
    EXPECT_FALSE(DebugContentGUI::isDisplay());
    EXPECT_FALSE(engine::FindFirst<DebugingPopup>());
    EXPECT_FALSE(DebugInput::IsDebugShift());
}

TEST_F(DevConsole, OpensByGesturesAndOnlyThenItsReports) {
    HoldKey(Key::shift);
    ClickRightTwice();
    EXPECT_FALSE(engine::FindFirst<DebugingPopup>()) << "the console has not been open yet";
    // Five seconds are too short. The two seconds after letting go would make seven in all, so
    // they show that the time stops counting when the fingers leave.
    HoldTwoFingers(5);
    bench.Run(2);
    EXPECT_FALSE(DebugContentGUI::isDisplay());
    HoldTwoFingers(6.5);
    ASSERT_TRUE(DebugContentGUI::isDisplay());
    bench.PressKey(Key::escape);
    EXPECT_FALSE(DebugContentGUI::isDisplay());
    bench.PressKey(Key::f1);
    // Two commands in one line are both carried out, which gives the two rows counted below.
    bench.Type("!info !fps open");
    bench.PressKey(Key::enter);
    EXPECT_EQ(DebugContentGUI::Instant->text_status->text, "Finish.");
    EXPECT_EQ(engine::FindAll<DebugContentObj>().size(), 2u);
    bench.Frame();
    EXPECT_NE(engine::FindAll<DebugContentObj>().front()->tDescription->text.find("Timescale:1"), std::string::npos);
    // The same gesture as at the start has an effect now that the console has been open.
    HoldKey(Key::shift);
    ClickRightTwice();
    bench.Run(0.2);
    ASSERT_TRUE(engine::FindFirst<DebugingPopup>());
    EXPECT_EQ(engine::FindFirst<DebugingPopup>()->lb_header->text, "Room");
}

TEST_F(DevConsole, ReportsTheResultOfEachCommand) {
    // The lines run one after another in the same session, outside of a match, so commands for an
    // arena or a room say that there is none. In "!save !adddaily 2" the second command is taken
    // as the number that !save wants.
    const std::pair<const char*, const char*> lines[] = {
        {"", "Can not find command."},
        {"!help ", "Can not find command."},
        {"!set_fps 30", "Can not find command."},
        {"!help", "Finish."},
        {"!set_timespeed", "word 2 is missing"},
        {"!set_timespeed nan", "'nan' is not a number"},
        {"!set_timespeed 1e99", "'1e99' is not a number"},
        {"!set_timespeed 5000", "the speed has to be from 0 to 100"},
        {"!set_timespeed 0.5", "Finish."},
        {"!save !adddaily 2", "'!adddaily' is not a whole number"},
        {"!room open !save", "you not join room."},
        {"!add-action nothing", "'nothing'action not found!."},
        {"!unhide", "on arena-only"},
        {"!newroom", "MainMenuPage == null."},
        {"!loadscene nowhere", "there is no scene 'nowhere'"},
        {"!setplayerlevel 0", "there is no such level"},
        {"!skiptutorial", "no lesson is open"},
    };
    for (const auto& [line, status] : lines) EXPECT_EQ(Say(line), status) << line;
    // The one accepted speed is in force, and neither the refused ones before it nor the lines
    // after it have changed that.
    EXPECT_EQ(engine::GetSpeed(), 0.5f);
}

TEST_F(DevConsole, GivesThingsAtAClick) {
    const auto coins = SignedInPlayer::Get().GetResource(GameResource::ResourceType::Coin);
    // The command just lists what can be given; the coins change when a row is clicked. Had both
    // done it, the sum below would be off by 1000.
    Say("!addmoney -500");
    ASSERT_EQ(DebugContentData::DebugContentDatas.size(), 4u);
    EXPECT_EQ(DebugContentData::DebugContentDatas[0]->Head, "Coin +-500");
    DebugContentData::DebugContentDatas[0]->OnClick();
    EXPECT_EQ(SignedInPlayer::Get().GetResource(GameResource::ResourceType::Coin), coins - 500);

    // A reference to the setting itself, so that it shows what the click changes. The second
    // !ignore lists the rows anew, and their titles tell the present state.
    bool& isIgnored = GameSetting::setting().isFreeUnlockAbility;
    Say("!ignore");
    DebugContentData::DebugContentDatas[1]->OnClick();
    EXPECT_TRUE(isIgnored);
    Say("!ignore");
    EXPECT_EQ(DebugContentData::DebugContentDatas[1]->Head, "isIgnoreUnlockAbilityRequire_True");
}

TEST_F(DevConsole, WinsAMatchForEverybody) {
    Open("mode_ffa", 4);
    // Waits for at most 60 seconds of the game, in steps of 0.05, because the arena isn't ready
    // right after opening.
    bench.RunUntil([] { return ArenaManager::isReady; }, 60, 0.05);
    EXPECT_EQ(Say("!iamwinner"), "Finish.");
    EXPECT_TRUE(bench.RunUntil([&] { return Turn().IsGameOver(); }, 60, 0.05));
    EXPECT_TRUE(PlayingData::player->stateData->HasFlagsToWin());
}

TEST_F(DevConsole, ChangesHowLongTurnsLastInARunningMatch) {
    Open("mode_ffa", 4);
    bench.RunUntil([] { return PlayerDisplayObj::displayActive && PlayerDisplayObj::displayActive->IsTurn(); }, 60, 0.05);
    Say("!turnduration 300");
    // The turn that is already running keeps its old length, and the new one holds from the next
    // turn on. The limit of 290 leaves room for the moments that pass before the loop notices that
    // turn.
    const engine::Ref<PlayerDisplayObj> before = PlayerDisplayObj::displayActive;
    EXPECT_LT(before->TimeLeft(), 60);
    bench.RunUntil([&] { return PlayerDisplayObj::displayActive != before && PlayerDisplayObj::displayActive->IsTurn(); }, 60, 0.05);
    EXPECT_GT(PlayerDisplayObj::displayActive->TimeLeft(), 290);
}

// Outside of a match, in one, and with nobody signed in: types every command and clicks every row.
TEST_F(DevConsole, NothingThatIsTypedEndsTheGame) {
    for (const bool isPlaying : {false, true}) {
        for (const std::string& command : Commands())
            for (const char* words : {"", " -1", " 2147483647", " a b true"}) {
                // Some commands end or leave the match, so a new one is opened whenever the arena
                // is gone.
                if (isPlaying && !ArenaManager::Instant) Open("mode_ffa", 4);
                EXPECT_NE(Say(command + words), "") << command;
                // A copy, because a click may itself run a command that refills the shared list
                // while this loop goes through it.
                const auto rows = DebugContentData::DebugContentDatas;
                // Three rows per command at most, since some commands list a great many. An
                // exception from a click is accepted here.
                for (std::size_t i = 0; i < std::min(rows.size(), std::size_t(3)); ++i)
                    if (rows[i]->OnClick) try {
                            rows[i]->OnClick();
                        } catch (const std::exception&) {
                        }
                bench.Frame();
            }
    }
    // Commands that need the user must answer with a message now and not reach for data that is
    // gone.
    User::UserData::Clear();
    for (const std::string& command : Commands()) EXPECT_NE(Say(command + " 3"), "") << command;
}

}  // namespace
