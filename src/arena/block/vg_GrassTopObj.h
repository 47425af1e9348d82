// The tuft on a block of tall grass: it sways, leans apart when somebody touched it, and closes over who hides there.
#pragma once
#include "arena/block/vg_GrassHideObj.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/Tweens.h"

class vg_GrassTopObj : public engine::Behaviour {
public:
    engine::Ref<engine::MeshRenderer> meshFilter;
    engine::Ref<engine::TweenRotation> tweenRotate;
    std::vector<engine::Asset<engine::Mesh>> meshs;  // as it stands, and when it was touched
    std::vector<float> hights{1, 1}, rotates{0, 0}, durations{2, 3};

    void Init(const StoreArena::BlockStyle::GrassSet&, engine::Node* block);
    // True when that changed anything. A hint of the own turn takes two calls to go.
    bool OnHint(bool isHint, bool isOwnTurn);
    void OnGrassHiding(bool isShown);
    void Clear();  // nobody hides here any more
    void Removed() override { Clear(); }

    FIELDS_AFTER(engine::Behaviour, meshFilter, tweenRotate, meshs, hights, rotates, durations);

private:
    void ShowMesh(std::size_t);

    const StoreArena::BlockStyle::GrassSet* grass = nullptr;  // of the registry
    engine::Ref<engine::Node> block, grasshint;
    engine::Ref<vg_GrassHideObj> vgGrassHide;
    int CountUnHint = 0;
};
