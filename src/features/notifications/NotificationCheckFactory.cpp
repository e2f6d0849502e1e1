#include "features/notifications/NotificationCheckFactory.h"

#include <algorithm>

#include "core/Get.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

class NotificationCheckCanUnlockAnyUpgrade : public INotificationCheck {
public:
    engine::Task<bool> CheckUpdate(engine::Token) override {
        const GameplayManager& game = Get<GameplayManager>();
        const engine::BigInt gold = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(
            game.IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold);
        co_return std::ranges::any_of(game.UpgradeConfigItems(), [&](const StageUpgradeConfigItem& upgrade) {
            return gold >= upgrade.goldRequiredBigInt && !game.IsCompletedUpgrade(upgrade.upgradeId);
        });
    }
};

}  // namespace

engine::Ref<INotificationCheck> NotificationCheckFactory::TryGetNotificationCheck(NotificationType type) {
    if (type == NotificationType::CanUnlockUpgrade) return engine::make<NotificationCheckCanUnlockAnyUpgrade>();
    return nullptr;
}

}  // namespace Runtime
