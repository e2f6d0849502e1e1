#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// A graphic that effects on its object can change.
class Painted : public Graphic {
public:
    void paint(DrawList& list) final;

    FIELDS_AND_BASE(Painted, Graphic)

protected:
    virtual void draw(std::vector<Quad>& quads) = 0;
};

}  // namespace engine
