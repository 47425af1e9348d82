/*
 * Reads lists of pictures, grouped under folder lines, into records that know their file and line.
 * An indented line goes through ReadLine; any other names the folder for the pictures after it. A
 * line that ReadLine rejects becomes a fault and reading goes on, so one run can report several.
 */
#include "builder/pictures/PictureText.h"

#include <sstream>

#include "core/NumberText.h"

namespace builder {
namespace {

PictureLine ReadLine(std::string_view text) {
    // Single spaces belong to the name: "red door  door1 grey" gives the name "red door", the
    // picture "door1" and hasGrey.
    const std::size_t gap = text.find("  ");
    if (gap == text.npos) throw std::runtime_error("expected: NAME  PICTURE, two spaces apart");
    std::istringstream words{std::string(text.substr(gap))};
    PictureLine line{.name = std::string(text.substr(0, gap))};
    std::string grey;
    words >> line.picture >> grey;
    if (!grey.empty() && grey != "grey") throw std::runtime_error("expected grey, not " + grey);
    line.hasGrey = !grey.empty();
    return line;
}

}  // namespace

std::vector<PictureLine> ReadPictureTexts(const Folder& content, std::vector<Fault>& faults) {
    std::vector<PictureLine> pictures;
    for (const std::string& file : content.Names("pictures/", ".txt")) {
        std::istringstream lines(content.Read(file));
        std::string text, folder;
        for (int number = 1; std::getline(lines, text); ++number) {
            const std::string_view line = core::Trimmed(std::string_view(text).substr(0, text.find('#')));
            if (line.empty()) continue;
            // Looks at the raw text, since line has lost its indent.
            if (text.front() != ' ') {
                folder = line;
                continue;
            }
            try {
                PictureLine read = ReadLine(line);
                read.folder = folder;
                read.file = file;
                read.line = number;
                pictures.push_back(std::move(read));
            } catch (const std::exception& e) {
                faults.push_back({file, number, e.what()});
            }
        }
    }
    return pictures;
}

}  // namespace builder
