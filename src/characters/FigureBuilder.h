#pragma once
#include <map>

#include "core/types/Actors.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Animator;
class Model;
}  // namespace engine

namespace Runtime {

struct CharacterConfigItem;

/// Puts a person together from pooled parts: a survivor's skin, and what is worn over it. Requests may overlap; for
/// each attachment point the last one wins.
class FigureBuilder : public engine::Component {
public:
    /// The skin from scratch, with nothing worn. `isUI`: it is seen in a window.
    virtual engine::Task<> Initialize(int characterId, bool isUI);
    virtual void DeInitialize() = 0;
    /// Tools stay; a worn hat or glasses come off.
    engine::Task<> ChangeSkin(int skinId, bool isUI);
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate);
    /// Restarts what it plays when it appears.
    static void ShowAnim(engine::Object& go);
    /// The skin at once and without the pool, for a figure that only sits for a picture.
    void BuildStill(int characterId);

    static void describe(engine::Fields<FigureBuilder>& f);

protected:
    using Point = engine::Ref<engine::Object>;
    /// A part that is on its way.
    struct Request {
        Point point;
        std::string address;  ///< empty: nothing
        uint32_t run;
    };
    using Requests = std::vector<Request>;
    enum class Headwear { Hat, Glasses, HatAndGlasses };

    virtual std::string AddressOf(CostumePositionType position, int equipmentId) const = 0;
    virtual Headwear HeadwearOf(int equipmentId) const = 0;
    virtual void Play(const std::string& animation) = 0;

    /// Empties the point and drops what was asked for before.
    Request Claim(const Point& point, std::string address);
    /// What a hat or a tool needs; nothing for any other slot.
    Requests ClaimSlot(CostumePositionType position, int equipmentId);
    engine::Task<> Place(Requests requests, bool isUI);
    void TakeAllOff();

    engine::Ref<engine::Animator> animator;
    uint32_t _build = 0;  ///< counts skins; whoever has waited goes on only while it is the same

private:
    Requests ClaimSkin(int skinId);
    Requests ClaimHead(int equipmentId);
    engine::Task<> PlacePart(Request request, bool isUI);
    void Hang(engine::Object& part, const Point& point, bool isUI);

    Point clothHolder, hatHolder, rightHandHolder, leftHandHolder, glassHolder, eyesHolder, headHolder, bodyHolder;
    Point rightHandVisualHolder, leftHandVisualHolder;
    engine::Ref<engine::Model> _torso;
    std::vector<engine::Ref<engine::Model>> _sleeves, _legs;
    std::string currentAnim;
    const CharacterConfigItem* characterConfigItem = nullptr;
    int _wornOnHead = 0;
    std::map<const engine::Object*, uint32_t> _runs;  // the latest request for each point
};

}  // namespace Runtime
