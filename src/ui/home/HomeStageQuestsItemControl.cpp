/*
 * Runs the line of quest cells and the panel for the quest whose turn it is. UpdateUI leads to
 * Rebuild, which chooses the cells, fills the panel, shows new cells, hides those that dropped out
 * and finally moves the sliders. ChooseItems sets the current quest, its player data and
 * _isFinalQuest, which the panel, the progress and the buttons read, so it comes before them. A
 * message about the claim state of the current quest causes a rebuild, while one about its
 * progress moves the sliders and the text alone.
 */
#include "ui/home/HomeStageQuestsItemControl.h"

#include <algorithm>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageQuestRewards.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Words.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/home/StallLevels.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(HomeStageQuestsItemControl);

namespace {

constexpr int TICKETS_FOR_TACTICAL_LESSON = 50;

// Rebuild makes new items each time, so old and new ones are matched by quest id and not by
// reference.
template <class Items>
bool Contains(const Items& items, int questId) {
    return std::any_of(items.begin(), items.end(),
                       [&](const auto& item) { return item->questConfigItem.questId == questId; });
}

// Both conditions count: a quest without tactical tickets among its rewards does not start the
// lesson, even if the player already holds enough of them.
void TeachTacticalChests(const ResourceRows& rewards) {
    const ResourceId ticket(MoneyType::TacticalTicket);
    if (std::ranges::any_of(rewards, [&](const ResourceData& reward) { return reward.ResourceId() == ticket; }) &&
        Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(ticket, TICKETS_FOR_TACTICAL_LESSON))
        Get<TutorialManager>().StartQuickTutorial(TutorialId::INTRODUCE_TACTICAL);
}

}  // namespace

void HomeStageQuestsItemControl::describe(engine::Fields<HomeStageQuestsItemControl>& f) {
    FIELD_LIST(HomeStageQuestsItemControl, _progressSlider, _infoSlider, _finalIcon, _canClaimObject, _inprogressObject,
               _infoObject, _questInfoDescriptionText, _questInfoProgressText, _questIconImage, _questRewardImage,
               _clickGuideButton, _claimButton, _rewardControl, _container, _questStallText)
}

void HomeStageQuestsItemControl::Initialize() {
    Get<TutorialManager>().DefineButton(TutorialKey::HOME_STAGE_QUEST, _clickGuideButton->get<engine::Rect>());
    UIExtensions::SetClickListener(_clickGuideButton, [this] { OnClickGuide(); });
    _claimButton->SetClickListener([this] { OnClaim(); });
    // Reads the current quest when a message arrives, not when the subscription is made, so the
    // handlers need no renewal as the line moves on. Type and target are compared, not the quest
    // id.
    const auto isCurrent = [this](const auto& message) {
        return message.QuestType == _currentQuestConfigItem.questType &&
               message.QuestTargetId == _currentQuestConfigItem.questTargetId;
    };
    // Drops the subscriptions of an earlier Initialize, or each message would be handled twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<UpdateQuestClaimStateMessage>(
        QuestGroupType::StageQuests, [this, isCurrent](const UpdateQuestClaimStateMessage& message) {
            if (isCurrent(message)) run(UpdateUI());
        });
    _subscriptions += WorldMessenger::Subscribe<UpdateQuestProgressMessage>(
        QuestScope{}, [this, isCurrent](const UpdateQuestProgressMessage& message) {
            if (isCurrent(message)) UpdateProgress(false);
        });
    _subscriptions +=
        WorldMessenger::Subscribe<FinishedFirstOrderMessage>(FinishedProcessScope{}, [this] { ToggleShow(true); });
    // The line begins hidden. ToggleShow(true) brings it up, for example from the message about
    // the first finished order.
    ToggleShow(false);
}

// The subscriptions go before the first wait, so that no quest message starts a rebuild while the
// container is being emptied.
Task<> HomeStageQuestsItemControl::DeInitialize() {
    _subscriptions.dispose();
    co_await _container->cleanup();
    co_await _rewardControl->Cleanup({});
}

// On the first stage the panel stays off, and the line appears only once some stall is above level
// 0; until then a call with true hides it as well. On later stages the value is taken as it is.
void HomeStageQuestsItemControl::ToggleShow(bool value) {
    if (Get<GameplayManager>().IsFirstStage()) {
        _infoObject->setActive(false);
        value = value && HighestStallLevel() > 0;
    }
    object().setActive(value);
}

