/*
 * Shows the badge of one feature: Initialize takes the data and asks for the icon by feature type,
 * and a tap publishes a toast that names the feature.
 */
#include "ui/home/road/UnlockFeatureItemControl.h"

#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/UIExtensions.h"
#include "engine/text/Format.h"
#include "ui/common/Words.h"

namespace Runtime {

COMPONENT(UnlockFeatureItemControl);

engine::Task<> UnlockFeatureItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    MemoryExtensions::BeginGet(args).Get(_data);
    UIExtensions::SetClickListener(_button, [this] { OnClick(); });
    // Initialize doesn't wait for the picture; the token ties the load to the life of this
    // control.
    _loadedIcon.Replace({_icon}, UISpriteKeys::GetSpriteUnlockFeature(_data->featureType), lifeCycleCts.token());
}

void UnlockFeatureItemControl::OnClick() const {
    const std::string name = Words(LocalizeKeys::GetUnlockFeatureName(_data->featureType, 0, EventId::None));
    // The name is coloured before it goes into the sentence, so the colour covers the name alone.
    const std::string text = engine::formatText(Words(LocalizeKeys::UNLOCK_FEATURE_DESCRIPTION), InColor("hint", name));
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{text, ToastType::Warning});
}

}  // namespace Runtime
