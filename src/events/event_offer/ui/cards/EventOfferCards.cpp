/*
 * Fills the cards for managers and stall renovations, and the two views that tell what a level-up
 * brings and costs. A card starts at Show, which wraps the id in data; BaseInitialize of the
 * concrete card then turns the id into a resource and a name for Follow. Follow registers for
 * changes and calls UpdateUI, which reads the ladder afresh, so a card stores no level. The two
 * views register for nothing, so their owner must call them again when the ladder changes.
 */
#include "events/event_offer/ui/cards/EventOfferCards.h"

#include "core/util/EventExtensions.h"
#include "engine/graphics/Effects.h"
#include "events/event_offer/ui/EventWindow.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ItemFace.h"

namespace Runtime {

COMPONENT(EventOffersManagerItemControl);
COMPONENT(EventOfferRenovateSimpleItemControl);
COMPONENT(LevelStepView);
COMPONENT(LevelCostView);

void EventOfferCard::describe(engine::Fields<EventOfferCard>& f) {
    f.base<BaseControl>();
    FIELD_LIST(EventOfferCard, _face, _greyEffects)
    OPTIONAL_LIST(EventOfferCard, _nameText, _cardLevelText, _progressText, _progressSlider, _lockedObject, _notiObject)
}

// Leaves canUseForTut at false, so a manager card shown this way defines no tutorial button. The
// window with all managers makes its own data to set that flag.
Task<> EventOfferCard::Show(int id, bool isShowProgress) {
    return MemoryExtensions::InitializeControl(this, make<EventOfferCardData>(id, isShowProgress));
}

// Stores the card and the flag first, because UpdateUI reads both. Face and name are set once
// here; what depends on the level is left to UpdateUI.
void EventOfferCard::Follow(ResourceId card, const std::string& name, bool isShowProgress) {
    _card = card;
    _isShowProgress = isShowProgress;
    _face->Show(ResourceInfo::Icon(card), ResourceInfo::Rarity(card));
    if (_nameText) _nameText->setText(name);
    EventMap::OnChange(*this, card, [this] { UpdateUI(); });
    // Currency changes matter just for the notification mark, so a card without one does not
    // listen for them.
    if (_notiObject) EventMap::OnChange(*this, MoneyType::EventCurrency, [this] { UpdateUI(); });
    UpdateUI();
}

void EventOfferCard::UpdateUI() {
    const LevelLadder ladder = EventMap::LadderOf(_card);
    const bool isShown = ladder.IsOwned() || _isShowProgress;
    // An unowned card shown for its progress counts as level 1, so its bar runs towards the cards
    // of level 2.
    const int level = std::max(ladder.Level(), 1);
    const bool isAtTop = level >= ladder.MaxLevel();
    for (const Ref<engine::Effect>& grey : _greyEffects) grey->setEnabled(!isShown);
    if (_lockedObject) _lockedObject->setActive(!isShown);
    if (_notiObject) _notiObject->setActive(ladder.CanLevelUp());
    if (_cardLevelText) {
        _cardLevelText->object().setActive(isShown);
        _cardLevelText->setText(isAtTop ? Words("max") : EventMap::LevelWords(level));
    }
    if (!_progressSlider || !_progressText) return;
    _progressSlider->object().setActive(isShown);
    // At the top there is no next step to read, so the target is 0 instead of the cards of level +
    // 1.
    Offer::ShowProgress(*_progressText, *_progressSlider, ladder.Cards(), isAtTop ? 0 : ladder.At(level + 1).cards);
}

void EventOffersManagerItemControl::describe(engine::Fields<EventOffersManagerItemControl>& f) {
    f.base<EventOfferCard>();
    OPTIONAL_LIST(EventOffersManagerItemControl, _rarityText, _stationIcon, _clickButton)
}

Task<> EventOffersManagerItemControl::BaseInitialize(Ref<EventOfferCardData> data) {
    using Buff = EventOfferCardBuffTypeExtensions;
    const int id = data->id;
    const EventsOfferManagersCardConfigItem& row = EventTables().Manager(id);
    Follow(EventMap::CardOf(id, true), Words(Buff::GetLocalizeNameKey(row.type, row.buffProfitTargetId)),
           data->isShowProgress);
    if (_rarityText) _rarityText->setText(Words(LocalizeKeys::GetRarity(Buff::GetRarityType(row.type))));
    if (_stationIcon) _station.Show(_stationIcon, EventMap::BuffIcon(row), Life());
    if (!_clickButton) return {};
    UIExtensions::SetClickListener(_clickButton, [id] { EventMap::OpenManager(id); });
    // The id is part of the key, which keeps the buttons of several managers apart: manager 3 gets
    // the enum name followed by _3.
    if (data->canUseForTut)
        Get<TutorialManager>().DefineButton(
            formatText("{0}_{1}", std::string(engine::enumName(TutorialKey::EVENT_OFFER_MANAGER_BUTTON)), id),
            _clickButton->get<engine::Rect>());
    return {};
}

Task<> EventOfferRenovateSimpleItemControl::BaseInitialize(Ref<EventOfferCardData> data) {
    Follow(EventMap::CardOf(data->id, false), formatText(Words("event_renovate_station"), data->id),
           data->isShowProgress);
    return {};
}

// ---- What the next level brings and takes

void LevelStepView::describe(engine::Fields<LevelStepView>& f) {
    FIELD_LIST(LevelStepView, _currentLevelText, _nextLevelText, _currentMultiplyText, _nextMultiplyText)
}

// From level 3 it shows 3 and 4. At the top the two texts for the next level are replaced after
// Show has filled them, so this order must stay.
void LevelStepView::ShowNext(const LevelLadder& ladder) {
    Show(ladder, std::max(ladder.Level(), 1) + 1);  // level 1 comes with the first card
    if (!ladder.IsAtTop()) return;
    _nextLevelText->setText("");
    _nextMultiplyText->setText(Words("max"));
}

// The right side comes from a ladder worked out with the extra cards, so it need not be exactly
// one level up.
void LevelStepView::ShowWith(const LevelLadder& ladder, int64_t moreCards) {
    Show(ladder, ladder.With(moreCards).level);
}

void LevelStepView::Show(const LevelLadder& ladder, int nextLevel) {
    _currentLevelText->setText(LevelText(ladder.Level()));
    _nextLevelText->setText(LevelText(nextLevel));
    _currentMultiplyText->setText(EventMap::Times(ladder.Current().multiplier));
    _nextMultiplyText->setText(EventMap::Times(ladder.At(nextLevel).multiplier));
}

void LevelCostView::describe(engine::Fields<LevelCostView>& f) {
    FIELD_LIST(LevelCostView, _requiredCardText, _requiredCurrencyText, _cardImage)
}

void LevelCostView::Show(const LevelLadder& ladder, engine::Token whileOpen) {
    _cardIcon.Show(_cardImage, ResourceInfo::Icon(ladder.Card()), whileOpen);
    _requiredCardText->setText(EventMap::Requirement(ladder.Cards(), ladder.Next().cards));
    _requiredCurrencyText->setText(
        EventMap::Requirement(EventMap::Purse().GetResource(MoneyType::EventCurrency), ladder.Next().currency));
}

}  // namespace Runtime
