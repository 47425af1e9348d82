/*
 * Chooses the looks of blocks, terrains and environment objects from the authored lists and the
 * table rows. Block styles need an exact match, while terrains and their display styles fall back
 * to the first entry.
 */
#include "gamedata/store/StoreArena.h"

#include <algorithm>

#include "engine/Random.h"
#include "foundation/text/CommaList.h"

namespace {

// The first match, else the first entry; none if the list is empty.
template <class T, class Wanted> const T* FindOrFirst(const std::vector<T>& list, const Wanted& isWanted) {
    const auto found = std::ranges::find_if(list, isWanted);
    return found != list.end() ? &*found : list.empty() ? nullptr : &list.front();
}

}  // namespace

engine::Texture* StoreArena::BlockStyle::GetImg() const {
    return engine::AnyOf(imgs).Get();
}

const StoreArena::BlockStyle* StoreArena::FindBlockStyles(const GameDataTools& block) const {
    const auto found = std::ranges::find(BlockStyles, block.ID, &BlockStyle::blockID);
    return found == BlockStyles.end() ? nullptr : &*found;
}

const StoreArena::VisualDisplayStyle* StoreArena::FindVisualBlockData(MapTerrain terrain,
                                                                      VisualDisplayStyle::VisualBlockDisplayStyleType type) const {
    const TerrainData* ground = FindOrFirst(TerrainDatas, [&](const TerrainData& t) { return t.MapTerrain == terrain; });
    // Both searches fall back separately: a known terrain without a Water style gives its own
    // first style, not that of another terrain. Null means that there are no terrains or that the
    // chosen one has no styles.
    return ground ? FindOrFirst(ground->VisualDisplayStyles, [&](const VisualDisplayStyle& s) { return s.Type == type; }) : nullptr;
}

engine::Template* StoreArena::GetEnvironment(const GameDataTools& environment) {
    return GetEnvironment(environment, engine::RandomReal(0, 1));
}
engine::Template* StoreArena::GetEnvironment(const GameDataTools& environment, float chance) {
    const std::vector<std::string> models = Service::String::CommarStringToList(environment.RowData.GetValue("Models"));
    if (models.empty()) return nullptr;
    // With 3 models, a chance of 0.5 gives 1.5 and so index 1. A chance of exactly 1 gives 3,
    // which the minimum brings back to 2, the last index.
    const std::string& model = models[std::min(std::size_t(chance * float(models.size())), models.size() - 1)];
    return stock.Find(environment.RowData.GetValue("SummonType") + '/' + model, environment.ID);
}
