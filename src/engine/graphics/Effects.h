#pragma once
#include "engine/draw/Silhouette.h"
#include "engine/graphics/Gradient.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Changes how the graphics on the same object look. Effects work in the order of their components. Like graphics, they
/// have a setter for all that changes while it is seen.
class Effect : public Component, public GraphicEffect {
public:
    void apply(const Graphic& graphic, DrawList& list) final;

    void onEnable() override { refresh(); }
    void onDisable() override { refresh(); }
    /// Paints the object's graphics anew.
    void refresh();

    FIELDS(Effect)

protected:
    virtual void change(std::vector<Quad>& quads) const = 0;
};

/// Colours from top to bottom, multiplied with the graphic's own.
class GradientEffect : public Effect {
public:
    void setGradient(const Gradient& value);
    void setBatching(bool value) { batching_ = value; }

    static void describe(Fields<GradientEffect>& f);

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    Gradient gradient_;
    bool batching_ = true;  // stored only
};

/// Colours from top to bottom in place of the graphic's own.
class GradientFill : public Effect {
public:
    void setGradient(const Gradient& value);

    static void describe(Fields<GradientFill>& f);

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    Gradient gradient_;
};

/// A soft shadow beneath the graphic, or inside its edge.
class DropShadow : public Effect {
public:
    vec2 shift{0, -8};
    float softness = 20;
    float grow = 0;
    bool inset = false;

    const Colour& colour() const { return colour_; }
    void setColour(const Colour& value);

    static void describe(Fields<DropShadow>& f);

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    Colour colour_{0.2f, 0.1f, 0.05f, 0.35f};
};

class Outline : public Effect {
public:
    float width = 6;

    void setColour(const Colour& value);

    static void describe(Fields<Outline>& f);

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    Colour colour_;
};

/// Draws without colour: what is locked or cannot be pressed.
class ColourAdjust : public Effect {
public:
    float grey = 1;

    FIELDS(ColourAdjust, grey)

protected:
    void change(std::vector<Quad>& quads) const override;
};

/// Light around the graphic.
class Glow : public Effect {
public:
    Colour colour{1, 0.78f, 0.25f, 0.8f};
    float width = 30;

    void setStrength(float value);  ///< 0 to 1

    static void describe(Fields<Glow>& f);

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    float strength_ = 1;
};

/// A band of light runs over the graphic again and again.
class Shine : public Effect {
public:
    float every = 3;  ///< seconds
    float takes = 0.7f;
    float width = 0.25f;  ///< of the graphic

    void onUpdate() override;

    FIELDS(Shine, every, takes, width)

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    float place_ = -1;  // of the band's middle, from left to right; -1 between two runs
};

/// Blurs upwards and downwards, as fast reels do.
class Blur : public Effect {
public:
    float length = 60;  ///< pixels at full strength

    void setStrength(float value);  ///< 0 to 1

    static void describe(Fields<Blur>& f);

protected:
    void change(std::vector<Quad>& quads) const override;

private:
    float strength_ = 0;
};

}  // namespace engine
