/*
 * Keeps the state of one reward run and offers it to the window, the cut-scene and the actors. The
 * window first awaits InitializeAsync, whose Listener carries changes back to it, then calls
 * StartPresentCutscene, and CleanUpMap when it closes. During play the hero picks a target with
 * FindSuitableEnemyLine; a line that loses its last health reports to ReceiveBombPoint, and the
 * bullet or bomb then awaits CheckAndRecreateNewTurn.
 */
#pragma once
#include <functional>
#include <vector>

#include "core/tables/world/ReceiveStageRewardModeConfig.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

class FightCamera;
class LootingBackground;
class ReceiveStageRewardEnemyLine;
class ReceiveStageRewardMainCharacter;

/// The reward run between two stages: its scene, waves, points and milestones. Its window keeps the time and pays.
class ReceiveStageRewardModeContainer : public engine::Component {
public:
    using Lines = std::vector<engine::Ref<ReceiveStageRewardEnemyLine>>;
    struct Listener {
        // Each callback starts as an empty lambda, so one that nobody sets can still be called,
        // where an empty std::function would throw.
        std::function<void()> onBomb = [] {}, onPoint = [] {}, onMilestone = [] {}, onFinalMilestone = [] {};
    };

    engine::Task<> InitializeAsync(Listener listener);
    void StartPresentCutscene();
    // The cut-scene calls these two.
    void StartGameplay();
    void StartForPlayerToPlay();
    void SetScrollingSpeed(float scrollingSpeed) { _scrollingSpeed = scrollingSpeed; }
    // Ends the scrolling alone: points and rewards stay, and the window reads the rewards after
    // this call.
    void StopGameplay() { _scrollingSpeed = 0; }
    void CleanUpMap();

    // The hero's shot allows for an empty result and then plays its animation without a bullet.
    engine::Ref<ReceiveStageRewardEnemyLine> FindSuitableEnemyLine() const;
    void ReceiveBombPoint(const engine::vec3& position, bool fromBomb);  ///< a line was defeated there
    engine::Task<> CheckAndRecreateNewTurn();

    const Lines& EnemyLines() const { return _enemyLines; }
    // Dereferences the Ref without a check, so the hero must be set before this is called.
    ReceiveStageRewardMainCharacter& MainCharacter() const { return *_mainCharacter; }
    engine::vec3 BombTarget() const { return _bombTargetTransform->position(); }
    const ReceiveStageRewardModeConfigItem& Rules() const { return _currentConfigItem; }
    const ReceiveStageRewardModeMilestoneConfigItem& CurrentMilestoneConfigItem() const { return _milestone; }
    // The window counts the rows it has shown and reads on from there, so rows must not be
    // reordered or removed during a run.
    const ResourceRows& CurrentRewards() const { return _currentRewards; }  ///< grows only at its end
    int CurrentWaveId() const { return _currentWaveId; }
    int CurrentBombPoint() const { return _currentBombPoint; }
    int CurrentPoint() const { return _currentPoint; }

    void onUpdate() override;
    static void describe(engine::Fields<ReceiveStageRewardModeContainer>& f);
    CALLS(ReceiveStageRewardModeContainer, StartGameplay, StartForPlayerToPlay, SetScrollingSpeed, StopGameplay)

private:
    void ResetPos();
    engine::Task<> SetUpLines();
    engine::Task<> ThrowBomb();
    void IncreasePoint();
    void CalculateTheRewards(bool isClear);
    void CaculateCurrentMilestone();

    engine::Ref<engine::Object> _mapContainer, _bombTargetTransform;
    engine::Ref<FightCamera> _camera;
    engine::Ref<ReceiveStageRewardMainCharacter> _mainCharacter;
    Lines _enemyLines;
    float _originWidth = 5, _screenWidth = 8;  ///< what the camera shows before and during play
    float _screenWidthThatStartReposGround = 16, _defaultScrollingSpeed = 3, _normalWalkAnimSpeed = 2.5f;
    int _minEnemyToRespawn = 4;

    Listener _listener;
    engine::Ref<LootingBackground> _lootingBackground;
    ReceiveStageRewardModeConfigItem _currentConfigItem;
    ReceiveStageRewardModeStageConfigItem _currentStageConfigItem;
    ReceiveStageRewardModeMilestoneConfigItem _milestone;
    ResourceRows _currentRewards;
    float _scrollingSpeed = 0;
    int _currentWaveId = 1, _currentMilestoneId = 1, _currentBombPoint = 0, _currentPoint = 0;
    bool _isSettingUpLines = false;
};

}  // namespace Runtime
