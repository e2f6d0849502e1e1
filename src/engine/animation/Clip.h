#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"

namespace engine {

/// A call at a moment of a clip, to the members of that name on the components of the animator's own object.
struct ClipEvent {
    float at = 0;        ///< seconds
    std::string call;    ///< the member's name
    std::string value;   ///< its argument, a number or a text
    Ref<Object> thing;   ///< or an object as the argument
    Ref<Object> target;  ///< calls the members of this object instead

    static void describe(Fields<ClipEvent>& f);
    void fire(Object& own) const;
};

/// How a part differs from its place in the template.
struct PartPose {
    vec3 move{0};
    quat turn = NoRotation;
    vec3 scale{1};
    float alpha = 1;

    enum Channel : uint8_t { Move = 1, Turn = 2, Scale = 4, Alpha = 8 };
    static PartPose between(const PartPose& a, const PartPose& b, float progress);
};

/// A movement that any figure with parts of the right names can make. Worked out in advance in small steps: moving
/// sixty figures then costs next to nothing.
struct Clip : Shared {
    struct Track {
        std::string part;
        uint8_t channels = 0;
        std::vector<PartPose> poses;  // evenly spread over the length, both ends included
        PartPose at(float progress) const;
    };

    float length = 1;
    bool loop = false;
    float blend = 0;  ///< seconds in which figures slip into it from what they did before
    std::vector<Track> tracks;
    std::vector<ClipEvent> events;  ///< by time
};

/// A file of clips, "assets/**/*.clips":
///
///     <clips blend="0.12">
///       <clip name="Walk" length="0.8" loop="true">
///         <swing part="legLeft" by="35 0 0"/>                     degrees there and back, `times` a clip, from `phase`
///         on <bob part="figure" by="0 0.06 0" times="2"/>             out and back <squash part="body" by="0.05"
///         times="2"/>                flatter and wider, and back <lean part="body" by="6 0 0"/> <shift part="body"
///         by="0 -0.1 0"/>  all the time <spin part="star" by="0 360 0"/>                         evenly <keys
///         part="armRight" turn="0: 0; 0.3: -150 0 0 OutBack; 0.5: 0"/>   also move, scale and fade <event at="0.5"
///         call="Throw"/>
///       </clip>
///     </clips>
///
/// Several movements of one part add up. Parts are found by name anywhere below the animator, "." is its own object;
/// those a figure lacks are left out.
class ClipSet : public Shared {
public:
    ClipSet(const std::string& file, const std::string& text);
    Ref<Clip> find(std::string_view name) const;
    const std::map<std::string, Ref<Clip>, std::less<>>& all() const { return clips_; }
    bool moves(std::string_view part) const { return parts_.contains(part); }  ///< any of its clips

private:
    std::map<std::string, Ref<Clip>, std::less<>> clips_;
    std::set<std::string, std::less<>> parts_;
};

}  // namespace engine