// ---- The line of quests

Task<> HomeStageQuestsItemControl::UpdateUI() {
    // Requests are merged: the flag is set before the check, so a call during a running rebuild
    // returns at once and leaves a mark for the loop. Three calls during one rebuild lead to a
    // single further one. Such a caller does not wait for the result.
    _isAskedAgain = true;
    if (_isUpdatingUI) co_return;
    // Lowers the flag on every way out, also when Rebuild throws. If it stayed up, each later call
    // would return at the check above.
    struct Running {
        explicit Running(bool& flag) : flag(flag) { flag = true; }
        ~Running() { flag = false; }
        bool& flag;
    } const running(_isUpdatingUI);
    while (std::exchange(_isAskedAgain, false)) co_await Rebuild();
}

Task<> HomeStageQuestsItemControl::Rebuild() {
    // Forgetting the displayed items matters as much as emptying the container: an item still
    // listed there would be taken for a visible cell and not be shown again.
    if (std::exchange(_startsAnew, false)) {
        _progressTween.kill();
        _progressSlider->setValue(0);
        _displayingQuestItems.clear();
        co_await _container->cleanup();
    }
    // Must precede LoadCurrentUI, which draws the quest chosen here. _displayingQuestItems keeps
    // the previous choice until the cells have been compared with it.
    const std::vector<Item> items = ChooseItems();
    LoadCurrentUI();
    for (const Item& item : items) {
        if (Contains(_displayingQuestItems, item->questConfigItem.questId)) continue;
        const engine::Args args{item};
        co_await _container->show({ControlIds::STAGE_QUEST_MILESTONE_ITEM, false}, args);
    }
    for (const auto& cell : _container->object().findAllBelow<HomeStageQuestItemControl>(true)) {
        if (cell->instanceId() == 0) continue;
        // A cell that stays is not initialized again; it reads the new state through the player
        // quest that it already refers to.
        cell->UpdateStateUI();
        cell->SetCurrent(cell->QuestId() == _currentQuestConfigItem.questId);
        // Hides a cell that was in the last choice and is not in this one. Once the list is
        // replaced below, a cell that is still shrinking belongs to neither, so the next rebuild
        // does not hide it a second time.
        if (Contains(_displayingQuestItems, cell->QuestId()) && !Contains(items, cell->QuestId()))
            cell->Hide([this](int id) { run(_container->hide(id, false)); });
    }
    // UpdateProgress divides by the number of displayed items and counts from the first of them,
    // so the new list has to be in place before.
    _displayingQuestItems = items;
    UpdateProgress(true);
}

/// The next quests with the last ones that were claimed before them, and the end of the stage when there is room.
std::vector<HomeStageQuestsItemControl::Item> HomeStageQuestsItemControl::ChooseItems() {
    std::vector<Item> claimed, unclaimed;
    _currentQuestConfigItem = {};
    _currentPlayerQuestData = nullptr;
    for (const QuestConfigItem& config : Get<GameplayManager>().CurrentStageQuestsConfig()) {
        if (Get<GameplayManager>().IsFirstStage()) break;  // nothing can be claimed there: the line leads to its end
        const Ref<PlayerQuestData> quest =
            Get<SaveLoadManager>().PlayerWorldOperation->TryGetPlayerQuestData(config.questId);
        // Quests for which the player has no data are left out of the line.
        if (!quest) continue;
        const Item item = engine::make<HomeStageQuestItemControl::Data>();
        item->questConfigItem = config;
        item->playerQuest = quest;
        const bool isClaimed = quest->QuestStateType == QuestStateType::Claimed;
        // The first unclaimed quest in the order of the config is the current one. A quest that is
        // ready to be claimed still counts as unclaimed, so it keeps its turn until the claim.
        if (!isClaimed && unclaimed.empty()) {
            _currentQuestConfigItem = config;
            _currentPlayerQuestData = quest;
        }
        (isClaimed ? claimed : unclaimed).push_back(item);
    }
    _isFinalQuest = unclaimed.empty();

    // Eight places are shared out first, with two of them kept for claimed quests. With 10 claimed
    // and 12 unclaimed, next is 6, past 2 and ahead 7, which fills all 9 cells. With 10 claimed
    // and 3 unclaimed, next is 3, past 5 and ahead 3, so the end of the stage takes the ninth
    // cell. With none claimed and 12 unclaimed, the first 9 unclaimed ones are shown.
    constexpr size_t room = MAX_NUMBER_DISPLAY_QUEST - 1;
    const size_t next = std::min(unclaimed.size(), room - NUMBER_OF_COMPLETE_SHOULD_SHOW);
    const size_t past = std::min(claimed.size(), room - next);
    std::vector<Item> items(claimed.end() - ptrdiff_t(past), claimed.end());
    const size_t ahead = std::min(unclaimed.size(), MAX_NUMBER_DISPLAY_QUEST - past);
    items.insert(items.end(), unclaimed.begin(), unclaimed.begin() + ptrdiff_t(ahead));
    if (items.size() < MAX_NUMBER_DISPLAY_QUEST) {
        items.push_back(engine::make<HomeStageQuestItemControl::Data>());
        items.back()->isFinal = true;
    }
    return items;
}

