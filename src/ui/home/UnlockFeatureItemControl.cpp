/*
 * Shows the icon of one feature and, on a tap, a toast that describes its unlocking.
 */
#include "ui/home/UnlockFeatureItemControl.h"

#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/UIExtensions.h"
#include "engine/text/Format.h"

namespace Runtime {

COMPONENT(UnlockFeatureItemControl);

// The base goes first, then the data is taken from the arguments, since both the icon and a later
// tap read the feature type from it.
engine::Task<> UnlockFeatureItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    MemoryExtensions::BeginGet(args).Get(_data);
    UIExtensions::SetClickListener(_button, [this] { OnClick(); });
    _loadedIcon.Show(_icon, UISpriteKeys::GetSpriteUnlockFeature(_data->featureType), lifeCycleCts.token());
}

void UnlockFeatureItemControl::OnClick() const {
    const std::string name =
        LocalizationManager::GetLocalize(LocalizeKeys::GetUnlockFeatureName(_data->featureType, 0, EventId::None));
    // The name gets its colour tags before it is put into the translated sentence, so translations
    // need only a placeholder.
    const std::string text =
        engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::UNLOCK_FEATURE_DESCRIPTION),
                           "<color=#30AEE4>" + name + "</color>");
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{text, ToastType::Warning});
}

}  // namespace Runtime
