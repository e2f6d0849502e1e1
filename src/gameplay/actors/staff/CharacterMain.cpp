/*
 * Brings the player's character to life and keeps its stats, looks and pets up to date. Initialize
 * collects the stats from what the player owns, then subscribes to the messages that change them
 * and loads the visual. The pets follow later through UpdateAfterInitStaffs, since their buffs
 * depend on how many staff there are. From then on each change of speed or state is passed on to
 * the pets, which ask here for a free place to stand.
 */
#include "gameplay/actors/staff/CharacterMain.h"

#include <limits>

#include "characters/CharacterEquipmentHolder.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "core/tables/world/VaultConfig.h"
#include "core/util/CollectionExtensions.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/physics/BoxCollider.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/points/ThroughWallPath.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using Gameplay::StatType;

COMPONENT(CharacterMain);
COMPONENT(CharacterMainPetTarget);

void CharacterMain::describe(engine::Fields<CharacterMain>& f) {
    f.base<RoleWorker>();
    FIELD_LIST(CharacterMain, checkMask, _petTargets)
}

// The interface is const but hands out a mutable reference, hence the cast.
Ref<BaseCharacter> CharacterMain::Main() const { return const_cast<CharacterMain*>(this); }

Task<> CharacterMain::Initialize(Ref<CharacterData> characterData) {
    const Ref<MainCharacterData> data = characterData.as<MainCharacterData>();
    _role = data->role;
    _pets.clear();
    // The pet counters are added to and subtracted from, so a character that is initialized again
    // must start from zero.
    _guestOrderInstantly = 0;
    _percentBuffedForEachWorker = _numberOfWorker = 0;

    // Awaited before UpdateStatsFromVaults reads the table.
    co_await Get<DataConfigManager>().Load<VaultConfig>();  // the only one that the launch hasn't loaded
    InitStats(StartStats(data->defaultConfig.GetSpeed(CharacterSpeedType())));
    UpdateStatsFromVaults();
    UpdateStatsFromEquipments();
    UpdateStatsFromCharacterFamily();
    // Taken after the buffs and before the subscriptions, so the starting profit isn't announced
    // as a change.
    _currentTotalProfit = WholePercentProfit();
    Subscribe();
    FollowSpeed(TryGetStat(StatType::AllMoveSpeedMultiplier));
    co_await Load3DVisual();
    co_await Character::Initialize(characterData);
}

