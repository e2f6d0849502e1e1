/*
 * Decides for each feature button when it shows, when it is grey and which window a tap opens.
 * Three of them share Refresh, which turns an operation's TriggerAnswer into hidden, grey or shown
 * and lets the icon fly in when the feature has just started. The vault and chest buttons ask the
 * unlock checks themselves. The rest follow a timer or a message that calls them back to redraw.
 * Listening begins in SetUp, which the base's Initialize runs.
 */
#include "ui/home/buttons/FeatureButtons.h"

#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/util/MathHelper.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/characters/BoxRolls.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "features/passes/LifeTimeBattlePassModalData.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

COMPONENT(HomeDailyTasksItemControl);
COMPONENT(HomeLuckyWheelItemControl);
COMPONENT(HomeLifetimeBattlePassItemControl);
COMPONENT(HomeVaultItemControl);
COMPONENT(HomeGachaItemControl);
COMPONENT(HomeSelectFavoriteItemControl);
COMPONENT(HomeSevenDaysRewardItemControl);
COMPONENT(HomeReturnRewardItemControl);
COMPONENT(HomeOnboardQuestItemControl);

namespace {

// Fetched anew on each call, so the buttons that share it keep no pointer into the save manager.
PlayerDailyRewardsOperation& DailyRewards() { return *Get<SaveLoadManager>().PlayerDailyRewardsOperation; }

}  // namespace

// ---- Buttons that fly in

void HomeUnlockButtonControl::Refresh() {
    // Asked once per refresh, as the answer also tells whether the start is new. Example: the
    // refresh with IsJustTriggered shows the button, sets the flag and starts the flight. The next
    // one finds IsTriggered and the flag set and returns, so it doesn't bring back too early what
    // the flight has hidden. With neither introducing nor triggered the button is hidden.
    const TriggerAnswer answer = CheckAndTrigger();
    SetGrey(answer.IsIntroducing);
    if (answer.IsTriggered && _shouldDisableWaitingFlyIcon) return;
    // Also when it has just started: its flight hides it, and where none begins the button must not be lost.
    Show(answer.IsIntroducing || answer.IsTriggered);
    if (!answer.IsJustTriggered) return;
    _shouldDisableWaitingFlyIcon = true;
    FlyIn(_icon, 0.75f);
}

void HomeUnlockButtonControl::OnClick() {
    // Asks again at the tap instead of relying on the last refresh.
    if (IsTriggered())
        Open(Window(), WindowData());
    else
        run(DataUtils::ShowUnlockConditionFeatureToast(_feature));
}

std::string HomeDailyTasksItemControl::Window() const { return ModalIds::DAILY_TASKS; }
TriggerAnswer HomeDailyTasksItemControl::CheckAndTrigger() { return DailyRewards().CheckAndTriggerDailyTasks(); }
bool HomeDailyTasksItemControl::IsTriggered() { return DailyRewards().IsTriggeredDailyTasks(); }

std::string HomeLuckyWheelItemControl::Window() const { return ModalIds::LUCKY_WHEEL; }
TriggerAnswer HomeLuckyWheelItemControl::CheckAndTrigger() { return DailyRewards().CheckAndTriggerLuckyDraw(); }
bool HomeLuckyWheelItemControl::IsTriggered() { return DailyRewards().IsTriggeredLuckyDraw(); }

void HomeLuckyWheelItemControl::SetUp() {
    // The base resets the flag that holds back Show after a flight; without this call it would
    // survive a second Initialize.
    HomeUnlockButtonControl::SetUp();
    DefineForTutorials(TutorialKey::HOME_LUCKY_WHEEL_BUTTON);
}

std::string HomeLifetimeBattlePassItemControl::Window() const { return ModalIds::LIFETIME_BATTLE_PASS; }

Ref<IModalData> HomeLifetimeBattlePassItemControl::WindowData() const {
    return engine::make<LifeTimeBattlePassModalData>(-1);
}

TriggerAnswer HomeLifetimeBattlePassItemControl::CheckAndTrigger() {
    return Get<SaveLoadManager>().PlayerLifeTimeAchievementOperation->CheckAndTriggerAchievement();
}

// ---- Vaults

std::string HomeVaultItemControl::Window() const { return ModalIds::VAULT; }

void HomeVaultItemControl::UpdateVaultButton(bool) {
    // Three cases: unlocked shows it in colour, only introduced shows it grey, neither hides it.
    // The argument is ignored, and no icon flies in here.
    const bool isUnlocked = IsUnlocked(UnlockFeatureType::Vaults);
    SetGrey(!isUnlocked);
    Show(isUnlocked || IsIntroduced(UnlockFeatureType::Vaults));
}

void HomeVaultItemControl::OnClick() {
    if (IsUnlocked(UnlockFeatureType::Vaults))
        Open(Window());
    else
        run(DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType::Vaults));
}

// ---- Chests

void HomeGachaItemControl::describe(engine::Fields<HomeGachaItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomeGachaItemControl, _notiContainer, _numberOfChest)
}

std::string HomeGachaItemControl::Window() const { return ModalIds::CHEST_STORAGE; }

engine::Task<> HomeGachaItemControl::Initialize() {
    using enum ResourceType;
    // The order matters: _boxes must be filled before the base Initialize, because that runs
    // SetUp, which counts the boxes at once. The base method isn't virtual, so a call through a
    // HomeButtonControl would skip the loading.
    co_await BoxRolls::LoadTables();
    _boxes = BoxRolls::Boxes({GachaBox, StageChest, PetGachaBox, CharacterGachaBox});
    HomeButtonControl::Initialize();
}

