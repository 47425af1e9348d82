// What the parts that screens share cost in a frame at 1920x1080, on this machine's renderer.
// Wanted: under 0.1 ms for the bar at rest, under 25 ms for six heroes in pictures on the software renderer, and under 16 ms for the
// longest frame when a player steps through all heroes and everything that they can wear.
#include <benchmark/benchmark.h>

#include <ctime>

#include "app/Game.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Window.h"
#include "engine/widgets/Root.h"
#include "gamedata/heroes/CharacterData.h"
#include "player/SamplePlayer.h"
#include "player/tools/AllTools.h"
#include "preview/Checkout.h"
#include "preview/Screen.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/SelectModePage.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/progression/pass/BattlePassPage.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/world/MainWorld.h"
#include "screens/shop/ShopPage.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/MailboxPage.h"
#include "screens/social/ManualPage.h"
#include "screens/social/NewsBoard.h"

namespace {

double GetMilliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

void OpenScreen() {
    static bool isOpen = false;
    if (std::exchange(isOpen, true)) return;
    preview::EnterCheckout();
    engine::SetDataFolder(std::filesystem::temp_directory_path() / "bench-screens");
    Game::StartModules("build/content");
    preview::OpenPackages();
    preview::OpenScreen();
    static const SamplePlayer sample;
}

double Frame(clockid_t clock) {
    const double begin = GetMilliseconds(clock);
    engine::RunFrame(1.0 / 60);
    return GetMilliseconds(clock) - begin;
}

// How much longer a frame takes while it is open.
void Measure(benchmark::State& state, clockid_t clock, const std::function<void()>& open, const std::function<void()>& close) {
    const auto usual = [&] {
        double all = 0;
        for (int i = 0; i < 40; ++i) engine::RunFrame(1.0 / 60);
        for (int i = 0; i < 200; ++i) all += Frame(clock);
        return all / 200;
    };
    const double without = usual();
    open();
    for (int i = 0; i < 60; ++i) engine::RunFrame(1.0 / 60);
    for (auto _ : state) state.SetIterationTime(std::max(Frame(clock) - without, 0.0) / 1e3);
    close();
    state.counters["without it ms"] = without;
}

// Without drawing.
void BarAtRest(benchmark::State& state) {
    OpenScreen();
    using enum GameResource::ResourceType;
    const auto open = [] { ResourcePage::OpenPage(Page::layer::MainMenu, ResourcePage::Style::FullMainMenu, {Coin, Gem}); };
    Measure(state, CLOCK_THREAD_CPUTIME_ID, open, [] { ResourcePage::Instant->onClose(); });
}
BENCHMARK(BarAtRest)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(500);

// The fullest lists: every offer of the exchange, and all costumes in the bag. Wanted: under 50 ms until they are shown, and under
// 0.5 ms a frame for the costumes at rest, without the hero that wears one.
void FullestLists(benchmark::State& state) {
    OpenScreen();
    for (const Costume::CostumeData* costume : Costume::CostumeData::CostumeDatas.All())
        if (!costume->isHave()) Owner::Tools()->Costume->AddCostume(*costume);
    const auto open = [](const auto& show) {
        const double begin = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        show();
        for (int i = 0; i < 3; ++i) engine::RunFrame(1.0 / 60);
        return GetMilliseconds(CLOCK_THREAD_CPUTIME_ID) - begin;
    };
    for (auto _ : state) {
        for (const char* time : {"first ", ""}) {
            state.counters[std::string(time) + "offers ms"] = open([] { ExchangePage::OpenPage({"all"}); });
            ExchangePage::Instant->onClose();
            for (int i = 0; i < 60; ++i) engine::RunFrame(1.0 / 60);
        }
        const auto rest = [] {
            double all = 0;
            for (int i = 0; i < 100; ++i) engine::RunFrame(1.0 / 60);
            for (int i = 0; i < 200; ++i) all += Frame(CLOCK_THREAD_CPUTIME_ID);
            return all / 200;
        };
        const double without = rest();
        ItemBagPage::OpenPage();
        for (int i = 0; i < 60; ++i) engine::RunFrame(1.0 / 60);
        state.counters["costumes ms"] = open([] { ItemBagPage::Instant->OnTabCostume(); });
        ItemBagPage::Instant->itemBagCostumeDetail->GetNode()->SetActive(false);
        state.counters["costumes at rest ms"] = rest() - without;
        ItemBagPage::Instant->onClose();
    }
}
BENCHMARK(FullestLists)->Iterations(1);

// Wanted: under 50 ms until the ladder of all levels is shown, and under 0.5 ms a frame more while it scrolls.
void LadderOfLevels(benchmark::State& state) {
    OpenScreen();
    for (auto _ : state) {
        const double begin = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        LevelRewardPage::OpenPage();
        for (int i = 0; i < 3; ++i) engine::RunFrame(1.0 / 60);
        state.counters["open ms"] = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID) - begin;
        const auto frames = [](float way) {
            double all = 0;
            engine::ScrollView& view = *LevelRewardPage::Instant->ladder->reuseScrollView->ScrollView;
            for (int i = 0; i < 200; ++i) {
                view.Move({way, 0});
                all += Frame(CLOCK_THREAD_CPUTIME_ID);
            }
            return all / 200;
        };
        LevelRewardPage::Instant->ladder->MovetoLevel(2, true);
        for (int i = 0; i < 60; ++i) engine::RunFrame(1.0 / 60);
        const double rest = frames(0);
        state.counters["scrolling ms"] = frames(-40) - rest;
        LevelRewardPage::Instant->onClose();
    }
}
BENCHMARK(LadderOfLevels)->Iterations(1);

