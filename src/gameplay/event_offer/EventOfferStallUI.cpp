/*
 * Runs the production of an event stall and draws the panel above it. UpdateTime advances the
 * clock and FinishProduction turns a full ring into held gold, which waits for a click or, with a
 * manager, is claimed at once. OnClaimHoldingGold pays the purse and passes the same sum to the
 * stall as food. The held gold also acts as a brake: without a manager no new production starts
 * while it is above zero. Closed, the panel shows ring, claim button and notice; open, it shows
 * levels, stars and the managers who raise the profit.
 */
#include "gameplay/event_offer/EventOfferStallUI.h"

#include "app/ui/CommonButton.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/GameConfig.h"
#include "core/ids/AssetKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/time/TimeManager.h"
#include "core/util/MathHelper.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/number/Round.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/PressedButton.h"
#include "gameplay/stalls/StallUIParts.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using StarRow = EventsOfferStallsMachineStarConfigItem;

COMPONENT(EventOfferStallUI);

// The first matching column decides the icon. A row without rewards, such as the empty one after
// the last star, gets the check mark.
static std::string IconOfReward(const StarRow& star) {
    if (star.starCurrency > 0) return UISpriteKeys::GetSpriteMoney(MoneyType::EventCurrency);
    if (star.starCard > 0 || star.starThisCard > 0 || star.starAutoCard > 0)
        return UISpriteKeys::SPRITE_UI_EVENT_OFFER_MANAGER;
    if (star.starShard > 0) return UISpriteKeys::SPRITE_UI_EVENT_OFFER_RENOVATE;
    if (star.starPlayCoin > 0) return UISpriteKeys::GetSpriteMoney(MoneyType::EventsOfferPlayCoin);
    return UISpriteKeys::SPRITE_UI_CHECK_ICON;
}

void EventOfferStallUI::describe(engine::Fields<EventOfferStallUI>& f) {
    f.base<StallPanel>();
    FIELD_LIST(EventOfferStallUI, _offsetTimeToTriggeredFinished, _productionGO, _claimGO, _claimFoodMoneyButton,
               _currentPriceFoodText, _claimText, _stallProduceFoodProgressImage, _productionIconImage, _boostUI,
               _nextBigBoostUI, _boostText, _nextBoostText, _nextBoostLevelText);
}

void EventOfferStallUI::Initialize(Ref<EventOfferStall> stall, const Ref<engine::Sprite>& icon) {
    // Set first, since DeInitialize takes a missing stall as the sign that nothing was set up.
    _stall = std::move(stall);
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            // Other currencies can't change whether this stall is affordable.
            if (m.ResourceId != MoneyType::GoldEventOffer) return;
            CheckDisplayNoti();
            // The buttons of a closed panel can wait, because Show refreshes them.
            if (IsShowing()) UpdateButtons();
        });
    _subscriptions += WorldMessenger::Subscribe<AddedStallMessage>(DataScope{}, [this] { CheckDisplayNoti(); });
    _subscriptions += WorldMessenger::Subscribe<EventOfferUpdatedManagerMessage>(EventOfferScope{}, [this] {
        // A new manager may belong beside the open panel; those already standing there are
        // skipped.
        if (IsShowing()) run(LoadCharacters());
    });
    _claimFoodMoneyButton->SetClickListener([this] { OnClaimHoldingGold(true, false); });
    _productionIconImage->setSprite(icon);
    SetUpPanel(icon);
    // Production starts ticking from here, so it comes after everything that UpdateTime touches
    // has been set.
    Get<TimeManager>().RegisterUpdateTime(this);
}

void EventOfferStallUI::DeInitialize() {
    if (!_stall) return;  // the map ends before it is built
    _subscriptions.dispose();
    _boostUI->DeInitialize();
    _upgradeButton->DeIntialize();
    // The old listener captured this panel, so an empty one takes its place.
    _claimFoodMoneyButton->SetClickListener([] {});
    Get<TimeManager>().UnRegisterUpdateTime(this);
    if (IsShowing()) ForceHidePanel();
}

Ref<IClickable> EventOfferStallUI::Parent() const { return _stall; }
PlayerEventOfferStallData& EventOfferStallUI::Data() const { return *_stall->PlayerData(); }

// Reads the last row, which requires the config to list its stars in rising order. Without stars
// the answer is 0.
int EventOfferStallUI::MaxStar() const {
    const std::vector<StarRow>& stars = _stall->ConfigData().stars;
    return stars.empty() ? 0 : stars.back().star;
}

bool EventOfferStallUI::IsAtTop() const {
    // The level check matters for a stall without star rows: unbuilt, it has star 0 of 0 and would
    // otherwise count as finished.
    return Data().Level > 0 && Data().Star >= MaxStar() && EventTables().miniGame.isOpen;
}

