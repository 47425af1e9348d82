#include "tutorial/TutorialObj.h"

#include <algorithm>

#include "engine/motion/Moves.h"
#include "engine/widgets/Root.h"
#include "foundation/sound/Sound.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/progress/TutorialData.h"
#include "tutorial/AutoFocusObj.h"

void TutorialObj::Init(const TutorialData& step, const AutoFocusObj* at) {
    focus = at;
    isBeside = step.isBeside();
    text_description->text = Coloured(step.Description());
    picture->texture =
        step.infoName().empty() ? nullptr : LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Tutorial, step.infoName());
    btn_next->SetActive(step.isNextByDialog);
    tip->SetActive(at);
    GetNode()->SetActive(true);
    Place();
    Sound::Play(Sound::Playlist().sfx_tutorial_open_shortdialog);
    GetNode()->SetLocalScale({0.8f, 0.8f, 1});
    engine::ScaleTo(GetNode(), {1, 1, 1}, 0.22f, engine::Ease::backOut);
}

// What stands between [[ and ]] is what matters.
std::string TutorialObj::Coloured(std::string text) const {
    for (std::size_t at; (at = text.find("[[")) != text.npos;) text.replace(at, 2, "[" + color_textHighlight + "]");
    for (std::size_t at; (at = text.find("]]")) != text.npos;) text.replace(at, 2, "[-]");
    return text;
}

void TutorialObj::Place() {
    constexpr float edge = 40, gap = 76;  // to the screen, and for the tip
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    if (!root) return;
    const engine::Vec2 screen = root->GetSize();
    const float wide = float(plate->GetWidth()) / 2, high = float(plate->GetHeight()) / 2;
    if (!focus) return GetNode()->SetLocalPosition({0, high + edge * 3 - screen.y / 2, 0});
    const engine::Vec3 shines = GetNode()->GetParent()->ToLocal(focus->GetNode()->GetPosition());
    if (isBeside) {
        GetNode()->SetLocalPosition({shines.x - focus->GetSize().x / 2 - gap - wide, shines.y, 0});
        tip->SetLocalPosition({wide, 0, 0});
        return tip->SetLocalEuler({0, 0, -90});
    }
    const float away = focus->GetSize().y / 2 + gap + high;
    const bool isRoomBelow = shines.y - away - high - edge * 1.5f > -screen.y / 2;
    const bool isBelow = isRoomBelow && (focus->IsOnBoard() || shines.y > 0);  // buttons stand at the edges, and have others around
    const float x = std::clamp(shines.x, edge + wide - screen.x / 2, screen.x / 2 - edge - wide);
    GetNode()->SetLocalPosition({x, isBelow ? shines.y - away : shines.y + away, 0});
    constexpr float corner = 70;
    tip->SetLocalPosition({std::clamp(shines.x - x, corner - wide, wide - corner), isBelow ? high : -high, 0});
    tip->SetLocalEuler({0, 0, isBelow ? 0.f : 180.f});
}
