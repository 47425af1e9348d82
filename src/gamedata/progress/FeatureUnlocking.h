// Hides its node until the signed-in player has unlocked the feature. Static functions answer the same for any feature.
//
//     if (FeatureUnlocking::isUnlockedFeature(FeatureDefine::mission)) ...
//     FeatureUnlocking::isUnlockedPlayMode("mode_team")
//
// Menu elements are only updated by RefreshFeatureUnlockingObjs(), not by themselves.
#pragma once
#include <functional>

#include "core/Above.h"
#include "engine/Behaviour.h"
#include "gamedata/progress/FeatureUnlockData.h"

namespace GameReward::Endgame {
struct EndgameRewardData;
}

class FeatureUnlocking : public engine::Behaviour {
public:
    FeatureDefine Define{};
    std::string SpecificID;

    void Wake() override;
    void RefreshState();
    static void RefreshFeatureUnlockingObjs();

    static std::int32_t LvUnlockFeature(FeatureDefine define, std::string_view specificID = {}) {
        return FeatureUnlockData::LevelUnlock(define, specificID);
    }
    static bool isUnlockedFeature(FeatureDefine, std::string_view specificID = {});
    static bool isUnlockedBlessing() { return isUnlockedFeature(FeatureDefine::blessing); }
    static bool isUnlockedMission() { return isUnlockedFeature(FeatureDefine::mission); }
    static bool isUnlockedChampions() { return isUnlockedFeature(FeatureDefine::champions); }
    static bool isUnlockedReplay() { return isUnlockedFeature(FeatureDefine::replay); }
    static bool isUnlockBattlePass() { return isUnlockedFeature(FeatureDefine::battlepass); }
    static bool isUnlockedPlayMode(std::string_view ModeID) { return isUnlockedFeature(FeatureDefine::playmode, ModeID); }
    static std::int32_t LvUnlockPlayMode(std::string_view ModeID) { return LvUnlockFeature(FeatureDefine::playmode, ModeID); }
    static bool isUnlockedArenaBackground(std::string_view background) { return isUnlockedFeature(FeatureDefine::arena, background); }

    // Matches at a level that unlocks something have rewards of their own. Takes the level before the match.
    using EndgameRewardData = GameReward::Endgame::EndgameRewardData;
    static bool isSwapReward(std::int32_t Lv);
    static void SwapEndgameReward(std::int32_t Lv, EndgameRewardData& result) { ServiceTools::SwapMatchReward(Lv, result); }
    struct ServiceTools {
        static void SwapMatchReward(std::int32_t Lv, EndgameRewardData&);
        static std::int32_t SwapResourceReward(std::int32_t Lv, std::int32_t fallback, GameResource::ResourceType);
    };

    static inline core::Above<bool(const engine::Node&)> isAwaitingLesson;  // true: its lesson comes later, and it stays hidden until then
    static inline std::vector<engine::Ref<FeatureUnlocking>> featureUnlockingObjs;  // all that have been shown at least once
    FIELDS_AFTER(engine::Behaviour, Define, SpecificID);
};
