/*
 * Registers a function for each kind of object that builds it from a name. The name is looked up
 * in a JSON list, which is read again on each call, and a missing entry gives null.
 */
#include "engine/widgets/inside/KitLoaders.h"

#include "core/Json.h"
#include "engine/files/Assets.h"
#include "engine/text/Font.h"
#include "engine/text/Glyphs.h"
#include "engine/widgets/Paint.h"
#include "engine/widgets/Sprite.h"

namespace engine {
namespace {

// One entry of a list of records by name; none when the file or the entry is missing.
template <class T> std::optional<T> FindIn(const std::string& file, const std::string& name) {
    const auto text = ReadAsset(file);
    if (!text) return {};
    core::Dict<T> all;
    core::FromJson(*text, all, {.file = file});
    const T* found = all.Find(name);
    return found ? std::optional(*found) : std::nullopt;
}

}  // namespace

void AddKitLoaders() {
    AddLoader<Paint>([](const std::string& name) -> Paint* {
        const auto colors = FindIn<PaintColors>("ui/paints.json", name);
        return colors ? new Paint(*colors) : nullptr;
    });
    AddLoader<Sprite>([](const std::string& name) -> Sprite* {
        // Without a slash, rfind gives a huge number that min turns into the length, and the check
        // below then fails. "icons/small/coin" reads the entry "coin" of ui/icons/small.json.
        const std::size_t slash = std::min(name.rfind('/'), name.size());
        const std::string atlas = "ui/" + name.substr(0, slash);
        const auto place = slash < name.size() ? FindIn<SpritePlace>(atlas + ".json", name.substr(slash + 1)) : std::nullopt;
        Texture* texture = place ? Load<Texture>(atlas) : nullptr;
        if (!texture) return nullptr;
        // With a white corner in the atlas, plain shapes can be drawn in one batch with its
        // sprites.
        if (!HasWhiteCorner(texture)) AddWhiteCorner(texture);
        return new Sprite(texture, *place);
    });
    AddLoader<Font>([](const std::string& name) -> Font* {
        const auto faces = FindIn<std::string>("ui/fonts.json", name);
        return faces ? new Font(*faces) : nullptr;
    });
}

}  // namespace engine
