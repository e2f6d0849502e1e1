/*
 * Runs the window in which the player picks the stall whose food becomes the favourite. Each stall
 * gets a cell, and a tap on a cell calls back into Pick, which redraws the marks of the cells and
 * the start button. The window keeps no clock of its own: starting, stopping and skipping go to
 * the GameplayManager, and the timer answers through the ISelectFavoriteUI methods. These lead to
 * ShowPhase, the one place that changes the phase, so the buttons never switch the view
 * themselves.
 */
#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/number/Round.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/timers/world/StageTimers.h"
#include "shop/offers/OfferParts.h"

namespace Runtime {
namespace {

struct SelectFavoriteItemControlData : engine::Shared {
    SelectFavoriteItemControlData(const Stall& stall, std::function<void(int)> onClickAction)
        : foodType(stall.FoodType()),
          stallId(stall.StallId()),
          isActive(stall.IsAvalable()),
          onClickAction(std::move(onClickAction)) {}

    FoodType foodType;
    int stallId;
    bool isActive;                           ///< it can be chosen
    std::function<void(int)> onClickAction;  ///< takes the stall's id
};

struct SelectFavoriteItemControl : DataControl<SelectFavoriteItemControlData> {
    Ref<Object> _selectedObject, _activeObject, _disableObject;
    Ref<Image> _iconImage;
    Ref<Button> _clickButton;

    int _stallId = 0;
    LoadedIcon _icon;

    Task<> BaseInitialize(Ref<SelectFavoriteItemControlData> data) override {
        _stallId = data->stallId;
        // The listener holds its own Ref to the data, because a tap comes long after this
        // coroutine and its parameter are gone.
        UIExtensions::SetClickListener(_clickButton, [data] { data->onClickAction(data->stallId); });
        // A stall that is not available still gets a cell, but one that can't be tapped and has
        // the disabled look on. Both follow the same flag, so they can't contradict each other.
        _clickButton->interactable = data->isActive;
        _disableObject->setActive(!data->isActive);
        _icon.Replace({_iconImage}, UISpriteKeys::GetSpriteFood(data->foodType), Life());
        co_return;
    }

    // The two marks are independent. With 3 picked and 5 running, cell 3 is selected and cell 5
    // active; with 3 for both, one cell carries both marks. The modal passes 0 when there is no
    // such stall.
    void UpdateUI(int pickedStallId, int runningStallId) {
        _selectedObject->setActive(_stallId == pickedStallId);
        _activeObject->setActive(_stallId == runningStallId);
    }

    FIELDS_AND_BASE(SelectFavoriteItemControl, DataControl, _selectedObject, _activeObject, _disableObject, _iconImage,
                    _clickButton)
};
COMPONENT(SelectFavoriteItemControl);

/// The player names a food that guests prefer for a while; then there is a wait, which gems can skip.
struct SelectFavoriteItemModal : BaseModal<EmptyModalData>, ISelectFavoriteUI {
    // Starting needs Idle, stopping needs Active, and the skip button is available in Delay.
    enum class Phase { Idle, Active, Delay };

    Ref<AbstractCommonButton> _startButton, _stopButton;
    Ref<PriceButton> _skipButton;
    Ref<Button> _closeButton;
    Ref<Text> _durationText, _remainActiveText, _remainDelayText;
    Ref<ControlContainer> _container;
    Ref<Object> _inactiveGroup, _activeGroup, _delayGroup;

    // The player's pick, which need not be the stall that is running. 0 means none, and then
    // nothing can be started.
    int _currentFavoriteStallId = 0;
    Phase _phase = Phase::Idle;

