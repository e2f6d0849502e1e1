/*
 * Makes a passer-by out of a guest by replacing its data and its states. Initialize keeps the
 * path, SetUpGuestData gives just a walking speed, and SetupStates installs a single state that
 * follows the path's curve to the end point.
 */
#include "gameplay/actors/staff/Dummy.h"

#include "gameplay/actors/MoveStates.h"
#include "gameplay/points/DummyPath.h"

namespace Runtime {
namespace {

class DummyGoByPathState final : public GoByPath<GuestStateType> {
public:
    explicit DummyGoByPathState(Dummy& dummy) : GoByPath(GuestStateType::WalkFree, dummy), _dummy(dummy) {}

protected:
    // Asked from the dummy's path, so the path must be set before the state runs.
    engine::Ref<engine::CurvePath> Curve() const override { return _dummy.Path()->PathCreator(); }

private:
    Dummy& _dummy;
};

}  // namespace

COMPONENT(Dummy);

DummyData::DummyData(float defaultMoveSpeed, engine::Ref<DummyPath> path)
    : GuestData(0, nullptr, defaultMoveSpeed, 0.f), path(std::move(path)) {}
DummyData::~DummyData() = default;

engine::Task<> Dummy::Initialize(engine::Ref<CharacterData> characterData) {
    // Stored before the guest's own setup, because SetupStates reads it; the data is moved away in
    // the next step.
    path = characterData.as<DummyData>()->path;
    return Guest::Initialize(std::move(characterData));
}

void Dummy::SetUpGuestData(const engine::Ref<Runtime::GuestData>& data) {
    id = data->id;
    moveSpeed = data->defaultMoveSpeed;
    // Move speed is the only stat given here.
    InitStats({{Gameplay::StatType::MoveSpeed, engine::make<EntityStat>(data->defaultMoveSpeed)}});
}

engine::Task<> Dummy::SetupStates() {
    stateManager = engine::make<GuestStateManager>();
    SetTarget(path->EndPoint());
    return stateManager->Initialize({engine::make<DummyGoByPathState>(*this)}, GuestStateType::WalkFree,
                                    LifeTimeToken());
}

}  // namespace Runtime
