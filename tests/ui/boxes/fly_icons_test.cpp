/*
 * Follows the icons that fly from a place on the screen to a button or counter. Tests publish a
 * message, or show a control directly, and put targets on the icon layer that record what reaches
 * them. Time is then run in steps: pictures and counts are taken during the flight, arrivals are
 * checked after it. Each flight has to end cleanly, with the icon gone and a hidden target visible
 * again, also when a window opens over it, the camera changes or the icon fails.
 */
#include "BoxTest.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/EventMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/operations/DataUtils.h"
#include "engine/camera/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/money/CurrencyParticle.h"
#include "ui/rewards/FlyIconData.h"
#include "ui/rewards/FlyIconManager.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {
namespace {

// A target that only records: how often an icon arrived, what it carried and whether the button is
// shown at the moment.
struct CountingTarget : engine::Component, IBaseFlyIconTriggered {
    FlyIconType type{};
    int32_t kind = 0;
    int arrivals = 0;
    bool isShown = true;
    engine::Ref<FlyIconTriggeredData> cargo;

    bool Receives(FlyIconType asked) const override { return asked == type; }
    // Tells apart targets that share a type, as with the two for LootingSkin below.
    int32_t Kind() const override { return kind; }
    engine::vec3 Position() const override { return object().position(); }
    void ToggleContainer(bool enable) override { isShown = enable; }
    void Triggered(engine::Ref<FlyIconTriggeredData> data) override {
        ++arrivals;
        cargo = data;
    }
    FIELDS(CountingTarget, type, kind)
};
// Registration lets a template create the component from its tag, which target() relies on.
COMPONENT(CountingTarget);

struct FlyIconsTest : BoxTest {
    static engine::Object& layer() { return Get<FlyIconManager>().object(); }
    // The container is expected to exist below the layer; its count tells how many icons are in
    // flight.
    static engine::ControlContainer& icons() { return *layer().findBelow<engine::ControlContainer>(); }
    /// Places in rows of four.
    engine::vec3 nextPlace() {
        const int n = places++;
        // Columns lie at -375, -125, 125 and 375, and each row is 280 lower. Place 5, for example,
        // is column 1 of row 1: x -125, y 420.
        return layer().toWorld(engine::vec3(n % 4 * 250 - 375, 700 - n / 4 * 280, 0));
    }
    engine::Ref<engine::Object> put(const std::string& components) {
        // The counter gives each call its own address, so an earlier template isn't redefined.
        const std::string address = "target-" + std::to_string(targets++);
        engine::the<engine::Templates>().define(address, "<template><Rect/>" + components + "</template>");
        const engine::Ref<engine::Object> object = engine::the<engine::Templates>().get(address)->create();
        object->setParent(&layer(), false);
        return object;
    }
    // Type and kind are set after creation, so call this before publishing the message that looks
    // for the target.
    engine::Ref<CountingTarget> target(FlyIconType type, int kind = 0) {
        const auto target = put("<CountingTarget/>")->get<CountingTarget>();
        target->type = type;
        target->kind = kind;
        return target;
    }
    // For controls shown without a message. The data needs its start, in the container's
    // coordinates, and its clean-up action before it is shown, since the control removes itself
    // through that action.
    template <class Data>
    void showOwn(const std::string& id, engine::Ref<Data> data) {
        data->spawnPosition = icons().object().toLocal(nextPlace());
        data->cleanAction = [](int32_t control) { engine::run(icons().hide(control, true)); };
        engine::run(icons().show({id}, {data}));
    }
    int places = 0, targets = 0;
};

TEST_F(FlyIconsTest, AnAmountEarnedAtTheEdgeStaysOnTheScreen) {
    for (const float x : {-520, 520})
        WorldMessenger::Publish(
            UIScope{}, DisplayResourceParticleMessage{false, 1250, MoneyType::Gem, layer().toWorld({x, 0, 0})});
    runUntil([] { return bool(find("ui-control-fly-resource/valueText")); }, 2);
    run(0.5f);
    savePicture("fly-edges");
    // Checks everything on the canvas and not just the two amounts.
    const auto misfits = FitCheck::misfitsOn(engine::Rect::of(layer())->canvas()->root().object());
    // The text after the check is evaluated only on failure, so front() isn't called on an empty
    // list.
    EXPECT_TRUE(misfits.empty()) << misfits.front().path;
}

TEST_F(FlyIconsTest, WonBoxesFlyToTheChestButton) {
    unlock(UnlockFeatureType::Equipments);
    // Gems and boxes take different ways: the gems show their amount in flight, the boxes head for
    // the chest button.
    DataUtils::DisplayRewards({{MoneyType::Gem, 25}, {PET_BOX, int64_t(2)}}, {});
    settle();
    tap("ui-modal-received-items/_closeButton");
    run(0.55f);
    savePicture("fly-rewards");
    EXPECT_EQ(text("ui-control-fly-resource"), "25");
    const auto button = find("_homeGachaItemControl/_clickButton");
    // The button swells when the boxes reach it, which serves as the sign of arrival.
    runUntil([&] { return button->localScale().x > 1.1f; }, 2);
    run(0.6f);
    EXPECT_EQ(icons().count(), 0u);
}

TEST_F(FlyIconsTest, EveryKindArrivesOnceAndGoes) {
    using enum FlyIconType;
    beginEventSeason();
    find("modes")->setActive(false);  // the packs would fly to the shop's button
    std::vector<engine::Ref<CountingTarget>> reached;
    for (const FlyIconType type : {PiggyBankGem, LevelUpTacticalChest, LevelUpCharacter, ArenaPack, PetPack, Bomb}) {
        reached.push_back(target(type));
        // The bomb starts from a point in the world and uses up no place in the rows. The final
        // true hides the target during the flight.
        WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{type == Bomb ? engine::vec3(0, 0, -6) : nextPlace(),
                                                               type, false, 0.5f, 0.4f, true});
    }
    // Two targets of one type: the skin of item 3011 belongs to kind 3, so the gun target must
    // receive nothing.
    const auto gun = target(LootingSkin, 1);
    reached.push_back(target(LootingSkin, 3));
    WorldMessenger::Publish(UIScope{},
                            SkinFlyToIconMessage{nextPlace(), table<LootingEquipmentConfig>().GetData(3011)});
    put("<EventOfferManagerFlyIconTarget/><EventOfferRenovateFlyIconTarget/>");
    WorldMessenger::Publish(UIScope{}, EventOfferManagerStartFlyIconMessage{nextPlace(), false, 1});
    WorldMessenger::Publish(UIScope{}, EventOfferRenovateStartFlyIconMessage{nextPlace(), false, 1});
    WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{.FlyIconType = EventOfferManager});  // not its request

    const LootingZombieConfigItem& zombie = table<LootingZombieConfig>().GetData(1);
    const auto skill = engine::make<ZombieSkillFlyIconControlData>(zombie, true);
    reached.push_back(target(ZombieSkill));
    // This icon is given its target directly and doesn't search for one by type.
    skill->target = reached.back();
    showOwn(ControlIds::GetFlyIcon(ZombieSkill), skill);
    showOwn(ControlIds::FLY_ZOMBIE_SKILL_ONE_SHOT, engine::make<ZombieSkillOneShotFlyIconData>(zombie));

    player().PlayerData->MiniGame()->SlotMachineVisualId = 2;
    // The map has to exist before an entry can be written; the message below refers to key 3.
    player().PlayerData->MiniGame()->SlotMachineSets = engine::Map<int32_t, int32_t>::make();
    player().PlayerData->MiniGame()->SlotMachineSets[3] = 2;
    WorldMessenger::Publish(SlotMachineScope{}, DisplaySlotMachineLevelUpMessage{3});
    run(0.35f);
    savePicture("fly-icons");
    // Six from the loop, one skin, two for the event offer, two zombie skills and one from the
    // slot machine make 12. The generic request for the manager adds none.
    EXPECT_EQ(icons().count(), 12u);
    EXPECT_FALSE(reached.front()->isShown);
    EXPECT_EQ(text("ui-control-fly-icon-level_up_character"), "1");

    run(1.6f);
    EXPECT_EQ(icons().count(), 0u);
    // Exactly one arrival each, and the target that was hidden in flight is visible again.
    for (const auto& target : reached) EXPECT_TRUE(target->arrivals == 1 && target->isShown) << int(target->type);
    EXPECT_EQ(gun->arrivals, 0);
    // Addresses are compared: the target receives the very row of the table and not an equal copy.
    EXPECT_EQ(&reached.back()->cargo.as<ZombieSkillFlyIconTriggerData>()->zombieConfigItem, &zombie);
}

