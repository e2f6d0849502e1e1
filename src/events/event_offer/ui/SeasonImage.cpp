#include "events/event_offer/ui/EventWindow.h"

namespace Runtime {

/// Gives its image a picture of the season that runs: that of a currency, or without one the season's banner.
struct EventOffersBackgroundImage : engine::Component {
    MoneyType money{};
    LoadedIcon _icon;

    void onEnable() override {
        _icon.Show(get<Image>(),
                   money == MoneyType{} ? UISpriteKeys::GetEventOfferBanner(RunningEvent().VisualId())
                                        : UISpriteKeys::GetSpriteMoney(money),
                   destroyToken());
    }

    FIELDS(EventOffersBackgroundImage, money)
};
COMPONENT(EventOffersBackgroundImage);

}  // namespace Runtime
