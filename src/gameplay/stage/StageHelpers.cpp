#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/DummyHelperConfig.h"
#include "data/operations/PlayerHelperOperation.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/CharacterHelper.h"
#include "gameplay/actors/CharacterMain.h"
#include "gameplay/actors/ExtraWorker.h"
#include "gameplay/points/MainSpawnPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/timers/StageTimers.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

void GameplayManager::SubscribeHelpers() {
    const auto on = [this]<class Scope, class Message>(Scope scope, Message, auto handler) {
        _subscriptions += WorldMessenger::Subscribe<Message>(scope, handler);
    };
    const auto checkBoost = [this] { _boostAdsTimer->CheckAndInitialize(); };
    on(BoostAdsScope{}, UpdateBoostAdsMessage{}, checkBoost);
    on(EventOfferScope{}, ExitEventOffMessage{}, checkBoost);
    on(EventOfferScope{}, EnterEventOfferMessage{}, checkBoost);

    const auto checkHelper = [this] { _inviteHelperTimer->CheckAndInitialize(); };
    on(InviteHelperScope{}, TriggeredInviteHelperMessage{}, checkHelper);
    on(InviteHelperScope{}, InviteHelperStartExtendInviteMessage{}, checkHelper);
    on(InviteHelperScope{}, InviteHelperDeclineExtendInviteMessage{}, checkHelper);
    on(InviteHelperScope{}, InviteHelperStartInviteMessage{}, [this, checkHelper] {
        checkHelper();
        run(CheckAndDisplayHelper(false));
    });
    // The reference goes at once: another one may come while this one ends its work.
    on(InviteHelperScope{}, RemoveHelperMessage{}, [this] {
        if (_characterHelper) run(RemoveWorker(std::exchange(_characterHelper, nullptr)));
    });

    on(LoopOfferAdsScope{}, TriggeredExtraWorkerMessage{}, [this] {
        _extraWorkerTimer->CheckAndInitialize();
        run(CheckAndDisplayExtraWorker());
    });
    on(LoopOfferAdsScope{}, FinishedExtraWorkerMessage{}, [this] {
        if (_extraWorker) run(RemoveWorker(std::exchange(_extraWorker, nullptr)));
    });
    on(LoopOfferAdsScope{}, TriggeredProductiveMessage{}, [this] { run(PresentBuffProductiveAsync()); });
}

Task<Ref<Object>> GameplayManager::PlaceBesideMain(std::string address, engine::Token token) {
    const Object& home = _stageContainer->MainSpawnPoint()->object();
    const engine::vec3 place = home.position() + engine::vec3(1, 0, 0);
    const engine::quat facing = home.rotation();
    const Ref<Object> worker = co_await Get<PoolManager>().Rent(std::move(address), true, std::move(token));
    run(SpawnEffect(place));
    worker->setPosition(place);
    worker->get<Character>()->Visual().setRotation(facing);
    co_return worker;
}

Task<> GameplayManager::CheckAndDisplayHelper(bool fromInit) {
    const PlayerHelperOperation& operation = *Get<SaveLoadManager>().PlayerHelperOperation;
    const bool isInvited = operation.IsInExtendInviteDuration() || operation.IsInInvitedDuration();
    if (!isInvited || !_stageContainer) co_return;  // on other maps the helper comes with the next stage
    const engine::Token token = StageToken();
    const Ref<Object> object = co_await PlaceBesideMain(PrefabKeys::PREFAB_HELPER_CHARACTER, token);
    const auto helper = _characterHelper = object->get<Runtime::CharacterHelper>();

    const auto table = co_await Get<DataConfigManager>().Load<DummyHelperConfig>();
    token.throwIfCancelled();
    const PlayerHelperOperation& current = *Get<SaveLoadManager>().PlayerHelperOperation;
    std::map<int, int> costumes;
    for (const auto& item : table->GetDataItem(current.HelperTierId(), current.CurrentHelperId()).equipments)
        costumes[item.equippedEquipmentId] = item.equippedEquipmentLevel;
    co_await helper->Initialize(engine::make<HelperCharacterData>(_stageContainer->MainRole(), _characterMain,
                                                                  _defaultConfig, std::move(costumes),
                                                                  _stageContainer->ChefHighOffset()));
    token.throwIfCancelled();
    if (fromInit)
        _characters.insert(_characters.begin(), helper);
    else
        WorldMessenger::Publish(StaffScope{}, NewStaffMessage{helper, true});
}

Task<> GameplayManager::CheckAndDisplayExtraWorker() {
    if (!Get<SaveLoadManager>().PlayerWorldOperation->IsEnableExtraWorker() || !_stageContainer) co_return;
    const Ref<Object> object = co_await PlaceBesideMain(PrefabKeys::PREFAB_EXTRA_WORKER, StageToken());
    _extraWorker = object->get<ExtraWorker>();
    co_await _extraWorker->Initialize(engine::make<ExtraWorkerData>(
        _stageContainer->MainRole(), _characterMain, [this] { OnExtraWorkerLanding(); },
        _stageContainer->ChefHighOffset()));
}

void GameplayManager::OnExtraWorkerLanding() {
    if (_extraWorker) WorldMessenger::Publish(StaffScope{}, NewStaffMessage{_extraWorker, true});
}

Task<> GameplayManager::RemoveWorker(Ref<Character> worker) {
    // Never in the middle of a task.
    co_await engine::waitUntil([&] { return !worker || worker->CurrentState() == CharacterStateType::Idle; },
                               StageToken());
    if (!worker) co_return;
    const engine::vec3 place = worker->object().position();
    worker->DeInitialize();
    std::erase(_characters, worker);
    Get<PoolManager>().Return(&worker->object());
    run(SpawnEffect(place));
}

Task<> GameplayManager::PresentBuffProductiveAsync() {
    const engine::Token token = StageToken();
    const std::vector<Ref<Character>> workers = _characters;  // some may come or go meanwhile
    for (const Ref<Character>& worker : workers) {
        const Ref<Object> effect = co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_EFFECT_SPEED_UP);
        if (token.isCancelled() || !worker) {
            Get<PoolManager>().Return(effect);
            if (token.isCancelled()) co_return;
            continue;
        }
        effect->setParent(&worker->object());
        effect->setLocalPosition({0, 0, 0});
        effect->setLocalRotation(engine::NoRotation);
    }
}

}  // namespace Runtime
