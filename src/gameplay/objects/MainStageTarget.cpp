/*
 * Runs the big target of a stage, whose health is a total that hits add up to. The world operation
 * holds the progress and the finished flag, and this class reads both from there and draws them.
 * Initialize either holds the target back for its lesson or lets it appear and walk; IncreaseValue
 * counts a hit, saves it and, on the last one, starts the fall. Delays run as tasks beside the
 * hits, so state is checked again after waiting.
 */
#include "gameplay/objects/MainStageTarget.h"

#include <algorithm>

#include "characters/CharacterHUD.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigs.h"
#include "core/ids/SoundIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/world/IWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/graphics/Text.h"
#include "engine/paths/PathFollower.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/objects/FightEffects.h"
#include "gameplay/stage/GameplayManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Lessons.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;
using engine::Task;
using engine::vec3;

COMPONENT(MainStageTarget);

void MainStageTarget::describe(engine::Fields<MainStageTarget>& f) {
    FIELD_LIST(MainStageTarget, _initValueStr, _textDamagePrefabKey, _finishedPrefabKey, _finishedFinalPrefabKey,
               _appearPrefabKey, _getHurtPrefabKey, _currentProgressText, _currentProgressSlider, _notFinishedObjects,
               _finishedObjects, _disabledForTutObjects, _spawnFinishedTransform, _shootTargetTransform, _tutorialId,
               _deathTutorialId, _delayToStartWalking, _delayBeforeAppear, _delayBeforeDisappearParticleFinished,
               _delayBeforeDisappear, _delayBeforeEachDisappearParticle, _rotateSpeed, _notZombie,
               _hideAnimHealbarScroll)
    OPTIONAL_LIST(MainStageTarget, _displayTextDamageTransform, _spawnTransform, _pathFollower, _path, _mainCharacter,
                  _hurtContainer)
}

/// The remote configuration holds only rows that can be read.
static BigInt ReadValue(const std::string& text, int worldId, int stageId) {
    // A remote row for this world and stage wins over the value set in the scene; an empty one is
    // passed over.
    for (const WorldBalanceRemoteConfig& row : RemoteBalance::Get().targets)
        if (row.worldId == worldId && row.stageId == stageId && !row.targetValue.empty())
            return StringExtensions::ParseToBigInteger(row.targetValue);
    // A text that can't be read gives 0 instead of stopping the stage. The bar is then empty and
    // the first hit finishes the target.
    try {
        return StringExtensions::ParseToBigInteger(text);
    } catch (const std::exception& problem) {
        engine::log::error(std::string("value of the big target: ") + problem.what());
        return 0;
    }
}

void MainStageTarget::Initialize() {
    _worldOperation = Get<GameplayManager>().CurrentWorldOperation();
    _worldId = _worldOperation->CurrentWorldId();
    // Both ids are kept because the operation may move on to another stage while this object still
    // lives; IsOnItsStage compares them.
    _stageId = _worldOperation->CurrentStageId();
    _initValue = ReadValue(_initValueStr, _worldId, _stageId);
    // A target that was beaten before counts as fallen, so its death is not played again.
    _hasFallen = !CanAttack();
    _currentProgressSlider->SetHealthBarVisibility(true);
    // A beaten target never waits for its lesson.
    _waitsForTutorial = !IsLessonDone(_tutorialId) && CanAttack();
    if (_waitsForTutorial)
        SetUpForTuts();
    else
        run(FinishSetUpForTuts(false));
    UpdateVisualByCurrent(true, _waitsForTutorial);
}

void MainStageTarget::DeInitialize() {
    // Without this flag a late StopWaitingForTutorial would still bring the target out.
    _waitsForTutorial = false;
    _subscriptions.dispose();
}

bool MainStageTarget::CanAttack() const { return !_worldOperation->IsFinishedTarget(); }

