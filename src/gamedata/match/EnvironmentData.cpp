/*
 * Reads the row of an object on a block and picks rows by summon type. PushData refuses a disabled
 * row right after initData, so a bad flag or MapConfig matters only in enabled rows. InitEvent
 * comes last, when the columns are filled.
 */
#include "gamedata/match/EnvironmentData.h"

#include <algorithm>

#include "core/Json.h"
#include "foundation/text/CommaList.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

namespace {

// Throws for text that is no flag, naming row and column, instead of taking it for false.
bool Flag(const GameData& row, std::string_view column) {
    const auto flag = core::ReadFlag(row.GetValue(column));
    if (!flag) throw std::invalid_argument(row.GetValue("EnvironmentID") + ": " + std::string(column) + " is neither True nor False");
    return *flag;
}

}  // namespace

bool EnvironmentData::PushData(const GameData& row) {
    initData(row, "EnvironmentID");
    if (!isEnable) return false;
    ReadColumns(row);
    isOnceInBlock = Flag(row, "OnceInBlock");
    IsCanOverlap = Flag(row, "IsCanOverlap");
    isRampagePoint = Flag(row, "isRampagePoint");
    // An empty cell keeps the zeros of EnvironmentMapConfig.
    if (const std::string& config = row.GetValue("MapConfig"); !config.empty()) core::FromJson(config, MapConfig);
    if (BlockEffect.empty()) BlockEffect = {::BlockEffect::none};
    InitEvent(*this);
    return true;
}

bool EnvironmentData::isHaveBlockEffect(::BlockEffect effect) const { return std::ranges::find(BlockEffect, effect) != BlockEffect.end(); }

// Summon types outside the three cases give -1 and so go first: flagwinner comes before action,
// which has 0.
std::int32_t EnvironmentData::Queue() const {
    switch (SummonType) {
        case ::SummonType::action: return 0;
        case ::SummonType::natural: return 1;
        case ::SummonType::gameactivity: return 2;
        default: return -1;
    }
}

engine::Texture* EnvironmentData::Icon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::EnvironmentIcon, ID); }

EnvironmentData* EnvironmentData::FlagWinner() {
    // With several flag rows, the first in table order counts.
    const auto flags = EnvironmentDataType(::SummonType::flagwinner);
    return flags.empty() ? nullptr : flags.front();
}

std::vector<EnvironmentData*> EnvironmentData::EnvironmentDataType(::SummonType type) {
    std::vector<EnvironmentData*> found;
    std::ranges::copy_if(EnvironmentDatas.All(), std::back_inserter(found),
                         [type](const EnvironmentData* e) { return e->SummonType == type; });
    return found;
}
