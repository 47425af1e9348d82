/*
 * Keeps the local player's cards in a list on this client, while energy lives in the player's room
 * state and is read from there each time. The room gets the cards as a list of IDs, without
 * amounts. Without a local player or its room state the energy reads as 0 and nothing is sent. The
 * checks for abilities build on both: isCanUse compares energy and, for Combine abilities, looks
 * for the needed card.
 */
#include "match/hand/Hand.h"

#include <algorithm>

#include "foundation/settings/GameSetting.h"
#include "gamedata/match/ActionData.h"
#include "match/MatchReset.h"
#include "match/buffs/PlayerBuff.h"
#include "match/player/PlayingData.h"

namespace Hand {
namespace {

std::vector<Card> cards;
const bool isReset = MatchReset::Add([] { cards.clear(); });

auto Find(const ActionData& action) {
    return std::ranges::find_if(cards, [&](const Card& c) { return c.action->ID == action.ID; });
}

void TellRoom() {
    if (!PlayingData::player || !PlayingData::player->stateData) return;
    std::vector<std::string> ids;
    for (const Card& card : cards) ids.push_back(card.action->ID);
    PlayingData::player->stateData->ActionItems.SetList(ids);
}

}  // namespace

const std::vector<Card>& Cards() { return cards; }

std::int32_t AmountOf(const ActionData& action) {
    const auto card = Find(action);
    return card == cards.end() ? 0 : card->amount;
}

void AddNewActionCard(ActionData& action, std::int32_t amount) {
    if (const auto card = Find(action); card != cards.end()) card->amount += amount;
    else cards.push_back({&action, amount});
    TellRoom();
}

// A change that brings the amount to 0 or below removes the card, and only then does the room hear
// of it, because the IDs stay the same otherwise.
bool UpdateActionAmount(const ActionData& action, std::int32_t change) {
    const auto card = Find(action);
    if (card == cards.end()) return false;
    card->amount += change;
    if (card->amount > 0) return true;
    cards.erase(card);
    TellRoom();
    return true;
}

// Every amount is checked before the first is taken, so a refusal leaves the hand as it was. With
// 2 bombs held and materials asking for 1 and 2 of them, the sum 3 is too much, though each entry
// alone would pass.
bool Merge(const std::vector<Card>& materials) {
    for (const Card& needed : materials) {
        std::int32_t all = 0;  // the same one may be asked for twice
        for (const Card& each : materials) all += each.action->ID == needed.action->ID ? each.amount : 0;
        if (AmountOf(*needed.action) < all) return false;
    }
    for (const Card& needed : materials) UpdateActionAmount(*needed.action, -needed.amount);
    return true;
}

std::int32_t Energy() {
    return PlayingData::player && PlayingData::player->stateData ? PlayingData::player->stateData->EnergyCharge.Int() : 0;
}

std::int32_t UpdateEnergy(std::int32_t change) {
    if (change == 0 || !PlayingData::player || !PlayingData::player->stateData) return Energy();
    // The inner max keeps the upper bound at 0 or more, since std::clamp needs low <= high. Energy
    // 3 with a change of -5 gives 0.
    const std::int32_t energy = std::clamp(Energy() + change, 0, std::max(PlayingSetting::maxEnergyCharge(), 0));
    PlayingData::player->stateData->EnergyCharge.Set(energy);
    return energy;
}

AbilityData::List Abilities() {
    AbilityData::List abilities;
    if (!PlayingData::player) return abilities;
    for (const std::string& id : PlayingData::player->playingInfo().playingCompact.Stored().AbilityIDs())
        abilities.push_back(AbilityData::GetAbilityData(id));
    return abilities;
}

// The buff may name the one that it pays for.
bool isFreeUsingAbility(const AbilityData& ability) {
    const PlayerBuff* buffs = PlayingData::player ? PlayingData::player->buffs() : nullptr;
    if (!buffs || !buffs->IsAffect(Affect::freeability)) return false;
    for (const auto& held : buffs->All()) {
        if (!held->data.IsAffect(Affect::freeability)) continue;
        const std::string& named =
            held->values["FreeAbilityID"].isHave ? held->values["FreeAbilityID"].Text : held->data.Formula()["FreeAbilityID"].Text;
        // The first freeability buff that names an ability decides; those without a name are
        // passed over and pay for any ability only if none is named.
        if (!named.empty()) return named == ability.ID;
    }
    return true;
}

bool isCanUse(const AbilityData& ability) {
    if (GameSetting::setting().isIgnoreAbilityRequire) return true;
    return Energy() >= ability.EnergyCharge && (ability.AbilityType != AbilityType::Combine || getActionRequest(ability));
}

ActionData* getActionRequest(const AbilityData& ability) {
    if (ability.AbilityType != AbilityType::Combine) return nullptr;
    ActionData* needed = ActionData::GetActionData(ability.Formula()["actionID"].Text);
    return needed && AmountOf(*needed) > 0 ? needed : nullptr;
}

}  // namespace Hand
