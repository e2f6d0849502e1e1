/*
 * Ranks the members of an event and makes up rivals whose scores are worked out from elapsed hours
 * instead of being stored. `RankBots::Generate` shares the bots among tiers and draws their
 * traits, names and faces from a `RivalDraw` seeded with the table id. `RankBots::Rows` then turns
 * them into rows for a given hour by way of `ScoreAfter`. `Ranking::Of` joins such rows with a
 * hosted table and the player, and leaves sorting and numbering to `Order`. As the draws share one
 * random sequence, adding, removing or moving one changes what later draws give.
 */
#include "data/operations/events/Ranking.h"

#include <algorithm>
#include <numeric>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/pvp/PVPFakePlayerInfoConfig.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;

namespace {

// Caps the count that `Generate` is asked for.
constexpr int MOST_BOTS = 1000;
// The chance of a numbered name even while listed names are left.
constexpr float NAMELESS_BOTS = 0.15f;
constexpr float SLOWEST_BOT = 0.6f, FASTEST_BOT = 1.5f;  ///< of what its row says

/// By their weights; what rounding leaves goes to the largest remainders.
std::vector<int> ShareAmongTiers(const std::vector<EventsOfferBotsTierConfigItem>& tiers, int count) {
    // Example: weights 1, 1 and 2 with a count of 10 give quotas 2.5, 2.5 and 5. Rounded down that
    // is 2, 2 and 5, one bot is left, and the result is 3, 2 and 5.
    float total = 0;
    for (const auto& tier : tiers) total += tier.rateAppear;
    std::vector<int> counts(tiers.size());
    // Without any weight there is nothing to divide by, and no tier gets a bot.
    if (total <= 0) return counts;
    std::vector<float> remainders;
    int left = count;
    for (size_t i = 0; i < tiers.size(); ++i) {
        const float quota = tiers[i].rateAppear / total * float(count);
        left -= counts[i] = int(quota);
        remainders.push_back(quota - float(counts[i]));
    }
    std::vector<size_t> order(tiers.size());
    std::iota(order.begin(), order.end(), size_t(0));
    // Stable, so of equal remainders the earlier tier gets the bot, and the outcome doesn't hang
    // on the sort's implementation.
    std::ranges::stable_sort(order, [&](size_t a, size_t b) { return remainders[a] > remainders[b]; });
    for (const size_t i : order)
        if (left-- > 0) ++counts[i];
    return counts;
}

Ref<PlayerEventOfferBotData> MakeBot(const EventsOfferBotsTierBotConfigItem& row, float pace,
                                     const std::optional<RankBots::Season>& season) {
    const auto bot = engine::make<PlayerEventOfferBotData>();
    bot->ProfitInMinutes = row.profitGenerateInMinutesBigInt;
    bot->StartMilestoneInday = row.startMilestoneInDay;
    bot->DayOfStart = float(row.dayOfStart);
    // The pace is applied once: to the daily hours of a bot without a season, or to the end target
    // of one with a season.
    bot->HoursPlayingInDay = float(row.hoursPlayingInDay) * (season ? 1 : pace);
    bot->DayOfEnd = float(row.dayOfEnd);
    if (!season) return bot;
    bot->TargetStartProfit = row.startProfitBigInt;
    bot->TargetEndProfit = MathHelper::Multiply(season->isShort ? row.secondTargetBigInt : row.firstTargetBigInt, pace);
    bot->NumberOfStepsBreak = row.numberOfStep;
    // The playing time at which the curve reaches its end target: 7 days of 4 hours make 1680
    // minutes.
    bot->TotalPlayTimeInMinutes = int(season->days * row.hoursPlayingInDay * 60);
    return bot;
}

RankRow MemberRow(std::string id, std::string name, int avatarId, const BigInt& score) {
    const RankRow row = engine::make<PlayerEventOfferRankDisplayData>();
    row->Id = std::move(id);
    row->Name = std::move(name);
    row->AvatarId = avatarId;
    row->CurrentValue = score;
    return row;
}

}  // namespace

