/*
 * Turns messages about earned money and level-up experience into pooled objects that fly to their
 * targets. Each handler finds the target and works out the starting place at once, then starts a
 * coroutine that rents the object and hands both over. For money the target hears of the amount
 * before the rent begins and is called again if the rent fails, so that it does not go on waiting
 * for a flight that never started. A modal about to open ends the flights below this layer.
 */
#include <algorithm>

#include "app/ui/BaseControl.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "engine/bus/Hub.h"
#include "looting/ui/LootingPlayerInfoControl.h"
#include "ui/common/SeenOn.h"
#include "ui/common/money/CurrencyParticle.h"
#include "ui/common/money/CurrencyParticleTarget.h"
#include "ui/common/money/LevelUpExpParticle.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::vec3;

/// The layer over all windows on which currencies fly from where they were earned to their counters.
class UIParticleActivity : public BaseActivity {
public:
    Task<> Initialize(engine::Args) override {
        BeginLife();
        Listen<DisplayCurrencyParticleMessage>(
            UIScope{}, [this](const DisplayCurrencyParticleMessage& message) { HandleMessage(message); });
        Listen<DisplayLevelUpParticleMessage>(
            UIScope{}, [this](const DisplayLevelUpParticleMessage& message) { HandleMessage(message); });
        Listen<WillEnterModalMessage>(UIScope{}, [this] { LandAll(); });
        return {};
    }
    FIELDS_AND_BASE(UIParticleActivity, BaseActivity)

private:
    static constexpr const char* CURRENCY = "ui-particle-currency";
    static constexpr const char* LEVEL_UP = "ui-particle-level-up";

    // The target is told of the amount before the object is rented, as the rent may take a while.
    // Zero and negative amounts, and currencies without a target in the scene, end here before
    // anything has been announced.
    void HandleMessage(const DisplayCurrencyParticleMessage& message) {
        if (message.Number <= 0) return;
        const Ref<CurrencyParticleTarget> target = FindTarget(message.MoneyType);
        if (!target) return;
        target->StartWaitingParticle(message.Number);
        run(SpawnParticleAsync(message, PlaceOf(message), target));
    }

    void HandleMessage(const DisplayLevelUpParticleMessage& message) {
        if (const auto target = engine::scene().find<LootingPlayerInfoControl>())
            run(SpawnParticleAsync(message, PlaceOf(message), target));
    }

    /// Nothing flies across a window that opens.
    void LandAll() {
        // Flights are found through the parent that Rent gives them.
        for (const auto& flight : object().findAllBelow<CurrencyParticle>()) flight->LandAtOnce();
        for (const auto& flight : object().findAllBelow<LevelUpExpParticle>()) flight->OnLastParticleFinished();
    }

    static Ref<CurrencyParticleTarget> FindTarget(MoneyType moneyType) {
        Ref<CurrencyParticleTarget> best;
        // The strict comparison keeps the first of equals: priorities 1, 3 and 3 give the second
        // target found.
        for (const auto& target : engine::scene().findAll<CurrencyParticleTarget>())
            if (target->MoneyType() == moneyType && (!best || target->Priority() > best->Priority())) best = target;
        return best;
    }

    // Message, place and target are taken by value, because the handler has long returned when the
    // coroutine goes on after its wait.
    Task<> SpawnParticleAsync(DisplayCurrencyParticleMessage message, vec3 place, Ref<CurrencyParticleTarget> target) {
        Ref<engine::Object> flight;
        try {
            flight = co_await Rent(CURRENCY);
        } catch (...) {
            // Settles the amount announced by StartWaitingParticle, since no particle will arrive
            // to do so. The target is checked again because it may have gone during the wait.
            if (target) target->TriggerWhenAnyParticleFinished(message.Number);
            throw;
        }
        run(flight->get<CurrencyParticle>()->InitData(message.Number, message.MoneyType, target, place,
                                                      &Get<PoolManager>(), message.MaxParticle, false));
    }

    Task<> SpawnParticleAsync(DisplayLevelUpParticleMessage message, vec3 place, Ref<LootingPlayerInfoControl> target) {
        const Ref<engine::Object> flight = co_await Rent(LEVEL_UP);
        flight->get<LevelUpExpParticle>()->InitData(message.Number, place, target, &Get<PoolManager>());
    }

    Task<Ref<engine::Object>> Rent(const char* address) {
        const Ref<engine::Object> flight = co_await Get<PoolManager>().Rent(address, true, destroyToken());
        flight->setParent(&object());
        // Scale and rotation count relative to the parent, so they are set after it; a pooled
        // object may still carry those of its last use.
        flight->setLocalScale(1);
        flight->setLocalRotation(engine::NoRotation);
        co_return flight;
    }

    /// Within this layer, as of now: it moves with the camera, which another mode may have changed before the flight
    /// begins.
    vec3 PlaceOf(const auto& message) const {
        return object().toLocal(message.WorldSpace ? SeenOn(object(), message.SpawnPosition) : message.SpawnPosition);
    }
};
COMPONENT(UIParticleActivity);

}  // namespace Runtime
