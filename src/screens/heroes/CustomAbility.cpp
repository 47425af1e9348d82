/*
 * Runs the ability tree of the shown hero and the panel for the selected cell. Init hands the
 * abilities to the cells and selects one; GetState works out from ownership, level and price what
 * a cell offers, and ShowButton turns the selected cell's state into a label. OnEquip acts on that
 * state, then RefreshLater updates the cells, the panel and the page together. customAbility may
 * be null, and the methods that show the panel allow for it.
 */
#include "screens/heroes/CustomAbility.h"

#include "engine/motion/Moves.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "player/api/BucketShop.h"
#include "player/tools/AllTools.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/shared/details/Properties.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/LabelAutoAddDot.h"

using GameResource::ResourceType;
using GameReward::RewardData;

namespace {

constexpr float effectSeconds = 2;

// Empty both when abilities are free and when the place has no unlock data. The two versions of
// IsCanUnlock test for the data themselves, so that a place without it isn't taken for one that
// costs nothing.
RewardData::List PriceOf(const CustomAbilityObj& cell) {
    if (GameSetting::setting().isFreeUnlockAbility || !cell.UnlockData()) return {};
    return cell.UnlockData()->GetRequest(cell.abilityData());
}
bool Has(const std::vector<AbilityData*>& abilities, const AbilityData* one) { return std::ranges::count(abilities, one) > 0; }

}  // namespace

// Looked up through the nodes above on each call, so this panel has to sit under a
// CustomCharacterPage.
CustomCharacterPage& CustomAbility::master() const { return *GetNode()->GetAbove<CustomCharacterPage>(); }

void CustomAbility::Init() {
    const auto abilities = master().characterData()->AbilityDatas();
    // Cells beyond the hero's abilities get nullptr, for which GetState answers disable.
    for (std::size_t i = 0; i < customAbilityObjs.size(); ++i)
        customAbilityObjs[i]->Init(*this, i < abilities.size() ? abilities[i] : nullptr);
    const auto own = master().ucharacter();
    const auto chosen = master().isHaveCharacter() ? own.AbilityEquiped() : std::vector<AbilityData*>();
    const auto main = master().characterData()->MainAbilities();
    // Prefers the first equipped ability, then the first main one, which is also where a hero that
    // the player doesn't have starts. With neither, nothing is selected.
    SelectAbility(Find(!chosen.empty() ? chosen.front() : main.empty() ? nullptr : main.front()));
}

CustomAbilityObj* CustomAbility::Find(const AbilityData* ability) const {
    // Without the test for null, a search for nothing would match a cell that has no ability.
    const auto found = std::ranges::find_if(customAbilityObjs, [&](const auto& cell) { return ability && cell->abilityData() == ability; });
    return found == customAbilityObjs.end() ? nullptr : found->Get();
}

// ---- what the hero has, and what it could have

CustomAbility::State CustomAbility::GetState(const CustomAbilityObj& cell) const {
    const AbilityData* ability = cell.abilityData();
    if (!ability) return State::disable;
    // A hero that the player doesn't have is shown with nothing locked: its main abilities in use,
    // the others available.
    if (!master().isHaveCharacter()) return Has(master().characterData()->MainAbilities(), ability) ? State::inuse : State::available;
    const auto own = master().ucharacter();
    if (own.IsAbilityUsing(*ability)) return State::inuse;
    if (own.IsHaveAbility(ability->ID)) return State::available;
    // The level is tested before the rest. For an ability at level 5 that costs 300 coins, level 4
    // gives levellock whatever the coins; level 5 with 200 coins gives locked, and with 300
    // canunlock, provided the previous ability is past.
    if (!IsCanUnlock(cell, ResourceType::Exp)) return State::levellock;
    return IsCanUnlock(cell) ? State::canunlock : State::locked;
}

// Tests one requirement alone, which lets ShowRequest colour each. With a price of 300 coins and 4
// leaf points, a player with 500 coins and 2 points gets true for coins and false for points.
bool CustomAbility::IsCanUnlock(const CustomAbilityObj& cell, ResourceType type) const {
    if (GameSetting::setting().isFreeUnlockAbility) return true;
    if (!cell.UnlockData() || !master().isHaveCharacter()) return false;
    if (type == ResourceType::Exp) return master().ucharacter().Level() >= cell.UnlockData()->LvUnlock;
    RewardData::List price = PriceOf(cell);
    std::erase_if(price, [type](const RewardData& one) { return one.ResourceType != type; });
    return RewardData::IsEnough(price);
}
// Tests everything at once. The free setting removes the level and the price, but the previous
// ability and the unlock data still count.
bool CustomAbility::IsCanUnlock(const CustomAbilityObj& cell) const {
    return master().isHaveCharacter() && cell.isPastPreviousAbility() && cell.UnlockData() && IsCanUnlock(cell, ResourceType::Exp) &&
           RewardData::IsEnough(PriceOf(cell));
}

// In order: the places that a place requires come before it.
void CustomAbility::RefreshAllAbilityButton() {
    for (const auto& cell : customAbilityObjs) cell->RefreshAbilityButtonState();
}

// ---- the selected one

void CustomAbility::SelectAbility(CustomAbilityObj* cell) {
    customAbility = cell;
    for (const auto& each : customAbilityObjs) each->SetSelected(each.Get() == cell);
    // The long text belongs to the ability selected before, so it is closed before the new one is
    // shown.
    if (description.fullDescription->isOpen()) description.fullDescription->OnHideFullDescription();
    ShowDescription();
}

