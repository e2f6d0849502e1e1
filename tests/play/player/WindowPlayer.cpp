/*
 * Plays the windows with at most one gesture for each call of Act: it finds what is in front,
 * waits while that is busy, judges the last tap, and then taps, scrolls or leaves. Tap stores the
 * control's name and the words on the screen, and CheckAnswer compares them at a later call,
 * before anything new is chosen. Within windows, counts in _taps keep it from going round in
 * circles; on the home screen, the times in _visits do. CloseTestPanel shares _tap with Act, so
 * Act waits until that tap is done.
 */
#include "play/player/WindowPlayer.h"

#include <unistd.h>

#include <algorithm>

#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "app/ui/Countdown.h"
#include "app/ui/UIManager.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Finger.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Text.h"
#include "play/player/ControlLooks.h"
#include "play/player/habits/Habit.h"
#include "shop/ui/StoreButton.h"

namespace Runtime {

using engine::Clickable;
using engine::Object;
using engine::Ref;

namespace {

// Seconds until a button of the home screen is worth another look. Twice as long each time that nothing came of it.
constexpr double BETWEEN_VISITS = 240;
// Counted in calls of Act, so it holds at one call a second.
constexpr int LONGEST_STAY = 240;  // seconds in which a window goes on by itself
constexpr int ENOUGH = 40;         // taps on one and the same thing before it is enough

bool Find(const Object& window, std::string_view name) {
    return window.visitBelow(false, [&](const Object& part) { return part.name() == name; });
}

/// All that a tap could change, in words.
std::string WhatIsSeen() {
    std::string seen;
    engine::scene().root().visitBelow(false, [&](const Object& object) {
        if (const Ref<Clickable> control = object.get<Clickable>())
            seen += object.name() + (control->canClick() ? "+" : "-");
        // A countdown changes by itself and would make a dead button seem to answer.
        if (const Ref<engine::Text> words = object.get<engine::Text>(); words && !object.findAbove<Countdown>())
            seen += words->text() + "|";
        return false;
    });
    return seen;
}

/// Tells the cells of a list apart.
std::string PlaceOf(const Object& control) {
    // The indices of the control, its parent and its grandparent: the first button in the fifth
    // cell of a first list gives "#0#4#0". Enter and Tap look for the # to tell such names from
    // others.
    std::string place;
    const Object* part = &control;
    for (int level = 0; level < 3 && part; ++level, part = part->parent())
        place += "#" + std::to_string(part->siblingIndex());
    return place;
}

struct Front {
    std::string name;
    Ref<Object> window;
};

/// What takes the taps: a modal, or the home screen of the stage or of the event. One activity asks for taps, too.
Front InFront() {
    // The order matters: this card is no modal, and the home screens can still be there beneath a
    // modal.
    if (const Ref<Object> card = engine::finger::find(ActivityIds::NEXT_WORLD)) return {ActivityIds::NEXT_WORLD, card};
    if (const Ref<BaseModal<>> modal = Get<UIManager>().CurrentModal()) return {modal->path(), &modal->object()};
    const Ref<Object> event = engine::finger::find(ScreenIds::HOME_EVENT_OFFER);
    return event ? Front{ScreenIds::HOME_EVENT_OFFER, event}
                 : Front{ScreenIds::HOME, engine::finger::find(ScreenIds::HOME)};
}

bool IsHome(const std::string& window) { return window.starts_with(ScreenIds::HOME); }

// A missing window counts as busy, so Act can use the window without a check once this is false.
bool IsBusy(const std::string& name, const Ref<Object>& window) {
    if (!window) return true;
    if (Find(*window, "_loadingProgressBarSlider")) {
        usleep(5000);  // its host lives in real time
        return true;
    }
    const UIManager& windows = Get<UIManager>();
    return name != ActivityIds::NEXT_WORLD && (windows.IsTransitioning() || windows.IsCovered());
}

}  // namespace

bool WindowPlayer::Act() {
    const auto [name, window] = InFront();
    if (!_tap.isDone() || IsBusy(name, window)) {
        // Equality, not "at least", so that each blockage is complained of once.
        if (++_waits == 60) complain("the screen stays blocked");
        return true;
    }
    _waits = 0;
    // _window must have its new value before Enter, which reads it.
    if (std::exchange(_window, name) != name) Enter();
    // Back home the tap counts start afresh, so every trip can use the same windows again.
    if (IsHome(_window)) {
        _taps.clear();
        if (_interest == Interest::Stalls) return false;
    }
    CheckAnswer();
    for (const Choice& choice : Choices(*window)) {
        if (IsTiredOf(choice)) continue;
        // The choices that turn a page come last, so by now this page has nothing left to tap; the
        // rest of its list is looked through before the next page.
        if (choice.TurnsPage() && ScrollOn(*window)) return true;
        Tap(choice);
        return true;
    }
    // Nothing is due here, so the caller may use this second for the stage.
    if (IsHome(_window)) return false;
    if (ScrollOn(*window)) return true;
    // _stays grows only in windows worth staying in, and every tap sets it back to zero.
    if (!Habits::ShouldStayIn(_window) || ++_stays > LONGEST_STAY) Leave();
    return true;
}

void WindowPlayer::Enter() {
    _triesToLeave = _stays = _finds = _scrolls = 0;
    if (!Habits::ShouldStayIn(_window)) return;
    std::erase_if(_taps, [&](const auto& tap) {  // each hunt is new, but the ways to other windows are known
        return tap.first.starts_with(_window + "/") && tap.first.find('#') == tap.first.npos;
    });
}

/// It stands for an ad.
bool WindowPlayer::CloseTestPanel() {
    const Ref<Object> accept = engine::finger::find("test-panel/acceptButton");
    if (!accept) return false;
    // True even though nothing is tapped: the panel is open and has to be waited for.
    if (!accept->get<Clickable>()->interactable) return true;
    NoteAd();
    _tap = engine::finger::tap("test-panel/acceptButton");
    return true;
}

std::vector<WindowPlayer::Choice> WindowPlayer::Choices(const Object& window) const {
    std::vector<Choice> choices;
    for (const Ref<Clickable>& control : window.findAllBelow<Clickable>()) {
        const Object& object = control->object();
        if (!control->canClick() || object.get<StoreButton>()) continue;
        if (const Ref<engine::Toggle> toggle = control.as<engine::Toggle>(); toggle && toggle->isOn()) continue;
        if (object.get<CommonAdsButton>() && !Owns(MoneyType::SkipAds) && !WantsAd()) continue;
        const Habit* habit = Habits::For(_window, object);
        if (_interest == Interest::Stalls && !(habit && habit->window == ModalIds::CURRENT_WORLD)) continue;
        // A habit also forbids: if it isn't due or doesn't suit this object, not even a red dot
        // helps.
        if (habit && (!habit->isDue() || !habit->isRight(object))) continue;
        // Invited controls can be tapped again and again; the others must at least lead elsewhere,
        // and get one tap.
        const bool isInvited =
            (habit || LooksInviting(*control)) && !LooksRefused(*control) && !IsTooDear(*control, habit);
        if (!isInvited && !LeadsElsewhere(*control)) continue;
        const std::optional<engine::vec2> point = ReachablePoint(*control);
        if (!point) continue;
        const std::string name = _window + "/" + object.parent()->name() + "/" + object.name();
        // Invited ones share a name across the cells of a list, and so one count; the others get
        // their place, so that each cell has its own single tap.
        choices.push_back({control, isInvited ? name : name + PlaceOf(object), *point, isInvited});
    }
    // A page is finished before another one is opened.
    std::ranges::stable_partition(choices, [](const Choice& choice) { return !choice.TurnsPage(); });
    return choices;
}

bool WindowPlayer::Choice::TurnsPage() const { return !isRepeated && control.as<engine::Toggle>(); }

bool WindowPlayer::IsTiredOf(const Choice& choice) const {
    if (IsHome(_window)) {
        const auto visit = _visits.find(choice.name);
        return visit != _visits.end() && engine::frameTime().time < visit->second.next;
    }
    const auto taps = _taps.find(choice.name);
    // Forty taps for an invited control, one for a way to elsewhere.
    return taps != _taps.end() && taps->second >= (choice.isRepeated ? ENOUGH : 1);
}

void WindowPlayer::Tap(const Choice& choice) {
    _triesToLeave = _stays = 0;
    _finds += choice.isRepeated;
    if (choice.TurnsPage()) _scrolls = 0;
    _followsDot = !choice.isRepeated;
    ++_taps[choice.name];
    // Without the place, so that the cells of a list add up.
    ++_allTaps[choice.name.substr(0, choice.name.find('#'))];
    if (IsHome(_window)) {
        Visit& visit = _visits[_visited = choice.name];
        // 240 seconds, then 480, then 960, as long as the visits are in vain.
        visit.pause = visit.pause > 0 ? 2 * visit.pause : BETWEEN_VISITS;
        visit.next = engine::frameTime().time + visit.pause;
    } else if (choice.isRepeated && !_visited.empty()) {
        // Something was found behind the home button visited last: it is due again in 240 seconds,
        // and its pause starts over.
        _visits[_visited] = {engine::frameTime().time + BETWEEN_VISITS, 0};
    }
    _tapped = choice.name;
    // Must be taken before the finger moves, or the answer would already be in it.
    _before = WhatIsSeen();
    Note(choice.name);
    _tap = engine::finger::tap(choice.point);
}

/// Down a list in which something must be, for a red dot led there.
bool WindowPlayer::ScrollOn(const Object& window) {
    constexpr int FAR_ENOUGH = 6;
    const std::vector<Ref<engine::Toggle>> toggles = window.findAllBelow<engine::Toggle>();
    const auto isOnWithDot = [](const Ref<engine::Toggle>& page) { return page->isOn() && HasDot(*page); };
    // With pages, the open one must have a dot. Without, the last tap must have led here and
    // nothing been taken since.
    const bool seeks = toggles.empty() ? _followsDot && _finds == 0 : std::ranges::any_of(toggles, isOnWithDot);
    if (_interest == Interest::Stalls || !seeks || _scrolls >= FAR_ENOUGH) return false;
    for (const Ref<engine::ScrollView>& list : window.findAllBelow<engine::ScrollView>()) {
        const bool isLonger = list->content->height() > list->viewport->height();
        // A position near 0 is the end of the list.
        if (!list->vertical || !isLonger || list->verticalPosition() < 0.01f) continue;
        const engine::vec2 centre = CentreOf(*list->viewport), way(0, list->viewport->height() * 0.3f);
        ++_scrolls;
        Note("scroll " + _window);
        // From 0.3 below the centre to 0.3 above it: 600 in a viewport 1000 high, so part of what
        // was seen stays in view.
        _tap = engine::finger::drag(centre - way, centre + way, 0.9f);  // faster, it would fly past
        return true;
    }
    return false;
}

void WindowPlayer::CheckAnswer() {
    if (_tapped.empty()) return;
    const std::string window = _tapped.substr(0, _tapped.find('/'));
    if (window != _window) {  // it led on from there, or closed it
        // The old window is still open beneath. Each such trip costs 11 with the tap itself, so an
        // invited button is given up after the fourth.
        if (Get<UIManager>().FindModal(window)) _taps[_tapped] += ENOUGH / 4;
    } else if (Sees("ui-control-toast/_failedObject") || Sees("ui-control-toast/_warningObject")) {
        _taps[_tapped] = ENOUGH;                  // refused
    } else if (!Habits::ShouldStayIn(_window) &&  // there a tap may come while a shot still plays
               WhatIsSeen() == _before && std::exchange(_silent, _tapped) == _tapped) {  // also the second time
        _taps[_tapped] = ENOUGH;
        complain("nothing answers " + _tapped);
    }
    _tapped.clear();
}

void WindowPlayer::Leave() {
    if (++_triesToLeave == 30) complain("no way leads out of " + _window);
    Note("leave " + _window);
    static const std::set<std::string> ways{"_startButton", "_collectButton", "_confirmButton", "_nextButton",
                                            "_claimButton", "_closeBtn",      "_closeButton",   "_okButton",
                                            "_okeyButton",  "closeButton",    "cancelButton",   "_skipButton"};
    // Every other try looks for a button with a known name; if none can be reached, it goes back
    // like the odd tries.
    if (_triesToLeave % 2 == 0)
        for (const Ref<Clickable>& control : Get<UIManager>().CurrentModal()->object().findAllBelow<Clickable>()) {
            if (!ways.contains(control->object().name()) || !control->canClick()) continue;
            const std::optional<engine::vec2> point = ReachablePoint(*control);
            if (!point) continue;
            _tap = engine::finger::tap(*point);
            return;
        }
    _tap = engine::finger::pressBack();
}

void WindowPlayer::Note(std::string move) {
    // Before the next line, which moves the string away.
    watch(move);
    _lastMoves.push_back(std::move(move));
    if (_lastMoves.size() > 15) _lastMoves.pop_front();
}

}  // namespace Runtime
