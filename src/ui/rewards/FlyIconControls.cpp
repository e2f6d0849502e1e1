/*
 * Takes icons that fly over the screen through their lives: they are dressed from their data, put
 * at their start, set moving and handed back to their owner through `cleanAction`. The base class
 * fixes that course, and derived controls fill in `Dress`, `SetOff` and `Land`. Those with a
 * target rest, fly to it and notify it through `Arrive`; the others start no flight in code and
 * end when `FinishedFly` is called or a window opens. `BaseInitialize` has to run before
 * `DidEnter`, which reads the data it stores.
 */
#include "app/ui/Window.h"
#include "characters/preview/FigurePreviews.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/EventOfferMessages.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/tween/ObjectTweens.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "ui/common/ItemFace.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/rewards/FlyIconData.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {

/// Any icon: it is dressed, put at its start and sets off. Its owner hides it when it asks for that.
class FlyIconControl : public DataControl<FlyIconControlData> {
public:
    // The position is set before `SetOff`, because overrides start from it: a flight tweens away
    // from it and `ResourceFlyIconControl` corrects it.
    void DidEnter(Args) override {
        object().setLocalPosition(_data->spawnPosition);
        SetOff();
    }
    /// The end of every flight, at the latest when a window opens. Icons without a target have their template's
    /// animation call it.
    void FinishedFly() {
        // The owner learns by the instance id which icon to hide. Calling this directly skips
        // `Arrive`, so an icon with a target has to end through `Land`.
        if (_data && _data->cleanAction) _data->cleanAction(instanceId());
    }

    FIELDS_AND_BASE(FlyIconControl, BaseControl)
    CALLS(FlyIconControl, FinishedFly)

protected:
    virtual Task<> Dress() { return {}; }
    virtual void SetOff() {}
    virtual void Land() { FinishedFly(); }

    // `T` must be the type the icon was really given, or a base of it; otherwise the cast throws
    // `std::bad_cast`. The result refers to the shared data itself, which lets `Land` empty the
    // target in it.
    template <class T>
    T& Data() const {
        return dynamic_cast<T&>(*_data);
    }
    // Both parameters are taken by value: the coroutine outlives the call, and a reference to a
    // temporary address would dangle once it waits.
    Task<> LoadInto(Ref<Image> image, std::string address) {
        image->setSprite(co_await Get<AssetLoader>().LoadSprite(address, Life()));
    }

private:
    // Final, so that no derived control can skip the scale reset or the listener; they add their
    // part in `Dress`. The data is stored first because `Dress` and `Land` both read it.
    Task<> BaseInitialize(Ref<FlyIconControlData> data) final {
        _data = std::move(data);
        object().setLocalScale(1);  // the last flight left it small
        Listen<WillEnterModalMessage>(UIScope{}, [this] { Land(); });
        return Dress();
    }

    Ref<FlyIconControlData> _data;
};

// ---- With a target

/// A picture that rests for a moment and then flies to its target.
struct SimpleFlyIconControl : FlyIconControl {
    void SetOff() override { run(FlyToTarget()); }

    Task<> FlyToTarget() {
        constexpr float SECONDS = 1;
        co_await StopOnClose();
        // A reference, not a copy: if `Land` empties the target during the rest, the check after
        // the delay sees that and no flight begins.
        const auto& flight = Data<SimpleFlyIconControlData>();
        co_await engine::delay(flight.stayTime, Life());
        if (flight.target) {
            // Not awaited, so the icon shrinks while it moves, and both tweens take the same
            // second.
            engine::tweenScale(&object(), flight.scaleTarget, SECONDS).token(Life());
            // The target's position is read once, as the flight starts, and turned into the
            // parent's space because the tween works on local positions. A target that moves later
            // is not followed.
            co_await engine::tweenLocalPosition(&object(), object().parent()->toLocal(flight.target->Position()),
                                                SECONDS)
                .easing(engine::Easing::InBack)
                .token(Life());
        }
        Land();
    }
    void Land() override {
        // Taking the target out before notifying it means it is notified once at most. If a window
        // opens in mid-flight, the target is served at once, and a later `Land` finds null.
        if (const auto target = std::exchange(Data<SimpleFlyIconControlData>().target, nullptr)) Arrive(*target);
        FinishedFly();
    }

