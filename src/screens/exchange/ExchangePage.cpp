/*
 * Shows the offers of the open tab as shelves and keeps one of them selected for the cashier.
 * OpenPage stores the wanted tab and offer in direct, OnInit hands the tab to the navigation, and
 * OnTab builds the shelves, collects their cells and selects one. The wanted tab must be in place
 * before OnInit reads it. Selector writes the chosen ID back to direct, where OnTab finds it
 * again.
 */
#include "screens/exchange/ExchangePage.h"

#include <algorithm>

#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CostumeData.h"
#include "player/tools/AllTools.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"
#include "ui/lists/ViewInFrame.h"

using Shop::ExchangeData;
using Offers = ExchangeCategoryObj::Offers;

namespace {

struct Shelf {
    std::string category;
    Offers offers;
};

// The shelves of a tab. Offers of a festival or the season come first.
std::vector<Shelf> ShelvesOf(const std::string& tab) {
    Offers offers;
    for (const ExchangeData* offer : ExchangeData::ExchangeDatas.All()) {
        const bool isHere = tab == "all" || offer->CategoryPath().tab == tab;
        // Reward() can be null, so that is tested before isKnown(). The cells read the reward
        // without a test and rely on this filter.
        if (isHere && offer->Reward() && offer->Reward()->isKnown() && offer->IsOffered()) offers.push_back(offer);
    }
    const auto rank = [](const ExchangeData* offer) {
        const auto isOf = [offer](const char* word) { return offer->Category.find(word) != std::string::npos; };
        // "event" is tested first, so a category that contains both words ranks 0.
        // "costume/season" ranks 1.
        return isOf("event") ? 0 : isOf("season") ? 1 : 2;
    };
    // Stable, so offers of equal rank keep the order of the table. The shelves below follow the
    // first offer of each category, and so take their order from this too.
    std::ranges::stable_sort(offers, {}, rank);
    std::vector<Shelf> shelves;
    for (const ExchangeData* offer : offers) {
        const std::string category = offer->CategoryPath().category;
        auto found = std::ranges::find(shelves, category, &Shelf::category);
        // insert() may move the whole vector, so the iterator is taken anew from its result.
        if (found == shelves.end()) found = shelves.insert(found, {category, {}});
        found->offers.push_back(offer);
    }
    return shelves;
}

}  // namespace

ExchangePage* ExchangePage::OpenPage(const Direct& wanted) {
    ExchangePage* page = Screen::OpenPage();
    if (page) page->direct = wanted;
    return page;
}

// A reward that can be had repeatedly never counts here, however many the player holds.
bool ExchangePage::IsHave(const ExchangeData& offer) { return offer.Reward()->isOnce() && !offer.Reward()->isOfUse(); }

void ExchangePage::OnInit() {
    NavigationContainer::Open(*this, navigationContainerData, "exchange_" + direct.category);
    using enum GameResource::ResourceType;
    ResourcePage::OpenPage(layer::ContentPage, {Coin, Gem, Jigsaw, LeafPoint});
}

void ExchangePage::OnTab(const engine::Cause& tapped) {
    // The same tab keeps its requested or last chosen offer; another tab forgets it, and its first
    // cell is selected instead.
    if (tapped.text != direct.category) direct = {tapped.text, {}};
    cells.clear();
    FillList(*shelves, shelf, ShelvesOf(direct.category), [&](ExchangeCategoryObj& each, const Shelf& filled) {
        for (ExchangeShopObj* cell : each.Init(filled.category, filled.offers)) cells.emplace_back(cell);
    });
    scrollView->GetNode()->Get<ViewInFrame>()->Fit();
    scrollView->ScrollToStart();
    cashier->GetNode()->SetActive(!cells.empty());
    // Without cells there is no first one to fall back on. The hidden cashier keeps its former
    // offer.
    if (cells.empty()) return;
    const auto wanted = std::ranges::find_if(cells, [&](const auto& cell) { return cell->exchangeData().ID == direct.define; });
    Selector(wanted == cells.end() ? *cells.front() : **wanted);
}

// The requested offer may be far down the list.
engine::Routine ExchangePage::OnLoad() {
    co_await engine::Until([this] { return scrollView->GetNode()->IsActive(); });
    for (const auto& cell : cells)
        if (cell->exchangeData().ID == direct.define) scrollView->BringIntoView(*cell->GetNode()->Get<engine::Widget>());
}

void ExchangePage::Selector(ExchangeShopObj& cell) {
    // The former choice isn't remembered, so every cell is left first. The new one is among them,
    // so Choose() has to come after the loop.
    for (const auto& each : cells) Choice::Leave(*each);
    Choice::Choose(cell);
    direct.define = cell.exchangeData().ID;
    cashier->Refresh(cell.exchangeData());
}

// The offers aren't gathered again: one that has ended keeps its cell until the next OnTab, and
// the cashier shows it as expired unless the player owns it.
void ExchangePage::Refresh() {
    for (const auto& each : cells) each->Refresh();
    cashier->Refresh();
}

std::vector<Page::Sample> ExchangePage::GetSamples() {
    const auto show = [this](const char* tab, const char* offer) { return [this, tab, offer] { direct = {tab, offer}; }; };
    const auto times = [this, show] {
        show("consumable", "ex_toybox")();
        Owner::Tools()->ItemBag->AddItemBag(*ItemBag::ItemBagData::GetItemBagData("material_wood"), 1'234'567,
                                            GameReward::GetMethod::Unknown);
        // Waits for the cashier to have an offer, since adding a round does nothing before that.
        engine::Later(this, [this] { cashier->OnAddExchangeAmount(); });
    };
    const auto asks = [this, show] {  // requires another piece
        show("costume", "")();
        // Static, because the cashier keeps a pointer to it after this function has returned.
        static ExchangeData offer;
        std::string missing;
        // Ends with the last costume in the table that the player lacks.
        for (const auto* each : Costume::CostumeData::CostumeDatas.All())
            if (!each->isHave()) missing = each->ID;
        GameData row;
        row.SetValue("ExchangeID", "ex_sample");
        row.SetValue("isEnable", "True");
        row.SetValue("Category", "costume/season");
        row.SetValue("Request", R"({"Type":"Costume","ID":")" + missing + R"("})");
        row.SetValue("Reward", R"({"Type":"Costume","ID":"wear_owl_angel_wings"})");
        row.SetValue("Materials", R"([{"Type":"Resource","ID":"jigsaw","Value":45}])");
        offer.PushData(row);
        engine::Later(this, [this] { cashier->Refresh(offer); });
    };
    return {{"asks", asks},
            {"all", show("all", "")},
            {"several", times},
            {"worn", show("costume", "ex_season_fox")},
            {"owned", show("costume", "ex_astronaut")},
            {"hero", show("consumable", "ex_hero_dragon")},
            {"locked", show("consumable", "ex_iron_rainbow")}};
}
