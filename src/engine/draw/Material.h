// How a surface is drawn: a shader, and its properties by name.
//
//     material->SetColor("_Color", red);        // tints the whole surface
//     material->SetColor("top", sand);          // recolours the palette entry "top" of a mesh
//     material->SetOffset("_MainTex", {0.5f, 0});
//     material->SetFloat("glow", 0.5f);          // a mesh shines by itself, as a share
//
// A terrain or a cheap costume is only another material for the same mesh. Meshes have no texture coordinates: for them, a
// picture is a row of square colours that replace those of the mesh's palette, from left to right; where it is clear or ends,
// the mesh keeps its own.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/Texture.h"

namespace engine {

class Material : public Resource {
public:
    // "solid": lit meshes. "clear": the same, seen through by the alpha of _Color. "glow": unlit light walls.
    // "picture": flat pictures. "add": light, over all that lies there. "grey": without their colours.
    explicit Material(std::string shader = "solid");
    std::unique_ptr<Material> Copy() const;
    void CopyProperties(const Material& from);  // the shader stays

    bool Has(std::string_view property) const;
    Color GetColor(std::string_view property = "_Color") const;  // white when it has none
    float GetFloat(std::string_view property) const;             // 0 when it has none
    Texture* GetTexture(std::string_view property = "_MainTex") const;
    Vec2 GetOffset(std::string_view property = "_MainTex") const;
    void SetColor(std::string_view property, Color);
    void SetColor(Color c) { SetColor("_Color", c); }
    void SetFloat(std::string_view property, float);
    void SetTexture(std::string_view property, Texture*);
    void SetTexture(Texture* t) { SetTexture("_MainTex", t); }
    void SetOffset(std::string_view property, Vec2);

    // The colour of a palette entry by name or picture; none when the material leaves it as it is.
    std::optional<Color> FindPaletteColor(std::string_view entry, std::size_t index) const;
    // Equal for materials that recolour a mesh alike; 0 for those that only tint it.
    std::uint64_t GetPaletteKey() const { return paletteKey; }

    std::string shader;

private:
    void UpdatePaletteKey();

    struct Picture {
        Ref<Texture> texture;
        Vec2 offset;
    };
    core::Dict<Color> colors;
    core::Dict<float> floats;
    core::Dict<Picture> pictures;
    std::uint64_t paletteKey = 0;
};

}  // namespace engine
