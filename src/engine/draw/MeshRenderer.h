// Shows a mesh at its node. Equal meshes are drawn together, so a hundred blocks cost little more than one.
//
// Materials lie over one another: a later one recolours what it names. They are shared; GetOwnMaterial() gives one that
// only this renderer uses.
#pragma once
#include "engine/Node.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"

namespace engine {

class MeshRenderer : public Behaviour {
public:
    Asset<Mesh> mesh;
    std::vector<Asset<Material>> materials;
    Color color;                      // multiplies all colours; with an alpha below 1 the mesh is translucent
    Color seat{0.94f, 0.29f, 0.24f};  // of the parts that show which player it belongs to
    Color highlight{1, 1, 1, 0};      // lies over "top" and glows on "rim"; its alpha says how much
    bool castsShadow = true;
    std::uint32_t hiddenPieces = 0;   // bits of the pieces of a figure that something covers; see MeshData

    Material* GetMaterial(std::size_t i = 0) const { return i < materials.size() ? materials[i].Get() : nullptr; }
    void SetMaterial(Material*, std::size_t i = 0);
    Material* GetOwnMaterial(std::size_t i = 0);

    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, mesh, materials, color, seat, highlight, castsShadow);

private:
    std::vector<std::unique_ptr<Material>> own;
};

}  // namespace engine
