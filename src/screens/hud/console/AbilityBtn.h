// One of the abilities that the player brought: what it costs, whether the player can pay, and the gauge of the passive ability that
// it charges.
#pragma once
#include "engine/widgets/Label.h"
#include "gamedata/heroes/AbilityData.h"
#include "screens/hud/console/ActionControl.h"

class AbilityBtn : public ActionControl {
public:
    engine::Ref<engine::Image> charge;
    engine::Ref<engine::Label> cost;
    engine::Ref<engine::Node> bolt;

    void Init(AbilityData&);
    AbilityData* abilityData() const { return m_abilityData; }

    // The gauge.
    PassiveAbility GetChargedPassive() const { return AbilityCharge ? AbilityCharge->AbilityEffect : PassiveAbility::None; }
    bool isFullCharge() const { return MaxCharge > 0 && ChargeCount >= MaxCharge; }
    void AddCharge(std::int32_t amount);
    void UseCharge();

    void Refresh() override;
    void OnSelect() override;
    FIELDS_AFTER(ActionControl, charge, cost, bolt);

protected:
    void Explain() override;

private:
    void InitCharge();
    void RefreshCharge();
    void SignalReady();

    AbilityData* m_abilityData = nullptr;
    const AbilityData* AbilityCharge = nullptr;  // the passive one that the gauge belongs to
    std::int32_t ChargeCount = 0, MaxCharge = 0;
    NotifType disallowtype = NotifType::None;  // why a tap can't select it
    bool isCanuse = false;
};
