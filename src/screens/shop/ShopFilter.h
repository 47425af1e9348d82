// The row of buttons above a list: all of it, or only what is of one kind.
#pragma once
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/Label.h"

class ShopFilterObj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> caption;
    std::string key;  // none: all
    FIELDS_AFTER(engine::Behaviour, caption);
};

class ShopFilter : public engine::Behaviour {
public:
    using Kinds = std::vector<std::pair<std::string, std::string>>;  // each with its name

    engine::Ref<engine::Arrangement> grid_filter;
    engine::Ref<ShopFilterObj> pFilter;
    std::function<void(const std::string& key)> onselect;

    static Kinds GetFilter_CharacterProfessions();
    static Kinds GetFilter_CostumeSlots();

    void UpdateFilter(const Kinds&);  // with all chosen
    void SelectFilter(const engine::Cause&);
    FIELDS_AFTER(engine::Behaviour, grid_filter, pFilter);
    CALLS(SelectFilter);
};
