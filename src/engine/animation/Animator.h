#pragma once
#include <string>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/scene/Fadeable.h"

namespace engine {

/// A state of an animator beside those of its clip file.
struct AnimatorState {
    std::string name;
    std::string clip;   ///< the movement; the one named like the state unless set, or none at all
    float length = 0;   ///< seconds; the clip is stretched to it. 0: the clip's own
    bool loop = false;  ///< also when the clip itself doesn't
    float speed = 1;
    std::vector<ClipEvent> events;  ///< replace the clip's own

    FIELDS(AnimatorState, name, clip, length, loop, speed, events)
};

/// Leads from one state to another by itself:
///     <Animator>
///         <transitions from="Idle" to="Walk" when="IsWalk"/>
///         <transitions from="Walk" to="Idle" when="!IsWalk"/>
///     </Animator>
struct AnimatorTransition {
    std::string from;  ///< empty: from every state
    std::string to;
    std::string when;  ///< flags and triggers, such as "IsWalk !SecondType"; empty: when the state has ended

    FIELDS(AnimatorTransition, from, to, when)
};

/// Plays named states: moves the parts below its object and calls members at authored moments. A figure needs no more
/// than <Animator/>: the states of "figure.clips" are all there.
class Animator : public Component {
public:
    std::string clips = "figure";       ///< the clip file whose clips are its states
    std::string defaultState = "Idle";  ///< begins whenever the object is enabled
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;
    float speed = 1;

    void play(std::string_view state);                             ///< one that already plays goes on
    void play(std::string_view state, int layer, float time = 0);  ///< jumps there, also when it already plays
    void update(float seconds);                                    ///< goes on by hand; 0 changes nothing
    void setBool(std::string_view name, bool value);
    void setTrigger(std::string_view name);  ///< holds until a transition has used it
    const std::string& state() const { return current_.name; }

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

    FIELDS(Animator, clips, defaultState, states, transitions, speed)

private:
    friend class Animators;

    struct Playing {
        std::string name;
        Ref<Clip> clip;  // none when nothing moves
        float length = 0;
        float speed = 1;
        bool loop = false;
        const std::vector<ClipEvent>* events = nullptr;
        float eventScale = 1;  // a stretched clip takes its events along
    };
    /// A part that the clips can move, and how the template placed it.
    struct Part {
        std::string name;
        Ref<Object> object;
        Ref<Fadeable> fadeable;
        vec3 position{0};
        quat rotation = NoRotation;
        vec3 scale{1};
        float alpha = 1;
        const Clip::Track* track = nullptr;
        uint8_t moved = 0;  // channels that differ from the template
        PartPose shown, before;
        vec3 added{0};  // to the position
    };
    struct Parameter {
        std::string name;
        bool value = false;
        bool trigger = false;
    };

    bool find(std::string_view name, Playing& found) const;
    void begin(Playing state, float time);
    void advance(float delta);
    void step(float seconds);
    bool fireUpTo(float time);
    void followTransitions();
    bool isMet(const AnimatorTransition& transition);
    Parameter& parameter(std::string_view name);
    void bindParts(Object& below);
    void bindPart(const std::string& name, Object& object);
    void pose();
    static void show(Part& part, const PartPose& pose, uint8_t channels);

    Playing current_;
    float time_ = 0;
    size_t nextEvent_ = 0;
    uint32_t plays_ = 0;
    uint64_t frame_ = 0;  // in which the state began: its time counts from the next one on
    bool ended_ = false;
    bool still_ = false;  // has ended and shows its last pose
    float blendLeft_ = 0;
    Ref<ClipSet> set_;
    std::vector<Parameter> parameters_;
    std::vector<Part> parts_;
    int place_ = -1;  // in the list of running animators
};

}  // namespace engine
