// What the menu explains from level to level. Its buttons are stand-ins: only their names count.
#include <gmock/gmock.h>

#include "gamedata/progress/FeatureUnlocking.h"
#include "hud/HudBench.h"
#include "player/SamplePlayer.h"
#include "player/record/UserProperty.h"
#include "player/tools/AllTools.h"
#include "tutorial/StartTutorial.h"
#include "tutorial/TutorialFeatureUnlock.h"
#include "tutorial/TutorialManager.h"
#include "ui/overlays/FocusTarget.h"

namespace {

// Raises a player's level and checks which lessons the menu starts, which buttons they uncover and
// what they give. The fixture begins without experience or finished lessons and registers a node
// for each target that the lessons outside the intro point at. LessonsNow plays through whatever
// is due by starting a lesson, marking it as finished and closing it. The order matters, because
// RunTutorial chooses from what the record says is already done.
class MenuLessons : public testing::Test {
protected:
    MenuLessons() {
        StartTutorial();
        GameSetting::setting().Clean();
        Owner::Tools()->Record->ClearAllTutorial();
        Owner::User->m_userproperty->GameData.Progression.Exp = 0;
        for (const TutorialData* step : TutorialData::TutorialDatas.All())
            if (step->LessonType != TutorialLesson::intro && !step->FocusTargetID.empty())
                FocusTarget::AddFocus({step->FocusTargetID, engine::CreateNode(step->FocusTargetID)});
    }
    // The registered targets are kept outside the fixture and would otherwise still be there in
    // the next test.
    ~MenuLessons() override { FocusTarget::ClearAllFocus(); }

    // Goes through all lessons that begin in the menu.
    std::vector<std::string> LessonsNow() {
        std::vector<std::string> lessons;
        // The limit keeps a lesson that comes back again and again from looping forever; the
        // longest row expected below has three.
        for (int i = 0; i < 10; ++i) {
            TutorialFeatureUnlock::RunTutorial();
            match.bench.Run(0.1);
            if (!TutorialManager::Instant) break;
            lessons.push_back(Owner::Tools()->Record->GetCurentTutorialLesson().first);
            // Closing alone doesn't finish a lesson: the next RunTutorial would open the same one
            // again. The name is read from the record first, while the lesson is still the current
            // one.
            TutorialManager::EndLesson(*core::ValueOf<TutorialLesson>(lessons.back()));
            TutorialManager::Instant->ClosePage();
            match.bench.Run(0.1);
        }
        return lessons;
    }

    HudBench match;
    SamplePlayer player;
};

TEST_F(MenuLessons, ExplainEachButtonOnceWhenItsLevelComes) {
    using testing::ElementsAre;
    // The row for a level is at level - 1, and the loop needs all eight. The last is empty: at
    // level 8 nothing new is explained.
    const std::vector<std::vector<std::string>> expected{
        {"unlock_compete"},
        {"unlock_mission", "unlock_casual"},
        {"unlock_champions", "buynewchampion", "unlock_inventory"},
        {"unlock_market", "unlock_chest"},
        {"unlock_practice"},
        {"unlock_pocket"},
        {"unlock_blessing", "unlock_team"},
        {}};
    // Finished lessons stay recorded from level to level, so one that was explained twice would
    // turn up in a later row.
    for (std::int32_t level = 1; level <= 8; ++level) {
        while (SignedInPlayer::Get().Level() < level) Owner::User->m_userproperty->GameData.Progression.Exp += 10;
        EXPECT_EQ(LessonsNow(), expected[std::size_t(level - 1)]) << "level " << level;
    }
}

// What is explained later stays hidden until its turn; what was explained once stays.
TEST_F(MenuLessons, BringTheirButtonsOneByOne) {
    std::vector<engine::Node*> buttons;
    const auto put = [&](FeatureDefine feature, const char* target) {
        // The constructor has registered a plain node under this name; it has to go before the
        // button with the real components takes its place.
        FocusTarget::DesFocus(target);
        engine::Node* button = buttons.emplace_back(engine::CreateNode(target));
        button->Add<TutorialRegisterTarget>()->targetID = target;
        button->Add<FeatureUnlocking>()->Define = feature;
    };
    put(FeatureDefine::mission, "menu_missions");
    put(FeatureDefine::champions, "menu_heroes");
    put(FeatureDefine::inventory, "menu_bag");
    put(FeatureDefine::market, "menu_shop");
    const auto shown = [&] {
        // The buttons are switched on or off only by this refresh, so it comes before they are
        // read.
        FeatureUnlocking::RefreshFeatureUnlockingObjs();
        std::string names;
        // Drops the five letters of "menu_", so "menu_missions" becomes "missions". The order is
        // that of the calls to put.
        for (const engine::Node* button : buttons) names += button->IsActive() ? button->name.substr(5) + ' ' : "";
        return names;
    };
    while (SignedInPlayer::Get().Level() < 4) Owner::User->m_userproperty->GameData.Progression.Exp += 10;
    // Level 4 is enough for all four buttons, as the last row below shows. What still hides three
    // of them is that the lessons before them aren't finished.
    EXPECT_EQ(shown(), "missions ");
    const std::vector<std::pair<const char*, const char*>> lessons{{"unlock_mission", "missions heroes "},
                                                                   {"unlock_champions", "missions heroes bag "},
                                                                   {"unlock_inventory", "missions heroes bag shop "}};
    for (const auto& [had, then] : lessons) {
        // Marks the lesson as finished without playing it, which is all the buttons depend on
        // here.
        Owner::Tools()->Record->EndTutorial(had);
        EXPECT_EQ(shown(), then) << had;
    }
}

// A player who closes the game between getting the ticket and reading its text still gets only one.
TEST_F(MenuLessons, GiveTheTicketOnce) {
    // With these out of the way, the next lesson due at level 3 is "buynewchampion".
    for (const char* had : {"unlock_compete", "unlock_mission", "unlock_casual", "unlock_champions"})
        Owner::Tools()->Record->EndTutorial(had);
    while (SignedInPlayer::Get().Level() < 3) Owner::User->m_userproperty->GameData.Progression.Exp += 10;
    // Counted before the first start, because the ticket is given while the lesson runs and not
    // when it ends.
    const std::int32_t before = SignedInPlayer::Get().ItemCount("character_rent");
    for (int starts = 0; starts < 3; ++starts) {
        TutorialFeatureUnlock::RunTutorial();
        match.bench.Run(1.5);
        ASSERT_TRUE(TutorialManager::Instant);
        EXPECT_EQ(TutorialManager::Instant->ThisSequence(), "lesson_ticket");
        // Closed without EndLesson, so the next start opens the same step again. Only the ticket
        // must not come again.
        TutorialManager::Instant->ClosePage();
        match.bench.Run(0.1);
    }
    EXPECT_EQ(SignedInPlayer::Get().ItemCount("character_rent"), before + 1);
}

}  // namespace