// ---- The stall works

void EventOfferStallUI::UpdateTime(float deltaTime) {
    // Time stands still for a stall that isn't built and while the player is outside the event,
    // but the progress made so far is kept.
    if (!_stall->IsUnlocked() || !Get<GameplayManager>().IsInEventOffer()) return;
    if (!_isProcessing) {
        if (Data().IsAutomated) OnClaimHoldingGold(true, false);  // what waited when the manager took over
        // Gold that nobody has claimed blocks the next production. After the claim, the next tick
        // gets past this line and starts one.
        if (_currentHoldingGold > 0) return;
        _isProcessing = true;
        _stall->SetProcessAnimation();
        CheckDisplayProgress();
    }
    // Converted to the unit of deltaTime, and read anew each tick, so a changed production time
    // affects the running production as well.
    const float length = Data().ProduceTime * GameConfig::OneSecondInGame;
    // Checked before time is added, so the ring is seen full for one tick. With a length of 2 and
    // steps of 0.5, the fourth tick fills it and the fifth finishes. A length of 0 ends here too
    // and never reaches the division below.
    if (_currentTimeLast >= length) return FinishProduction(length);
    _currentTimeLast += deltaTime;
    _stallProduceFoodProgressImage->setFill(std::min(_currentTimeLast / length, 1.f));
    // The exchange fires the animation once per production. With the default offset of 0.3 and a
    // length of 2, it starts as soon as 1.7 has passed.
    if (length - _currentTimeLast <= _offsetTimeToTriggeredFinished && !std::exchange(_isTriggeredFinished, true))
        _stall->SetFinishedAnimation();
}

void EventOfferStallUI::FinishProduction(float length) {
    _isTriggeredFinished = false;
    // Time beyond the length is dropped and not carried over into the next production.
    _currentTimeLast = 0;
    _stallProduceFoodProgressImage->setFill(1);
    // Computed at the end, so boosts gained during the production count in full.
    _currentHoldingGold = CalculateCurrentGoldProfit();
    for (const Ref<engine::Text>& text : {_currentPriceFoodText, _claimText})
        text->setText(NumberExtensions::GetFormatNumber(_currentHoldingGold));
    // With a manager the processing flag stays set, so the next production begins on the following
    // tick without an idle animation. Productions of 0.5 or shorter skip the coin effect, which
    // would otherwise repeat too quickly.
    if (Data().IsAutomated) return OnClaimHoldingGold(length > 0.5f, false);
    _isProcessing = false;
    _stall->SetIdleAnimation();
    CheckDisplayProgress();
}

void EventOfferStallUI::OnClaimHoldingGold(bool shouldShow, bool forTest) {
    // Emptying the field while reading it means that a second click, or a claim by the manager
    // right after one, pays nothing.
    if (const engine::BigInt gold = std::exchange(_currentHoldingGold, 0); gold > 0) {
        SaveLoadManager& player = Get<SaveLoadManager>();
        player.PlayerResourceOperation->AddResource(MoneyType::GoldEventOffer, gold, ResourceEarnSourceType::None);
        if (forTest)
            player.PlayerResourceOperation->AddResource(MoneyType::EventRankCurrency, gold,
                                                        ResourceEarnSourceType::None);
        else
            _stall->CheckAndGenerateFood(gold, shouldShow);
        player.SaveForResourceOnly(false, false);
        WorldMessenger::Publish(EventOfferScope{}, FinishedEventOfferProcessingMessage{_stall});
    }
    // Runs even if nothing was held, so the claim button always matches the gold.
    CheckDisplayProgress();
}

// The stall's own bonuses are already in the first factor; the second applies to the whole event.
engine::BigInt EventOfferStallUI::CalculateCurrentGoldProfit() const {
    return MathHelper::Multiply(Data().GetGoldGainIncludeBonusProfit(),
                                Get<GameplayManager>().GetGlobalMultiplierProfitEventOffer());
}

// ---- Closed

void EventOfferStallUI::OnClosed() {
    CheckDisplayNoti();
    CheckDisplayProgress();
}

// Ring and claim button belong to the closed panel of a built stall. While gold waits, the price
// text gives way to the button.
void EventOfferStallUI::CheckDisplayProgress() {
    const bool isSeen = !IsShowing() && Data().Level > 0;
    _productionGO->setActive(isSeen);
    const bool isWaiting = _currentHoldingGold > 0;
    _claimGO->setActive(isSeen && isWaiting);
    _currentPriceFoodText->object().setActive(!isWaiting);  // the button says it, too
}

// The notice calls for a purchase, so it needs a closed panel, an unlocked stall, enough gold and
// something left to sell. It covers the first purchase too, as the price at level 0 is that of the
// unlock.
void EventOfferStallUI::CheckDisplayNoti() {
    _notiObject->setActive(!IsShowing() && Data().IsUnlocked && IsEnoughToUpgrade() && !IsAtTop());
}