// CPU time of all cores together.
void SixHeroesInPictures(benchmark::State& state) {
    OpenScreen();
    if (!engine::OpenPicture(1920, 1080)) return state.SkipWithError("nothing can be drawn here");
    engine::WaitForPictures(true);
    engine::Node* shown = nullptr;
    const auto open = [&] {
        shown = engine::CreateNode("heroes", engine::Root::Get()->GetNode());
        shown->Add<engine::Panel>();
        const auto& heroes = Character::CharacterData::CharacterDatas.All();
        for (int i = 0; i < 6; ++i) {
            auto* image = engine::CreateNode("hero", shown)->Add<engine::Image>();
            image->SetSize(int(state.range(0)), int(state.range(0)) * 5 / 4);
            image->GetNode()->SetLocalPosition({float(i) * 310 - 775, 0, 0});
            if (auto* hero = CharacterPreview::Start(*heroes[std::size_t(i)], "", *image, -1)) hero->SetParentDestory(shown);
        }
    };
    Measure(state, CLOCK_PROCESS_CPUTIME_ID, open, [&] { engine::Destroy(shown); });
}
BENCHMARK(SixHeroesInPictures)->ArgName("width")->Arg(300)->Arg(100)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(200);

// Wanted: under 50 ms until all costumes are shown, and under 0.5 ms a frame at rest, without the hero that wears one.
void CostumesInTheShop(benchmark::State& state) {
    OpenScreen();
    const auto open = [&] {
        ShopPage::OpenPage({{ShopPage::menus::promotion, ""}});
        for (int i = 0; i < 60; ++i) engine::RunFrame(1.0 / 60);
        const double begin = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        NavigationContainer::Instant->OnOpenMenuID("skins");
        engine::RunFrame(1.0 / 60);
        state.counters["opens ms"] = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID) - begin;
        for (CharacterPreview* hero : engine::FindAll<CharacterPreview>()) hero->Close();
    };
    Measure(state, CLOCK_THREAD_CPUTIME_ID, open, [] { ShopPage::Instant->onClose(); });
}
BENCHMARK(CostumesInTheShop)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(300);

// Wanted: the tab with all cards is shown within 50 ms.
void CardsInTheGuide(benchmark::State& state) {
    OpenScreen();
    ManualPage::OpenPage();
    for (int i = 0; i < 60; ++i) engine::RunFrame(1.0 / 60);
    for (auto _ : state) {
        const double begin = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        ManualPage::Instant->OpenTap("action");
        engine::RunFrame(1.0 / 60);
        state.SetIterationTime((GetMilliseconds(CLOCK_THREAD_CPUTIME_ID) - begin) / 1e3);
    }
    ManualPage::Instant->onClose();
}
BENCHMARK(CardsInTheGuide)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(50);

// Wanted: under 0.5 ms a frame with all four seats taken, without their heroes.
void FullWaitingRoom(benchmark::State& state) {
    OpenScreen();
    const auto open = [] {
        WaitingRoom* room = WaitingRoom::OpenPage();
        const auto samples = room->GetSamples();
        std::ranges::find(samples, std::string_view("full"), &Page::Sample::name)->fill();
        for (int i = 0; i < 120; ++i) engine::RunFrame(1.0 / 60);
        for (CharacterPreview* hero : engine::FindAll<CharacterPreview>()) hero->Close();
        MainWorld::OnClose();
    };
    Measure(state, CLOCK_THREAD_CPUTIME_ID, open, [] { WaitingRoom::Instant->onClose(); });
}
BENCHMARK(FullWaitingRoom)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(500);

