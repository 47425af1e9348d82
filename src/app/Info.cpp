/*
 * Takes the game from a freshly loaded scene to the welcome screen or into a room. Start prepares
 * the servers and then runs Boot, a routine that spreads the work over many frames: configuration,
 * assets, services, tables, graphics settings and finally the first page. Callbacks report their
 * result in a flag, which the routine looks at once a frame. If the servers or the tables fail, it
 * goes no further.
 */
#include "app/Info.h"

#include "app/OwnRoom.h"
#include "app/PlayerLine.h"
#include "devconsole/Junk.h"
#include "engine/Scene.h"
#include "foundation/log/LogTools.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/sound/Sound.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/GameConfigDownloading.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/MapData.h"
#include "gamedata/store/Store.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/frontend/InitializePage.h"
#include "screens/frontend/SplashScreenDisplay.h"
#include "screens/frontend/WelcomeScreen.h"

Info* Info::m_Info() {
    // Boot sets m too; the search serves callers that come before it.
    if (!m) m = engine::FindFirst<Info>();
    return m.Get();
}

void Info::Start() {
    // Without a callback, as when another machine's servers are used, there is no trouble. The
    // result replaces that of an earlier start, so a problem since solved is forgotten.
    trouble = prepareServers ? prepareServers() : std::nullopt;
    Run(Boot());
}

engine::Routine Info::Boot() {
    SplashScreenDisplay::isPassed ? SplashScreenDisplay::CloseSplashScreen() : SplashScreenDisplay::OpenSplashScreen();
    m = this;
    if (const Junk* junk = Junk::j(); junk && junk->isJunked) co_return;  // a developers' scene doesn't need the rest
    co_await ServiceActive();
    if (!GameDataTableManager::InitGameDataTable()) co_return;  // the player has been informed, and can try again
    SettingTools::GraphicSetting();                             // needs the tables, which define the requirements of each level
    co_await engine::Seconds(1);
    InitializePage::Des();
    SplashScreenDisplay::CloseSplashScreen();
    co_await OnWelcomeScreen();
}

engine::Routine Info::ServiceActive() {
    Store::Init();
    ZarnikSetting::Instance().CheckCurrentPlatform();  // it may clear the preferences, so it has to run before any are written
    SettingTools::Init(SettingTools::SettingMode::mainmenu);

    serverconfigDone = assetDone = false;
    // With a trouble no download begins, so serverconfigDone stays false and the loop below keeps
    // waiting behind the warning. The way on is a new start.
    if (trouble) InitializePage::OpenPage()->OpenWarringPage(trouble->key, trouble->detail);
    else
        GameConfigDownloading::Download([this](bool isReached, const std::optional<AppVersion>& version) {
            // If this is false, the loop below goes on waiting as if no answer had come.
            serverconfigDone = InitializePage::ConfigHandle(isReached, version);
        });
    while (!serverconfigDone) co_await engine::FrameEnd();
    LoadAssetsCenter::Init(engine::Bound(this, [this](bool isOk) { assetDone = isOk; }));
    while (!assetDone) co_await engine::FrameEnd();
    InitServices();
}

void Info::InitServices() {
    Manager::Init(engine::FindFirst<Manager>());
    if (InterfaceSystem* system = InterfaceSystem::instan()) InterfaceSystem::Init(system);
    GameSetting::setting().isGameOffline = false;
    LogTools::log();
    Sound::OnResetBgmVolume();  // whatever the music was dimmed for is over
    PlayerLine::StartAccount();
}

engine::Routine Info::OnWelcomeScreen() {
    // A map under test counts as a wanted room, unless one is named already. This has to precede
    // the choice below, which then enters that room instead of opening the welcome screen.
    if (const auto& drawn = Map::MapData::map_test_online; drawn && OwnRoom::wanted.empty()) {
        OwnRoom::wanted = drawn->information.Name;  // friends can join the room by this name
        OwnRoom::BecomeGuest();
    }
    if (OwnRoom::wanted.empty()) WelcomeScreen::Open();
    else OwnRoom::Enter();
    co_await engine::FrameEnd();
    if (InterfaceSystem* system = InterfaceSystem::instan()) system->OnReady();
}