    virtual void Arrive(IBaseFlyIconTriggered& target) {
        target.Triggered(Cargo());
        target.ToggleContainer(true);
    }
    virtual Ref<FlyIconTriggeredData> Cargo() const { return nullptr; }

    FIELDS_AND_BASE(SimpleFlyIconControl, FlyIconControl)
};

/// Carries the number that its type is about.
struct NumberFlyIconControl : SimpleFlyIconControl {
    FlyIconType _flyIconType{};
    Ref<Text> _valueText;

    Task<> Dress() override {
        _valueText->setText(std::to_string(Number()));
        return {};
    }

    int64_t Number() const {
        const SaveLoadManager& player = Get<SaveLoadManager>();
        if (_flyIconType == FlyIconType::LevelUpCharacter) return player.PlayerLootingOperation->LootingPlayerLevel();
        if (_flyIconType == FlyIconType::LevelUpTacticalChest)
            return player.PlayerLootingOperation->LootingTacticalChestLevel();
        // Any type other than the two above ends up here and shows the bonus of the current
        // milestone.
        return player.PlayerShopOperation->GetCurrentMilestoneConfig().bonusEachUpgrade;
    }

    FIELDS_AND_BASE(NumberFlyIconControl, SimpleFlyIconControl, _flyIconType, _valueText)
};

/// The plain picture of a resource: a box, or the food on a renovation card.
struct PictureFlyIconControl : SimpleFlyIconControl {
    Ref<Image> resourceIcon;

    Task<> Dress() override {
        return LoadInto(resourceIcon, ResourceInfo::Icon(Data<ResourceFlightData>().resourceId));
    }

    FIELDS_AND_BASE(PictureFlyIconControl, SimpleFlyIconControl, resourceIcon)
};

struct EventOfferManagerFlyIconControl : SimpleFlyIconControl {
    Ref<ItemFace> _face;

    Task<> Dress() override {
        const ResourceId card = Data<ResourceFlightData>().resourceId;
        _face->Show(ResourceInfo::Icon(card), ResourceInfo::Rarity(card));
        return {};
    }

    FIELDS_AND_BASE(EventOfferManagerFlyIconControl, SimpleFlyIconControl, _face)
};

/// Stays where it is until it is told to fly.
struct EventOfferNextStageFlyIconControl : SimpleFlyIconControl {
    Ref<Text> _titleText;
    Ref<CharacterPreview> _preview;
    bool _isFlying = false;

    Task<> Dress() override {
        const auto& card = Data<EventOfferNextStageFlyIconData>();
        // The control may have flown before; were the flag still set, the message would start no
        // flight.
        _isFlying = false;
        Listen<EventOfferTriggerFlyIconMessage>(EventOfferScope{}, [this] {
            // A repeated message finds the flag set and starts no second flight. The stay time
            // still passes between the message and the movement.
            if (!std::exchange(_isFlying, true)) run(FlyToTarget());
        });
        _titleText->setText(card.nextStageText);
        return _preview->ShowCharacter(card.characterId, {}, Life());
    }
    // Empty in place of the inherited start, so entering begins no flight. A window that opens
    // still lands the icon and notifies its target.
    void SetOff() override {}

    FIELDS_AND_BASE(EventOfferNextStageFlyIconControl, SimpleFlyIconControl, _titleText, _preview)
};

struct LootingSkinFlyIconControl : SimpleFlyIconControl {
    Ref<LootingSkinControl> _skinControl;

    Task<> Dress() override {
        _skinControl->Show(Data<LootingSkinFlyIconControlData>().configItem, true);
        return {};
    }
    // Unlike the inherited version, this leaves the target's container untoggled.
    void Arrive(IBaseFlyIconTriggered& target) override { target.Triggered(nullptr); }

    FIELDS_AND_BASE(LootingSkinFlyIconControl, SimpleFlyIconControl, _skinControl)
};

struct ZombieSkillFlyIconControl : SimpleFlyIconControl {
    Ref<Image> _imageIcon;

