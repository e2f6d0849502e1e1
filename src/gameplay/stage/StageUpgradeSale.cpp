/*
 * Sells the upgrades of the current stage for its gold or for gems, or gives them without payment.
 * WhyNot holds the conditions of a gold purchase, and both ways of buying end in Give, which
 * records the upgrade and announces it. Nothing is saved here.
 */
#include "gameplay/stage/StageUpgradeSale.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

PlayerResourceOperation& UpgradeBuyersPurse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

}  // namespace

MoneyType StageUpgradeSale::Money() {
    return Get<GameplayManager>().IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold;
}

// The order decides which reason is shown: a completed upgrade is reported as such even when no
// stall is open or the gold is short.
Refusal StageUpgradeSale::WhyNot(const StageUpgradeConfigItem& upgrade) {
    const GameplayManager& game = Get<GameplayManager>();
    if (game.IsCompletedUpgrade(upgrade.upgradeId)) return Refusal::AtTop;
    // The gold that a stage begins with is kept for its first stall: without one nothing would ever be earned.
    if (!game.HasOpenStall()) return Refusal::NotReached;
    return UpgradeBuyersPurse().IsEnoughResource(Money(), upgrade.goldRequiredBigInt) ? Refusal::None
                                                                                      : Refusal::CantPay;
}

Refusal StageUpgradeSale::Buy(const StageUpgradeConfigItem& upgrade) {
    if (const Refusal refusal = WhyNot(upgrade); refusal != Refusal::None) return refusal;
    // Copied before Give publishes its message, because the row is only a reference and handlers
    // may change what it refers to.
    const engine::BigInt price = upgrade.goldRequiredBigInt;
    const Refusal refusal = Give(upgrade);
    UpgradeBuyersPurse().RemoveResource(Money(), price, ResourceSpendSourceType::None, "", true);
    return refusal;
}

int StageUpgradeSale::GemPrice() { return Get<GameplayManager>().DefaultConfig().fastUpgradeGemPrice; }

// WhyNot isn't asked, so gems can buy an upgrade before any stall is open. A completed upgrade is
// refused by Give, and gems are taken only after Give has succeeded.
Refusal StageUpgradeSale::BuyForGems(const StageUpgradeConfigItem& upgrade) {
    if (!UpgradeBuyersPurse().IsEnoughResource(MoneyType::Gem, GemPrice())) return Refusal::CantPay;
    const Refusal refusal = Give(upgrade);
    if (refusal == Refusal::None)
        UpgradeBuyersPurse().RemoveResource(MoneyType::Gem, GemPrice(), ResourceSpendSourceType::FastUpgrade);
    return refusal;
}

/// The row is a copy: handlers change what the windows show.
Refusal StageUpgradeSale::Give(StageUpgradeConfigItem upgrade) {
    // CompleteUpgrade reports whether the upgrade was newly recorded. If it wasn't, no message
    // goes out.
    if (!Get<GameplayManager>().CompleteUpgrade(upgrade.upgradeId)) return Refusal::AtTop;
    WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{upgrade});
    return Refusal::None;
}

}  // namespace Runtime
