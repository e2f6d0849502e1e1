/*
 * Plays one named state at a time: find gathers what a name stands for, begin makes it current,
 * step lets its time run and fires its events, and pose places the parts. Each frame Animators
 * calls advance, which follows transitions before time passes, and then pose while posing is on.
 * An event may start another state in the middle of a step, so plays_ counts every begin and
 * fireUpTo compares it after each call. Poses are offsets from where the parts stood when they
 * were bound in onCreate.
 */
#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animators.h"
#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"

namespace engine {

COMPONENT(Animator);

void Animator::onCreate() {
    // begin and fireUpTo stop at the first event that lies later, so the list must be in order of
    // time. Events of the same moment keep their written order.
    for (AnimatorState& state : states)
        std::stable_sort(state.events.begin(), state.events.end(),
                         [](const ClipEvent& a, const ClipEvent& b) { return a.at < b.at; });
    // Without a clip file set_ stays null and no part is bound; the authored states still run with
    // their lengths and events.
    if (clips.empty()) return;
    set_ = the<Animators>().clips(clips);
    // bindParts looks only at what hangs below, so the animator's own object is bound here.
    if (set_->moves(".")) bindPart(".", object());
    bindParts(object());
}

void Animator::onEnable() {
    the<Animators>().add(*this);
    Playing state;
    // The first authored state stands in when the default one is unknown. If neither is found,
    // current_ stays as it was.
    if (find(defaultState, state) || (!states.empty() && find(states.front().name, state))) begin(state, 0);
    // begin has just set up a fade from the poses last shown; an object that is enabled takes its
    // first pose at once instead.
    blendLeft_ = 0;
    if (the<Animators>().isPosing()) pose();
}

void Animator::onDisable() {
    if (has<Animators>()) the<Animators>().remove(*this);
}

// States

bool Animator::find(std::string_view name, Playing& found) const {
    const auto own = std::find_if(states.begin(), states.end(), [&](const AnimatorState& s) { return s.name == name; });
    const AnimatorState* state = own == states.end() ? nullptr : &*own;
    // An authored state may borrow a clip of another name. If that clip doesn't exist the state is
    // still valid and merely moves nothing.
    const Ref<Clip> clip = set_ ? set_->find(state && !state->clip.empty() ? state->clip : name) : nullptr;
    if (!state && !clip) return false;
    found.name = name;
    found.clip = clip;
    // A state with neither a clip nor a length of its own lasts one second.
    found.length = clip ? clip->length : 1;
    found.loop = clip && clip->loop;
    found.events = clip ? &clip->events : nullptr;
    if (!state) return true;
    if (state->length > 0) {
        // Needs the clip's own length, so it comes before the line that replaces it. A clip of 0.8
        // s stretched to 1.6 s gives 2, and its event at 0.5 s fires at 1 s.
        found.eventScale = state->length / found.length;
        found.length = state->length;
    }
    found.speed = state->speed;
    found.loop |= state->loop;
    // A state's own events are already in seconds of the final length, so they aren't stretched.
    // The pointer leads into states, which must not be changed while such a state plays.
    if (!state->events.empty() || !found.events) {
        found.events = &state->events;
        found.eventScale = 1;
    }
    return true;
}

void Animator::play(std::string_view state) {
    // A state that has ended still counts as the current one; to run it again, use the other play.
    if (current_.name != state) play(state, 0);
}

void Animator::play(std::string_view state, int, float time) {
    Playing next;
    // An unknown name leaves the current state running untouched.
    if (!find(state, next)) return log::warning(object().name() + " has no state " + std::string(state));
    begin(std::move(next), time);
    // Whoever plays it after this frame's animations would else be drawn once more as before.
    if (blendLeft_ == 0 && isRunning() && the<Animators>().isPosing()) pose();
}

void Animator::begin(Playing state, float time) {
    current_ = std::move(state);
    time_ = time;
    nextEvent_ = 0;
    // Events before the starting time are skipped without firing. With a start at 0.5 s, one at
    // 0.3 s is passed over and one at 0.5 s fires in the next step.
    if (time > 0 && current_.events)
        while (nextEvent_ < current_.events->size() && (*current_.events)[nextEvent_].at * current_.eventScale < time)
            ++nextEvent_;
    ++plays_;
    frame_ = frameTime().number;
    ended_ = still_ = false;
    blendLeft_ = current_.clip ? current_.clip->blend : 0;
    for (Part& part : parts_) {
        // A fade starts from what is on show, even if that is itself halfway through another fade.
        part.before = part.shown;
        // A part that the new clip doesn't move keeps no track, and pose then leads it back to its
        // template. The track pointers stay good because current_ holds the clip.
        part.track = nullptr;
        if (!current_.clip) continue;
        for (const Clip::Track& track : current_.clip->tracks)
            if (track.part == part.name) part.track = &track;
    }
}

// Time

void Animator::update(float seconds) { step(seconds * speed * current_.speed); }

void Animator::advance(float delta) {
    if (!transitions.empty()) followTransitions();
    // Also true when a transition has just begun a state, so its first picture shows its start.
    if (frame_ == frameTime().number) return;
    // The fade counts plain frame time; neither the animator's speed nor the state's stretches it.
    blendLeft_ = std::max(0.f, blendLeft_ - delta);
    step(delta * speed * current_.speed);
}

void Animator::step(float seconds) {
    // Written this way round, the test also turns NaN away. Negative speeds don't play backwards.
    if (!(seconds > 0) || ended_ || current_.name.empty()) return;
    time_ += seconds;
    const bool loops = current_.loop && current_.length > 0;
    // One long step may pass several rounds. With a length of 0.8 s, 0.7 s gone and a step of 1 s,
    // time is 1.7: the rest of this round fires, then a whole round, and 0.1 s remains for the
    // next. A length of 0 would never get out of here, hence the check above.
    while (loops && time_ >= current_.length) {
        // The event has begun another state or disabled the animator, and time_ must not be
        // changed on its behalf.
        if (!fireUpTo(current_.length)) return;
        time_ -= current_.length;
        nextEvent_ = 0;
    }
    if (!fireUpTo(std::min(time_, current_.length)) || loops || time_ < current_.length) return;
    time_ = current_.length;
    ended_ = true;
}

/// False when an event has led elsewhere: to another state, or out of the scene.
bool Animator::fireUpTo(float time) {
    if (!current_.events) return true;
    const uint32_t play = plays_;
    while (nextEvent_ < current_.events->size()) {
        const ClipEvent& event = (*current_.events)[nextEvent_];
        // An event authored beyond the end fires at the end instead of being lost.
        if (std::min(event.at * current_.eventScale, current_.length) > time) return true;
        // Counted before the call, since an event that calls update would otherwise fire itself
        // again.
        ++nextEvent_;
        event.fire(object());
        // The name wouldn't do for this test, as an event may restart the very same state.
        if (plays_ != play || !isRunning()) return false;
    }
    return true;
}

// Parameters

Animator::Parameter& Animator::parameter(std::string_view name) {
    // An unknown name is added as a flag that is off. The reference holds only until the next new
    // name, which may move the list.
    const auto known =
        std::find_if(parameters_.begin(), parameters_.end(), [&](const auto& p) { return p.name == name; });
    return known != parameters_.end() ? *known : parameters_.emplace_back(Parameter{std::string(name), false, false});
}

void Animator::setBool(std::string_view name, bool value) { parameter(name).value = value; }

// The trigger mark stays after use, so a later setBool of the same name is used up by a transition
// too.
void Animator::setTrigger(std::string_view name) { parameter(name) = {std::string(name), true, true}; }

template <class Visit>
static void eachWord(std::string_view text, Visit visit) {
    while (true) {
        // Skipping all leading spaces means that visit never gets an empty word, which lets its
        // callers read word[0].
        const size_t start = text.find_first_not_of(' ');
        if (start == text.npos) return;
        text.remove_prefix(start);
        const size_t end = std::min(text.find(' '), text.size());
        visit(text.substr(0, end));
        text.remove_prefix(end);
    }
}

bool Animator::isMet(const AnimatorTransition& transition) {
    // Without the first test, a transition from every state would restart its own target in each
    // frame.
    if (transition.to == current_.name || (!transition.from.empty() && transition.from != current_.name)) return false;
    // A looping state never ends, so such a transition doesn't leave it.
    if (transition.when.empty()) return ended_;
    bool met = true;
    eachWord(transition.when, [&](std::string_view word) {
        const bool wanted = word[0] != '!';
        // Every word must hold: "IsWalk !SecondType" is met when the first is on and the second
        // off.
        met &= parameter(word.substr(wanted ? 0 : 1)).value == wanted;
    });
    return met;
}

void Animator::followTransitions() {
    // The first one met in written order wins, and one at most is followed in a frame.
    for (const AnimatorTransition& transition : transitions) {
        if (!isMet(transition)) continue;
        eachWord(transition.when, [&](std::string_view word) {
            if (word[0] == '!') return;
            Parameter& used = parameter(word);
            // Triggers are used up, plain flags keep their value.
            used.value = used.value && !used.trigger;
        });
        return play(transition.to, 0);
    }
}

// Parts

void Animator::bindParts(Object& below) {
    for (const Ref<Object>& child : below.childList()) {
        // Several objects of one name each become a part and move alike. Objects added after
        // onCreate aren't bound.
        if (set_->moves(child.raw()->name())) bindPart(child.raw()->name(), *child.raw());
        if (!child.raw()->get<Animator>()) bindParts(*child.raw());  // else it moves its parts by itself
    }
}

void Animator::bindPart(const std::string& name, Object& object) {
    Part part;
    part.name = name;
    part.object = &object;
    part.fadeable = object.get<Fadeable>();
    part.position = object.localPosition();
    part.rotation = object.localRotation();
    part.scale = object.localScale();
    if (part.fadeable) part.alpha = part.fadeable->opacity();
    parts_.push_back(std::move(part));
}

void Animator::pose() {
    if (still_) return;
    const float progress = current_.length > 0 ? time_ / current_.length : 0;
    // With a blend of 0.12 s and 0.03 s left this is 0.75. Time left implies a clip, because begin
    // takes it from there.
    const float blended = blendLeft_ > 0 ? 1 - blendLeft_ / current_.clip->blend : 1;
    for (Part& part : parts_) {
        const uint8_t wanted = part.track ? part.track->channels : 0;
        // Channels moved by the pose before but not by this track are written once more, which
        // brings them back to the template.
        const uint8_t changed = wanted | part.moved;
        if (changed == 0 || !part.object) continue;
        part.shown = part.track ? part.track->at(progress) : PartPose();
        if (blended < 1) part.shown = PartPose::between(part.before, part.shown, blended);
        show(part, part.shown, changed);
        // During a fade the old channels stay marked, or they would stop halfway back.
        part.moved = blended < 1 ? changed : wanted;
    }
    still_ = ended_ && blended == 1;
}

void Animator::show(Part& part, const PartPose& pose, uint8_t channels) {
    Object& object = *part.object.raw();
    if (channels & PartPose::Move) {
        // Layout may have moved an interface object meanwhile.
        const vec3 place = object.placer() ? object.localPosition() - part.added : part.position;
        object.setLocalPosition(place + pose.move);
        // Kept so that the next pose can take this offset off again before adding its own.
        part.added = pose.move;
    }
    if (channels & PartPose::Turn) object.setLocalRotation(part.rotation * pose.turn);
    if (channels & PartPose::Scale) object.setLocalScale(part.scale * pose.scale);
    if (channels & PartPose::Alpha && part.fadeable) part.fadeable->setAlpha(part.alpha * pose.alpha);
}

}  // namespace engine
