/*
 * Registers the behaviour kinds that several pages share, and connects booster changes in the item
 * bag to the pages that display them. The registration only names types, while the handler looks
 * up the open pages each time it is called.
 */
#include "screens/shared/StartShared.h"

#include "player/api/BucketShop.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shared/CameraPicture.h"
#include "screens/shared/HeroOnBlock.h"
#include "screens/shared/bar/Purse.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/details/HeroPassiveDisplay.h"
#include "screens/shared/details/ItemBagFullDescription.h"
#include "screens/shared/details/PassiveDetail_Obj.h"
#include "screens/shared/details/Rent.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "screens/shared/opening/GachaOpeningScene.h"
#include "screens/shared/profile/AvatarImageObj.h"
#include "screens/shared/rewards/ExchangeMaterialObj.h"
#include "screens/shared/rewards/RewardObj.h"

void StartShared() {
    // The kinds are passed as template arguments, so adding one takes both its header above and a
    // place in one of these lists.
    engine::AddBehaviourKinds<MainMenuObj, ResourcePage, ResourceObj, ProfileBlock, BoosterBar, BoosterBarObj, BatteryAndWifi, Purse>();
    engine::AddBehaviourKinds<RewardObj, InfoRewardContent, AvatarImageObj, NavigationContainer>();
    engine::AddBehaviourKinds<HeroPassiveDisplay, PassiveDetail_Obj, ItemBagFullDescription, HeroOnBlock>();
    engine::AddBehaviourKinds<GachaOpeningScene, GachaOpeningBox, GachaOpeningCard, ExpAlready, ShopGUIService::Ticket,
                              CharacterOpeningScene>();
    engine::AddBehaviourKinds<ShopGUIService::Rent, ExchangeMaterialObj>();
    // Either page may be closed when a booster changes, so each is tested separately and one can
    // refresh without the other.
    Bucket::UserItemBag::onBooster = [](auto&) {
        if (ResourcePage::Instant) ResourcePage::Instant->InitBooster();
        if (MainMenuPage::Instant) MainMenuPage::Instant->OnForceSelectUpdateHero();
    };
}
