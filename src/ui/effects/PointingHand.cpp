/*
 * Keeps a shared list of the enabled hands and hides all but one of them. Enabling or disabling a
 * hand changes the list and chooses again, and SeenHand gives the object of the chosen one.
 */
#include "ui/effects/PointingHand.h"

#include <vector>

#include "engine/ui/Rect.h"

namespace Runtime {

/// Only one hand points at a time: the most important, and of equals the newest. The others wait unseen.
class PointingHand : public engine::Component {
public:
    int32_t priority = 0;

    void onEnable() override {
        Pointing().push_back(this);
        Choose();
    }
    void onDisable() override {
        // The list holds plain pointers, so a hand must leave it before it is gone.
        std::erase(Pointing(), this);
        Choose();
    }

    FIELDS(PointingHand, priority)

    static const PointingHand* Chosen() {
        const PointingHand* chosen = nullptr;
        // The >= lets later entries win ties: of priorities 1, 2 and 2 the third is chosen.
        for (const PointingHand* hand : Pointing())
            if (!chosen || hand->priority >= chosen->priority) chosen = hand;
        return chosen;
    }

private:
    static std::vector<PointingHand*>& Pointing() {
        static std::vector<PointingHand*> hands;
        return hands;
    }

    static void Choose() {
        const PointingHand* chosen = Chosen();
        for (const PointingHand* hand : Pointing())
            if (engine::Rect* rect = engine::Rect::of(hand->object())) rect->setHidden(hand != chosen);
    }
};
COMPONENT(PointingHand);

const engine::Object* SeenHand() {
    const PointingHand* hand = PointingHand::Chosen();
    return hand ? &hand->object() : nullptr;
}

}  // namespace Runtime