    Task<> Dress() override {
        const auto& zombie = Data<ZombieSkillFlyIconControlData>().zombieConfigItem;
        return LoadInto(_imageIcon, UISpriteKeys::GetZombieSkillIcon(zombie.skillIconName));
    }
    // Tells the target which zombie's skill has arrived and whether it is the player's.
    Ref<FlyIconTriggeredData> Cargo() const override {
        const auto& skill = Data<ZombieSkillFlyIconControlData>();
        return make<ZombieSkillFlyIconTriggerData>(skill.zombieConfigItem, skill.isPlayer);
    }

    FIELDS_AND_BASE(ZombieSkillFlyIconControl, SimpleFlyIconControl, _imageIcon)
};

// ---- On a path of their own

/// An amount that floats up from where it was earned.
struct ResourceFlyIconControl : FlyIconControl {
    Ref<Text> valueText;
    Ref<Image> resourceIcon;
    LoadedIcon _icon;

    Task<> Dress() override {
        const auto& gain = Data<ResourceFlyIconData>();
        valueText->setText(NumberExtensions::GetFormatNumber(gain.number));
        _icon.Replace({resourceIcon}, UISpriteKeys::GetSpriteResourceSimple(gain.resourceId), Life());
        return {};
    }
    /// Whole on the screen, however near to its edge it was earned.
    void SetOff() override {
        constexpr float MARGIN = 24;
        const engine::Rect& screen = *engine::Rect::of(*object().parent());
        // Half the width of icon and text together, plus the margin. An icon 60 wide with a text
        // of 100 gives 80 + 24 = 104.
        const float half = (engine::Rect::of(resourceIcon->object())->width() +
                            valueText->preferredSize(engine::Axis::Horizontal, 0)) /
                               2 +
                           MARGIN;
        engine::vec3 place = object().localPosition();
        // On a parent reaching from -540 to 540, a half of 104 keeps x within -436 and 436, so 500
        // becomes 436. `std::clamp` needs a parent at least twice `half` wide. Height and depth
        // stay as they were.
        place.x = std::clamp(place.x, screen.low().x + half, screen.high().x - half);
        object().setLocalPosition(place);
    }

    FIELDS_AND_BASE(ResourceFlyIconControl, FlyIconControl, valueText, resourceIcon)
};

/// A dish of the slot machine with a star for each of its pieces.
struct SlotMachineLevelUpFlyIconControl : FlyIconControl {
    std::vector<Ref<Object>> _items, _stars;

    Task<> Dress() override {
        const int set = Data<SlotMachineLevelUpFlyIconData>().currentId;
        const int pieces = Get<SaveLoadManager>().PlayerSlotMachineEventOperation->NumberUnlockedOfSet(set);
        // Sets count from 1 and the list from 0: set 3 shows `_items[2]` and hides the rest.
        for (size_t i = 0; i < _items.size(); ++i) _items[i]->setActive(int(i) + 1 == set);
        // Two unlocked pieces light the first two stars. Stars are also switched off here, so none
        // remain from an earlier showing.
        for (size_t i = 0; i < _stars.size(); ++i) _stars[i]->setActive(int(i) < pieces);
        return {};
    }

    FIELDS_AND_BASE(SlotMachineLevelUpFlyIconControl, FlyIconControl, _items, _stars)
};

struct ZombieSkillOneShotFlyIconControl : FlyIconControl {
    Ref<Image> _icon;

    Task<> Dress() override {
        const auto& zombie = Data<ZombieSkillOneShotFlyIconData>().zombieConfigItem;
        return LoadInto(_icon, UISpriteKeys::GetZombieSkillIcon(zombie.skillIconName));
    }

    FIELDS_AND_BASE(ZombieSkillOneShotFlyIconControl, FlyIconControl, _icon)
};

COMPONENT(SimpleFlyIconControl);
COMPONENT(NumberFlyIconControl);
COMPONENT(PictureFlyIconControl);
COMPONENT(EventOfferManagerFlyIconControl);
COMPONENT(EventOfferNextStageFlyIconControl);
COMPONENT(LootingSkinFlyIconControl);
COMPONENT(ZombieSkillFlyIconControl);
COMPONENT(ResourceFlyIconControl);
COMPONENT(SlotMachineLevelUpFlyIconControl);
COMPONENT(ZombieSkillOneShotFlyIconControl);

}  // namespace Runtime
