/*
 * Draws one place in a hero's ability tree and passes a selection on to the panel. Init ties the
 * place to its panel and ability; the refresh then asks the panel for the state, stores it and
 * paints everything from it. The connecting lines read the state last stored by the required
 * cells, so those have to be refreshed before this one.
 */
#include "screens/heroes/CustomAbilityObj.h"

#include "gamedata/language/LanguageTools.h"
#include "screens/heroes/CustomAbility.h"
#include "screens/shared/details/ActionInfoContent.h"
#include "screens/shared/rewards/InfoRewardContent.h"

void CustomAbilityObj::Init(CustomAbility& panel, AbilityData* ability) {
    main = &panel;
    m_abilityData = ability;
    ui_imgIcon->texture = ability ? ability->AbilityIcon() : nullptr;
    ui_txtLvlock->text = UnlockData() ? LanguageTools::LoadName("lv", std::to_string(UnlockData()->LvUnlock)) : "";
    RefreshAbilityButtonState();
    if (ability) InfoRewardContent::ExplainHeld(*GetNode(), [ability, node = GetNode()] { ActionInfoContent::OpenDetial(*ability, node); });
}

void CustomAbilityObj::RefreshAbilityButtonState() {
    m_State = main->GetState(*this);
    const std::string_view paint = m_State == State::inuse       ? "sun"
                                   : m_State == State::available ? "sky"
                                   : m_State == State::canunlock ? "white"
                                                                 : "slate";
    frame().paint = engine::Asset<engine::Paint>(paint);
    // Full strength also for what can be unlocked now; disable, locked and levellock are dimmed.
    ui_imgIcon->color.a = isUnlocked() || m_State == State::canunlock ? 1 : 0.6f;
    t_inuse->SetActive(m_State == State::inuse);
    t_canUnlock->SetActive(m_State == State::canunlock);
    t_levellock->SetActive(m_State == State::levellock);
    t_locked->SetActive(m_State == State::locked || m_State == State::disable);
    // ways[i] belongs to RequireAbilities[i], so RequireAbilities must be at least as long as
    // ways.
    for (std::size_t i = 0; i < ways.size(); ++i)
        ways[i]->paint = engine::Asset<engine::Paint>(RequireAbilities[i]->isUnlocked() ? "sky" : "track");
}

void CustomAbilityObj::OnSelect() {
    // A place without an ability can't be selected.
    if (m_abilityData) main->SelectAbility(this);
}
