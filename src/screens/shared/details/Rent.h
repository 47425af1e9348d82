// Shows that a hero is rented, and how much time is left.
//
//     rent->OnRent(hero.ID, [this] { ShowHero(); });
#pragma once
#include "engine/widgets/Label.h"

namespace ShopGUIService {

class Rent : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_rent;  // shown only while the hero is rented
    engine::Ref<engine::Label> ui_textTimeRent;

    void OnRent(const std::string& characterID, std::function<void()> ended = {});  // `ended` runs if the rental ends while it is shown

    FIELDS_AFTER(engine::Behaviour, t_rent, ui_textTimeRent);
};

}  // namespace ShopGUIService
