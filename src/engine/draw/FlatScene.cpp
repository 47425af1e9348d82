/*
 * Gathers what flat drawing needs from the enabled sprites, lines and particles, and keeps the
 * list of sources that other modules add. Advance moves the particles by a step of time, while
 * Collect fills the batches of what a camera sees. Collecting for several cameras therefore does
 * not make particles run faster.
 */
#include "engine/draw/FlatScene.h"

#include "engine/Time.h"
#include "engine/draw/FlatLine.h"
#include "engine/draw/FlatSprite.h"
#include "engine/draw/Particles.h"
#include "engine/draw/RunningList.h"

namespace engine {

// Built at the first call, so a source can be added even while other globals are still being set
// up.
std::vector<FlatSource>& FlatSources() {
    static std::vector<FlatSource> sources;
    return sources;
}
void AddFlatSource(FlatSource source) { FlatSources().push_back(std::move(source)); }
const std::vector<FlatSource>& GetFlatSources() { return FlatSources(); }

void FlatScene::Advance() {
    for (Particles* particles : RunningList<Particles>::Get()) particles->Advance(particles->isRealTime ? RealStep() : GameStep());
}

template <class T> void CollectAll(const Camera& camera, std::vector<FlatItem>& items, auto fill) {
    for (T* shown : RunningList<T>::Get())
        if (camera.Sees(*shown->GetNode())) items.push_back({fill(shown), shown->sortingLayer, shown->order});
}

void FlatScene::Collect(const Camera& camera, std::vector<FlatItem>& items) {
    // The item points at the batch inside the component, which the next camera's fill overwrites:
    // use the items of one camera before collecting for another.
    const auto fill = [&](auto* shown) {
        shown->Fill(camera, shown->batch);
        return &shown->batch;
    };
    CollectAll<FlatSprite>(camera, items, fill);
    CollectAll<FlatLine>(camera, items, fill);
    CollectAll<Particles>(camera, items, fill);
}

}  // namespace engine
