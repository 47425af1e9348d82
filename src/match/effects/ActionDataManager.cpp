/*
 * Maps an action's effect to the function that fills in its hooks, keeps the table from which
 * random actions are drawn, and supplies the parts that such hooks are made of. Binders have to be
 * added before InitLauncher and Init run: an effect without one gets the waiting default and is
 * left out of the filtered table. Hooks on the calculate side write hits, buffs and block IDs into
 * the event's formula, and hooks on the caster side read them back to show them. Many helpers take
 * the formula by value and still add to it, so they rely on its copies sharing their entries.
 */
#include "match/effects/ActionDataManager.h"

#include <algorithm>
#include <map>

#include "engine/Log.h"
#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/bots/BotData.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace ActionDataManager {
namespace {

// The map is a local static so that it exists at the first call, whichever file makes that call.
std::map<ActionEffect, Binder>& Binders() {
    static std::map<ActionEffect, Binder> binders;
    return binders;
}

// Pointers to rows that are owned elsewhere. Init refills the table and the match reset empties
// it.
std::vector<ActionData*> m_actions;
// Initialising this constant is what registers the reset, so that no pointers are carried from one
// match into the next.
const bool isReset = MatchReset::Add([] { m_actions.clear(); });

// The default for effects without a binder. It holds the action for a quarter of a second, and on
// the acting player's own client it brings 1 energy.
void empty(ActionData& action) {
    action.caster.Action.OnCreating = [](Core::CoreAction::Creating& e) {
        if (e.playing->isSelf()) MatchView::Get().console->Keep("energy", 1, e.begin, [] {});
        After(0.25f, e.Hold());
    };
}

}  // namespace

// A second binder for the same effect replaces the first.
void AddBinder(ActionEffect effect, Binder binder) { Binders()[effect] = binder; }
// Binders store hooks in the action that point back to this same object, so the row has to stay
// where it is for as long as its hooks can be called.
void InitLauncher(ActionData& action) {
    const auto found = Binders().find(action.ActionEffect);
    (found == Binders().end() ? empty : found->second)(action);
}
bool HasRules(ActionEffect effect) { return Binders().contains(effect); }

// Takes the mode's actions that blocks drop, that are not idle and that have a binder. A test
// action from the settings then replaces the whole table.
void Init() {
    const PlayModeData& mode = *PlayModeData::CurrentPlayModeData();
    m_actions.clear();
    for (ActionData* action : mode.ActionDatas())
        if (action->isDropby(Dropby::block) && !action->isIdle() && HasRules(action->ActionEffect)) m_actions.push_back(action);
    const auto& test = GameSetting::setting().Override;
    if (!test.isFixAction || test.FixActionTest.empty()) return;
    m_actions.clear();
    // The test action skips the filter above. If its ID is unknown the table stays empty, and
    // RandomAction returns null.
    if (ActionData* only = ActionData::GetActionData(test.FixActionTest)) m_actions.push_back(only);
    else engine::LogWarning("Null ActionTest!! ==>" + test.FixActionTest);
}

ActionData* RandomAction(bool isEqual) {
    if (m_actions.empty()) return nullptr;
    if (isEqual) return engine::AnyOf(m_actions);
    // The weights are in the order of m_actions, so the chosen index can be used on the table
    // directly.
    std::vector<double> weights;
    for (const ActionData* action : m_actions) weights.push_back(action->Percent);
    return m_actions[CakeRandom::ChooseRandomIndex(weights)];
}

// The hook keeps a pointer to the action, since it runs long after this function has returned.
void HitForDamage(ActionData& action) {
    action.calculate.Action.OnHit = [row = &action](Core::CoreAction::Hit& e) { AddHit(*row, e); };
}
// The check comes before the hit is added, and the result lets a hook tie further effects, such as
// a stun, to a hit that really counted.
bool AddHit(ActionData& action, Core::CoreAction::Hit& e) {
    if (!EventService::isCanAction(e.sender, *e.hit, &action)) return false;
    e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, action));
    return true;
}

