/*
 * Builds a figure by hanging pooled parts on the points of a rig. Work goes in two steps: claiming
 * empties a point at once and notes what shall come, then placing loads the parts and hangs them
 * when they arrive. Every claim gives its point a new run number, so of several overlapping
 * requests only the latest is hung. A skin must be claimed before any slot, since the slots read
 * the skin's entry. Subclasses supply the addresses of equipment, the kind of headwear and the way
 * to play an animation.
 */
#include "characters/FigureBuilder.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/util/Constants.h"
#include "core/util/TransformExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Model.h"
#include "engine/render/ModelPicture.h"
#include "engine/templates/Templates.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

namespace {

/// On clothes: the colours that they give to the rig's own body, arms and legs.
struct Outfit : engine::Component {
    engine::Colour shirt, sleeves, trousers, shoes;

    FIELDS(Outfit, shirt, sleeves, trousers, shoes)
};
COMPONENT(Outfit);

/// On a rig that a sprite shows.
struct SurvivorPortrait : engine::Component, engine::PictureSubject {
    int32_t characterId = 0;

    // The figure is built without waiting, so it is complete when this call returns.
    void prepareForPicture() override { get<FigureBuilder>()->BuildStill(characterId); }

    FIELDS(SurvivorPortrait, characterId)
};
COMPONENT(SurvivorPortrait);

// Id 0 stands for no such part; the empty address leaves the point bare.
std::string OptionalPart(CharacterBodyPartType type, int id) { return id ? PrefabKeys::GetBodyPart(type, id) : ""; }

}  // namespace

void FigureBuilder::describe(engine::Fields<FigureBuilder>& f) {
    FIELD_LIST(FigureBuilder, clothHolder, hatHolder, rightHandHolder, leftHandHolder, glassHolder, eyesHolder,
               headHolder, bodyHolder, rightHandVisualHolder, leftHandVisualHolder, animator, _torso, _sleeves, _legs);
}

Task<> FigureBuilder::Initialize(int characterId, bool isUI) {
    TakeAllOff();
    return ChangeSkin(characterId, isUI);
}

Task<> FigureBuilder::ChangeSkin(int skinId, bool isUI) { return Place(ClaimSkin(skinId), isUI); }

void FigureBuilder::TakeAllOff() {
    // Lets subclasses notice after a wait that the figure has been rebuilt meanwhile.
    ++_build;
    _wornOnHead = 0;
    for (const Point& point : {leftHandHolder, rightHandHolder, hatHolder, glassHolder, clothHolder, eyesHolder,
                               bodyHolder, headHolder, leftHandVisualHolder, rightHandVisualHolder})
        Claim(point, "");
}

FigureBuilder::Request FigureBuilder::Claim(const Point& point, std::string address) {
    if (point->childCount() > 0) Get<PoolManager>().ReturnChildren(*point);
    // The number is what makes late parts harmless. If a hat is claimed as run 4 and another as
    // run 5 before the first has loaded, the first finds 5 on its point and returns to the pool.
    // Claiming with an empty address raises the number too, so taking something off also cancels
    // what is on its way.
    return {point, std::move(address), ++_runs[point.raw()]};
}

FigureBuilder::Requests FigureBuilder::ClaimSkin(int skinId) {
    using enum CharacterBodyPartType;
    const CharacterConfigItem& skin = Get<DataConfigManager>().GetData<CharacterConfig>()->GetItem(skinId);
    // Kept as a pointer and not a copy, so the config's entry has to stay where it is while the
    // figure is in use.
    characterConfigItem = &skin;
    const bool bareHeaded = skin.allowChangeHat && HeadwearOf(_wornOnHead) == Headwear::Glasses;
    return {Claim(bodyHolder, PrefabKeys::GetBodyPart(Body, skin.bodyId)),
            Claim(rightHandVisualHolder, PrefabKeys::GetBodyPart(RightHand, skin.bodyId)),
            Claim(leftHandVisualHolder, PrefabKeys::GetBodyPart(LeftHand, skin.bodyId)),
            Claim(glassHolder, OptionalPart(Glass, skin.glassId)),
            Claim(headHolder, PrefabKeys::GetBodyPart(Head, skin.headId)),
            Claim(eyesHolder, PrefabKeys::GetBodyPart(Eye, skin.eyeId)),
            Claim(clothHolder, OptionalPart(Cloth, skin.clothId)),
            Claim(hatHolder, OptionalPart(Hat, bareHeaded ? 0 : skin.hatId))};
}

