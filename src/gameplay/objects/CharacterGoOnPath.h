#pragma once
#include "core/time/IUpdateTime.h"
#include "engine/number/BigInt.h"
#include "gameplay/actors/guests/GuestHoldItem.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class Animator;
}

namespace Runtime {

class CharacterGoOnPathMap;

/// How the runners of a path move.
struct RunnerGait {
    float moveSpeed = 0;
    std::string anim, endAnim;  ///< on the way and at its end
    float animSpeed = 1, endAnimSpeed = 1;
};

/// An enemy that runs along a path until a guest's food hits it.
class CharacterGoOnPath : public engine::Component, public IUpdateTime, public IShouldDeInitialize {
public:
    /// It was rented: a life begins, hidden until Initialize.
    void WaitOn(engine::Ref<CharacterGoOnPathMap> map);
    void Initialize(const RunnerGait& gait, const engine::vec3& spawnPoint, const engine::vec3& endPoint);
    void DeInitialize() override;
    void UpdateTime(float deltaTime) override;

    void SetTarget(const engine::BigInt& holdValue) { _holdValue = holdValue; }  ///< what killing it pays
    void Kill();

    bool IsAlive() const { return bool(_map); }
    int Life() const { return _life; }
    bool IsInitialized() const { return _isInitialized; }  ///< it runs, or stands at the end
    engine::Object& TargetToShootToTransform() const;
    static bool TestDistance(float deltaMoveDistance, float distance);  ///< near enough to the end

    // For its animations.
    void FinishedPrepared() { _finishedPrepared = true; }
    void Init();
    void OnReachEnd();
    void ShootToTarget();  ///< only for show

    bool IsSelected = false;  ///< some guest's target

    static void describe(engine::Fields<CharacterGoOnPath>& f);
    CALLS(CharacterGoOnPath, FinishedPrepared, Init, OnReachEnd, ShootToTarget)

private:
    void SetAnim(float animSpeed, const std::string& anim);
    engine::Task<> PrepareByAnim();
    engine::Task<> SpawnEffectAsync(engine::vec3 spawnPosition);
    void ReceiveGold(const engine::BigInt& coin, const engine::vec3& spawnPosition);

    engine::Ref<engine::Object> _spawnEffectTransform, _rotateVisual;
    bool _shouldPrepare = false;                     ///< plays "Prepare" first, which must end with FinishedPrepared
    std::string _particleEffect, _prefabTextDamage;  ///< of its death; empty for none
    std::vector<engine::Ref<engine::Animator>> _animators;
    std::vector<SoundItemSetting> _impactSfxs;
    bool _spawnExactOnPath = false;  ///< starts at the spawn point itself, not at the path beside it
    bool _triggerSpawn = false;      ///< its death brings the next one
    engine::Ref<engine::Object> _targetToShootToTransform;
    engine::Ref<GuestHoldItem> _shootItem;

    engine::Ref<CharacterGoOnPathMap> _map;  ///< while it is one of that path's characters
    int _life = 0;
    RunnerGait _gait;
    bool _isInitialized = false, _finishedPrepared = false, isProcessedReach = false;
    float distanceTravelled = 0;
    engine::vec3 targetOnPath{0};
    engine::BigInt _holdValue;
    engine::CancelSource _cts;
};

}  // namespace Runtime
