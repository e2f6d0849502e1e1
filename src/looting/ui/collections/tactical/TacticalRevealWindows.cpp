#include "core/messages/WindowMessages.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/tactical/LootingTacticalEquipmentInUsedControl.h"
#include "looting/ui/collections/tactical/TacticalWindowData.h"

namespace Runtime {
namespace {

struct RevealedTactical : engine::Shared {
    explicit RevealedTactical(int32_t id, int32_t beforeLevel = 0, int32_t afterLevel = 0)
        : id(id), beforeLevel(beforeLevel), afterLevel(afterLevel) {}
    int32_t id, beforeLevel, afterLevel;  ///< no levels for one that was drawn
};

struct RevealedTacticalControl : DataControl<RevealedTactical> {
    Ref<ItemFace> _face;
    Ref<Object> _flashLight, _levels;
    Ref<Text> _beforeLevelText, _afterLevelText;

    Task<> BaseInitialize(Ref<RevealedTactical> item) override {
        ShowTactical(*_face, item->id, item->afterLevel);
        _levels->setActive(item->afterLevel > 0);
        _beforeLevelText->setText(std::to_string(item->beforeLevel));
        _afterLevelText->setText(std::to_string(item->afterLevel));
        run(StartFlashLight());
        co_return;
    }

    Task<> StartFlashLight() {
        _flashLight->setActive(false);
        co_await engine::delay(0.6f, Life());
        _flashLight->setActive(true);
    }

    FIELDS_AND_BASE(RevealedTacticalControl, DataControl, _face, _flashLight, _levels, _beforeLevelText,
                    _afterLevelText)
};
COMPONENT(RevealedTacticalControl);

/// Base of the windows that show items one by one. A first tap brings the rest at once, the next one closes.
template <class T>
struct TacticalRevealModal : BaseModal<T> {
    Ref<ControlContainer> _container;
    Ref<Button> _okeyButton, _closeButton;

    std::vector<Ref<RevealedTactical>> _items;
    const char* _controlId = "";
    bool _ignoredAnimation = false;

    void Prepare(const char* controlId) {
        _controlId = controlId;
        _items.clear();
        _ignoredAnimation = false;
        _okeyButton->object().setActive(false);
        _closeButton->object().setActive(false);
        CloseOnTap(_okeyButton, *this);
        UIExtensions::SetClickListener(_closeButton, [this] {
            if (std::exchange(_ignoredAnimation, true)) this->CloseOnceOpen();
        });
    }

    void DidPushEnter(Args args) override {
        BaseModal<T>::DidPushEnter(args);
        engine::run(UpdateCloseAsync());
        engine::run(Reveal());
    }

    Task<> UpdateCloseAsync() {
        co_await engine::delay(0.5f, this->Life());
        _closeButton->object().setActive(true);
    }

    Task<> Reveal() {
        co_await this->StopOnClose();
        for (size_t i = 0; i < _items.size(); ++i) {
            if (i > 0 && !_ignoredAnimation) {
                co_await engine::delay(0.2f, this->Life());
                PlaySfx(SoundIds::UNBOX_FAST, 0.6f);
            }
            co_await _container->show({_controlId, false}, {_items[i]});
        }
        _okeyButton->object().setActive(true);
        _ignoredAnimation = true;
    }

    FIELDS_AND_BASE(TacticalRevealModal, BaseModal<T>, _container, _okeyButton, _closeButton)
};

struct LootingTacticalChestRewardsModal : TacticalRevealModal<LootingTacticalChestRewardsModalData> {
    Task<> BaseInitialize(Ref<LootingTacticalChestRewardsModalData> data) override {
        Prepare(ControlIds::LOOTING_TACTICAL_EQUIPMENT_CHEST_REWARD);
        for (const int32_t id : data->rewardedTacticalEquipmentIds) _items.push_back(make<RevealedTactical>(id));
        WhenClosed([data] {
            if (data->onClose) data->onClose();
            WorldMessenger::Publish(UIScope{}, ClosedTacticalGachaResultMessage{});
        });
        WorldMessenger::Publish(UIScope{}, InitializedTacticalGachaResultMessage{});
        co_return;
    }

    FIELDS_AND_BASE(LootingTacticalChestRewardsModal, TacticalRevealModal)
};
COMPONENT(LootingTacticalChestRewardsModal);

/// Enhances all that can be, as it opens.
struct LootingTacticalEquipmentUpgradedModal : TacticalRevealModal<EmptyModalData> {
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Prepare(ControlIds::LOOTING_TACTICAL_EQUIPMENT_UPGRADED);
        for (const TacticalUpgradeData& item : Loot().UpgradeAllTacticalEquipments())
            _items.push_back(make<RevealedTactical>(item.equipmentId, item.previousLevel, item.currentLevel));
        Get<SaveLoadManager>().Save(false, false);
        co_return;
    }

    FIELDS_AND_BASE(LootingTacticalEquipmentUpgradedModal, TacticalRevealModal)
};
COMPONENT(LootingTacticalEquipmentUpgradedModal);

}  // namespace
}  // namespace Runtime
