// Somebody presses whatever can be pressed, on whatever page is open: also twice, also while something is on its way. He speaks four
// languages, his line breaks, he looks away, days pass. After every hundred presses "back" and "close" lead him to the menu.
//
//     FINGERS=1000 build/quick/tests/test_app --gtest_filter=*Fingers*      FIRST=21 begins there, PRESSES=5000 for each, ATONCE=2 of them
#include <random>

#include "app/Player.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/inside/Pick.h"
#include "match/ArenaManager.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "screens/hud/end/LeaveMatch.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

int Number(const char* name, int usual) { return std::getenv(name) ? std::atoi(std::getenv(name)) : usual; }

class Fingers {
public:
    Fingers(Player& p, int s) : player(p), seed(s), random(std::uint32_t(s)) { engine::SeedRandom(std::uint64_t(seed)); }

    void Play(int presses) {
        ASSERT_TRUE(EnterMenu(player)) << Story();
        GiveHimSomething();
        for (int i = 1; i <= presses && !testing::Test::HasFailure(); ++i) {
            PressSomething();
            if (i % 100 == 0) FindTheWayBack();
            Check();
        }
    }

private:
    void GiveHimSomething() {
        auto& data = Owner::User->m_userproperty->GameData;
        if (seed % 3 == 0) return;  // a beginner
        data.Progression.Exp = Whole(5000);
        data.Currency = {.Coin = 50'000, .Gem = 5000, .Jigsaw = 500, .LeafPoint = 500};
        MainMenuPage::Instant->RefreshInterface();
    }

    // Only what a finger would reach.
    struct Target {
        engine::Node* node;
        engine::Vec2 pixel;
    };
    static std::vector<Target> Targets() {
        std::vector<Target> all;
        const engine::Root* root = engine::Root::Get();
        if (!root || !root->camera) return all;
        for (const engine::Collider* each : engine::FindAll<engine::Collider>()) {
            engine::Node* node = each->GetNode();
            const auto* widget = node->Get<engine::Widget>();
            if (!widget || !node->GetAbove<engine::Panel>()) continue;
            const engine::Vec3 pixel = root->camera->ToScreen(widget->GetPoint(engine::Side::Center));
            if (pixel.x > 0 && pixel.y > 0 && pixel.x < 1280 && pixel.y < 720) all.push_back({node, {pixel.x, pixel.y}});
        }
        return all;
    }

    void PressSomething() {
        engine::Vec2 pixel{Real(1280), Real(720)};
        std::string name = "the screen";
        if (Whole(10) > 0) {
            const std::vector<Target> targets = Targets();
            for (int tries = 0; tries < 20 && !targets.empty(); ++tries) {
                const Target& one = targets[std::size_t(Whole(int(targets.size())))];
                if (engine::PickAt(one.pixel).node != one.node) continue;
                pixel = one.pixel;
                name = one.node->GetPath();
                break;
            }
        }
        Note(name);
        player.bench.Tap(pixel);
        if (Whole(5) == 0) player.bench.Tap(pixel);
        player.bench.Run(Whole(3) ? Real(0.4f) : Real(3));
    }

    static bool IsInMenu() {
        if (!MainMenuPage::IsReady() || MainMenuPage::Instant->IsAway() || LoadingPage::IsCovering() || ArenaManager::Instant) return false;
        return MainMenuPage::Instant->panel->alpha == 1 && engine::FindNode("solo") && !PopupPage::Instant;
    }
    void FindTheWayBack() {
        Note("back");
        for (int i = 0; i < 60 && !IsInMenu(); ++i) {
            if (ArenaManager::isReady && !PopupPage::Instant)
                LeaveMatch::Ask(), player.bench.Run(0.5), player.bench.PressKey(engine::Key::enter);
            else player.bench.PressKey(i % 5 == 4 ? engine::Key::enter : engine::Key::escape);
            player.bench.Run(1);
            if (std::getenv("NOTES")) std::printf("back: %s\n", Open().c_str());
        }
        player.WaitFor([end = engine::GameTime() + 60] { return IsInMenu() || engine::GameTime() > end; });
        EXPECT_TRUE(IsInMenu()) << "he doesn't find back to the menu\n" << Story();
    }

    void Check() {
        for (const std::string& line : player.complaints) {
            const auto says = [&](std::string_view words) { return line.find(words) != line.npos; };
            const bool isHarmless = says("HAVE PAGES IN LAYER") || says("same sound at the same time") || says("takes the clip event");
            if (!isHarmless) ADD_FAILURE() << line << '\n' << Story();
        }
        player.complaints.clear();
    }

    void Note(const std::string& line) {
        story.push_back(line);
        if (std::getenv("NOTES")) std::printf("%s\n", line.c_str());
    }
    std::string Story() const {
        std::string told = "seed " + std::to_string(seed) + ", after " + std::to_string(story.size()) + " presses:\n";
        for (std::size_t i = story.size() > 12 ? story.size() - 12 : 0; i < story.size(); ++i) told += "    " + story[i] + '\n';
        return told + Open();
    }
    static std::string Open() {
        std::string told = "open:";
        for (const auto& page : Page::Pages)
            if (page && page->isPageActive()) told += ' ' + page->GetNode()->name;
        return told;
    }

    // His own dice: what the game draws doesn't change what he does.
    int Whole(int below) { return int(random() % std::uint32_t(below)); }
    float Real(float below) { return below * float(Whole(10'000)) / 10'000; }

    Player& player;
    const int seed;
    std::mt19937 random;
    std::vector<std::string> story;
};

TEST(FingersTest, WhateverIsPressedTheGameGoesOn) {
    const int atOnce = Number("ATONCE", 4);
    for (int seed = Number("FIRST", 1), end = seed + Number("FINGERS", 4); seed < end && !HasFailure();) {
        std::vector<std::unique_ptr<Life>> all;
        for (int i = 0; i < atOnce && seed < end; ++i, ++seed)
            all.push_back(std::make_unique<Life>([seed] {
                const Home home;
                home.Choose(std::vector{"EN", "TH", "KR", "CN"}[std::size_t(seed) % 4]);
                home.Start([&](Player& player) { Fingers(player, seed).Play(Number("PRESSES", 200)); });
            }));
    }
}

}  // namespace
