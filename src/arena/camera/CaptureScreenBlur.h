// Takes a picture of the screen without its interface, once plain and once as it looks below a blurred cover, and stretches
// the blurred one over the whole screen.
//
//     CaptureScreenBlur::Instant()->Capture(*background, [] { OpenPage(); });
#pragma once
#include <functional>

#include "engine/widgets/Image.h"
#include "engine/widgets/Root.h"

class CaptureScreenBlur : public engine::Behaviour {
public:
    engine::Ref<engine::Image> Bg;    // gets the plain picture
    engine::Ref<engine::Node> Trans;  // blurs what lies below it

    static CaptureScreenBlur* Instant();  // created at its first use; survives scene loads
    void Capture(engine::Image&, std::function<void()> done);  // ends a capture that still runs first

    void Removed() override { GiveScreenBack(); }
    FIELDS_AFTER(engine::Behaviour, Bg, Trans);

private:
    struct Picture {
        engine::Ref<engine::Image> shownBy;
        std::unique_ptr<engine::Texture> texture;
    };
    engine::Routine TakePictures(engine::Ref<engine::Image>);
    void TakeScreen();
    void GiveScreenBack();
    void Show(engine::Image&);
    void Finish();

    engine::Running routine;
    std::function<void()> onDone;
    std::unique_ptr<engine::Texture> plain;
    std::vector<Picture> blurred;  // kept as long as they are shown
    engine::Ref<engine::Root> screen;
    std::int32_t layersOfScreen = 0;
};
