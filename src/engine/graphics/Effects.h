#pragma once
#include "engine/draw/Silhouette.h"
#include "engine/graphics/Gradient.h"
#include "engine/scene/Object.h"

namespace engine {

/// Changes how the graphics on the same object look. Effects work in the order of their components.
class Effect : public Component {
public:
    /// What the graphic has painted begins at `first`.
    virtual void apply(std::vector<Quad>& quads, size_t first) const = 0;

    void onEnable() override { refresh(); }
    void onDisable() override { refresh(); }
    /// Paints the object's graphics anew.
    void refresh();

    FIELDS(Effect)
};

/// Colours from top to bottom, multiplied with the graphic's own.
class GradientEffect : public Effect {
public:
    Gradient gradient;
    bool batching = true;  ///< stored only

    void setGradient(const Gradient& value);
    void setBatching(bool value) { batching = value; }
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(GradientEffect, gradient, batching)
};

/// Colours from top to bottom in place of the graphic's own.
class GradientFill : public Effect {
public:
    Gradient gradient;

    void setGradient(const Gradient& value);
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(GradientFill, gradient)
};

/// A soft shadow beneath the graphic, or inside its edge.
class Shadow : public Effect {
public:
    Colour colour{0.2f, 0.1f, 0.05f, 0.35f};
    vec2 shift{0, -8};
    float softness = 20;
    float grow = 0;
    bool inset = false;

    void setColour(const Colour& value);
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(Shadow, colour, shift, softness, grow, inset)
};

class Outline : public Effect {
public:
    Colour colour;
    float width = 6;

    void setColour(const Colour& value);
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(Outline, colour, width)
};

/// Draws without colour: what is locked or cannot be pressed.
class ColourAdjust : public Effect {
public:
    float grey = 1;

    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(ColourAdjust, grey)
};

/// Light around the graphic.
class Glow : public Effect {
public:
    Colour colour{1, 0.85f, 0.4f, 1};
    float strength = 1;  ///< 0 to 1
    float width = 30;

    void setStrength(float value);
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(Glow, colour, strength, width)
};

/// A band of light runs over the graphic again and again.
class Shine : public Effect {
public:
    float every = 3;  ///< seconds
    float takes = 0.7f;
    float width = 0.25f;  ///< of the graphic

    void onUpdate() override;
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(Shine, every, takes, width)

private:
    float place_ = -1;  // of the band's middle; outside 0 to 1 nothing shows
};

/// Blurs upwards and downwards, as fast reels do.
class Blur : public Effect {
public:
    float strength = 0;  ///< 0 to 1
    float length = 60;   ///< pixels at full strength

    void setStrength(float value);
    void apply(std::vector<Quad>& quads, size_t first) const override;

    FIELDS(Blur, strength, length)
};

}  // namespace engine
