/*
 * Dresses, colours, animates and copies heroes from the built content and checks what is drawn and
 * which callbacks arrive. Make creates an avatar, alone or on the body node of a Somebody, who
 * stands in for the player and supplies the outfit. Changes to costumes and colours need some
 * simulated time before they show, so the tests run the bench between a change and a look at the
 * figure. Drawn reads the visible pieces from the mesh, while the owner's list of hits and strings
 * of letters record the callbacks.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "arena/avatar/AvatarObj.h"
#include "engine/Log.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/store/Store.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Part = AvatarBody::avatarbody;

// A player in a match.
struct Somebody : AvatarOwner {
    Outfit outfit;
    // One entry for each report of a hit: true when a flash starts, false when it is over.
    std::vector<bool> hits;
    Outfit GetOutfit() const override { return outfit; }
    void OnHitShown(bool isFlashing) override { hits.push_back(isFlashing); }
    FIELDS_AFTER(AvatarOwner);
};

class Avatars : public testing::Test, protected ArenaBench {
protected:
    // Without an owner the avatar has no parent node and wears what it gets by default. The short
    // run lets it finish dressing before a test looks at it.
    AvatarObj* Make(std::string_view id = "cha_0", AvatarOwner* owner = nullptr) {
        AvatarObj* avatar = AvatarObj::Create(id, owner ? owner->t_body.Get() : nullptr);
        avatar->Init(owner);
        bench.Run(0.05);
        return avatar;
    }
    // The nodes are nested as somebody, hero, rotate, body, and the avatar hangs below the last.
    // Switching off the hero node therefore hides the avatar, and turning the rotate node turns
    // it.
    Somebody* MakeOwner(AvatarOwner::Outfit outfit = {}) {
        auto* owner = engine::CreateNode("somebody")->Add<Somebody>();
        owner->outfit = std::move(outfit);
        owner->t_hero = engine::CreateNode("hero", owner->GetNode());
        owner->t_rotate = engine::CreateNode("rotate", owner->t_hero.Get());
        owner->t_body = engine::CreateNode("body", owner->t_rotate.Get());
        return owner;
    }
    static std::vector<std::string> Drawn(const AvatarObj& avatar) {  // pieces of the costume
        std::vector<std::string> types;
        const engine::Figure& figure = *avatar.body->figure;
        // Each piece type has a bit in hiddenPieces; those whose bit is unset are drawn. The
        // result keeps the order of the mesh, which the tests with ElementsAre rely on.
        for (const std::string& type : figure.mesh->data.pieceTypes)
            if (!(figure.mesh->data.PieceBit(type) & figure.hiddenPieces)) types.push_back(type);
        return types;
    }
};

TEST_F(Avatars, EveryHeroWearsAndDoesEverything) {
    using Costume::CostumeData;
    std::vector<std::string> missing;
    // Whatever is logged at another level than info counts as missing content, so an asset that
    // can't be found fails the test even where the call itself succeeds.
    const std::uint32_t listener = engine::AddLogListener([&](engine::LogLevel level, const std::string& line) {
        if (level != engine::LogLevel::info) missing.push_back(line);
    });
    std::size_t nodes = 0;  // once the game's own timers and sounds are there
    for (const Character::CharacterData* hero : Character::CharacterData::CharacterDatas.All()) {
        SCOPED_TRACE(hero->ID);
        AvatarObj* avatar = Make(hero->ID);
        ASSERT_TRUE(avatar->body->isEquipCostume());
        for (const CostumeData* costume : CostumeData::CostumeDatas.All()) {
            if (costume->CharacterID != hero->ID) continue;
            if (costume->CostumeType == Costume::CostumeType::Skin) {
                EXPECT_TRUE(avatar->body->OnEquipCostume(costume->ID)) << costume->ID;
            } else {
                EXPECT_TRUE(avatar->body->OnEquipAccessories(costume->ID)) << costume->ID;
            }
            bench.Run(0.03);
        }
        for (const auto& [name, value] : core::Enumerators<AnimState>()) {
            const auto state = AnimState(value);
            if (state < AnimState::knife) continue;
            int taken = 0;
            avatar->animation->OnTakeAction(state, nullptr, [&] { ++taken; });
            EXPECT_EQ(avatar->animation->animator->GetState(), name);
            // The limit lies just below the 4 seconds or so after which a callback is called even
            // if its clip never gets there. A success here thus means that the clip itself reached
            // its moment.
            EXPECT_TRUE(bench.RunUntil([&] { return taken == 1; }, 3.9)) << name << " forgets its moment";
            // Time for a second, unwanted call to show up.
            bench.Run(2);
            EXPECT_EQ(taken, 1) << name;
            avatar->animation->StopLoop();
        }
        engine::Destroy(avatar->GetNode());
        bench.Run(5);
        // The first hero sets the number of nodes, and each later one has to come back to it after
        // being destroyed. The 5 seconds before it let delayed effects end.
        if (!nodes) nodes = engine::GetActiveNodes().size();
        EXPECT_EQ(engine::GetActiveNodes().size(), nodes) << "something of the hero is left behind";
    }
    engine::RemoveLogListener(listener);
    EXPECT_THAT(missing, IsEmpty());
}

TEST_F(Avatars, AccessoriesHideWhatTheyCover) {
    AvatarObj* boar = Make("cha_3");
    boar->body->OnEquipCostume("skin_boar_knight");
    bench.Run(0.05);
    EXPECT_THAT(Drawn(*boar), ElementsAre("Body", "Bust", "Hand", "Hat"));
    // The hat takes the place of the piece "Hat", while the boots hide none of the pieces listed
    // here.
    boar->body->OnEquipAccessories(std::vector<std::string>{"wear_boar_party_hat", "wear_boar_rain_boots"});
    bench.Run(0.05);
    EXPECT_THAT(Drawn(*boar), ElementsAre("Body", "Bust", "Hand"));
    boar->body->OnUnEquipAccessories("wear_boar_party_hat");
    bench.Run(0.05);
    EXPECT_THAT(Drawn(*boar), ElementsAre("Body", "Bust", "Hand", "Hat"));
    EXPECT_EQ(boar->body->avatarAccessories().size(), 1u);
}

TEST_F(Avatars, ACapeIsLeftOutWhileItWouldLookWrong) {
    AvatarObj* dragon = Make("cha_5");
    // The cape is the piece called "Bag". The run before the look lets the last change reach the
    // figure.
    const auto hasCape = [&] {
        bench.Run(0.1);
        return testing::Matches(testing::Contains("Bag"))(Drawn(*dragon));
    };
    dragon->body->OnEquipCostume("skin_dragon_royal");
    EXPECT_TRUE(hasCape());
    dragon->body->avatarCostume()->ActiveClothCharacters(false, 0);
    EXPECT_FALSE(hasCape());
    dragon->body->avatarCostume()->ActiveClothCharacters(true, 0);
    EXPECT_TRUE(hasCape());
    dragon->body->OnEquipAccessories(std::vector<std::string>{"wear_fox_backpack"});
    // Asking for the cloth again doesn't bring it back as long as the backpack is worn.
    dragon->body->avatarCostume()->ActiveClothCharacters(true, 0);
    EXPECT_FALSE(hasCape()) << "a backpack covers it";
    // Without an id all accessories come off, and the cape returns without another call for it.
    dragon->body->OnUnEquipAccessories();
    EXPECT_TRUE(hasCape());
    // From here on the cloth stays off, even when it is asked for.
    ClothCharacter::DisableAllCloth(*dragon->body);
    dragon->body->avatarCostume()->ActiveClothCharacters(true, 0);
    EXPECT_FALSE(hasCape()) << "the hero is out";
}

TEST_F(Avatars, OnlyCostumesOfTheCatalogueCanBeWorn) {
    AvatarObj* fox = Make();
    // Refused are an empty id, a path, the skin of another hero, an accessory in place of a skin
    // and an unknown name.
    for (const char* id : {"", "../cha_3/skin_boar_knight", "skin_boar_knight", "wear_fox_beanie", "nothing"})
        EXPECT_FALSE(fox->body->OnEquipCostume(id)) << id;
    // The call returns what was put on, so an empty result means that each id was turned down.
    EXPECT_THAT(fox->body->OnEquipAccessories({"", "../../AvatarCostume/cha_0/skin_fox", "skin_fox"}), IsEmpty());
}

TEST_F(Avatars, TheColourOfASeatComesLaterAndStaysUnderOtherLooks) {
    Somebody* owner = MakeOwner({.CostumeID = "skin_fox", .AccessorieIDs = {"wear_fox_beanie"}, .team = 1});
    AvatarObj* fox = Make("cha_0", owner);
    // The colours of a seat are in the texture of the second material; there is no such texture
    // until they are ready.
    const auto seat = [&]() -> engine::Texture* {
        const engine::Material* palette = fox->body->figure->GetMaterial(1);
        return palette ? palette->GetTexture() : nullptr;
    };
    EXPECT_FALSE(seat());
    // The other look is put on while the colours are still being made, so they have to arrive
    // underneath it and be there afterwards.
    fox->body->ChangeMaterial(Store::Character().MatHide.Get());
    bench.Run(2.2);
    engine::Texture* palette = seat();
    ASSERT_TRUE(palette);
    fox->body->RestoreMaterial();
    EXPECT_EQ(seat(), palette);
    AvatarObj* twin = Make("cha_0", MakeOwner(owner->outfit));
    EXPECT_EQ(twin->body->figure->GetMaterial(1)->GetTexture(), palette) << "made once";

    engine::Destroy(Make("cha_1", MakeOwner({.team = 4}))->GetNode());
    bench.Run(6);  // its colours are ready too late, which does no harm
    // No seat has such a high number; the test only asks that the avatar gets through it.
    Make("cha_1", MakeOwner({.team = 99}));
    bench.Run(1);
}

TEST_F(Avatars, ASecondHitDuringTheFlashKeepsTheColour) {
    Somebody* owner = MakeOwner();
    AvatarObj* fox = Make("cha_0", owner);
    const engine::Color pale{1, 0.9f, 0.8f, 0.7f};
    fox->body->ChangeColor(pale);
    fox->body->Hit();
    bench.Run(0.31);
    // Comes while the figure is still flashing. If the flash's own colour were remembered as the
    // one to return to, the figure would keep it.
    fox->body->Hit();
    bench.Run(1.3);
    EXPECT_EQ(fox->body->CurrentColor(), pale);
    // Two starts but one end: the second hit prolongs the flash, and the end of the first isn't
    // reported.
    EXPECT_THAT(owner->hits, ElementsAre(true, true, false));
    fox->body->Hit();
    bench.Run(0.3);
    owner->t_hero->SetActive(false);
    // No time passes after the hiding, so the colour is put back at once and not by the timer of
    // the flash.
    EXPECT_EQ(fox->body->CurrentColor(), pale) << "hidden in the middle of it";
}

TEST_F(Avatars, EveryAnimationCallbackRunsExactlyOnce) {
    Somebody* owner = MakeOwner();
    AvatarObj* fox = Make("cha_0", owner);
    std::string story;
    // Makes a callback that appends its letter, so the string shows order, omissions and
    // repetitions alike.
    const auto note = [&](const char* what) { return [&story, what] { story += what; }; };

    fox->animation->OnTakeAction(AnimState::toss, nullptr, note("a"));
    EXPECT_EQ(story, "");
    fox->animation->HeroMove(AnimState::jump, note("b"));  // releases the one before
    EXPECT_EQ(story, "a");
    bench.Run(1);
    EXPECT_EQ(story, "ab");

    fox->animation->OnTakeAction(AnimState::toss, nullptr, note("c"));
    owner->t_hero->SetActive(false);  // vanishes in the grass meanwhile
    bench.Frame();
    // Hiding the hero releases the waiting callback within one frame, though its clip can't play
    // on.
    EXPECT_EQ(story, "abc");
    fox->animation->OnTakeAction(AnimState::toss, nullptr, note("d"));
    fox->animation->HeroMove(AnimState::jump, note("e"));
    EXPECT_EQ(story, "abcde") << "with nobody to be seen it is at once";

    owner->t_hero->SetActive(true);
    fox->animation->animator->SetClip("toss", engine::Load<engine::Clip>("clips/toss"));
    fox->animation->OnTakeAction(AnimState::toss, nullptr, note("f"));
    fox->animation->animator->speed = 0;  // a clip that never reaches that moment
    bench.Run(3.9);
    EXPECT_EQ(story, "abcde");
    // The clip stands still, so the callback comes from the time limit, which lies between 3.9 and
    // 4.1 seconds.
    bench.Run(0.2);
    EXPECT_EQ(story, "abcdef");
}

TEST_F(Avatars, ACopyIsDressedAlikeAndBelongsToNobody) {
    Somebody* owner = MakeOwner({.CostumeID = "skin_fox_pirate", .AccessorieIDs = {"wear_fox_beanie"}, .team = 1});
    AvatarObj* fox = Make("cha_0", owner);
    owner->t_rotate->SetEuler({0, 90, 0});
    engine::Node* statue = Put("statue", {3, 0, 0});
    AvatarObj* copy = fox->Clone(statue, nullptr, engine::Color{0.5f, 0.5f, 0.5f, 1});
    bench.Run(0.1);
    EXPECT_EQ(copy->getCharacter(), nullptr);
    EXPECT_EQ(copy->body->avatarCostume()->CostumeID, "skin_fox_pirate");
    // The skin and the beanie are one AvatarCostume each.
    EXPECT_EQ(copy->GetNode()->GetAllBelow<AvatarCostume>(true).size(), 2u);
    // The statue isn't turned, so the copy has taken over the angle of the original's parent.
    EXPECT_NEAR(copy->GetNode()->GetEuler().y, 90, 0.1f);
    EXPECT_EQ(copy->body->figure->color.r, 0.5f);
    // The places for attaching things belong to the copy; otherwise its props would appear on the
    // original.
    EXPECT_TRUE(copy->body->OnFindParentBody(Part::f_tophead)->IsBelow(copy->GetNode()));
    EXPECT_EQ(fox->body->figure->color.r, 1);
}

}  // namespace
