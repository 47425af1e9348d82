/*
 * Draws all running cameras once per frame through the current painter, and registers the drawing
 * work and behaviour kinds with the engine. Everything goes through GetPainter, which may be null:
 * then cameras with a target only record their background colour, and ReadBack fills the pixels
 * with it.
 */
#include "engine/draw/Drawing.h"

#include <chrono>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/draw/Figure.h"
#include "engine/draw/FlatLine.h"
#include "engine/draw/FlatScene.h"
#include "engine/draw/FlatSprite.h"
#include "engine/draw/Loaders.h"
#include "engine/draw/Particles.h"
#include "engine/draw/RunningList.h"
#include "engine/draw/Window.h"
#include "engine/draw/gl/Painter.h"

namespace engine {
namespace {

std::unique_ptr<gl::Painter>& ThePainter() {
    static auto* painter = new std::unique_ptr<gl::Painter>;  // destroyed by CloseWindow, not at the end of the program
    return *painter;
}
bool isWaiting = false;

// Without a graphics card a target holds the colour that its camera clears it with.
void ClearTarget(const Camera& camera) {
    RenderTarget* target = camera.GetTarget();
    if (!target || camera.clear == Camera::Clear::depth) return;
    // Clamped, then rounded: 0.5 becomes 127.5 and so 128.
    const auto part = [](float v) { return std::uint8_t(std::lround(Clamp01(v) * 255)); };
    const Color c = camera.background;
    target->SetCleared({part(c.r), part(c.g), part(c.b), part(c.a)});
}

}  // namespace

void SetPainter(std::unique_ptr<gl::Painter> painter) { ThePainter() = std::move(painter); }
gl::Painter* GetPainter() { return ThePainter().get(); }

DrawCost& GetDrawCost() {
    static DrawCost cost;
    return cost;
}
void WaitForPictures(bool wait) { isWaiting = wait; }

void DrawCamera(Camera& camera) {
    gl::Painter* painter = GetPainter();
    // Also the path of every frame after a drawing error, since DrawFrame then drops the painter.
    if (!painter) return ClearTarget(camera);
    painter->SetScreen(GetScreenWidth(), GetScreenHeight(), GetQuality());
    painter->Draw(camera);
}

void DrawFrame() {
    if (GetPainter() && GetPainter()->IsLost()) RestoreWindow();
    // Returns before the cost is reset, so GetDrawCost keeps the numbers of the last frame drawn.
    if (GetPainter() && !IsPictureDrawn()) return;  // minimised
    const auto start = std::chrono::steady_clock::now();
    GetDrawCost() = {};
    // A copy to sort, because Camera::Main takes the first main camera in the running list's own
    // order.
    auto cameras = RunningList<Camera>::Get();
    std::stable_sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) {
        // False sorts before true, so a target camera of order 5 still draws before a screen
        // camera of order -1. Equal ones keep their running order.
        return std::pair(!a->GetTarget(), a->order) < std::pair(!b->GetTarget(), b->order);  // targets first: the screen may show them
    });
    if (GetPainter()) GetPainter()->Begin(GetScreenWidth(), GetScreenHeight(), GetQuality());
    for (Camera* camera : cameras) {
        try {
            DrawCamera(*camera);
        } catch (const std::exception& e) {
            LogError("drawing stopped: " + std::string(e.what()));
            // Leaves without presenting the unfinished picture.
            return SetPainter(nullptr);
        }
    }
    // Asked again, as there may be no painter at all.
    if (gl::Painter* painter = GetPainter()) {
        painter->Present();
        if (isWaiting) painter->Wait();
    }
    GetDrawCost().milliseconds = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void StartDrawing() {
    // A static local is set up only once, so repeated calls do not register the work twice.
    static const bool isStarted = [] {
        AddDrawLoaders();
        AddBehaviourKinds<Camera, MeshRenderer, Figure, FlatSprite, FlatLine, Particles, Scenery>();
        AddFrameWork(Phase::motion, [] { FlatScene::Advance(); });
        AddFrameWork(Phase::draw, DrawFrame, 100);
        AddFlatSource([](const Camera& camera, std::vector<FlatItem>& items) { FlatScene::Collect(camera, items); });
        return true;
    }();
    (void)isStarted;
}

// Its pixels only take memory when they are read.
RenderTarget::RenderTarget(int width, int height)
    : Texture(Pixels{.width = std::clamp(width, 1, Pixels::largest), .height = std::clamp(height, 1, Pixels::largest), .list = {}}) {}

void RenderTarget::ReadBack() {
    // Every pixel starts as the recorded clear colour, which is what remains when no painter
    // overwrites it.
    pixels.list.assign(std::size_t(pixels.width) * std::size_t(pixels.height), cleared);
    if (gl::Painter* painter = GetPainter()) painter->ReadTarget(*this, pixels.list);
}

}  // namespace engine
