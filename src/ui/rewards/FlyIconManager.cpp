/*
 * Turns messages about something earned into icons shown in one container. A handler picks the
 * icon, fills its data and works out the start. It then goes through SpawnFlyIcon, which needs a
 * target in the scene, or straight to ShowFlyIcon, which looks for none. SimpleFlyIconControl, for
 * instance, flies by itself and at the end calls the clean action from its data, which leads back
 * to CleanItem. No message is served before Initialize has run, nor after Deinitialize.
 */
#include "ui/rewards/FlyIconManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/EventMessages.h"
#include "core/messages/RowMessages.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/util/CostumeIds.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/SeenOn.h"
#include "ui/rewards/FlyIconData.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {

using engine::make;
using engine::Ref;
using engine::vec3;

COMPONENT(FlyIconManager);

namespace {

// The first target that takes the type and has the same kind wins; null if there is none. Both
// must match: a box of one resource type never lands on the target of another, although both
// receive Chest. Types without several targets are asked for with kind 0, the default of Kind().
Ref<IBaseFlyIconTriggered> TargetOf(FlyIconType type, int32_t kind) {
    for (const Ref<IBaseFlyIconTriggered>& target : engine::scene().findAll<IBaseFlyIconTriggered>())
        if (target->Receives(type) && target->Kind() == kind) return target;
    return nullptr;
}

std::string ControlOf(FlyIconType type) {
    // The icon of the seven days rewards depends on the player's save, so it is looked up at each
    // flight and not kept.
    if (type != FlyIconType::SevenDaysRewards) return ControlIds::GetFlyIcon(type);
    return ControlIds::GetFlyIcon(type, Get<SaveLoadManager>().PlayerDailyRewardsOperation->SevenDaysRewardType());
}

/// The other types need more than a `StartFlyIconMessage` tells, or have no icon.
bool IsStartedByType(FlyIconType type) {
    using enum FlyIconType;
    // A type missing from this list can be started by a plain StartFlyIconMessage, so a new type
    // that needs more data has to be added here.
    for (const FlyIconType other :
         {EventOfferManager, EventOfferRenovate, EventOfferNextStage, ReturnReward, LootingSkin, Chest, ZombieSkill})
        if (type == other) return false;
    return true;
}

}  // namespace

void FlyIconManager::describe(engine::Fields<FlyIconManager>& f) {
    FIELD_LIST(FlyIconManager, _defaultPosition, _container)
}

template <class Message>
void FlyIconManager::Serve(auto scope) {
    // The type of the message picks the HandleMessage overload. The callback holds a bare this, so
    // the subscription must not outlive the manager.
    _subscriptions +=
        WorldMessenger::Subscribe<Message>(scope, [this](const Message& message) { HandleMessage(message); });
}

void FlyIconManager::Initialize() {
    // Drops what an earlier call subscribed, or a second Initialize would make every message start
    // two icons.
    _subscriptions.dispose();
    Serve<StartFlyIconMessage>(UIScope{});
    Serve<DisplayResourceParticleMessage>(UIScope{});
    Serve<SkinFlyToIconMessage>(UIScope{});
    Serve<ResourceStartFlyIconMessage>(UIScope{});
    Serve<EventOfferManagerStartFlyIconMessage>(UIScope{});
    Serve<EventOfferRenovateStartFlyIconMessage>(UIScope{});
    Serve<EventOfferNextStageStartFlyIconMessage>(UIScope{});
    Serve<DisplaySlotMachineLevelUpMessage>(SlotMachineScope{});
}

void FlyIconManager::Deinitialize() {
    if (_container) run(_container->cleanup());
    _subscriptions.dispose();
}

// The default position wins over whatever SpawnPosition holds. Otherwise only a position in the
// world goes through SeenOn; one from the UI is taken as it is.
vec3 FlyIconManager::StartOf(const auto& message, bool isInWorld) const {
    if (message.UseDefaultPosition) return _defaultPosition->position();
    return isInWorld ? SeenOn(object(), message.SpawnPosition) : message.SpawnPosition;
}

void FlyIconManager::HandleMessage(const StartFlyIconMessage& message) {
    if (!IsStartedByType(message.FlyIconType)) return;
    const auto flight = make<SimpleFlyIconControlData>();
    flight->stayTime = message.StayTime;
    flight->scaleTarget = message.ScaleTarget;
    // Of the types started this way, only Bomb brings a position in the world.
    const vec3 start = StartOf(message, message.FlyIconType == FlyIconType::Bomb);
    run(SpawnFlyIcon(message.FlyIconType, 0, flight, start, message.HideTarget));
}