void CharacterMain::Subscribe() {
    // Drops the old subscriptions first; a second Initialize would otherwise handle each message
    // twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<UpdatedVaultItemMessage>(
        VaultScope{}, [this](const UpdatedVaultItemMessage& message) { BuffStatByVault(message.Item); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedEquipmentMessage>(
        EquipmentScope{}, [this](const UpdatedEquipmentMessage& message) { OnUpdatedEquipment(message); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedPetMessage>(
        PetScope{}, [this](const UpdatedPetMessage& message) { OnUpdatedPet(message); });
    _subscriptions += WorldMessenger::Subscribe<NewStaffMessage>(StaffScope{}, [this](const NewStaffMessage& message) {
        // Counts those who join later; UpdateStatsFromPets counts the ones who already stand on
        // the stage and overwrites this number.
        if (message.Staff.as<Staff>()) ++_numberOfWorker;
    });
    _subscriptions += WorldMessenger::Subscribe<ChangedSkinMessage>(EquipmentScope{}, [this] { run(Load3DVisual()); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedCharacterFamilyMessage>(
        CharacterScope{}, [this](const UpdatedCharacterFamilyMessage& message) {
            if (!message.LevelUp) return;
            // Measured anew before the buff, so that CheckProfit tells the gain of this level
            // alone and not of earlier silent changes.
            _currentTotalProfit = WholePercentProfit();
            BuffStatByFamily(message.configItem);
            CheckProfit();
        });
}

void CharacterMain::DeInitialize() {
    // First of all, so that no message reaches a character that is being taken down.
    _subscriptions.dispose();
    RoleWorker::DeInitialize();
    for (const Ref<Pet>& pet : _pets) {
        // A pet is shut down before it goes back to the pool, from where it may be rented again.
        pet->DeInitialize();
        Get<PoolManager>().Return(&pet->object());
    }
    _pets.clear();
}

void CharacterMain::UpdateMoveSpeed() {
    RoleWorker::UpdateMoveSpeed();
    for (const Ref<Pet>& pet : _pets) pet->UpdatePetSpeed(moveSpeed);
}

Task<> CharacterMain::Load3DVisual() {
    if (!_equipmentHolder) co_return;
    // The skin has to be ready before tools, hat and clothes are put on it. This also runs after a
    // change of skin, so all four positions are dressed again, and an empty one gets 0.
    co_await _equipmentHolder->Initialize(Get<SaveLoadManager>().PlayerCostumeOperation->CurrentSkinId(), false);
    const PlayerCostumeOperation& costumes = *Get<SaveLoadManager>().PlayerCostumeOperation;
    using enum CostumePositionType;
    for (const CostumePositionType position : {LeftTool, RightTool, Hat, Cloth}) {
        const Ref<PlayerCostumeData> costume = costumes.TryGetEquippedData(position);
        Wear(position, costume ? costume->CostumeId : 0);
    }
}

void CharacterMain::Wear(CostumePositionType position, int costumeId) {
    if (_equipmentHolder) run(_equipmentHolder->Equip(position, costumeId, false));
}

Task<> CharacterMain::ChangeToState(CharacterStateType state) {
    // The pets are told only after the character's own change is complete.
    co_await Character::ChangeToState(state);
    const bool decidesAtOnce =
        CharacterStateTypeExtensions::IsStandByState(state) || CharacterStateTypeExtensions::IsTravelState(state);
    for (const Ref<Pet>& pet : _pets) pet->UpdateStateWhenMainChangeState(decidesAtOnce);
}

Task<> CharacterMain::UpdateAfterInitStaffs() {
    UpdateStatsFromPets();  // at once: what was earned offline is reckoned before the pets are seen
    const engine::Token token = LifeTimeToken();
    // The token ends the wait and the renting below when the character's life ends.
    co_await engine::delay(1, token);
    // A stage or its template may be absent; the pets then get null paths.
    const Ref<StageContainer>& stage = Get<GameplayManager>().StageContainer();
    const Ref<StageTemplateContainer> paths = stage ? stage->TemplateContainer() : nullptr;
    for (const PetPositionType position : {PetPositionType::Left, PetPositionType::Right}) {
        const Ref<engine::Object> object = co_await Get<PoolManager>().Rent(PrefabKeys::PET, true, token);
        const Ref<Pet> pet = object->get<Pet>();
        // Listed before its setup, which isn't awaited, so DeInitialize also returns a pet that is
        // still loading.
        _pets.push_back(pet);
        run(pet->Initialize(this, position, paths ? paths->GoPath() : nullptr, paths ? paths->BackPath() : nullptr));
        // Earlier calls of UpdateMoveSpeed missed this pet, so it gets the current speed here.
        pet->UpdatePetSpeed(moveSpeed);
    }
}

void CharacterMain::ReloadPets() {
    for (const Ref<Pet>& pet : _pets) run(pet->LoadData());
}

Ref<ITarget> CharacterMain::GetPetPositionTarget(PetPositionType positionType, const engine::vec3& checkCenter) {
    // Of places equally far away the first one found wins, so the shuffle lets chance decide
    // between them. It reorders the member list itself.
    CollectionExtensions::Shuffle(_petTargets);
    const float side = positionType == PetPositionType::Right ? 1.f : -1.f;
    Ref<ITarget> best(this);
    float bestDistance = std::numeric_limits<float>::max();
    for (const Ref<CharacterMainPetTarget>& place : _petTargets) {
        const engine::Object& spot = place->object();
        // For the left side, x = 0.5 gives 0.5 * -1 = -0.5 and is skipped. A place at x = 0 serves
        // both sides.
        if (spot.localPosition().x * side < 0) continue;
        // Anything on the masked layers within 0.2 of the place makes it taken.
        if (engine::overlapsSphere(spot.position(), 0.2f, checkMask)) continue;
        const float distance = glm::distance(spot.position(), checkCenter);
        if (distance >= bestDistance) continue;
        best = place;
        bestDistance = distance;
    }
    return best;
}

bool CharacterMainPetTarget::ProcessWhenReach(Pet& pet) {
    // A pet that gets here in another state has its own plans and is left alone.
    if (pet.CurrentState() != PetStateType::WalkToMain) return true;
    // Beside a standing character the pet waits; otherwise it takes its next state from what the
    // character is doing.
    if (CharacterStateTypeExtensions::IsStandByState(pet.Main()->CurrentState()))
        run(pet.ChangeToState(PetStateType::IdleWaitingForMain));
    else
        pet.UpdateStateByMainState(false);
    return true;
}

}  // namespace Runtime
