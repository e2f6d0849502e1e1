/*
 * Brings extra hands onto a running stage and takes them away again: the invited helper and the
 * hired extra worker. Messages subscribed in SubscribeHelpers drive it; the display methods check
 * that time is left, rent a character beside the main spawn point and keep it in _characterHelper
 * or _extraWorker, and RemoveWorker returns it to the pool. Both slots can change while a
 * coroutine waits, so they are tested again afterwards. Whoever calls RemoveWorker empties the
 * slot first, which frees it for a successor.
 */
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/ClockMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/actors/staff/ExtraWorker.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/MainSpawnPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/timers/world/StageTimers.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

void GameplayManager::SubscribeHelpers() {
    // Scope and message are passed as objects so that their types can be deduced; the message
    // object itself goes unused. The handlers take no arguments and capture this, and their
    // subscriptions are kept in _subscriptions.
    const auto on = [this]<class Scope, class Message>(Scope scope, Message, auto handler) {
        _subscriptions += WorldMessenger::Subscribe<Message>(scope, handler);
    };
    const auto checkBoost = [this] { _boostAdsTimer->CheckAndInitialize(); };
    on(BoostAdsScope{}, UpdateBoostAdsMessage{}, checkBoost);
    on(EventOfferScope{}, ExitEventOffMessage{}, checkBoost);
    on(EventOfferScope{}, EnterEventOfferMessage{}, checkBoost);

    const auto checkHelper = [this] { _inviteHelperTimer->CheckAndInitialize(); };
    on(InviteHelperScope{}, TriggeredInviteHelperMessage{}, checkHelper);
    on(InviteHelperScope{}, InviteHelperDeclineExtendInviteMessage{}, checkHelper);
    on(InviteHelperScope{}, InviteHelperStartInviteMessage{}, [this] { OnHelperInvited(); });
    on(InviteHelperScope{}, InviteHelperStartExtendInviteMessage{}, [this] { OnHelperExtended(); });
    // The reference goes at once: another one may come while this one ends its work.
    on(InviteHelperScope{}, RemoveHelperMessage{}, [this] {
        if (_characterHelper) run(RemoveWorker(std::exchange(_characterHelper, nullptr)));
    });

    on(LoopOfferAdsScope{}, TriggeredExtraWorkerMessage{}, [this] { OnExtraWorkerHired(); });
    on(LoopOfferAdsScope{}, FinishedExtraWorkerMessage{}, [this] {
        if (_extraWorker) run(RemoveWorker(std::exchange(_extraWorker, nullptr)));
    });
    on(LoopOfferAdsScope{}, TriggeredProductiveMessage{}, [this] { run(PresentBuffProductiveAsync()); });

    // Those whom a clock that ran ahead has sent away too early come back.
    on(DataScope{}, ClockJumpedMessage{}, [this] {
        // The display methods check the remaining time themselves, so calling them for a worker
        // whose time is really over brings nobody back.
        if (!_takesExtraHands) return;
        if (!_characterHelper) run(CheckAndDisplayHelper(false));
        if (!_extraWorker) run(CheckAndDisplayExtraWorker());
    });
}

// Where no stage stands, helper and extra worker come with the next one that is built.
void GameplayManager::OnHelperInvited() {
    // The clock may not have seen the end of the last invitation yet.
    if (_characterHelper) run(RemoveWorker(std::exchange(_characterHelper, nullptr)));
    _inviteHelperTimer->CheckAndInitialize();
    if (_takesExtraHands) run(CheckAndDisplayHelper(false));
}

// A helper who is still there is kept and just has the staff state updated; a new one is fetched
// only if the slot is empty.
void GameplayManager::OnHelperExtended() {
    _inviteHelperTimer->CheckAndInitialize();
    // A stage that was built while the helper asked to stay has none.
    if (_characterHelper)
        run(Get<OrderProcessManager>().UpdateStaffStateAfterTask(nullptr, false));
    else if (_takesExtraHands)
        run(CheckAndDisplayHelper(false));
}

void GameplayManager::OnExtraWorkerHired() {
    _extraWorkerTimer->CheckAndInitialize();
    // One whose time ran out during the ad is still there, and simply goes on.
    if (_takesExtraHands && !_extraWorker) run(CheckAndDisplayExtraWorker());
}

Task<Ref<Character>> GameplayManager::PlaceBesideMain(std::string address, engine::Token token) {
    // Checked before the stage container is touched, since a caller may have waited for a table
    // and the stage may have changed since.
    token.throwIfCancelled();
    // Worked out before the rent, so the wait cannot mix in another stage's spawn point. A spawn
    // point at (4, 0, -2) gives (5, 0, -2).
    const engine::vec3 place = _stageContainer->MainSpawnPoint()->object().position() + engine::vec3(1, 0, 0);
    const Ref<Object> worker = co_await Get<PoolManager>().Rent(std::move(address), true, std::move(token));
    run(SpawnEffect(place));
    worker->setPosition(place);
    co_return worker->get<Character>();
}

