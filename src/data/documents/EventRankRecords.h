#pragma once
#include <string>

#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// A made-up rival.
struct PlayerEventOfferBotData : engine::Shared {
    int32_t Id = 0;
    int32_t TierId = 0;
    std::string BotName;
    engine::BigInt ProfitInMinutes;
    int32_t StartMilestoneInday = 0;  ///< the hour it begins to play
    float DayOfStart = 0;             ///< from 0
    int32_t AvatarId = 0;
    float HoursPlayingInDay = 0;
    float DayOfEnd = 0;
    engine::BigInt TargetEndProfit;
    engine::BigInt TargetStartProfit;
    int32_t NumberOfStepsBreak = 0;  ///< bends of its curve
    int32_t TotalPlayTimeInMinutes = 0;

    static void describe(engine::Fields<PlayerEventOfferBotData>& f);
};

/// A row of any ranking.
struct PlayerEventOfferRankDisplayData : engine::Shared {
    std::string Id;
    std::string Name;
    int32_t AvatarId = 0;
    engine::BigInt CurrentValue;
    bool IsBot = false;
    bool IsPlayer = false;  ///< of this device
    int32_t RankOrder = 0;  ///< from 1; 0 when unranked
    bool IsConfig = false;  ///< stands for a threshold
    EventsOfferRankThresholdConfigItem Threshold;

    static void describe(engine::Fields<PlayerEventOfferRankDisplayData>& f);
};

/// A made-up rival of the coin ranking.
struct PlayerEventOfferRankCoinData : engine::Shared {
    std::string Id;
    std::string BotName;
    float CoinInMinutes = 0;
    int32_t AvatarId = 0;
    float BaseCoin = 0;

    static void describe(engine::Fields<PlayerEventOfferRankCoinData>& f);
};

/// A member of a hosted table.
struct CloudRankItemData : engine::Shared {
    int32_t AvatarId = 0;
    std::string UserId;
    std::string UserName;
    engine::BigInt value;  ///< stored as a short amount

    std::string Value() const;
    void SetValue(std::string text);

    static void describe(engine::Fields<CloudRankItemData>& f);
};

/// A hosted table of players who rank against each other.
struct CloudRankData : engine::Shared {
    int32_t CountJoined = 0;
    engine::Map<std::string, engine::Ref<CloudRankItemData>> Members;  ///< by player
    int32_t Platform = 0;

    static void describe(engine::Fields<CloudRankData>& f);
};

}  // namespace Runtime
