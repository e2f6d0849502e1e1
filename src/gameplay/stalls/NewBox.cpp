/*
 * Drives a crate that waits for a tap and then brings out what its owner has put in it. Its owner
 * hands it the action to run; a tap pays any event reward, counts for quests, returns the crate to
 * the pool and plays the opening effect before that action runs. Since crates are reused, each use
 * has to start with a fresh initialization.
 */
#include "gameplay/stalls/NewBox.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/save/SaveLoadManager.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(NewBox);

void NewBox::describe(engine::Fields<NewBox>& f) {
    FIELD_LIST(NewBox, _visual, _waitingTime)
    OPTIONAL_LIST(NewBox, _textContainer)
}

// A crate from the pool would otherwise go on with the waiting time of its last use.
void NewBox::onEnable() { _currentTime = 0; }

void NewBox::onUpdate() {
    // Counts up to the waiting time, 25 seconds by default. After that only crates of staff show
    // the hint, and only if they have one.
    if (_currentTime < _waitingTime)
        _currentTime += engine::frameTime().delta;
    else if (_type == NewBoxType::NEW_STAFF && _textContainer && !_textContainer->active())
        _textContainer->setActive(true);
}

void NewBox::Initialize(NewBoxType type, AwaitableClickNewBoxAction clickAction) {
    _isInitialized = true;
    _type = type;
    _clickAction = std::move(clickAction);
    _subClickAction = nullptr;  // of the one that this crate was before
    if (_textContainer) _textContainer->setActive(false);
    TransformExtensions::SpawnEffect(object().position(), PrefabKeys::PREFAB_NEW_BOX_APPEAR);
    WorldMessenger::Publish(StallScope{}, InitializedNewBoxMessage{this});
}

// Skips the rest of the wait, so the next update shows the hint on a crate of staff. Others only
// get the punch.
void NewBox::CallPlayer() {
    _currentTime = _waitingTime;
    punchScale(&object(), engine::vec3(0.2f), 0.5f);
}

void NewBox::Click() {
    // A second tap does nothing until the crate is initialized again, so reward and quest count
    // once per crate.
    if (!std::exchange(_isInitialized, false)) return;
    const SaveLoadManager& save = Get<SaveLoadManager>();
    if (save.PlayerZombieHuntEventOperation->CanAccess()) {
        const ResourceRows serum =
            save.PlayerResourceOperation->AddResource(MoneyType::ZombieSerum, 2, ResourceEarnSourceType::None);
        DataUtils::DisplayRewards(serum, object().position() + engine::vec3(0, 3, 0), {.worldSpace = true});
    }
    Get<QuestManager>().UpdateQuests(QuestType::OpenCrates, 0, 1);
    run(Get<AudioManager>().PlaySfx(SoundIds::UNBOX));
    // Comes last, because opening gives the crate away, and the reward above still needs its
    // position.
    run(Open());
}

Task<> NewBox::Open() {
    // Back in the pool the crate may soon be another one.
    const AwaitableClickNewBoxAction clickAction = std::exchange(_clickAction, nullptr);
    const std::function<void()> subClickAction = std::exchange(_subClickAction, nullptr);
    // Like the actions, the position is taken before the crate goes back to the pool.
    const engine::vec3 place = object().position();
    const engine::Token stage = Get<GameplayManager>().StageToken();  // another player's may come meanwhile
    PoolManager& pool = Get<PoolManager>();
    pool.Return(&object());
    const Ref<engine::Object> effect = co_await pool.Rent(PrefabKeys::PREFAB_OPEN_NEW_BOX, true, stage);
    effect->setPosition(place);
    Get<AudioManager>().PlayMediumVibrate();
    // The second action waits until the first has finished completely. Either may be missing.
    if (clickAction) co_await clickAction();
    if (subClickAction) subClickAction();
}

}  // namespace Runtime
