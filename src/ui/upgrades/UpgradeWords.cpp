/*
 * Turns one stage upgrade into the icon address, title and description that its rows show. The
 * constructor starts from the icon and the two text templates of the upgrade type, then a switch
 * fills the templates with a name or a number. Food and staff upgrades also swap the icon for that
 * of their target.
 */
#include "ui/upgrades/UpgradeWords.h"

#include "core/Get.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

UpgradeWords::UpgradeWords(const StageUpgradeConfigItem& upgrade) {
    const GameplayManager& gameplay = Get<GameplayManager>();
    const auto localized = [](const std::string& key) { return LocalizationManager::GetLocalize(key); };
    icon = UISpriteKeys::GetSpriteUpgradeIcon(upgrade.upgradeType);
    title = localized(LocalizeKeys::GetUpgradeTitle(upgrade.upgradeType, upgrade.customTitleLocalizeKey,
                                                    gameplay.CurrentWorldId(), gameplay.CurrentStageId(),
                                                    upgrade.upgradeId));
    description = localized(LocalizeKeys::GetUpgradeDescription(upgrade.upgradeType));

    // Times are bought as parts and shown as speeds.
    const bool isTime = upgrade.upgradeType == UpgradeType::DecreaseProduceTime ||
                        upgrade.upgradeType == UpgradeType::DecreaseProduceTimeAll;
    // A time factor of 0.5 is shown as 1 / 0.5 = 2. For the two time types buffValue must
    // therefore not be 0.
    const float value = isTime ? 1 / upgrade.buffValue : upgrade.buffValue;
    switch (upgrade.upgradeType) {
        case UpgradeType::DecreaseProduceTime:
        case UpgradeType::BonusProfit: {
            // The target is a stall in this case, but a character in the staff cases below.
            const FoodType food = gameplay.GetStallConfig(upgrade.target).foodType;
            const std::string name = localized(LocalizeKeys::GetFoodKey(food));
            icon = UISpriteKeys::GetSpriteFood(food);
            title = engine::formatText(title, name);
            description = engine::formatText(description, name, value);
            break;
        }
        case UpgradeType::BonusCashier:
        case UpgradeType::BonusChef:
        case UpgradeType::BonusWaiter:
            icon = UISpriteKeys::GetLootingCharacterIcon(upgrade.target);
            // Several hands, say 2, get the general staff texts with the number. A single one
            // keeps the title of its type, filled with the character's name, and its description
            // stays as it was localized.
            if (value > 1) {
                title = engine::formatText(localized(LocalizeKeys::KEY_UPGRADE_TITLE_BONUS_STAFF), value);
                description = engine::formatText(localized(LocalizeKeys::KEY_UPGRADE_DES_BONUS_STAFF), value);
            } else {
                const std::string name = localized(LocalizeKeys::GetCharacterName(upgrade.target));
                title = engine::formatText(title, "<color=name>" + name + "</color>");
            }
            break;
        default:
            // DecreaseProduceTimeAll also ends here, with its value already turned into a speed.
            // The title takes no argument.
            description = engine::formatText(description, value);
    }
}

}  // namespace Runtime
