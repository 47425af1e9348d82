// Commands on the game as a whole.
#include <algorithm>
#include <stdexcept>

#include "arena/camera/CameraView.h"
#include "core/NumberText.h"
#include "devconsole/DebugContentGUI.h"
#include "devconsole/DebugContentQuery.h"
#include "devconsole/DebugInput.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/Machine.h"
#include "engine/Scene.h"
#include "engine/World.h"
#include "engine/input/Input.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/text/String.h"
#include "foundation/tools/DoubleClick.h"
#include "screens/flow/GameUtility.h"
#include "screens/flow/InterfaceSystem.h"

namespace {

using Data = DebugContentData;
using key = PlayerConfigs::key;

GameSetting& Setting() { return GameSetting::setting(); }

// The settings read the preferences only once per run, so they have to be updated here.
void SetOffline(bool isOffline) {
    // Saved for later runs; the assignments below serve the current one.
    PlayerConfigs::SetValue(key::isDebugOffline, isOffline);
    GameUtility::RestartGame();
    // Offline also skips the tutorial and the arena intro. Online clears both again, even if they
    // were switched on through the rows of Ignore().
    Setting().isDebugOffline = Setting().isIgnoreTutorial = Setting().isIgnoreArenaIntro = isOffline;
}
// The preference and the setting have opposite senses: isTested true saves isIgnoreHash as false
// and sets IsHashLocalProtection to true.
void SetLocalHash(bool isTested) {
    PlayerConfigs::SetValue(key::isIgnoreHash, !isTested);
    Setting().IsHashLocalProtection = isTested;
    GameUtility::RestartGame();
}

// A window whose text is updated every frame.
void AddReport(const char* head, std::function<std::string()> read) {
    // The handler is stored in the row and refers to it, so the row must keep its address for as
    // long as it is updated.
    Data& row = Data::Add(head);
    row.ContentDisplayType = Data::contentDisplayType::window;
    row.OnUpdate = [&row, read = std::move(read)] {
        row.Description = read();
        // A row may have no display object; then only its text is renewed.
        if (row.Contentobj) row.Contentobj->ReInit();
    };
}

std::string TrueFalse(bool flag) { return flag ? "True" : "False"; }

void AddCopied(const std::string& head, const std::string& value) {
    // The value is copied into the handler, because a click comes long after the caller's strings
    // are gone.
    Data::Add(head, value).OnClick = [value] { Service::String::Copy(value); };
}

}  // namespace

void GameCommands::Offline(const Line&) { SetOffline(true); }
void GameCommands::Online(const Line&) { SetOffline(false); }
void GameCommands::DisableLocalHash(const Line&) { SetLocalHash(false); }
void GameCommands::LocalHash(const Line&) { SetLocalHash(true); }

// Leaves a running match first; otherwise parts of it would survive.
void GameCommands::LoadScene(const Line& line) {
    const std::string& name = line.Word(1);
    const auto& scenes = engine::World::Get().scenes;
    // Checked before the room is left, so a mistyped name doesn't cost the running match. The
    // message goes to the console and isFinish stays as it was.
    if (!std::ranges::any_of(scenes, [&](const auto& each) { return each.name == name; }))
        return void(DebugContentQuery::exception = "there is no scene '" + name + "'");
    GameUtility::ExitRoom(false);
    engine::LoadScene(name);
    DebugContentQuery::isFinish = true;
}

void GameCommands::OpenDebug(const Line&) {
    // Without a DebugInput the command does nothing.
    if (DebugInput* tools = DebugInput::debugInput()) tools->OnOpenRuntimeInspecetor(true);
}
void GameCommands::OpenLog(const Line&) {
    if (DebugInput* tools = DebugInput::debugInput()) tools->OnOpenLogRuntime(true);
}
void GameCommands::Debug(const Line&) {
    const std::pair<const char*, const char*> tools[] = {
        {"Open RuntimeInspecetor", "!openDebug"}, {"Open Log", "!openLog"}, {" FPS Report", "!fps open"}, {"Info", "!info"}};
    // The rows propose the command's text to the console instead of calling the handler. The
    // copied pointer leads to a literal, which outlives this local table.
    for (const auto& [name, command] : tools)
        Data::Add(name).OnClick = [command = command] { DebugContentGUI::Propose(command); };
}

// Higher speeds mean more steps per frame; with too many, a frame would never end.
void GameCommands::TimeSpeed(const Line& line) {
    const float speed = line.Number(1);
    // Both ends are allowed: 0 stops the time and 100 still passes. A number outside throws before
    // the speed is changed.
    if (speed < 0 || speed > 100) throw std::out_of_range("the speed has to be from 0 to 100");
    engine::SetSpeed(speed);
}

