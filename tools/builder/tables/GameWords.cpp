#include "builder/tables/GameWords.h"

#include <map>

#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/heroes/ProfessionData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BlockType.h"
#include "gamedata/match/BuffData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/shop/GachaData.h"

namespace builder {
namespace {

using Words = std::map<std::string, std::vector<std::string>, std::less<>>;

template <class... E> Words Collect() {
    Words all;
    const auto add = [&all](std::string_view name, std::span<const core::Enumerator> enumerators) {
        for (const core::Enumerator& each : enumerators)
            if (each.name != "none" && each.name != "None") all[std::string(name)].emplace_back(each.name);
    };
    (add(core::TypeName<E>(), core::Enumerators<E>()), ...);
    return all;
}

}  // namespace

std::vector<std::string> WordsOfGame(std::string_view enumeration) {
    using Chance = Gacha::GachaData::ChanceData;
    static const Words all = Collect<ActionEffect, ActionType, ActionTargetType, Addition, Affect, AreaType, DefineType, Dropby, BlockType, BlockEffect, MapTerrain, SummonType, CallEffect,
                                     BuffEffect, BuffType, GActEffect, MapAcquirement, PlayModeData::WinnerPointStyleType, RampageType, AbilityType, PassiveAbility, AbilityData::CostumeOptionType,
                                     Character::Profession, Costume::CostumeType, Costume::Slot, Costume::Rarity, DurableData::DurableType, ItemBag::ItemBagType, GameResource::ResourceType,
                                     GameReward::RewardType, Gacha::GachaType, Gacha::AnimStyle, Gacha::ChestType, Gacha::RecipeType, Chance::Kind, BPType, FeatureDefine, TutorialLesson,
                                     Mission::MissionData::ChallengeType>();
    const auto found = all.find(enumeration);
    return found == all.end() ? std::vector<std::string>() : found->second;
}

}  // namespace builder
