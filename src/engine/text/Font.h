// A font: one face for each script, in the order in which they are searched for a letter. One line may mix English, Thai,
// Korean and Chinese.
//
//     "header": "Dosis-ExtraBold NotoSansThai-Bold*0.95 NotoSansCJK-Bold:1*0.88"      in ui/fonts.json
//     Font* header = engine::Load<Font>("header");
//
// A face is a file of the system's fonts by name, with the number of the face in the file and its size relative to the others.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Asset.h"

namespace engine {

class FontFace;

class Font : public Resource {
public:
    explicit Font(std::string_view faces);

    struct Part {
        FontFace* face;
        float scale;
    };
    const std::vector<Part>& GetParts() const { return parts; }
    std::size_t FindPart(char32_t letter) const;  // the first that has it, or 0

    // Of a line, for letters of size 1.
    float GetAscent() const;
    float GetDescent() const;

    // The font of labels that name none.
    static Font* Default();

private:
    std::vector<Part> parts;
};

}  // namespace engine
