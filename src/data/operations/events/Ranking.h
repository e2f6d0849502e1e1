#pragma once
#include <optional>
#include <span>

#include "core/tables/event_offer/EventsOfferBotRows.h"
#include "data/documents/EventRankRecords.h"
#include "engine/base/List.h"
#include "engine/number/Random.h"
#include "engine/task/Task.h"

namespace Runtime {

using RankRow = engine::Ref<PlayerEventOfferRankDisplayData>;
using RankRows = engine::List<RankRow>;
using RankBotList = engine::List<engine::Ref<PlayerEventOfferBotData>>;

/// Who stands where, in any event.
struct Ranking {
    using Thresholds = std::span<const EventsOfferRankThresholdConfigItem>;

    RankRows rows;       ///< the best first, with a row for each threshold
    int playerRank = 0;  ///< 0: the player isn't among them

    /// Bots, the members of a hosted table (none is fine) and the player, whose own score counts over the uploaded one.
    static Ranking Of(const engine::BigInt& playerScore, const RankRows& bots, const engine::Ref<CloudRankData>& table,
                      Thresholds thresholds = {});
    /// Sorts and numbers these very rows; equal ones keep their order. Whoever has less than a threshold asks for ranks
    /// below its band.
    static Ranking Order(std::vector<RankRow> members, Thresholds thresholds = {});
    static RankRow PlayerRow(const engine::BigInt& score);
    static RankRow BotRow(std::string id, std::string name, int avatarId, const engine::BigInt& score);
};

/// Names and faces for the rivals of a hosted table: the same on every device that draws in the same order.
class RivalDraw {
public:
    static engine::Task<std::vector<std::string>> LoadNames();

    RivalDraw(const std::string& tableId, std::vector<std::string> names);
    template <class Rows>
    const auto& OneOf(const Rows& rows) {
        return rows[size_t(_random.range(0, int(rows.size())))];
    }
    std::string Name();  ///< each of the list only once
    int Face();          ///< a survivor's; each comes once before one comes again
    float Pace();        ///< by which one differs from others of his kind

private:
    template <class T>
    T Take(std::vector<T>& rows) {
        const auto drawn = rows.begin() + _random.range(0, int(rows.size()));
        const T taken = *drawn;
        rows.erase(drawn);
        return taken;
    }

    engine::SeededRandom _random;
    std::vector<std::string> _names;
    std::vector<int> _faces;
};

/// Made-up rivals, whose scores follow from the clock.
struct RankBots {
    /// With one, bots whose rows have targets follow a curve; without, all gain evenly.
    struct Season {
        double days = 0;
        bool isShort = false;  ///< the rows' second target
    };

    static engine::Task<RankBotList> Generate(std::string tableId, std::vector<EventsOfferBotsTierConfigItem> tiers,
                                              int count, std::optional<Season> season);
    static engine::BigInt ScoreAfter(const PlayerEventOfferBotData& bot, double hours);
    /// Slow at first, in straight pieces from `start` to `end`.
    static engine::BigInt Curve(float minutes, const engine::BigInt& start, const engine::BigInt& end, int endMinutes,
                                int breaks);
    /// `withIdle`: also those who have nothing yet.
    static RankRows Rows(const RankBotList& bots, double hours, bool withIdle = false);
};

}  // namespace Runtime
