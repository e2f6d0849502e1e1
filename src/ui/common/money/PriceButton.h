#pragma once
#include <functional>
#include <optional>
#include <string>

#include "core/resources/ResourceData.h"
#include "core/types/Tracking.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Text;
}

namespace Runtime {

/// Paying with what the player owns, where there is no `PriceButton` to do it.
struct Payment {
    static bool CanPay(const ResourceData& price);
    /// Who lacks the price is led to more of it; `direct` as for `DataUtils::TriggerGoToLackResource`.
    static bool CanPayElseLead(const ResourceData& price, bool direct = true);
    /// The same, and takes the price.
    static bool TryPay(const ResourceData& price, ResourceSpendSourceType source, const std::string& sourceId = "",
                       bool direct = true);
};

/// The behaviour of `<price-button/>` and `<gem-button/>`. Once it has a price it shows amount and icon, follows the
/// balance, and leads a player who lacks the price to more. Until then it leaves its button alone.
class PriceButton : public engine::Component {
public:
    bool direct = true;  ///< off: tells where there is more, in place of offering it

    void SetPrice(const ResourceData& price);  ///< nothing is shown as "Free"
    const std::optional<ResourceData>& Price() const { return _price; }
    /// A tap takes the price, calls `bought` and saves. What is sold only once must say `SetAvailable(false)` there.
    void OnBuy(ResourceSpendSourceType source, std::string sourceId, std::function<void()> bought);
    /// For an operation that takes the price itself: a tap calls it only when the player can pay.
    void OnCanPay(std::function<void()> buy);
    /// Off: grey and deaf, whatever the balance.
    void SetAvailable(bool isAvailable);

    void onEnable() override;
    void onDisable() override { _subscriptions.dispose(); }

    static void describe(engine::Fields<PriceButton>& f);

private:
    void Watch();
    void ShowLook();

    engine::Ref<engine::Image> _priceIcon;
    engine::Ref<engine::Text> _priceLabel;
    std::optional<ResourceData> _price;
    bool _isAvailable = true;
    LoadedIcon _loadedIcon;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
