/*
 * Shows rewards that have been received, either as a flight or presentation of their own or as a
 * list in a modal. DisplayRewards merges the rows first, and a single merged row may go to
 * ShowAlone, which answers whether it has dealt with it. What remains becomes a list, which opens
 * at once or waits in ShowNextList until its turn comes. The card flights are also open to other
 * callers and share one coroutine that differs only in the message it sends.
 */
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerData.h"
#include "data/operations/DataUtils.h"
#include "data/save/SaveLoadManager.h"
#include "engine/windows/View.h"
#include "ui/common/resources/ReceivedItemsModal.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {

using engine::Task;
using engine::vec3;

namespace {

/// Answers false for what only a list can show.
bool ShowAlone(const ResourceData& row, const vec3& place, const RewardDisplay& how) {
    // The row's number counts units: with a unit of 250 and a number of 4, both messages carry
    // 1000. Plain money uses a unit of 1.
    const auto fly = [&](MoneyType money, const engine::BigInt& unit) {
        const engine::BigInt amount = unit * row.ResourceNumberBigInt();
        WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{how.worldSpace, amount, place, money, 0});
        WorldMessenger::Publish(UIScope{}, DisplayResourceParticleMessage{how.worldSpace, amount, money, place, false});
    };
    switch (row.resourceType) {
        case ResourceType::Money:
            fly(MoneyType(row.resourceId), 1);
            return true;
        case ResourceType::GivingGold:
            fly(CurrentStage::IsEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold,
                CurrentStage::UnitToGivingGold());
            return true;
        case ResourceType::GivingGoldEvent:
            fly(MoneyType::Gold, CurrentStage::UnitToGivingGoldEventMiniGame());
            return true;
        case ResourceType::EventOfferGachaBox:
            // False sends the row back to DisplayRewards, which then puts it into the list.
            if (!CurrentPlayer::IsInEventOffer()) return false;  // it is opened on the next map
            [[fallthrough]];
        case ResourceType::GachaBox:
        case ResourceType::PetGachaBox:
        case ResourceType::StageChest: {
            const auto box = engine::make<GachaPresentingModalData>(row.ResourceId(), how.lackResourceInNext);
            WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::GACHA_PRESENTING, box));
            return true;
        }
        case ResourceType::EventCharacterCard:
            // Runs without being awaited, so true means that the flight has been started, not that
            // it has ended. The empty token ties it to no window.
            run(DataUtils::PresentFlyCharacterCards(place, row.ResourceId(), row.resourceNumber, {}));
            return true;
        case ResourceType::EventMachineShard:
            run(DataUtils::PresentFlyRenovateCards(place, row.ResourceId(), row.resourceNumber, {}));
            return true;
        default:
            return false;
    }
}

// Sends at most five messages, a tenth of a second apart: an amount of 12 gives five cards, 3
// gives three and 0 gives none. A modal about to open stops the cards that are left.
template <class Message>
Task<> FlyCards(vec3 place, ResourceId card, int64_t amount, engine::Token token) {
    bool isCovered = false;
    engine::Subscriptions windows;
    // The listener writes to a local by reference. That holds because the subscriptions are
    // declared after the flag and so are destroyed before it.
    windows += WorldMessenger::Subscribe<WillEnterModalMessage>(UIScope{}, [&] { isCovered = true; });
    for (int64_t i = 0; i < std::min<int64_t>(amount, 5) && !isCovered; ++i) {
        WorldMessenger::Publish(UIScope{}, Message{place, false, card.Id()});
        co_await engine::delay(0.1f, token);
    }
}

/// The player sees one list after the other, and none is dropped because a window moves just then.
Task<> ShowNextList(engine::Ref<ReceivedItemsModalData> list) {
    // Remembered so that a list is not shown to another player if the loaded data is replaced
    // during the wait.
    const engine::Ref<PlayerData> owner = Get<SaveLoadManager>().PlayerData;
    // Waits at least once, then looks again, since another waiting list may have opened in the
    // meantime.
    do co_await UIManager::Closed(ModalIds::RECEIVED_ITEMS);
    while (Get<UIManager>().FindModal(ModalIds::RECEIVED_ITEMS));
    if (owner == Get<SaveLoadManager>().PlayerData)
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::RECEIVED_ITEMS, list));
}

}  // namespace

void DataUtils::DisplayRewards(const ResourceRows& rewards, const vec3& spawnPosition, const RewardDisplay& how) {
    if (rewards.empty()) return;
    // Merging comes before the count below, so that several rows which merge into one can still be
    // shown alone.
    const ResourceRows merged = ResourceDataExtenstions::MergeRewards({rewards});
    if (!how.ignoreSound) run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
    // ShowAlone comes last in the condition because it already publishes messages; it must not run
    // when a popup is asked for or several rows remain.
    if (merged.size() == 1 && !how.shouldOpenPopup && ShowAlone(merged.front(), spawnPosition, how)) return;
    const auto list = engine::make<ReceivedItemsModalData>(merged, how.title);
    const UIManager& windows = Get<UIManager>();
    // A list that can't open now is kept by the coroutine, which holds its own reference to it.
    if (windows.IsTransitioning() || windows.FindModal(ModalIds::RECEIVED_ITEMS)) return run(ShowNextList(list));
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::RECEIVED_ITEMS, list));
}

Task<> DataUtils::PresentFlyCharacterCards(vec3 spawnPosition, ResourceId resourceId, int64_t amount,
                                           engine::Token token) {
    return FlyCards<EventOfferManagerStartFlyIconMessage>(spawnPosition, resourceId, amount, std::move(token));
}

Task<> DataUtils::PresentFlyRenovateCards(vec3 spawnPosition, ResourceId resourceId, int64_t amount,
                                          engine::Token token) {
    return FlyCards<EventOfferRenovateStartFlyIconMessage>(spawnPosition, resourceId, amount, std::move(token));
}

}  // namespace Runtime
