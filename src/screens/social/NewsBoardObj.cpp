/*
 * Shows one news item with its header, picture, link arrow and gift mark, and passes taps on to
 * whoever filled it. The picture comes from one of three places: an address, a scene drawn as a
 * still, or an image among the assets.
 */
#include "screens/social/NewsBoardObj.h"

#include "engine/files/Assets.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "screens/shared/profile/AvatarProfileData.h"
#include "screens/social/ExampleScene.h"
#include "screens/social/NewsData.h"

// Keeps a pointer to the item, not a copy, so the item must stay in place for as long as the cell
// is used.
void NewsBoardObj::Init(const NewsData& shown, OnClick click) {
    news = &shown;
    onClick = std::move(click);
    // The width is fixed and the height follows the ratio: 560 wide at 4x3 gives 560 / 4 * 3 =
    // 420.
    const auto height = std::int32_t(float(maxWidth) / shown.Ratio.x * shown.Ratio.y);
    ground->SetSize(maxWidth, height);
    ui_imgIcon->SetSize(maxWidth, height);
    ui_textHeader->text = shown.Header();
    const bool leads = shown.direct != NewsData::DirectType::none;
    ui_button->isEnabled = leads;
    if (arrow) arrow->SetActive(leads);
    if (gift) gift->SetActive(shown.isCanClaimReward());
    if (t_loading) t_loading->SetActive(false);
    if (!shown.isLoadFromResources) {
        const auto options = std::make_shared<GameUtility::LoadImage::Property>(defaultIcon.Get(), t_loading.Get(), GameUtility::Done());
        return AvatarProfileData::SetAvatarUITexture(shown.imageURL, ui_imgIcon.Get(), options);
    }
    const std::string own = "news_" + shown.imageURL;
    // A scene made for this item takes precedence over a plain image of the same name.
    if (engine::HasAsset("ui/examples/" + own + ".prefab")) {
        if (sceneSize.x > 0) ui_imgIcon->SetSize(std::int32_t(sceneSize.x), std::int32_t(sceneSize.y));
        Run(ExampleScene::ShowStill(own, *ui_imgIcon, scene));
        return;
    }
    engine::Texture* picture = LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::News, shown.imageURL);
    ui_imgIcon->texture = picture ? picture : defaultIcon.Get();
    // A square picture would be stretched by the item's ratio, so at 560x420 it is shown as
    // 420x420.
    if (picture && picture->GetWidth() == picture->GetHeight()) ui_imgIcon->SetSize(height, height);  // of a thing or a hero
}

void NewsBoardObj::OnSelectMe() {
    // Runs a copy, because the click can make the board fill this cell again, and Init would then
    // replace onClick while it is still running.
    if (const OnClick run = onClick) run(*this);
}
