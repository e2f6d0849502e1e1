#include "app/ui/Window.h"

namespace Runtime {
namespace {

/// On every `<ad-button/>`: it shows a ticket while one would be spent in place of the ad.
struct SkipAdsChangeSpriteButton : engine::Component {
    Ref<Image> iconImage;
    Ref<engine::Sprite> skipAdSprite, normalSprite;
    engine::Subscriptions subscription;

    void onEnable() override {
        if (!engine::has<Singles>()) return;  // the widgets are also drawn without a game
        subscription.add(WorldMessenger::Subscribe<UpdatedResourceMessage>(
            DataScope{}, [this](const UpdatedResourceMessage& message) {
                if (message.ResourceId == ResourceId(MoneyType::SkipAds)) UpdateIcon();
            }));
        UpdateIcon();
    }

    void onDisable() override { subscription.dispose(); }

    void UpdateIcon() {
        const auto resources = Get<SaveLoadManager>().PlayerResourceOperation;
        iconImage->setSprite(resources && resources->IsEnoughResource(MoneyType::SkipAds, 1) ? skipAdSprite
                                                                                             : normalSprite);
    }

    FIELDS(SkipAdsChangeSpriteButton, iconImage, skipAdSprite, normalSprite)
};
COMPONENT(SkipAdsChangeSpriteButton);

}  // namespace
}  // namespace Runtime
