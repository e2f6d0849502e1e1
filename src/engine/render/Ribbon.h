#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/render/Renderer.h"

namespace engine {

/// A band through points that always shows its broad side to the camera.
class Ribbon : public Renderer {
public:
    float width = 0.1f;
    float endWidth = 0.1f;
    Colour colour;
    Colour endColour;
    /// Multiplies the width, to go with a scaled parent.
    void setWidthFactor(float factor) { widthFactor_ = factor; }

    FIELDS(Ribbon, width, endWidth, colour, endColour)

protected:
    /// Adds the band; a point's `progress` runs from 0 at the beginning to 1 at the end.
    void drawThrough(Drawing& drawing, const std::vector<vec3>& points, const std::vector<float>& progress) const;

private:
    float widthFactor_ = 1;
};

/// Connects fixed points, given as seen from the object.
class Line : public Ribbon {
public:
    std::vector<vec3> points;

    FIELDS_AND_BASE(Line, Ribbon, points)

    void draw(Drawing& drawing) override;
};

/// Stays for a while where the object has been.
class Trail : public Ribbon {
public:
    float time = 0.3f;  ///< seconds until it has gone

    void clear();

    FIELDS_AND_BASE(Trail, Ribbon, time)
    CALLS(Trail, clear)

    void onEnable() override;
    bool changesWithTime() const override { return true; }
    void advance(float seconds) override;
    void draw(Drawing& drawing) override;

private:
    std::vector<vec3> points_;  // the oldest first
    std::vector<float> ages_;   // as parts of `time`
};

}  // namespace engine
