/*
 * Answers what a window needs to know about one vault and buys its next level. Level, price and
 * permission are asked of the player's saved vaults at each call, while names of stats, limits and
 * values come from configItem. Nothing is cached, so views that share an item see a purchase as
 * soon as they ask again.
 */
#include "ui/upgrades/VaultItem.h"

#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/StringExtensions.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/input/EventSystem.h"
#include "engine/number/Round.h"
#include "engine/text/Format.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {

namespace {

PlayerVaultOperation& OwnedVaults() { return *Get<SaveLoadManager>().PlayerVaultOperation; }

}  // namespace

int VaultItem::Level() const { return OwnedVaults().GetVaultLevel(configItem.vaultId); }
int64_t VaultItem::Price() const { return OwnedVaults().PriceOfNextLevel(configItem); }
bool VaultItem::CanBuy() const { return OwnedVaults().WhyNotBuyLevel(configItem) == Refusal::None; }

std::string VaultItem::ValueText(int level) const {
    const float value = configItem.GetBuffValue(level);
    // Starting cash is an amount whatever its modify type, so it has to be sorted out before the
    // factors.
    if (configItem.statType == Gameplay::StatType::StartingCash)
        return StringExtensions::ParseToString(engine::BigInt(value));
    const bool isFactor = configItem.statModifyType == StatModifyType::BaseMultiplyWithBase ||
                          configItem.statModifyType == StatModifyType::TotalMultiplyWithBase;
    // A factor of 1.256 becomes "x1.26". Other values are shares: 0.125 becomes "12.5%".
    if (isFactor) return engine::formatText("x{0}", engine::roundEven(double(value), 2));
    return engine::formatText("{0}%", engine::roundEven(double(value * 100), 2));
}

std::string VaultItem::NextValueText() const {
    // The check for the top keeps ValueText from being asked for a level beyond maxLevel.
    return IsAtTop() ? LocalizationManager::GetLocalize(LocalizeKeys::KEY_LEVEL_MAX) : ValueText(Level() + 1);
}

std::string VaultItem::Description() const {
    const int level = std::max(Level(), 1);  // a locked one tells what it would bring
    return engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::GetVaultDescription(configItem.vaultId)),
                              ValueText(level));
}

std::string VaultItem::ActionText() const {
    return LocalizationManager::GetLocalize(Level() > 0 ? LocalizeKeys::KEY_UPGRADE : LocalizeKeys::KEY_UNLOCK);
}

bool VaultItem::Buy(engine::Object& button) const {
    // Has to be asked before BuyLevel, while a level of 0 still tells an unlock from an upgrade.
    if (Level() == 0) engine::the<engine::EventSystem>().renew(button);  // it sells levels then
    const Refusal refusal = OwnedVaults().BuyLevel(configItem);
    // Called for its leading to the gems; the answer isn't needed, as the refusal is already
    // known. Nothing is saved unless the level was bought.
    if (refusal == Refusal::CantPay) Payment::CanPayElseLead({MoneyType::Gem, Price()});
    if (refusal != Refusal::None) return false;
    Get<SaveLoadManager>().Save();
    return true;
}

}  // namespace Runtime
