/*
 * Finds the level for an amount of experience and writes it to widgets. GetLvData() copies the
 * level table into its result and derives the rest from it. UpdateExp() compares two such results,
 * and the two handlers pass different numbers to Show(): progress within the level for players,
 * totals for heroes.
 */
#include "gamedata/progress/ProgressSystem.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Node.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/progress/ProgressData.h"

namespace {

using LevelData = ProgressSystem::LevelData;
using Shown = ProgressSystem::Shown;

const std::vector<std::int32_t>& LevelsOf(ProgressSystem::ProgressType type) {
    const auto& exps = type == ProgressSystem::ProgressType::player ? PlayerProgressData::EXPs : CharacterProgressData::EXPs;
    // The result is never empty, which GetLvData() relies on when it indexes the table.
    return engine::IsPlaying() && !exps.empty() ? exps : ProgressSystem::dummyExp;
}

Shown Show(const LevelData& level, Shown numbers, float share, bool isTop, engine::Label* lv, engine::Label* exp, engine::Image* bar,
           engine::Node* lvmax) {
    if (lv) lv->text = std::to_string(level.Level);
    if (exp) exp->text = std::to_string(numbers[0]) + '/' + std::to_string(numbers[1]);
    if (bar) bar->fill = share;
    if (lvmax) lvmax->SetActive(isTop);
    return numbers;
}

}  // namespace

LevelData LevelData::GetLvData(std::int32_t exp, ProgressType type, std::int32_t levellimit) {
    LevelData data;
    data.progressType = type;
    data.ProgressExps = LevelsOf(type);
    const auto& exps = data.ProgressExps;

    std::size_t index = 0;
    // Finds the last level whose threshold is reached, so the table must ascend: with dummyExp,
    // 250 gives index 1, which is level 2, and 400 as the next total.
    for (std::size_t i = 0; i < exps.size(); ++i)
        if (exps[i] <= exp) index = i;
    if (levellimit != -1) index = std::min(index, std::size_t(levellimit));

    const bool isTop = index + 1 == exps.size();
    data.Level = std::int32_t(index) + 1;
    data.Exp_HaveTotal = exp;
    data.Exp_NeedTotal = exps[isTop ? index : index + 1];
    data.PercentTotal = isTop ? 1 : float(exp) / float(data.Exp_NeedTotal);
    // Comes last, since it reads the level, total and table set above.
    data.Subtract = CalculateSubtract(data);
    return data;
}

LevelData LevelData::UpdateExp(std::int32_t exp, std::int32_t incress_exp, ProgressType type) {
    const std::int32_t before = GetLvData(exp, type).Level;
    LevelData after = GetLvData(exp + incress_exp, type);
    // With dummyExp, 350 plus 100 goes from level 2 to 3, so this becomes true.
    after.isLvUp = after.Level > before;
    return after;
}

LevelData::SubtractData ProgressSystem::CalculateSubtract(const LevelData& level) {
    const std::int32_t next = level.NextProgressExp(), current = level.CurrentProgressExp();
    // At the top both thresholds are the same and max would be 0, so this returns a full bar
    // before the division.
    if (level.IsMaxLevel()) return {current, current, 0, 1};
    const std::int32_t max = next - current, remain = next - level.Exp_HaveTotal;
    return {max - remain, max, remain, float(max - remain) / float(max)};
}
LevelData::SubtractData ProgressSystem::CalculateSubtract(std::int32_t playerExp) {
    return LevelData::GetLvData(playerExp, ProgressType::player).Subtract;
}

Shown ProgressSystem::PlayerProfileLevelHandle(const LevelData& level, engine::Label* lv, engine::Label* exp, engine::Image* bar,
                                               engine::Node* lvmax) {
    return Show(level, {level.Subtract.Now, level.Subtract.Max}, level.Subtract.Percent, level.Level >= GameConfigData::player.max_lv, lv,
                exp, bar, lvmax);
}

Shown ProgressSystem::CharacterLevelHandle(const LevelData& level, engine::Label* lv, engine::Label* exp, engine::Image* bar,
                                           engine::Node* lvmax) {
    const bool isTop = level.Level >= GameConfigData::player.max_characterlv;
    // Experience beyond the top level isn't shown: both numbers are then the needed total. Below
    // it, 250 reads 250/400 with dummyExp, where a player's would read 50/200.
    return Show(level, {isTop ? level.Exp_NeedTotal : level.Exp_HaveTotal, level.Exp_NeedTotal}, level.PercentTotal, isTop, lv, exp, bar,
                lvmax);
}
