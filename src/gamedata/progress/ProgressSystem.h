// Converts experience to a level and the progress to the next one.
//
//     const auto level = ProgressSystem::LevelData::GetLvData(250, ProgressType::player);
//     level.Level;                   // 2
//     level.Subtract.Percent;        // 0.25 of the way to level 3
#pragma once
#include <array>
#include <vector>

#include "core/Fields.h"

namespace engine {
class Image;
class Label;
class Node;
}  // namespace engine

struct ProgressSystem {
    struct LevelData {
        ENUM_IN_CLASS(ProgressType, player, character)
        struct SubtractData {  // progress within the current level
            std::int32_t Now = 0, Max = 0, Remain = 0;
            float Percent = 0;
        };

        ProgressType progressType{};
        std::int32_t Exp_HaveTotal = 0, Exp_NeedTotal = 0;  // the total so far; the total at which the next level begins, or the top one
        std::int32_t Level = 1;
        float PercentTotal = 0;
        bool isLvUp = false;  // set by UpdateExp()
        std::vector<std::int32_t> ProgressExps;
        SubtractData Subtract;

        // The limit is the highest level minus one; -1: none.
        static LevelData GetLvData(std::int32_t exp, ProgressType, std::int32_t levellimit = -1);
        // The level after a gain. It changes no record.
        static LevelData UpdateExp(std::int32_t exp, std::int32_t incress_exp, ProgressType);

        std::int32_t NextProgressExp() const { return ProgressExps[std::min(std::size_t(Level), ProgressExps.size() - 1)]; }
        std::int32_t CurrentProgressExp() const { return ProgressExps[std::size_t(Level - 1)]; }
        std::int32_t PreProgressExp() const { return ProgressExps[std::size_t(std::max(Level - 2, 0))]; }
        bool IsMaxLevel() const { return CurrentProgressExp() == NextProgressExp(); }
    };
    using ProgressType = LevelData::ProgressType;

    static LevelData::SubtractData CalculateSubtract(const LevelData&);
    static LevelData::SubtractData CalculateSubtract(std::int32_t playerExp);

    // Fill those of a level's widgets that exist, and return the two numbers that they show.
    using Shown = std::array<std::int32_t, 2>;
    static Shown PlayerProfileLevelHandle(const LevelData&, engine::Label* lv, engine::Label* exp, engine::Image* bar, engine::Node* lvmax);
    static Shown CharacterLevelHandle(const LevelData&, engine::Label* lv, engine::Label* exp, engine::Image* bar, engine::Node* lvmax);

    static inline const std::vector<std::int32_t> dummyExp{
        0,    200,  400,  600,  800,  1000, 1200, 1400, 1700, 2100,
        2500, 2900, 3300, 3800, 4300, 4800, 5300, 5900, 6500, 7100};  // for tools that run without tables
};
