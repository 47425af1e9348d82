// Reads content/pictures/: which built picture each thing of the game has, below the folder in which the game looks.
//
//     ActionIcon
//         act_5  icons/spade           "grey" behind it asks for a second picture, act_5_gray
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

// What cannot be read becomes a fault.
std::vector<PictureLine> ReadPictureTexts(const Folder& content, std::vector<Fault>& faults);

}  // namespace builder
