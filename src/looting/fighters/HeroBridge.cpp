/*
 * Dresses the hero's body, gives it a pet and keeps the look in step with the player's gear and
 * skin. CreateModel3DAsync hooks up the clips first, then Dress subscribes to the change messages
 * and builds the whole look, and the pet is rented last. Later messages renew single slots or the
 * whole look through the same equipmentHolder. Destroy cuts the subscriptions before it takes the
 * holder down, since their handlers use it.
 */
#include "looting/fighters/HeroBridge.h"

#include "characters/CharacterHUD.h"
#include "characters/CharacterLootingEquipmentHolder.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/util/CostumeIds.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/RoadThings.h"

namespace Runtime::Looting {

using engine::Ref;
using engine::Task;

COMPONENT(HeroBridge);

namespace {

const char* AttackClipOf(CharacterAnimType type) {
    using enum CharacterAnimType;
    switch (type) {
        case MeleeStab:
            return "Melee Stab";
        case ShootOneHand:
            return "Ranged Shoot One Hand";
        case ShootTwoHand:
            return "Ranged Shoot Two Hand";
        case Throw:
            return "Ranged Throw";
        case Swing:
            return "Ranged Swing";
        case ShootTwoHandB:
            return "Ranged Shoot Two Hand B";
        case ShootTwoHandC:
            return "Ranged Shoot Two Hand C";
        // Types without a case of their own, later additions included, swing the hammer.
        default:
            return "Melee Hammer";
    }
}

}  // namespace

void HeroBridge::describe(engine::Fields<HeroBridge>& f) {
    f.base<CharacterBridge>();
    // equipmentHolder is used without a check, so a prefab must have it. The time bar may be
    // missing, and each use of it here tests for that.
    FIELD_LIST(HeroBridge, equipmentHolder)
    OPTIONAL_LIST(HeroBridge, crateLootingTimeBar)
}

Task<> HeroBridge::CreateModel3DAsync(Ref<CharacterData> data, engine::Token token) {
    InitializeAnimationEvents(equipmentHolder->object());
    // The holder gets a question instead of a value, because the state changes long after this
    // line has run.
    equipmentHolder->isWalkingToLoot = [this] { return CurrentStateType() == CharacterStateType::MoveToLoot; };
    SetAnimation("Idle", 1, true);  // the body still remembers the clip of its former life
    SetCrateLootingTimeBarVisual(false);
    // Virtual: the arena's hero dresses from its record at this point and takes out no
    // subscriptions.
    co_await Dress(data, token);

    const Ref<engine::Object> holder = co_await Get<PoolManager>().Rent(GetPetPrefabName(), true, token);
    battlePet = holder->get<Looting::BattlePet>();
    battlePet->Initialize(petTargetTransform->position());
    co_await battlePet->UpdateVisual(data->petInfo, token);
}

const char* HeroBridge::GetPetPrefabName() const { return PrefabKeys::LOOTING_PET; }

void HeroBridge::Destroy() {
    _subscriptions.dispose();
    equipmentHolder->DeInitialize();
    CharacterBridge::Destroy();
}

// ---- Clothes

Task<> HeroBridge::Dress(Ref<CharacterData>, engine::Token) {
    using Slot = LootingEquipmentCostumeType;
    // The message's index is cast to the slot unchecked, so both numberings have to agree.
    _subscriptions += WorldMessenger::Subscribe<UpdatedLootingEquipmentMessage>(
        LootingScope{}, [this](const auto& message) { EquipEquipment(Slot(message.UpdatedSlotIndex)); });
    _subscriptions += WorldMessenger::Subscribe<ChangeLootingSkinMessage>(LootingScope{}, [this](const auto& message) {
        // Any id but 0 touches just the slot its costume belongs to. With 0 the six listed slots
        // are all looked up anew.
        if (message.SkinId != 0) return EquipEquipment(CostumeConfigExtensions::GetLootingCostumeType(message.SkinId));
        for (const Slot slot : {Slot::Hat, Slot::Melee, Slot::Gun, Slot::Shirt, Slot::Shoe, Slot::Glove})
            EquipEquipment(slot);
    });
    _subscriptions += WorldMessenger::Subscribe<ChangedSkinMessage>(EquipmentScope{}, [this](const auto& message) {
        // Stored first, because UpdateVisual3D builds the look from id. The rebuild then runs on
        // its own, with nobody waiting for it.
        id = message.Id;
        isFemale = message.IsFemale;
        engine::run(UpdateVisual3D());
    });
    // Not a coroutine, so the subscriptions stand as soon as Dress is called, before the first
    // look is ready.
    return UpdateVisual3D();
}

Task<> HeroBridge::UpdateVisual3D() {
    HeroLook look = HeroLook::OfPlayer();
    look.characterId = id;
    return equipmentHolder->Dress(std::move(look), false);
}

// Equips what the save holds for the slot, or 0 when the slot is empty or the player's look
// doesn't show that piece: gear 12, worn but not shown, is passed on as 0.
void HeroBridge::EquipEquipment(LootingEquipmentCostumeType slot) {
    const PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
    const auto gear = looting.GetLootingEquipmentData(uint8_t(slot));
    engine::run(equipmentHolder->Equip(CostumeConfigExtensions::ConvertToCostumePositionType(slot),
                                       gear && HeroLook::OfPlayer().Shows(gear->Id) ? gear->Id : 0, false,
                                       looting.GetEquippedEquipmentIds()));
}

// ---- Clips and bars

void HeroBridge::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    equipmentHolder->SetAnimation(animation, animationSpeed, forceUpdate);
}

void HeroBridge::PlayAttackAnimation(CharacterAnimType type, float animationSpeed) {
    SetAnimation(AttackClipOf(type), animationSpeed);
}

void HeroBridge::SetCharacterHealthBarVisual(bool isVisible) {
    CharacterBridge::SetCharacterHealthBarVisual(isVisible);
    // Goes whichever way the health bar is switched, so that a call here doesn't leave both bars
    // showing.
    if (crateLootingTimeBar) crateLootingTimeBar->SetVisibility(false);
}

void HeroBridge::UpdateCrateLootingTimeBar(float lootingTimePercent) {
    if (crateLootingTimeBar) crateLootingTimeBar->UpdateProgress(lootingTimePercent);
}

void HeroBridge::SetCrateLootingTimeBarVisual(bool isVisible) {
    if (crateLootingTimeBar) crateLootingTimeBar->SetVisibility(isVisible);
    // Hidden even when isVisible is false: putting the time bar away doesn't bring the health bar
    // back, which takes a separate call.
    characterHUD->SetHealthBarVisibility(false);
}

}  // namespace Runtime::Looting