/// The layers of the screen stand before the main camera, wherever that is.
TEST_F(FlyIconsTest, AnotherCameraDoesNotLeadIconsAstray) {
    const auto button = target(FlyIconType::PiggyBankGem);
    // The start is stored in layer coordinates, which stay comparable when the layer moves with
    // the camera.
    const engine::vec3 place = nextPlace(), start = layer().toLocal(place);
    const auto seen = [] { return layer().toLocal(find("ui-control-fly-icon-piggy_bank_gem")->position()); };
    engine::the<engine::Templates>().define(
        "other-camera", R"(<template position="500 0 0"><Camera isMain="true" orthographicSize="3"/></template>)");
    // Holds on to the first camera, because mainCamera() may return the other one after the
    // switch.
    const engine::Ref<engine::Object> home(&engine::mainCamera()->object());
    WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{place, FlyIconType::PiggyBankGem, false, 0.3f, 1});
    // Far enough for the icon to be on its way, so the camera changes in the middle of the flight.
    run(0.7f);
    home->setActive(false);
    const engine::Ref<engine::Object> other = engine::the<engine::Templates>().get("other-camera")->create();
    engine::vec3 last = start;
    runUntil([&] {
        // The icon may be gone in the frame of its arrival, so its last visible place is
        // remembered.
        if (find("ui-control-fly-icon-piggy_bank_gem")) last = seen();
        return button->arrivals > 0;
    });
    EXPECT_LT(glm::distance(last, layer().toLocal(button->Position())), 120);
    // The other camera goes before the first one returns, so there are never two active main
    // cameras.
    engine::scene().destroy(*other);
    home->setActive(true);
}

