/*
 * Finds the action and target block for a bot's turn. One Choosing object serves one decision: Run
 * tries its sources in a fixed order, and each idea leaves its result in action, block, area and
 * thought for the next one to build on or overwrite. FindBlockTakeAction is the shared step that
 * turns an action into a target, and a null block from it sends Run on to the next source. The bag
 * and the energy in BotData change along the way, so asking for a choice already spends things.
 */
#include "match/bots/BotAction.h"

#include <algorithm>

#include "engine/Random.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/bots/BotData.h"
#include "match/bots/BotSystem.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/ActionDataManager.h"
#include "match/hand/ActionStatus.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

namespace BotAction {
namespace {

// The comparison is strict: 0 percent never succeeds, and anything above 100 always does, so sums
// of percentages need no clamping.
bool Chance(double percent) { return percent > engine::RandomWhole(0, 100); }

// One choice, on its way from the first idea to the last.
class Choosing {
public:
    // The bot must stand on a block, because its pointer is dereferenced here; OnTakeAction checks
    // that first. The skill case is drawn once, so the whole decision uses the same column of the
    // odds.
    explicit Choosing(BotData& m) : mind(m), bot(m.playing), home(*m.playing.block()), choise(m.GetChoise()) {}

    Choice Run() {
        // A lesson's step comes before the round check and skips Confirm, so neither the early
        // rounds nor the bot's buffs change it.
        if (Choice fixed = Fixed(); fixed.block) {
            BotSystem::Say(bot, "action:fix");
            return fixed;
        }
        if (bot.stateData->CountOfTurnRound.Int() < 2) return {};
        block = FindBlockTakeAction();
        // Such a status on the drawn card ends the whole decision, not only this idea. Later ideas
        // overwrite status, but it is not tested here again.
        if (status == ActionItemStatus::Block || status == ActionItemStatus::Skip) return {};
        if (!block && mind.BotClass != BotClass::Dump) FromBag();
        if (!block && Chance(GameConfigData::botLogic.hackweapon[Index()])) FromHackWeapons();
        if (!block) FromAbilities();
        // Angry works on the area and action that the failed ideas left behind, so it has to run
        // after them and before FromIdleItems replaces the action.
        if (!block && !Angry() && !FromIdleItems()) return {};
        BotSystem::Say(bot, thought + action->Name());
        return Confirm();
    }

private:
    // Column of the two-entry odds lists: Perfect reads entry 1, Random and Normal share entry 0.
    std::size_t Index() const { return choise == BotData::ChoiseCase::Perfect ? 1 : 0; }

    Choice Fixed() {
        BotData::StepData* step = mind.GetCurrentStep();
        if (!step) return {};
        // Marked even when the action or block below proves unusable, so that BotData::StepNext
        // can drop the step. An empty choice then lets Run choose freely.
        step->isRuning = true;
        action = ActionData::GetActionData(step->actionID);
        BlockObj* at = BlockObj::GetBlock(step->actionBlockID);
        return action && at && !at->BlockStatusData.isRedZone ? Choice{action, at} : Choice{};
    }

    // Attacks and harmful actions are for other teams.
    auto SeesSomebodyFor(const ActionData& what) const {
        // An action is hostile if it is an attack or if it targets enemies; either one is enough.
        // The flag is captured by value, so the predicate doesn't depend on the action object
        // afterwards.
        return [this, isHostile = what.ActionType == ActionType::Atk || what.ActionTargetType == ActionTargetType::Enemy](
                   const BlockObj* block) { return IsSeenOn(*block, isHostile); };
    }
    // Dead and hidden players don't count. Teammates are left out for hostile actions only.
    bool IsSeenOn(const BlockObj& block, bool isHostile) const {
        return std::ranges::any_of(block.Characters(), [&](const CharacterObj* c) {
            const PlayingData& player = c->player();
            return !player.localdata.isDead && !player.localdata.isHide && !(isHostile && player.isTeamOf(bot));
        });
    }