// ---- The quest whose turn it is

void HomeStageQuestsItemControl::LoadCurrentUI() {
    // With all quests claimed, the panel stays for the final goal until the stalls are at their
    // highest level, and then disappears.
    const bool isStageComplete = _isFinalQuest && AreAllStallsMaxed();
    const bool isShown = !Get<GameplayManager>().IsFirstStage() && !isStageComplete;
    _infoObject->setActive(isShown);
    if (!isShown) return;
    _finalIcon->setActive(_isFinalQuest);
    _questStallText->object().setActive(QuestFood() != FoodType::None);
    _questIconImage->object().setActive(!_isFinalQuest);
    _questRewardImage->object().setActive(!_isFinalQuest);
    if (_isFinalQuest)
        ShowFinalGoal();
    else
        ShowQuest();
}

// The text and the slider for the progress of this goal are set by UpdateProgress, from the stalls
// instead of a quest.
void HomeStageQuestsItemControl::ShowFinalGoal() {
    _canClaimObject->setActive(false);
    _inprogressObject->setActive(true);
    _questInfoDescriptionText->setText(DataUtils::GetQuestShortDescription(QuestType::UpgradeStallToMaxLevel, 0, 0));
}

// Relies on _isFinalQuest being false, since only then has ChooseItems set the player data that is
// read here.
void HomeStageQuestsItemControl::ShowQuest() {
    const QuestLevelConfigItem& level = _currentQuestConfigItem.DefaultLevel();
    _questInfoDescriptionText->setText(DataUtils::GetQuestShortDescription(
        _currentQuestConfigItem.questType, _currentQuestConfigItem.questTargetId, level.questRequireNumberBigInt));
    if (const FoodType food = QuestFood(); food != FoodType::None)
        _questStallText->setText(Words(LocalizeKeys::GetFoodKey(food)));
    const bool canClaim = _currentPlayerQuestData->QuestStateType == QuestStateType::CanClaim;
    _canClaimObject->setActive(canClaim);
    _inprogressObject->setActive(!canClaim);
    _questIcon.Show(_questIconImage, QuestIcon(), destroyToken());
    if (level.rewards.empty()) return;
    const ResourceData& reward = level.rewards.front();
    _rewardIcon.Show(_questRewardImage, UISpriteKeys::GetSpriteResource(reward.ResourceId()), destroyToken());
    // The reward control is filled only when the quest can be claimed. Nothing here waits for it
    // to finish.
    if (canClaim)
        run(_rewardControl->Initialize(
            {engine::make<ResourceItemControl::Data>(reward.ResourceId(), engine::BigInt(reward.resourceNumber))}));
}

/// What the stall sells that the quest is about; None for other quests.
FoodType HomeStageQuestsItemControl::QuestFood() const {
    const QuestType type = _currentQuestConfigItem.questType;
    const int target = _currentQuestConfigItem.questTargetId;
    // A SellFood quest with target 0 is not bound to one stall, so no stall config is looked up
    // for it.
    const bool isAboutStall = type == QuestType::UnlockStall || type == QuestType::UpgradeStallToLevel ||
                              (type == QuestType::SellFood && target != 0);
    return isAboutStall ? Get<GameplayManager>().GetStallConfig(target).foodType : FoodType::None;
}

