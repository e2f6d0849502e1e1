/*
 * Shows one vault in a window of its own, where its next level can be bought, and the vault as a
 * picture that opens this window. The window loads the configuration, makes a VaultItem and shares
 * it with the picture inside it, so both read the same state. A purchase goes through
 * VaultItem::Buy; the window then redraws itself, while the picture follows
 * UpdatedVaultItemMessage and changes of the gems.
 */
#include "ui/upgrades/VaultItemModal.h"

#include "app/ui/BaseControl.h"
#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/types/Tutorials.h"
#include "engine/text/Format.h"
#include "engine/tween/TweenAnimation.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Words.h"
#include "ui/common/money/PriceButton.h"
#include "ui/upgrades/VaultItem.h"

namespace Runtime {

using engine::Args;
using engine::Button;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;

namespace {

struct VaultItemControlData : engine::Shared {
    VaultItemControlData(bool upgradeView, Ref<VaultItem> item) : UpgradeView(upgradeView), item(std::move(item)) {}
    // True for the picture inside the window. It decides which event plays the level-up animation,
    // see OnVaultUpdated.
    bool UpgradeView;
    Ref<VaultItem> item;
};

void Define(TutorialKey key, const engine::Component& control) {
    Get<TutorialManager>().DefineButton(std::string(engine::enumName(key)), control.get<engine::Rect>());
}

/// A vault as a picture that can be pressed.
struct VaultItemControl : DataControl<VaultItemControlData> {
    std::vector<Ref<engine::Image>> _iconImages;
    Ref<Button> _clickButton;
    Ref<Text> _levelText, _pricetUnlockText;
    Ref<engine::TweenAnimation> _levelUpAnimation;
    Ref<Object> _maxGo, _notiUpgrade;
    Ref<AbstractCommonButton> _vaultUnlockButton;
    std::vector<Ref<Object>> _lockObjects, _unlockObjects;
    Ref<VaultItem> _item;
    bool _isUpgradeView = false;

    Task<> BaseInitialize(Ref<VaultItemControlData> data) override {
        // Set before the listeners and UpdateUI, which all read it.
        _item = data->item;
        _isUpgradeView = data->UpgradeView;
        Listen<UpdatedVaultItemMessage>(VaultScope{}, [this](const UpdatedVaultItemMessage& m) { OnVaultUpdated(m); });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            if (m.ResourceId == MoneyType::Gem) UpdateUI();
        });
        // The tutorial key has no id in its name, so only vault 1 may define it.
        if (_item->configItem.vaultId == 1) Define(TutorialKey::FIRST_VAULT_BUTTON, *_clickButton);
        // Not awaited: texts and buttons are ready while the picture still loads.
        run(LoadIcon());
        UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
        _vaultUnlockButton->SetClickListener([this] { OnClick(); });
        object().setLocalScale(1);
        UpdateUI();
        return {};
    }

    // Loads the sprite once and gives it to all the images, which show the same vault.
    Task<> LoadIcon() {
        const std::string icon = UISpriteKeys::GetVaultIcon(_item->configItem.vaultId);
        const Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(icon, Life());
        for (const Ref<engine::Image>& image : _iconImages) image->setSprite(sprite);
    }

    void OnVaultUpdated(const UpdatedVaultItemMessage& message) {
        const int vaultId = _item->configItem.vaultId;
        // Vault 3 listens to itself and to vault 2, so a change of the one before also refreshes
        // its state.
        if (message.Item.vaultId != vaultId && message.Item.vaultId != vaultId - 1) return;
        // Only the vault's own change is animated. Inside the window (_isUpgradeView true) that is
        // a level-up, where IsUnlock is false; elsewhere it is the unlocking. Each of the two
        // views thus celebrates a different event.
        if (message.Item.vaultId == vaultId && message.IsUnlock != _isUpgradeView) _levelUpAnimation->restart();
        UpdateUI();
    }

    void UpdateUI() {
        const bool isUnlocked = _item->Level() > 0, isAtTop = _item->IsAtTop();
        // The mark is for upgrades only. A locked vault shows whether it can be bought on its
        // unlock button instead.
        _notiUpgrade->setActive(isUnlocked && _item->CanBuy());
        _maxGo->setActive(isUnlocked && isAtTop);
        _levelText->setText(std::to_string(_item->Level()));
        for (const Ref<Object>& thing : _lockObjects) thing->setActive(!isUnlocked);
        for (const Ref<Object>& thing : _unlockObjects) thing->setActive(isUnlocked);
        // What follows concerns the price of unlocking, which an unlocked vault no longer shows.
        if (isUnlocked) return;
        const int price = _item->configItem.unlockPrice;
        // Prices below 1 read as free, so no "0" appears on the button.
        _pricetUnlockText->setText(price < 1 ? LocalizationManager::GetLocalize(LocalizeKeys::KEY_FREE)
                                             : std::to_string(price));
        _vaultUnlockButton->SetInteractable(_item->CanBuy(), true, true, true);
    }

