/*
 * Lists the vaults by price, with a count of the unlocked ones, and lets the player buy levels
 * right in the list. The window loads the configuration, sorts a copy of it and shows one control
 * for each vault, with a VaultItem of its own. Each control buys through that item and redraws
 * itself, both after its own purchase and on messages about its vault or the gems. The window
 * listens to vault and resource messages too, but only to renew the count.
 */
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
#include "core/util/TransformExtensions.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ConfirmActionModal.h"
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

std::string Localized(const std::string& key) { return LocalizationManager::GetLocalize(key); }

// Takes two localization keys, not finished texts, and looks both up before it opens the dialog.
void Explain(const char* title, const char* text) {
    ConfirmActionModal::Ask(engine::make<ConfirmActionData>(Localized(title), Localized(text)));
}

/// All vaults, the cheapest first.
struct VaultModal : BaseModal<EmptyModalData> {
    Ref<AbstractCommonButton> _infoButton;
    Ref<Button> _closeBtn;
    Ref<Text> _collectText;
    Ref<engine::ControlContainer> _container;
    VaultConfigItems _config;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        _infoButton->SetClickListener(
            [] { Explain(LocalizeKeys::KEY_VAULT_TITLE, LocalizeKeys::KEY_VAULT_EXPLANATION); });
        Listen<UpdatedResourceMessage>(DataScope{}, [this] { ShowCount(); });
        Listen<UpdatedVaultItemMessage>(VaultScope{}, [this] { ShowCount(); });
        _config = (co_await Get<DataConfigManager>().Load<VaultConfig>())->Data();
        // The total in the text comes from _config, so the count is shown again once that is
        // loaded.
        ShowCount();

        // Sorts a copy, which leaves _config in its own order.
        std::vector<VaultConfigItem> items = _config.items;
        std::sort(items.begin(), items.end(), [](const VaultConfigItem& a, const VaultConfigItem& b) {
            // Price decides first and the id breaks ties: (0, 3), (50, 1), (50, 2). Since
            // std::sort doesn't keep the order of equal elements, the id is what makes the list
            // the same each time.
            return std::pair(a.unlockPrice, a.vaultId) < std::pair(b.unlockPrice, b.vaultId);
        });
        // Each control is awaited before the next is begun, so they are added in the sorted order.
        for (const VaultConfigItem& item : items)
            co_await _container->show(engine::ViewOptions(ControlIds::VAULT_ITEM, false),
                                      Args(engine::make<VaultItem>(item)));
    }

    // A vault counts as unlocked from level 1, the second part of each entry being its level. The
    // total comes from the configuration, not from the player's data: 3 unlocked of 8 configured
    // ones end in "(3/8)".
    void ShowCount() {
        const auto vaults = Get<SaveLoadManager>().PlayerVaultOperation->GetVaultData();
        const auto unlocked =
            std::count_if(vaults.begin(), vaults.end(), [](const auto& vault) { return vault.second > 0; });
        _collectText->setText(
            engine::formatText("{0} ({1}/{2})", Localized("vault_unlocked"), unlocked, _config.items.size()));
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedVaultModalMessage{});
    }

    FIELDS_AND_BASE(VaultModal, BaseModal, _infoButton, _closeBtn, _collectText, _container)
};
COMPONENT(VaultModal);

/// One vault of the list, with all that can be done with it.
struct VaultItemNewControl : DataControl<VaultItem> {
    std::vector<Ref<engine::Image>> _iconImages;
    Ref<Button> _homeButton, _eventButton;
    Ref<Text> _levelText, _nameText, _descriptionText, _maxBuffValueText, _nextBuffValueText, _unlockOrUpgradeText;
    Ref<AbstractCommonButton> _freeButton;
    Ref<PriceButton> _upgradeButton;
    Ref<Object> _notiUpgrade;
    std::vector<Ref<Object>> _maxObjects, _lockObjects, _unlockObjects;
    Ref<Object> _levelUpEffect;
    Ref<VaultItem> _item;