    // Judges the action that is already set and draws one only when there is none. On failure it
    // returns null but leaves action as it is, which Angry and FromIdleItems make use of.
    BlockObj* FindBlockTakeAction() {
        if (!action) {
            const auto& only = BotSetting::setting().BotUseOnlyActionIDs;
            // A list of allowed actions in the settings replaces the normal draw altogether.
            action = only.empty() ? ActionDataManager::RandomAction(false) : ActionData::GetActionData(engine::AnyOf(only));
            thought = "action:base select action : ";
        }
        if (!action) return nullptr;
        status = ActionStatus::CalCastActionStatus(bot, *action);
        if (status == ActionItemStatus::Block || status == ActionItemStatus::Skip) return nullptr;
        area = BlockAreaSystem::Board()->GetBlockAreaTakeAction(bot, *action).blocks;
        if (area.empty()) return nullptr;
        // A buff for the bot itself has one possible target, so the clues in Pick are not asked.
        if (action->ActionType == ActionType::Buff && action->ActionTargetType == ActionTargetType::Onlyme)
            return home.BlockStatusData.isRedZone || IsWasted(*action, home) ? nullptr : &home;
        if (action->ActionType == ActionType::Atk && action->ActionTargetType == ActionTargetType::All) LeaveOutSelf();
        // LeaveOutSelf may have emptied the area, hence the second test. Waste is judged after
        // Spare, on the block that would really be used.
        BlockObj* pick = area.empty() ? nullptr : Spare(Pick());
        return pick && IsWasted(*action, *pick) ? nullptr : pick;
    }

    // Leaves out its own block. With its last heart, also targets whose blow or splinters may hit the bot.
    void LeaveOutSelf() {
        std::erase(area, &home);
        // With two or more hearts the bot accepts being caught in its own blow; only its own block
        // is left out.
        if (bot.stateData->Hp.RemainPoint() > 1) return;
        const std::vector<double>& splinters = action->Formula["range"].Range();
        // The size test guards the read of splinters[1] below.
        const bool isSplitting = action->Formula["splitcount"].isHave && splinters.size() > 1;
        // Plays the blow through for one target at a time, as thrown from home, adds the blocks
        // the splinters may reach, and drops the target if home is among them.
        std::erase_if(area, [&](BlockObj* at) {
            Blocks hurt = BlockAreaSystem::GetBlockTakeActionArea(*action, home, *at, ActionAreaType::ActionAreaDamage, bot);
            if (isSplitting) std::ranges::copy(BlockAreaSystem::Around(*at, -1, std::int32_t(splinters[1])), std::back_inserter(hurt));
            return BlockAreaSystem::isHaveBlock(&home, hurt);
        });
    }

    // Healing waits until a heart is lost, and removing buffs until somebody has one.
    bool IsWasted(const ActionData& what, const BlockObj& at) const {
        const auto isWearing = [](const PlayingData& player, Addition kind) {
            // A player without a buff holder counts as wearing nothing.
            const std::vector<BuffData*> worn = player.buffs() ? player.buffs()->GetBuffData() : std::vector<BuffData*>();
            return std::ranges::any_of(worn, [kind](const BuffData* b) { return b->Addition == kind && b->BuffType == BuffType::Normal; });
        };
        if (what.ActionEffect == ActionEffect::Heal) return bot.stateData->Hp.CountPoint() == 0;
        // Sanctuary looks at the bot's own buffs, whatever block is given; stealing looks at the
        // players on that block.
        if (what.ActionEffect == ActionEffect::Sanctuary) return !isWearing(bot, Addition::Negative);
        if (what.ActionEffect != ActionEffect::BuffSteal) return false;
        // True for a block with nobody on it as well, so stealing there is a waste.
        return std::ranges::none_of(at.Characters(), [&](const CharacterObj* c) { return isWearing(c->player(), Addition::Positive); });
    }

