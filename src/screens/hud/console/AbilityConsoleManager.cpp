/*
 * Deals the player's abilities out to a row of buttons and answers the charge system of the
 * passives for them. Init fills the slots in order, lays out the grid and then installs three
 * callbacks; later changes of a gauge arrive through these and go to the button that is charging
 * that passive. Both lookups walk the slots in order and give null when nothing fits.
 */
#include "screens/hud/console/AbilityConsoleManager.h"

#include "engine/Scene.h"
#include "match/buffs/PassiveManager.h"
#include "match/hand/Hand.h"

void AbilityConsoleManager::Init() {
    const AbilityData::List abilities = Hand::Abilities();
    std::size_t count = 0;
    for (std::size_t i = 0; i < btn_abilitys.size(); ++i) {
        AbilityData* ability = i < abilities.size() ? abilities[i] : nullptr;
        // With 2 abilities and 3 slots, the third is hidden and skipped, so its abilityData stays
        // null and lookups have to check for that.
        btn_abilitys[i]->GetNode()->SetActive(ability);
        if (!ability) continue;
        ++count;
        btn_abilitys[i]->Init(*ability);
    }
    grid_ability->cellWidth = count > 2 ? cellwidth_3slot : cellwidth_2slot;
    grid_ability->LayOut();
    const bool isSecondRow = count > grid_ability->GetArranged().size();
    // Moves only when the state changes, so a repeated Init doesn't shift the node twice.
    if (above && std::exchange(isRaised, isSecondRow) != isSecondRow)
        above->SetLocalPosition(above->GetLocalPosition() + engine::Vec3{0, isSecondRow ? secondRow : -secondRow, 0});

    PassiveManager::Charge::Gauges& gauges = PassiveManager::Charge::Console();
    gauges.isChargeReady = [bar = engine::Ref(this)](PassiveAbility p) {
        const AbilityBtn* charged = bar ? bar->GetChargeAbilityBtn(p) : nullptr;
        return charged && charged->isFullCharge();
    };
    gauges.add = engine::Bound(this, [this](PassiveAbility p, std::int32_t amount) {
        if (AbilityBtn* charged = GetChargeAbilityBtn(p)) charged->AddCharge(amount);
    });
    gauges.empty = engine::Bound(this, [this](PassiveAbility p) {
        if (AbilityBtn* charged = GetChargeAbilityBtn(p)) charged->UseCharge();
    });
}

void AbilityConsoleManager::UpdateAllAbilitysBtn() {
    for (const auto& button : btn_abilitys) button->Refresh();
}

AbilityBtn* AbilityConsoleManager::GetAbilityBtn(std::string_view abilityID) const {
    for (const auto& button : btn_abilitys)
        if (button->abilityData() && button->abilityData()->ID == abilityID) return button.Get();
    return nullptr;
}
AbilityBtn* AbilityConsoleManager::GetChargeAbilityBtn(PassiveAbility passive) const {
    // Buttons without a gauge report None, so a search for None would otherwise find one of them.
    for (const auto& button : btn_abilitys)
        if (passive != PassiveAbility::None && button->GetChargedPassive() == passive) return button.Get();
    return nullptr;
}
