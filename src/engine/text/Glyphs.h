// Letters as white pictures on shared pages, painted when they are first needed, at the size of the screen's pixels.
//
// The lower left corner of every page is plain white, so that coloured shapes and letters can be drawn together.
#pragma once
#include "engine/draw/Texture.h"
#include "engine/text/FontFace.h"

namespace engine {

struct GlyphImage {
    Texture* page = nullptr;  // none: nothing to draw, like a blank
    Rect uv;
    float left = 0, bottom = 0, width = 0, height = 0;  // in pixels from the letter's origin
};

struct GlyphKey {
    const FontFace* face;
    std::uint32_t glyph;
    std::int32_t size;       // quarters of a pixel
    std::int32_t grown = 0;  // outline around the letter, in quarters of a pixel
    std::int32_t shift = 0;  // quarters of a pixel to the right
    bool isBold = false;
};
const GlyphImage& GetGlyph(const GlyphKey&);

// Where every page is white.
constexpr Vec2 whitePlace{0.001f, 0.001f};
bool HasWhiteCorner(const Texture*);
void AddWhiteCorner(const Texture*);  // an atlas that has one too

// Call it between frames: clears all pages when there are too many. Code that caches places of letters has to compare the
// number of the edition; a new one means that all letters have moved.
void TidyGlyphs();
std::uint32_t GetGlyphEdition();

}  // namespace engine
