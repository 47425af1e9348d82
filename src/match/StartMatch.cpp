/*
 * Connects the match code to the tables, the settings and the rule engine. StartMatch registers
 * the behaviour kinds, lets four Start functions add their rules, and then fills in hooks on types
 * such as ActionData, BuffData and GameSetting, which can then call match code through them. The
 * two helpers before it serve CoreListeners: given a player or a block and a phase, they list the
 * rules that apply there.
 */
#include "match/StartMatch.h"

#include "engine/Behaviour.h"
#include "engine/Template.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/activity/GameActivityManager.h"
#include "match/activity/StartActivities.h"
#include "match/board/BlockGenaration.h"
#include "match/board/BlockManager.h"
#include "match/board/BlockSetting.h"
#include "match/board/DirectionDiv.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/bots/BotSetting.h"
#include "match/buffs/BuffManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/buffs/kinds/StartBuffs.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/effects/core/CoreTrigger.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"

namespace {

// The calculate phase reads GetBuffData, any other phase GetBuffLocalData. A player without buffs
// yields an empty list.
std::vector<RuleData*> BuffsOf(const PlayingData& player, Core::Call phase) {
    if (!player.buffs()) return {};
    const std::vector<BuffData*> buffs =
        phase == Core::Call::calculate ? player.buffs()->GetBuffData() : player.buffs()->GetBuffLocalData();
    // A vector of BuffData pointers does not convert to a vector of RuleData pointers, so the list
    // is rebuilt element by element.
    return {buffs.begin(), buffs.end()};
}

std::vector<RuleData*> EnvironmentsOf(const BlockObj& block, Core::Call phase) {
    std::vector<RuleData*> rules;
    if (phase == Core::Call::calculate) {
        const auto& listed = block.EnvironmentInBlock.GetEnvironmentData();
        rules.assign(listed.begin(), listed.end());
    } else {
        for (EnvironmentObj* object : block.EnvironmentInBlock.EnvironmentObjs()) rules.push_back(&object->ev);
    }
    return rules;
}

}  // namespace

void StartMatch() {
    engine::AddBehaviourKinds<ArenaManager, TurnBaseManager, BlockManager, BlockGenaration, PlayerDisplayObj, BlockSetting, BotSetting,
                              DirectionDiv>();
    StartActions();
    StartBuffs();
    StartEnvironments();
    StartActivities();
    // The launcher looks up what StartActivities registered above; a row whose effect has no
    // binder at that moment stays without hooks.
    GameActivityData::InitLauncher = GameActivityManager::InitLauncher;
    ActionData::InitLauncher = ActionDataManager::InitLauncher;
    BuffData::InitLauncher = BuffManager::InitLauncher;
    EnvironmentData::InitLauncher = EnvironmentManager::InitLauncher;
    CoreListeners::Get().buffs = BuffsOf;
    CoreListeners::Get().environments = EnvironmentsOf;
    PlayModeData::defaultMap = [] { return BlockSetting::setting().MapDefault(); };
    PlayModeData::modeOfRoom = [] {
        return PlayingRoom::Info::GameMode.IsHave() ? std::optional(PlayingRoom::Info::GameMode.Text()) : std::nullopt;
    };
    // A seat without a player counts as its own team: an empty seat 3 gives 3.
    GameSetting::teamOfSeat = [](std::int32_t seat) { return PlayingData::OfSeat(seat) ? PlayingData::OfSeat(seat)->userTeam() : seat; };
    GameSetting::setBotCount = [](std::int32_t count) { BotSetting::setting().BotCount = count; };
}