void FlyIconManager::HandleMessage(const DisplayResourceParticleMessage& message) {
    // No target is looked up on this path, so a missing button does not stop the icon.
    run(ShowFlyIcon(ControlIds::FLY_RESOURCE, make<ResourceFlyIconData>(message.ResourceId, message.Number),
                    StartOf(message, message.WorldSpace)));
}

void FlyIconManager::HandleMessage(const SkinFlyToIconMessage& message) {
    const int skinId = message.configItem.id;
    const auto& skin = Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->GetData(skinId);
    // The costume type serves as the kind, which is what SimpleFlyIconTarget compares, so the skin
    // flies to the button of its own slot.
    run(SpawnFlyIcon(FlyIconType::LootingSkin, int32_t(CostumeConfigExtensions::GetLootingCostumeType(skinId)),
                     make<LootingSkinFlyIconControlData>(skin), message.SpawnPosition));
}

void FlyIconManager::HandleMessage(const ResourceStartFlyIconMessage& message) {
    // The kind is the resource type of the box, matching ResourceFlyIconTarget::Kind().
    run(SpawnFlyIcon(FlyIconType::Chest, int32_t(message.ResourceId.ResourceType()),
                     make<ResourceFlightData>(message.ResourceId), StartOf(message)));
}

void FlyIconManager::HandleMessage(const EventOfferManagerStartFlyIconMessage& message) {
    // The resource id keeps 16 bits of the character id, so ids have to stay within 0 to 65535.
    const ResourceId card(ResourceType::EventCharacterCard, uint16_t(message.CharacterId));
    run(SpawnFlyIcon(FlyIconType::EventOfferManager, 0, make<ResourceFlightData>(card), StartOf(message)));
}

void FlyIconManager::HandleMessage(const EventOfferRenovateStartFlyIconMessage& message) {
    const ResourceId card(ResourceType::EventMachineShard, uint16_t(message.StallId));
    run(SpawnFlyIcon(FlyIconType::EventOfferRenovate, 0, make<ResourceFlightData>(card), StartOf(message)));
}

void FlyIconManager::HandleMessage(const EventOfferNextStageStartFlyIconMessage& message) {
    const auto card = make<EventOfferNextStageFlyIconData>();
    card->characterId = message.CharacterId;
    card->nextStageText = message.TitleText;
    // Rests for half a second and then shrinks to a fifth of its size on the way.
    card->stayTime = 0.5f;
    card->scaleTarget = 0.2f;
    run(SpawnFlyIcon(FlyIconType::EventOfferNextStage, 0, card, message.SpawnPosition));
}

void FlyIconManager::HandleMessage(const DisplaySlotMachineLevelUpMessage& message) {
    const int visualId = Get<SaveLoadManager>().PlayerSlotMachineEventOperation->VisualId();
    run(ShowFlyIcon(ControlIds::GetSlotMachineLevelUpItem(visualId), make<SlotMachineLevelUpFlyIconData>(message.SetId),
                    _defaultPosition->position()));
}

engine::Task<> FlyIconManager::SpawnFlyIcon(FlyIconType type, int32_t kind, Ref<SimpleFlyIconControlData> flight,
                                            vec3 start, bool hideTarget) {
    // Stored before the icon is shown, because the control reads its target from this data when it
    // sets off.
    flight->target = TargetOf(type, kind);
    if (!flight->target) co_return;
    // Hidden only once a target is known and before the icon appears. The arriving icon shows the
    // containers again.
    if (hideTarget) flight->target->ToggleContainer(false);
    try {
        co_await ShowFlyIcon(ControlOf(type), flight, start);
    } catch (...) {
        if (hideTarget && flight->target) flight->target->ToggleContainer(true);  // no icon will bring it back
        throw;
    }
}

engine::Task<> FlyIconManager::ShowFlyIcon(std::string controlId, Ref<FlyIconControlData> data, vec3 start) {
    // Position and clean action are filled in here for all icons, so the handlers leave them
    // unset. The action holds a bare this, so the manager has to outlive the icons it shows.
    data->spawnPosition = _container->object().toLocal(start);
    data->cleanAction = [this](int32_t id) { CleanItem(id); };
    co_await _container->show({controlId}, {data});
}

// This is the instance id that the control hands to its clean action, not the string id it was
// shown by.
void FlyIconManager::CleanItem(int32_t controlId) { run(_container->hide(controlId, true)); }

}  // namespace Runtime