    static GameplayManager& Stage() { return Get<GameplayManager>(); }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _startButton->SetClickListener([this] { OnStart(); });
        _stopButton->SetClickListener([this] { OnStop(); });
        _skipButton->OnBuy(ResourceSpendSourceType::SkipFavoriteFoodDelay, "",
                           [] { Stage().SkipDelaySelectFavoriteFood(); });
        // Seconds become whole minutes, so 600 gives 10. A tie goes to the even neighbour: a
        // quotient of 2.5 would show 2, and 3.5 would show 4.
        const int minutes = int(engine::roundEven(Stage().DefaultConfig().favoriteFoodDuration / 60));
        _durationText->setText(
            formatText(Words(LocalizeKeys::SELECT_FAVORITE_DURATION), formatText(Words("time_minutes"), minutes)));
        SaveLoadManager& save = Get<SaveLoadManager>();
        if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_SELECT_FAVORITE_FOOD))
            save.Save();
        // The cells are built before the timer is followed, since ShowPhase marks through Pick
        // just the cells that are in the container by then.
        co_await LoadItems();
        Offer::Follow(this, Stage().SelectFavoriteFoodTimer());
    }

    Task<> LoadItems() {
        co_await Newest();
        std::vector<Ref<Stall>> stalls = Stage().CurrentStalls();
        // The vector is a copy, so sorting it leaves the stage's own order alone.
        std::ranges::sort(stalls, {}, [](const Ref<Stall>& stall) { return stall->StallId(); });
        // Cleared first, so that 0 remains when the loop finds no available stall for the last
        // favourite.
        _currentFavoriteStallId = 0;
        co_await _container->cleanup();
        for (const Ref<Stall>& stall : stalls) {
            // The last favourite may be a stall of an earlier stage, which is still shut here.
            if (stall->StallId() == Stage().GetSelectedFavoriteStallId() && stall->IsAvalable())
                _currentFavoriteStallId = stall->StallId();
            const Args args{make<SelectFavoriteItemControlData>(*stall, [this](int stallId) { Pick(stallId); })};
            // Each cell is awaited before the next is requested, which keeps them in the order of
            // the sorted ids.
            co_await _container->show({ControlIds::SELECT_FAVORITE_ITEM, false}, args);
        }
    }

    // Serves taps and also ShowPhase, which passes the old pick again to refresh the marks. The
    // stage's favourite counts as running in the Active phase alone, so it loses that mark during
    // the wait.
    void Pick(int stallId) {
        _currentFavoriteStallId = stallId;
        const int running = _phase == Phase::Active ? Stage().GetSelectedFavoriteStallId() : 0;
        for (const auto& cell : _container->object().findAllBelow<SelectFavoriteItemControl>(true))
            cell->UpdateUI(stallId, running);
        // A pick made while a favourite runs or during the wait is kept. The button comes on by
        // itself once ShowPhase reports Idle and calls Pick again.
        _startButton->SetInteractable(stallId != 0 && _phase == Phase::Idle);
    }

    void OnStart() {
        // The same condition as for the button, checked again at the tap. _phase stays as it is
        // here and changes when the timer reports back.
        if (_currentFavoriteStallId == 0 || _phase != Phase::Idle) return;
        Stage().StartSelectFavoriteFood(_currentFavoriteStallId);
        Get<SaveLoadManager>().Save();
    }

    void OnStop() {
        if (_phase != Phase::Active) return;
        Stage().StopSelectFavoriteFood();
        Get<SaveLoadManager>().Save();
    }

    void ShowPhase(Phase phase) {
        // Stored before the call of Pick below, which reads it to choose the running mark and the
        // state of the start button.
        _phase = phase;
        _inactiveGroup->setActive(phase == Phase::Idle);
        _activeGroup->setActive(phase == Phase::Active);
        _delayGroup->setActive(phase == Phase::Delay);
        _skipButton->SetAvailable(phase == Phase::Delay);
        Pick(_currentFavoriteStallId);
    }

    void SetupSelectFavoriteFoodVisual(bool isInDelay) override { ShowPhase(isInDelay ? Phase::Delay : Phase::Active); }
    void EndFavoriteFood() override { ShowPhase(Phase::Idle); }

    void UpdateFavoriteFood(double remainTotalSeconds, bool isInDelay) override {
        const std::string time = StringExtensions::GetFormatedTime(remainTotalSeconds);
        if (!isInDelay)
            return _remainActiveText->setText(formatText(Words(LocalizeKeys::SELECT_FAVORITE_REMAIN), time));
        _remainDelayText->setText(formatText(Words(LocalizeKeys::SELECT_FAVORITE_CAN_START), time));
        // A minute that has begun is charged in full: 61 seconds count as 2 minutes and 60 as 1.
        // At 3 gems a minute that is 6 gems, then 3, so the price falls while the player waits.
        const int minutes = int(std::ceil(float(remainTotalSeconds) / 60));
        _skipButton->SetPrice({MoneyType::Gem, minutes * Stage().DefaultConfig().favoriteFoodSkipGemPerMinute});
    }

    FIELDS_AND_BASE(SelectFavoriteItemModal, BaseModal, _startButton, _stopButton, _skipButton, _closeButton,
                    _durationText, _remainActiveText, _remainDelayText, _container, _inactiveGroup, _activeGroup,
                    _delayGroup)
};
COMPONENT(SelectFavoriteItemModal);

}  // namespace
}  // namespace Runtime
