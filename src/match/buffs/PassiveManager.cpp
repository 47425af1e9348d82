/*
 * Looks up which passive abilities a player's loadout holds and turns a number into what the
 * passive makes of it. Find goes through a cached list per player; Calculate takes the strength
 * from GetValueIncrease and applies the rule that RuleOf assigns to the ability. Charge works on
 * gauges that the local player's console supplies, and hangs a step on the end of each action that
 * fills them. The cache, the gauges and that step outlive a single call, and the step is removed
 * when a match is reset.
 */
#include "match/buffs/PassiveManager.h"

#include <map>

#include "engine/Random.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/language/LanguageTools.h"
#include "match/MatchReset.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"

namespace PassiveManager {
namespace {

using enum PassiveAbility;

constexpr std::string_view chargeStep = "AddChargeOnUseAbilityBtn";
// The constant exists for its initializer, which registers the reset at startup. Without it, the
// step of the last used ability would go on charging in the next match.
const bool isReset = MatchReset::Add([] { TurnBaseManager::customEvent.EndAction.Des(chargeStep); });

// How a passive changes the number that it is asked about.
enum class Rule { same, value, maybeOneMore, percentMore, percentLess, one, chance, splitCount, share, maybeTwice };

// A passive that isn't listed falls to Rule::same: Calculate then hands the number back unchanged,
// even if the player has the ability.
Rule RuleOf(PassiveAbility p) {
    switch (p) {
        case BreakBlockEnergy:
        case BreakEnviEnergy:
        case SplashDagger:
        case FurySting: return Rule::value;
        case RecycleBonus:
        case BreakBlockItem:
        case RampageSpark:
        case BreakBlockCandy:
        case GiftCoinBonus:
        case PowerSupply:
        case HitEnergy:
        case BeetleBump:
        case SplitSpiderbot:
        case ForceBonus:
        case Sunshine:
        case Spread:
        case BambooSmash: return Rule::maybeOneMore;
        case EnergyRepel: return Rule::one;
        case RampageBonus:
        case CoinBonus:
        case ExpBonus: return Rule::percentMore;
        case ProtectRank: return Rule::percentLess;
        case FireSplit: return Rule::chance;
        case AccidentallyShots: return Rule::splitCount;
        case PullbackEmp: return Rule::share;
        case Multicast: return Rule::maybeTwice;
        default: return Rule::same;
    }
}

}  // namespace

std::vector<PassiveData> PassiveDatas(const PlayingData& player) {
    std::vector<PassiveData> all;
    const core::Json& levels = player.playingInfo().playingCompact.Stored().Passive;
    // Keys and items run in parallel: the ability's ID and its level. An ID without a row is left
    // out.
    for (std::size_t i = 0; i < levels.keys.size(); ++i)
        if (AbilityData* ability = AbilityData::GetAbilityData(levels.keys[i])) all.push_back({ability, levels.items[i].Number()});
    return all;
}

const PassiveData* Find(PassiveAbility p, const PlayingData& player) {
    // A loadout doesn't change while a match runs.
    static std::map<std::string, std::pair<std::string, std::vector<PassiveData>>> known;
    // The stored loadout as text tells whether the cached list still fits, for instance when the
    // same player ID comes back with other passives. Replacing the list invalidates pointers that
    // Find returned for this player earlier, so don't keep them.
    const std::string text = core::ToJson(player.playingInfo().playingCompact.Stored().Passive);
    auto& [read, list] = known[player.m_playerID];
    if (read != text) {
        read = text;
        list = PassiveDatas(player);
    }
    for (const PassiveData& each : list)
        if (each.ability->AbilityEffect == p) return &each;
    return nullptr;
}

// Without the passive the number comes back as it was. Some rules ignore x altogether: value gives
// the strength itself, chance gives it in percent (0.25 becomes 25), and splitCount reads a number
// from the ability's row.
double Calculate(PassiveAbility p, double x, const PlayingData& player) {
    const PassiveData* own = Find(p, player);
    if (!own) return x;
    // Bonuses count from the whole part and are cut to whole numbers themselves: with v = 0.25 and
    // x = 10, percentMore adds 2 and gives 12, percentLess gives 8. A lucky maybeOneMore turns 3.7
    // into 4.
    const double v = GetValueIncrease(*own->ability, own->Level), whole = double(std::int32_t(x));
    // With v = 0.25 the draws 0 to 24 succeed. At v = 0 no draw does, as none is below 0.
    const auto isLucky = [v] { return v * 100 > engine::RandomWhole(0, 100); };
    switch (RuleOf(p)) {
        case Rule::value: return v;
        case Rule::maybeOneMore: return isLucky() ? whole + 1 : x;
        case Rule::one: return isLucky() ? 1 : x;
        case Rule::percentMore: return x + double(std::int32_t(v * whole));
        case Rule::percentLess: return x - double(std::int32_t(v * whole));
        case Rule::chance: return v * 100;
        case Rule::splitCount: return own->Level > 0 ? own->ability->Formula()["splitcount"].ValueInt() : 0;
        // At level 0 the strength is 0, and the product would wipe out x; hence the check.
        case Rule::share: return own->Level > 0 ? v * x : x;
        case Rule::maybeTwice: return isLucky() ? x + x : x;
        case Rule::same: return x;
    }
    return x;
}

// Widens the upper end of the area by whole steps: a strength of 2.9 adds 2.
void Grow(PassiveAbility p, AreaData& area, const PlayingData& player) {
    if (const PassiveData* own = Find(p, player); own && own->Level > 0)
        area.max += std::int32_t(GetValueIncrease(*own->ability, own->Level));
}

double GetValueIncrease(const AbilityData& ability, double level) {
    // From the maximum level on, PassiveMaxValue stands in for the level, so the strength stops
    // growing. Below it, level 3 with an AbilityValue of 0.05 gives 0.15.
    return (ability.isPassiveMax(level) ? ability.PassiveMaxValue() : level) * ability.AbilityValue();
}
std::string GetPercentValueIncrease(const AbilityData& ability, double level) {
    return core::NumberText(GetValueIncrease(ability, level) * 100) + '%';
}
std::string GetPercentValueIncreaseDisplay(const AbilityData& ability, double level) {
    if (GetValueIncrease(ability, level) <= 0) return {};
    return '+' + GetPercentValueIncrease(ability, level) +
           (ability.isPassiveMax(level) ? " (" + LanguageTools::LoadName("max") + ')' : std::string());
}

// Returned by reference, so that the console can put its own functions in. Until then the defaults
// apply: nothing is ready, and adding or emptying does nothing.
Charge::Gauges& Charge::Console() {
    static Gauges gauges;
    return gauges;
}
bool Charge::isChargeReady(PassiveAbility p, const PlayingData& player) {
    return player.isSelf() && isHave(p, player) && Console().isChargeReady(p);
}
bool Charge::UseCharge(PassiveAbility p, const PlayingData& player) {
    if (!isChargeReady(p, player)) return false;
    Console().empty(p);
    return true;
}
void Charge::AddCharge(PassiveAbility p, const PlayingData& player, std::int32_t amount) {
    if (player.isSelf() && isHave(p, player)) Console().add(p, amount);
}
void Charge::AddChargeOnUseAbilityBtn(const AbilityData& used) {
    const PassiveAbility charged = core::ValueOf<PassiveAbility>(used.Formula()["chargeOnuse"].Text).value_or(PassiveAbility::None);
    const AbilityData* shown = AbilityData::GetAbilityData(used.Formula()["charge"].Text);
    // Read now and captured by value: the step below goes by the gauge as it stood when the
    // ability was used, not as it stands when an action ends.
    const bool isFull = shown && shown->AbilityEffect == charged && isChargeReady(charged, *PlayingData::player);
    // The fixed key lets the step of the next used ability take the place of this one. It is set
    // even if the ability charges nothing, which stops the charging by the one before.
    TurnBaseManager::customEvent.EndAction.Add(chargeStep, [charged, isFull] {
        if (!isFull && charged != PassiveAbility::None && PlayingData::player) AddCharge(charged, *PlayingData::player, 1);
    });
}

}  // namespace PassiveManager
