/*
 * Holds the parts that make up a map of the event and hands them out read-only, so that other code
 * finds them without searching the scene.
 */
#pragma once
#include "gameplay/stage/StageContainer.h"

namespace Runtime {

class EventOfferCharacter;
class EventOfferStaffSpawnPoint;
class EventOfferStall;

/// The skeleton of a map of the event.
class EventOfferStageContainer : public MapContainer {
public:
    // Ends the stalls, the staff points and the order points, but not the characters.
    void Deinitialize();

    bool AutoGenerateCharacterEnemies() const { return _autoGenerateCharacterEnemies; }  ///< runners at the start
    const Parts<EventOfferCharacter>& Characters() const { return _characters; }         ///< the managers
    const Parts<EventOfferStall>& Stalls() const { return _stalls; }
    const Parts<EventOfferStaffSpawnPoint>& StaffSpawnPoints() const { return _staffPoints; }
    // Dereferenced unchecked, so every map has to set this field.
    const engine::Object& CenterToView5Stall() const { return *_centerToView5Stall; }

    static void describe(engine::Fields<EventOfferStageContainer>& f);

private:
    bool _autoGenerateCharacterEnemies = false;
    Parts<EventOfferCharacter> _characters;
    Parts<EventOfferStall> _stalls;
    Parts<EventOfferStaffSpawnPoint> _staffPoints;
    engine::Ref<engine::Object> _centerToView5Stall;
};

}  // namespace Runtime