RankRow Ranking::PlayerRow(const BigInt& score) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const RankRow row = MemberRow(player.PlayerSettingsOperation->PlayerId(), player.PlayerAuthOperation->PlayerName(),
                                  player.PlayerCostumeOperation->CurrentSkinId(), score);
    row->IsPlayer = true;
    return row;
}

RankRow Ranking::BotRow(std::string id, std::string name, int avatarId, const BigInt& score) {
    const RankRow row = MemberRow(std::move(id), std::move(name), avatarId, score);
    row->IsBot = true;
    return row;
}

Ranking Ranking::Of(const BigInt& playerScore, const RankRows& bots, const Ref<CloudRankData>& table,
                    Thresholds thresholds) {
    std::vector<RankRow> members;
    if (bots)  // copies: the rows may be saved ones
        for (const RankRow& bot : bots) members.push_back(BotRow(bot->Id, bot->Name, bot->AvatarId, bot->CurrentValue));
    // One row stands for the player throughout. It takes the place of the uploaded entry with the
    // same id, so the local score counts, and further entries with that id are dropped.
    const RankRow player = PlayerRow(playerScore);
    bool isListed = false;
    if (table && table->Members)
        for (const auto& [key, member] : table->Members) {
            if (!member) continue;
            if (member->UserId != player->Id)
                members.push_back(MemberRow(member->UserId, member->UserName, member->AvatarId, member->value));
            else if (!std::exchange(isListed, true))
                members.push_back(player);
        }
    // A player who isn't in the table comes last, and therefore stands behind members with an
    // equal score.
    if (!isListed) members.push_back(player);
    return Order(std::move(members), thresholds);
}

Ranking Ranking::Order(std::vector<RankRow> members, Thresholds thresholds) {
    // Thresholds are added after the members, and the sort is stable: whoever has exactly the
    // required score stands above the threshold and counts as having reached it.
    for (const EventsOfferRankThresholdConfigItem& threshold : thresholds) {
        const RankRow row = MemberRow("", "", 0, threshold.requireCurrencyBigInt);
        row->IsConfig = true;
        row->Threshold = threshold;
        members.push_back(row);
    }
    std::ranges::stable_sort(members,
                             [](const RankRow& a, const RankRow& b) { return a->CurrentValue > b->CurrentValue; });
    int next = 1, playerRank = 0;
    for (const RankRow& row : members) {
        // Threshold rows get no rank but push the next one below their band. With a lowest rank of
        // 10 and three members above, the next member is 11th, not 4th; with fifteen above, he is
        // 16th as usual.
        if (row->IsConfig)
            next = std::max(next, row->Threshold.thresholdLowestRank + 1);
        else
            row->RankOrder = next++;
        if (row->IsPlayer) playerRank = row->RankOrder;
    }
    return {RankRows::make(std::move(members)), playerRank};
}

engine::Task<std::vector<std::string>> RivalDraw::LoadNames() {
    const auto table = co_await Get<DataConfigManager>().Load<PVPFakePlayerInfoConfig>();
    std::vector<std::string> names;
    for (const PVPFakePlayerInfoConfigName& row : table->Data().names) names.push_back(row.name);
    co_return names;
}

RivalDraw::RivalDraw(const std::string& tableId, std::vector<std::string> names)
    : _random(engine::stableHash(tableId)), _names(std::move(names)) {}

float RivalDraw::Pace() { return _random.range(SLOWEST_BOT, FASTEST_BOT); }

std::string RivalDraw::Name() {
    // Numbered names aren't taken from a list, so they may repeat. Once the listed names are used
    // up, every further rival gets one.
    if (_random.value() < NAMELESS_BOTS || _names.empty()) return "Player" + std::to_string(_random.range(1000, 9999));
    return Take(_names);
}

int RivalDraw::Face() {
    // Refilled whenever it runs out: with 3 faces, the fourth rival begins a new round. The table
    // needs at least one collectable character, for `Take` must have something to draw.
    if (_faces.empty())
        for (const CharacterConfigItem& row : Get<DataConfigManager>().GetData<CharacterConfig>()->items)
            if (row.canCollect) _faces.push_back(row.characterId);
    return Take(_faces);
}

