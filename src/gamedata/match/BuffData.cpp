/*
 * Fills a buff row and looks buffs up by effect; a disabled row is refused before its columns are
 * read or its hooks bound.
 */
#include "gamedata/match/BuffData.h"

#include <algorithm>

#include "foundation/text/CommaList.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

bool BuffData::PushData(const GameData& row) {
    initData(row, "BuffID");
    if (!isEnable) return false;
    ReadColumns(row);
    InitEvent(*this);
    return true;
}

// Affects holds plain text, so the affect is compared by its enumerator name, spelling included.
bool BuffData::IsAffect(Affect affect) const { return std::ranges::find(Affects, core::NameOf(affect)) != Affects.end(); }
engine::Texture* BuffData::BuffIcon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::BuffIcon, ID); }

BuffData* BuffData::Find(::BuffEffect effect) {
    const auto found = std::ranges::find(BuffDatas.All(), effect, &BuffData::BuffEffect);
    return found == BuffDatas.All().end() ? nullptr : *found;
}