void CustomAbility::ShowDescription() {
    const AbilityData* ability = customAbility ? customAbility->abilityData() : nullptr;
    description.lb_name->text = ability ? ability->Name() : "";
    description.lb_description->text = ability ? ability->Description() : "";
    const bool isShortened = LabelAutoAddDot::LetsAddDot(description.lb_description.Get(), false);
    description.bt_seefulldescription->SetActive(isShortened);
    description.t_energy->SetActive(ability && ability->AbilityType == AbilityType::Active);
    description.lb_energy->text = ability ? std::to_string(ability->EnergyCharge) : "";
    ShowButton();
    // Has to come before the tags: they give way to the request, and whether it is shown is read
    // from the node that this call switches.
    ShowRequest();
    const auto tags = ability && ability->action() ? Properties::TagsOf(ability->action()) : std::vector<Properties::Tag>();
    description.t_Tag->SetActive(!tags.empty() && !description.t_Request->IsActiveSelf());
    FillList(*description.tags, description.tag, tags, [](Obj& chip, const Properties::Tag& tag) {
        chip.label_header->text = tag.Name();
        chip.spr->color = tag.TagColor();
    });
}

void CustomAbility::ShowButton() {
    const AbilityData* ability = customAbility ? customAbility->abilityData() : nullptr;
    const State state = customAbility ? customAbility->state() : State::disable;
    const bool isMain = Has(master().characterData()->MainAbilities(), ability);
    const bool isAlwaysOn = ability && ability->AbilityType == AbilityType::Passive && state == State::available;
    // Main abilities get no button. A passive one has it while it is still to be unlocked and
    // loses it once available, as there is nothing to equip. In the locked states the button stays
    // visible but can't be pressed.
    description.btn_equip->GetNode()->SetActive(ability && master().isHaveCharacter() && !isMain && !isAlwaysOn);
    description.btn_equip->isEnabled = state == State::canunlock || state == State::available || state == State::inuse;
    description.lb_textOnBtn->text = LanguageTools::LoadName(state == State::inuse       ? "ability_leave"
                                                             : state == State::available ? "ability_use"
                                                                                         : "ability_unlock");
}

void CustomAbility::ShowRequest() {
    const bool isAsked =
        customAbility && !customAbility->isUnlocked() && customAbility->isPastPreviousAbility() && customAbility->UnlockData();
    description.t_Request->SetActive(isAsked);
    if (!isAsked) return;
    const CustomAbilityObj& cell = *customAbility;
    const auto tell = [&](engine::Label& label, const std::string& text, ResourceType type) {
        label.text = text;
        label.color = IsCanUnlock(cell, type) ? description.color_enough : description.color_notenough;
    };
    std::int32_t coins = 0, leaves = 0;
    // Reads GetRequest rather than PriceOf, so the price is shown even when the free setting
    // empties the latter. Whatever isn't coins is added to the leaf points, so a price may hold
    // only these two kinds.
    for (const RewardData& one : cell.UnlockData()->GetRequest(cell.abilityData()))
        (one.ResourceType == ResourceType::Coin ? coins : leaves) += one.Amount;
    tell(*description.lb_req_lv, LanguageTools::LoadName("level", std::to_string(cell.UnlockData()->LvUnlock)), ResourceType::Exp);
    tell(*description.lb_req_coin, function_string::WithGroups(coins), ResourceType::Coin);
    tell(*description.lb_req_leaf, function_string::WithGroups(leaves), ResourceType::LeafPoint);
}

void CustomAbility::OnFullDescription() {
    const AbilityData* ability = customAbility ? customAbility->abilityData() : nullptr;
    if (!ability) return;
    engine::Node* shortened = description.lb_description->GetNode();
    shortened->SetActive(false);
    description.fullDescription->init(ability->Description(), [shortened] { shortened->SetActive(true); });
}

// ---- the button

// Until the end of the frame the button does what its label says, however often it is pressed.
void CustomAbility::OnEquip() {
    if (!customAbility || !master().isHaveCharacter()) return;
    const AbilityData& ability = *customAbility->abilityData();
    const auto own = master().ucharacter();
    // Unlock does its own refresh, and only after a purchase that succeeded.
    if (customAbility->state() == State::canunlock) return Unlock();
    if (customAbility->state() == State::inuse) {
        Owner::Tools()->Character->RemoveAbilityUsing(own, ability.ID);
        engine::ShakeScale(customAbility->GetNode(), engine::Vec3{1, 1, 1} * 0.065f, 0.25f);
    } else if (customAbility->state() == State::available) {
        Sound::Play(Sound::Playlist().sfx_skillReady);
        own.UpdateAbilityUsing({ability.ID});
    }
    RefreshLater();
}

void CustomAbility::Unlock() {
    const AbilityData& ability = *customAbility->abilityData();
    if (!Bucket::UserCharacter::UnlockNewAbilities(master().ucharacter(), ability, PriceOf(*customAbility))) return;
    Sound::Play(Sound::Playlist().sfx_skillReady);
    Store::Effect().Eff_unlockUI.DrawEffectAt(customAbility->GetNode(), effectSeconds);
    RefreshLater();
}

void CustomAbility::RefreshLater() {
    engine::Later(this, [this] {
        if (!IsAlive()) return;  // the page has closed in this frame
        // The cells come first, because ShowDescription reads the state of the selected one.
        RefreshAllAbilityButton();
        ShowDescription();
        master().RefreshCharacter();
    });
}

void CustomAbility::CelebrateUnlock(const std::vector<AbilityData*>& opened) {
    // Only draws the effect, here for 3 seconds instead of effectSeconds; no state changes.
    for (const auto& cell : customAbilityObjs)
        if (Has(opened, cell->abilityData())) Store::Effect().Eff_unlockUI.DrawEffectAt(cell->GetNode(), 3);
}
