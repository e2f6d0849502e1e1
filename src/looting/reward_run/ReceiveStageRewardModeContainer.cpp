/*
 * Runs the stage in which enemy lines come in waves, points add up to milestones and bomb points
 * to a thrown bomb. InitializeAsync resets the counters, loads the config and prepares map, hero
 * and first wave; the Start methods then set the clip, the scrolling and the hero going. During
 * play, points come in through ReceiveBombPoint, while CheckAndRecreateNewTurn brings the next
 * wave. The listener is told after the counters have changed.
 */
#include "looting/reward_run/ReceiveStageRewardModeContainer.h"

#include <algorithm>
#include <cmath>

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/CutScene.h"
#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/Tween.h"
#include "gameplay/objects/LootingBackground.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/reward_run/RunActors.h"
#include "looting/scene/FightCamera.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(ReceiveStageRewardModeContainer);

void ReceiveStageRewardModeContainer::describe(engine::Fields<ReceiveStageRewardModeContainer>& f) {
    FIELD_LIST(ReceiveStageRewardModeContainer, _mapContainer, _bombTargetTransform, _camera, _mainCharacter,
               _enemyLines);
    FIELD_LIST(ReceiveStageRewardModeContainer, _originWidth, _screenWidth, _screenWidthThatStartReposGround,
               _defaultScrollingSpeed, _normalWalkAnimSpeed, _minEnemyToRespawn);
}

// ---- The scene

Task<> ReceiveStageRewardModeContainer::InitializeAsync(Listener listener) {
    // Reset before the first wait, so that nothing of a former run shows while the config loads.
    _currentWaveId = _currentMilestoneId = 1;
    _currentBombPoint = _currentPoint = 0;
    _currentRewards.clear();
    _listener = std::move(listener);
    StopGameplay();
    ResetPos();
    const auto table = co_await Get<DataConfigManager>().Load<ReceiveStageRewardModeConfig>();
    const Ref<PlayerWorldOperation> world = Get<SaveLoadManager>().PlayerWorldOperation;
    _currentConfigItem = table->GetConfig();
    _currentStageConfigItem = table->GetData(world->CurrentStageId(), world->CurrentWorldId());
    // Reads _currentStageConfigItem, so it can't come before the table is loaded.
    CaculateCurrentMilestone();

    // A backdrop from an earlier run goes back first, or they would pile up in the container.
    Get<PoolManager>().ReturnChildren(*_mapContainer);
    const auto backdrop =
        co_await Get<PoolManager>().Rent(PrefabKeys::GetLootingMap(world->VisualWorldId()), true, destroyToken());
    backdrop->setParent(_mapContainer.get(), false);
    backdrop->setLocalPosition(engine::vec3(0));
    _lootingBackground = backdrop->get<LootingBackground>();
    _lootingBackground->SetUp();
    co_await _mainCharacter->Initialize(_currentConfigItem.baseDamage);
    co_await engine::delay(0.1f, destroyToken());  // by then the clip has moved the lines out of view
    co_await SetUpLines();
}

// The cut-scene's clips place the hero and the lines.
void ReceiveStageRewardModeContainer::ResetPos() {
    _camera->width = _originWidth;
    get<engine::Animator>()->play("Wait", 0);
}

void ReceiveStageRewardModeContainer::CleanUpMap() {
    StopGameplay();
    _listener = {};
    Get<PoolManager>().ReturnChildren(*_mapContainer);
    // onUpdate tests this pointer, so it must not outlast the backdrop's return to the pool.
    _lootingBackground = nullptr;
    _mainCharacter->Deinitialize();
}

void ReceiveStageRewardModeContainer::StartPresentCutscene() { get<engine::CutScene>()->play(); }

void ReceiveStageRewardModeContainer::StartGameplay() {
    // Not awaited: the camera takes half a second to reach its new width, while the scrolling
    // starts at once.
    engine::tween([this] { return _camera->width; }, [this](float width) { _camera->width = width; }, _screenWidth,
                  0.5f)
        .token(destroyToken());
    SetScrollingSpeed(_defaultScrollingSpeed);
}

void ReceiveStageRewardModeContainer::StartForPlayerToPlay() {
    // Before the message, so that its subscribers find the hero set up.
    _mainCharacter->SetUpForGameplay();
    WorldMessenger::Publish(GameplayScope{}, StartGameplayReceiveStageRewardModeMessage{});
}

void ReceiveStageRewardModeContainer::onUpdate() {
    // Scaled by the frame's length, so the road keeps its pace at any frame rate: speed 4 over
    // 0.02 s scrolls by -0.08.
    if (_lootingBackground && _scrollingSpeed != 0)
        _lootingBackground->Scroll(-_scrollingSpeed * engine::frameTime().delta, _screenWidthThatStartReposGround);
}

// ---- Waves

