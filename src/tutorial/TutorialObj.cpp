/*
 * Fills the bubble and works out its place on the screen. Init stores the target and the row, sets
 * the contents and calls Place, which Step then repeats so that the bubble follows a moving
 * target. Place reads the stored row, so Init has to come first. The bubble goes to its anchor
 * without a target, otherwise to the left of it, below it or above it, with the tip turned to
 * match.
 */
#include "tutorial/TutorialObj.h"

#include <algorithm>

#include "engine/motion/Moves.h"
#include "engine/widgets/Root.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/TutorialData.h"
#include "tutorial/AutoFocusObj.h"

void TutorialObj::Init(const TutorialData& shown, const AutoFocusObj* at) {
    focus = at;
    step = &shown;
    // The text for the mouse is optional; a row without one shows its normal description on a PC
    // too.
    const bool isMouse = ZarnikSetting::Instance().DeviceType == DeviceType::PC && !shown.languagepc().empty();
    text_description->text =
        Coloured(isMouse ? LanguageTools::LoadDescription(shown.languagepc()) : shown.Description(), color_textHighlight);
    if (typewriter) typewriter->Restart();
    picture->texture =
        shown.infoName().empty() ? nullptr : LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Tutorial, shown.infoName());
    btn_next->SetActive(shown.isNextByDialog);
    if (tip) tip->SetActive(at);
    GetNode()->SetActive(true);
    Place();
    const auto& sounds = Sound::Playlist();
    Sound::Play(shown.DialogStyle == DialogStyle::longText ? sounds.sfx_tutorial_open_longdialog : sounds.sfx_tutorial_open_shortdialog);
    SpringUp(*GetNode());
}

void TutorialObj::SpringUp(engine::Node& bubble) {
    constexpr float small = 0.8f, seconds = 0.22f;
    bubble.SetLocalScale({small, small, 1});
    engine::ScaleTo(&bubble, {1, 1, 1}, seconds, engine::Ease::backOut);
}

// Highlights the words between [[ and ]].
std::string TutorialObj::Coloured(std::string text, const std::string& highlight) {
    // "Tap [[here]]" with the colour 1b5cc4 becomes "Tap [1b5cc4]here[-]". The colour must not
    // contain the markers itself, or the loop wouldn't end.
    for (std::size_t at; (at = text.find("[[")) != text.npos;) text.replace(at, 2, "[" + highlight + "]");
    for (std::size_t at; (at = text.find("]]")) != text.npos;) text.replace(at, 2, "[-]");
    return text;
}

bool TutorialObj::ForceFinishTypeWriter() {
    if (!typewriter || !typewriter->IsTyping()) return false;
    typewriter->FinishNow();
    return true;
}

// The position of its middle, which may be at most this far from the middle of the screen.
engine::Vec3 TutorialObj::Position(engine::Vec2 free) const {
    constexpr float aboveConsole = 80, belowClock = 130;
    switch (step->Anchor) {
        case DialogAnchor::custom: return step->CustomPosition;
        case DialogAnchor::center: return {};
        case DialogAnchor::top: return {0, free.y, 0};
        case DialogAnchor::statebar: return {0, free.y - belowClock, 0};
        case DialogAnchor::left: return {-free.x, 0, 0};
        default: return {0, aboveConsole - free.y, 0};
    }
}

void TutorialObj::Place() {
    constexpr float edge = 40, gap = 76, corner = 70;  // margin to the screen, room for the tip, corner of the plate
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    if (!root) return;
    const engine::Vec2 screen = root->GetSize();
    const float wide = float(plate->GetWidth()) / 2, high = float(plate->GetHeight()) / 2;
    // On a screen of 1280 x 720, a plate of 400 x 200 leaves 400 and 220: the anchor "top" gives y
    // = 220, "statebar" 90, and the default -140.
    if (!focus) return GetNode()->SetLocalPosition(Position(screen * 0.5f - engine::Vec2{wide + edge, high + edge}));
    const engine::Vec3 shines = GetNode()->GetParent()->ToLocal(focus->GetNode()->GetPosition());
    if (step->isBeside()) {
        // With a screen height of 720 and a plate height of 200, y is at least -160. For a target
        // at -200 the tip would need -40, but stops at -30 to keep off the plate's corner.
        const float y = std::max(shines.y, high + edge * 2.5f - screen.y / 2);  // with room for its button
        GetNode()->SetLocalPosition({shines.x - focus->GetSize().x / 2 - gap - wide, y, 0});
        tip->SetLocalPosition({wide, std::max(shines.y - y, corner - high), 0});
        return tip->SetLocalEuler({0, 0, -90});
    }
    // From middle to middle: a target 80 high and a plate 200 high give 40 + 76 + 100 = 216. On a
    // screen 720 high, there is room below only if the target is higher than 16.
    const float away = focus->GetSize().y / 2 + gap + high;
    const bool isRoomBelow = shines.y - away - high - edge * 1.5f > -screen.y / 2;
    const bool isBelow = isRoomBelow && (focus->IsOnBoard() || shines.y > 0);  // buttons are near the edges, with others around them
    // The plate must be at least 80 narrower than the screen, or the limits would cross. When the
    // bubble is held back at the side, the tip slides towards the target as far as the corners
    // allow.
    const float x = std::clamp(shines.x, edge + wide - screen.x / 2, screen.x / 2 - edge - wide);
    GetNode()->SetLocalPosition({x, isBelow ? shines.y - away : shines.y + away, 0});
    tip->SetLocalPosition({std::clamp(shines.x - x, corner - wide, wide - corner), isBelow ? high : -high, 0});
    tip->SetLocalEuler({0, 0, isBelow ? 0.f : 180.f});
}
