#include "ui/home/HomeMoneyDisplayerContainer.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

COMPONENT(HomeMoneyDisplayerContainer);

void HomeMoneyDisplayerContainer::Initialize() {
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(
        TutorialScope{}, [this](const CompleteTutorialMessage& message) {
            if (message.TutorialId == TutorialId::LOOTING) SetUpForHome();
        });
    SetUpForHome();
}

void HomeMoneyDisplayerContainer::SetUpForHome() {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    const std::pair place(world.CurrentWorldId(), world.CurrentStageId());
    if (place == std::pair(1, 1))
        Display({MoneyType::Gold});
    else if (place == std::pair(1, 2))
        Display({MoneyType::Gold, MoneyType::Gem, MoneyType::SkipAds});
    else
        Display({MoneyType::Gold, MoneyType::Gem, MoneyType::ForAll});
}

void HomeMoneyDisplayerContainer::Display(const std::set<MoneyType>& displaySettings) {
    for (const HomeMoneyDisplayItem& item : _items)
        item.moneyDisplayer->setActive(displaySettings.contains(item.moneyType));
}

}  // namespace Runtime