void ShowAtTarget(ActionData& action) {
    action.caster.Action.OnCreating = [row = &action](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, e.Hold());
    };
}
// Only the drawing depends on isShowEffect. The hold is passed along either way.
void ShowHelp(ActionData& action, float waiting) {
    action.caster.Action.OnCreating = [row = &action, waiting](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction(
            {.model = row->Model, .under = e.target, .waiting = waiting, .isSeen = e.playing->isShowEffect()}, e.Hold());
    };
}
void ShowShot(ActionData& action) {
    action.caster.Action.OnCreating = [row = &action](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .shootTo = e.target}, e.Hold());
    };
}

// Adds no damage. The buff is looked up at each hit, so a wrong ID is logged then and nothing is
// given.
void HitForBuff(ActionData& action) {
    action.calculate.Action.OnHit = [row = &action](Core::CoreAction::Hit& e) {
        if (EventService::isCanAction(e.sender, *e.hit, row)) GiveBuff(e.formula, e.sender, *e.hit, BuffOf(*row));
    };
}

// The wait is tied to the arena's node. Without an arena the callback is dropped without being
// called.
void After(float seconds, std::function<void()> then) {
    if (ArenaManager::Instant) Service::Timmer::Wait(seconds, ArenaManager::Instant->GetNode(), std::move(then));
}

// Needs both the passive and a fire action. The passive's value becomes the chance with its
// fraction cut off, so 30.7 counts as 30.
std::optional<SplitSpwan> CalSplitAddOnFirewall(const ActionData& action, const PlayingData& player) {
    if (!PassiveManager::isHave(PassiveAbility::FireSplit, player) || !action.isDefine(DefineType::fire)) return {};
    return SplitSpwan{std::int32_t(PassiveManager::Calculate(PassiveAbility::FireSplit, 0, player)), EnvironmentData::Firewall()};
}

// Reads count and distances from the action's formula. Without a splitcount, or with fewer than
// two numbers in range, nothing bursts.
void CalSplitRandomAround(ActionData& action, PlayingData& player, BlockObj& target, Service::Formula event,
                          const std::optional<SplitSpwan>& leave) {
    const std::vector<double>& range = action.Formula["range"].Range();
    if (!action.Formula["splitcount"].isHave || range.size() < 2) return;
    CalSplitRandomAround(action, player, target, action.Formula["splitcount"].Value, std::int32_t(range[0]), std::int32_t(range[1]), event,
                         leave);
}

void CalSplitRandomAround(ActionData& action, PlayingData& player, BlockObj& target, double count, std::int32_t min, std::int32_t max,
                          Service::Formula event, const std::optional<SplitSpwan>& leave) {
    // Blocks are filtered before the draw, so that excluded ones do not use up any of the count.
    Blocks around = BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(target, min, max));
    BlockAreaSystem::Shuffle(around);
    // Shuffling and then cutting the list picks different blocks. A count of 2.9 gives 2, a
    // negative one gives 0, and 5 with only 3 blocks around gives 3.
    around.resize(std::min(around.size(), std::size_t(std::max(count, 0.))));
    for (BlockObj* block : around) {
        event.AddFormulas(EventService::CreateEvent::Hit(&player, Blocks{block}, action));
        // ShowSplit finds the blocks by this tag, so both must use the action's ID.
        event.AddFormula(EventKey::blockIDs, block->ID).SetTag(action.ID);
        // What it leaves is sent as a result of the event: the landing only shows it.
        if (leave && leave->evData && leave->chance > engine::RandomWhole(0, 100))
            event.AddFormula(EventService::CreateEvent::EnvironmentsAdd(&player, *leave->evData, *block));
    }
    // Records how many blocks were really picked, which may be fewer than the count asked for.
    event.AddFormula(EventKey::Environment::Trap::splitcount, std::int32_t(around.size()));
    CalHitOtherTargetBlocks(around, action, player, event);
}

