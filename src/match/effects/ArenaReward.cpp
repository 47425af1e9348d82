/*
 * Turns opened blocks, crates and pocket items into lists of drops, and hands those lists to the
 * local player's console. Random cards come from the table in ActionDataManager, so its Init has
 * to run first or those draws add nothing. Find is the timed path for a block opened by a blow: it
 * waits, shows a bonus if there is one, then rolls with OpenBlock and passes the result to Keep on
 * the finder's client alone.
 */
#include "match/effects/ArenaReward.h"

#include "engine/Random.h"
#include "foundation/text/CommaList.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/buffs/PassiveManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace ArenaReward {
namespace {

using ItemDrop::ItemData;
using enum ItemData::ItemType;

// Both bounds lose their fraction. A range with fewer than two numbers counts as 0.
std::int32_t Between(const std::vector<double>& range) {
    return range.size() < 2 ? 0 : engine::RandomWhole(std::int32_t(range[0]), std::int32_t(range[1]));
}

// A draw that finds no action is skipped, so fewer than count drops may be added. A negative count
// adds none.
void AddActions(Drops& drops, std::int32_t count, bool isEqual) {
    for (std::int32_t i = 0; i < count; ++i)
        if (ActionData* action = ActionDataManager::RandomAction(isEqual))
            drops.push_back({.itemType = ItemData::ItemType::action, .action = action});
}

void AddNamed(Drops& drops, const std::vector<std::string>& ids) {
    for (const std::string& id : ids)
        if (ActionData* action = ActionData::GetActionData(id)) drops.push_back({.itemType = ItemData::ItemType::action, .action = action});
}

// With isAll every candidate of itemrandom is listed once. Otherwise randomcount separate draws
// are made, and the same item can come up more than once.
Drops Contents(const ItemBag::ItemBagData& item, bool isAll) {
    const Service::Formula f = item.Formula();
    Drops drops;
    AddNamed(drops, Service::String::CommarStringToList(f["item"].Text));
    const std::vector<std::string> chance = Service::String::CommarStringToList(f["itemrandom"].Text);
    if (isAll) AddNamed(drops, chance);
    else if (!chance.empty())
        for (std::int32_t i = 0; i < f["randomcount"].ValueInt(); ++i)
            AddNamed(drops, {engine::AnyOf(chance)});
    if (f["energy"].isHave) drops.push_back({.itemType = energy, .Amount = f["energy"].ValueInt()});
    return drops;
}

}  // namespace

Drops OpenBlock(const BlockObj& block, std::int32_t bonus, const PlayingData& player) {
    const OpeningBlockRewardType reward = block.BlockStatusData.openingBlockReward();
    if (reward == OpeningBlockRewardType::empty) return {};
    const PlayModeData& mode = *PlayModeData::CurrentPlayModeData();
    Drops drops;
    // The bonus is added before the passive changes the number. Any bonus also makes all actions
    // of the table equally likely.
    AddActions(drops,
               std::int32_t(PassiveManager::Calculate(PassiveAbility::BreakBlockItem, Between(mode.GetItemsOnOpenBlock) + bonus, player)),
               bonus != 0);
    if (PassiveManager::isHave(PassiveAbility::BreakBlockCandy, player) &&
        PassiveManager::Calculate(PassiveAbility::BreakBlockCandy, 0, player) >= 1)
        AddNamed(drops, {"act_24"});
    // The chance is in percent while the passive's value is a fraction: 10 from the mode and 0.25
    // from the passive make 35.
    double chance = mode.GetEnergyOnDigGround;
    if (PassiveManager::isHave(PassiveAbility::BreakBlockEnergy, player))
        chance += PassiveManager::Calculate(PassiveAbility::BreakBlockEnergy, 0, player) * 100;
    if (engine::RandomWhole(0, 100) < std::int32_t(chance)) drops.push_back({.itemType = energy});
    // Listeners add their drops before the doubling, so an x2 block doubles theirs too.
    onOpenBlockReward(block, drops);
    if (reward == OpeningBlockRewardType::x2) {
        // The copy is needed because a vector must not insert a range of its own elements.
        const Drops again = drops;
        drops.insert(drops.end(), again.begin(), again.end());
    }
    return drops;
}

Drops AirDrop(const EnvironmentData& crate) {
    const Service::Formula f = crate.Formula();
    Drops drops;
    // Energy comes as separate drops of 1 each: a roll of 3 gives three drops. A negative roll is
    // raised to 0.
    if (f["energy"].isHave) drops.assign(std::size_t(std::max(Between(f["energy"].Range()), 0)), {.itemType = energy});
    if (f["itemcount"].isHave) AddActions(drops, Between(f["itemcount"].Range()), true);
    return drops;
}

Drops PocketItem(const ItemBag::ItemBagData& item) { return Contents(item, false); }
Drops GetPocketItem(const ItemBag::ItemBagData& item) { return Contents(item, true); }
Drops RandomItems(std::int32_t count) {
    Drops drops;
    AddActions(drops, count, false);
    return drops;
}

void Keep(const Drops& drops, BlockObj* from) {
    for (const ItemData& drop : drops) MatchView::Get().console->KeepItem(drop, from);
}

// The block and the finder are held by Ref and tested again after each wait, as either may be gone
// by then. Without a bonus the drops are rolled after 0.5 seconds, with one after 0.5 + 1.35 =
// 1.85 seconds.
void Find(BlockObj& block, PlayingData& finder, std::int32_t bonus, const std::string& bonusEffect) {
    ActionDataManager::After(0.5f, [at = engine::Ref(&block), finder = engine::Ref(&finder), bonus, bonusEffect] {
        if (!at) return;
        if (bonus) MatchView::Get().stage->DrawEffect(bonusEffect, *at, 5);
        const auto take = [at, finder, bonus] {
            if (at && finder && finder->isSelf()) Keep(OpenBlock(*at, bonus, *finder), at.Get());
        };
        bonus ? ActionDataManager::After(showBonus, take) : take();
    });
}

}  // namespace ArenaReward
