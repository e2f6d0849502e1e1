/*
 * Builds the string ids of UI activities, sheets, modals and controls from an event, a visual id
 * or an enum value. FillAddress puts the arguments into templates that stand in place or are named
 * constants; nothing is opened here. The mini-event methods pick a method or template by event and
 * give an empty string for events they have no case for, which callers must tell from a real id.
 * Visual ids go in unchanged, except for the event offer activity.
 */
#include "core/ids/WindowIds.h"

#include "core/ids/AddressText.h"
#include "core/util/Constants.h"

namespace Runtime {

std::string ActivityIds::GetEventOfferTransitionActivity(int visualId) {
    // Event offers go through a conversion first, so the number in the id may differ from the
    // argument. Pass the unconverted visual id.
    return FillAddress("ui-activity-event-offer-visual-{0}", EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

std::string SheetIds::GetLifetimeBattlePass(BattlePassType type) {
    return FillAddress(LIFETIME_BATTLE_PASS, SnakeName(type));
}
// The method's name has "DisMatches" but the id has "dish-matches", so a search for one won't find
// the other. Visual 2 gives "ui-sheet-slot-machine-dish-matches-2".
std::string SheetIds::GetSlotMachineDisMatches(int visualId) {
    return FillAddress("ui-sheet-slot-machine-dish-matches-{0}", visualId);
}
// The visual id isn't checked here or in the sheet methods below: a number that has no sheet still
// gives a well-formed id.
std::string SheetIds::GetMiniGameSlotMachineGameplay(int visualId) {
    return FillAddress("ui-sheet-slot-machine-gameplay-{0}", visualId);
}
std::string SheetIds::GetMiniGameSlotMachineBattlePass(int visualId) {
    return FillAddress("ui-sheet-slot-machine-battle-pass-{0}", visualId);
}
std::string SheetIds::GetMiniGameSlotMachineQuests(int visualId) {
    return FillAddress("ui-sheet-slot-machine-quests-{0}", visualId);
}
std::string SheetIds::GetMiniGameEasterEggGameplay(int visualId) {
    return FillAddress("ui-sheet-easter-egg-gameplay-{0}", visualId);
}
std::string SheetIds::GetMiniGameEasterEggBattlePass(int visualId) {
    return FillAddress("ui-sheet-easter-egg-battle-pass-{0}", visualId);
}
std::string SheetIds::GetMiniGameEasterEggQuests(int visualId) {
    return FillAddress("ui-sheet-easter-egg-quests-{0}", visualId);
}
std::string SheetIds::GetMiniGameBoatBreakerGameplay(int visualId) {
    return FillAddress("ui-sheet-boat-breaker-gameplay-{0}", visualId);
}
std::string SheetIds::GetMiniGameBoatBreakerBattlePass(int visualId) {
    return FillAddress("ui-sheet-boat-breaker-battle-pass-{0}", visualId);
}
std::string SheetIds::GetMiniGameBoatBreakerQuests(int visualId) {
    return FillAddress("ui-sheet-boat-breaker-quests-{0}", visualId);
}

std::string ModalIds::GetSpecialOfferEvent(int visualId) { return FillAddress(SPECIAL_OFFER_EVENT, visualId); }
std::string ModalIds::GetBoatBreakerEvent(int visualId) { return FillAddress(BOAT_BREAKER_EVENT, visualId); }
std::string ModalIds::GetBoatBreakerBundles(int visualId) { return FillAddress(BOAT_BREAKER_BUNDLES, visualId); }
std::string ModalIds::GetBoatBreakerBuyCoin(int visualId) { return FillAddress(BOAT_BREAKER_BUY_COIN, visualId); }
std::string ModalIds::GetBoatBreakerDescription(int visualId) {
    return FillAddress(BOAT_BREAKER_DESCRIPTION, visualId);
}
std::string ModalIds::GetEasterEggEvent(int visualId) { return FillAddress(EASTER_EGG_EVENT, visualId); }
std::string ModalIds::GetEasterEggBuyCoin(int visualId) { return FillAddress(EASTER_EGG_BUY_COIN, visualId); }
std::string ModalIds::GetEasterEggSetRewards(int visualId) { return FillAddress(EASTER_EGG_SET_REWARDS, visualId); }
std::string ModalIds::GetEasterEggChangeRoll(int visualId) { return FillAddress(EASTER_EGG_CHANGE_ROLL, visualId); }
std::string ModalIds::GetEasterEggInfo(int visualId) { return FillAddress(EASTER_EGG_INFO, visualId); }
std::string ModalIds::GetEasterEggBundles(int visualId) { return FillAddress(EASTER_EGG_BUNDLES, visualId); }
std::string ModalIds::GetSlotMachineEvent(int visualId) { return FillAddress(SLOT_MACHINE_EVENT, visualId); }
std::string ModalIds::GetSlotMachineInfo(int visualId) { return FillAddress(SLOT_MACHINE_INFO, visualId); }
std::string ModalIds::GetSlotMachineBundles(int visualId) { return FillAddress(SLOT_MACHINE_BUNDLES, visualId); }
std::string ModalIds::GetSlotMachineSetRewards(int visualId) { return FillAddress(SLOT_MACHINE_SET_REWARDS, visualId); }
std::string ModalIds::GetSlotMachineMatchesRewards(int visualId) {
    return FillAddress(SLOT_MACHINE_MATCHES_REWARDS, visualId);
}
std::string ModalIds::GetSlotMachineBuyCoin(int visualId) { return FillAddress(SLOT_MACHINE_BUY_COIN, visualId); }

std::string ModalIds::GetMiniEventModal(EventId eventId, int visualId) {
    switch (eventId) {
        case EventId::BoatBreaker:
            return GetBoatBreakerEvent(visualId);
        case EventId::EasterEgg:
            return GetEasterEggEvent(visualId);
        case EventId::SlotMachine:
            return GetSlotMachineEvent(visualId);
        // EventOffer and ZombieHunt, for example, have no case and end here with an empty id. A
        // new mini-game needs a case of its own to get a modal.
        default:
            return {};
    }
}

std::string ModalIds::GetMiniEventGameplayInfo(EventId eventId, int visualId) {
    switch (eventId) {
        case EventId::BoatBreaker:
            // For Boat Breaker the info modal is the one called "description"; the other two
            // events use their Info methods.
            return GetBoatBreakerDescription(visualId);
        case EventId::EasterEgg:
            return GetEasterEggInfo(visualId);
        case EventId::SlotMachine:
            return GetSlotMachineInfo(visualId);
        default:
            return {};
    }
}

// No event is filtered out here, unlike in the two methods above, so ask only for events that have
// an offer.
std::string ModalIds::GetWorldEventOffer(EventId eventId) { return FillAddress(WORLD_EVENT_OFFER, SnakeName(eventId)); }

std::string ControlIds::GetLifetimeBattlePassItem(BattlePassType type) {
    return FillAddress(LIFETIME_BATTLE_PASS_ITEM, SnakeName(type));
}
std::string ControlIds::GetBoatBreakerRewardItem(int visualId) {
    return FillAddress(BOAT_BREAKER_REWARD_ITEM, visualId);
}
std::string ControlIds::GetEasterEggRewardItem(int visualId) { return FillAddress(EASTER_EGG_REWARD_ITEM, visualId); }
std::string ControlIds::GetSlotMachineRewardItem(int visualId) {
    return FillAddress(SLOT_MACHINE_REWARD_ITEM, visualId);
}
std::string ControlIds::GetSlotMachineLevelUpItem(int visualId) {
    return FillAddress(SLOT_MACHINE_LEVEL_UP_ITEM, visualId);
}

std::string ControlIds::GetMiniGameBattlePassItem(EventId eventId, int visualId) {
    switch (eventId) {
        // These three share one template and differ by kebab name: Easter Egg with visual 2 gives
        // "ui-control-easter-egg-mini-game-battle-pass-item-2". The cases act as a filter; without
        // them, an event lacking such an item would get an id that merely looks right.
        case EventId::BoatBreaker:
        case EventId::EasterEgg:
        case EventId::SlotMachine:
            return FillAddress("ui-control-{0}-mini-game-battle-pass-item-{1}", KebabName(eventId), visualId);
        default:
            return {};
    }
}

std::string ControlIds::GetFlyIcon(FlyIconType type) { return FillAddress(FLY_ICON, SnakeName(type)); }
std::string ControlIds::GetFlyIcon(FlyIconType type, int sevenDayType) {
    // The number is joined to the name before filling, so both overloads can use the same FLY_ICON
    // template. With 3 the name is followed by "-3"; 0 has no special meaning and adds "-0".
    return FillAddress(FLY_ICON, SnakeName(type) + "-" + std::to_string(sevenDayType));
}

}  // namespace Runtime
