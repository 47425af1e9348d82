/*
 * Holds a picture on the graphics card that can be drawn to and then shown, read back or used as a
 * texture. The texture behind pictureFrame holds the final colours. With two or more samples,
 * Begin() directs drawing to a second, multisampled framebuffer instead, and Finish() must run
 * before the texture shows the result. BeginSmoothed(), CopyToWindow() and Read() work on
 * pictureFrame, so they belong after Finish(). With fewer than two samples everything shares
 * pictureFrame and Finish() does nothing.
 */
#include "engine/draw/gl/Surface.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/draw/gl/Context.h"

namespace engine::gl {

Surface::Surface(int w, int h, int s) : width(w), height(h), samples(s) {
    glGenTextures(1, &picture);
    glBindTexture(GL_TEXTURE_2D, picture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The default filter expects mipmaps, and with level 0 alone the texture would be incomplete
    // and could not be sampled.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &pictureFrame);
    BindFrame(GL_FRAMEBUFFER, pictureFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);

    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    // The three sampled names stay 0 from here on.
    if (samples < 2) return;

    glGenFramebuffers(1, &sampledFrame);
    BindFrame(GL_FRAMEBUFFER, sampledFrame);
    // Colour and depth need the same number of samples, or the framebuffer is incomplete.
    for (const auto& [buffer, format, place] :
         {std::tuple{&sampled, GL_RGBA8, GL_COLOR_ATTACHMENT0}, {&sampledDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT}}) {
        glGenRenderbuffers(1, buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, *buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GLenum(format), width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GLenum(place), GL_RENDERBUFFER, *buffer);
    }
}

Surface::~Surface() {
    // OpenGL ignores the name 0 when deleting, so a surface without samples needs no case of its
    // own.
    const std::uint32_t frames[] = {pictureFrame, sampledFrame}, buffers[] = {depth, sampled, sampledDepth};
    glDeleteFramebuffers(2, frames);
    glDeleteRenderbuffers(3, buffers);
    glDeleteTextures(1, &picture);
}

void Surface::Begin() const {
    BindFrame(GL_FRAMEBUFFER, samples > 1 ? sampledFrame : pictureFrame);
    glViewport(0, 0, width, height);
}

void Surface::BeginSmoothed() const {
    // This frame has its own depth buffer, which Finish() does not fill: with several samples,
    // depth drawn after Begin() is not found here.
    BindFrame(GL_FRAMEBUFFER, pictureFrame);
    glViewport(0, 0, width, height);
}

void Surface::Finish() const {
    if (samples < 2) return;
    BindFrame(GL_READ_FRAMEBUFFER, sampledFrame);
    BindFrame(GL_DRAW_FRAMEBUFFER, pictureFrame);
    // Reading from a multisampled frame merges the samples of each pixel. Both rectangles must
    // have the same size for that.
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Surface::CopyToWindow() const {
    BindFrame(GL_READ_FRAMEBUFFER, pictureFrame);
    BindFrame(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Surface::Read(std::vector<Pixel>& pixels) const {
    // Four bytes a pixel keep each row a multiple of four, so OpenGL's default packing adds no
    // padding. The bottom row comes first.
    pixels.resize(std::size_t(width) * height);
    BindFrame(GL_FRAMEBUFFER, pictureFrame);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // Red 64 with alpha 128 becomes 64 * 255 / 128 = 127. Alpha 0 is left out as it would divide
    // by zero, and the limit of 255 catches colours greater than their alpha.
    for (Pixel& p : pixels)  // drawn colours are multiplied by their alpha
        if (p.a && p.a < 255)
            p = {std::uint8_t(std::min(255, p.r * 255 / p.a)), std::uint8_t(std::min(255, p.g * 255 / p.a)),
                 std::uint8_t(std::min(255, p.b * 255 / p.a)), p.a};
}

}  // namespace engine::gl
