// Takes a picture of a template without a window, as it looks after some seconds and some input:
//
//     take-picture ui/kit/GalleryCards cards.png
//     take-picture ui/kit/GalleryButtons buttons.png 1280x720 0.5 point 960,540 press 420,300 key tab
//     take-picture ui/kit/GalleryCards question.png 1920x1080 0.5 show ui/kit/Question
//
// Places are pixels from the lower left. Templates and their pictures are read from content/ and build/content/.
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "app/Game.h"
#include "core/Files.h"
#include "engine/Frame.h"
#include "engine/Template.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "preview/Screen.h"

using namespace engine;

namespace {

void Run(double seconds) {
    for (; seconds > 0; seconds -= 1.0 / 60) RunFrame(1.0 / 60);
}

bool Act(const char* what, const char* value) {
    if (!std::strcmp(what, "show")) {
        const auto* over = Load<Template>(value);
        if (over) Instantiate(over)->SetParent(Root::Get()->GetNode(), false), Run(0.5);
        return over;
    }
    InputEvent event{.kind = !std::strcmp(what, "press") ? InputEvent::Kind::pointerPressed : InputEvent::Kind::pointerMoved};
    if (!std::strcmp(what, "key")) {
        const auto key = core::ValueOf<Key>(value);
        if (!key) return false;
        event = {.kind = InputEvent::Kind::keyPressed, .key = *key};
    } else if (std::sscanf(value, "%f,%f", &event.position.x, &event.position.y) != 2) {
        return false;
    }
    PushInput(event);
    Run(0.2);
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return std::puts("take-picture TEMPLATE FILE.png [1920x1080] [seconds] [point X,Y] [press X,Y] [key NAME] [show TEMPLATE] ..."), 2;
    int width = 1920, height = 1080;
    if (count > 3) std::sscanf(arguments[3], "%dx%d", &width, &height);

    Game::StartModules("build/content");
    AddAssetFolder("content");
    if (!OpenPicture(width, height)) return 1;
    const auto* shown = Load<Template>(arguments[1]);
    if (!shown) return std::printf("there is no template %s\n", arguments[1]), 1;
    preview::Show(*shown);
    Run(count > 4 ? std::atof(arguments[4]) : 0.2);
    for (int i = 5; i + 1 < count; i += 2)
        if (!Act(arguments[i], arguments[i + 1])) return std::printf("cannot do: %s %s\n", arguments[i], arguments[i + 1]), 2;
    core::WriteFile(arguments[2], CaptureScreen()->ToPng());
}
