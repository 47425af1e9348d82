#include "engine/widgets/KitLoaders.h"

#include "core/Json.h"
#include "engine/files/Assets.h"
#include "engine/text/Font.h"
#include "engine/widgets/Paint.h"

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
    AddLoader<Font>([](const std::string& name) -> Font* {
        const auto faces = FindIn<std::string>("ui/fonts.json", name);
        return faces ? new Font(*faces) : nullptr;
    });
}

}  // namespace engine
