/*
 * Answers the navigation and quest-text calls of DataUtils. Most of the openers here share
 * NotOpen, so they ignore their arguments and end in the same toast. The exceptions publish a
 * message on the UI scope, which opens the vault or a modal the caller names, or finish without
 * showing anything. The quest helpers reduce to the stored CurrentValue and to the short
 * description, so the variants of a text cannot drift apart.
 */
#include "app/ui/UIManager.h"
#include "app/ui/WindowData.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/DataUtils.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

// Shared by the openers below. As a coroutine that finishes at once, it gives callers a real task
// to await, though nothing but a toast comes of it.
Task<> NotOpen() {
    UIManager::ShowNotOpenToast();
    co_return;
}

}  // namespace

// Type and target are ignored: the quest record already carries its progress, and the display
// variant below returns the same number.
engine::BigInt DataUtils::GetQuestProgress(QuestType, int, const PlayerQuestData& quest) { return quest.CurrentValue; }
engine::BigInt DataUtils::GetQuestProgressSpecialForDisplay(QuestType, int, const PlayerQuestData& quest) {
    return quest.CurrentValue;
}
// The food type and the string are dropped, so the long description reads exactly like the short
// one.
std::string DataUtils::GetQuestDescription(QuestType type, int targetId, const engine::BigInt& number, FoodType,
                                           const std::string&) {
    return GetQuestShortDescription(type, targetId, number);
}
std::string DataUtils::GetQuestShortDescriptionEventOffer(QuestType type, int targetId, const engine::BigInt& number,
                                                          int) {
    return GetQuestShortDescription(type, targetId, number);
}
// Agrees with CanGoTo and CanGoToUse below, which answer false for every currency. Change each
// pair together, or buttons and their actions will disagree.
void DataUtils::TriggerGoTo(MoneyType, GoToType) { UIManager::ShowNotOpenToast(); }
void DataUtils::TriggerGoToUse(MoneyType) { UIManager::ShowNotOpenToast(); }
bool DataUtils::CanGoTo(MoneyType, GoToType) { return false; }
bool DataUtils::CanGoToUse(MoneyType) { return false; }
bool DataUtils::CanGoToQuest(QuestType, int) { return true; }
bool DataUtils::HasScene(GameSceneType scene) { return scene == GameSceneType::DefaultGame; }
// Hiding the other windows and showing this one travel in a single message. The task itself does
// not await the window.
Task<> DataUtils::OpenHomeAndOpenPopup(std::string modalId, Ref<IModalData> modalData) {
    WorldMessenger::Publish(UIScope{}, HideAllAndShowModalMessage(modalId, modalData));
    co_return;
}
Task<> DataUtils::OpenVaults() {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::VAULT, engine::make<EmptyModalData>()));
    co_return;
}
Task<> DataUtils::OpenArenaAndOpenPopup(std::string, Ref<IModalData>) { return NotOpen(); }
Task<> DataUtils::OpenArenaAsync() { return NotOpen(); }
Task<> DataUtils::OpenLootingAsync() { return NotOpen(); }
Task<> DataUtils::OpenFlagAsync() { return NotOpen(); }
Task<> DataUtils::OpenLootingBoxAsync(int) { return NotOpen(); }
Task<> DataUtils::OpenTacticalAsync() { return NotOpen(); }
Task<> DataUtils::OpenPetAsync() { return NotOpen(); }
Task<> DataUtils::OpenPetChestAsync() { return NotOpen(); }
Task<> DataUtils::OpenZombieCollectionAsync() { return NotOpen(); }
Task<> DataUtils::OpenKillBossAsync() { return NotOpen(); }
Task<> DataUtils::OpenZombieHuntEventGateAsync() { return NotOpen(); }
Task<> DataUtils::OpenRushEventGateAsync() { return NotOpen(); }
Task<> DataUtils::OpenEventOfferGateAsync() { return NotOpen(); }
Task<> DataUtils::OpenEventManager(int) { return NotOpen(); }
Task<> DataUtils::OpenAndTriggerLootingTut() { return NotOpen(); }
Task<> DataUtils::ScrollToTargetAndOpenModal(int, std::string, Ref<IModalData>) { return NotOpen(); }
Task<> DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType, int, EventId) { return NotOpen(); }
Task<> DataUtils::ShowUserInfo(int, std::string, std::string, int, bool, int, engine::Token) { return NotOpen(); }
// False tells the caller that no sale was displayed. Like the two below, it ends without even the
// toast.
Task<bool> DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType, bool, bool, bool) { co_return false; }
Task<> DataUtils::ShowOfferAds(bool) { co_return; }
Task<> DataUtils::ShowOffserBunkerClub(bool) { co_return; }

}  // namespace Runtime
