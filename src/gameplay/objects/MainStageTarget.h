#pragma once
#include "core/types/Tutorials.h"
#include "engine/bus/Hub.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class CurvePath;
class PathFollower;
class Text;
}  // namespace engine

namespace Runtime {

class CharacterHUD;
class IWorldOperation;

/// The big enemy of a stage, at which guests throw their food. What it has taken is kept in the world's document.
class MainStageTarget : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override;

    bool CanAttack() const;  ///< still stands
    const engine::Ref<engine::Object>& ShootTargetTransform() const { return _shootTargetTransform; }
    const engine::BigInt& InitValue() const { return _initValue; }
    void IncreaseValue(const engine::BigInt& value);  ///< a hit
    void ForceKill();                                 ///< tells of its end once more when it is beaten already
    engine::Task<> PresentDeathAsync();
    /// Appears and sets off; a tutorial that introduces it calls this, too.
    engine::Task<> FinishSetUpForTuts(bool isControlByTut);
    void StopWaitingForTutorial();  ///< appears by itself, unless it has
    void LoadAppearPrefab();

    static void describe(engine::Fields<MainStageTarget>& f);
    CALLS(MainStageTarget, LoadAppearPrefab)

private:
    using Objects = std::vector<engine::Ref<engine::Object>>;

    void SetUpForTuts();
    void UpdateVisualByCurrent(bool isInit, bool triggeredTut);
    void UpdateProgress(bool isInit);
    void StopWalking();
    bool IsOnItsStage() const;  ///< guests still hit it while the next stage is being prepared
    engine::Task<> LoadDestroyPrefab();
    engine::Task<> LoadDestroyFinalPrefab();
    engine::Task<> Wait(float seconds);

    std::string _initValueStr;  ///< what it bears, as a short number
    std::string _textDamagePrefabKey, _finishedPrefabKey;
    std::string _finishedFinalPrefabKey, _appearPrefabKey, _getHurtPrefabKey;  ///< empty for none
    engine::Ref<engine::Text> _currentProgressText;
    engine::Ref<CharacterHUD> _currentProgressSlider;
    Objects _notFinishedObjects, _finishedObjects, _disabledForTutObjects, _spawnFinishedTransform;
    engine::Ref<engine::Object> _shootTargetTransform, _displayTextDamageTransform, _spawnTransform;
    engine::Ref<engine::PathFollower> _pathFollower;
    engine::Ref<engine::CurvePath> _path;
    TutorialId _tutorialId = TutorialId::None, _deathTutorialId = TutorialId::None;  ///< bring it on; show its end
    engine::Ref<engine::Object> _mainCharacter;
    float _delayToStartWalking = 0, _delayBeforeAppear = 0, _delayBeforeDisappearParticleFinished = 0;
    float _delayBeforeDisappear = 0, _delayBeforeEachDisappearParticle = 0;
    float _rotateSpeed = 5;
    engine::Ref<engine::Object> _hurtContainer;
    bool _notZombie = false, _hideAnimHealbarScroll = false;

    engine::BigInt _initValue;
    engine::Ref<IWorldOperation> _worldOperation;
    int _worldId = 0, _stageId = 0;
    bool _waitsForTutorial = false;
    bool _hasFallen = false;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