// The most specific picture wins: the food of the stall, then the character to be hired, and
// otherwise the general icon for the type of quest.
std::string HomeStageQuestsItemControl::QuestIcon() const {
    const QuestType type = _currentQuestConfigItem.questType;
    const int target = _currentQuestConfigItem.questTargetId;
    if (const FoodType food = QuestFood(); food != FoodType::None) return UISpriteKeys::GetSpriteFood(food);
    if (type == QuestType::HireStaff && target != 0) return UISpriteKeys::GetLootingCharacterIcon(target);
    return UISpriteKeys::GetSpriteQuest(type, target);
}

void HomeStageQuestsItemControl::UpdateProgress(bool fromUpdateUI) {
    // Nothing is displayed before the first rebuild; going on would read the front of an empty
    // list and divide by zero.
    if (_displayingQuestItems.empty()) return;
    int position = int(_displayingQuestItems.size()) - 1;
    if (_isFinalQuest) {
        _questInfoProgressText->setText("");
        _infoSlider->setValue(StallProgress());
    } else {
        const QuestLevelConfigItem& level = _currentQuestConfigItem.DefaultLevel();
        // Capped at the requirement, so 14 of 10 reads as 10/10. The lower bound of 1 in the
        // division below keeps a requirement of 0 from dividing by zero.
        const engine::BigInt value = std::min(_currentPlayerQuestData->CurrentValue, level.questRequireNumberBigInt);
        _questInfoProgressText->setText(NumberExtensions::GetFormatNumber(value) + "/" +
                                        NumberExtensions::GetFormatNumber(level.questRequireNumberBigInt));
        _infoSlider->setValue(float(value.toDouble() / std::max(level.questRequireNumberBigInt.toDouble(), 1.0)));
        // The difference of ids serves as the index of the cell, which needs ids that rise by one
        // along the displayed quests.
        position = _currentQuestConfigItem.questId - _displayingQuestItems.front()->questConfigItem.questId;
    }
    // The line is divided evenly among the cells. If the first cell has id 11 and the current
    // quest id 13, the position is 2; half done and with 9 cells, the target is 2.5 / 9, about
    // 0.28. For the final goal the position is that of the last cell.
    const float target = (float(position) + _infoSlider->value()) / float(_displayingQuestItems.size());
    _progressTween.kill();  // it would end at an older value
    if (fromUpdateUI)
        _progressTween = tween(_progressSlider, &engine::Slider::value, &engine::Slider::setValue, target, 0.5f)
                             .easing(engine::Easing::InOutSine);
    else
        _progressSlider->setValue(target);
}

// ---- Buttons

void HomeStageQuestsItemControl::OnClickGuide() const {
    // There is no player data before the first rebuild or once all quests are claimed, and a click
    // then does nothing.
    if (_currentPlayerQuestData)
        DataUtils::TriggerGoToQuest(_currentQuestConfigItem.questType, _currentQuestConfigItem.questTargetId,
                                    _currentQuestConfigItem.DefaultLevel().questRequireNumberBigInt, true);
}

void HomeStageQuestsItemControl::OnClaim() {
    const QuestConfigItem quest = _currentQuestConfigItem;  // the claim brings the next one
    // Read before the claim, like the quest, because the claim can change what is displayed.
    const engine::vec3 place = _rewardControl->object().position();
    const auto granted = StageQuestRewards::Claim(quest);
    if (!granted) return;
    const ResourceRows coins = StageQuestRewards::GrantTournamentCoins(quest.questId);
    // Saves after both grants, so that one save covers the rewards and the tournament coins, and
    // before anything is displayed.
    Get<SaveLoadManager>().Save(false, false);
    DataUtils::DisplayRewards(*granted, place);
    // The coins start one unit to the side of the claim button, apart from the quest's own
    // rewards.
    if (!coins.empty()) DataUtils::DisplayRewards(coins, _claimButton->object().position() + engine::vec3(1, 0, 0));
    TeachTacticalChests(quest.DefaultLevel().rewards);
}

}  // namespace Runtime
