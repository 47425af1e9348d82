// A player presses anything that can be pressed, on any open page: also twice, also while a request is under way. The player uses four
// languages, types nonsense, looks away, loses the connection; days pass. After every 100 presses "back" and "close" lead to the menu.
//
//     FINGERS=1000 build/quick/tests/test_app --gtest_filter=*Fingers*      FIRST=21 begins there, PRESSES=5000 for each, ATONCE=2 of them
//     NOTES=1 prints every step
#include <malloc.h>

#include <chrono>
#include <random>
#include <set>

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
#include "services/Host.h"
#include "services/Operators.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

int Number(const char* name, int usual) { return std::getenv(name) ? std::atoi(std::getenv(name)) : usual; }

// Holds the servers, the game and a player with random numbers of its own. Play() repeats
// DoSomething() and Check(); the steps go through Note() into the story, which a failure prints
// together with the open pages.
class Fingers {
public:
    // The order counts: the settings come before the servers that are started with them, and the
    // servers before the player, who needs their address.
    Fingers(const Home& home, int s) : folder(home.folder / "elsewhere"), seed(s), random(std::uint32_t(s)) {
        settings.content = PROJECT_FOLDER "/build/content";
        settings.callsPerMinute = settings.socketRequestsPerSecond = settings.newAccountsPerHour = 1'000'000;  // game time runs fast here
        StartServers();
        player.emplace(home.folder, servers->Address());
        // Asks hasLine anew each time, so HaveTrouble() can take the network away and give it
        // back.
        engine::GetDevice().network = [this] { return hasLine ? engine::NetworkKind::local : engine::NetworkKind::none; };
        engine::SeedRandom(std::uint64_t(seed));
    }

