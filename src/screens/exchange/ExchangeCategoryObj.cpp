/*
 * Fills one shelf with its heading, icon, cells and time left, and returns the cells so that the
 * page can select among them. The offers must not be empty: the first one decides the end time for
 * the whole shelf.
 */
#include "screens/exchange/ExchangeCategoryObj.h"

#include "gamedata/language/LanguageTools.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/shared/ShopCategory.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/TimeCountDown.h"

std::vector<ExchangeShopObj*> ExchangeCategoryObj::Init(const std::string& category, const Offers& offers) {
    ui_categoryText->text = LanguageTools::LoadName("category_" + category);
    const auto* header = ShopCategory::FindHeader(category);
    ui_categoryIcon->texture = header ? header->img_icon : engine::Asset<engine::Texture>();

    // Rounds up: 7 offers at 3 per line give (7 + 2) / 3 = 3 lines. The shelf's own height already
    // counts one line, so only 2 cell heights are added.
    const std::int32_t perLine = ui_gridObjs->maxPerLine, lines = (std::int32_t(offers.size()) + perLine - 1) / perLine;
    auto* shelf = GetNode()->Get<engine::Widget>();
    shelf->SetHeight(shelf->GetHeight() + std::int32_t(ui_gridObjs->cellHeight) * (lines - 1));
    std::vector<ExchangeShopObj*> cells;
    FillList(*ui_gridObjs, cell, offers, [&](ExchangeShopObj& each, const Shop::ExchangeData* offer) {
        each.Init(*offer);
        cells.push_back(&each);
    });

    const auto end = offers.front()->End();
    ui_categoryTime->GetNode()->SetActive(end.has_value());
    if (end)
        TimeCountDown::InitLabelTimeExpire(ui_categoryTime.Get(), *end,
                                           engine::Bound(this, [this] { GetNode()->GetAbove<ExchangePage>()->Refresh(); }));
    return cells;
}
