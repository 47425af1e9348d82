/*
 * Turns a list of face names, separated by blanks, into parts with a scale, and picks the part for
 * a letter by asking the faces in that order. Faces that aren't found are left out, so a part's
 * index need not match its place in the list. The line's height comes from the first part alone.
 */
#include "engine/text/Font.h"

#include <cstdlib>

#include "engine/Log.h"
#include "engine/text/FontFace.h"

namespace engine {

Font::Font(std::string_view faces) {
    while (!faces.empty()) {
        const std::size_t blank = std::min(faces.find(' '), faces.size());
        std::string one(faces.substr(0, blank));
        faces.remove_prefix(std::min(blank + 1, faces.size()));
        if (one.empty()) continue;
        float scale = 1;
        int index = 0;
        // The scale is cut off first, as it stands last: "NotoSansCJK-Bold:1*0.88" gives 0.88,
        // then face 1, then the bare name.
        if (const std::size_t star = one.find('*'); star != one.npos) {
            scale = std::strtof(one.c_str() + star + 1, nullptr);
            one.resize(star);
        }
        if (const std::size_t colon = one.find(':'); colon != one.npos) {
            index = std::atoi(one.c_str() + colon + 1);
            one.resize(colon);
        }
        if (FontFace* face = FontFace::Find(one, index)) parts.push_back({face, scale > 0 ? scale : 1});
    }
    if (parts.empty()) LogError("a font without any face: texts in it can't be seen");
}

std::size_t Font::FindPart(char32_t letter) const {
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (parts[i].face->Has(letter)) return i;
    // 0 also comes back when there are no parts at all, so check GetParts before using it as an
    // index.
    return 0;
}

float Font::GetAscent() const { return parts.empty() ? 1 : parts[0].face->GetAscent(); }
float Font::GetDescent() const { return parts.empty() ? 0 : parts[0].face->GetDescent(); }

Font* Font::Default() {
    static auto* font = new Font("Dosis-ExtraBold NotoSansThai-Bold*0.95 NotoSans-Bold*0.95 NotoSansCJK-Bold:1*0.88 DejaVuSans-Bold*0.9");
    return font;
}

}  // namespace engine