    void Play(int presses) {
        ASSERT_TRUE(EnterMenu(*player)) << Story();
        GiveSomething();
        // Ends at the first failure, so the story's last lines show the steps that led to it.
        for (int i = 1; i <= presses && !testing::Test::HasFailure(); ++i) {
            DoSomething();
            if (i % 100 == 0) FindTheWayBack();
            Check();
        }
        CheckMemory();
    }

private:
    void StartServers() {
        // The port of the running servers is kept in the settings, so that those started again by
        // HaveTrouble() are found at the address the player already has.
        servers.emplace(folder, settings);
        settings.port = servers->Port();
    }
    void GiveSomething() {
        auto& data = Owner::User->m_userproperty->GameData;
        if (seed % 3 == 0) return;  // a beginner
        data.Progression.Exp = Whole(5000);
        data.Currency = {.Coin = 50'000, .Gem = 5000, .Jigsaw = 500, .LeafPoint = 500};
        MainMenuPage::Instant->RefreshInterface();
    }

    // ---- What the player does, and what happens meanwhile

    void DoSomething() {
        // Of 200 numbers, 2 each go to trouble, looking away and passing time, 8 to escape, 6 to
        // typing and 10 to dragging. The other 170, or 85%, are presses.
        const int what = Whole(200);
        if (what < 2) HaveTrouble();
        else if (what < 4) LookAway();
        else if (what < 6) LetTimePass();
        else if (what < 14) PressEscape();
        else if (what < 20) Type();
        else if (what < 30) Drag();
        else PressSomething();
        // Two times out of three the next step comes within 0.4 seconds, so that it can fall into
        // whatever the last one began; otherwise within 3.
        player->bench.Run(Whole(3) ? Real(0.4f) : Real(3));
    }

    // Something that a finger might press.
    struct Target {
        engine::Node* node;
        engine::Vec2 pixel;
    };
    // Takes what has a collider and a widget below some panel, at the pixel of its centre, if that
    // lies within the screen of 1280 x 720. Covered ones are still among them; Choose() sorts
    // those out.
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
    // One time in ten any pixel will do. Otherwise up to 20 draws look for a target that is itself
    // on top at its centre; if none turns up, it is any pixel again.
    engine::Vec2 Choose(const std::string& what) {
        if (Whole(10) > 0) {
            const std::vector<Target> targets = Targets();
            for (int tries = 0; tries < 20 && !targets.empty(); ++tries) {
                const Target& one = targets[std::size_t(Whole(int(targets.size())))];
                if (engine::PickAt(one.pixel).node != one.node) continue;
                Note(what + one.node->GetPath());
                return one.pixel;
            }
        }
        Note(what + "the screen");
        return {Real(1280), Real(720)};
    }
    void PressEscape() {
        Note("escape");
        player->bench.PressKey(engine::Key::escape);
    }
    void PressSomething() {
        const engine::Vec2 pixel = Choose("");
        player->bench.Tap(pixel);
        if (Whole(5) == 0) player->bench.Tap(pixel);
    }
    void Drag() {
        const engine::Vec2 from = Choose("drag ");
        player->bench.Drag(from, engine::Vec2(Real(1280), Real(720)));
    }
    void Type() {
        const std::string text =
            std::vector{"Mochi", "0", "-5", "99999999999", "ข้าวปั้น", "a@b.org", "%s{0}[b]'\";--", " "}[std::size_t(Whole(8))];
        Note("type " + text);
        player->bench.Type(text);
        if (Whole(2)) player->bench.PressKey(engine::Key::enter);
    }
    void LookAway() {
        const double seconds = Whole(2) ? Real(5) : Real(60);
        Note("look away for " + std::to_string(seconds) + " s");
        engine::TellFocus(false);
        player->bench.Run(seconds, 0.5);
        engine::TellFocus(true);
    }
    void LetTimePass() {
        const int hours = 1 + Whole(48);
        Order({"time", "shift", std::to_string(hours) + "h"});
        // Moved by the same hours as the servers' clock above, in milliseconds: 2 hours are
        // 7,200,000. With only one of them moved, game and servers would disagree about the time.
        engine::SetWallClock(engine::WallClock() + hours * 3'600'000LL);
    }
    void Order(const std::vector<std::string>& words) {
        std::string line;
        for (const std::string& word : words) line += word + ' ';
        Note(line);
        const auto outcome = services::Operators::Ask(folder, words);
        EXPECT_TRUE(outcome.isDone) << outcome.text;
    }
    void HaveTrouble() {
        switch (Whole(5)) {
            case 0: return Order({"fault", "refuse", "times=3"});
            case 1: return Order({"fault", "loseAnswer", "times=3"});
            case 2:
                Note("the connections break");
                return Player::LoseLines(servers->Address());
            case 3:
                Note("there is no network");
                // Set before the lines are cut, so that the game already finds no network when it
                // notices the loss.
                hasLine = false;
                Player::LoseLines(servers->Address());
                player->bench.Run(Real(20));
                hasLine = true;
                return;
            default:
                Note("the servers are gone");
                // Up to four presses go on without servers; then StartServers() brings them back
                // at the same port.
                servers.reset();
                for (int presses = Whole(5); presses > 0; --presses) {
                    PressSomething();
                    player->bench.Run(Real(5));
                }
                StartServers();
        }
    }

    // ---- What always has to be true

    // In the menu, and nothing covers it.
    static bool IsInMenu() {
        if (!MainMenuPage::IsReady() || MainMenuPage::Instant->IsAway() || LoadingPage::IsCovering() || ArenaManager::Instant) return false;
        const engine::Node* play = engine::FindNode("solo");
        if (!play || MainMenuPage::Instant->panel->alpha < 1 || PopupPage::Instant) return false;
        const engine::Vec3 pixel = engine::Root::Get()->camera->ToScreen(play->Get<engine::Widget>()->GetPoint(engine::Side::Center));
        // The pick at the centre of the button has to hit the button's own branch, a node below or
        // above it. Anything else lies in front and covers it.
        const auto hit = engine::PickAt({pixel.x, pixel.y}).node;
        return hit && (hit->IsBelow(play) || play->IsBelow(hit.Get()));
    }
    void FindTheWayBack() {
        Note("back");
        const auto patience =
            std::chrono::steady_clock::now() + std::chrono::seconds(10);  // servers need real time, however fast the game runs
        // Allows at least 60 rounds, and more until the 10 real seconds are over; it ends earlier
        // once the menu is there.
        for (int i = 0; (i < 60 || std::chrono::steady_clock::now() < patience) && !IsInMenu(); ++i) {
            if (ArenaManager::isReady && !PopupPage::Instant) {
                LeaveMatch::Ask();
                player->bench.Run(0.5);
                player->bench.PressKey(engine::Key::enter);
            } else {
                // Each fifth round, with i = 4, 9, 14 and so on, presses enter instead, for pages
                // that wait for a yes.
                player->bench.PressKey(i % 5 == 4 ? engine::Key::enter : engine::Key::escape);
            }
            player->bench.Run(1);
            if (std::getenv("NOTES")) std::printf("back: %s\n", Open().c_str());
        }
        player->WaitFor([end = engine::GameTime() + 60] { return IsInMenu() || engine::GameTime() > end; });
        EXPECT_TRUE(IsInMenu()) << "there is no way back to the menu\n" << Story();
        // Measured here because the menu is the same place each time, which makes the numbers
        // comparable for CheckMemory().
        nodes.push_back(engine::GetActiveNodes().size());
        bytes.push_back(::mallinfo2().uordblks);
        if (std::getenv("NOTES")) std::printf("memory: %zu nodes, %zu KB\n", nodes.back(), bytes.back() / 1024);
    }

    void Check() {
        static constexpr auto harmless = std::to_array<std::string_view>(
            {"HAVE PAGES IN LAYER", "same sound at the same time", "takes the clip event",
             /* of lost lines: */ "connection ended", "relay was lost", "connect to", "err_cannotconnect", "refused by order",
             "Empty reply", "is stopping", ": 503", "reset by peer", "Socket.ConnectAsync", "too many notifications"});
        // One fragment is enough to let a complaint pass, so a fragment that is too general would
        // hide others.
        for (const std::string& line : player->complaints)
            if (std::ranges::none_of(harmless, [&](std::string_view words) { return line.find(words) != line.npos; })) {
                ADD_FAILURE() << line << '\n' << Story();
            }
        player->complaints.clear();

        std::set<std::string> open;
        // Popups carry their header and message in the name, so two with different texts don't
        // count as the same page.
        for (const std::string& page : OpenPages())
            if (!open.insert(page).second) {
                ADD_FAILURE() << page << " is open twice\n" << Story();
            }
        if (Owner::User) CheckRecord(Owner::User->m_userproperty->GameData);
    }
    void CheckRecord(const User::Model::GameData& data) {
        // A negative number in a field directly follows its colon, so {"Coin":-5} is found without
        // knowing the field. The message shows up to 40 characters before that place and 20 from
        // there on.
        const std::string record = core::ToJson(data);
        if (const std::size_t at = record.find(":-"); at != record.npos) {
            ADD_FAILURE() << "below zero: " << record.substr(at < 40 ? 0 : at - 40, 60) << '\n' << Story();
        }
        // Sorting puts equal entries side by side: 3, 7, 3 becomes 3, 3, 7. The list is a copy, so
        // the record keeps its order.
        const auto once = [&](std::string_view what, auto list) {
            std::ranges::sort(list);
            EXPECT_EQ(std::ranges::adjacent_find(list), list.end()) << what << " twice\n" << Story();
        };
        once("the gift of a level", data.Progression.LevelCliamsReward);
        once("the extra gift of a level", data.Progression.LevelMissionCliamsReward);
        once("a match", data.Record.PaidMatches);
        for (const auto& season : data.Progression.SeasonRank) once("the gift of a rank", season->CliamsRankUp);
        for (const auto& pass : data.Progression.BattlePass) once("the gift of a pass", pass->CliamIDs);
    }
    // Memory may grow while everything is loaded for the first time; after that it hardly does.
    void CheckMemory() const {
        // There is one entry for each 100 presses, so this needs 2000 of them; the usual 200 give
        // two entries and end here.
        if (bytes.size() < 20) return;
        const std::size_t middle = bytes[bytes.size() / 2];
        // The second half may add less than half of what the first did: after 100 MB at first and
        // 120 MB in the middle, the end has to stay below 130 MB.
        EXPECT_LT(bytes.back(), middle + (middle - bytes.front()) / 2) << "memory grows on and on";
        EXPECT_LT(nodes.back(), nodes.front() * 3 / 2) << "nodes are left behind";
    }

    // Called before the step is done, so the story also has the one that fails.
    void Note(const std::string& line) {
        story.push_back(line);
        if (std::getenv("NOTES")) std::printf("%-90s %s\n", line.c_str(), Open().c_str());
    }
    std::string Story() const {
        std::string told = "seed " + std::to_string(seed) + ", after " + std::to_string(story.size()) + " presses:\n";
        for (std::size_t i = story.size() > 12 ? story.size() - 12 : 0; i < story.size(); ++i) told += "    " + story[i] + '\n';
        return told + Open();
    }
    static std::vector<std::string> OpenPages() {
        std::vector<std::string> open;
        for (const auto& page : Page::Pages) {
            if (!page || !page->isPageActive() || page->GetNode()->name.starts_with("Loading")) continue;
            const auto* popup = dynamic_cast<const PopupPage*>(page.Get());
            open.push_back(page->GetNode()->name + (popup ? '(' + popup->content.Header + ": " + popup->content.Message + ')' : ""));
        }
        return open;
    }
    static std::string Open() {
        std::string told = "open:";
        for (const std::string& page : OpenPages()) told += ' ' + page;
        return told;
    }

    // The player's own random numbers: those that the game draws don't change what the player does.
    int Whole(int below) { return int(random() % std::uint32_t(below)); }
    // In steps of a ten-thousandth of the bound, which itself is excluded: Real(3) gives at most
    // 2.9997.
    float Real(float below) { return below * float(Whole(10'000)) / 10'000; }

    const std::filesystem::path folder;
    const int seed;
    std::mt19937 random;
    services::Settings settings;
    bool hasLine = true;
    // Declared before the player, so at the end the player goes first and the servers after it.
    // Optional, so that HaveTrouble() can take them down for a while.
    std::optional<services::Host> servers;
    std::optional<Player> player;
    std::vector<std::string> story;
    std::vector<std::size_t> nodes, bytes;  // at each return to the menu
};

TEST(FingersTest, WhateverIsPressedTheGameGoesOn) {
    const int atOnce = Number("ATONCE", 4);
    for (int seed = Number("FIRST", 1), end = seed + Number("FINGERS", 4); seed < end && !HasFailure();) {
        // The list ends with each pass of the outer loop, and its destructors wait for those
        // lives. So at most atOnce of them run together, and a failure among them stops the loop
        // before the next ones begin.
        std::vector<std::unique_ptr<Life>> all;
        for (int i = 0; i < atOnce && seed < end; ++i, ++seed)
            all.push_back(std::make_unique<Life>([seed] {
                // Seeds 1 to 4 play in TH, KR, CN and EN, so four in a row cover all the
                // languages.
                const Home home(std::vector{"EN", "TH", "KR", "CN"}[std::size_t(seed) % 4]);
                Fingers(home, seed).Play(Number("PRESSES", 200));
            }));
    }
}

}  // namespace
