/*
 * Checks the scenes that open a box or present a hero. Each takes a callback that must be called
 * exactly once, however the scene ends: by its button, by skipping, by closing it or by clearing
 * the pages. Afterwards IsClean looks for leftovers, and Story both reads and empties the record
 * of callbacks, so a second call would show up in the next check.
 */
#include "engine/Random.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/shop/ItemBagData.h"
#include "screens/shared/CameraPicture.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "screens/shared/opening/GachaOpeningScene.h"
#include "shared/SharedScreen.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

struct Opening : SharedScreen {
    const Gacha::GachaData& toybox = *Gacha::GachaData::GetGachaData("box_toy");
    const GameReward::RewardData::List rewards{{GameResource::ResourceType::Coin, 240}, {GameResource::ResourceType::Gem, 100}};

    // Nothing is left of a closed scene: neither pictures nor sounds.
    static bool IsClean() {
        // Counts only sounds that loop, since a short one may still fade out by itself. The
        // background music also loops and is meant to go on.
        const auto isLooping = [](const engine::SoundSource* source) {
            return source->loop && source->IsPlaying() && source != &Sound::Bgm();
        };
        return engine::FindAll<CameraPicture>().empty() && std::ranges::none_of(engine::FindAll<engine::SoundSource>(), isLooping);
    }
};

TEST_F(Opening, DealsACardForEachReward) {
    auto* scene = GachaOpeningScene::Open(toybox, rewards, Note("finish"));
    EXPECT_TRUE(bench.RunUntil([&] { return scene->t_final->IsActive(); }, 10));
    EXPECT_EQ(scene->t_Origin->GetAllBelow<GachaOpeningCard>().size(), 2u);
    bench.Tap("done");
    bench.Run(0.1);
    EXPECT_EQ(Story(), "finish ");
    EXPECT_TRUE(IsClean());
    // With no rewards there is nothing to show: no scene is made, and the callback comes before
    // Open returns. Callers have to expect the null pointer.
    EXPECT_EQ(GachaOpeningScene::Open(toybox, {}, Note("nothing")), nullptr);
    EXPECT_EQ(Story(), "nothing ");
}

TEST_F(Opening, ATapHurriesIt) {
    auto* scene = GachaOpeningScene::Open(toybox, rewards, {});
    bench.Run(0.5);
    bench.PressKey(engine::Key::space);
    bench.Run(0.2);
    // 0.7 seconds in all, where the test above allows up to ten.
    EXPECT_TRUE(scene->t_final->IsActive());
}

TEST_F(Opening, AnotherBoxIsOpenedWhileThereAreSome) {
    // Tells whether the button for another box is there at the end of the scene. It leaves the
    // scene open, so the caller has to close it before the next one.
    const auto buttonAfterSkip = [&](const char* id) {
        auto* scene = GachaOpeningScene::Open(*Gacha::GachaData::GetGachaData(id), rewards, Note("finish"));
        bench.Run(0.1);
        scene->OnSkip();
        bench.Run(0.2);
        return scene->ticket->GetNode()->IsActive();
    };
    EXPECT_FALSE(buttonAfterSkip("chest_wood")) << "it costs nothing";
    GachaOpeningScene::Instant->Des();
    Story();
    EXPECT_TRUE(buttonAfterSkip("box_toy"));
    const std::int32_t boxes = SignedInPlayer::Get().ItemCount("box_toy");
    // Again ends the present scene with its callback, spends one box and opens a new scene. That
    // one carries the callback on, which is why Des below brings a second "finish".
    GachaOpeningScene::Instant->Again();
    EXPECT_EQ(Story(), "finish ");
    EXPECT_EQ(SignedInPlayer::Get().ItemCount("box_toy"), boxes - 1);
    GachaOpeningScene::Instant->Des();
    EXPECT_EQ(Story(), "finish ");
}

TEST_F(Opening, FinishesOnceWhateverInterruptsIt) {
    // The different divisors mix the interruptions. Round 17 gets them all: 17 % 4 = 1 presses a
    // key, 17 % 5 = 2 opens an alert and 17 % 7 = 3 clears every page instead of closing the
    // scene.
    for (int i = 0; i < 60; ++i) {
        const bool isHero = i % 3 == 0;
        Page* scene =
            isHero ? static_cast<Page*>(CharacterOpeningScene::Open(Character::CharacterData::GetDefaultCharacter(), i % 2, Note("finish")))
                   : GachaOpeningScene::Open(toybox, rewards, Note("finish"));
        // A random pause of up to five seconds, so that the interruption can meet any stage of the
        // scene.
        bench.Run(engine::RandomWhole(0, 50) / 10.0, 0.05);
        if (i % 4 == 1) {
            bench.PressKey(engine::Key::space);
            bench.Run(engine::RandomWhole(0, 10) / 10.0, 0.05);
        }
        if (i % 5 == 2) SystemAlertPopup::OpenPage();
        if (i % 7 == 3) Page::Clear(std::vector(Page::Pages));
        else scene->onClose();
        bench.Run(0.1);
        ASSERT_EQ(Story(), "finish ") << i;
        ASSERT_TRUE(IsClean()) << i;
    }
}

}  // namespace
