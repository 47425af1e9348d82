/*
 * Checks how profile pictures and reward cells are shown, with the test bench playing the web
 * server. A request stays open until the test answers it, which makes it possible to look at the
 * image before, during and after loading. Whatever goes wrong on the way, the image must end up
 * with a usable portrait.
 */
#include "player/views/Profile.h"
#include "screens/shared/profile/AvatarImageObj.h"
#include "screens/shared/rewards/RewardObj.h"
#include "shared/SharedScreen.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

struct Faces : SharedScreen {
    engine::Image* image = engine::CreateNode("face", engine::Root::Get()->GetNode())->Add<engine::Image>();
    // The portrait for an empty name, which is also what missing, refused and damaged pictures
    // fall back to.
    engine::Texture* usual = AvatarProfileData::GetAvatar("").Icon.Get();

    Faces() { ZarnikSetting::Instance().PictureHosts = {"web"}; }
    void Ask(const std::string& url) { AvatarProfileData::SetAvatarUITexture(url, image); }
    void Answer(const std::string& url, std::string bytes) {
        // Fails if nobody asked for this address, so each use also proves that a request was made.
        EXPECT_TRUE(bench.Answer(url, {.status = 200, .bytes = std::move(bytes)}));
        bench.Run(0.1);
    }
};

TEST_F(Faces, MissingOrDamagedPicturesShowTheUsualOne) {
    Ask("avatar_panda");
    EXPECT_EQ(image->texture->name, "portraits/panda/bare");
    Ask("nobody");
    EXPECT_EQ(image->texture.Get(), usual);
    // Three ways to be unusable: a real PNG that is 2049 pixels wide, bytes that are no picture,
    // and a PNG cut off after 60 bytes.
    const std::pair<const char*, std::string> bad[] = {{"https://web/huge", engine::Texture(2049, 8).ToPng()},
                                                       {"https://web/text", "no picture"},
                                                       {"https://web/torn", engine::Texture(64, 64, {9, 8, 7, 255}).ToPng().substr(0, 60)}};
    for (const auto& [url, bytes] : bad) {
        Ask(url);
        EXPECT_EQ(image->texture.Get(), usual) << "until it comes";
        Answer(url, bytes);
        EXPECT_EQ(image->texture.Get(), usual) << url;
    }
    // The counterpart: a proper picture from the same host is shown, so the refusals above are not
    // due to the host.
    Ask("https://web/good");
    Answer("https://web/good", engine::Texture(30, 30).ToPng());
    EXPECT_EQ(image->texture->GetWidth(), 30);
}

TEST_F(Faces, OnlyKnownServersAreAskedForPictures) {
    // Makes friends.example a permitted host although PictureHosts lists only web.
    ZarnikSetting::Instance().GraphAddress = "https://friends.example/v1/";
    // The host must match as a whole, in any capitals, over https and without a foreign port. In
    // web@stranger the part before the @ is a user name, so the request would really go to
    // stranger.
    const std::pair<const char*, bool> addresses[] = {{"https://web/a.png", true},
                                                      {"https://WEB/b.png", true},
                                                      {"https://friends.example/v1/77/picture", true},
                                                      {"http://web/c.png", false},
                                                      {"https://stranger/a.png", false},
                                                      {"https://web.stranger/a.png", false},
                                                      {"https://web@stranger/a.png", false},
                                                      {"https://web:8443/a.png", false},
                                                      {"https://192.168.0.1/reboot", false}};
    for (const auto& [address, isAsked] : addresses) {
        Ask(address);
        EXPECT_EQ(bench.Answer(address, {.status = 404}), isAsked) << address;
        EXPECT_EQ(image->texture.Get(), usual);
    }
}

TEST_F(Faces, OnARowThatIsUsedAgainOnlyTheLastRequestCounts) {
    Ask("https://web/late");
    Ask("avatar_panda");
    // The answer to the first request arrives after the row has moved on to the panda, and it must
    // not replace it.
    Answer("https://web/late", engine::Texture(31, 31).ToPng());
    EXPECT_EQ(image->texture->name, "portraits/panda/bare");
}

TEST_F(Faces, ARewardSaysWhatItIs) {
    auto* cell = engine::Instantiate(engine::Load<engine::Template>("ui/kit/RewardCell"))->Get<RewardObj>();
    using GameReward::RewardData;
    const auto line = [&](const RewardData& reward) {
        cell->InitReward(reward);
        return cell->ui_textCount->text;
    };
    // Only amounts are shown as numbers, with a comma for thousands. Costumes and characters show
    // their kind instead.
    EXPECT_EQ(line({GameResource::ResourceType::Coin, 1250}), "x1,250");
    EXPECT_EQ(line(RewardData(*Costume::CostumeData::GetCostumeData("skin_fox_pirate"))), "Costume");
    EXPECT_EQ(line(RewardData(*Character::CharacterData::GetDefaultCharacter())), "Hero");
    cell->GetNode()->SetParent(engine::Root::Get()->GetNode(), false);
    cell->InitReward({GameResource::ResourceType::Coin, 5}, Note("taken"));
    bench.Run(0.1);
    bench.Tap("RewardCell/icon");
    EXPECT_EQ(Story(), "taken ");
    // Moves away first, so that the pointer enters the icon anew after the tap.
    bench.Point(engine::Vec2{5, 5});
    bench.Point("RewardCell/icon");
    bench.Run(0.5);  // the pointer rests there
    ASSERT_TRUE(PopupInfoService::popupinfo);
    // The popup tells what the player owns, not the 5 coins of this reward.
    EXPECT_EQ(PopupInfoService::popupinfo->GetNode()->GetBelow<InfoRewardContent>()->lb_remaining->text, "You have: 12,450");
    // InitReward has run four times on this cell by now. Each run must reuse the trigger, or a
    // single tap would be answered several times.
    EXPECT_EQ(cell->ui_imgIcon->GetNode()->GetAll<DeviceEventTriggerService>().size(), 1u);
}

}  // namespace
