/*
 * Fills the board from one row: captions and pictures are paired by their position in two lists,
 * then the board springs up with a sound.
 */
#include "tutorial/TutorialGraphic.h"

#include "foundation/sound/Sound.h"
#include "foundation/text/String.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/progress/TutorialData.h"
#include "tutorial/TutorialObj.h"
#include "ui/lists/FillList.h"

void TutorialGraphic::Init(const TutorialData& step) {
    layout->LoadLayout(step.style());
    ui_textHeader->text = step.Name();
    std::string text = step.Description();
    // Split takes a single character, so the marker becomes "|" first; a "|" in the text itself
    // would start a new caption too.
    Service::String::ReplaceAll(text, "{split}", "|");
    const std::string names = step.infoName();
    const auto pictures = Service::String::Split(names, ',');
    std::size_t index = 0;
    FillList(*lines, p_line, Service::String::Split(text, '|'), [&](TutorialGraphicLine& line, std::string_view part) {
        line.ui_text->text = TutorialObj::Coloured(std::string(part), color_textHighlight);
        // With three captions and two names, the third has index 2 and stays without a picture.
        line.ui_img->texture =
            index < pictures.size() ? LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Tutorial, pictures[index]) : nullptr;
        ++index;
    });
    btn_next->SetActive(step.isNextByDialog);
    GetNode()->SetActive(true);
    TutorialObj::SpringUp(*GetNode());
    Sound::Play(Sound::Playlist().sfx_tutorial_objective_open);
}
