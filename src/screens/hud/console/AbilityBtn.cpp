/*
 * Shows one ability on the console: its cost, whether it can be used, and its charge. Init has to
 * come first, as it sets the data the others read. Refresh works out whether the ability can be
 * used and keeps the reason in disallowtype, which OnSelect relies on, so it must run again
 * whenever energy or blocks change.
 */
#include "screens/hud/console/AbilityBtn.h"

#include "engine/motion/Moves.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/buffs/PassiveManager.h"
#include "match/hand/Hand.h"
#include "match/player/PlayingData.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/shared/details/ActionInfoContent.h"

namespace {

constexpr engine::Color affordable{}, tooDear{1, 0.584f, 0.506f, 1};

}  // namespace

void AbilityBtn::Init(AbilityData& ability) {
    // Only the address is kept, so the ability must outlive its use here.
    m_abilityData = &ability;
    if (ActionData* action = ability.action()) SetAction(*action);
    picture->texture = ability.AbilityIcon();
    InitCharge();
    Refresh();
}

void AbilityBtn::Explain() { ActionInfoContent::OpenDetial(*m_abilityData, piece->GetNode()); }

void AbilityBtn::InitCharge() {
    const Service::Formula formula = m_abilityData->Formula();
    const AbilityData* passive = AbilityData::GetAbilityData(formula["charge"].Text);
    // The charge belongs to a passive named in the ability's formula, and counts only if the
    // player has the effect of that passive.
    if (passive && PlayingData::player && PassiveManager::isHave(passive->AbilityEffect, *PlayingData::player)) {
        AbilityCharge = passive;
        MaxCharge = formula["chargeCount"].ValueInt();
    }
    RefreshCharge();
}

void AbilityBtn::RefreshCharge() {
    charge->GetNode()->SetActive(AbilityCharge);
    // 3 charges of 4 fill it to 0.75; without a maximum it stays empty.
    charge->fill = MaxCharge > 0 ? float(ChargeCount) / float(MaxCharge) : 0;
}
void AbilityBtn::AddCharge(std::int32_t amount) {
    // Charges beyond the maximum are lost: 3 + 2 with a maximum of 4 gives 4.
    ChargeCount = std::min(ChargeCount + amount, MaxCharge);
    RefreshCharge();
}
void AbilityBtn::UseCharge() {
    ChargeCount = 0;
    RefreshCharge();
}

void AbilityBtn::Refresh() {
    if (!m_abilityData) return;
    const bool isFree = Hand::isFreeUsingAbility(*m_abilityData), isPayable = isFree || Hand::isCanUse(*m_abilityData),
               isForbidden = IsBlocked();
    // The exchange stores the new state and returns the old one, so the signal comes only on the
    // change from too dear to payable, not with each Refresh.
    if (std::exchange(isCanuse, isPayable) != isPayable && isPayable) SignalReady();
    // A block outweighs the cost: an ability that is free but blocked reports BlockAction, though
    // its label still says free.
    disallowtype = isForbidden ? NotifType::BlockAction : isPayable ? NotifType::None : NotifType::NotEnoughEnergy;
    cost->text = isFree ? LanguageTools::LoadName("free") : std::to_string(m_abilityData->EnergyCharge);
    cost->color = isPayable ? affordable : tooDear;
    bolt->SetActive(!isFree);
    blocked->SetActive(isForbidden);
    Show("sky", disallowtype == NotifType::None);
}

void AbilityBtn::SignalReady() {
    // No sound or shaking while the button isn't running.
    if (!IsRunning()) return;
    Sound::Play(Sound::Playlist().sfx_skillReady);
    engine::ShakeScale(picture->GetNode(), {0.3f, 0.3f, 0}, 0.5f);
    Store::Effect().Eff_unlockUI.DrawEffectAt(piece->GetNode(), 2);
}

void AbilityBtn::OnSelect() {
    // Uses the result of the last Refresh. If the ability can't be used, the console is told the
    // reason, provided there is an action to name.
    if (disallowtype == NotifType::None) ConsoleManager::Instant->SelectAction(*this, false);
    else if (actionData()) ConsoleManager::Instant->CanNotUse(*actionData(), disallowtype);
}
