// A place in a hero's tree of abilities: which ability it is, and whether the hero has it, uses it, or what is missing.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/AbilityUnlockData.h"

class CustomAbility;

class CustomAbilityObj : public engine::Behaviour {
public:
    // disable: this hero has no ability here. locked: an earlier ability, or money, is missing. levellock: the hero's level is too low.
    ENUM_IN_CLASS(State, disable, locked, canunlock, available, inuse, levellock)

    std::string TierID;                                         // the place, a row of AbilityUnlockData
    std::vector<engine::Ref<CustomAbilityObj>> RequireAbilities;  // have to be learned first
    std::vector<engine::Ref<engine::Piece>> ways;                 // lines from each of them
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Label> ui_txtLvlock;
    engine::Ref<engine::Node> t_levellock, t_canUnlock, t_inuse, t_locked;

    void Init(CustomAbility&, AbilityData*);
    void RefreshAbilityButtonState();
    void SetSelected(bool isSelected) { frame().ring = isSelected ? 8 : 0; }
    AbilityData* abilityData() const { return m_abilityData; }
    const AbilityUnlockData* UnlockData() const { return AbilityUnlockData::GetAbilityUnlockData(TierID); }
    State state() const { return m_State; }
    bool isUnlocked() const { return m_State == State::available || m_State == State::inuse; }
    bool isPastPreviousAbility() const {
        return std::ranges::all_of(RequireAbilities, [](const auto& each) { return each->isUnlocked(); });
    }
    engine::Piece& frame() const { return *GetNode()->Get<engine::Piece>(); }
    void OnSelect();

    FIELDS_AFTER(engine::Behaviour, TierID, RequireAbilities, ways, ui_imgIcon, ui_txtLvlock, t_levellock, t_canUnlock, t_inuse,
                 t_locked);
    CALLS(OnSelect);

private:
    engine::Ref<CustomAbility> main;
    AbilityData* m_abilityData = nullptr;
    State m_State{};
};