TEST_F(FlyIconsTest, TheCardOfAnEventStageWaitsForItsSignal) {
    // The target looks for its parts by name; the particle is hidden until the card arrives.
    put(R"(<EventOfferNextStageFlyIconTarget/><rect name="_posTransform"/><rect name="_particle"/>)");
    int arrivals = 0;
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<EventOfferNextStageFlyIconReachedTargetMessage>(EventOfferScope{},
                                                                                       [&] { ++arrivals; });
    WorldMessenger::Publish(UIScope{}, EventOfferNextStageStartFlyIconMessage{layer().position(), "Stage 2", 41});
    // Long enough for the card to reach its waiting place, where it must stay without reporting an
    // arrival.
    run(2);
    savePicture("fly-next-stage");
    EXPECT_FALSE(find("_particle"));
    // The signal is sent twice, but the card may fly and report only once.
    for (int i = 0; i < 2; ++i) WorldMessenger::Publish(EventOfferScope{}, EventOfferTriggerFlyIconMessage{});
    run(1.8f);
    EXPECT_EQ(arrivals, 1);
    EXPECT_TRUE(find("_particle"));
    EXPECT_EQ(icons().count(), 0u);
}

TEST_F(FlyIconsTest, NothingLiesOrFliesAcrossAWindowThatOpens) {
    const auto button = target(FlyIconType::PiggyBankGem);
    // Starting from 0 makes the counter's final text equal to the amount given.
    setOwned(MoneyType::Gold, 0);
    run(0.1f);
    // A flight of two seconds is still under way when the window opens 0.4 seconds later.
    WorldMessenger::Publish(UIScope{},
                            StartFlyIconMessage{nextPlace(), FlyIconType::PiggyBankGem, false, 0.5f, 2, true});
    WorldMessenger::Publish(UIScope{}, ShowProfitChangeMessage{150, 50});
    DataUtils::DisplayRewards(give(MoneyType::Gold, 25), nextPlace());
    run(0.4f);
    const std::vector<std::string> seen{"ui-control-fly-icon-piggy_bank_gem", "ui-control-fly-resource",
                                        ControlIds::TOAST_PROFIT_CHANGE};
    for (const std::string& name : seen) EXPECT_TRUE(find(name)) << name;
    // The coins are looked for in the whole scene by component, as they aren't found by a
    // control's name.
    const auto areCoinsFlying = [] { return bool(engine::scene().find<CurrencyParticle>()); };
    EXPECT_TRUE(areCoinsFlying());

    open(ModalIds::SETTINGS);
    for (const std::string& name : seen) EXPECT_FALSE(find(name)) << name;
    EXPECT_FALSE(areCoinsFlying());
    closeWindows();
    // The counter has to end on the full amount even though its coins were cut off on the way.
    EXPECT_EQ(text("gold/_valueText"), "25");
    // The interrupted icon still delivers, exactly once, and its hidden target comes back.
    EXPECT_TRUE(button->arrivals == 1 && button->isShown);
}

TEST_F(FlyIconsTest, AnIconThatFailsGivesItsButtonBack) {
    // An empty template takes the place of the real icon, so showing it fails for want of its
    // parts.
    engine::the<engine::Templates>().define("ui-control-fly-icon-pet_pack", "<template><Rect/></template>");
    expectTrouble("ui-control-fly-icon-pet_pack");
    const auto button = target(FlyIconType::PetPack);
    WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{.FlyIconType = FlyIconType::PetPack, .HideTarget = true});
    run(0.3f);
    // The target was hidden on request before the failure, and no arrival will ever show it again,
    // so the error path has to.
    EXPECT_TRUE(button->isShown);
}

}  // namespace
}  // namespace Runtime
