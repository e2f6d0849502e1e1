/*
 * Holds small components for trying out movement, asset loading, physics queries, events and
 * pooled objects in a test scene. They don't depend on one another: each is registered by name,
 * gets its references through its listed fields and acts from its own onStart, onUpdate or a call.
 * Work that has to wait for an asset runs as a task bound to the component's destroy token. The
 * last ones have no fields and no code at all.
 */
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/FrameLoop.h"
#include "engine/input/Input.h"
#include "engine/paths/CurvePath.h"
#include "engine/physics/BoxCollider.h"
#include "engine/templates/Templates.h"

// Components for trying things out in a scene of one's own, such as "test-scripts". The game uses none.
namespace Runtime {
namespace {

using engine::Object;
using engine::Ref;

/// Walks by the arrow keys.
struct SimpleControl : engine::Component {
    float speed = 0;        ///< units a second
    float rotateSpeed = 0;  ///< degrees a frame

    void onUpdate() override {
        const engine::vec2 axes = engine::input().axes();
        // Without input the object keeps its place and its facing. A zero vector would also give
        // lookAlong no direction.
        if (axes == engine::vec2(0)) return;
        const engine::vec3 direction(axes.x, 0, axes.y);
        // Scaled by the frame time, so the pace doesn't depend on the frame rate: speed 3 and a
        // frame of 0.02 seconds move it by 0.06.
        object().setPosition(object().position() + direction * speed * engine::frameTime().delta);

        const engine::quat from = object().rotation(), to = engine::lookAlong(direction);
        // The dot product is the cosine of half the angle between the two. The sign is dropped
        // because a quaternion and its negative are the same rotation.
        const float likeness = std::abs(glm::dot(from, to));
        // Close to 1 the angle nears zero, and the division below would fail. Rounding could even
        // lift the value above 1, where acos has no result.
        if (likeness > 0.999999f) return object().setRotation(to);
        const float angle = glm::degrees(2 * std::acos(likeness));
        // A likeness of 0.7071 means 90 degrees; with rotateSpeed 9 the turn covers a tenth of the
        // way in this frame. The limit of 1 stops it from turning past the target.
        object().setRotation(glm::slerp(from, to, std::min(1.f, rotateSpeed / angle)));
    }

    FIELDS(SimpleControl, speed, rotateSpeed)
};
COMPONENT(SimpleControl);

/// Places a picture, and tells on the key A whether a collider is near.
struct TestOverlapse : engine::Component {
    Ref<Object> _children;

    void onStart() override { run(PlacePicture()); }

    engine::Task<> PlacePicture() {
        const auto picture = co_await engine::loadAsset<engine::Template>("test_image", destroyToken());
        const Ref<Object> instance = picture->create();
        engine::scene().add(*instance, _children.get());
        // Set after the object has its parent, so that scale, position and rotation are relative
        // to _children.
        instance->setLocalScale(1);
        instance->setLocalPosition(engine::vec3(0));
        instance->setLocalRotation(engine::NoRotation);
    }

    void onUpdate() override {
        if (engine::input().wentDown(engine::Key::A))
            engine::log::warning(engine::overlapsSphere(object().position(), 0.2f) ? "Updated" : "Overlapsed");
    }

    FIELDS(TestOverlapse, _children)
};
COMPONENT(TestOverlapse);

struct EventOfferTest : engine::Component {
    engine::Event<> testEvent;

    void TestAction() { testEvent(); }

    FIELDS(EventOfferTest, testEvent)
    CALLS(EventOfferTest, TestAction)
};
COMPONENT(EventOfferTest);

/// Spawns the first stage at every click.
struct TestScript : engine::Component {
    Ref<Object> _container;
    Ref<engine::Button> _clickButton;

    void onStart() override {
        // Every click starts a task of its own, so quick clicks can have several stages on their
        // way at once.
        _clickButton->onClick.add([this] { run(Spawn()); });
    }

    engine::Task<> Spawn() {
        const Ref<Object> stage = co_await Get<PoolManager>().Rent("stage_1_1", true, destroyToken());
        stage->setParent(_container.get());
        // The parent is set first, which puts the stage at the origin of the container and not of
        // the scene.
        stage->setLocalPosition(engine::vec3(0));
    }

    FIELDS(TestScript, _container, _clickButton)
};
COMPONENT(TestScript);

struct UIState : engine::Component {
    Ref<engine::ScrollView> logScroller;
    FIELDS(UIState, logScroller)
};
COMPONENT(UIState);

// Names that a scene may carry, without any behaviour.
#define PLACEHOLDER(Name)             \
    struct Name : engine::Component { \
        FIELDS(Name)                  \
    };                                \
    COMPONENT(Name)

// The argument names the struct and its registration alike, so renaming an entry also changes the
// name that a scene must use for it.
PLACEHOLDER(InputSystemWarning);
PLACEHOLDER(EventOfferIAPPackageSegmentTimer);
PLACEHOLDER(EventOffersGachaDetailItemControl);
PLACEHOLDER(NewWorldModal);
PLACEHOLDER(ToggleContentByIAPPackage);
PLACEHOLDER(PetFeedParticle);
PLACEHOLDER(VaultNewModal);
PLACEHOLDER(CharacterEquipmentHolderEditor);
PLACEHOLDER(LootingDataConverter);
PLACEHOLDER(BalanceTycoonManager);

#undef PLACEHOLDER

}  // namespace
}  // namespace Runtime
