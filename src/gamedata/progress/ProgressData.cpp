/*
 * Reads rows of the level tables, and parses their mission rewards only when asked for.
 */
#include "gamedata/progress/ProgressData.h"

#include "engine/Log.h"
#include "gamedata/GameConfigData.h"

bool ProgressData::PushData(const GameData& row) {
    initData(row, "Lv");
    row.GetValue("Lv", Lv);
    ReadColumns(row);
    if (row.isHave("Reward")) m_Reward = RewardCell(row.GetValue("Reward"));
    return true;
}

std::optional<MissionProgressData> ProgressData::MissionReward() const {
    return RowData.isHave("MissionReward") ? GetMissionRewardData(RowData.GetValue("MissionReward")) : std::nullopt;
}

std::optional<MissionProgressData> ProgressData::GetMissionRewardData(std::string_view rawJson) {
    if (rawJson.empty()) return {};
    try {
        MissionProgressData reward;
        core::FromJson(rawJson, reward, {.anyCase = true});
        return reward;
    } catch (const std::exception&) {
        // A malformed cell is logged and counts as no reward, so the caller needn't catch the
        // parser's exception.
        engine::LogError("wrong format item reward " + std::string(rawJson));
        return {};
    }
}

std::int32_t PlayerProgressData::PlayerMaxExp() {
    // GetByLv() stops at the last row, so a max_lv beyond the table gives the last row's
    // experience; without rows, or with a max_lv below 1, the result is 0.
    const auto* last = GetByLv(GameConfigData::player.max_lv);
    return last ? last->Exp : 0;
}
std::int32_t CharacterProgressData::CharacterMaxExp() {
    const auto* last = GetByLv(GameConfigData::player.max_characterlv);
    return last ? last->Exp : 0;
}
