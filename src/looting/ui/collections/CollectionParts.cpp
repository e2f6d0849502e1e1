/*
 * Holds small widgets for collection screens: a rarity tag, a line of stat values, a count bar,
 * the marks of a cell and a cell that rises above the modals. Most of them just draw what their
 * Show methods are given. CountBar also keeps a running slide, and RaisedCell keeps a tween and
 * subscriptions from Raise until Lower ends them. Two free functions add a feeding sound and the
 * text for a world that unlocks something.
 */
#include "looting/ui/collections/CollectionParts.h"

#include "engine/controls/Slider.h"
#include "engine/graphics/Effects.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(RarityTag);
COMPONENT(StatLine);
COMPONENT(CountBar);
COMPONENT(CellMarks);
COMPONENT(RaisedCell);

void RarityTag::describe(engine::Fields<RarityTag>& f) {
    FIELD_LIST(RarityTag, _tagText, _tagStars)
    OPTIONAL_LIST(RarityTag, _rateText)
}

void RarityTag::Show(RarityType rarity, int stars) {
    // The gradient and the shadow are looked up on the tag's own object.
    RarityTypeExtensions::SetUpRarityFrames({get<engine::GradientEffect>()}, {get<engine::DropShadow>()}, rarity);
    _tagText->setText(Words(LocalizeKeys::GetRarity(rarity)));
    for (int i = 0; i < std::ssize(_tagStars); ++i) _tagStars[i]->setActive(i < stars);
}

void RarityTag::ShowRates(const std::vector<Ref<RarityTag>>& lines, const std::vector<Rate>& rates) {
    // Spare lines are hidden, and rates beyond the number of lines are left out.
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i]->object().setActive(i < rates.size());
        if (i >= rates.size()) continue;
        lines[i]->Show(rates[i].rarity, rates[i].stars);
        // _rateText is optional for a tag, but a tag used as a line here must have it.
        lines[i]->_rateText->setText(StatList::PercentText(rates[i].chance));
    }
}

void StatLine::describe(engine::Fields<StatLine>& f) {
    FIELD_LIST(StatLine, _lineIcon, _lineName, _nowText, _nextValueText, _mostText, _nextValue, _mostValue)
}

// An empty `next` or `most` hides its part of the line, and an empty customName falls back to the
// stat's own name.
void StatLine::Show(Looting::StatType stat, const Values& values, const std::string& customName) {
    _icon.Show(_lineIcon, UISpriteKeys::GetLootingStatIcon(stat), destroyToken());
    _lineName->setText(customName.empty() ? StatList::Name(stat) : customName);
    _nowText->setText(values.now);
    _nextValueText->setText(values.next);
    _nextValue->setActive(!values.next.empty());
    _mostText->setText(values.most);
    _mostValue->setActive(!values.most.empty());
}

void CountBar::describe(engine::Fields<CountBar>& f) { FIELD_LIST(CountBar, duration, easing, _countText) }

void CountBar::Show(int64_t count, int64_t needed) {
    _countText->setText(formatText("{0}/{1}", count, needed));
    // The text keeps the true count while the bar stops at full: 3 of 4 gives 0.75, 7 of 5 reads
    // "7/5" with a bar of 1. A need of 0 or less counts as met, which also avoids the division.
    SlideTo(needed > 0 ? std::clamp(float(count) / float(needed), 0.f, 1.f) : 1);
}

void CountBar::ShowMax() {
    _countText->setText(Words("max"));
    SlideTo(1);
}

void CountBar::SlideTo(float value) {
    using engine::Slider;
    // An earlier slide must end first, or two tweens would drive the same slider.
    _slide.kill();
    // The bar slides only when it is on screen and has a duration; otherwise it takes its value at
    // once.
    if (duration > 0 && object().activeInScene())
        _slide = engine::tween(get<Slider>(), &Slider::value, &Slider::setValue, value, duration).easing(easing);
    else
        get<Slider>()->setValue(value);
}

