#include "ui/home/road/UnlockFeatureItemControl.h"

#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/UIExtensions.h"
#include "engine/text/Format.h"
#include "ui/common/Words.h"

namespace Runtime {

COMPONENT(UnlockFeatureItemControl);

bool UnlockFeatureItemControl::CanPromise(UnlockFeatureType featureType) {
    using enum UnlockFeatureType;
    static constexpr std::pair<UnlockFeatureType, const char*> windows[] = {
        {Shop, ModalIds::SHOP},
        {Looting, ModalIds::LOOTING_GAME},
        {Equipments, ModalIds::CHARACTER},
        {Arena, ModalIds::PVP_ARENA_GAME},
        {Tactical, ModalIds::LOOTING_TACTICAL_EQUIPMENT},
        {EventRush, ModalIds::RUSH_EVENT_GATE},
        {SquadCollection, ModalIds::SURVIVAL_FAMILY_INFO},
        {BattlePet, ModalIds::LOOTING_PET}};
    for (const auto& [feature, window] : windows)
        if (feature == featureType) return UIManager::HasWindow(window);
    return true;
}

engine::Task<> UnlockFeatureItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    MemoryExtensions::BeginGet(args).Get(_data);
    UIExtensions::SetClickListener(_button, [this] { OnClick(); });
    _loadedIcon.Replace({_icon}, UISpriteKeys::GetSpriteUnlockFeature(_data->featureType), lifeCycleCts.token());
}

void UnlockFeatureItemControl::OnClick() const {
    const std::string name = Words(LocalizeKeys::GetUnlockFeatureName(_data->featureType, 0, EventId::None));
    const std::string text =
        engine::formatText(Words(LocalizeKeys::UNLOCK_FEATURE_DESCRIPTION), InColor("#30AEE4", name));
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{text, ToastType::Warning});
}

}  // namespace Runtime
