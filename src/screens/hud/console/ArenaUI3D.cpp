/*
 * Creates the bubble of a question and steers the dark vignette, both tied to a node on the board.
 * Both depend on the console: without one, AddConfirm returns null and the vignette calls do
 * nothing. A bubble is made anew for each question and handed to the caller, while the vignette is
 * a single window of the console that is switched on and off.
 */
#include "screens/hud/console/ArenaUI3D.h"

#include "engine/motion/Moves.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "gamedata/store/Store.h"
#include "screens/hud/console/ConfirmPosition.h"
#include "screens/hud/console/ConsoleManager.h"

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

UI3DInterface* ArenaUI3D::AddConfirm(engine::Node* target, engine::Texture* icon, blockstatus status,
                                     std::function<void(const std::string&)> answer) {
    engine::Node* made = ConsoleManager::Instant ? Store::GUI().pConfirm3D.CreatedAt(ConsoleManager::Instant->overBoard.Get()) : nullptr;
    auto* bubble = made ? made->Get<UI3DInterface>() : nullptr;
    if (!bubble) return nullptr;
    bubble->init(target, std::move(answer));
    // A widget that is absent or of another type is passed over, and the bubble still opens.
    if (auto* picture = dynamic_cast<engine::Image*>(bubble->UIWidgets.Get("icon"))) picture->texture = icon;
    if (auto* yes = dynamic_cast<engine::Piece*>(bubble->UIWidgets.Get("yes"))) yes->paint = engine::Load<engine::Paint>(PaintOf(status));
    for (const char* part : {"around", "options"}) made->FindBelow(part)->SetActive(status == blockstatus::ping);
    bubble->Step();  // it is at its block from the first frame on
    // Has to follow Step, because the side is chosen from where the bubble now stands on the
    // screen.
    if (auto* place = made->Get<ConfirmPosition>()) place->InitPositionDetect();
    return bubble;
}

void ArenaUI3D::OnOpenVignetteView(engine::Node* target, engine::Vec3 size, bool isAnimate) {
    UI3DInterface* window = ConsoleManager::Instant ? ConsoleManager::Instant->vignette.Get() : nullptr;
    if (!window || !target) return;
    constexpr float far = 6;  // nothing is dark yet
    window->init(target, {});
    window->GetNode()->SetActive(true);
    // An animated opening of size 1 starts at 6 and shrinks to 1 in 0.4 seconds.
    window->GetNode()->SetLocalScale(isAnimate ? size * far : size);
    window->Step();
    if (isAnimate) engine::ScaleTo(window->GetNode(), size, 0.4f);
}
void ArenaUI3D::OnCloseVignetteView() {
    if (ConsoleManager::Instant) ConsoleManager::Instant->vignette->GetNode()->SetActive(false);
}
