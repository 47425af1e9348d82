// Starts a booster: uses one up and shows a message. False when the player has none.
#pragma once
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketShop.h"
#include "player/tools/UtilsBooster.h"
#include "ui/popups/PopupPage.h"

inline bool StartBooster(const ItemBag::ItemBagData& item) {
    if (!Bucket::UserItemBag::OpenBooster(item)) return false;
    PopupPage::Open(PopupType::Reward, {.Header = LanguageTools::LoadName("popup_booster"),
                                        .Message = LanguageTools::LoadDescription("popup_booster", {item.Name()}),
                                        .Icon = item.Icon(),
                                        .ButtonText = LanguageTools::LoadName("ok")});
    return true;
}

// The booster that this item has started, while it is active; otherwise none.
inline const User::Inspector::UserBooster* RunningBooster(const ItemBag::ItemBagData& item) {
    const auto* booster = Owner::Tools() ? Owner::Tools()->Booster->FindBooster(item.ID) : nullptr;
    return booster && !booster->isTimeout() ? booster : nullptr;
}
