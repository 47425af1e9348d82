// Takes a picture of a template without a window:
//
//     take-picture ui/kit/Gallery gallery.png 1920x1080 [seconds]
//
// Templates and their pictures are read from content/ and build/content/.
#include <cstdio>
#include <cstdlib>

#include "core/Files.h"
#include "engine/Engine.h"
#include "engine/Frame.h"
#include "engine/Template.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Root.h"

using namespace engine;

int main(int count, char** arguments) {
    if (count < 3) return std::puts("take-picture TEMPLATE FILE.png [1920x1080] [seconds]"), 2;
    int width = 1920, height = 1080;
    if (count > 3) std::sscanf(arguments[3], "%dx%d", &width, &height);
    const double seconds = count > 4 ? std::atof(arguments[4]) : 0.2;

    StartEngine();
    AddAssetFolder("content");
    AddAssetFolder("build/content");
    if (!OpenPicture(width, height)) return 1;
    const auto* shown = Load<Template>(arguments[1]);
    if (!shown) return std::printf("there is no template %s\n", arguments[1]), 1;
    if (shown->GetRoot()->Get<Root>()) {
        Instantiate(shown);
    } else {
        Node* root = CreateNode("interface");
        auto* background = root->Add<Root>()->camera.Get();
        background->clear = Camera::Clear::color;
        background->background = {0.53f, 0.74f, 0.94f, 1};
        Instantiate(shown)->SetParent(root, false);
    }
    for (double left = seconds; left > 0; left -= 1.0 / 60) RunFrame(1.0 / 60);
    core::WriteFile(arguments[2], CaptureScreen()->ToPng());
}
