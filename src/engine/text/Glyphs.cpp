/*
 * Paints letters with FreeType and keeps them as white pictures on shared texture pages. GetGlyph
 * packs its key into a number and looks it up; on a miss, Paint makes a bitmap and Place copies it
 * to the last page. When Place finds more pages than the limit it sets a flag, and the next
 * TidyGlyphs drops pictures and pages together and raises the edition. References and page
 * pointers from GetGlyph last until then.
 */
#include "engine/text/Glyphs.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

constexpr int pageSize = 1024, white = 4, gap = 2;
constexpr int soon = 300;  // calls of TidyGlyphs

// Letters are placed on a page in rows as high as the highest letter, with two clear pixels between them: one is drawn with
// the letter, the other is for the smoothing filter.
struct Page {
    // Held by pointer, so that the addresses in GlyphImage stay valid when the vector of pages
    // grows.
    std::unique_ptr<Texture> texture;
    int x = white + gap, y = 1, rowHeight = white + gap;

    // Rows fill from the left. On a new page a letter of 20 by 30 goes to 6, 1; the next one
    // starts at x 28, and the next row at y 33.
    bool Reserve(int width, int height, int& atX, int& atY) {
        if (x + width + 1 > pageSize) {
            x = 1;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + height + 1 > pageSize || width + 1 > pageSize) return false;
        atX = x;
        atY = y;
        x += width + gap;
        rowHeight = std::max(rowHeight, height + gap);
        return true;
    }
};

struct Store {
    std::vector<Page> pages;
    std::unordered_map<std::uint64_t, GlyphImage> images;
    std::vector<std::uint32_t> withCorner;  // numbers of textures
    std::uint32_t edition = 1;
    int mostPages = 12, sinceTidy = soon;
    bool isFull = false;
};
Store& GetStore() {
    static auto* store = new Store;
    return *store;
}

Page& AddPage() {
    auto& pages = GetStore().pages;
    pages.push_back({std::make_unique<Texture>(pageSize, pageSize, Pixel{255, 255, 255, 0})});
    Texture& t = *pages.back().texture;
    t.isShrunk = false;  // letters are painted again for another size
    for (int y = 0; y < white; ++y)
        for (int x = 0; x < white; ++x) t.Set(x, y, {255, 255, 255, 255});
    t.Apply();
    AddWhiteCorner(&t);
    return pages.back();
}

std::uint64_t Pack(const GlyphKey& k) {
    // From the lowest bit: 16 for the glyph, 13 for the size, 10 for the outline, 2 for the shift,
    // 1 for bold, then the face. Sizes have to stay below 8192, or two keys share a number.
    return std::uint64_t(k.glyph & 0xFFFF) | std::uint64_t(k.size & 0x1FFF) << 16 | std::uint64_t(k.grown & 0x3FF) << 29 |
           std::uint64_t(k.shift & 3) << 39 | std::uint64_t(k.isBold) << 41 | std::uint64_t(k.face->GetNumber()) << 42;
}

// The filled outline, grown when asked for; none for blanks and damaged letters.
FT_BitmapGlyph Paint(const GlyphKey& k) {
    FT_Face face = k.face->GetOutlines();
    // FreeType counts in 1/64 pixel here, so quarters are multiplied by 16: size 128 is 32 pixels,
    // or 2048.
    if (FT_Set_Char_Size(face, 0, k.size * 16, 72, 72) || FT_Load_Glyph(face, k.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return nullptr;
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return nullptr;
    // This has to come before FT_Get_Glyph, which copies the outline.
    if (k.isBold) FT_Outline_EmboldenXY(&face->glyph->outline, k.size * 16 / 28, k.size * 16 / 56);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph)) return nullptr;
    if (k.grown > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(face->glyph->library, &stroker);
        FT_Stroker_Set(stroker, k.grown * 16, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    FT_Vector origin{k.shift * 16, 0};
    // On success the outline is freed and glyph becomes the bitmap; on failure it is still ours to
    // free.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true)) {
        FT_Done_Glyph(glyph);
        return nullptr;
    }
    return reinterpret_cast<FT_BitmapGlyph>(glyph);
}

GlyphImage Place(FT_BitmapGlyph glyph) {
    const FT_Bitmap& bitmap = glyph->bitmap;
    const int width = int(bitmap.width), height = int(bitmap.rows);
    if (!width || !height || width >= pageSize || height >= pageSize) return {};
    Store& store = GetStore();
    if (store.pages.empty()) AddPage();
    int x = 0, y = 0;
    if (!store.pages.back().Reserve(width, height, x, y)) AddPage().Reserve(width, height, x, y);
    store.isFull = int(store.pages.size()) > store.mostPages;
    Texture& page = *store.pages.back().texture;
    for (int row = 0; row < height; ++row) {
        const unsigned char* from = bitmap.buffer + row * bitmap.pitch;
        for (int i = 0; i < width; ++i) page.Set(x + i, y + height - 1 - row, {255, 255, 255, from[i]});
    }
    page.Apply(y, height);
    // One clear pixel around it is drawn too: it keeps the edges of turned letters smooth.
    constexpr float s = 1.f / pageSize;
    return {&page,
            {float(x - 1) * s, float(y - 1) * s, float(width + 2) * s, float(height + 2) * s},
            float(glyph->left - 1),
            float(glyph->top - height - 1),
            float(width + 2),
            float(height + 2)};
}

}  // namespace

const GlyphImage& GetGlyph(const GlyphKey& key) {
    // Blanks and failures keep the empty picture made here, so they are not painted again before
    // the next clearing.
    auto [at, isNew] = GetStore().images.try_emplace(Pack(key));
    if (isNew) {
        if (FT_BitmapGlyph glyph = Paint(key)) {
            at->second = Place(glyph);
            FT_Done_Glyph(reinterpret_cast<FT_Glyph>(glyph));
        }
    }
    return at->second;
}

bool HasWhiteCorner(const Texture* t) {
    return t && std::find(GetStore().withCorner.begin(), GetStore().withCorner.end(), t->Id()) != GetStore().withCorner.end();
}
void AddWhiteCorner(const Texture* t) { GetStore().withCorner.push_back(t->Id()); }

void TidyGlyphs() {
    Store& store = GetStore();
    ++store.sinceTidy;
    if (!std::exchange(store.isFull, false)) return;
    // A clearing less than 300 calls after the last one doubles the limit, say from 12 to 24
    // pages. The count starts at 300, so the first clearing leaves the limit alone.
    if (std::exchange(store.sinceTidy, 0) < soon) store.mostPages *= 2;  // one screen needs more than that
    store.images.clear();
    store.pages.clear();
    ++store.edition;
}
std::uint32_t GetGlyphEdition() { return GetStore().edition; }

}  // namespace engine
