// Headings of shelves, found by a word in the name of their category.
#pragma once
#include "gamedata/store/StoreGUI.h"

namespace ShopCategory {

// The first heading whose word is part of the name, or else the first of all.
const StoreGUI::CategoryHeaderData* FindHeader(std::string_view category);

}  // namespace ShopCategory
