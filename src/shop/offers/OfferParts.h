// What the sources of offers, sales and clubs share. Not for headers.
#pragma once
#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "shop/ui/StoreButton.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime::Offer {

PlayerShopOperation& Shop();
/// Those who open an offer by themselves do so once a session.
void MarkAsShown(SessionDisplayPopupType type);

/// Registers with a feature's clock, if there is one, for this opening.
template <class Listener, class Timer>
void Follow(Listener* listener, const Ref<Timer>& timer) {
    if (!timer) return;
    listener->WhenClosed([listener, timer] { timer->UnregisterUI(listener); });
    timer->RegisterUI(listener);
}

void ShowTime(Countdown& countdown, double seconds);  ///< as a feature's clock has told it
void ShowProgress(Text& text, engine::Slider& bar, int have, int need);
Task<> ShowReward(Ref<ResourceItemControl> cell, const ResourceData& reward);

/// Grants, saves and presents. The caller has recorded the claim in the same frame.
void Hand(const ResourceRows& rewards, ResourceEarnSourceType source, const std::string& sourceId, engine::vec3 from);
/// From the middle of the screen to where the offer is found again.
void FlyHome(FlyIconType icon, float stayTime);

}  // namespace Runtime::Offer
