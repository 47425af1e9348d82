/*
 * Draws a frame in three steps: Begin prepares the screen, Draw adds one camera at a time, and
 * Present shows the result. Within a camera the order is shadows, solid things, sea, see-through
 * things, flat pictures. The screen starts with several samples per pixel if the quality asks for
 * them; the first camera with only flat content finishes it, and the rest of the frame goes on top
 * of the smoothed picture. A slow software renderer loses the extra samples at normal quality.
 */
#include "engine/draw/gl/Painter.h"

#include <epoxy/gl.h>

#include <thread>

#include "engine/draw/Drawing.h"

namespace engine::gl {
namespace {

using Clock = std::chrono::steady_clock;

constexpr unsigned enoughCores = 8;  // to draw a match with smooth edges
constexpr auto slow = std::chrono::milliseconds(40);
constexpr int patience = 30;  // frames

// hardware_concurrency gives 0 when the number is unknown, which counts as weak.
bool IsWeak(const Context& context) { return context.isSoftware && std::thread::hardware_concurrency() < enoughCores; }

}  // namespace

Painter::Painter(std::unique_ptr<Context> c)
    : context(std::move(c)),
      quality(Quality::At(1, context->isSoftware, IsWeak(*context))),
      store(quality.samples),
      sea(context->isEmbedded),
      flats(store, context->isEmbedded),
      isWeak(IsWeak(*context)) {
    // Rows of pixels come without padding. The default of 4 would misread rows whose length in
    // bytes is no multiple of 4.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    // Expects colors already multiplied by their alpha, as Draw does with the background.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

Painter::~Painter() = default;

void Painter::SetScreen(int width, int height, int wishedLevel) {
    if (std::exchange(level, wishedLevel) != wishedLevel) {  // another try
        isWeak = IsWeak(*context);
        slowFrames = 0;
    }
    const Quality wished = Quality::At(level, context->isSoftware, isWeak);
    // There are no solids before the first call, so they are built then even if the quality is
    // unchanged. A new pass has new shaders, so priming starts over.
    if (!solids || !(wished == quality)) {
        quality = wished;
        solids.reset();
        solids = std::make_unique<SolidPass>(store, quality, context->isEmbedded);
        store.SetSamples(quality.samples);
        primed = 0;
    }
    if (screen && screen->width == width && screen->height == height && screen->samples == quality.samples) return;
    screen.reset();
    screen = std::make_unique<Surface>(width, height, quality.samples);
}

void Painter::Begin(int width, int height, int wishedLevel) {
    begun = Clock::now();
    SetScreen(width, height, wishedLevel);
    isSmoothed = false;
    screen->Begin();
    glClearColor(0, 0, 0, 1);
    // Must come before the clear, which wipes away what priming leaves on the screen.
    PrimeNext();
    glClear(GL_COLOR_BUFFER_BIT);
}

// Uses one shader for the first time in each of the first frames.
void Painter::PrimeNext() {
    // After the solid shaders, each flat shader takes two frames, since a driver may prepare it
    // separately for each kind of target. Step 4 draws shader 2 on the screen, step 5 the same one
    // on the smoothed screen.
    const int flat = primed - SolidPass::shaders;
    if (flat >= 2 * FlatPass::shaders) return;
    if (flat < 0) solids->Prime(primed);
    else if (flat % 2) {
        screen->BeginSmoothed();
        flats.Prime(flat / 2);
    } else {
        flats.Prime(flat / 2);
    }
    ++primed;
    screen->Begin();
}

// The interface smooths its own edges, so it is drawn over the smoothed screen.
void Painter::BeginOn(const Camera& camera) {
    if (camera.GetTarget()) return store.GetSurface(*camera.GetTarget()).Begin();
    // Relies on Gather having run for this camera. Once the screen is smoothed, later cameras stay
    // on it until the next Begin, even those with solid things.
    const bool isFlat = camera.clear == Camera::Clear::depth && !solids->HasSeen();
    if (!isSmoothed && !isFlat) return screen->Begin();
    if (!std::exchange(isSmoothed, true)) screen->Finish();
    screen->BeginSmoothed();
}

void Painter::Draw(const Camera& camera) {
    if (camera.IsTargetLost()) return;
    const auto start = Clock::now();
    solids->Gather(camera);
    solids->DrawShadows();
    GetDrawCost().shadows += std::chrono::duration<double, std::milli>(Clock::now() - start).count();

    BeginOn(camera);
    const Rect area = camera.GetArea();
    const auto pixels = [](float v) { return GLint(std::lround(v)); };
    // Rounds the edges, not the size, so that neighbours meet. Areas from 0 to 100.5 and from
    // 100.5 to 201 become 0 to 101 and 101 to 201, with no gap or overlap.
    const GLint left = pixels(area.x), bottom = pixels(area.y), width = pixels(area.x + area.width) - left,
                height = pixels(area.y + area.height) - bottom;
    glViewport(left, bottom, width, height);
    glScissor(left, bottom, width, height);
    // glClear ignores the viewport; only the scissor keeps it within this camera's area.
    glEnable(GL_SCISSOR_TEST);
    const Color back = camera.background;
    glClearColor(back.r * back.a, back.g * back.a, back.b * back.a, back.a);
    glClear(camera.clear == Camera::Clear::color ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    solids->DrawSolid();
    if (camera.clear == Camera::Clear::scenery) sea.Draw(camera);
    solids->DrawSeenThrough();
    flats.Draw(camera);
    if (camera.GetTarget()) store.GetSurface(*camera.GetTarget()).Finish();
}

void Painter::Present() {
    // Without a camera for the interface, nothing has finished the screen yet.
    if (!isSmoothed) screen->Finish();
    if (context->HasWindow()) screen->CopyToWindow();
    context->Present();
    if (context->isSoftware && context->HasWindow()) KeepPace();
    if (++frames % 64 == 0) store.ForgetDead();
}

void Painter::KeepPace() {
    // One quick frame sets the count back to 0, so only 31 slow ones in a row matter. The next
    // SetScreen then lowers the samples, and isWeak stays set until the wished level changes.
    slowFrames = Clock::now() - begun > slow ? slowFrames + 1 : 0;
    if (slowFrames > patience) isWeak = true;
}

void Painter::Wait() { glFinish(); }

void Painter::ReadScreen(std::vector<Pixel>& pixels) const {
    if (!isSmoothed) screen->Finish();
    screen->Read(pixels);
    // Blending can leave any alpha behind, but the screen itself is opaque.
    for (Pixel& p : pixels) p.a = 255;
}

void Painter::ReadTarget(const RenderTarget& target, std::vector<Pixel>& pixels) { store.GetSurface(target).Read(pixels); }

}  // namespace engine::gl