    Task<> BaseInitialize(Ref<VaultItem> item) override {
        _item = item;
        // Each control hears of all vaults and has to pick out its own.
        Listen<UpdatedVaultItemMessage>(VaultScope{}, [this](const UpdatedVaultItemMessage& m) {
            if (m.Item.vaultId == _item->configItem.vaultId) UpdateUI();
        });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            if (m.ResourceId == MoneyType::Gem) UpdateUI();
        });

        const VaultConfigItem& vault = _item->configItem;
        // Hidden until the first successful purchase, when OnUpgrade switches it on.
        _levelUpEffect->setActive(false);
        _nameText->setText(Localized(LocalizeKeys::GetVaultName(vault.vaultId)));
        // The value at the top level doesn't change as the player buys, so it is written once here
        // and not in UpdateUI. The inner call puts the value into the colour tag, the outer one
        // puts that and the level into the sentence.
        _maxBuffValueText->setText(
            engine::formatText(Localized(LocalizeKeys::KEY_VAULT_MAX_LEVEL_VALUE),
                               engine::formatText("<color=reached>{0}</color>", _item->ValueText(vault.maxLevel)),
                               InColor("reached", LevelText(vault.maxLevel))));
        _upgradeButton->OnCanPay([this] { OnUpgrade(); });
        _freeButton->SetClickListener([this] { OnUpgrade(); });
        // The two flags are independent: a vault may show both buttons, one or neither.
        _homeButton->object().setActive(vault.isForMain);
        _eventButton->object().setActive(vault.isForEvent);
        UIExtensions::SetClickListener(
            _homeButton, [] { Explain(LocalizeKeys::KEY_INFORMATION, LocalizeKeys::KEY_VAULT_FOR_MAIN_GAME); });
        UIExtensions::SetClickListener(
            _eventButton, [] { Explain(LocalizeKeys::KEY_INFORMATION, LocalizeKeys::KEY_VAULT_FOR_EVENT); });
        UpdateUI();
        // Started last and not awaited, so the control is complete except for its picture and
        // doesn't hold up the next one in the list.
        run(LoadIcon());
        return {};
    }

    Task<> LoadIcon() {
        const std::string icon = UISpriteKeys::GetVaultIcon(_item->configItem.vaultId);
        const Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(icon, Life());
        for (const Ref<engine::Image>& image : _iconImages) image->setSprite(sprite);
    }

    // Derives the whole look from the current level and price, so it can run after any event. A
    // locked vault for 0 gems shows the free button, a locked one for 30 the button with the
    // price, and one at its top level neither of them but _maxObjects.
    void UpdateUI() {
        const int level = _item->Level();
        const bool isUnlocked = level > 0, isAtTop = _item->IsAtTop();
        // The free button belongs to unlocking alone, hence the check of the lock beside the
        // price.
        const bool isFree = !isUnlocked && _item->Price() < 1;
        _levelText->setText(LevelText(level));
        _nextBuffValueText->setText(_item->NextValueText());
        _descriptionText->setText(_item->Description());
        _unlockOrUpgradeText->setText(_item->ActionText());
        _upgradeButton->SetPrice({MoneyType::Gem, _item->Price()});
        _freeButton->object().setActive(isFree);
        _upgradeButton->object().setActive(!isFree && !isAtTop);
        // Unlike in VaultItemControl, a locked vault that can be bought is marked as well.
        _notiUpgrade->setActive(_item->CanBuy());
        TransformExtensions::SetActive(_maxObjects, isAtTop);
        TransformExtensions::SetActive(_lockObjects, !isUnlocked);
        TransformExtensions::SetActive(_unlockObjects, isUnlocked);
        // Only vault 1 takes part in the tutorial. The choice rests on unlockPrice, which stays
        // the same, so the key doesn't move to the other button when the level rises.
        if (_item->configItem.vaultId == 1)
            Get<TutorialManager>().DefineButton(
                std::string(engine::enumName(TutorialKey::UNLOCK_VAULT_BUTTON)),
                (_item->configItem.unlockPrice < 1 ? _freeButton->object() : _upgradeButton->object())
                    .get<engine::Rect>());
    }

    // Reached from both the free and the paid button. A refusal changes nothing here, as Buy has
    // already dealt with it.
    void OnUpgrade() {
        if (!_item->Buy(_upgradeButton->object())) return;
        UpdateUI();
        // Switching off first gives an object that is already active a fresh activation, so the
        // effect also shows on the second purchase and later ones. The description is wrapped in a
        // Ref only to go through the same loop.
        for (const Ref<Object>& effect : {Ref<Object>(&_descriptionText->object()), _levelUpEffect}) {
            effect->setActive(false);
            effect->setActive(true);
        }
        run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
    }

    FIELDS_AND_BASE(VaultItemNewControl, BaseControl, _iconImages, _homeButton, _eventButton, _levelText, _nameText,
                    _descriptionText, _maxBuffValueText, _nextBuffValueText, _unlockOrUpgradeText, _freeButton,
                    _upgradeButton, _notiUpgrade, _maxObjects, _lockObjects, _unlockObjects, _levelUpEffect)
};
COMPONENT(VaultItemNewControl);

}  // namespace
}  // namespace Runtime