bool MainStageTarget::IsOnItsStage() const {
    return _worldOperation->CurrentWorldId() == _worldId && _worldOperation->CurrentStageId() == _stageId;
}

// Hits that arrive after the stage has changed or the target has fallen are dropped, so they can't
// count for the next stage.
void MainStageTarget::IncreaseValue(const BigInt& value) {
    if (!IsOnItsStage() || !CanAttack()) return;
    if (!_notZombie) run(Get<AudioManager>().PlaySfx(SoundIds::CHARACTER_ZOMBIE_HURT));
    if (_hurtContainer) {
        // Off and on again, so that a hit restarts the effect even while the last one is showing.
        _hurtContainer->setActive(false);
        _hurtContainer->setActive(true);
    }
    _worldOperation->IncreaseKillTarget(value);
    // With a target of 100 and 90 done, a hit of 15 passes it and sets the flag. This must come
    // before the save, which should hold both, and before the drawing and the check for the fall,
    // which read the flag through CanAttack.
    if (_worldOperation->CurrentKillTarget() >= _initValue) _worldOperation->UpdateFinishedTarget(true);
    Get<SaveLoadManager>().SaveForWorldDataOnly(false, false);
    if (_displayTextDamageTransform)
        run(PlaceAmount(_textDamagePrefabKey, value, _displayTextDamageTransform->position(), destroyToken()));
    if (!_getHurtPrefabKey.empty())
        run(PlaceEffect(_getHurtPrefabKey, _shootTargetTransform->position(), destroyToken()));
    UpdateVisualByCurrent(false, false);
    // Its last lesson shows it falling, but may come later.
    if (!CanAttack() && !Get<TutorialManager>().IsRunning(int(_deathTutorialId))) run(PresentDeathAsync());
}

// Deals the whole value as one hit, which is enough whatever was done before. If the target has
// already fallen, it only announces that again.
void MainStageTarget::ForceKill() {
    if (!IsOnItsStage()) return;
    if (CanAttack()) return IncreaseValue(_initValue);
    WorldMessenger::Publish(GameplayScope{}, UpdatedCurrentKillTargetMessage{true});
}

// Tells a target found beaten on loading from one that falls now. The first shows its remains at
// once; the second only stops and is announced, and PresentDeathAsync swaps the objects after the
// effects. During the lesson the standing objects are left as they are.
void MainStageTarget::UpdateVisualByCurrent(bool isInit, bool triggeredTut) {
    if (CanAttack()) {
        TransformExtensions::SetActive(_finishedObjects, false);
        if (!triggeredTut) TransformExtensions::SetActive(_notFinishedObjects, true);
    } else {
        StopWalking();
        if (isInit) {
            TransformExtensions::SetActive(_finishedObjects, true);
            TransformExtensions::SetActive(_notFinishedObjects, false);
        } else {
            WorldMessenger::Publish(GameplayScope{}, UpdatedCurrentKillTargetMessage{true});
        }
    }
    UpdateProgress(isInit);
}

void MainStageTarget::UpdateProgress(bool isInit) {
    // Shows what is left, not what is done: 30 of 100 gives "70/100" and a bar of 0.7. A last hit
    // that goes too far, say to 105, gives 0 and not -5.
    const BigInt left = std::max(_initValue - _worldOperation->CurrentKillTarget(), BigInt(0));
    _currentProgressText->setText(NumberExtensions::GetFormatNumber(left) + "/" +
                                  NumberExtensions::GetFormatNumber(_initValue));
    // A value of 0 would otherwise divide by zero.
    const float fraction = _initValue > BigInt(0) ? float(left.toDouble() / _initValue.toDouble()) : 0.f;
    _currentProgressSlider->UpdateProgress(std::clamp(fraction, 0.f, 1.f), !isInit);
    _currentProgressSlider->PlayUpdateDamageAnimationSimple();
}

void MainStageTarget::StopWalking() {
    if (_pathFollower) _pathFollower->setEnabled(false);
}

