/*
 * Small helpers that the offer and club windows share: access to the shop data, progress and
 * reward display, and the handing over of rewards. They keep no state of their own and work on the
 * player's data and the widgets passed in.
 */
#include "shop/offers/OfferParts.h"

namespace Runtime::Offer {

PlayerShopOperation& Shop() { return *Get<SaveLoadManager>().PlayerShopOperation; }

void MarkAsShown(SessionDisplayPopupType type) {
    Get<SaveLoadManager>().PlayerSettingsOperation->AddSessionDisplay(type);
}

void ShowTime(Countdown& countdown, double seconds) {
    // The function always returns the same number, so the countdown stands still until the
    // feature's clock calls again.
    countdown.Show([seconds] { return seconds; });
}

/// Where nothing more is needed the last level is reached.
void ShowProgress(Text& text, engine::Slider& bar, int have, int need) {
    // A need of 0 or less is also kept away from the division below.
    text.setText(need > 0 ? formatText("{0}/{1}", have, need) : Words("max"));
    bar.setValue(need > 0 ? float(have) / float(need) : 1);
}

Task<> ShowReward(Ref<ResourceItemControl> cell, const ResourceData& reward) {
    return MemoryExtensions::InitializeControl(cell, make<ResourceItemControl::Data>(reward));
}

void Hand(const ResourceRows& rewards, ResourceEarnSourceType source, const std::string& sourceId, engine::vec3 from) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    // AddResources returns the rows as granted, and these are displayed instead of the ones asked
    // for.
    const ResourceRows granted = player.PlayerResourceOperation->AddResources(rewards, source, sourceId);
    player.SaveAtEndOfFrame();  // together with what the caller has recorded
    DataUtils::DisplayRewards(granted, from);
}

void FlyHome(FlyIconType icon, float stayTime) {
    WorldMessenger::Publish(
        UIScope{}, StartFlyIconMessage{
                       .FlyIconType = icon, .UseDefaultPosition = true, .ScaleTarget = 0.5f, .StayTime = stayTime});
}

}  // namespace Runtime::Offer