void ShowSplit(const ActionData& action, BlockObj& target, const Service::Formula& event) {
    const std::string model = action.Formula["splitmodel"].isHave ? action.Formula["splitmodel"].Text : "bomb-split";
    bool isMute = false;  // one sound is enough
    // Only IDs tagged with the action are read. CalHitOtherTargetBlocks adds the same blocks under
    // another tag, and those must not be shot at again.
    for (const auto& entry : event.GetFormulas(EventKey::blockIDs, action.ID))
        if (BlockObj* to = BlockObj::GetBlock(entry->ValueInt()))
            MatchView::Get().stage->Shoot(model, target, *to, {}, std::exchange(isMute, true));
}

// Each block gets a Hit context of its own, but all of them write into the one event.
void CalHitOtherTargetBlocks(const Blocks& blocks, ActionData& action, PlayingData& player, Service::Formula event) {
    for (BlockObj* block : blocks) {
        Core::CoreEnvironment::Hit e(block);
        e.playing = &player;
        e.action = &action;
        e.formula = event;
        e.CallEvent(Core::Call::calculate);
        // This tag is the one that BlockHits looks for.
        event.AddFormula(EventKey::blockIDs, block->ID).SetTag(EventKey::Header::hit);
    }
}

BuffData* BuffOf(const ActionData& action, std::string_view key) {
    BuffData* buff = BuffData::GetBuffDataData(action.Formula[key].Text);
    if (!buff) engine::LogWarning(action.ID + ": no buff " + action.Formula[key].Text);
    return buff;
}
// Unlike the lookup by key, this one logs nothing when the buff is not found.
BuffData* BuffOf(PassiveAbility passive) {
    const AbilityData* ability = AbilityData::GetAbilityDataByEffect(passive);
    return ability ? BuffData::GetBuffDataData(ability->Formula()["buffID"].Text) : nullptr;
}
void GiveBuff(Service::Formula event, PlayingData* from, PlayingData& to, const BuffData* buff) {
    if (buff) event.AddFormula(EventService::CreateEvent::AddBuff(from, to, *buff));
}

std::int32_t EnergyOf(const PlayingData& player) {
    return player.isBot() ? player.localdata.botData->energy : player.stateData->EnergyCharge.Int();
}
// A bot's energy stops at 0: taking 5 from 3 leaves 0. For a player who is neither the local one
// nor a bot, nothing happens.
void TakeEnergy(const PlayingData& player, std::int32_t amount) {
    if (player.isSelf()) MatchView::Get().console->LoseEnergy(amount);
    if (player.isBot()) player.localdata.botData->energy = std::max(player.localdata.botData->energy - amount, 0);
}

// The IDs go into a formula of their own under the name, so one event can carry several sets of
// blocks without mixing them.
void NameBlocks(Service::Formula event, std::string_view name, const Blocks& blocks) {
    Service::Formula named;
    for (const BlockObj* block : blocks) named.AddFormula(EventKey::blockID, block->ID);
    event.AddFormula(name, named);
}
void HitBlocks(ActionData& action, PlayingData& player, const Blocks& blocks, std::string_view name, Service::Formula event) {
    event.AddFormulas(EventService::CreateEvent::Hit(&player, blocks, action));
    NameBlocks(event, name, blocks);
}
// Reads back what NameBlocks wrote. IDs that no longer lead to a block are skipped, so the result
// can be shorter than the list sent.
Blocks BlocksOf(const Service::FormulaData& named) {
    Blocks blocks;
    for (const auto& entry : named.SubFormula().GetFormulas(EventKey::blockID))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) blocks.push_back(block);
    return blocks;
}

Blocks BlockHits(const Service::Formula& event) {
    Blocks hit;
    for (const auto& entry : event.GetFormulas(EventKey::blockIDs, EventKey::Header::hit))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) hit.push_back(block);
    return hit;
}

}  // namespace ActionDataManager