// ---- Open

bool EventOfferStallUI::Show() {
    if (IsShowing()) return false;
    _side = PrepareToOpen();
    // The side container is new for each opening, so nobody stands there yet.
    _managersBeside.clear();
    // Clears a boost left over from the last opening before the panel is seen.
    _boostUI->DeInitialize();
    _boostUI->Hide();
    ApplyDataToVisual();
    _panelContainer->setActive(true);
    CheckDisplayNoti();
    CheckDisplayProgress();
    run(LoadCharacters());
    return true;
}

/// Adds those who raise the profit and don't stand beside the panel yet.
Task<> EventOfferStallUI::LoadCharacters() {
    // A stall that isn't built has no profit to raise.
    if (Data().Level < 1) co_return;
    std::vector<int> managers;
    for (const EventsOfferManagersCardConfigItem& card : EventTables().managers.cards) {
        // Global buffs help each stall; of the rest, just the stall's own manager counts, and in
        // both cases the player must have the card.
        const bool raisesProfit = card.type == EventOfferCardBuffType::BuffGlobalProfit ||
                                  card.id == EventTables().ManagerOfStall(_stall->StallId()).id;
        if (raisesProfit && RunningEvent().TryGetPlayerManagerData(card.id) &&
            !std::ranges::count(_managersBeside, card.id))
            managers.push_back(card.id);
    }
    // Noted before the first wait. If a manager message starts this method again while figures are
    // still loading, the second run finds these ids and doesn't add them twice.
    _managersBeside.insert(_managersBeside.end(), managers.begin(), managers.end());
    // Taken once, before waiting, so the whole loop stays bound to the opening that began it.
    const engine::Token opening = _cts.token();
    for (const int managerId : managers) {
        // Checked before each manager, because the panel may have closed while the previous one
        // was loading.
        opening.throwIfCancelled();
        const engine::Args args{engine::make<CharacterShowProfitData>(managerId)};
        co_await _side->show({CharacterShowProfitData::CONTROL, false}, args);
    }
}

// Rounding removes the digits that widening a float adds: 1.2 would otherwise turn into roughly
// 1.20000005.
double EventOfferStallUI::Seconds() const { return engine::roundEven(double(Data().ProduceTime), 2); }

// Redraws the figures of the open panel and returns the star from ShowStars, so that OnUpgrade can
// let it burst.
Ref<StallUIStar> EventOfferStallUI::ApplyDataToVisual() {
    ShowFigures({_stall->FoodType(), Data().Level, Price()});
    ShowProgress();
    UpdateButtons();
    return ShowStars(Data().Star, MaxStar());
}

void EventOfferStallUI::ShowProgress() {
    const std::vector<StarRow>& stars = _stall->ConfigData().stars;
    // A star of 0 in this row means that there is no next one.
    const StarRow& next = FirstRow(stars, &StarRow::star, Data().Star + 1);
    const int from = FirstRow(stars, &StarRow::star, Data().Star).starLevelRequired;
    // Counts from the level of the current star, not from 0. If that star needed level 10 and the
    // next needs 25, level 16 gives 6 / 15 = 0.4. Past the last star the bar is full.
    _progressBar->setValue(next.star ? float(Data().Level - from) / float(next.starLevelRequired - from) : 1);
    ShowRewardIcon(IconOfReward(next));
    _maxButton->object().setActive(IsAtTop());
    _upgradeButton->object().setActive(!IsAtTop());

    // Finds the first row ahead that is marked for display. A row for level 25 is announced up to
    // level 24 and gives way to the next marked one at 25.
    const auto boost = std::ranges::find_if(
        stars, [this](const StarRow& star) { return star.showProfit && star.starLevelRequired > Data().Level; });
    _nextBigBoostUI->setActive(boost != stars.end());
    // The iterator is at the end here and must not be read below.
    if (boost == stars.end()) return;
    _nextBoostText->setText("x" + NumberExtensions::GetFormatNumber(boost->starBoostProfitBigInt));
    _nextBoostLevelText->setText(
        engine::formatText(LocalizationManager::GetLocalize("level_with_value"), boost->starLevelRequired));
}

// Binds the button anew each time, because the level decides what it sells.
void EventOfferStallUI::UpdateButtons() {
    ShowCanPay(IsEnoughToUpgrade());
    const PressedButton::Action upgrade = [this] { return OnUpgrade(); };
    if (Data().Level == 0)
        _upgradeButton->Initialize(nullptr, [this] { return OnUnlock(); });
    else
        _upgradeButton->Initialize(upgrade, upgrade);
}

}  // namespace Runtime
