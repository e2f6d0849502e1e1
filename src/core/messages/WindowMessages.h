#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Ref.h"

namespace engine {
class Modal;
}

namespace Runtime {

template <class Data = void>
class BaseModal;
template <>
class BaseModal<void>;  // any modal of the game, whatever its data
class IModalData;
class IScreenData;

// Those that hold texts or references have constructors: some compilers destroy plain aggregates twice when they are
// written inside a co_await expression.

/// Push the modal whose id is ResourcePath, handing it Args.
struct ShowModalMessage {
    ShowModalMessage(std::string path, engine::Ref<IModalData> args, bool playAnimation = true, bool loadAsync = true)
        : ResourcePath(std::move(path)), Args(std::move(args)), PlayAnimation(playAnimation), LoadAsync(loadAsync) {}

    std::string ResourcePath;
    engine::Ref<IModalData> Args;
    bool PlayAnimation;
    bool LoadAsync;
};

/// Close all modals, then push one.
struct HideAllAndShowModalMessage : ShowModalMessage {
    using ShowModalMessage::ShowModalMessage;
};

/// Close the top modal.
struct HideModalMessage {
    bool PlayAnimation = false;
};

/// Close modals from the top: every modal when NumberModal is 0 or less, otherwise at most NumberModal of them.
struct HideAllModalMessage {
    bool PlayAnimation = false;
    int32_t NumberModal = 0;
};

/// Close every modal above Modal (a modal of the window-navigation component).
struct HideModalsAboveMessage {
    HideModalsAboveMessage(bool playAnimation, engine::Ref<engine::Modal> modal)
        : PlayAnimation(playAnimation), Modal(std::move(modal)) {}

    bool PlayAnimation;
    engine::Ref<engine::Modal> Modal;
};

/// Push the screen whose id is ResourcePath, handing it Args.
struct ShowScreenMessage {
    ShowScreenMessage(std::string path, engine::Ref<IScreenData> args, bool playAnimation = true, bool loadAsync = true)
        : ResourcePath(std::move(path)), Args(std::move(args)), PlayAnimation(playAnimation), LoadAsync(loadAsync) {}

    std::string ResourcePath;
    engine::Ref<IScreenData> Args;
    bool PlayAnimation;
    bool LoadAsync;
};

/// Close the top screen.
struct HideScreenMessage {
    bool PlayAnimation = false;
};

/// Show the activity (full-screen overlay: loading, particles, next stage ...) whose id (an ActivityIds value) is
/// ResourcePath, handing it Data.
struct ShowActivityMessage {
    ShowActivityMessage(std::string path, bool playAnimation = true, engine::Ref<engine::Shared> data = nullptr)
        : ResourcePath(std::move(path)), PlayAnimation(playAnimation), Data(std::move(data)) {}

    std::string ResourcePath;
    bool PlayAnimation;
    engine::Ref<engine::Shared> Data;
};

/// Hide the activity ResourcePath.
struct HideActivityMessage {
    HideActivityMessage(std::string path, bool playAnimation)
        : ResourcePath(std::move(path)), PlayAnimation(playAnimation) {}

    std::string ResourcePath;
    bool PlayAnimation;
};

/// A modal finished its initialisation.
struct InitializedModalMessage {
    engine::Ref<BaseModal<>> Modal;
};

/// A modal is about to open.
struct WillEnterModalMessage {
    engine::Ref<BaseModal<>> Modal;
};

/// A modal finished opening (also published by the confirm dialog).
struct DidEnterModalMessage {
    engine::Ref<BaseModal<>> Modal;
};

/// A modal is about to close, with its ShouldDisplayHomeProgress flag.
struct WillPopExitModalMessage {
    engine::Ref<BaseModal<>> Modal;
    bool ShouldDisplayHomeProgress = false;
};

/// A modal was cleaned up.
struct CleanupModalMessage {
    engine::Ref<BaseModal<>> Modal;
};

struct OpenedCharacterModalMessage {};

struct OpenedCurrentWorldModalMessage {};

struct OpenedEquipmentInfoModalMessage {};

struct OpenedFightBossModalMessage {};

struct OpenedLootingEquipmentInfoModalMessage {};

struct OpenedLootingModalMessage {};

struct OpenedLootingRewardsModalMessage {};

struct OpenedNewStageModalMessage {};

struct OpenedPetSheetMessage {};

struct OpenedVaultModalMessage {};

struct OpenedZombieCollectionModalMessage {};

struct OpenedZombieDetailModalMessage {};

struct OpenedZombieHuntZoneDetailModalMessage {};

struct OpenedZombieHuntZoneModalMessage {};

struct OpendUpgradeModalMessage {};

struct OpenFightArenaModalMessage {};

struct OpenEventOfferManagerModalMessage {};

struct OpenEventOfferManagerItemModalMessage {};

struct InitializedGachaModalMessage {};

struct InitializedShopCurrencySheetMessage {};

struct InitializedShopPetSheetMessage {};

struct InitializedTacticalChestModalMessage {};

struct InitializedTacticalGachaResultMessage {};

struct ClosedLootingRewardsModalMessage {};

struct ClosedNewStageModalMessage {};

struct ClosedTacticalGachaResultMessage {};

struct FinishedSetupShopModalMessage {};

struct SurvivalSheetLoadedMessage {};

struct SurvivorCharacterSheetReadyMessage {};

struct SurvivorCharacterCollectionSheetReadyMessage {};

}  // namespace Runtime
