#include "ui/upgrades/VaultItem.h"

#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Round.h"
#include "engine/text/Format.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {

int VaultItem::Level() const { return Get<SaveLoadManager>().PlayerVaultOperation->GetVaultLevel(configItem.vaultId); }

int64_t VaultItem::Price() const {
    const int level = Level();
    return level > 0 ? config.GetUpgradePrice(level + 1) : configItem.unlockPrice;
}

bool VaultItem::CanPay() const {
    return Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(MoneyType::Gem, Price());
}

std::string VaultItem::ValueText(int level, int percentDecimals) const {
    const float value = configItem.GetBuffValue(level);
    if (configItem.statType == Gameplay::StatType::StartingCash)
        return StringExtensions::ParseToString(engine::BigInt(value));
    const bool isFactor = configItem.statModifyType == StatModifyType::BaseMultiplyWithBase ||
                          configItem.statModifyType == StatModifyType::TotalMultiplyWithBase;
    if (isFactor) return engine::formatText("x{0}", engine::roundEven(double(value), 2));
    return engine::formatText("{0}%", engine::roundEven(double(value * 100), percentDecimals));
}

std::string VaultItem::NextValueText(int percentDecimals) const {
    return IsAtTop() ? LocalizationManager::GetLocalize(LocalizeKeys::KEY_LEVEL_MAX)
                     : ValueText(Level() + 1, percentDecimals);
}

std::string VaultItem::Description(int percentDecimals) const {
    const int level = std::max(Level(), 1);  // a locked one tells what it would bring
    return engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::GetVaultDescription(configItem.vaultId)),
                              ValueText(level, percentDecimals));
}

std::string VaultItem::ActionText() const {
    return LocalizationManager::GetLocalize(Level() > 0 ? LocalizeKeys::KEY_UPGRADE : LocalizeKeys::KEY_UNLOCK);
}

bool VaultItem::Buy() const {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const bool isUnlocked = Level() > 0;
    const auto source = isUnlocked ? ResourceSpendSourceType::LevelUpVault : ResourceSpendSourceType::UnlockVault;
    if (!Payment::TryPay({MoneyType::Gem, Price()}, source, std::to_string(configItem.vaultId))) return false;
    if (isUnlocked) Get<QuestManager>().UpdateQuests(QuestType::UpgradeVault, 0, 1);
    if (isUnlocked)
        save.PlayerVaultOperation->IncreaseVaultLevel(configItem);
    else
        save.PlayerVaultOperation->UnlockVault(configItem);
    Get<SaveLoadManager>().Save();
    return true;
}

}  // namespace Runtime
