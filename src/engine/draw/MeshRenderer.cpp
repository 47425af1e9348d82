/*
 * Fills the material slots a mesh is drawn with, makes private copies on request, and lists the
 * renderer in RunningList from Enabled() to Disabled().
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/draw/RunningList.h"

namespace engine {

void MeshRenderer::SetMaterial(Material* material, std::size_t i) {
    if (i >= materials.size()) materials.resize(i + 1);
    materials[i] = material;
}

Material* MeshRenderer::GetOwnMaterial(std::size_t i) {
    Material* shared = GetMaterial(i);
    // A slot that already holds one of our copies keeps it, so repeated calls copy once.
    for (const auto& material : own)
        if (material.get() == shared) return shared;
    own.push_back(shared ? shared->Copy() : std::make_unique<Material>());
    SetMaterial(own.back().get(), i);
    return own.back().get();
}

void MeshRenderer::Enabled() { RunningList<MeshRenderer>::Add(this); }
void MeshRenderer::Disabled() { RunningList<MeshRenderer>::Remove(this); }

}  // namespace engine
