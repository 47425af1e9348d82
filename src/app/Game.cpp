/*
 * Brings the game up and takes it down again. The constructor starts the modules, connects them
 * through static callbacks, settles which servers to use and then loads the first scene. A given
 * address is applied at once; otherwise a callback is left in Info, which starts the game's own
 * servers when that scene starts and hands back a Trouble instead of throwing. Either way the
 * address is written into the settings of the builds. The callback holds a pointer to the Game, so
 * the destructor removes it.
 */
#include "app/Game.h"

#include <stdexcept>

#include "app/Info.h"
#include "app/MatchLine.h"
#include "app/PlayerLine.h"
#include "arena/StartArena.h"
#include "devconsole/StartDevConsole.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Web.h"
#include "engine/files/Assets.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/SettingTools.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "mapeditor/StartMapEditor.h"
#include "match/StartMatch.h"
#include "match/relay/MatchmakingService.h"
#include "online/ServerAddress.h"
#include "player/save/UserTools.h"
#include "screens/StartScreens.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/InitializePage.h"
#include "screens/frontend/platform/sdk/StandIns.h"
#include "services/DamagedFile.h"
#include "services/Host.h"
#include "tutorial/StartTutorial.h"
#include "ui/StartUi.h"
#include "ui/overlays/LoadingPage.h"

namespace {

void IntroduceTexts() {
    GameDataTableManager::onFailed = [](const std::string& table, const std::string&) {
        // Asked for at the time of the failure, not now, and checked, as there may be no packages
        // object then.
        if (AssetsBundleHandle* packages = AssetsBundleHandle::instance()) packages->GiveUp(LoadAssetsCenter::AssetsPath::database);
        InitializePage::OpenPage()->OpenWarringPage("err_gamedata", table);
    };
    LanguageTools::HardRefresh = GameUtility::HardRefresh;
    LanguageTools::UpdateLanguage = GameUtility::UpdateLanguage;
}

void IntroduceDelivery() {
    AssetsBundleHandle::showWarning = [](std::string_view key) { InitializePage::OpenPage()->OpenWarringPage(key); };
    ResourcesHandle::showDownload = [] { InitializePage::OpenPage()->OpenDownloadPage(); };
}

// Writes the services' address into the settings of every build, since only the start-up decides which build's settings apply.
void UseServer(const std::string& address) {
    const auto server = online::ServerAddress::Parse(address);
    // From the constructor, this exception ends the start of the program; from StartOwnServers, it
    // becomes a Trouble that the player sees.
    if (!server) throw std::runtime_error(address + ": not a server address; ./serve prints the command for other players");
    const std::string place = server->host + ':' + std::to_string(server->port);
    const std::string content = (server->fingerprint.empty() ? "http://" : "https://") + place;
    if (!server->fingerprint.empty()) engine::TrustServer(content + '/', server->fingerprint);
    ZarnikSetting& setting = ZarnikSetting::Instance();
    for (auto* list : {&setting.developmentBuildDatas, &setting.productionBuildDatas})
        for (ZarnikSetting::BuildVersionData& build : *list) {
            build.StrapiDomian = content;
            build.NakamaHost = build.ServerAddress = server->host;
            build.NakamaPort = build.ServerPort = server->port;
        }
    PlayerLine::Open(*server);
}

// Switches to another edition as it runs on its own devices. The platforms' services needn't be installed.
void UseEdition(PlatformService::Platform platform) {
    const bool isPhone = platform == PlatformService::Platform::Mobile || platform == PlatformService::Platform::MobileChina;
    ZarnikSetting::Instance().SwitchPlatform(platform, isPhone ? "Android" : "StandaloneWindows");
    // The lambda outlives this function, so it takes isPhone by value.
    engine::GetDevice().isPhone = [isPhone] { return isPhone; };
    UseStandIns();
}

}  // namespace

void Game::Introduce() {
    IntroduceTexts();
    IntroduceDelivery();
    PlayerLine::Introduce();
    MatchLine::Introduce();
}

void Game::StartModules(const std::filesystem::path& content) {
    // The engine comes first and the content folder second, so that both are there when the
    // modules start.
    engine::StartEngine();
    engine::AddAssetFolder(content);
    AssetsBundleHandle::localFolder = content;
    StartMatch();
    StartUi();
    StartArena();
    StartScreens();
    StartMapEditor();
    StartDevConsole();
    StartTutorial();
    engine::AddBehaviourKinds<Info, UserTools>();
}

Game::Game(const Options& options) {
    StartModules(options.content);
    // Before Introduce and the first scene, so that what follows already finds the chosen platform
    // in the settings.
    if (options.platform) UseEdition(*options.platform);
    Introduce();
    engine::RemoveLeftovers();
    // Has to come before LoadScene: Info calls prepareServers when the scene starts, and takes a
    // missing callback to mean that there is nothing to prepare.
    StartServers(options);
    engine::AddScene("game", "scenes/Game");
    engine::AddScene("junk", "scenes/Junk");
    engine::LoadScene("game");
}

void Game::StartServers(const Options& options) {
    if (!options.server.empty()) return UseServer(options.server);
    // Nothing is started yet. The path is copied into the lambda, since the options may be gone
    // when Info calls it.
    Info::prepareServers = [this, content = options.content] { return StartOwnServers(content); };
    engine::GetDevice().network = [] { return engine::NetworkKind::local; };  // local servers need no internet connection
}

// If another game already runs servers here, they are used. Damaged files are reported first; the next try sets them aside.
std::optional<Trouble> Game::StartOwnServers(const std::filesystem::path& content) {
    // The first scene can start again while the servers run, and this game's own are then kept. If
    // they belong to another game, the code goes on and makes a new Host.
    if (host && host->IsOurs()) return {};
    // The exchange empties the list, so a file is set aside once. At the first call there is
    // nothing in it.
    for (const std::filesystem::path& file : std::exchange(damaged, {})) engine::SetAside(file);
    try {
        services::Settings settings;
        settings.content = content;
        settings.mailServer = engine::GetDataFolder() / "servers/mails";  // readable by the players on this machine
        settings.mailFrom = "game@thezarnik.invalid";
        // The new Host is complete before it replaces the old one; if its constructor throws, host
        // stays as it was.
        host = std::make_unique<services::Host>(engine::GetDataFolder() / "servers", settings);
        UseServer(host->Address());
        MatchmakingService::isAlone = host->Fingerprint().empty();  // there is a fingerprint if "servers.conf" lets others join
        return {};
    } catch (const services::DamagedFile& e) {
        // The files stay in place until the next call, so the player hears of the damage before
        // anything is moved.
        damaged = e.files;
        return Trouble{"err_damagedfile", e.what()};
    } catch (const std::exception& e) {
        return Trouble{"err_servers", e.what()};
    }
}

Game::~Game() {
    engine::CloseGame();
    // This static callback holds a pointer to the Game and would otherwise outlive it.
    Info::prepareServers = {};
    host.reset();
}
