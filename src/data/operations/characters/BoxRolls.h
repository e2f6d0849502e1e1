#pragma once
#include <initializer_list>
#include <vector>

#include "core/resources/ResourceData.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PlayerLootingPetData;

/// What comes out of boxes. An opening draws, grants, spends the boxes and asks for a save. One that the tables can't
/// serve (no such row, nothing to draw from) throws before it has changed anything.
struct BoxRolls {
    using Pet = engine::Ref<PlayerLootingPetData>;

    static engine::Task<> LoadTables();  ///< before all else
    /// Every box of these kinds, in the order of their tables. Those of the event world are never listed.
    static std::vector<ResourceId> Boxes(std::initializer_list<ResourceType> kinds);
    /// What the events that are open now add to each box.
    static ResourceRows EventBonuses(ResourceId box);

    /// Answers what was granted, a row for each costume. Nothing for what the player lacks, or what is no box of rows.
    static ResourceRows OpenOne(ResourceId box);
    static void OpenEventBoxForTest(int boxId);  ///< the same draw, from no source
    /// All that the player has of it, with equal rewards added up. The gift for the second boss is not among them.
    static ResourceRows OpenAll(ResourceId box);
    /// A pet for each box; no more boxes than the player has.
    static std::vector<Pet> OpenPetBoxes(int boxId, int count);

    static int Owned(ResourceId box);
};

}  // namespace Runtime
