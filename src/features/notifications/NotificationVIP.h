#pragma once
#include "core/types/Products.h"
#include "engine/scene/Object.h"

namespace engine {
class Text;
}

namespace Runtime {

struct IAPConfigItem;
struct SubscriptionIAPConfigItem;

/// The VIP points that a product brings: `<vip-chip/>`. It is no red dot.
class NotificationVIP : public engine::Component {
public:
    // With `shouldPassCondition` it shows only once the club is open.
    void Initialize(const IAPConfigItem& configItem, bool shouldPassCondition);
    void Initialize(const SubscriptionIAPConfigItem& configItem, bool shouldPassCondition);
    void ShowProduct(IAPProductId productId);  ///< of either table, with the condition

    void onEnable() override;

    static void describe(engine::Fields<NotificationVIP>& f);

private:
    void Show(int points, const char* form, bool shouldPassCondition);

    engine::Ref<engine::Text> _numberText;
    std::vector<engine::Ref<engine::Object>> _visuals;
    IAPProductId _productId{};
    bool _selfInit = true;  ///< shows its own product whenever it appears
    bool _isSmall = false;
};

}  // namespace Runtime