// The id and the tiers are taken by value because the coroutine still needs them after waiting for
// the names, when the caller's own may be gone.
engine::Task<RankBotList> RankBots::Generate(std::string tableId, std::vector<EventsOfferBotsTierConfigItem> tiers,
                                             int count, std::optional<Season> season) {
    RivalDraw draw(tableId, co_await RivalDraw::LoadNames());
    const std::vector<int> counts = ShareAmongTiers(tiers, std::clamp(count, 0, MOST_BOTS));
    const RankBotList bots = RankBotList::make();
    // A tier without bot rows is passed over and its share isn't given to others, so there may be
    // fewer bots than asked for.
    for (size_t i = 0; i < tiers.size(); ++i)
        for (int made = 0; made < counts[i] && !tiers[i].bots.empty(); ++made) {
            const Ref<PlayerEventOfferBotData> bot = MakeBot(draw.OneOf(tiers[i].bots), draw.Pace(), season);
            // The index in the whole list, across tiers; `Rows` uses it as the row's id.
            bot->Id = int(bots.size());
            bot->TierId = tiers[i].tierId;
            bot->BotName = draw.Name();
            bot->AvatarId = draw.Face();
            bots.add(bot);
        }
    co_return bots;
}

BigInt RankBots::ScoreAfter(const PlayerEventOfferBotData& bot, double hours) {
    const int day = int(hours / 24);
    // Whole days played, with both the first and the last day counted: from day 1 to day 3 it is 3
    // at most. Below 0 the bot hasn't started, and its minutes are 0.
    const float playedDays = std::min(float(day) - bot.DayOfStart, bot.DayOfEnd + 1 - bot.DayOfStart);
    const float today = std::max(float(hours - day * 24 - bot.StartMilestoneInday), 0.f);
    const float minutes = playedDays < 0 ? 0 : (playedDays * bot.HoursPlayingInDay + today) * 60;
    // A curve needs both targets, a playing time and at least one break. If one is missing, the
    // score grows evenly with the minutes played.
    const bool hasCurve = bot.NumberOfStepsBreak >= 1 && bot.TargetEndProfit > 0 && bot.TargetStartProfit > 0 &&
                          bot.TotalPlayTimeInMinutes >= 1;
    if (!hasCurve) return MathHelper::Multiply(bot.ProfitInMinutes, minutes);
    return Curve(minutes, bot.TargetStartProfit, bot.TargetEndProfit, bot.TotalPlayTimeInMinutes,
                 bot.NumberOfStepsBreak);
}

BigInt RankBots::Curve(float minutes, const BigInt& start, const BigInt& end, int endMinutes, int breaks) {
    if (minutes <= 0) return 0;
    if (minutes >= float(endMinutes)) return end;
    const float pieces = float(breaks) + 1;
    // The score at the start of piece `i`, which grows with the square of its share. From 100 to
    // 900 with 3 breaks the bends are 100, 150, 300, 550 and 900. Over 400 minutes, minute 150
    // lies halfway along the second piece and gives 225.
    const auto bend = [&](int i) {
        const float share = float(i) / pieces;
        return i > breaks ? end : start + BigInt((end - start).toDouble() * share * share);
    };
    const float length = float(endMinutes) / pieces;
    // Keeps a quotient that rounds up close to the end within the last piece.
    const int piece = std::min(int(minutes / length), breaks);
    const float along = (minutes - length * float(piece)) / length;
    return bend(piece) + BigInt((bend(piece + 1) - bend(piece)).toDouble() * along);
}

RankRows RankBots::Rows(const RankBotList& bots, double hours, bool withIdle) {
    const RankRows rows = RankRows::make();
    // A null list gives an empty one. The rows are new on each call and in the order of the bots,
    // not ranked.
    if (bots)
        for (const Ref<PlayerEventOfferBotData>& bot : bots)
            if (const BigInt score = ScoreAfter(*bot, hours); score > 0 || withIdle)
                rows.add(Ranking::BotRow(std::to_string(bot->Id), bot->BotName, bot->AvatarId, score));
    return rows;
}

}  // namespace Runtime