void CellMarks::describe(engine::Fields<CellMarks>& f) {
    FIELD_LIST(CellMarks, _selectedMark, _inUseOutline, _inUseMark, _lockedMark, _betterMark)
}

void CellMarks::Show(bool isSelected, bool isInUse, bool isLocked, bool isBetter) {
    _selectedMark->setActive(isSelected);
    // The outline gives way to the mark of selection, while _inUseMark stays visible with either.
    _inUseOutline->setActive(isInUse && !isSelected);
    _inUseMark->setActive(isInUse);
    _lockedMark->setActive(isLocked);
    _betterMark->setActive(isBetter);
}

void RaisedCell::describe(engine::Fields<RaisedCell>& f) {
    FIELD_LIST(RaisedCell, rocks)
    OPTIONAL_LIST(RaisedCell, _content)
}

bool RaisedCell::IsWindowOnTop() const {
    const Ref<engine::Modal> window = object().findAbove<engine::Modal>();
    // A cell outside any modal counts as on top.
    return !window || Get<UIManager>().CurrentModal().raw() == window.raw();
}

void RaisedCell::SetAboveCover(bool isAbove) {
    const Ref<engine::Canvas> canvas = get<engine::Canvas>();
    // An override on another layer belongs to someone else, so neither raising nor lowering
    // touches it. An override on "UI" is taken for this cell's own.
    if (!canvas || (canvas->sortingOverride && canvas->sortingLayer != "UI")) return;  // a lesson has lifted it
    canvas->sortingOverride = isAbove;
    canvas->sortingLayer = "UI";
    canvas->sortingOrder = 11;  // just above the modals
}

void RaisedCell::Raise() {
    // Ends the tween and subscriptions of an earlier Raise, so repeated calls don't pile up.
    Lower();
    _isRaised = true;
    SetAboveCover(IsWindowOnTop());
    // Checked again whenever a modal enters or is cleaned up, so the cell doesn't show through a
    // window opened over its own and rises again once that one is gone.
    _windows += WorldMessenger::Subscribe<WillEnterModalMessage>(UIScope{}, [this] { SetAboveCover(IsWindowOnTop()); });
    _windows += WorldMessenger::Subscribe<CleanupModalMessage>(UIScope{}, [this] { SetAboveCover(IsWindowOnTop()); });
    if (!_content) return;
    if (rocks) {
        // Starting at -4 degrees makes the swing to 4 and back even around the upright position.
        _content->setLocalRotation(engine::fromDegrees({0, 0, -4}));
        _move = engine::tweenLocalRotation(_content, engine::fromDegrees({0, 0, 4}), 0.3f);
        _move.easing(engine::Easing::InOutBack).backAndForth();
    } else {
        _move = engine::tweenScale(_content, 1.12f, 0.15f).easing(engine::Easing::Linear);
    }
}

void RaisedCell::Lower() {
    _move.kill();
    _windows.dispose();
    // The canvas is touched only if Raise came before, so Lower also works on a cell that was
    // never raised.
    if (std::exchange(_isRaised, false)) SetAboveCover(false);
    if (!_content) return;
    // A killed tween leaves the content wherever it was, so scale and rotation are put back by
    // hand.
    _content->setLocalScale(1);
    _content->setLocalRotation(engine::NoRotation);
}

void PlayFeedSound(bool isLevelUp) {
    PlaySfx(isLevelUp ? SoundIds::LEVEL_UP_BIG : SoundIds::LEVEL_UP, isLevelUp ? 1 : 0.6f);
}

std::string UnlocksAtWorldText(int worldId, std::string_view colour) {
    // World 3 gives the name of its first stage followed by "(3-1)". An empty colour leaves the
    // place uncoloured.
    const std::string place = formatText("{0} ({1}-{2})", DataUtils::GetStageName(worldId, 1), worldId, 1);
    return formatText(Words(LocalizeKeys::UNLOCK_AT_WITH_VALUE), colour.empty() ? place : InColor(colour, place));
}

}  // namespace Runtime
