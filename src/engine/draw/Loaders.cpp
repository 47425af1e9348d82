/*
 * Makes meshes, textures, materials and render targets from their names, with one function for
 * each type that AddDrawLoaders registers. A null result means that no asset fits the name,
 * whereas a damaged file is logged and yields a placeholder. Each success or placeholder is a new
 * object, so the shared placeholders themselves are not handed out.
 */
#include "engine/draw/Loaders.h"

#include <charconv>

#include "core/Json.h"
#include "engine/Log.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/RenderTarget.h"
#include "engine/files/Assets.h"

namespace engine {
namespace {

Mesh* LoadMesh(const std::string& name) {
    const auto bytes = ReadAsset(name + ".mesh");
    if (!bytes) return nullptr;
    try {
        return new Mesh(MeshData::Read(*bytes));
    } catch (const std::exception& e) {
        LogError("damaged model " + name + ": " + e.what());
        return new Mesh(Mesh::Missing()->data);
    }
}

Texture* LoadTexture(const std::string& name) {
    // The order decides when both files exist: the png wins, and the jpg is not tried even if the
    // png is damaged.
    for (const char* ending : {".png", ".jpg"})
        if (auto bytes = ReadAsset(name + ending)) {
            if (auto texture = Texture::FromFileSoon(name, std::move(*bytes))) return texture.release();
            LogError("damaged picture " + name);
            return Texture::Missing()->Copy().release();
        }
    return nullptr;
}

struct MaterialFile {
    std::string shader = "solid";
    core::Dict<Color> colors;
    core::Dict<float> numbers;
    FIELDS(shader, colors, numbers);
};

Material* LoadMaterial(const std::string& name) {
    // Shader names come before files, so a file called glow.json at the top is not read for
    // "glow".
    for (const char* shader : {"solid", "clear", "glow", "picture", "add", "grey"})
        if (name == shader) return new Material(name);
    const auto bytes = ReadAsset(name + ".json");
    if (!bytes) return nullptr;
    try {
        // Both the parsing and the setting of properties happen inside the try, so a file that
        // throws halfway leaves a plain material and not a half-filled one.
        MaterialFile file;
        core::FromJson(*bytes, file, {.file = name + ".json"});
        auto* material = new Material(file.shader);
        for (const auto& [property, color] : file.colors) material->SetColor(property, color);
        for (const auto& [property, number] : file.numbers) material->SetFloat(property, number);
        return material;
    } catch (const std::exception& e) {
        LogError("damaged material " + name + ": " + e.what());
        return new Material;
    }
}

RenderTarget* MakeTarget(const std::string& name) {
    int sides[2] = {};
    const char *at = name.data(), *end = at + name.size();
    for (int& side : sides) {
        // For "640x480" the first round reads 640 and stops at the x, which is stepped over, and
        // the second reads 480. With "640" alone the second round has nothing to read and fails,
        // as does a side that overflows an int or is below 1.
        const auto read = std::from_chars(at, end, side);
        if (read.ec != std::errc() || side < 1) return nullptr;
        at = read.ptr + (read.ptr != end);
    }
    return new RenderTarget(sides[0], sides[1]);
}

}  // namespace

void AddDrawLoaders() {
    AddLoader<Mesh>(LoadMesh);
    AddLoader<Texture>(LoadTexture);
    AddLoader<Material>(LoadMaterial);
    AddLoader<RenderTarget>(MakeTarget);
}

}  // namespace engine
