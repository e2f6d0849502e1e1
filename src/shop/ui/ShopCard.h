#pragma once
#include "app/ui/WindowLife.h"
#include "core/resources/ResourceData.h"
#include "core/types/Features.h"

namespace Runtime {

/// A card that knows from its markup what it offers. Put one anywhere into a page of the shop, and it is set up with
/// it.
class ShopCard : public BaseWidget {
public:
    /// Sets up every card below an object, in the order of the markup; or only those that follow purchases.
    static engine::Task<> SetUpAll(engine::Ref<engine::Object> page, bool afterPurchase = false);

    /// Looks its row up and fills itself, or hides. Runs at each opening.
    virtual engine::Task<> SetUp() = 0;
    /// Whether its page sets it up again after every purchase.
    virtual bool FollowsPurchases() const { return false; }

    FIELDS_AND_BASE(ShopCard, BaseWidget, _unlockFeatureType)

protected:
    /// Shows or hides the whole card. It stays hidden until its feature is reached.
    void ShowIf(bool isOffered);
    static void ShowRatesOf(const ResourceData& box);  ///< of costumes or of the event world; else nothing

private:
    UnlockFeatureType _unlockFeatureType = UnlockFeatureType::None;
};

}  // namespace Runtime
