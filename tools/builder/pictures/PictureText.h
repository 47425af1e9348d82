// Reads content/pictures/: the built picture of each card, item or hero, below the folder in which the game looks for it.
//
//     ActionIcon
//         act_5  icons/spade           "grey" after it adds a second picture, act_5_gray
#pragma once
#include "builder/Fault.h"
#include "builder/Folder.h"

namespace builder {

struct PictureLine {
    std::string folder, name, picture;
    bool hasGrey = false;
    std::string file;
    int line = 0;
};

// Lines that can't be read become faults.
std::vector<PictureLine> ReadPictureTexts(const Folder& content, std::vector<Fault>& faults);

}  // namespace builder