    // Where somebody was seen, was hit, or stands now.
    BlockObj* Pick() const {
        // The clues come in rising order of strength and each overwrites pick: a visible target
        // beats a recent hit, and a hit beats a recent unhiding.
        const std::int32_t now = PlayingRoom::TurnRunningNumber.Int();
        BlockObj* pick = nullptr;
        // In turn 10, an unhiding from turn 8 or later is still fresh, while a hit below must be
        // from turn 9 or later.
        if (mind.player_unhide_turn >= now - 2) {
            const Blocks hiding =
                BlockAreaSystem::Filter(Near(mind.player_unhide_blockID), [](const BlockObj& b) { return b.BlockStatusData.isHide(); });
            if (!hiding.empty()) {
                pick = engine::AnyOf(hiding);
                BotSystem::ViewAreaBot(hiding);
            }
        }
        if (mind.player_hit_turn >= now - 1)
            if (const Blocks near = Near(mind.player_hit_blockID); !near.empty()) {
                pick = engine::AnyOf(near);
                BotSystem::ViewAreaBot(near);
            }
        const auto seen = std::ranges::find_if(area, SeesSomebodyFor(*action));
        if (seen != area.end()) {
            pick = *seen;
            BotSystem::ViewAreaBot(area);
        }
        // Without a clue, a ward still goes to a random block in reach; other actions give null,
        // and Run tries its next idea.
        return !pick && action->ActionType == ActionType::Ward ? engine::AnyOf(area) : pick;
    }
    Blocks Near(std::int32_t blockID) const {
        BlockObj* middle = BlockObj::GetBlock(blockID);
        // A clue counts only if its own block is within reach, not merely one of its neighbours.
        if (!middle || !BlockAreaSystem::isHaveBlock(middle, area)) return {};
        // The cut with area keeps the result to blocks the action can legally take.
        return BlockAreaSystem::Filter_Intersection(BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(*middle, -1, 1)), area);
    }
    // Weakened bots spare the local player, when that player is down to the last heart.
    BlockObj* Spare(BlockObj* pick) const {
        const PlayingData::Ptr me = PlayingData::player;
        if (!pick || !BotSetting::setting().isNerfBot || !me || me->stateData->Hp.RemainPoint() > 1) return pick;
        // Redraws from the whole area, not from the clues, so the new block may be empty. After
        // ten tries the pick stands, which also ends the loop when the area has no other block.
        for (int tries = 0; tries < 10 && pick == me->block(); ++tries) pick = engine::AnyOf(area);
        return pick;
    }

    void FromBag() {
        // Walks over a copy, because the card that finds a target is erased from the bag. If none
        // does, action stays at the last card tried.
        for (ActionData* each : std::vector(mind.actionsInBag)) {
            action = each;
            block = FindBlockTakeAction();
            if (!block) continue;
            std::erase(mind.actionsInBag, each);
            thought = "action:use-inbag :";
            return;
        }
    }

    void FromHackWeapons() {
        const std::vector<ActionData*> allowed = PlayModeData::CurrentPlayModeData()->ActionDatas();
        // Only weapons that the current play mode offers may be used.
        const auto isAllowed = [&](std::string_view id) {
            return std::ranges::any_of(allowed, [&](const ActionData* a) { return a->ID == id; });
        };
        if (isAllowed("act_0")) TryHackWeapon("act_0");
        std::vector<std::string_view> others;
        // Repeats are weights: with all of them allowed, act_10 is drawn 4 times in 7 and each of
        // the others once in 7.
        for (const std::string_view id : {"act_10", "act_10", "act_10", "act_10", "act_11", "act_13", "act_16"})
            if (isAllowed(id)) others.push_back(id);
        if (!block && !others.empty()) TryHackWeapon(engine::AnyOf(others));
    }
    void TryHackWeapon(std::string_view id) {
        ActionData* weapon = ActionData::GetActionData(id);
        if (!weapon) return;
        const Blocks reach = BlockAreaSystem::GetBlockTakeActionArea(*weapon, home, home, ActionAreaType::ActionAreaTarget, bot);
        // Tested before action is overwritten, so a weapon with nobody in reach leaves the former
        // idea untouched.
        if (std::ranges::none_of(reach, SeesSomebodyFor(*weapon))) return;
        action = weapon;
        block = FindBlockTakeAction();
        thought = "action:use-hackweapon :";
    }

    void FromAbilities() {
        const Character::CharacterData* hero = bot.playingInfo().playingCompact.CharacterData();
        // With this buff the price neither limits the list nor is paid.
        const bool isFree = bot.buffs() && bot.buffs()->IsAffect(Affect::freeability);
        std::vector<AbilityData*> ready;
        for (AbilityData* ability : hero ? hero->AbilityDatas() : std::vector<AbilityData*>())
            if (ability->AbilityType == AbilityType::Active && ability->action() && (isFree || ability->EnergyCharge <= mind.energy))
                ready.push_back(ability);
        if (ready.empty()) return;
        // One ability is drawn and tried; if it finds no target, the other ready ones are not
        // tried.
        const AbilityData* ability = engine::AnyOf(ready);
        action = ability->action();
        block = FindBlockTakeAction();
        // Paid only once a target is found: with 5 energy, an ability that costs 3 leaves 2.
        if (block && !isFree) mind.energy -= ability->EnergyCharge;
        thought = "action:use-ability :";
    }

