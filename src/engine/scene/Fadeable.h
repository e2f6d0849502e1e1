#pragma once

namespace engine {

/// Components whose opacity tweens and clips may change: pictures, groups, models.
class Fadeable {
public:
    virtual ~Fadeable() = default;
    virtual float opacity() const = 0;
    virtual void setAlpha(float alpha) = 0;
};

}  // namespace engine
