/*
 * Wraps the OpenGL state that decides where and how drawing lands: targets, clearing, blending,
 * depth and culling. `use` and `useScreen` switch the target together with its viewport, while
 * making or clearing a `DrawTarget` puts the previous framebuffer back. The blend, depth and
 * culling settings hold for all later draws until they are set again.
 */
#include "engine/gl/Target.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace engine {

DrawTarget::DrawTarget(ivec2 size) : texture_(make<Texture>(size, Texture::Format::Colour)) {
    glGenFramebuffers(1, &frame_);
    glGenRenderbuffers(1, &depth_);
    glBindRenderbuffer(GL_RENDERBUFFER, depth_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
    int before = 0;
    // The framebuffer in use is remembered, so a target can be made in the middle of drawing to
    // another.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_->id(), 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_);
    const bool good = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    glBindFramebuffer(GL_FRAMEBUFFER, uint32_t(before));
    if (!good) throw std::runtime_error("this device can't draw into a texture");
}

DrawTarget::~DrawTarget() {
    glDeleteFramebuffers(1, &frame_);
    glDeleteRenderbuffers(1, &depth_);
}

void DrawTarget::use() const {
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, size().x, size().y);
}

void DrawTarget::clear(const Colour& colour) const {
    int before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    clearTarget(colour);
    glBindFramebuffer(GL_FRAMEBUFFER, uint32_t(before));
}

void useScreen(ivec2 size, ivec2 low) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(low.x, low.y, size.x, size.y);
}

void clearTarget(const Colour& colour) {
    // `glClear` obeys the depth mask: after `setDepth` with `write` off, the old depth would stay.
    // The mask is left on afterwards.
    glDepthMask(GL_TRUE);
    glClearColor(colour.r, colour.g, colour.b, colour.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void clearPart(ivec2 low, ivec2 size, const Colour& colour) {
    // Clearing ignores the viewport and heeds only the scissor, which is off again at the end,
    // whatever it was before.
    glEnable(GL_SCISSOR_TEST);
    glScissor(low.x, low.y, size.x, size.y);
    clearTarget(colour);
    glDisable(GL_SCISSOR_TEST);
}

void clearDepth() {
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
}

void setBlend(Blend blend) {
    if (blend == Blend::None) return glDisable(GL_BLEND);
    glEnable(GL_BLEND);
    // Opacity adds up on its own, so that pictures in targets can be laid over others later.
    const uint32_t from = blend == Blend::Premultiplied ? GL_ONE : GL_SRC_ALPHA;
    const uint32_t to = blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA;
    // With `Alpha`, opacity 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75; weighting it by itself as
    // the colours are would give 0.5. `Add` leaves the target's opacity as it is.
    glBlendFuncSeparate(from, to, blend == Blend::Add ? GL_ZERO : GL_ONE, blend == Blend::Add ? GL_ONE : to);
}

void setDepth(bool test, bool write) {
    // With the test off OpenGL writes no depth either, so `write` matters only together with
    // `test`.
    test ? glEnable(GL_DEPTH_TEST) : glDisable(GL_DEPTH_TEST);
    glDepthMask(write);
}

void setCulling(bool on, bool inward) {
    on ? glEnable(GL_CULL_FACE) : glDisable(GL_CULL_FACE);
    // A mirroring projection turns the winding of every triangle round, so the front is then the
    // clockwise side.
    glFrontFace(inward ? GL_CW : GL_CCW);
}

}  // namespace engine
