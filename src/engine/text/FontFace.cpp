/*
 * Finds installed font files by name and opens a face of them twice, with FreeType for outlines
 * and with HarfBuzz for widths and letter lookup. Find is the way in: it opens each pair of name
 * and index once and keeps the result for the rest of the run, so its pointers stay valid.
 * Measures are divided by the font's units, which makes them fit letters of size 1.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ot.h>

#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/Log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

FT_Library GetLibrary() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// All font files of this machine by name. A folder "fonts" beside the game comes first.
const std::map<std::string, std::string, std::less<>>& GetFontFiles() {
    // Built at the first search; fonts installed later aren't seen until the next run.
    static const auto files = [] {
        std::map<std::string, std::string, std::less<>> found;
        const char* home = std::getenv("HOME");
        for (const std::string& folder : {std::string("fonts"), std::string(home ? home : "") + "/.local/share/fonts",
                                          std::string("/usr/local/share/fonts"), std::string("/usr/share/fonts")}) {
            std::error_code error;
            // A missing folder sets error at once, and the loop is skipped without an exception.
            for (fs::recursive_directory_iterator it(folder, fs::directory_options::skip_permission_denied, error), end;
                 !error && it != end; it.increment(error)) {
                const std::string ending = it->path().extension();
                // emplace keeps an existing entry, so for equal names the earlier folder wins.
                if (ending == ".ttf" || ending == ".otf" || ending == ".ttc") found.emplace(it->path().stem(), it->path());
            }
        }
        return found;
    }();
    return files;
}

}  // namespace

FontFace* FontFace::Find(std::string_view file, int index) {
    static auto* faces = new std::map<std::pair<std::string, int>, std::unique_ptr<FontFace>>;  // never closed
    auto& face = (*faces)[{std::string(file), index}];
    // A face that failed to open stays in the map without outlines, so the search and the warning
    // aren't repeated.
    if (face) return face->outlines ? face.get() : nullptr;
    face = std::make_unique<FontFace>();
    // The new entry is already counted, so numbers start at 1 and differ for each face.
    face->number = int(faces->size());
    const auto path = GetFontFiles().find(file);
    if (path == GetFontFiles().end() || FT_New_Face(GetLibrary(), path->second.c_str(), index, &face->outlines)) {
        LogWarning("the font " + std::string(file) + " is not installed");
        face->outlines = nullptr;
        return nullptr;
    }
    hb_blob_t* blob = hb_blob_create_from_file(path->second.c_str());
    hb_face_t* shape = hb_face_create(blob, unsigned(index));
    face->shaper = hb_font_create(shape);
    hb_ot_font_set_funcs(face->shaper);
    // The shaper holds its own reference to the face, and the face to the blob; only the
    // references made here are given up.
    hb_face_destroy(shape);
    hb_blob_destroy(blob);

    face->units = float(face->outlines->units_per_EM);
    face->ascent = float(face->outlines->ascender) / face->units;
    // FreeType counts down from the baseline as negative: -250 of 1000 units becomes 0.25.
    face->descent = float(-face->outlines->descender) / face->units;
    const auto* os2 = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face->outlines, FT_SFNT_OS2));
    // The table has a capital height from version 2 on; otherwise the default of 0.7 stays.
    if (os2 && os2->version >= 2 && os2->sCapHeight > 0) face->capHeight = float(os2->sCapHeight) / face->units;
    return face.get();
}

bool FontFace::Has(char32_t letter) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(shaper, letter, &glyph);
}

}  // namespace engine