    // A random strike into the bushes, or something good for the bot itself.
    bool Angry() {
        const auto& logic = GameConfigData::botLogic;
        // The odds grow with the bag: with a start of 10 and 5 per card, three cards give 25
        // percent.
        if (area.empty() ||
            !Chance(logic.angry_random_atk_start[Index()] + logic.angry_random_atk_percount[Index()] * double(mind.actionsInBag.size())))
            return false;
        BotSystem::ViewAreaBot(area);
        const Blocks hiding =
            BlockAreaSystem::Filter(area, [this](const BlockObj& b) { return b.BlockStatusData.isHide() && !IsWasted(*action, b); });
        // Any hiding block in reach will do; whether somebody is in it is not asked, except where
        // IsWasted looks at the players there.
        if (!hiding.empty()) {
            block = engine::AnyOf(hiding);
            thought = "action:angry-atkrandom :";
            return true;
        }
        const auto own = std::ranges::find_if(mind.actionsInBag, [this](const ActionData* a) {
            return a->ActionType == ActionType::Buff && a->ActionTargetType == ActionTargetType::Onlyme && !IsWasted(*a, home);
        });
        if (own == mind.actionsInBag.end() || home.BlockStatusData.isRedZone) return false;
        // The card is read and erased before Keep, whose push_back may make the iterator invalid.
        ActionData* use = *own;
        mind.actionsInBag.erase(own);
        // The action that gives way to the buff goes into the bag for a later turn.
        Keep(action);
        action = use;
        block = &home;
        thought = "action:angry-use-selfbuff-inbag :";
        return true;
    }
    void Keep(ActionData* kept) {
        // Cards that don't drop from blocks are let go; null is accepted.
        if (kept && kept->isDropby(Dropby::block)) mind.actionsInBag.push_back(kept);
    }

    bool FromIdleItems() {
        const Blocks around = BlockAreaSystem::Filter_CanOpen(BlockAreaSystem::Around(home, 0, 1));
        const std::vector<ActionData*> idle = PlayModeData::CurrentPlayModeData()->IdleItems();
        // Remembered because action is overwritten below, and digging puts this card into the bag.
        ActionData* drawn = action;
        if (around.empty() || idle.empty() || IsIslandRunningOut()) {
            Rest();
        } else {
            action = engine::AnyOf(idle);
            thought = "action:use-IdleItems : ";
            // A buff goes to the bot's own block without a search. Other items search for a target
            // and otherwise take a random block nearby that can be opened.
            block = action->ActionType == ActionType::Buff ? &home : FindBlockTakeAction();
            if (!block) block = engine::AnyOf(around);
            if (action->ActionEffect == ActionEffect::Dig) {
                // No digging at a pond or from one: the bot rests, and the drawn card is not kept.
                if (block->BlockStatusData.isType(BlockType::Pond) || home.BlockStatusData.isType(BlockType::Pond)) Rest();
                else Keep(drawn);
            }
        }
        if (!action || !block || block->BlockStatusData.isRedZone) return false;
        // Confirm hands area to the buffs, so it must match the block chosen here.
        area = {block};
        if (action->ActionEffect == ActionEffect::Supplies) mind.energy += action->Value;
        return true;
    }
    // The bot stands on one of the last blocks: if nobody digs, they last until somebody has won.
    static bool IsIslandRunningOut() {
        // With 19 blocks left the bot stops digging; with 20 it still digs.
        constexpr std::size_t few = 20;
        return BlockAreaSystem::IsMinimunBreakBlock() || BlockAreaSystem::GetBlockAvalible().size() < few;
    }
    void Rest() {
        action = ActionData::GetActionIdle();
        block = &home;
        thought = "action:idle : ";
    }

    // Its buffs may redirect the choice, as any player's do.
    Choice Confirm() const {
        Core::CoreBuff::ActionDir e(&bot);
        e.action = action;
        e.areaData = action->ActionLenght;
        e.blocks = area;
        e.blockSelection = block;
        e.CallEvent(Core::Call::caster);
        // Only the block is read back from the event; the action stays as chosen.
        return {action, e.blockSelection};
    }

    BotData& mind;
    PlayingData& bot;
    BlockObj& home;
    const BotData::ChoiseCase choise;
    ActionData* action = nullptr;
    // Null until an idea succeeds, which is what Run tests between its sources.
    BlockObj* block = nullptr;
    Blocks area;
    std::string thought;  // which idea led to the choice
    ActionItemStatus status = ActionItemStatus::None;
};

}  // namespace

// Without a block under the bot there is no home to reach from, so it does nothing.
Choice OnTakeAction(BotData& mind) { return mind.playing.block() ? Choosing(mind).Run() : Choice{}; }

}  // namespace BotAction
