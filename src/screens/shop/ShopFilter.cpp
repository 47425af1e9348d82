/*
 * Builds the row of filter buttons and reports which one was tapped. The two GetFilter functions
 * pair an enum name, used as the key, with the name to show, and leave out the none profession and
 * the Skin slot. UpdateFilter puts an entry with an empty key in front and chooses it;
 * SelectFilter passes the tapped key to onselect, if that is set.
 */
#include "screens/shop/ShopFilter.h"

#include "engine/widgets/Panel.h"
#include "gamedata/heroes/CostumeLooks.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

ShopFilter::Kinds ShopFilter::GetFilter_CharacterProfessions() {
    Kinds kinds;
    // The key must equal what the product's Filter returns, as ShopPanel compares the two.
    for (const Character::ProfessionData& one : Store::Game().ProfessionDatas)
        if (one.Profession != Character::Profession::none) kinds.emplace_back(core::NameOf(one.Profession), one.Name());
    return kinds;
}
ShopFilter::Kinds ShopFilter::GetFilter_CostumeSlots() {
    Kinds kinds;
    for (const Costume::SlotIcon& one : Store::Game().slotIcons)
        if (one.slot != Costume::Slot::Skin) kinds.emplace_back(core::NameOf(one.slot), one.displayname());
    return kinds;
}

void ShopFilter::UpdateFilter(const Kinds& kinds) {
    Kinds all{{"", LanguageTools::LoadName("category_all")}};
    all.insert(all.end(), kinds.begin(), kinds.end());
    FillList(*grid_filter, pFilter, all, [](ShopFilterObj& each, const auto& kind) {
        each.key = kind.first;
        each.caption->text = kind.second;
        if (each.key.empty()) Choice::Choose(each);
    });
    grid_filter->GetNode()->GetAbove<engine::Panel>()->Refresh();  // each is as wide as its name
    grid_filter->LayOut();
}

void ShopFilter::SelectFilter(const engine::Cause& tapped) {
    // The key sits on the button's ShopFilterObj, which is looked up from the tapped node.
    if (onselect) onselect(tapped.node->GetAbove<ShopFilterObj>()->key);
}
