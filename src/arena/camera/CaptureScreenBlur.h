// Takes a picture of the screen without its interface, once plain and once as it looks below a blurred cover.
//
//     CaptureScreenBlur::Instant()->Capture(*background, [] { OpenPage(); });
#pragma once
#include <functional>

#include "engine/widgets/Image.h"

class CaptureScreenBlur : public engine::Behaviour {
public:
    engine::Ref<engine::Image> Bg;    // gets the plain picture
    engine::Ref<engine::Node> Trans;  // blurs what lies below it

    static CaptureScreenBlur* Instant();  // made at its first use; survives scene loads
    void Capture(engine::Image&, std::function<void()> done);

    FIELDS_AFTER(engine::Behaviour, Bg, Trans);

private:
    engine::Routine Run(engine::Ref<engine::Image>, std::function<void()> done);
    std::unique_ptr<engine::Texture> plain, blurred;
};
