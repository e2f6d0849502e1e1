#pragma once
#include "core/time/IUpdateTime.h"
#include "core/types/ActorStates.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"

namespace engine {
class Animator;
class CurvePath;
}  // namespace engine

namespace Runtime {

struct DefaultConfigItem;
class Guest;
class ReceiveOrderPoint;

/// Brings several guests to one order point. They stay in their seats, are served there, and drive back together.
class GroupGuest : public engine::Component, public IUpdateTime {
public:
    void Initialize(engine::Ref<engine::CurvePath> goPath, engine::Ref<engine::CurvePath> backPath,
                    engine::Ref<engine::Object> startPoint, engine::Ref<engine::Object> endPoint,
                    engine::Ref<ReceiveOrderPoint> targetPoint);
    void DeInitialize();
    engine::Task<> StartMove();  ///< only from its start; otherwise nothing happens
    void StartBack();            ///< once all its guests are done
    engine::Task<engine::Ref<Guest>> SpawnGuest(int id, engine::Ref<BaseCharacter> main,
                                                const DefaultConfigItem& defaultConfigItem, engine::Token token);

    const std::vector<engine::Ref<Guest>>& Guests() const { return guests; }
    GroupGuestTravelState State() const { return state; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<GroupGuest>& f);

private:
    float moveSpeed = 3;
    engine::Ref<engine::Object> visual;
    std::vector<engine::Ref<engine::Object>> spawnPoints;  ///< the seats
    std::vector<std::string> guestPrefabNames;             ///< used in turn
    engine::Ref<engine::CurvePath> goPath, backPath;
    engine::Ref<engine::Object> startPoint, endPoint;
    engine::Ref<ReceiveOrderPoint> targetPoint;
    int currentIndex = 0;
    engine::vec3 targetOnPath{0};
    std::vector<engine::Ref<Guest>> guests;
    GroupGuestTravelState state{};
    bool isProcessedReach = false;
    float distanceTravelled = 0;
};

/// A seat of a ContainerGuest, to which its guest walks back.
class ContainerGuestSpawnPoint : public TargetPoint {
public:
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    FIELDS(ContainerGuestSpawnPoint)

private:
    static engine::Task<> UpdateGuestState(engine::Ref<Guest> guest);
};

/// Brings one guest for each of several order points. They get off, order like others and come back to their seats.
class ContainerGuest : public engine::Component, public IUpdateTime {
public:
    void Initialize();
    void DeIntialize();
    engine::Task<> StartMove();
    void StartBack();
    engine::Task<engine::Ref<Guest>> SpawnGuest(int id, engine::Ref<BaseCharacter> main,
                                                const DefaultConfigItem& defaultConfigItem, engine::Token token);

    const std::vector<engine::Ref<Guest>>& Guests() const { return guests; }
    const std::vector<engine::Ref<ReceiveOrderPoint>>& ReceiveOrderPoints() const { return receiveOrderPoints; }
    GroupGuestTravelState CurrentState() const { return state; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<ContainerGuest>& f);

private:
    void Drive(const engine::CurvePath& path, float deltaTime, bool turnsAtOnce);
    void TurnRiders();
    void Stop(float deltaTime);
    void ComeHome();
    engine::Task<> GuestsStartMove();
    void SetAnim(const std::string& anim);

    float rotateSpeed = 10;  ///< degrees a second
    engine::Ref<engine::Object> visual;
    float moveSpeed = 3;
    engine::Ref<engine::CurvePath> goPath, backPath;
    bool rotateVisual = false;
    bool rotateByTargetAtFinished = false;  ///< turns at its stop before the guests get off
    engine::Ref<engine::Object> startPoint, endPoint, finishPoint;
    engine::Ref<engine::Animator> visualAnimator;
    std::vector<engine::Ref<ContainerGuestSpawnPoint>> spawnPoints;  ///< one seat for each order point
    std::vector<std::string> guestPrefabNames;
    std::vector<engine::Ref<ReceiveOrderPoint>> receiveOrderPoints;
    int currentIndex = 0;
    engine::vec3 targetOnPath{0};
    engine::Ref<engine::Object> targetTransform;
    std::vector<engine::Ref<Guest>> guests;
    GroupGuestTravelState state{};
    bool isProcessedReach = false;
    float distanceTravelled = 0;
    std::string currentAnim;
};

}  // namespace Runtime
