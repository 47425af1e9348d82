/*
 * Makes a small blurred picture of the screen, or of one camera's view, and gives it to the image
 * on the same node. Enabled first tries a picture that another backdrop has handed on; otherwise
 * it draws or shrinks a new one and smears it in both directions. The handed-on picture and its
 * deadline are shared by all backdrops.
 */
#include "engine/widgets/Backdrop.h"

#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/widgets/Root.h"

namespace engine {
namespace {

constexpr int coarse = 8;  // pixels of the screen for each one of the picture

// The mean of squares of pixels.
std::unique_ptr<Texture> Shrink(Texture& from) {
    // Pixels left over at the far edges are dropped: 1085 across give 135 cells, which cover 1080.
    const int width = std::max(from.GetWidth() / coarse, 1), height = std::max(from.GetHeight() / coarse, 1);
    auto small = std::make_unique<Texture>(width, height);
    const auto& pixels = from.GetPixels();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            int r = 0, g = 0, b = 0, count = 0;
            // Every second row and column is enough for a mean: 16 of the 64 pixels in a full
            // cell.
            for (int row = y * coarse; row < std::min((y + 1) * coarse, from.GetHeight()); row += 2)
                for (int column = x * coarse; column < std::min((x + 1) * coarse, from.GetWidth()); column += 2, ++count) {
                    const Pixel& p = pixels[std::size_t(row) * std::size_t(from.GetWidth()) + std::size_t(column)];
                    r += p.r;
                    g += p.g;
                    b += p.b;
                }
            small->Set(x, y, {std::uint8_t(r / count), std::uint8_t(g / count), std::uint8_t(b / count), 255});
        }
    return small;
}

// Drawn as coarse as it will be shown.
std::unique_ptr<Texture> Draw(Camera& camera) {
    RenderTarget view(std::max(GetScreenWidth() / coarse, 1), std::max(GetScreenHeight() / coarse, 1));
    RenderTarget* usual = camera.GetTarget();
    camera.SetTarget(&view);
    camera.DrawNow();
    // The camera must get its own target back, since view is gone when this returns.
    camera.SetTarget(usual);
    return view.Copy();
}

// Averages along one direction; twice in each direction looks like a round blur.
void Smear(Texture& t, int radius, int stepX, int stepY) {
    // A copy, because t is overwritten on the way and smeared pixels must not flow into their
    // neighbours.
    const std::vector<Pixel> from = t.GetPixels();
    const int width = t.GetWidth(), height = t.GetHeight();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            int r = 0, g = 0, b = 0;
            for (int i = -radius; i <= radius; ++i) {
                // Beyond the edge the outermost pixel repeats, so the count is 2 * radius + 1
                // everywhere.
                const int atX = std::clamp(x + i * stepX, 0, width - 1), atY = std::clamp(y + i * stepY, 0, height - 1);
                const Pixel& p = from[std::size_t(atY) * std::size_t(width) + std::size_t(atX)];
                r += p.r;
                g += p.g;
                b += p.b;
            }
            const int count = 2 * radius + 1;
            t.Set(x, y, {std::uint8_t(r / count), std::uint8_t(g / count), std::uint8_t(b / count), 255});
        }
}

// Weak, so the picture must still be held by its backdrop when the next one is enabled; Disabled
// lets go of it.
std::weak_ptr<Texture> handedOn;
double handedOnUntil = 0;

}  // namespace

void Backdrop::HandOn(float seconds) {
    handedOn = picture;
    handedOnUntil = RealTime() + seconds;
}

void Backdrop::Enabled() {
    auto* image = GetNode()->Get<Image>();
    const Root* root = Root::Get();
    if (!image || !root || !IsPictureDrawn()) return;
    picture = RealTime() <= handedOnUntil ? handedOn.lock() : nullptr;
    if (!picture) {
        picture = camera ? Draw(*camera) : Shrink(*CaptureScreen());
        // From units to screen pixels to pixels of the small picture: a blur of 12 at 0.5 units
        // per pixel is 24 on the screen and 3 here.
        const int radius = std::max(int(std::lround(blur / root->GetUnitsPerPixel() / coarse)), 1);
        for (int i = 0; i < 2; ++i) {
            Smear(*picture, radius, 1, 0);
            Smear(*picture, radius, 0, 1);
        }
    }
    image->texture = picture.get();
}

void Backdrop::Disabled() { picture.reset(); }

}  // namespace engine
