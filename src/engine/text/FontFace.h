// One face of a font file of the system: its letters as outlines for the painter and as widths for the shaper.
#pragma once
#include <memory>
#include <string>
#include <string_view>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

class FontFace {
public:
    // By the name of its file without folder and ending, "NotoSansCJK-Bold"; none when it isn't installed.
    static FontFace* Find(std::string_view file, int index = 0);

    bool Has(char32_t letter) const;
    FT_FaceRec_* GetOutlines() const { return outlines; }
    hb_font_t* GetShaper() const { return shaper; }
    int GetNumber() const { return number; }
    float GetUnits() const { return units; }          // of the font's design for each letter height
    float GetCapHeight() const { return capHeight; }  // for letters of size 1
    float GetAscent() const { return ascent; }
    float GetDescent() const { return descent; }

private:
    FT_FaceRec_* outlines = nullptr;
    hb_font_t* shaper = nullptr;
    int number = 0;
    float units = 1000, capHeight = 0.7f, ascent = 1, descent = 0.25f;
};

}  // namespace engine
