// The tuft on a block of tall grass: it sways, parts when a hero touches it, and closes over a hero who hides there.
#pragma once
#include "arena/block/vg_GrassHideObj.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/Tweens.h"

class vg_GrassTopObj : public engine::Behaviour {
public:
    engine::Ref<engine::MeshRenderer> meshFilter;
    engine::Ref<engine::TweenRotation> tweenRotate;
    std::vector<engine::Asset<engine::Mesh>> meshs;  // untouched, and after a touch
    std::vector<float> hights{1, 1}, rotates{0, 0}, durations{2, 3};

    void Init(const StoreArena::BlockStyle::GrassSet&, engine::Node* block);
    // Returns whether it replaced or removed a hint. A hint from the player's own turn takes two calls to disappear.
    bool OnHint(bool isHint, bool isOwnTurn);
    void OnGrassHiding(bool isShown);
    void Clear();  // no hero hides here any more
    void Removed() override { Clear(); }

    FIELDS_AFTER(engine::Behaviour, meshFilter, tweenRotate, meshs, hights, rotates, durations);

private:
    void ShowMesh(std::size_t);

    const StoreArena::BlockStyle::GrassSet* grass = nullptr;  // of the registry
    engine::Ref<engine::Node> block, grasshint;
    engine::Ref<vg_GrassHideObj> vgGrassHide;
    int CountUnHint = 0;
};
