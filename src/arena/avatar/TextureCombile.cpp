/*
 * Bakes the colours of a costume and a seat into a one-row palette and hands it to a callback.
 * Capture answers from captures if it knows the key; otherwise Bake waits, mixes, stores and calls
 * back. Both ways end in Des(), so each capture needs its own Instant(). The textures belong to
 * made, and captures only points to them.
 */
#include "arena/avatar/TextureCombile.h"

#include <list>

#include "arena/avatar/AvatarObj.h"
#include "engine/Scene.h"

namespace {

core::Dict<engine::Texture*> captures;
std::list<std::unique_ptr<engine::Texture>> made;

engine::Pixel PixelOf(engine::Color c) {
    // Rounds to the nearest byte: 0.5 gives 127.5 + 0.5 = 128.
    const auto part = [](float v) { return std::uint8_t(engine::Clamp01(v) * 255 + 0.5f); };
    return {part(c.r), part(c.g), part(c.b), 255};
}

// One pixel for each colour of the mesh; where a pixel is transparent, the mesh keeps its own colour.
engine::Texture* Mix(const AvatarCostume& costume, const engine::Mesh& mesh, engine::Color seat) {
    const auto& palette = mesh.data.palette;
    // Reads the middle of square cells as wide as the row is high: at height 8, colour 2 is read
    // at x = 5 * 8 / 2 = 20.
    const auto at = [](engine::Texture* row, int i) { return row ? row->Get((2 * i + 1) * row->GetHeight() / 2, 0) : engine::Pixel{}; };
    auto mixed = std::make_unique<engine::Texture>(int(palette.size()), 1);
    for (int i = 0; i < int(palette.size()); ++i) {
        // An alpha texture decides alone which colours are the seat's; isSeat counts only without
        // one.
        const bool isSeat = costume.texture_alpha ? at(costume.texture_alpha.Get(), i).a > 0 : palette[std::size_t(i)].isSeat;
        mixed->Set(i, 0, isSeat ? PixelOf(seat) : at(costume.texture_color.Get(), i));
    }
    mixed->Apply();
    return made.emplace_back(std::move(mixed)).get();
}

}  // namespace

TextureCombile* TextureCombile::Instant() { return engine::CreateNode("TextureCombile")->Add<TextureCombile>(); }
void TextureCombile::Des() { engine::Destroy(GetNode()); }

void TextureCombile::Capture(engine::Color color, const AvatarObj& avatar, CaptureCallback callback, std::int32_t seat) {
    const AvatarCostume* costume = avatar.body->avatarCostume();
    // The colour isn't part of the key: a seat asked for again gets its first palette, whatever
    // colour is passed.
    const std::string key = seat != -1 && costume ? avatar.ID + costume->CostumeID + std::to_string(seat) : "";
    if (engine::Texture* const* kept = key.empty() ? nullptr : captures.Find(key)) {
        if (callback) callback(*kept);
        return Des();
    }
    Run(Bake(color, const_cast<AvatarObj*>(&avatar), std::move(callback), seat, key));
}

engine::Routine TextureCombile::Bake(engine::Color color, engine::Ref<AvatarObj> avatar, CaptureCallback callback, std::int32_t seat,
                                     std::string key) {
    co_await engine::FrameEnd();
    const bool isDressed = avatar && avatar->body->avatarCostume();
    // Seat 0 waits 1 second, seat 3 waits 4. The avatar may be gone afterwards, so it is tested
    // again below.
    if (isDressed && seat != -1) co_await engine::Seconds(seat + 1);
    engine::Texture* palette = nullptr;
    if (const AvatarCostume* costume = avatar ? avatar->body->avatarCostume() : nullptr; costume && costume->dressed) {
        palette = Mix(*costume, *costume->dressed.Get(), color);
        // An equal request may have finished during the wait; its palette then stays the kept one.
        if (!key.empty() && !captures.Find(key)) captures[key] = palette;
    } else if (avatar) {
        palette = avatar->body->texturedefault.Get();
    }
    if (avatar && callback) callback(palette);
    Des();
}
