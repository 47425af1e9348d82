/*
 * Puts a bubble with a question over a block of the board and hands it back to the caller.
 */
#include "hud/console/ArenaUI3D.h"

#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "gamedata/store/Store.h"
#include "hud/console/ConfirmPosition.h"
#include "hud/console/ConsoleManager.h"

namespace {

std::string_view PaintOf(blockstatus status) {
    switch (status) {
        case blockstatus::buff: return "sky";
        case blockstatus::ping:
        case blockstatus::deadping: return "grape";
        default: return "leaf";
    }
}

}  // namespace

// Returns null if there is no console, if the template creates nothing or if the copy has no
// UI3DInterface. The answer callback is moved into the bubble, so it is lost to the caller only
// when a bubble was made.
UI3DInterface* ArenaUI3D::AddConfirm(engine::Node* target, engine::Texture* icon, blockstatus status,
                                     std::function<void(const std::string&)> answer) {
    engine::Node* made = ConsoleManager::Instant ? Store::GUI().pConfirm3D.CreatedAt(ConsoleManager::Instant->overBoard.Get()) : nullptr;
    auto* bubble = made ? made->Get<UI3DInterface>() : nullptr;
    if (!bubble) return nullptr;
    bubble->init(target, std::move(answer));
    // Icon and button are optional: a template without them is still usable.
    if (auto* picture = dynamic_cast<engine::Image*>(bubble->UIWidgets.Get("icon"))) picture->texture = icon;
    if (auto* yes = dynamic_cast<engine::Piece*>(bubble->UIWidgets.Get("yes"))) yes->paint = engine::Load<engine::Paint>(PaintOf(status));
    // These two parts must exist in the template, since the result of FindBelow is used unchecked.
    for (const char* part : {"around", "options"}) made->FindBelow(part)->SetActive(status == blockstatus::ping);
    bubble->Step();  // it stands at its block from the first picture on
    // Comes after Step, so that detection starts from the bubble's final place.
    if (auto* place = made->Get<ConfirmPosition>()) place->InitPositionDetect();
    return bubble;
}
