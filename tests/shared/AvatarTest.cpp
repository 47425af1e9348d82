#include "player/views/Profile.h"
#include "screens/shared/profile/AvatarImageObj.h"
#include "screens/shared/rewards/RewardObj.h"
#include "shared/SharedScreen.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

struct Faces : SharedScreen {
    engine::Image* image = engine::CreateNode("face", engine::Root::Get()->GetNode())->Add<engine::Image>();
    engine::Texture* usual = AvatarProfileData::GetAvatar("").Icon.Get();

    void Ask(const std::string& url) { AvatarProfileData::SetAvatarUITexture(url, image); }
    void Answer(const std::string& url, std::string bytes) {
        EXPECT_TRUE(bench.Answer(url, {.status = 200, .bytes = std::move(bytes)}));
        bench.Run(0.1);
    }
};

TEST_F(Faces, ThereIsAlwaysOne) {
    Ask("avatar_panda");
    EXPECT_EQ(image->texture->name, "portraits/panda/bare");
    Ask("nobody");
    EXPECT_EQ(image->texture.Get(), usual);
    const std::pair<const char*, std::string> bad[] = {{"http://web/huge", engine::Texture(2049, 8).ToPng()},
                                                       {"http://web/text", "no picture"},
                                                       {"http://web/torn", engine::Texture(64, 64, {9, 8, 7, 255}).ToPng().substr(0, 60)}};
    for (const auto& [url, bytes] : bad) {
        Ask(url);
        EXPECT_EQ(image->texture.Get(), usual) << "until it comes";
        Answer(url, bytes);
        EXPECT_EQ(image->texture.Get(), usual) << url;
    }
    Ask("http://web/good");
    Answer("http://web/good", engine::Texture(30, 30).ToPng());
    EXPECT_EQ(image->texture->GetWidth(), 30);
}

TEST_F(Faces, OnARowThatIsUsedAgainOnlyTheLastRequestCounts) {
    Ask("http://web/late");
    Ask("avatar_panda");
    Answer("http://web/late", engine::Texture(31, 31).ToPng());
    EXPECT_EQ(image->texture->name, "portraits/panda/bare");
}

TEST_F(Faces, ARewardSaysWhatItIs) {
    auto* cell = engine::Instantiate(engine::Load<engine::Template>("ui/kit/RewardCell"))->Get<RewardObj>();
    using GameReward::RewardData;
    const auto line = [&](const RewardData& reward) { return cell->InitReward(reward), cell->ui_textCount->text; };
    EXPECT_EQ(line({GameResource::ResourceType::Coin, 1250}), "x1,250");
    EXPECT_EQ(line(RewardData(*Costume::CostumeData::GetCostumeData("skin_fox_pirate"))), "Costume");
    EXPECT_EQ(line(RewardData(*Character::CharacterData::GetDefaultCharacter())), "Hero");
    cell->GetNode()->SetParent(engine::Root::Get()->GetNode(), false);
    cell->InitReward({GameResource::ResourceType::Coin, 5}, Note("taken"));
    bench.Run(0.1);
    bench.Tap("RewardCell/icon");
    EXPECT_EQ(Story(), "taken ");
    bench.Point(engine::Vec2{5, 5});
    bench.Point("RewardCell/icon");
    bench.Run(0.5);  // the pointer rests there
    ASSERT_TRUE(PopupInfoService::popupinfo);
    EXPECT_EQ(PopupInfoService::popupinfo->GetNode()->GetBelow<InfoRewardContent>()->lb_remaining->text, "You have: 12,450");
    EXPECT_EQ(cell->ui_imgIcon->GetNode()->GetAll<DeviceEventTriggerService>().size(), 1u);
}

}  // namespace
