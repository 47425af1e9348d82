// Starting a booster: one is used up, it runs, and he is told. False when he has none.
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

// One that still works, or none.
inline const User::Inspector::UserBooster* RunningBooster(const ItemBag::ItemBagData& item) {
    const auto* booster = Owner::Tools() ? Owner::Tools()->Booster->FindBooster(item.ID) : nullptr;
    return booster && !booster->isTimeout() ? booster : nullptr;
}
