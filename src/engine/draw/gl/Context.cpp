/*
 * Opens OpenGL either in an SDL window or through EGL with no window at all, trying desktop 3.3
 * first and ES 3.0 second. Either way the new context is current before its class is constructed,
 * because Describe in the constructor asks the driver for its names. Describe also decides whether
 * BindFrame keeps fences. That switch and the queue of fences are shared by the whole file, and
 * the base destructor resets both.
 */
#include "engine/draw/gl/Context.h"

#include <SDL.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include <cstring>
#include <deque>

#include "engine/Machine.h"

namespace engine::gl {
namespace {

constexpr std::size_t keptFences = 64;
std::deque<GLsync> fences;  // of the software renderer
bool keepsFences = false;

void Describe(Context& context) {
    context.isEmbedded = !epoxy_is_desktop_gl();
    // The driver may answer null, for instance when no context is current. So this pointer is
    // tested before strstr, and the lambda turns null into an empty text.
    const auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const auto text = [](GLenum what) {
        const auto* said = reinterpret_cast<const char*>(glGetString(what));
        return std::string(said ? said : "");
    };
    graphicsCard = {.name = text(GL_RENDERER), .maker = text(GL_VENDOR), .driver = text(GL_VERSION)};
    for (const char* software : {"llvmpipe", "softpipe", "SwiftShader"})
        if (renderer && std::strstr(renderer, software)) context.isSoftware = true;
    keepsFences = context.isSoftware;
}

class WindowContext : public Context {
public:
    WindowContext(SDL_Window* w, SDL_GLContext c) : window(w), context(c) { Describe(*this); }
    ~WindowContext() override { SDL_GL_DeleteContext(context); }
    bool HasWindow() const override { return true; }
    void Present() override { SDL_GL_SwapWindow(window); }

private:
    SDL_Window* window;
    SDL_GLContext context;
};

class MemoryContext : public Context {
public:
    MemoryContext(EGLDisplay d, EGLContext c) : display(d), context(c) { Describe(*this); }
    ~MemoryContext() override {
        // EGL only marks a context for deletion while it is still current, so it is released
        // first.
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(display, context);
    }

private:
    EGLDisplay display;
    EGLContext context;
};

}  // namespace

// Runs after the derived destructor has deleted the context, so no OpenGL call is possible here.
// Only the handles are dropped.
Context::~Context() {
    fences.clear();  // they were destroyed with the context
    keepsFences = false;
}

std::unique_ptr<Context> Context::ForWindow(SDL_Window* window, std::string& why) {
    for (const bool isEmbedded : {false, true}) {
        // SDL reads these attributes while creating the context, so each attempt sets them all
        // beforehand.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, isEmbedded ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, isEmbedded ? 0 : 3);
        if (SDL_GLContext context = SDL_GL_CreateContext(window)) {
            SDL_GL_SetSwapInterval(1);
            return std::make_unique<WindowContext>(window, context);
        }
    }
    why = SDL_GetError();
    return nullptr;
}

std::unique_ptr<Context> Context::WithoutWindow(std::string& why) {
    // Set in advance for every early return. It stays set on success too, so callers must go by
    // the pointer.
    why = "no graphics without a window";
    if (!epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless")) return nullptr;
    const EGLDisplay display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (!display || !eglInitialize(display, nullptr, nullptr)) return nullptr;
    for (const bool isEmbedded : {false, true}) {
        // Without a surface type, EGL looks for configurations that can draw to windows, and a
        // display without windows may have none.
        const EGLint wish[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, isEmbedded ? EGL_OPENGL_ES3_BIT : EGL_OPENGL_BIT,
                               EGL_NONE};
        const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, isEmbedded ? 0 : 3, EGL_NONE};
        EGLConfig config;
        EGLint count = 0;
        // The bound API decides which kind of context eglCreateContext makes. Choosing can succeed
        // with no match, so the count is tested too.
        if (!eglBindAPI(isEmbedded ? EGL_OPENGL_ES_API : EGL_OPENGL_API) || !eglChooseConfig(display, wish, &config, 1, &count) || !count)
            continue;
        const EGLContext context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
        if (!context) continue;
        if (eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) return std::make_unique<MemoryContext>(display, context);
        eglDestroyContext(display, context);
    }
    return nullptr;
}

bool Context::IsLost() const {
    // Without either extension there is no status to ask for, so the context counts as present.
    if (!epoxy_has_gl_extension("GL_ARB_robustness") && !epoxy_has_gl_extension("GL_KHR_robustness")) return false;
    return (epoxy_has_gl_extension("GL_KHR_robustness") ? glGetGraphicsResetStatus() : glGetGraphicsResetStatusARB()) != GL_NO_ERROR;
}

// The software renderer ends each frame with a fence, and may free it while its own thread still unlocks it, unless there is
// another reference to it.
void BindFrame(std::uint32_t kind, std::uint32_t frame) {
    if (keepsFences) {
        fences.push_back(glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
        // The 65th fence pushes out the oldest, so 64 remain.
        if (fences.size() > keptFences) {
            glDeleteSync(fences.front());
            fences.pop_front();
        }
    }
    glBindFramebuffer(kind, frame);
}

}  // namespace engine::gl
