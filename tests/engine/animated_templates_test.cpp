/*
 * Instantiates the templates that the catalogue lists under ".xml" and holds their animators
 * against the names they refer to and against a table of states and calls. The test hands each
 * Animator it finds to check(), which resolves states and clips through eventsOf() and clipOf()
 * and asks answers() whether an event has a listener. The test steps no frame itself: it is the
 * data that is examined, not its playback.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Animators.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

bool answers(const Object& object, const std::string& member) {
    return std::ranges::any_of(object.components(), [&](const Ref<Component>& component) {
        // of() may give no type here, and such a component simply doesn't answer.
        const ComponentType* type = ComponentTypes::of(*component);
        return type && type->record().findCall(member);
    });
}

bool carries(const Object& object, const std::string& type) {
    return std::ranges::any_of(object.components(), [&](const Ref<Component>& component) {
        return ComponentTypes::of(*component)->name == type;
    });
}

// Climbs from the object itself through its parents; a null parent ends the climb with false.
bool standsUnder(const Object* object, const std::string& type) {
    return object && (carries(*object, type) || standsUnder(object->parent(), type));
}

/// What the game waits for from a figure that relays its events to this component: a state, and its calls.
const struct {
    // An empty list of calls asks just for the state to exist.
    std::string component, state;
    std::vector<std::string> calls;
} Needs[] = {
    {"Guest", "Idle", {}},
    {"Guest", "Walk", {}},
    {"Guest", "WalkBringFood", {}},
    {"GuestAnimationEventHolder", "ThrowItem", {"Throw", "Finished"}},
    {"Guest", "Shoot", {"Shooting", "Finished"}},
    {"Guest", "character_body_shooting_one_shot", {"Shooting", "Finished"}},
};

struct AnimatedTemplates : EngineTest {
    static Ref<Clip> clipOf(const Animator& animator, const std::string& name) {
        return animator.clips.empty() ? nullptr : the<Animators>().clips(animator.clips)->find(name);
    }
    /// None when there is no such state.
    static const std::vector<ClipEvent>* eventsOf(const Animator& animator, const std::string& name) {
        // A state's own clip name goes before the state's name, and its own events replace those
        // of the clip. A state with neither events nor a clip still gives its empty list, so null
        // means that the name is unknown. The pointer leads into the animator or the clip, which
        // must outlive its use.
        const auto own = std::ranges::find(animator.states, name, &AnimatorState::name);
        const bool isOwn = own != animator.states.end();
        const Ref<Clip> clip = clipOf(animator, isOwn && !own->clip.empty() ? own->clip : name);
        if (isOwn && (!own->events.empty() || !clip)) return &own->events;
        return clip ? &clip->events : nullptr;
    }

    static void check(const Animator& animator) {
        for (const AnimatorState& state : animator.states) {
            EXPECT_TRUE(state.clip.empty() || clipOf(animator, state.clip)) << "no clip " << state.clip;
            // An event without a target is meant for the animator's own object.
            for (const ClipEvent& event : state.events)
                EXPECT_TRUE(answers(event.target ? *event.target : animator.object(), event.call))
                    << "nobody hears " << event.call;
        }
        for (const AnimatorTransition& transition : animator.transitions)
            EXPECT_TRUE(eventsOf(animator, transition.to)) << "no state " << transition.to;
        if (!carries(animator.object(), "GuestAnimationEventHolder")) return;
        if (animator.clips == "vehicle") return;  // cars never fight
        for (const auto& need : Needs) {
            // The climb begins at the animator's own object, which is known by now to carry
            // GuestAnimationEventHolder, so the ThrowItem row applies to it wherever it stands;
            // the other rows wait for a Guest at or above it.
            if (!standsUnder(&animator.object(), need.component)) continue;
            const std::vector<ClipEvent>* events = eventsOf(animator, need.state);
            // ASSERT_TRUE leaves check() alone, so the animators after this one are still looked
            // at.
            ASSERT_TRUE(events) << "no state " << need.state;
            for (const std::string& call : need.calls)
                EXPECT_EQ(std::ranges::count(*events, call, &ClipEvent::call), 1) << need.state << ": " << call;
        }
    }
};

// A clip event that nobody hears, or that never comes, leaves somebody waiting for good.
TEST_F(AnimatedTemplates, HaveTheStatesAndEventsThatTheGameWaitsFor) {
    for (const std::string& address : the<Catalogue>().addresses(".xml")) {
        SCOPED_TRACE(address);
        const Ref<Object> made = the<Templates>().get(address)->create();
        for (const Ref<Animator>& animator : made->findAllBelow<Animator>(true)) check(*animator);
        scene().destroy(*made);
    }
}

}  // namespace
