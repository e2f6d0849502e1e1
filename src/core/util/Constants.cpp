/*
 * Holds the lookups by event, world and visual id that are too long for constants. Most event
 * offer methods first convert the visual id and then use it as a position, counted from 1, in a
 * short list of character or box ids. `OfVisual` does the bounds check for all of them, so an id
 * without an entry gives 1 and not an error.
 */
#include "core/util/Constants.h"

#include "core/util/CurrentPlayer.h"
#include "engine/number/Random.h"

namespace Runtime {
namespace {

/// The entry of a visual id from 1 on; ids outside the list answer `other`.
template <int N>
int OfVisual(const int (&values)[N], int visualId, int other = 1) {
    return visualId >= 1 && visualId <= N ? values[visualId - 1] : other;
}

}  // namespace

int Constants::GetMaxDataId(EventId eventId) {
    switch (eventId) {
        case EventId::BoatBreaker:
            return BOAT_BREAKER_MAX_DATA_ID;
        case EventId::EasterEgg:
            return EASTER_EGG_MAX_DATA_ID;
        case EventId::SlotMachine:
            return SLOT_MACHINE_MAX_DATA_ID;
        case EventId::EventOffer:
            return EVENT_OFFER_MAX_DATA_ID;
        default:
            return 0;
    }
}

// ZombieHunt has one visual here but no case in `GetMaxDataId`, which answers 0 for it. In both
// methods 0 stands for an event without a case.
int Constants::GetMaxVisualId(EventId eventId) {
    switch (eventId) {
        case EventId::BoatBreaker:
            return BOAT_BREAKER_MAX_VISUAL_ID;
        case EventId::EasterEgg:
            return EASTER_EGG_MAX_VISUAL_ID;
        case EventId::SlotMachine:
            return SLOT_MACHINE_MAX_VISUAL_ID;
        case EventId::ZombieHunt:
            return 1;
        case EventId::EventOffer:
            return EVENT_OFFER_MAX_VISUAL_ID;
        default:
            return 0;
    }
}

int Constants::GetVisualWorldId(int worldId) {
    // World events must leave here, as their ids lie on an offset of their own and the cycle below
    // would turn them into ordinary worlds.
    if (worldId <= MAX_WORLD || ConstanstExtensions::IsWorldEventId(worldId)) return worldId;
    // Later worlds reuse the looks of worlds 2 to 9 in turn, never that of world 1. MAX_WORLD + 1
    // gives 2, + 7 gives 8, + 8 has remainder 0 and gives 9, and + 9 starts again at 2.
    const int set = (worldId - MAX_WORLD) % 8;
    return set == 0 ? 9 : set + 1;
}

EventId ConstanstExtensions::GetEventId(int worldId) {
    // Undoes `EventIdExtenstions::GetWorldId`. Ids below the offset are ordinary worlds and belong
    // to no event.
    return worldId < Constants::WORLD_EVENT_ID ? EventId::None : EventId(worldId - Constants::WORLD_EVENT_ID);
}

int EventOfferConstant::CurrentVisual() { return ConvertVisualIdToVisualId(CurrentPlayer::EventOfferVisualId()); }

bool EventOfferConstant::ShouldChooseCharacterOnEvent(RarityType rarityType) {
    // Rarities without a rate get -1 and not 0, because the comparison below includes equality and
    // a roll of exactly 0 would still succeed.
    const float rate = rarityType == RarityType::Common      ? RATE_ROLL_CHARACTER_COMMON
                       : rarityType == RarityType::Rare      ? RATE_ROLL_CHARACTER_RARE
                       : rarityType == RarityType::Epic      ? RATE_ROLL_CHARACTER_EPIC
                       : rarityType == RarityType::Legendary ? RATE_ROLL_CHARACTER_LEGENDARY
                                                             : -1.f;
    return engine::Random::value() <= rate;
}

// The second argument has no influence on the result. Converted visuals 1 to 5 give boxes 5 to 9.
int EventOfferConstant::GetEventCharacterGachaBox(int visualId, int) {
    return OfVisual({5, 6, 7, 8, 9}, ConvertVisualIdToVisualId(visualId));
}

int EventOfferConstant::GetGiveCurrencyCharacter(int visualId) {
    return OfVisual({36, 51, 68, 77, 105}, ConvertVisualIdToVisualId(visualId));
}

int EventOfferConstant::GetTutorialCharacterId(int visualId) {
    return OfVisual({3, 4, 5, 6, 7}, ConvertVisualIdToVisualId(visualId));
}

// The converted visual picks the list and the manager id the place in it. Visual 3 has eight
// managers, so manager 8 gives 115 there and the fallback 1 in the other lists, which end at
// seven. An unknown visual gives 1 as well.
int EventOfferConstant::GetEventOfferManagerCharacterId(int managerId, int visualId) {
    switch (ConvertVisualIdToVisualId(visualId)) {
        case 1:
            return OfVisual({41, 40, 39, 43, 42, 34, 33}, managerId);
        case 2:
            return OfVisual({49, 50, 54, 55, 56, 57, 58}, managerId);
        case 3:
            return OfVisual({60, 61, 63, 64, 65, 66, 67, 115}, managerId);
        case 4:
            return OfVisual({70, 71, 72, 73, 74, 75, 76}, managerId);
        case 5:
            return OfVisual({107, 104, 109, 106, 108, 103, 110}, managerId);
        default:
            return 1;
    }
}

// Takes the visual id unconverted, unlike the lookups above, and therefore has an entry of its own
// for id 6.
int EventOfferConstant::GetEventOfferIconCharacterId(int visualId) {
    return OfVisual({36, 49, 61, 70, 105, 61}, visualId);
}

// Also works on the unconverted id. Visuals 1, 3 and 5 share data set 1, visuals 2 and 4 share set
// 2, and visual 6 has set 3.
int EventOfferConstant::GetDataIdFitWithVisualId(int visualId) { return OfVisual({1, 2, 1, 2, 1, 3}, visualId); }

std::string TutorialConstants::GetEventOfferDefineButton(std::string_view product) {
    return "event_offer_" + std::string(product);
}

std::string TutorialConstants::GetTacticalItemDefineButton(int32_t tacticalId) {
    return "tactical_button_" + std::to_string(tacticalId);
}

}  // namespace Runtime
