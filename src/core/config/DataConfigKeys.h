/*
 * Gives the address of a numbered or event-bound table, so that callers needn't spell it by hand.
 * Each getter hands a fixed table name and its argument to one of the private `Key` overloads,
 * which put the full address together. The result is a plain string that `DataConfigManager` takes
 * as an asset name; nothing here checks that such a table exists.
 */
#pragma once
#include <string>

#include "core/types/Events.h"

namespace Runtime {

/// Addresses of the tables that exist once for each world, template, event or data set.
struct DataConfigKeys {
    // Getters say Stage where the tables say World: `GetStageStallConfig(3)` gives
    // "Runtime.DataConfig.WorldStallConfig3".
    static std::string GetStageStallConfig(int worldId) { return Key("WorldStallConfig", worldId); }
    static std::string GetStageUpgrade(int worldId) { return Key("WorldUpgradeConfig", worldId); }
    static std::string GetStageInfo(int worldId) { return Key("WorldInfoConfig", worldId); }
    static std::string GetStageQuests(int worldId) { return Key("WorldStageQuestConfig", worldId); }
    static std::string GetTemplateUpgrades(int templateId) { return Key("TemplateUpgradesWorldConfig", templateId); }
    // Told apart by the number of machines, not by the template id that `GetTemplateUpgrades`
    // takes.
    static std::string GetTemplateStalls(int numberOfMachine) {
        return Key("TemplateStallsWorldConfig", numberOfMachine);
    }
    static std::string GetWorldWithTemplate(int worldId) { return Key("WorldWithTemplateConfig", worldId); }

    // Events go into the address by name, so renaming an `EventId` value changes which tables are
    // looked up.
    static std::string GetEventWorldMode(EventId eventId) { return Key("EventModeConfig", eventId); }
    static std::string GetEventWorldRewards(EventId eventId) { return Key("RewardEventWorldConfig", eventId); }
    static std::string GetEventWorldStalls(EventId eventId) { return Key("StallsEventWorldConfig", eventId); }
    static std::string GetEventWorldUpgrade(EventId eventId) { return Key("UpgradesEventWorldConfig", eventId); }

    static std::string GetEventOfferSegmentsConfig(int dataId) { return Key("EventsOffersSegmentsConfig", dataId); }
    static std::string GetEventOfferBotsConfig(int dataId) { return Key("EventsOfferBotsConfig", dataId); }
    static std::string GetEventOfferChestsConfig(int dataId) { return Key("EventsOfferChestsConfig", dataId); }
    static std::string GetEventOfferGeneralConfig(int dataId) { return Key("EventsOfferGeneralConfig", dataId); }
    // Getter and table names differ in places, here Manager against Managers; the string is what
    // counts.
    static std::string GetEventOfferManagerConfig(int dataId) { return Key("EventsOfferManagersConfig", dataId); }
    static std::string GetEventOfferMatrixConfig(int dataId) { return Key("EventsOfferMatrixConfig", dataId); }
    static std::string GetEventOfferMiniGameConfig(int dataId) { return Key("EventsOfferMiniGameConfig", dataId); }
    static std::string GetEventOfferQuestConfig(int dataId) { return Key("EventsOfferQuestsConfig", dataId); }
    static std::string GetEventOfferRankRewardsConfig(int dataId) {
        return Key("EventsOfferRankRewardsConfig", dataId);
    }
    static std::string GetEventOfferRenovatesConfig(int dataId) { return Key("EventsOfferRenovatesConfig", dataId); }
    static std::string GetEventOfferStageRewardsConfig(int dataId) {
        return Key("EventsOfferStageRewardsConfig", dataId);
    }
    static std::string GetEventOfferStallsConfig(int dataId) { return Key("EventsOfferStallsConfig", dataId); }
    static std::string GetEventOfferShopConfig(int dataId) { return Key("EventsOfferShopConfig", dataId); }

private:
    // Name and number join without a separator, which stays unambiguous because the table names
    // above end in a letter.
    static std::string Key(const char* table, int id);
    static std::string Key(const char* table, EventId eventId);
};

}  // namespace Runtime
