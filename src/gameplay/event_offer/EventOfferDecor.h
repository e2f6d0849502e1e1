#pragma once
#include "core/time/IUpdateTime.h"
#include "engine/bus/Hub.h"
#include "engine/paths/CurvePath.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class Animator;
class Model;
}  // namespace engine

namespace Runtime {

/// A sight that grows with the event's stage, and whose rim glows whenever the score changes.
class EventOfferLandmark : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override;

    static void describe(engine::Fields<EventOfferLandmark>& f);

protected:
    /// `share`: 0 before the first stage, 1 when it is fully grown.
    virtual void Grow(float share, bool atOnce, engine::Token token) = 0;
    void SetMaterials(const char* name, float value) const;
    engine::Task<> TweenMaterials(const char* name, float to, float seconds, engine::Token token);

private:
    void UpdateUI(bool isInit);
    engine::Task<> UpdateMesh(engine::Token token);

    int _highestStage = 10;
    std::vector<engine::Ref<engine::Model>> _meshRenderers;
    engine::Ref<engine::Object> _effectGo;  ///< shown with each glow
    engine::CancelSource _growth, _glow;
    engine::Subscriptions _subscriptions;
};

/// Rises out of the scenery.
class CthulhuModel : public EventOfferLandmark {
public:
    FIELDS_AND_BASE(CthulhuModel, EventOfferLandmark, _visual, _lowestTransform, _highestTransform)

private:
    void Grow(float share, bool atOnce, engine::Token token) override;

    engine::Ref<engine::Object> _visual, _lowestTransform, _highestTransform;
};

/// Gets brighter.
class EldenRingTreeModel : public EventOfferLandmark {
public:
    FIELDS_AND_BASE(EldenRingTreeModel, EventOfferLandmark, _lowestBrightness, _highestBrightness)

private:
    void Grow(float share, bool atOnce, engine::Token token) override;

    float _lowestBrightness = 0.8f, _highestBrightness = 1.2f;
};

struct AnimSimpleSetting {
    std::string anim;
    float animSpeed = 1;
    FIELDS(AnimSimpleSetting, anim, animSpeed)
};

/// Walks its round, and stops at one spot of it to do something.
class FollowPathAndDoAnim : public engine::Component,
                            public IUpdateTime,
                            public IShouldInitialize,
                            public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override;
    void UpdateTime(float deltaTime) override;

    static void describe(engine::Fields<FollowPathAndDoAnim>& f);

private:
    void SetAnim(const AnimSimpleSetting& settings) const;
    engine::Task<> PresentAnimAsync(engine::Token token);
    float TurnTowards(const engine::quat& rotation, float deltaTime) const;  ///< answers the degrees that are left

    float _presentAnimTime = 2, _delayTransitionAnim = 0.2f;  ///< seconds
    AnimSimpleSetting _goAnim, _takeActionAnim;
    engine::Ref<engine::Object> _takeAnimTransform, _startPoint;
    engine::Ref<engine::CurvePath> _path;
    engine::PathEnd _pathEnd = engine::PathEnd::Loop;
    float _rotateSpeed = 180;  ///< degrees a second
    float speed = 5;
    std::vector<engine::Ref<engine::Animator>> _animators;

    float distanceTravelled = 0, targetDistanceTravelled = 0;
    bool isPresentingAnim = false, isIgnorePresentAnim = false;
    engine::CancelSource cts;
};

}  // namespace Runtime
