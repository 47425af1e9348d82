// Headings of shelves, by the word that stands in their name.
#pragma once
#include "gamedata/store/StoreGUI.h"

namespace ShopCategory {

// The first whose word is part of the name, or the first of all.
const StoreGUI::CategoryHeaderData* FindHeader(std::string_view category);

}  // namespace ShopCategory
