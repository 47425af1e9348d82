// Takes pictures of every page with sample data, in every language and on every shape of screen. A sample player is signed in:
//
//     take-pages FOLDER [page ...] [EN TH KR CN] [1440x1080 ...] [8s]       without a page, all of them; 8 seconds after they opened
//     take-pages FOLDER 480x270 | grep '"'                                  quickly lists the texts that are hard to read
//     take-pages FOLDER round [EN] [1440x1080 ...]                          as in the running game, opened as a player would
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <filesystem>

#include "app/Game.h"
#include "core/Files.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/Scene.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/TextLayout.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"
#include "player/SamplePlayer.h"
#include "player/server/NakamaService.h"
#include "preview/Checkout.h"
#include "preview/Screen.h"
#include "screens/shared/world/MainWorld.h"
#include "ui/Page.h"
#include "walk/Round.h"

namespace {

using namespace engine;

constexpr int framesPerSecond = 20;

void Run(int frames) {
    while (frames--) RunFrame(1.0 / framesPerSecond);
}

// 0, 0 unless it has both a width and a height.
std::pair<int, int> ReadSize(const std::string& size) {
    int width = 0, height = 0;
    if (std::sscanf(size.c_str(), "%dx%d", &width, &height) != 2 || width < 1 || height < 1) return {};
    return {width, height};
}

void SpeakLanguage(const std::string& language) {
    if (const Language* chosen = LanguageTools::GetLanguage(language)) LanguageTools::ChangeLanguage(*chosen, false);
    GameDataTableManager::InitGameDataTable();
}

// All pages, or those whose name contains one of these words.
std::vector<std::string> FindPages(const std::vector<std::string>& wanted) {
    std::vector<std::string> pages;
    for (const std::string& asset : FindAssets("pages/")) {
        const std::string source = std::filesystem::path(asset).replace_extension();
        const bool isWanted =
            wanted.empty() || std::ranges::any_of(wanted, [&](const std::string& word) { return source.find(word) != source.npos; });
        if (!isWanted || !asset.ends_with(".prefab") || asset.ends_with(".looks.prefab")) continue;
        const auto* read = Load<Template>(source);
        if (read && read->GetRoot()->Get<Page>()) pages.push_back(source);
    }
    return pages;
}

// The background of pages over the menu.
void ShowIsland() {
    if (MainWorld::Open()) MainWorld::BackgroundObject::OpenBlur(true, MainWorld::BackgroundObject::BlurImg::mainmenu);
}

// Reports texts that are hard to read: letters smaller than 24 of 1,080, cut off, or split within a word.
void TellHardTexts(const std::string& picture) {
    constexpr float least = 24;
    for (const Node* root : GetRootNodes())
        for (const Label* label : root->GetAllBelow<Label>()) {
            const Rect rect = label->GetRect();
            const TextLayout& text = label->GetLayout();
            if (text.glyphs.empty() || rect.height <= 0 || label->GetFinalAlpha() < 0.1f || !label->GetPanel()) continue;
            if (!label->GetPanel()->IsVisibleAt(label->GetPoint(Side::Center))) continue;
            const float scale = Distance(label->GetPoint(Side::Top), label->GetPoint(Side::Bottom)) / rect.height;
            const float size = text.fontSize * scale * 540;  // of a screen that is 2 high
            const auto breaks = FindLineBreaks(text.letters);
            std::string fault = size < least - 0.5f ? std::to_string(int(size + 0.5f)) : text.isCut ? "cut" : "";
            for (std::size_t i = 1; i < text.lines.size(); ++i)
                if (!breaks[text.lines[i].firstLetter]) fault += " torn";
            if (!fault.empty())
                std::printf("%s: %s: \"%s\" (%s)\n", picture.c_str(), fault.c_str(), label->text.c_str(),
                            label->GetNode()->GetPath().c_str());
        }
    std::fflush(stdout);
}

void Close() {
    Page::Clear(std::vector(Page::Pages));
    MainWorld::OnClose();
    Run(5);
}

// Takes each sample of the page, with a new player that it may change. Some pages need more than a sample provides; see their log.
void Take(const std::string& source, const std::filesystem::path& file, double seconds) {
    std::size_t samples = 1;
    const int width = GetScreenWidth(), height = GetScreenHeight();
    for (std::size_t i = 0; i < samples; ++i) {
        SetScreenSize(width / 4, height / 4);  // small and fast until the page has settled, since it is drawn by software
        Run(1);
        const SamplePlayer player;
        Page* page = Page::Open(source);
        if (!page) return;
        const std::vector<Page::Sample> all = page->GetSamples();
        samples = all.size();
        if (all.empty()) return Close();
        const Page::Sample& sample = all[i];
        if (page->pageLayer == Page::layer::ContentPage && !Camera::Main()) ShowIsland();
        if (sample.fill) sample.fill();
        Run(int(seconds * framesPerSecond));
        SetScreenSize(width, height);
        Run(3);
        TellHardTexts(file.filename().string() + '-' + sample.name);
        core::WriteFile(file.string() + (sample.name.empty() ? "" : '-' + sample.name) + ".png", CaptureScreen()->ToPng());
        Close();
    }
}

// Walks through a new player's game with its own servers. It is drawn small between the pictures.
int TakeRound(const std::filesystem::path& folder, const std::string& language, const std::vector<std::string>& sizes) {
    SetDataFolder(std::filesystem::temp_directory_path() / ("take-pages-" + std::to_string(getpid())));
    core::WriteFile(GetDataFolder() / "values.json", R"({"language":")" + language + "\"}");
    {
        const Game game({.content = "build/content"});
        AddAssetFolder("content");
        constexpr int small = 270;
        if (!OpenPicture(small * 16 / 9, small)) return 1;
        GameSetting::setting().isIgnoreTutorial = true;
        Walk walk([](double seconds) { Run(std::max(1, int(seconds * framesPerSecond))); });
        int number = 100;
        walk.arrived = [&](const std::string& page) {
            ++number;
            for (const std::string& size : sizes) {
                const auto [width, height] = ReadSize(size);
                SetScreenSize(width, height);
                Run(3);
                core::WriteFile(folder / (std::to_string(number) + '-' + page + '-' + size + ".png"), CaptureScreen()->ToPng());
            }
            SetScreenSize(small * 16 / 9, small);
            Run(1);
        };
        for (const char* button : {"start", "guest"}) walk.Press(button);
        if (walk.Await("RenamePage")) {
            PushInput({.kind = InputEvent::Kind::text, .text = "Mochi"});
            walk.Press("RenamePage/enter");
        }
        if (walk.Await("MainMenuPage")) WalkRound(walk);
        for (const std::string& fault : walk.faults) std::puts(fault.c_str());
    }
    std::filesystem::remove_all(GetDataFolder());
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    preview::EnterCheckout();
    if (count < 2) {
        std::puts("take-pages FOLDER [page ...] [EN TH KR CN] [1440x1080 1920x1080 2520x1080] [8s]");
        return 2;
    }
    std::vector<std::string> pages, languages, sizes;
    double seconds = 1.3;  // long enough for buttons that appear last
    for (int i = 2; i < count; ++i) {
        const std::string word = arguments[i];
        if (std::isdigit(word[0]) && word.ends_with('s')) seconds = std::atof(word.c_str());
        else (std::isdigit(word[0]) ? sizes : word.size() == 2 ? languages : pages).push_back(word);
    }
    for (const std::string& size : sizes)
        if (ReadSize(size).first == 0) {
            std::fprintf(stderr, "%s is not a size like 1920x1080\n", size.c_str());
            return 2;
        }
    if (languages.empty()) languages = {"EN", "TH", "KR", "CN"};
    if (sizes.empty()) sizes = {"1440x1080", "1920x1080", "2520x1080"};

    const std::filesystem::path folder = preview::FromCaller(arguments[1]);
    std::filesystem::create_directories(folder);
    if (pages == std::vector<std::string>{"round"}) return TakeRound(folder, languages.size() == 1 ? languages.front() : "EN", sizes);

    SetDataFolder(std::filesystem::temp_directory_path() / "take-pages");  // doesn't touch the player's own settings
    Game::StartModules("build/content");
    AddAssetFolder("content");
    preview::OpenPackages();
    if (!OpenPicture(1920, 1080)) return 1;
    preview::OpenScreen();
    NakamaService::UseLines(std::make_shared<online::ServerLines>(online::ServerAddress{.port = 1}));
    NakamaService::CreateInstance();  // some pages send choices to the server when they close
    for (const std::string& source : FindPages(pages))
        for (const std::string& size : sizes) {
            const auto [width, height] = ReadSize(size);
            for (const std::string& language : languages) {
                SetScreenSize(width, height);
                SpeakLanguage(language);
                Take(source, folder / (std::filesystem::path(source).filename().string() + '-' + language + '-' + size), seconds);
            }
        }
}
