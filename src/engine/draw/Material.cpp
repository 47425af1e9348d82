/*
 * Stores the properties of a surface by name and answers which palette colours of a mesh it
 * replaces. Setters that can change those colours also renew the palette key, a hash by which
 * materials that recolour a mesh alike can be matched. A new way to change colours or pictures
 * must renew the key too, or it would still describe the old colours.
 */
#include "engine/draw/Material.h"

#include <bit>

namespace engine {

Material::Material(std::string s) : shader(std::move(s)) {
    // Both entries exist from the start, so Has finds them in a new material.
    colors["_Color"] = {};
    pictures["_MainTex"] = {};
}

std::unique_ptr<Material> Material::Copy() const {
    auto copy = std::make_unique<Material>(shader);
    copy->name = name;
    copy->CopyProperties(*this);
    return copy;
}

void Material::CopyProperties(const Material& from) {
    colors = from.colors;
    floats = from.floats;
    pictures = from.pictures;
    // The key follows from the colours and pictures just copied, so it needs no new computation.
    paletteKey = from.paletteKey;
}

bool Material::Has(std::string_view property) const { return colors.Find(property) || floats.Find(property) || pictures.Find(property); }

Color Material::GetColor(std::string_view property) const {
    const Color* color = colors.Find(property);
    return color ? *color : Color{};
}
float Material::GetFloat(std::string_view property) const {
    const float* value = floats.Find(property);
    return value ? *value : 0;
}
Texture* Material::GetTexture(std::string_view property) const {
    const Picture* picture = pictures.Find(property);
    return picture ? picture->texture.Get() : nullptr;
}
Vec2 Material::GetOffset(std::string_view property) const {
    const Picture* picture = pictures.Find(property);
    return picture ? picture->offset : Vec2{};
}

void Material::SetColor(std::string_view property, Color color) {
    colors[property] = color;
    // The tint is no part of the key, so changing it, even in each frame, leaves the key alone.
    if (property != "_Color") UpdatePaletteKey();
}
void Material::UpdatePaletteKey() {
    paletteKey = 0;
    // Each step depends on the result so far, so the same values in another order give another
    // key. With nothing to add, the key stays 0.
    const auto add = [this](std::uint64_t v) { paletteKey = (paletteKey ^ v) * 0x9e3779b97f4a7c15 + 1; };
    for (const auto& [name, color] : colors) {
        if (name == "_Color") continue;
        add(std::hash<std::string>()(name));
        // Hashes the exact bits of each part, so even the smallest difference in a colour changes
        // the key.
        for (const float part : {color.r, color.g, color.b, color.a}) add(std::bit_cast<std::uint32_t>(part));
    }
    if (const Texture* row = GetTexture()) add(row->Id());
}

std::optional<Color> Material::FindPaletteColor(std::string_view entry, std::size_t index) const {
    // A colour set by name wins over the picture. "_Color" is left out because it tints the whole
    // surface.
    if (const Color* named = entry == "_Color" ? nullptr : colors.Find(entry)) return *named;
    Texture* row = GetTexture();
    if (!row) return {};
    // Samples the middle of a square whose side is the picture's height: at height 16, index 2
    // covers columns 32 to 47, and 5 * 16 / 2 = 40.
    const Pixel p = row->Get((2 * int(index) + 1) * row->GetHeight() / 2, 0);
    // Only a fully clear pixel keeps the mesh's own colour; a half-clear one replaces it, with
    // alpha 1.
    if (!p.a) return {};
    return Color{float(p.r) / 255, float(p.g) / 255, float(p.b) / 255, 1};
}
void Material::SetFloat(std::string_view property, float value) { floats[property] = value; }
void Material::SetTexture(std::string_view property, Texture* texture) {
    pictures[property].texture = texture;
    UpdatePaletteKey();
}
void Material::SetOffset(std::string_view property, Vec2 offset) { pictures[property].offset = offset; }

}  // namespace engine
