/*
 * Brings hired staff onto the stage. If the upgrade is already completed, Initialize places the
 * worker at once; otherwise it waits for the upgrade message, puts down a crate and places the
 * worker when that is opened. Both ways meet in SpawnStaff, which places first and then updates
 * the quests, and only a new hire is announced. Renting and dressing are tied to the stage's
 * token, not to this component.
 */
#include "gameplay/points/StaffSpawnPoint.h"

#include <algorithm>

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "data/operations/QuestManager.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

COMPONENT(StaffSpawnPoint);

Task<Ref<Staff>> StaffSpawnPoint::Initialize() {
    UnSelect();
    _isSpawned = Get<GameplayManager>().IsCompletedUpgrade(_triggeredUpgradeId);
    if (_isSpawned) co_return co_await SpawnStaff(false);
    _subscription.dispose();
    // The handler captures this, so DeInitialize has to dispose of the subscription before the
    // point goes away.
    _subscription += WorldMessenger::Subscribe<UpdatedUpgradeMessage>(
        DataScope{}, [this](const UpdatedUpgradeMessage& message) { return HandleMessage(message); });
    co_return nullptr;
}

// The message is taken by value because the coroutine may outlive the published one.
Task<> StaffSpawnPoint::HandleMessage(UpdatedUpgradeMessage message) {
    if (_isSpawned || message.Upgrade.upgradeId != _triggeredUpgradeId) co_return;
    const char* address = Get<GameplayManager>().IsFirstStage() ? PrefabKeys::PREFAB_NEW_BOX_FIRST_STAGE
                                                                : PrefabKeys::PREFAB_NEW_BOX_STAFF;
    // The crate may be opened much later, so the callback checks that the point still exists.
    const Ref<StaffSpawnPoint> self(this);
    co_await PlaceCrate(address, [self]() -> Task<> {
        if (self) co_await self->SpawnStaff(true);
    });
}

Task<Ref<Staff>> StaffSpawnPoint::SpawnStaff(bool fireEvent) {
    const Ref<Staff> staff = co_await PlaceStaff(PrefabKeys::PREFAB_STAFF_CHARACTER, _staffType, false, false);
    CountHired(fireEvent);
    if (fireEvent) WorldMessenger::Publish(StaffScope{}, NewStaffMessage{staff, false});
    co_return staff;
}

// A tapped crate returns itself to the pool.
Task<> StaffPlace::PlaceCrate(std::string address, std::function<Task<>()> onOpened) const {
    const Ref<Object> box = co_await Get<PoolManager>().Rent(address, true, Get<GameplayManager>().StageToken());
    // Crate() recognizes the box by this exact position, so the two must stay equal while it is
    // closed.
    box->setPosition(object().position());
    box->setRotation(engine::NoRotation);
    box->get<NewBox>()->Initialize(NewBoxType::NEW_STAFF, std::move(onOpened));
}

Ref<NewBox> StaffPlace::Crate() const {
    for (const Ref<NewBox>& box : engine::scene().findAll<NewBox>())
        if (box->object().position() == object().position()) return box;
    return nullptr;
}

Task<Ref<Staff>> StaffPlace::PlaceStaff(std::string address, Runtime::StaffType type, bool isEventOffer,
                                        bool keepsItsModel) {
    const engine::Token token = Get<GameplayManager>().StageToken();
    const Ref<Object> person = co_await Get<PoolManager>().Rent(address, true, token);
    person->setPosition(engine::vec3(1000));  // out of sight until it is dressed
    const Ref<Staff> staff = person->get<Staff>();
    staff->Visual().setRotation(object().rotation());
    co_await staff->Initialize(Get<GameplayManager>().GetStaffData(id, type, _characterId, staff->CharacterSpeedType(),
                                                                   isEventOffer, keepsItsModel));
    // Initialize isn't given the token, so a stage that ended meanwhile is noticed only here. The
    // worker is cleaned and returned to the pool, and the throw keeps SpawnStaff from counting or
    // announcing it.
    if (token.isCancelled()) {
        staff->DeInitialize();
        Get<PoolManager>().Return(person);
        throw engine::Cancelled();
    }
    staff->PassedTravelPathIndeces().insert(_passedPathIds.begin(), _passedPathIds.end());
    // Only now does the dressed worker come into view.
    person->setPosition(object().position());
    staff->SetTarget(this);
    co_return staff;
}

/// Staff who were there when the stage was built were hired before, perhaps without being counted.
void StaffSpawnPoint::CountHired(bool isNew) const {
    QuestManager& quests = Get<QuestManager>();
    if (isNew) {
        // A new hire adds one to the quests for this character and one to those under id 0, which
        // count any staff.
        quests.UpdateQuests(QuestType::HireStaff, _characterId, 1);
        quests.UpdateQuests(QuestType::HireStaff, 0, 1);
    } else {
        QuestManager::Report report;
        // Values are set, not added, so that loading a stage again doesn't raise them. With two
        // staff among the current characters, the total under id 0 becomes 3.
        report.setValue = true;
        const auto& workers = Get<GameplayManager>().CurrentCharacters();
        const auto staff = std::ranges::count_if(workers, [](const auto& w) { return bool(w.template as<Staff>()); });
        quests.UpdateQuests(QuestType::HireStaff, _characterId, 1, report);
        quests.UpdateQuests(QuestType::HireStaff, 0, staff + 1, report);
    }
    Get<SaveLoadManager>().Save();
}

}  // namespace Runtime
