/*
 * Lists what the stage sells for gold, each with a price and a guessed gain, and picks what pays
 * back soonest. The constructor goes through the stalls first, because the sum of their profits is
 * needed to judge the upgrades after them. The list is a snapshot, while the savings are read anew
 * at each question; after a purchase a new object is needed.
 */
#include "play/player/StageOffers.h"

#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/StallUI.h"

namespace Runtime {

using engine::Ref;

namespace {

// In seconds of income:
constexpr double PATIENCE = 10;     // it saves so long for something better
// At an income of 100 a second, whatever costs less than 200 counts as paid back at once.
constexpr double SMALL_CHANGE = 2;  // and spends so much without thinking

constexpr double MUCH_BETTER = 1.5;  // times as soon paid back

GameplayManager& TheStage() { return Get<GameplayManager>(); }
double Savings() { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::Gold).toDouble(); }

// Zero for a stall that isn't open, so an upgrade for it has no gain and isn't offered.
double ProfitOf(int stallId) {
    const Ref<PlayerStallData> stall = TheStage().TryGetStallData(stallId);
    return stall && stall->Level > 0 ? stall->GetGoldGainIncludeBonusProfit().toDouble() : 0;
}

/// For seats and speed it is a guess.
double GainOf(const StageUpgradeConfigItem& upgrade, double allProfits) {
    using enum UpgradeType;
    const UpgradeType type = upgrade.upgradeType;
    // The buff is a factor: 1.5 on a stall that earns 40 gains 20.
    if (type == BonusProfit) return ProfitOf(upgrade.target) * (upgrade.buffValue - 1);
    if (type == BonusProfitAll) return allProfits * (upgrade.buffValue - 1);
    // One more character is taken to add an average share: with four at work, a quarter of all
    // profits.
    if (type == BonusCashier || type == BonusChef || type == BonusWaiter)
        return allProfits / double(TheStage().CurrentCharacters().size());
    return allProfits * 0.3;
}

}  // namespace

StageOffers::StageOffers(const Ref<Stall>& except) {
    double allProfits = 0;
    for (const Ref<Stall>& stall : TheStage().CurrentStalls()) {
        const Ref<PlayerStallData>& data = stall->PlayerData();
        if (!data || !stall->UI()->object().active()) continue;  // not for sale yet
        const StallConfigItem& config = stall->ConfigData();
        const double profit = ProfitOf(config.stallId);
        allProfits += profit;
        // The next level counts, not the present one. With a profit of 50, a level that brings a
        // star is judged to gain 60, any other 5.
        const bool isStar = std::ranges::count(TheStage().CurrentStarsConfig(), data->Level + 1,
                                               &StallStarConfig::starLevelRequired) > 0;
        // Only now, so that the profit of the excepted stall still counts in the sum.
        if (stall == except) continue;
        if (data->Level < 1)
            _offers.push_back({config.unlockGoldRequiredBigInt, config.baseGoldProfitBigInt.toDouble(), stall});
        else if (data->Level < TheStage().CurrentStallMaxLevel())
            _offers.push_back({data->GetGoldUpgrade(), profit * (isStar ? 1.2 : 0.1), stall});
    }
    for (const StageUpgradeConfigItem& upgrade : TheStage().UpgradeConfigItems())
        if (const double gain = GainOf(upgrade, allProfits);
            gain > 0 && !TheStage().IsCompletedUpgrade(upgrade.upgradeId))
            _offers.push_back({upgrade.goldRequiredBigInt, gain, nullptr, upgrade.upgradeId});
}

bool StageOffers::HasAffordable() const {
    return std::ranges::any_of(_offers,
                               [gold = Savings()](const Offer& offer) { return offer.price.toDouble() <= gold; });
}

std::optional<StageOffers::Offer> StageOffers::Best(double income, const std::optional<Offer>& current) const {
    std::vector<Offer> offers = _offers;
    // Small purchases tie at zero, and the stable sort then keeps the order of the list: stalls
    // before upgrades.
    std::ranges::stable_sort(offers, {}, [&](const Offer& offer) {
        const double price = offer.price.toDouble();
        const double wait = price < income * SMALL_CHANGE ? 0 : price / offer.gain;
        // A current wish that pays back in 30 counts as 20, so the choice doesn't flutter between
        // near equals.
        return current && current->IsSameAs(offer) ? wait / MUCH_BETTER : wait;
    });
    // With savings of 500 and an income of 100, a best offer at 1400 is worth saving for and ends
    // the search; one at 1600 is too far off, and the next best gets its turn.
    for (const Offer& offer : offers) {
        const double price = offer.price.toDouble();
        if (price <= Savings()) return offer;
        if (price <= Savings() + income * PATIENCE) return {};
    }
    return {};
}

}  // namespace Runtime