void HomeGachaItemControl::SetUp() {
    DefineForTutorials(TutorialKey::HOME_GACHA_BUTTON);
    On<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        // Other resources send this message too; only a change of a listed box needs a new count.
        if (std::find(_boxes.begin(), _boxes.end(), message.ResourceId) != _boxes.end()) UpdateGachaButton();
    });
    OnProgress([this] { UpdateGachaButton(); });
    UpdateGachaButton();
}

void HomeGachaItemControl::UpdateGachaButton() {
    // Example: 3, 0 and 2 boxes owned make 5, so the badge shows with the text 5. At 0 the badge
    // goes, while the button itself depends only on the unlock of Equipments.
    engine::BigInt owned = 0;
    for (const ResourceId box : _boxes) owned += Get<SaveLoadManager>().PlayerResourceOperation->GetResource(box);
    const int count = MathHelper::Truncate(float(owned.toDouble()));
    _notiContainer->setActive(count > 0);
    _numberOfChest->setText(std::to_string(count));
    Show(IsUnlocked(UnlockFeatureType::Equipments));
}

// ---- The favourite food

void HomeSelectFavoriteItemControl::describe(engine::Fields<HomeSelectFavoriteItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomeSelectFavoriteItemControl, _favoriteFoodIcon, _activeFavoriteFoodProgressImage,
               _delayFavoriteFoodProgressImage, _activeFavoriteFoodContainer, _inactiveFavoriteFoodContainer,
               _delayFavoriteFoodContainer)
}

std::string HomeSelectFavoriteItemControl::Window() const { return ModalIds::SELECT_FAVORITE_ITEM; }

void HomeSelectFavoriteItemControl::SetUp() {
    // The timer calls back with the phase and the time left; whether the button shows at all is
    // left to UpdateUI.
    Follow(this, [] { return Get<GameplayManager>().SelectFavoriteFoodTimer(); });
}

void HomeSelectFavoriteItemControl::ShowOnly(const Ref<engine::Object>& phase) {
    for (const auto& each : {_activeFavoriteFoodContainer, _inactiveFavoriteFoodContainer, _delayFavoriteFoodContainer})
        each->setActive(each == phase);
}

void HomeSelectFavoriteItemControl::SetupSelectFavoriteFoodVisual(bool isInDelay) {
    ShowOnly(isInDelay ? _delayFavoriteFoodContainer : _activeFavoriteFoodContainer);
    if (isInDelay) return;
    const GameplayManager& game = Get<GameplayManager>();
    // Stays None when no stall has the selected id; if several match, the last one counts.
    FoodType food = FoodType::None;
    for (const StallConfigItem& stall : game.CurrentStallsConfig())
        if (stall.stallId == game.GetSelectedFavoriteStallId()) food = stall.foodType;
    _icon.Show(_favoriteFoodIcon, UISpriteKeys::GetSpriteFood(food), destroyToken());
}

void HomeSelectFavoriteItemControl::UpdateFavoriteFood(double remainTotalSeconds, bool isInDelay) {
    const DefaultConfigItem& config = Get<GameplayManager>().DefaultConfig();
    // Both rings show the share that is left: with 120 seconds in the config and 30 remaining, the
    // fill is 0.25. Each phase is divided by its own length.
    if (isInDelay)
        _delayFavoriteFoodProgressImage->setFill(float(remainTotalSeconds / config.favoriteFoodDelay));
    else
        _activeFavoriteFoodProgressImage->setFill(float(remainTotalSeconds / config.favoriteFoodDuration));
}

// ---- Gifts and tasks of the first days, and of a comeback

std::string HomeSevenDaysRewardItemControl::Window() const { return ModalIds::SEVEN_DAYS_REWARD; }

void HomeSevenDaysRewardItemControl::SetUp() {
    // UpdateUI also runs once right away, since Initialize has hidden the button and the message
    // may not come for a while.
    On<UpdatedSevenDaysRewardMessage>(DataScope{}, [this] { UpdateUI(); });
    UpdateUI();
}

void HomeSevenDaysRewardItemControl::UpdateUI() {
    Show(DailyRewards().CanShowSevenDaysReward());
    // Only visuals of the current type are active; a type that no entry carries leaves all of them
    // off.
    for (const VisualData& visual : _visualByTypes)
        visual.visualObject->setActive(visual.type == DailyRewards().SevenDaysRewardType());
}

std::string HomeReturnRewardItemControl::Window() const { return ModalIds::RETURN_REWARD; }

void HomeReturnRewardItemControl::SetUp() {
    Follow(this, [] { return Get<GameManager>().ReturnRewardTimer; });
}

void HomeReturnRewardItemControl::SetupReturnRewardVisual() {
    Show(Get<SaveLoadManager>().PlayerReturnRewardOperation->IsTriggeredLoginStreak());
}

std::string HomeOnboardQuestItemControl::Window() const { return ModalIds::ONBOARD_QUEST; }

void HomeOnboardQuestItemControl::SetUp() {
    Follow(this, [] { return Get<GameManager>().OnboardQuestTimer; });
}

void HomeOnboardQuestItemControl::SetupOnboardQuestVisual() {
    Show(Get<SaveLoadManager>().PlayerOnboardQuestOperation->GetRemainTimeToEnd() > 0);
}

void HomeOnboardQuestItemControl::UpdateCurrentOnboardQuestTime(double remainTime) {
    // At zero or below the button hides instead of showing an empty clock. Only
    // SetupOnboardQuestVisual shows it again, and that needs time left as well.
    if (remainTime > 0)
        ShowTime(remainTime);
    else
        Show(false);
}

}  // namespace Runtime