void MainStageTarget::SetUpForTuts() {
    TransformExtensions::SetActive(_disabledForTutObjects, false);
    StopWalking();
    // A player who is past the lesson has it recorded unseen.
    _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(TutorialScope{}, [this] {
        // The message comes for any lesson, so the one that matters here is looked up each time.
        if (IsLessonDone(_tutorialId)) StopWaitingForTutorial();
    });
}

void MainStageTarget::StopWaitingForTutorial() {
    // May be called repeatedly: the first call clears the flag, and later ones do nothing.
    if (_waitsForTutorial) run(FinishSetUpForTuts(false));
}

Task<> MainStageTarget::FinishSetUpForTuts(bool isControlByTut) {
    // Cleared before the first wait, so that a lesson completed meanwhile can't start a second run
    // of this.
    _waitsForTutorial = false;
    if (isControlByTut) {
        // Not awaited, so the delay runs alongside the effect and the target comes out from under
        // it.
        LoadAppearPrefab();
        co_await Wait(_delayBeforeAppear);
        if (!_hideAnimHealbarScroll) _currentProgressSlider->PlayEffectScroll();
    }
    TransformExtensions::SetActive(_disabledForTutObjects, true);
    if (_spawnTransform) {
        if (_mainCharacter) _mainCharacter->setRotation(_spawnTransform->rotation());
        const vec3 place = _spawnTransform->position();
        // With a path, the start is moved to its nearest point, so the target begins on it.
        object().setPosition(_path ? _path->nearestPoint(place) : place);
    }
    co_await Wait(_delayToStartWalking);
    // Asked only after the wait, because the target may have been beaten during it and must not
    // walk again.
    if (!_pathFollower || !CanAttack()) co_return;
    _pathFollower->setEnabled(true);
    _pathFollower->UpdateCurrentState(_rotateSpeed);
}

// Plays the fall in order: the bursts, a pause, the final effect, and only then the remains in
// place of the standing target. Anyone awaiting it gets control back after one more pause.
Task<> MainStageTarget::PresentDeathAsync() {
    // The flag is set before the first wait, so a second call, even in the middle of the first,
    // ends at once.
    if (std::exchange(_hasFallen, true)) co_return;
    co_await LoadDestroyPrefab();
    co_await Wait(_delayBeforeDisappearParticleFinished);
    co_await LoadDestroyFinalPrefab();
    TransformExtensions::SetActive(_finishedObjects, true);
    TransformExtensions::SetActive(_notFinishedObjects, false);
    co_await Wait(_delayBeforeDisappear);
}

Task<> MainStageTarget::LoadDestroyPrefab() {
    for (size_t i = 0; i < _spawnFinishedTransform.size(); ++i) {
        // No pause before the first. Three places with a delay of 0.2 burst at about 0, 0.2 and
        // 0.4 seconds, plus the time each rental takes.
        if (i > 0) co_await Wait(_delayBeforeEachDisappearParticle);
        co_await PlaceEffect(_finishedPrefabKey, _spawnFinishedTransform[i]->position(), destroyToken());
    }
}

Task<> MainStageTarget::LoadDestroyFinalPrefab() {
    if (_finishedFinalPrefabKey.empty()) co_return;
    // Without a spawn place the effect appears where the target itself stands.
    const vec3 place = _spawnTransform ? _spawnTransform->position() : object().position();
    co_await PlaceEffect(_finishedFinalPrefabKey, place, destroyToken());
}

void MainStageTarget::LoadAppearPrefab() {
    if (!_appearPrefabKey.empty() && _spawnTransform)
        run(PlaceEffect(_appearPrefabKey, _spawnTransform->position(), destroyToken()));
}

Task<> MainStageTarget::Wait(float seconds) {
    // With 0 or less it goes straight on, so an unset delay costs no frame.
    if (seconds > 0) co_await engine::delay(seconds, destroyToken());
}

}  // namespace Runtime
