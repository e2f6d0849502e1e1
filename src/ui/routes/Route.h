#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/ui/WindowData.h"
#include "core/types/Features.h"
#include "engine/task/Task.h"

namespace Runtime {

/// A way to some place of the game, written down so that it can be judged before it is taken:
///
///     Route::Scene(GameSceneType::LootingGame).Open(ModalIds::LOOTING_FLAG).Needs(UnlockFeatureType::Flag)
///
/// An empty one does nothing.
class Route {
public:
    using Data = engine::Ref<IModalData>;

    static Route Scene(GameSceneType scene, bool playAnimation = true);
    static Route Window(std::string modalId, Data data = {});     ///< over whatever is open
    static Route HomePopup(std::string modalId, Data data = {});  ///< back home, in place of all open windows
    static Route ArenaPopup(std::string modalId, Data data = {});

    // Each answers the route with one thing more.
    Route Open(std::string modalId, Data data = {}) &&;
    Route Then(std::function<engine::Task<>()> lastStep) &&;
    Route Needs(UnlockFeatureType feature) &&;
    Route NotFromEventMap() &&;
    Route WithoutLootingVisual() &&;  ///< its windows needn't wait for the looting scene to be built

    bool IsEmpty() const { return !_scene && _windows.empty() && !_lastStep; }
    /// Takes it, or tells why not and leaves everything as it is. Ends when the last window was asked for.
    static engine::Task<> Follow(Route route);

    static void Warn(std::string text);
    /// The window of a mode. None for the stalls and for the map of the event offer.
    static const char* WindowOf(GameSceneType scene);
    static const char* EventWindowOf(GameSceneType scene);  ///< what shows a panel of the event's map

    // The features' own: FeatureOpeners.cpp
    static Route Arena();
    static Route Looting();
    static Route Vaults();
    static Route Flag();
    static Route LootingBox(int sheetIndex);
    static Route Tactical();
    static Route Pet();
    static Route PetChest();
    static Route ZombieCollection();
    static Route KillBoss();
    static Route ZombieHuntEventGate();
    static Route ZombieHuntWindow(std::string modalId);  ///< one that stands above the hunt's own
    static Route RushEventGate();
    static Route EventOfferGate();
    static Route EventManager(int managerId);
    static Route LootingLesson();
    static int StallToUpgrade();  ///< the first that can still rise, on either map

private:
    struct Modal {
        std::string id;
        Data data;
    };

    bool HasArrived() const;
    bool IsAbandoned() const;

    UnlockFeatureType _feature = UnlockFeatureType::None;
    bool _notFromEventMap = false;
    std::optional<GameSceneType> _scene;
    bool _playAnimation = true;
    bool _waitsForLootingVisual = true;
    bool _closesWindows = false;
    std::vector<Modal> _windows;
    std::function<engine::Task<>()> _lastStep;
};

}  // namespace Runtime
