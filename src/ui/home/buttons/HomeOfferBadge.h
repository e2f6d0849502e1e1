#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace Runtime {

/// A button of the home screen that is there for a while only: it pops up, and shrinks away.
class HomeOfferBadge : public engine::Component {
public:
    void Show();
    void Leave();
    void ForceHide();

    FIELDS(HomeOfferBadge)

private:
    engine::Tween _tween;
    bool _isShown = false;
};

/// Arena fights are not disturbed by the sound.
void AnnounceOffer(const char* soundId);

}  // namespace Runtime
