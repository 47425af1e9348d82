/*
 * Keeps grey copies of pictures in one list, which owns them: ToGray returns a known copy or
 * makes, names and stores a new one, and after Clear no pointer returned earlier may be used.
 */
#include "arena/avatar/TextureGray.h"

#include <algorithm>

#include "foundation/scene/ImageTools.h"

namespace {

std::vector<Service::Image::Picture> Textures;

}  // namespace

engine::Texture* TextureGray::Find(std::string_view name) {
    const auto found = std::ranges::find_if(Textures, [&](const auto& t) { return t->name == name; });
    return found == Textures.end() ? nullptr : found->get();
}

engine::Texture* TextureGray::ToGray(engine::Texture& picture) {
    // The name alone identifies a picture: two pictures of the same name share one copy.
    if (engine::Texture* known = Find(picture.name)) return known;
    Textures.push_back(Service::Image::ToGray(picture));
    Textures.back()->name = picture.name;
    return Textures.back().get();
}

void TextureGray::Clear() { Textures.clear(); }