void GameCommands::Fps(const Line&) {
    AddReport("FPS REPORT", [] {
        // A frame of length 0 is shown as 0 FPS instead of a division by zero; 0.02 s gives 50.
        const float frame = engine::RealStep();
        return "\n FPS:" + core::NumberText(frame > 0 ? 1 / frame : 0) + "\n DeltaTime:" + core::NumberText(frame) +
               "\n Timescale:" + core::NumberText(engine::GetSpeed()) + "\n TargetFrameRate:" + std::to_string(engine::GetFrameRate());
    });
}
void GameCommands::Info(const Line&) {
    // The machine is read once, when the command runs, and kept in the handler; device and card
    // are read again at each update. The lines on multithreading, image effects and shadows are
    // fixed texts, not measurements.
    AddReport("INFO REPORT", [machine = engine::GetMachine()] {
        const engine::Device& device = engine::GetDevice();
        const engine::GraphicsCard& card = engine::graphicsCard;
        return "\n graphicsDeviceID : " + card.name + "\n graphicsDeviceType : " + card.driver +
               "\n graphicsMultiThreaded : " + TrueFalse(false) + "\n graphicsDeviceVendorID : " + card.maker +
               "\n graphicsMemorySize : " + std::to_string(device.graphicsMemory()) +
               "\n processorCount : " + std::to_string(machine.processorCount) +
               "\n systemMemorySize : " + std::to_string(device.systemMemory()) +
               "\n processorFrequency : " + std::to_string(machine.processorMegahertz) + "\n processorType : " + machine.processor +
               "\n supportsImageEffects : " + TrueFalse(true) + "\n supportsShadows : " + TrueFalse(true);
    });
}

// Clears what is saved. Settings already read in this run keep their values, as nothing here
// updates them.
void GameCommands::ClearAllPref(const Line&) { PlayerConfigs::ClearAll(); }

// A click on either row hides or shows that part of the interface. A double click brings the 2D part back, and the console with it.
void GameCommands::Gui(const Line& line) {
    // Fixed when the command is given: after "!gui open" each click on a row shows its part,
    // otherwise each click hides it. Clicking again doesn't switch back.
    const bool isOpen = line.Has("!gui open");
    Data::Add("Interface2D").OnClick = [isOpen] {
        if (InterfaceSystem* system = InterfaceSystem::instan()) system->EnableUICamera(isOpen);
    };
    Data& world = Data::Add("Interface3D");
    world.OnClick = [isOpen] { CameraView::onUI3D(isOpen); };
    // The handler owns the double-click state, which has to last from one frame to the next, so
    // the lambda is mutable. Any press of the pointer counts, not just one on the row, because the
    // row can't be hit while the 2D interface is hidden.
    world.OnUpdate = [twice = Service::Tools::DoubleClick()]() mutable {
        if (!engine::IsPointerPressed()) return;
        twice.OnEnter([] {
            if (InterfaceSystem* system = InterfaceSystem::instan()) system->EnableUICamera(true);
        });
    };
}

void GameCommands::Ignore(const Line&) {
    // The flag is held by reference, so a click changes the setting itself. The head is composed
    // once, such as "isIgnoreRampage_False", and tells the value at the time of the command.
    const auto add = [](const char* name, bool& value, const char* description) {
        Data::Add(std::string(name) + '_' + TrueFalse(value), description).OnClick = [&value] { value = !value; };
    };
    GameSetting& s = Setting();
    add("unlockAbilitySlot2", s.Override.unlockAbilitySlot2, "Can use ability slot 2.");
    // The row's name differs from its field: a click flips isFreeUnlockAbility.
    add("isIgnoreUnlockAbilityRequire", s.isFreeUnlockAbility, "Can unlock all ability free.");
    add("isIgnoreAbilityRequire", s.isIgnoreAbilityRequire, "Can use character's all abilities free in the arena.");
    add("isIgnoreCombatView", s.isIgnoreCombatView, "Skip combat view in the arena");
    add("isIgnoreRampage", s.isIgnoreRampage, "Don't check all activities about Rampage");
    add("isIgnoreArenaIntro", s.isIgnoreArenaIntro, "Skip arena intro");
    add("isIgnoreScoreBoard", s.isIgnoreScoreBoard, "Skip conclusion page after the compettion has ended");
    add("isIgnoreTutorial", s.isIgnoreTutorial, "Ignore condition for open tutorial sysetem");
}

void GameCommands::ServerChange(const Line&) {
    using Platform = PlatformService::Platform;
    const auto& builds = ZarnikSetting::Instance().developmentBuildDatas;
    for (const Platform platform : {Platform::Master, Platform::PCChina}) {
        // The platform's number is the place in the list. If the list is too short, at() throws
        // instead of reading beyond its end.
        const auto& build = builds.at(std::size_t(platform));
        const std::string region = platform == Platform::PCChina ? "China" : "Asia";
        AddCopied("UserData " + region, build.NakamaHost + ':' + std::to_string(build.NakamaPort));
        AddCopied("Matchmaking " + region, build.ServerAddress + ':' + std::to_string(build.ServerPort));
    }
}
// Shows the build in use, whereas ServerChange() lists two development builds whichever one is
// running. A click on a row copies its value.
void GameCommands::ServerConfig(const Line&) {
    ZarnikSetting& setting = ZarnikSetting::Instance();
    const auto& build = setting.BuildData();
    AddCopied("Bundle AppID", build.BundleId);
    AddCopied("Version", setting.Version);
    AddCopied("Build Number", std::to_string(setting.BuildNumber));
    AddCopied("Build Type", std::string(core::NameOf(setting.BuildType)));
    AddCopied("GameConfig Version", setting.ConfigVersion);
    AddCopied("NakamaHost", build.NakamaHost);
    AddCopied("NakamaPort", std::to_string(build.NakamaPort));
    AddCopied("Photon Host", build.ServerAddress);
    AddCopied("Photon Port", std::to_string(build.ServerPort));
}
