/*
 * Fills one tab of the shop with cards and decides what a tap on them does. Init takes the
 * products of the menu, gives the first to the large card if the panel has one, fills the grid
 * with the rest and looks for the wanted ID. Select sends a card to the cashier where
 * isOpenCashier is set and buys at once where it isn't. Both ways hand over Refresh as the step
 * that follows a purchase.
 */
#include "screens/shop/ShopPanel.h"

#include "screens/shop/ShopPage.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"
#include "ui/lists/ViewInFrame.h"

std::vector<ShopObj*> ShopPanel::Cells() const {
    std::vector<ShopObj*> cells;
    // Leaves out the template that the cards are made from, and cards that are no longer alive.
    for (ShopObj* each : grid->GetNode()->GetAllBelow<ShopObj>(true))
        if (each != pShopObj.Get() && each->GetNode()->IsAlive()) cells.push_back(each);
    return cells;
}

void ShopPanel::SetActive(bool isShown) { GetNode()->SetActive(isShown); }

void ShopPanel::Init(const std::string& wanted) {
    ShopProduct::List products = ShopProduct::InMenu(menu);
    if (first) {
        first->GetNode()->SetActive(!products.empty());
        if (!products.empty()) {
            ShowFirst(products.front());
            // The large card has this product, so the grid must not show it a second time.
            products.erase(products.begin());
        }
    }
    const auto select = [this](ShopObj& cell) { Select(cell); };
    FillList(*grid, pShopObj, products, [&](ShopObj& cell, const ShopProduct& one) { cell.Init(one, select); });
    if (filter) {
        filter->onselect = [this](const std::string& key) { SelectFilter(key); };
        filter->UpdateFilter(menu == ShopMenu::accessories ? ShopFilter::GetFilter_CostumeSlots()
                                                           : ShopFilter::GetFilter_CharacterProfessions());
    }
    scrollView->GetNode()->Get<ViewInFrame>()->Fit();
    scrollView->ScrollToStart();

    const auto cells = Cells();
    const auto asked = std::ranges::find_if(cells, [&](const ShopObj* each) { return each->product.ID() == wanted; });
    if (asked != cells.end()) {
        scrollView->BringIntoView(*(*asked)->GetNode()->Get<engine::Widget>());
        // Without a cashier Select buys at once, so a wanted product that is over is just scrolled
        // to. For the same reason the first card is chosen below only when there is a cashier.
        if (isOpenCashier || (*asked)->product.WhatIsOver().empty()) return Select(**asked);
    }
    if (isOpenCashier && !cells.empty()) Select(*cells.front());
}

void ShopPanel::ShowFirst(const ShopProduct& product) {
    first->Init(product, [this](ShopObj& cell) { Select(cell); });
    if (!characteravtar) return;
    GetNode()->GetAbove<ShopPage>()->ShowWorn(product.reward, *characteravtar);
    // Must follow ShowWorn, which switches the picture on or off. The icon stands in when there is
    // no hero to see.
    first->icon->GetNode()->SetActive(!characteravtar->GetNode()->IsActiveSelf());
}

void ShopPanel::Select(ShopObj& cell) {
    ShopPage& page = *GetNode()->GetAbove<ShopPage>();
    if (!isOpenCashier) return cell.product.Buy(engine::Bound(this, [this] { Refresh(); }));
    Choice::Choose(cell);
    page.cashier->UpdateCashier(cell.product, engine::Bound(this, [this] { Refresh(); }));
}

void ShopPanel::Refresh() {
    // Init loads the list again and scrolls to its start. A panel without a large card redraws its
    // cells in place instead, which keeps the filter and the position.
    if (first) return Init({});  // what is sold out makes room
    for (ShopObj* each : Cells()) each->UpdateObj();
    GetNode()->GetAbove<ShopPage>()->cashier->Refresh();
}

void ShopPanel::SelectFilter(const std::string& key) {
    // Cards that don't match are hidden, not removed, so another key can bring them back.
    for (ShopObj* each : Cells()) each->GetNode()->SetActive(key.empty() || each->product.Filter() == key);
    grid->LayOut();
    scrollView->ScrollToStart();
}
