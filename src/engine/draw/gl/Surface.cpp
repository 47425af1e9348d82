#include "engine/draw/gl/Surface.h"

#include <epoxy/gl.h>

namespace engine::gl {

Surface::Surface(int w, int h, int s) : width(w), height(h), samples(s) {
    glGenTextures(1, &picture);
    glBindTexture(GL_TEXTURE_2D, picture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &pictureFrame);
    glBindFramebuffer(GL_FRAMEBUFFER, pictureFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);

    if (samples > 1) {
        glGenFramebuffers(1, &sampledFrame);
        glBindFramebuffer(GL_FRAMEBUFFER, sampledFrame);
        glGenRenderbuffers(1, &sampled);
        glBindRenderbuffer(GL_RENDERBUFFER, sampled);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, sampled);
    }
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    if (samples > 1) glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, width, height);
    else glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
}

Surface::~Surface() {
    const std::uint32_t frames[] = {pictureFrame, sampledFrame}, buffers[] = {depth, sampled};
    glDeleteFramebuffers(2, frames);
    glDeleteRenderbuffers(2, buffers);
    glDeleteTextures(1, &picture);
}

void Surface::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, samples > 1 ? sampledFrame : pictureFrame);
    glViewport(0, 0, width, height);
}

void Surface::Finish() const {
    if (samples < 2) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, sampledFrame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, pictureFrame);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Surface::CopyToWindow() const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, pictureFrame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Surface::Read(std::vector<Pixel>& pixels) const {
    pixels.resize(std::size_t(width) * height);
    glBindFramebuffer(GL_FRAMEBUFFER, pictureFrame);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (Pixel& p : pixels)  // drawn colours are multiplied by their alpha
        if (p.a && p.a < 255) p = {std::uint8_t(std::min(255, p.r * 255 / p.a)), std::uint8_t(std::min(255, p.g * 255 / p.a)), std::uint8_t(std::min(255, p.b * 255 / p.a)), p.a};
}

}  // namespace engine::gl