// Fetches the invited helper if an invitation or its extension is running. With fromInit the
// helper goes straight to the front of _characters; later on it is announced by a message instead.
Task<> GameplayManager::CheckAndDisplayHelper(bool fromInit) {
    const Ref<PlayerHelperOperation> invitation = Get<SaveLoadManager>().PlayerHelperOperation;
    if (!invitation->IsInExtendInviteDuration() && !invitation->IsInInvitedDuration()) co_return;
    const engine::Token token = StageToken();
    const auto table = co_await Get<DataConfigManager>().Load<DummyHelperConfig>();
    // Maps equipment id to level. If an id is listed twice, the later level wins.
    std::map<int, int> costumes;
    for (const auto& item : table->GetDataItem(invitation->HelperTierId(), invitation->CurrentHelperId()).equipments)
        costumes[item.equippedEquipmentId] = item.equippedEquipmentLevel;

    const Ref<Character> helper = co_await PlaceBesideMain(PrefabKeys::PREFAB_HELPER_CHARACTER, token);
    // Two calls can be waiting for their character at once. The first to arrive takes the slot,
    // and the other gives its own back before it is initialized.
    if (_characterHelper) co_return Get<PoolManager>().Return(&helper->object());  // overtaken
    // Filled before the wait for Initialize, so that a call arriving meanwhile sees the slot taken
    // and a remove message finds the helper.
    _characterHelper = helper.as<Runtime::CharacterHelper>();
    co_await helper->Initialize(engine::make<HelperCharacterData>(_stageContainer->MainRole(), _characterMain,
                                                                  _defaultConfig, std::move(costumes),
                                                                  _stageContainer->ChefHighOffset()));
    token.throwIfCancelled();
    // A remove message during Initialize has emptied the slot, and RemoveWorker now looks after
    // the helper. Listing it here would add a worker who is about to leave.
    if (!_characterHelper) co_return;  // its time was over when it came
    if (fromInit)
        _characters.insert(_characters.begin(), helper);
    else
        WorldMessenger::Publish(StaffScope{}, NewStaffMessage{helper, true});
}

Task<> GameplayManager::CheckAndDisplayExtraWorker() {
    const Ref<PlayerWorldOperation> world = Get<SaveLoadManager>().PlayerWorldOperation;
    if (!world->IsEnableExtraWorker()) co_return;
    const engine::Token token = StageToken();
    const Ref<Character> worker = co_await PlaceBesideMain(PrefabKeys::PREFAB_EXTRA_WORKER, token);
    // The time is asked for again because it may have run out during the rent. A late or second
    // worker goes back without ever taking the slot.
    if (_extraWorker || !world->IsEnableExtraWorker()) co_return Get<PoolManager>().Return(&worker->object());
    _extraWorker = worker.as<ExtraWorker>();
    worker->Visual().setRotation(_stageContainer->MainSpawnPoint()->object().rotation());
    // The worker is announced by the landing callback and not after this wait, so it joins the
    // staff once it has landed.
    co_await worker->Initialize(engine::make<ExtraWorkerData>(
        _stageContainer->MainRole(), _characterMain, [this] { OnExtraWorkerLanding(); },
        _stageContainer->ChefHighOffset()));
    token.throwIfCancelled();
}

// An empty slot means the time ended before the landing. The search in _characters keeps a worker
// who is already listed from being announced twice.
void GameplayManager::OnExtraWorkerLanding() {
    if (_extraWorker && !std::ranges::count(_characters, Ref<Character>(_extraWorker)))
        WorldMessenger::Publish(StaffScope{}, NewStaffMessage{_extraWorker, true});
}

// Lets a worker finish, then removes it from the lists and returns it to the pool. The worker is
// passed by value, so the coroutine holds its own reference after the caller has cleared the slot.
Task<> GameplayManager::RemoveWorker(Ref<Character> worker) {
    const engine::Token token = StageToken();
    // While it waits to become idle, the worker is in neither slot, so this list is what still
    // names it as leaving.
    _leavingWorkers.push_back(worker);
    // Never in the middle of a task.
    co_await engine::waitUntil([&] { return !worker || worker->CurrentState() == CharacterStateType::Idle; }, token);
    // If the stage changes during the wait, this throws, and the steps below are not carried out
    // for the worker.
    token.throwIfCancelled();
    std::erase(_leavingWorkers, worker);
    std::erase(_characters, worker);
    if (!worker) co_return;
    // Read before the return, since the pool may hand the object out again afterwards.
    const engine::vec3 place = worker->object().position();
    worker->DeInitialize();
    Get<PoolManager>().Return(&worker->object());
    run(SpawnEffect(place));
    // A helper takes its speed bonus along, which its successor must give anew.
    if (_characterHelper && worker.as<Runtime::CharacterHelper>()) _inviteHelperTimer->CheckAndInitialize();
}

// Hangs a speed effect on each worker present at the start; those who join while it runs get none.
Task<> GameplayManager::PresentBuffProductiveAsync() {
    const engine::Token token = StageToken();
    const std::vector<Ref<Character>> workers = _characters;  // some may come or go meanwhile
    for (const Ref<Character>& worker : workers) {
        const Ref<Object> effect = co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_EFFECT_SPEED_UP, true, token);
        // The worker may have left while the effect was being rented. With two workers, if the
        // second leaves during the first rent, its effect is still rented and then returned here.
        if (!std::ranges::count(_characters, worker)) {
            Get<PoolManager>().Return(effect);
            continue;
        }
        // The parent comes first, because the local position and rotation below are relative to it
        // and put the effect right on the worker.
        effect->setParent(&worker->object());
        effect->setLocalPosition({0, 0, 0});
        effect->setLocalRotation(engine::NoRotation);
    }
}

}  // namespace Runtime
