/*
 * Declares the component that listens on the message bus and shows flying icons in its container.
 * Each message type has its own private HandleMessage overload, and these meet in two coroutines,
 * of which SpawnFlyIcon adds the search for a target and then calls ShowFlyIcon.
 */
#pragma once
#include "engine/base/Math.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

// The fixed underlying type lets this header pass the enum by value without knowing its values.
enum class FlyIconType : int32_t;
struct DisplayResourceParticleMessage;
struct DisplaySlotMachineLevelUpMessage;
struct EventOfferManagerStartFlyIconMessage;
struct EventOfferNextStageStartFlyIconMessage;
struct EventOfferRenovateStartFlyIconMessage;
struct FlyIconControlData;
struct ResourceStartFlyIconMessage;
struct SimpleFlyIconControlData;
struct SkinFlyToIconMessage;
struct StartFlyIconMessage;

/// Lets the icon of what was just earned or opened fly to its button. A request without an active target shows nothing.
/// A feature's icon is one template in assets/windows/fly-icons, and a `SimpleFlyIconTarget` on its button.
class FlyIconManager : public engine::Component {
public:
    void Initialize();
    void Deinitialize();

    static void describe(engine::Fields<FlyIconManager>& f);

private:
    // This template and StartOf are defined in the source file, which is enough as long as only
    // that file uses them.
    template <class Message>
    void Serve(auto scope);
    void HandleMessage(const StartFlyIconMessage& message);
    void HandleMessage(const DisplayResourceParticleMessage& message);
    void HandleMessage(const SkinFlyToIconMessage& message);
    void HandleMessage(const ResourceStartFlyIconMessage& message);
    void HandleMessage(const EventOfferManagerStartFlyIconMessage& message);
    void HandleMessage(const EventOfferRenovateStartFlyIconMessage& message);
    void HandleMessage(const EventOfferNextStageStartFlyIconMessage& message);
    void HandleMessage(const DisplaySlotMachineLevelUpMessage& message);

    engine::vec3 StartOf(const auto& message, bool isInWorld = false) const;
    // With hideTarget the target's containers stay hidden until the icon lands or showing it
    // fails.
    engine::Task<> SpawnFlyIcon(FlyIconType type, int32_t kind, engine::Ref<SimpleFlyIconControlData> flight,
                                engine::vec3 start, bool hideTarget = false);
    engine::Task<> ShowFlyIcon(std::string controlId, engine::Ref<FlyIconControlData> data, engine::vec3 start);
    void CleanItem(int32_t controlId);

    // Read without a null check whenever a message asks for the default position, and for each
    // slot machine level-up.
    engine::Ref<engine::Object> _defaultPosition;
    engine::Ref<engine::ControlContainer> _container;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
