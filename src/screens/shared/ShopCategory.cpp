/*
 * Finds a shelf heading by substring; list order decides between several matches, and an empty
 * list gives null.
 */
#include "screens/shared/ShopCategory.h"

#include "gamedata/store/Store.h"

const StoreGUI::CategoryHeaderData* ShopCategory::FindHeader(std::string_view category) {
    const auto& headers = Store::GUI().shopCategoryHeaderDatas;
    for (const auto& header : headers)
        if (category.find(header.category) != category.npos) return &header;
    return headers.empty() ? nullptr : &headers.front();
}
