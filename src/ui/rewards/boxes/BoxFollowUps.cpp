/*
 * Decides what comes after a box window has closed. FollowUpOf notes the box and the state of the
 * pet lesson while the window opens; the function it returns compares that with the state at
 * closing and starts at most one follow-up. The follow-ups are coroutines that are started and not
 * awaited, and they wait for an idle UI before they open or hide anything.
 */
#include "ui/rewards/boxes/BoxFollowUps.h"

#include "app/ui/Window.h"
#include "characters/ui/CharacterWindowData.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "tutorial/TutorialManager.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {
namespace {

constexpr TutorialId PET_LESSON = TutorialId::INTRODUCE_BATTLE_PET;
constexpr TutorialId MANAGER_LESSON = TutorialId::INTRODUCE_LEVEL_UP_MANAGER_EVENT_OFFER;

bool HasLearnt(TutorialId lesson) {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(lesson);
}

Task<> StartOpenPetAsync() {
    const Ref<engine::Modal> looting = Get<UIManager>().FindModal(ModalIds::LOOTING_GAME);
    // Without the looting window open, nothing follows.
    if (!looting) co_return;
    co_await UIManager::Idle();
    WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, looting));
    co_await UIManager::ShowWhenIdle(ModalIds::LOOTING_PET);
}

Task<> StartTutLevelManagerInEvent() {
    if (!Get<TutorialManager>().IsShowing()) Get<TutorialManager>().StartQuickTutorial(MANAGER_LESSON);
    // Asked again after the start: if the lesson already counts as completed, the scene is not
    // changed.
    if (HasLearnt(MANAGER_LESSON)) co_return;
    co_await UIManager::Idle();
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::EventOfferDefault, true});
}

Task<> OfferMoreOf(MoneyType ticket) {
    co_await UIManager::Idle();
    co_await DataUtils::CheckTriggerAndDisplayFlashSale(ticket, false, false);
}

void FollowArenaBox() {
    // At fight 0 or 1 the name editor opens. From fight 2 on, a sale is offered, but only if the
    // player can't pay a single PVPTicker.
    if (Get<SaveLoadManager>().PlayerPVPArenaOperation->CurrentFight() > 1) {
        if (!Payment::CanPay({MoneyType::PVPTicker, 1})) run(OfferMoreOf(MoneyType::PVPTicker));
    } else {
        run(UIManager::ShowWhenIdle(ModalIds::EDIT_USER_NAME, make<EditUserNameModalData>()));
    }
}

void FollowEventBox() {
    if (!HasLearnt(MANAGER_LESSON) && Get<SaveLoadManager>().PlayerEventOfferOperation->TryGetAnyUpgradableManager())
        run(StartTutLevelManagerInEvent());
}

}  // namespace

std::function<void()> FollowUpOf(const GachaPresentingModalData& box) {
    // Copies the fields, because the data may be gone when the window closes. HasLearnt is
    // evaluated now, not when the function is called.
    return [type = box.boxResourceType, id = box.boxResourceId, lacksMore = box.lackResource,
            knewPets = HasLearnt(PET_LESSON)] {
        // The first match wins. Pets lead only if the lesson was completed while the window was
        // open and there is a pet to show. A player who knew pets before falls through, so a pet
        // box then leads to the ticket offer when another can't be paid.
        if (!knewPets && HasLearnt(PET_LESSON) &&
            !Get<SaveLoadManager>().PlayerLootingOperation->GetLootingPetsData().empty())
            run(StartOpenPetAsync());
        else if (type == ResourceType::GachaBox && (id == 109 || id == 110))
            FollowArenaBox();
        else if (type == ResourceType::PetGachaBox && lacksMore)
            run(OfferMoreOf(MoneyType::PetTicket));
        else if (type == ResourceType::EventOfferGachaBox)
            FollowEventBox();
    };
}

}  // namespace Runtime