// Positions other than the hat and the tools give no requests and change nothing.
FigureBuilder::Requests FigureBuilder::ClaimSlot(CostumePositionType position, int equipmentId) {
    using enum CostumePositionType;
    if (!characterConfigItem) throw std::logic_error("a figure is dressed before it has a skin");
    Requests requests;
    if (position == Hat)
        requests = ClaimHead(equipmentId);
    else if (position == RightTool || position == LeftTool)
        requests = {Claim(position == RightTool ? rightHandHolder : leftHandHolder,
                          equipmentId ? AddressOf(position, equipmentId) : "")};
    // Only points that are about to receive a part are restarted, and this happens before the part
    // has loaded.
    for (const Request& request : requests)
        if (!request.address.empty()) ShowAnim(*request.point);
    return requests;
}

/// What the piece doesn't replace is the skin's own again.
FigureBuilder::Requests FigureBuilder::ClaimHead(int equipmentId) {
    _wornOnHead = equipmentId;
    const CharacterConfigItem& skin = *characterConfigItem;
    const Headwear kind = HeadwearOf(equipmentId);
    const std::string piece = AddressOf(CostumePositionType::Hat, equipmentId);
    Requests requests;
    // Take a skin with glasses 3 and hat 7 that allows both changes. Worn glasses replace the 3
    // and leave hat 7, a plain hat replaces the 7 and leaves glasses 3, and a piece that is both
    // goes on the hat point while the glasses point stays empty. Where the skin forbids a change,
    // the point isn't claimed and keeps what it has.
    if (skin.allowChangeGlass) {
        const int own = kind == Headwear::HatAndGlasses ? 0 : skin.glassId;
        requests.push_back(
            Claim(glassHolder, kind == Headwear::Glasses ? piece : OptionalPart(CharacterBodyPartType::Glass, own)));
    }
    if (skin.allowChangeHat) {
        const bool isHat = equipmentId != 0 && kind != Headwear::Glasses;
        requests.push_back(Claim(hatHolder, isHat ? piece : OptionalPart(CharacterBodyPartType::Hat, skin.hatId)));
    }
    return requests;
}

// Requests without an address need no load, as Claim has already emptied their points.
Task<> FigureBuilder::Place(Requests requests, bool isUI) {
    std::vector<Task<>> parts;  // asked for together, they come in one frame
    for (Request& request : requests)
        if (!request.address.empty()) parts.push_back(PlacePart(std::move(request), isUI));
    return engine::whenAll(std::move(parts));
}

// The request is taken by value because it must live on through the wait, when the caller's list
// may be gone.
Task<> FigureBuilder::PlacePart(Request request, bool isUI) {
    const Ref<Object> part = co_await Get<PoolManager>().Rent(request.address, true, object().destroyToken());
    // A claim made during the wait has raised the number, and this part is then no longer wanted.
    if (_runs[request.point.raw()] == request.run)
        Hang(*part, request.point, isUI);
    else
        Get<PoolManager>().Return(part);
}

void FigureBuilder::Hang(Object& part, const Point& point, bool isUI) {
    part.setParent(point.get(), false);
    TransformExtensions::SetUpVisual(part, isUI);
    const Ref<Outfit> outfit = part.get<Outfit>();
    // Parts without an Outfit leave the rig's colours as they are.
    if (!outfit) return;
    // The trousers' colour goes to the torso as well as to the legs.
    _torso->recolour({outfit->shirt, outfit->trousers});
    for (const Ref<engine::Model>& sleeve : _sleeves) sleeve->recolour({outfit->sleeves});
    for (const Ref<engine::Model>& leg : _legs) leg->recolour({outfit->trousers, outfit->shoes});
}

// Creates the parts straight from their templates instead of renting them. No run number is
// compared, since nothing is awaited between claim and hanging.
void FigureBuilder::BuildStill(int characterId) {
    for (const Request& request : ClaimSkin(characterId))
        if (!request.address.empty())
            Hang(*engine::the<engine::Templates>().get(request.address)->create(), request.point, true);
}

void FigureBuilder::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    // The speed is set before the early return, so a call with the same animation can still change
    // its pace without restarting it.
    animator->speed = std::min(animationSpeed, float(Constants::MAX_ANIM_SPEED));
    if (!forceUpdate && animation == currentAnim) return;
    currentAnim = animation;
    Play(animation);
}

void FigureBuilder::ShowAnim(Object& go) {
    go.setActive(false);
    go.setActive(true);
}

}  // namespace Runtime
