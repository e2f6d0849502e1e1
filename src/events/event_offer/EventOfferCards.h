#pragma once
#include "app/ui/BaseControl.h"

namespace Runtime {

class ItemFace;

struct EventOfferCardData : engine::Shared {
    explicit EventOfferCardData(int32_t id) : id(id) {}
    int32_t id;  ///< of the manager, or of the stall
};

/// A manager of the event world: the face in the frame of its rarity.
class EventOffersManagerItemControl : public DataControl<EventOfferCardData> {
public:
    static void describe(engine::Fields<EventOffersManagerItemControl>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<EventOfferCardData> data) override;

    engine::Ref<ItemFace> _face;
};

/// The renovation of a stall there: its food.
class EventOfferRenovateSimpleItemControl : public DataControl<EventOfferCardData> {
public:
    static void describe(engine::Fields<EventOfferRenovateSimpleItemControl>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<EventOfferCardData> data) override;

    engine::Ref<ItemFace> _face;
};

}  // namespace Runtime
