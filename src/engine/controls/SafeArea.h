#pragma once
#include "engine/ui/Rect.h"

namespace engine {

/// Keeps a screen's root clear of notches and round corners.
class SafeArea : public Component {
public:
    void recompute();

    FIELDS(SafeArea)
    void onEnable() override { recompute(); }
};

}  // namespace engine
