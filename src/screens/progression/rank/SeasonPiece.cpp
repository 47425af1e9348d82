/*
 * Presents the season's highlighted costume together with either its price or the season's other
 * costumes. Init fills both lists whichever of them is shown, and remembers the season for the
 * button. A tap on the button or on a costume ends in GoTo, which leaves for the shop at that
 * costume's exchange.
 */
#include "screens/progression/rank/SeasonPiece.h"

#include "core/Letters.h"
#include "gamedata/shop/ExchangeData.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shop/ShopPage.h"
#include "ui/lists/FillList.h"

using Costume::CostumeData;

void SeasonPiece::Init(const SeasonRankData& running, bool isPrice) {
    // The season is kept and compared by address, so its data must outlive this piece. Going from
    // one tab to another within the same season leaves the hero as it stands.
    const bool isOther = std::exchange(season, &running) != &running;
    const CostumeData* best = running.Highlight();
    price->SetActive(isPrice);
    others->SetActive(!isPrice);
    if (!best) return;
    if (isOther) hero->Show(*best);
    ground->paint = engine::Load<engine::Paint>(core::ToLower(core::NameOf(best->Rarity)));
    ui_txtItemName->text = best->Name();

    const auto* exchange = Shop::ExchangeData::GetExchangeData(best->ExchangeId);
    FillList(*grid_material, materialObj, exchange ? exchange->Materials() : GameReward::RewardData::List(),
             [&](ExchangeMaterialObj& each, const GameReward::RewardData& needed) { each.Init(needed, best->isHave()); });
    CostumeData::List more = running.SeasonalExchange();
    // The highlight is already worn by the hero, so it isn't listed again among the others.
    std::erase(more, best);
    FillList(*grid_seasonItems, seasonItemObj, more, [this](RewardObj& each, const CostumeData* costume) {
        each.InitRewardCostume(*costume, [this, costume] { GoTo(*costume); });
        if (each.ui_textCount) each.ui_textCount->text = "";
    });
}

void SeasonPiece::OnGotoExchange() {
    if (season && season->Highlight()) GoTo(*season->Highlight());
}
void SeasonPiece::GoTo(const CostumeData& costume) {
    // Skins and accessories have separate menus in the shop. The target is copied into the
    // callback below, which may run after this method has returned.
    const ShopPage::Diract there{costume.CostumeType == Costume::CostumeType::Skin ? ShopPage::menus::skins : ShopPage::menus::accessories,
                                 costume.ExchangeId};
    const engine::Ref<Page> page = GetNode()->GetAbove<Page>();
    MainMenuPage::LeaveMenu([there] { return ShopPage::OpenPage(there); });  // first, so that the menu waits for the shop
    if (page) page->onClose();
}
