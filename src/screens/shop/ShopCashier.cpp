/*
 * Presents one chosen product in detail and starts its purchase. UpdateCashier keeps a copy of the
 * product and the callback that Buy hands on, then Refresh draws the details from that copy,
 * ending with the materials and the button. Clering drops both and hides the cashier. Refresh and
 * Buy do nothing without a product, so a ShopPanel may call Refresh while the cashier is empty.
 */
#include "screens/shop/ShopCashier.h"

#include "engine/widgets/Button.h"
#include "foundation/text/function_string.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "match/effects/ArenaReward.h"
#include "screens/shop/ShopPage.h"
#include "ui/lists/FillList.h"

void ShopCashier::Clering() {
    product.reset();
    callback = {};
    GetNode()->SetActive(false);
}

void ShopCashier::UpdateCashier(const ShopProduct& thing, Shopping::Action bought) {
    product = thing;
    callback = std::move(bought);
    GetNode()->SetActive(true);
    Refresh();
}

void ShopCashier::Refresh() {
    if (!product) return;
    const Costume::CostumeData* costume = product->Worn();
    ground->paint = engine::Asset<engine::Paint>(product->Paint());
    GetNode()->GetAbove<ShopPage>()->ShowWorn(product->reward, *characteravtar);
    icon->GetNode()->SetActive(!costume);
    icon->texture = product->Icon();
    plate->GetNode()->SetActive(costume);
    if (costume) {
        // Copied from ground, so ground must have its new paint before this.
        plate->paint = ground->paint;
        rarity->text = costume->RarityName();
        rarity->effectColor = ground->paint->outline;
    }
    title->text = product->Name();
    description->text = product->Description();
    limitPanel->SetActive(product->Limit() > 0);
    limitCount->text = std::to_string(product->Left()) + '/' + std::to_string(product->Limit());
    ShowMaterials();
    ShowButton();
}

void ShopCashier::ShowButton() {
    // What is over comes first: there is then no lock, no reason and no price, and the button
    // carries that text. Next comes the level lock, which takes the place of the button. If
    // neither applies, the text from WhyNot is shown as the reason and disables the button.
    const std::string why = product->WhyNot(), over = product->WhatIsOver();
    const std::int32_t level = over.empty() ? product->LockLevel() : 0;
    lockPanel->SetActive(level > 0);
    unlockLevel->text = LanguageTools::LoadName("lv", std::to_string(level));
    buyButton->GetNode()->SetActive(level < 1);
    buyButton->isEnabled = why.empty();
    reason->text = level > 0 || !over.empty() ? "" : why;

    const auto price = product->Price();
    // An Amount below 1 counts as free and shows no figure. An exchange shows none either, as its
    // cost stands among the materials.
    const bool isPriced = over.empty() && price && price->Amount > 0 && !product->exchange;
    const bool isFree = over.empty() && price && price->Amount < 1;
    textButton->text = !over.empty() ? over : LanguageTools::LoadName(isFree ? "free" : product->exchange ? "exchange" : "buy");
    textButton->right.side = isPriced ? 0.37f : 1;  // as far as the line before the price
    for (engine::Node* part : {divider.Get(), currency->GetNode(), textPrice->GetNode()}) part->SetActive(isPriced);
    // This also guards the lines below: isPriced is true only when price holds a value.
    if (!isPriced) return;
    currency->texture = GameResource::GetIconCurrency(price->ResourceType);
    textPrice->text = function_string::WithGroups(price->Amount);
}

void ShopCashier::ShowMaterials() {
    const ItemBag::ItemBagData* item = product->reward.ItemBagData;
    const bool isPouch = item && item->ItemBagType == ItemBag::ItemBagType::Pocket;
    const auto contents = isPouch ? ArenaReward::GetPocketItem(*item) : ArenaReward::Drops();
    // Once the product is over nothing is asked for any more, so no materials are listed.
    const bool isAsked = product->exchange && product->WhatIsOver().empty();
    const auto materials = isAsked ? product->exchange->Materials() : GameReward::RewardData::List();

    // Many of them are smaller, so that all stand in the row.
    constexpr float row = 506, usual = 126;
    // Four entries keep the usual width, since 506 / 4 is 126.5; five shrink to 101.2, a scale of
    // about 0.8. The lower bound of 1 avoids a division by zero when there is nothing to show.
    grid_request->cellWidth = std::min(usual, row / float(std::max<std::size_t>(contents.size() + materials.size(), 1)));
    const float size = grid_request->cellWidth / usual;
    // Keeps the left end of the row in place while the cells shrink: x is -190 at width 126 and
    // -202.4 at 101.2, in both cases half a cell to the right of -253.
    grid_request->GetNode()->SetLocalPosition({(grid_request->cellWidth - row) / 2, grid_request->GetNode()->GetLocalPosition().y, 0});
    const auto fit = [size](ExchangeMaterialObj& each) { each.GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * size); };

    if (!isPouch)
        return FillList(*grid_request, pRequest, materials, [&](ExchangeMaterialObj& each, const auto& one) {
            each.Init(one);
            fit(each);
        });
    FillList(*grid_request, pRequest, contents, [&](ExchangeMaterialObj& each, const auto& one) {
        // An entry without an action gets the energy icon.
        each.Init(one.action ? one.action->ActionIcon()
                             : LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::ResourceIcon, "Icon Energy"));
        fit(each);
    });
}

void ShopCashier::Buy() {
    if (product) product->Buy(callback);
}
