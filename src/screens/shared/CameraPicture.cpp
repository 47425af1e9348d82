/*
 * Keeps a camera's render target at the pixel size of the image that displays it. ShowIn binds the
 * image and makes or takes over a target; Step then enables the camera only while that image is
 * active and still holds this target, and lets Fit replace the target when the size has changed.
 */
#include "screens/shared/CameraPicture.h"

#include "engine/Random.h"
#include "engine/widgets/Root.h"

namespace {

constexpr float largest = 2048;  // of a side, in pixels
constexpr std::int32_t farAway = 1000;

}  // namespace

void CameraPicture::KeepApart(engine::Node& node) {
    node.SetPosition({float(engine::RandomWhole(0, farAway)), float(farAway + engine::RandomWhole(0, farAway)), 0});
}

void CameraPicture::ShowIn(engine::Image& target) {
    image = &target;
    picture.reset();
    // The target moves out of its former owner, whose camera then goes off at its next Step
    // because the image no longer matches.
    for (CameraPicture* other : all)
        if (other->picture && other->picture.get() == target.texture.Get()) picture = std::move(other->picture);
    if (picture) GetNode()->Get<engine::Camera>()->SetTarget(picture.get());
    Fit();
    if (picture) target.texture = picture.get();
}

void CameraPicture::Step() {
    const bool isShown = image && image->GetNode()->IsActive() && image->texture.Get() == picture.get();
    GetNode()->Get<engine::Camera>()->SetEnabled(isShown);
    if (isShown) Fit();
}

void CameraPicture::Fit() {
    const engine::Root* root = engine::Root::Get();
    const float pixels = root ? 1 / root->GetUnitsPerPixel() : 1;
    const float width = float(image->GetWidth()) * pixels, height = float(image->GetHeight()) * pixels;
    // An image of 4096 by 1024 pixels gives a share of 0.5, so a target of 2048 by 512. The 1
    // keeps an empty image from dividing by zero.
    const float share = std::min(1.f, largest / std::max({width, height, 1.f}));
    const int wide = std::max(1, int(std::lround(width * share))), high = std::max(1, int(std::lround(height * share)));
    if (picture && picture->GetWidth() == wide && picture->GetHeight() == high) return;
    const bool isShown = picture && image->texture.Get() == picture.get();
    // Camera and image switch to the new target first, since the assignment to picture destroys
    // the old one.
    auto fresh = std::make_unique<engine::RenderTarget>(wide, high);
    GetNode()->Get<engine::Camera>()->SetTarget(fresh.get());
    if (isShown) image->texture = fresh.get();
    picture = std::move(fresh);
}
