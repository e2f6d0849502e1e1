#pragma once
#include "core/time/IUpdateTime.h"
#include "core/types/ActorStates.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"
#include "gameplay/actors/guests/CurveTrip.h"

namespace engine {
class Animator;
}  // namespace engine

namespace Runtime {

struct DefaultConfigItem;
class Guest;
struct GuestData;
class ReceiveOrderPoint;

/// Brings guests along one curve and takes them away along another.
class GuestVehicle : public engine::Component, public IUpdateTime {
public:
    const std::vector<engine::Ref<Guest>>& Guests() const { return guests; }

protected:
    void Park();  ///< at its start, ready for a trip
    void Freeze();
    /// From its start towards a place; false when it is on a trip already.
    bool BeginTrip(const engine::Object& stop);
    /// False while one of its guests isn't done.
    bool BeginWayBack(const engine::Object& end);
    void EndTrip();  ///< its guests are gone
    bool IsDriving() const;

    engine::Task<engine::Ref<Guest>> SpawnRider(engine::Ref<GuestData> data, const DefaultConfigItem& defaultConfigItem,
                                                engine::Token token);
    void Seat(const engine::Ref<Guest>& guest, engine::Object& seat);
    void TurnRiders();

    float moveSpeed = 3;
    engine::Ref<engine::Object> visual;
    std::vector<std::string> guestPrefabNames;  ///< used in turn
    engine::Ref<engine::CurvePath> goPath, backPath;
    engine::Ref<engine::Object> startPoint, endPoint;

    int currentIndex = 0;
    std::vector<engine::Ref<Guest>> guests;
    GroupGuestTravelState state{};
    CurveTrip trip;
};

/// Brings several guests to one order point. They stay in their seats, are served there, and drive back together.
class GroupGuest : public GuestVehicle {
public:
    void Initialize(engine::Ref<engine::CurvePath> goPath, engine::Ref<engine::CurvePath> backPath,
                    engine::Ref<engine::Object> startPoint, engine::Ref<engine::Object> endPoint,
                    engine::Ref<ReceiveOrderPoint> targetPoint);
    void DeInitialize() { Freeze(); }
    engine::Task<> StartMove();  ///< only from its start; otherwise nothing happens
    void StartBack();            ///< once all its guests are done
    engine::Task<engine::Ref<Guest>> SpawnGuest(int id, engine::Ref<BaseCharacter> main,
                                                const DefaultConfigItem& defaultConfigItem, engine::Token token);

    GroupGuestTravelState State() const { return state; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<GroupGuest>& f);

private:
    std::vector<engine::Ref<engine::Object>> spawnPoints;  ///< the seats
    engine::Ref<ReceiveOrderPoint> targetPoint;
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
class ContainerGuest : public GuestVehicle {
public:
    void Initialize();
    void DeIntialize() { Freeze(); }
    engine::Task<> StartMove();
    void StartBack();
    engine::Task<> GuestsStartMove();  ///< they get off
    void SetAnim(const std::string& anim);
    engine::Task<engine::Ref<Guest>> SpawnGuest(int id, engine::Ref<BaseCharacter> main,
                                                const DefaultConfigItem& defaultConfigItem, engine::Token token);

    const std::vector<engine::Ref<ReceiveOrderPoint>>& ReceiveOrderPoints() const { return receiveOrderPoints; }
    GroupGuestTravelState CurrentState() const { return state; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<ContainerGuest>& f);

private:
    void Drive(float deltaTime);
    void Stop(float deltaTime);
    void ComeHome();

    float rotateSpeed = 10;  ///< degrees a second
    bool rotateVisual = false;
    bool rotateByTargetAtFinished = false;    ///< turns at its stop before the guests get off
    engine::Ref<engine::Object> finishPoint;  ///< where it drives back to, if not to its start
    engine::Ref<engine::Animator> visualAnimator;
    std::vector<engine::Ref<ContainerGuestSpawnPoint>> spawnPoints;  ///< one seat for each order point
    std::vector<engine::Ref<ReceiveOrderPoint>> receiveOrderPoints;
    std::string currentAnim;
};

}  // namespace Runtime
