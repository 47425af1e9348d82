// The entries of the bar below the menu.
#pragma once
#include "core/Fields.h"

ENUM(MenuType, hero, mission, inventory, shop, league, exchange)
