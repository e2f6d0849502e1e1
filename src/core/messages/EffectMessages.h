#pragma once
#include <cstdint>
#include <string>

#include "core/resources/ResourceId.h"
#include "core/types/Features.h"
#include "core/types/Resources.h"
#include "engine/base/Math.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// Show a short text toast of the given ToastType.
struct ShowToastMessage {
    std::string Message;
    ToastType Type{};
};

/// Toast a combat-power change.
struct ShowPowerChangeMessage {
    float CurrentPower = 0;
    float DeltaPower = 0;
};

/// Toast a profit change.
struct ShowProfitChangeMessage {
    float CurrentProfit = 0;
    float DeltaProfit = 0;
};

/// Fly at most MaxParticle currency particles of MoneyType for the amount Number from SpawnPosition (world or
/// screen space as WorldSpace says).
struct DisplayCurrencyParticleMessage {
    bool WorldSpace = false;
    engine::BigInt Number;
    engine::vec3 SpawnPosition{};
    Runtime::MoneyType MoneyType{};
    int32_t MaxParticle = 0;
};

/// Show level-up particles for Number at SpawnPosition.
struct DisplayLevelUpParticleMessage {
    bool WorldSpace = false;
    engine::BigInt Number;
    engine::vec3 SpawnPosition{};
};

/// Fly the icon of ResourceId for the amount Number from SpawnPosition (or the default position).
struct DisplayResourceParticleMessage {
    bool WorldSpace = false;
    engine::BigInt Number;
    Runtime::ResourceId ResourceId{};
    engine::vec3 SpawnPosition{};
    bool UseDefaultPosition = false;
};

/// A currency particle reached its counter.
struct FinishedReceiveCurrencyParticle {
    Runtime::MoneyType MoneyType{};
};

/// Fly an icon of FlyIconType to its home button, scaling the target by ScaleTarget, staying StayTime seconds,
/// optionally hiding the target.
struct StartFlyIconMessage {
    engine::vec3 SpawnPosition{};
    Runtime::FlyIconType FlyIconType{};
    bool UseDefaultPosition = false;
    float ScaleTarget = 0;
    float StayTime = 0;
    bool HideTarget = false;
};

/// Fly a resource icon with its amount.
struct ResourceStartFlyIconMessage {
    engine::vec3 SpawnPosition{};
    Runtime::ResourceId ResourceId{};
    bool UseDefaultPosition = false;
    engine::BigInt Number;
};

/// Fly the event-offer next-stage icon with a title text and a character.
struct EventOfferNextStageStartFlyIconMessage {
    engine::vec3 SpawnPosition{};
    std::string TitleText;
    int32_t CharacterId = 0;
};

/// Fly an event-offer manager card icon.
struct EventOfferManagerStartFlyIconMessage {
    engine::vec3 SpawnPosition{};
    bool UseDefaultPosition = false;
    int32_t CharacterId = 0;
};

/// Fly an event-offer renovation card icon.
struct EventOfferRenovateStartFlyIconMessage {
    engine::vec3 SpawnPosition{};
    bool UseDefaultPosition = false;
    int32_t StallId = 0;
};

/// The investor in the world was tapped.
struct ClickInvestorMessage {};

/// Open the invite-helper offer.
struct OpenInviteHelperModalMessage {};

/// Show or hide the return-reward button.
struct EnableReturnRewardButton {
    bool IsEnabled = false;
};

/// All zombie slots are full: let the player pick the slot for ZombieUid.
struct EquipZombiePetWhenFullMessage {
    int64_t ZombieUid = 0;
};

/// Swap the equipped zombie for SelectedZombieUid.
struct SwapEquippedZombieMessage {
    int64_t SelectedZombieUid = 0;
};

}  // namespace Runtime