Ref<ReceiveStageRewardEnemyLine> ReceiveStageRewardModeContainer::FindSuitableEnemyLine() const {
    // The first line in list order that still has health. When all are beaten the front one stands
    // in, so null comes back just for an empty list.
    for (const Ref<ReceiveStageRewardEnemyLine>& line : _enemyLines)
        if (line->CurrentHealth > 0) return line;
    return _enemyLines.empty() ? nullptr : _enemyLines.front();
}

Task<> ReceiveStageRewardModeContainer::CheckAndRecreateNewTurn() {
    // A wave that is still coming must not be taken for a beaten one.
    while (_isSettingUpLines) co_await engine::nextFrame(destroyToken());
    const auto alive = std::ranges::count_if(_enemyLines, [](const auto& line) { return line->CurrentHealth > 0; });
    // With a minimum of 1, two living lines keep the wave going, and one is few enough for the
    // next. SetUpLines then sets up the survivors as well.
    if (alive > _minEnemyToRespawn) co_return;
    ++_currentWaveId;
    co_await SetUpLines();
}

Task<> ReceiveStageRewardModeContainer::SetUpLines() {
    // Grows by a constant factor: a base of 100 and a factor of 1.5 give 100, 150 and 225 in waves
    // 1 to 3.
    const float health = Rules().enemyBaseHealth * std::pow(Rules().enemyHealthFactor, float(_currentWaveId - 1));
    // Raised before the first wait and lowered after the last line, because
    // CheckAndRecreateNewTurn goes by it.
    _isSettingUpLines = true;
    for (const Ref<ReceiveStageRewardEnemyLine>& line : _enemyLines) co_await line->SetUp(health, _normalWalkAnimSpeed);
    _isSettingUpLines = false;
}

// ---- Points

void ReceiveStageRewardModeContainer::ReceiveBombPoint(const engine::vec3& position, bool fromBomb) {
    // The point counts in any case. A bomb point takes luck as well and never comes from a bomb,
    // so bombs don't feed the next one.
    IncreasePoint();
    const double rate = Get<GameplayManager>().GetMainStatValue(Gameplay::StatType::BombAppearRate);
    // At a rate of 0.3, a draw of 0.2 goes on and one of 0.7 ends here.
    if (fromBomb || rate < engine::Random::range(0.f, 1.f)) return;
    // ThrowBomb isn't a coroutine and sets the count to 0 at once, so onBomb already finds it
    // empty.
    if (++_currentBombPoint >= Rules().bombPointRequired) run(ThrowBomb());
    _listener.onBomb();
    WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{position + engine::vec3(0, 0.5f, 0), FlyIconType::Bomb,
                                                           false, 0.5f, 0.3f, false});
}

Task<> ReceiveStageRewardModeContainer::ThrowBomb() {
    SaveLoadManager& save = Get<SaveLoadManager>();
    if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_THROW_BOMB)) save.Save();
    _currentBombPoint = 0;
    return _mainCharacter->ThrowBomb();
}

void ReceiveStageRewardModeContainer::IncreasePoint() {
    ++_currentPoint;
    const int milestones = int(_currentStageConfigItem.milestones.size());
    // Without milestones, or short of the current one, the point is reported and nothing else
    // happens.
    if (milestones == 0 || _currentPoint < _milestone.milestoneRequired) return _listener.onPoint();
    // Of 3 milestones, reaching the first or second moves on to the next, with the points back at
    // 0. Reaching the third is the clear, and leaves both counters standing.
    const bool isClear = _currentMilestoneId >= milestones;
    if (!isClear) {
        _currentPoint = 0;
        ++_currentMilestoneId;
        CaculateCurrentMilestone();
    }
    // Has to follow the move to the next milestone, as rewards are taken from the rows below the
    // current id.
    CalculateTheRewards(isClear);
    _listener.onPoint();
    _listener.onMilestone();
    if (isClear) _listener.onFinalMilestone();
}

// Rebuilt from nothing each time, so no reward is added twice. At milestone 3 the rows 1 and 2
// count; a clear takes in all rows, because the id doesn't pass the last one.
void ReceiveStageRewardModeContainer::CalculateTheRewards(bool isClear) {
    _currentRewards.clear();
    for (const ReceiveStageRewardModeMilestoneConfigItem& row : _currentStageConfigItem.milestones)
        if (isClear || row.milestoneId < _currentMilestoneId)
            _currentRewards.insert(_currentRewards.end(), row.rewards.begin(), row.rewards.end());
}

void ReceiveStageRewardModeContainer::CaculateCurrentMilestone() {
    // Looked up by id, while IncreasePoint compares the same id with the number of rows, so the
    // ids have to run from 1 without gaps.
    _milestone = FirstRow(_currentStageConfigItem.milestones, &ReceiveStageRewardModeMilestoneConfigItem::milestoneId,
                          _currentMilestoneId);
}

}  // namespace Runtime