// How long the picture freezes when a page of the menu opens for the first time in a run, compared with the second: the
// longest of its frames, on one core. From 50 ms on the menu should open the page once behind the curtain.
void FirstOpening(benchmark::State& state) {
    OpenScreen();
    if (!engine::OpenPicture(1920, 1080)) return state.SkipWithError("nothing can be drawn here");
    engine::WaitForPictures(true);
    const struct {
        const char* name;
        std::function<Page*()> open;
    } pages[] = {{"modes", SelectModePage::OpenPage},
                 {"heroes", [] { return CharacterPalettePage::OpenPage(); }},
                 {"missions", MissionPage::OpenPage},
                 {"bag", ItemBagPage::OpenPage},
                 {"shop", [] { return ShopPage::OpenPage(); }},
                 {"trade", [] { return ExchangePage::OpenPage(); }},
                 {"pass", BattlePassPage::OpenPage},
                 {"rank", RankTirePage::OpenPage},
                 {"friends", FriendslistPage::OpenPage},
                 {"mail", MailboxPage::OpenPage},
                 {"news", NewsBoard::OpenPage},
                 {"guide", ManualPage::OpenPage}};
    const auto open = [](const std::function<Page*()>& openPage) {
        const double begin = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        Page* page = openPage();
        double longest = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID) - begin + Frame(CLOCK_THREAD_CPUTIME_ID);
        for (int i = 0; i < 30; ++i) longest = std::max(longest, Frame(CLOCK_THREAD_CPUTIME_ID));
        if (page) page->onClose();
        for (int i = 0; i < 20; ++i) engine::RunFrame(1.0 / 60);
        return longest;
    };
    ResourcePage::OpenPage(Page::layer::MainMenu, ResourcePage::Style::FullMainMenu, {GameResource::ResourceType::Coin});
    for (int i = 0; i < 20; ++i) engine::RunFrame(1.0 / 60);
    for (auto _ : state)
        for (const auto& page : pages) {
            const double first = open(page.open);
            state.counters[std::string(page.name) + " ms"] = first - open(page.open);
        }
}
BENCHMARK(FirstOpening)->Iterations(1);

// Steps through all heroes, and everything that each can wear, as a player does: the slowest frame.
void SteppingThroughHeroes(benchmark::State& state) {
    OpenScreen();
    if (!engine::OpenPicture(1920, 1080)) return state.SkipWithError("nothing can be drawn here");
    engine::WaitForPictures(true);
    CharacterPalettePage* roster = CharacterPalettePage::OpenPage();
    for (int i = 0; i < 20; ++i) engine::RunFrame(1.0 / 60);
    roster->OnSelectCharacter(*roster->ListCharacter.front());
    for (int i = 0; i < 20; ++i) engine::RunFrame(1.0 / 60);
    CustomCharacterPage& page = *CustomCharacterPage::Instant;
    std::map<std::string, double> longest;
    const auto measure = [&](const char* what, const std::function<void()>& step) {
        const double begin = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        step();
        double most = GetMilliseconds(CLOCK_THREAD_CPUTIME_ID) - begin + Frame(CLOCK_THREAD_CPUTIME_ID);
        for (int i = 0; i < 2; ++i) most = std::max(most, Frame(CLOCK_THREAD_CPUTIME_ID));
        longest[what] = std::max(longest[what], most);
    };
    for (auto _ : state)
        for (std::size_t i = 0; i < roster->ListCharacter.size(); ++i) {
            for (const auto type : {Costume::CostumeType::Skin, Costume::CostumeType::Accessorie}) {
                measure("panel ms", [&] { page.OnExpandCostume(type, nullptr); });
                if (i > 0 && type == Costume::CostumeType::Accessorie) continue;  // they are the same for all
                for (const auto& cell : std::vector(page.customCostume->CustomObjs()))
                    measure("costume ms", [&] { page.customCostume->SelectCostume(cell.Get()); });
            }
            page.CloseExpandCustom();
            measure("hero ms", [&] { page.OnRight(); });
        }
    for (const auto& [what, most] : longest) state.counters[what] = most;
    page.OnDes();
    roster->onClose();
}
BENCHMARK(SteppingThroughHeroes)->Iterations(1);

}  // namespace

BENCHMARK_MAIN();
