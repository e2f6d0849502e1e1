/*
 * Rents runners in batches and sends them down the path one after another. RentBatch lists them
 * hidden, and InitCharacters then starts each after a delay, so a runner can be given to a guest,
 * or killed, before it is seen. Guests and batches hold RunnerTarget handles, while _characters
 * holds the runners until they remove themselves through RemoveTarget.
 */
#include "gameplay/objects/CharacterGoOnPathMap.h"

#include "core/util/CollectionExtensions.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "engine/task/Scheduler.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/objects/FightEffects.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(CharacterGoOnPathMap);

void CharacterGoOnPathMap::describe(engine::Fields<CharacterGoOnPathMap>& f) {
    FIELD_LIST(CharacterGoOnPathMap, _limitSpawn, _ignoredAutoSpawn, _path, _prefabNames, _spawnPoint, _endPoint,
               _moveSpeed, _startAnim, _endAnim, _animSpeed, _endAnimSpeed, _minNumber, _maxNumber, _delaySpawn);
    OPTIONAL_LIST(CharacterGoOnPathMap, _targetShooting);
}

void CharacterGoOnPathMap::Initialize() {
    _characters.clear();
    // DeInitialize cancelled the old source, and rentals and delays of a new stage need a live
    // token.
    _cts = {};
}

Task<> CharacterGoOnPathMap::SpawnCharacterAsync(bool force, int number) {
    // Runners still waiting count too. With a limit of 5 and 4 listed, a request for 3 gives 1; at
    // or above the limit the number is 0 or less and the loop in RentBatch rents none.
    if (_limitSpawn > 0 && !force) number = std::min(number, _limitSpawn - int(_characters.size()));
    // The caller waits only for the rental; the staggered start goes on by itself.
    run(InitCharacters(co_await RentBatch(number, false)));
}

Task<> CharacterGoOnPathMap::SpawnCharacterAsync(Ref<Guest> guest) {
    // Taken from the start: another guest may look for free ones while the rest is being rented.
    const RunnerTargets batch = co_await RentBatch(engine::Random::range(_minNumber, _maxNumber + 1), true);
    guest->SetCharacterTargets(batch);
    run(InitCharacters(batch));
}

Task<RunnerTargets> CharacterGoOnPathMap::RentBatch(int number, bool isSelected) {
    // Drawn once, so a whole batch looks alike.
    const std::string address = CollectionExtensions::GetRandomFromList(_prefabNames);
    RunnerTargets batch;
    for (int i = 0; i < number; ++i) {
        const Ref<engine::Object> body = co_await PlaceEffect(address, _spawnPoint->position(), _cts.token());
        const Ref<CharacterGoOnPath> runner = body->get<CharacterGoOnPath>();
        runner->WaitOn(this);
        runner->IsSelected = isSelected;
        _characters.push_back(runner);
        // The handle must be made after WaitOn, which raises the life number that it stores.
        batch.emplace_back(runner);
    }
    co_return batch;
}

// Takes the batch by value, since it runs on after its caller has finished.
Task<> CharacterGoOnPathMap::InitCharacters(RunnerTargets characters) {
    const RunnerGait gait{_moveSpeed, _startAnim, _endAnim, _animSpeed, _endAnimSpeed};
    for (const RunnerTarget& runner : characters) {
        // The first one waits as well: three runners at 0.75 start after 0.75, 1.5 and 2.25
        // seconds. A dead one still uses up its turn.
        co_await engine::delay(_delaySpawn, _cts.token());
        // It may have been killed while hidden, and its body may already be living another life.
        if (!runner.IsAlive()) continue;
        runner->object().setActive(true);
        runner->Initialize(gait, _spawnPoint->position(), _endPoint->position());
    }
}

// Goes through the list from the oldest. With fewer free ones than asked for, the guest gets
// those, or an empty list.
void CharacterGoOnPathMap::FindTargetsAsync(Guest& guest, int number) {
    RunnerTargets found;
    for (const Ref<CharacterGoOnPath>& runner : _characters)
        if (!runner->IsSelected && int(found.size()) < number) found.emplace_back(runner);
    guest.AddCharacterTargets(found);
}

void CharacterGoOnPathMap::RemoveTarget(const CharacterGoOnPath& target) {
    std::erase_if(_characters, [&](const Ref<CharacterGoOnPath>& runner) { return runner.raw() == &target; });
}

}  // namespace Runtime