    // Both buttons open the window, even if the gems don't suffice. The purchase itself takes
    // place there.
    void OnClick() {
        WorldMessenger::Publish(
            UIScope{},
            ShowModalMessage(ModalIds::VAULT_ITEM, engine::make<VaultItemModalData>(_item->configItem.vaultId)));
    }

    FIELDS_AND_BASE(VaultItemControl, BaseControl, _iconImages, _clickButton, _levelText, _pricetUnlockText,
                    _levelUpAnimation, _maxGo, _notiUpgrade, _vaultUnlockButton, _lockObjects, _unlockObjects)
};
COMPONENT(VaultItemControl);

/// One vault and its next level.
struct VaultItemModal : BaseModal<VaultItemModalData> {
    Ref<Button> _closeBtn;
    Ref<PriceButton> _upgradeButton;
    Ref<AbstractCommonButton> _freeButton, _maxButton;
    Ref<Text> _nameText, _statText, _statDescriptionText, _upgradeText, _currentValue, _nextValue, _levelText;
    Ref<VaultItemControl> _vaultItemControl;
    Ref<VaultItem> _item;

    Task<> BaseInitialize(Ref<VaultItemModalData> data) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        // The item needs the loaded configuration, and everything after this needs the item. That
        // is why the buttons that buy are connected only further down.
        const VaultConfigItems config = (co_await Get<DataConfigManager>().Load<VaultConfig>())->Data();
        _item = engine::make<VaultItem>(config.GetVaultConfigItem(data->vaultId));
        _nameText->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetVaultName(data->vaultId)));
        _statText->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetStatName(_item->configItem.statType)));
        // Passes the same item and not a copy. The control is awaited, so the picture is set up
        // before the window fills in its own texts.
        co_await MemoryExtensions::InitializeControl(_vaultItemControl,
                                                     engine::make<VaultItemControlData>(true, _item));
        // Serves as a sign that the top is reached and has no click listener.
        _maxButton->SetInteractable(false);
        _upgradeButton->OnCanPay([this] { Upgrade(); });
        _freeButton->SetClickListener([this] { Upgrade(); });
        UpdateUI();
    }

    // Exactly one of three buttons is active. At the top it is _maxButton, whatever the price
    // says; below the top a price under 1 shows _freeButton, and a price of 20 shows
    // _upgradeButton.
    void UpdateUI() {
        const bool isAtTop = _item->IsAtTop();
        const bool isFree = _item->Price() < 1;
        _levelText->setText(LevelText(_item->Level()));
        // A locked vault shows its value at level 0 here, whereas Description speaks of level 1 at
        // least.
        _currentValue->setText(_item->ValueText(_item->Level()));
        _nextValue->setText(_item->NextValueText());
        _statDescriptionText->setText(_item->Description());
        _upgradeText->setText(_item->ActionText());
        _upgradeButton->SetPrice({MoneyType::Gem, _item->Price()});
        _maxButton->object().setActive(isAtTop);
        _upgradeButton->object().setActive(!isAtTop && !isFree);
        _freeButton->object().setActive(!isAtTop && isFree);
        if (_item->configItem.vaultId == 1)
            Define(TutorialKey::UNLOCK_VAULT_BUTTON,
                   _item->configItem.unlockPrice < 1 ? *_freeButton : *_upgradeButton->get<AbstractCommonButton>());
    }

    // Paid and free button both end here. If Buy answers false, the window stays as it is; any
    // leading to the gems has already happened inside Buy.
    void Upgrade() {
        if (!_item->Buy(_upgradeButton->object())) return;
        UpdateUI();
        run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
    }

    FIELDS_AND_BASE(VaultItemModal, BaseModal, _closeBtn, _upgradeButton, _freeButton, _maxButton, _nameText, _statText,
                    _statDescriptionText, _upgradeText, _currentValue, _nextValue, _levelText, _vaultItemControl)
};
COMPONENT(VaultItemModal);

}  // namespace
}  // namespace Runtime
