/*
 * Shows the upgrades that the current stage still sells, with an offer for players who lack the
 * gold for the next one. The window builds one cell per uncompleted upgrade, hands the cells to
 * the scroller and, if a quest named a target, scrolls to it. Rows and offer draw an upgrade
 * through the same UpgradeLook and pass the result of a sale to Finish, which plays the sound and
 * saves. Purchases don't touch the list directly: UpdatedUpgradeMessage makes the window rebuild
 * it and the offer choose again, while UpdatedResourceMessage refreshes what depends on the
 * player's money.
 */
#include "ui/upgrades/UpgradesModal.h"

#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/types/Tutorials.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/input/EventSystem.h"
#include "engine/tween/ObjectTweens.h"
#include "features/piggy_bank/PiggyBankUpgradeItemControl.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/StageUpgradeSale.h"
#include "shop/ads/IAAManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/LoadedIcon.h"
#include "ui/common/money/PriceButton.h"
#include "ui/lists/UnlimitedScroller.h"
#include "ui/upgrades/UpgradeWords.h"

namespace Runtime {

using engine::Args;
using engine::BigInt;
using engine::Button;
using engine::Image;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;

namespace {

/// Saves what was bought, with its sound.
void Finish(Refusal refusal) {
    // A refused sale leaves without sound or save, so callers can hand over any result unchecked.
    if (refusal != Refusal::None) return;
    run(Get<AudioManager>().PlaySfx(SoundIds::SOUND_UNLOCK_UPGRADE, AudioEnvironmentType::None, 0.75f));
    Get<SaveLoadManager>().Save();
}

/// Picture, words and badges of an upgrade, as both kinds of rows show them.
struct UpgradeLook {
    Ref<Text> _titleText, _descriptionText;
    Ref<Image> _upgradeIcon;
    Ref<Object> _boostProfitGo, _reduceTimeGo;
    LoadedIcon _icon;

    // The badges go by the exact type: BonusProfit lights one and DecreaseProduceTime the other.
    // Other types, DecreaseProduceTimeAll included, show neither. Both are set on each call,
    // because the same widgets may have shown another upgrade before.
    void Show(const StageUpgradeConfigItem& upgrade, engine::Token token) {
        const UpgradeWords words(upgrade);
        _titleText->setText(words.title);
        _descriptionText->setText(words.description);
        _boostProfitGo->setActive(upgrade.upgradeType == UpgradeType::BonusProfit);
        _reduceTimeGo->setActive(upgrade.upgradeType == UpgradeType::DecreaseProduceTime);
        _icon.Show(_upgradeIcon, words.icon, token);
    }
};

// ---- The list

struct UpgradeData : CellData {
    // Holds its own copy of the upgrade, so a row doesn't depend on the vector that the list was
    // built from.
    UpgradeData(int index, StageUpgradeConfigItem configItem) : CellData(index), _configItem(std::move(configItem)) {}
    StageUpgradeConfigItem _configItem;
};

/// An upgrade that can be bought.
struct UpgradeItemControl : BaseCell<UpgradeData>, UpgradeLook {
    Ref<Text> _priceText;
    std::vector<Ref<Image>> _goldImages;
    Ref<AbstractCommonButton> _upgradeBtn;
    Ref<UpgradeData> _data;
    LoadedIcon _goldIcon;

    Task<> Fill(Ref<UpgradeData> data) override {
        // Must come first: Define, UpdateButton and the listeners below all read the upgrade
        // through _data.
        _data = data;
        const StageUpgradeConfigItem& upgrade = _data->_configItem;
        // Only the money that upgrades cost can change the button here, so other resources are
        // ignored.
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            if (m.ResourceId == StageUpgradeSale::Money()) UpdateButton();
        });
        // The message reaches the listening rows alike. FlyToPiggyBank compares the id, so that
        // the icon flies from the row it is meant for.
        Listen<UpdatePiggyBankMessage>(ShopScope{},
                                       [this](const UpdatePiggyBankMessage& m) { FlyToPiggyBank(m.UpgradeId); });
        Define(TutorialKey::UNLOCK_UPGRADE_BUTTON, *_upgradeBtn);
        Define(TutorialKey::UPGRADE_INFO_PANEL, *this);
        Show(upgrade, Life());
        _priceText->setText(NumberExtensions::GetFormatNumber(upgrade.goldRequiredBigInt));
        _upgradeBtn->SetClickListener([this] { OnClickUpgrade(); });
        engine::the<engine::EventSystem>().renew(_upgradeBtn->object());  // it moves to where the last was bought
        UpdateButton();
        _goldIcon.Replace(_goldImages, UISpriteKeys::GetSpriteMoney(StageUpgradeSale::Money()), Life());
        return {};
    }

    // Adds the upgrade's id to the name of the key, since several rows define the same two keys.
    // For upgrade 12 the name ends in "_12", which lets a tutorial point at one certain row.
    void Define(TutorialKey key, const engine::Component& control) const {
        const std::string name =
            std::string(engine::enumName(key)) + "_" + std::to_string(_data->_configItem.upgradeId);
        Get<TutorialManager>().DefineButton(name, control.get<engine::Rect>());
    }

    // Any refusal disables the sale, not just a lack of money. The flags passed along are the
    // opposite of the first, so both states come from one answer of StageUpgradeSale.
    void UpdateButton() {
        const bool isForSale = StageUpgradeSale::WhyNot(_data->_configItem) == Refusal::None;
        _upgradeBtn->SetInteractable(isForSale, !isForSale, !isForSale, false);
    }

    // Buy makes the decision itself, whatever state the button was in. The row isn't removed here:
    // that happens when the window hears UpdatedUpgradeMessage and loads the list again.
    void OnClickUpgrade() {
        const Refusal refusal = StageUpgradeSale::Buy(_data->_configItem);
        if (refusal == Refusal::None) Get<AudioManager>().PlayMediumVibrate();
        Finish(refusal);
    }

    void FlyToPiggyBank(int upgradeId) {
        if (upgradeId == _data->_configItem.upgradeId)
            WorldMessenger::Publish(
                UIScope{}, StartFlyIconMessage{_upgradeBtn->object().position(), FlyIconType::PiggyBankGem, false, 0.5f,
                                               0.75f, false});
    }

    FIELDS(UpgradeItemControl, _titleText, _descriptionText, _priceText, _upgradeIcon, _goldImages, _upgradeBtn,
           _boostProfitGo, _reduceTimeGo)
};
COMPONENT(UpgradeItemControl);

// ---- For those who lack the gold

/// Offers the next upgrade for gems, or an early one for an ad.
struct FastUpgradeItemControl : BaseWidget, UpgradeLook {
    Ref<Object> _visual;
    Ref<AbstractCommonButton> _upgradeBtn, _upgradeAdsBtn;
    // The upgrade on offer. Both buttons sell this one, so it has to change together with what is
    // drawn.
    StageUpgradeConfigItem _currentConfigItem;

    void Initialize() {
        BeginLife();
        const GameplayManager& gameplay = Get<GameplayManager>();
        // GemPrice takes no upgrade, so the price is set once here and not again when UpdateUI
        // picks another upgrade.
        _upgradeBtn->get<PriceButton>()->SetPrice({MoneyType::Gem, StageUpgradeSale::GemPrice()});
        _visual->setActive(false);
        // World 1 up to stage 1, and world ids of 0 or less, end here: the offer stays hidden and
        // nothing listens that could show it. World 1 stage 2 and world 2 stage 1 both go on.
        if (gameplay.CurrentWorldId() <= 0 || (gameplay.CurrentWorldId() == 1 && gameplay.CurrentStageId() <= 1))
            return;
        _upgradeBtn->SetClickListener([this] { OnClickUpgrade(); });
        _upgradeAdsBtn->SetClickListener([this] { OnClickUpgradeAds(); });
        // A bought upgrade changes which one is next, and a change of gold decides whether the
        // offer is still needed. Both lead to the same full update.
        Listen<UpdatedUpgradeMessage>(DataScope{}, [this] { UpdateUI(); });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            if (m.ResourceId == MoneyType::Gold) UpdateUI();
        });
        UpdateUI();
    }

    // Picks the first uncompleted upgrade in the order of the configuration, and offers it only
    // while the player's gold doesn't cover its price. Once it does, the offer disappears and the
    // list is the place to buy.
    void UpdateUI() {
        const GameplayManager& gameplay = Get<GameplayManager>();
        const std::vector<StageUpgradeConfigItem>& upgrades = gameplay.UpgradeConfigItems();
        const auto next = std::find_if(upgrades.begin(), upgrades.end(), [&](const StageUpgradeConfigItem& upgrade) {
            return !gameplay.IsCompletedUpgrade(upgrade.upgradeId);
        });
        // The order of the conditions matters: next is dereferenced only after it has been
        // compared with end(), which it equals when everything is bought.
        const bool isOffered = !gameplay.IsInEventWorld() && next != upgrades.end() &&
                               !Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(
                                   MoneyType::Gold, next->goldRequiredBigInt);
        _visual->setActive(isOffered);
        if (!isOffered) return;
        // exchange stores the new upgrade and returns the old one, so this both compares and
        // updates. The buttons are renewed only if the upgrade has changed, not on each change of
        // gold.
        if (next->upgradeId != std::exchange(_currentConfigItem, *next).upgradeId)
            for (const auto& button : {_upgradeBtn, _upgradeAdsBtn})
                engine::the<engine::EventSystem>().renew(button->object());
        // The position of the upgrade as a share of the last id. With a last id of 40, upgrade 10
        // gives 0.25 and upgrade 20 gives 0.5, so a limit of 0.3 offers the first for an ad and
        // the second for gems. Without the casts the integer division would give 0 for all but the
        // last. The vector can't be empty here, since next was found in it.
        const float rank = float(next->upgradeId) / float(upgrades.back().upgradeId);
        const bool isForAd = rank <= gameplay.DefaultConfig().fastUpgradeAdsPercent;
        _upgradeAdsBtn->object().setActive(isForAd);
        _upgradeBtn->object().setActive(!isForAd);
        Show(_currentConfigItem, Life());
    }

    void OnClickUpgrade() {
        const Refusal refusal = StageUpgradeSale::BuyForGems(_currentConfigItem);
        // Lacking gems brings a message and opens the gem shop. Other refusals pass without a
        // word, and Finish ignores them all.
        if (refusal == Refusal::CantPay) {
            const std::string text = LocalizationManager::GetLocalize(LocalizeKeys::KEY_NOT_ENOUGH_RESOURCE);
            WorldMessenger::Publish(UIScope{}, ShowToastMessage{text, ToastType::Err});
            WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ShopPanelBuyGem, true});
        }
        Finish(refusal);
    }

    // The upgrade is given in the callback, not on the click. It is captured by value because
    // _currentConfigItem may hold a different one by then.
    void OnClickUpgradeAds() {
        // The window may be gone when the ad ends.
        Get<IAAManager>().WatchFor(RewardAdsType::FastUpgradeGeneral,
                                   [upgrade = _currentConfigItem](auto&) { Finish(StageUpgradeSale::Give(upgrade)); });
    }

    FIELDS(FastUpgradeItemControl, _visual, _titleText, _descriptionText, _upgradeIcon, _upgradeBtn, _upgradeAdsBtn,
           _boostProfitGo, _reduceTimeGo)
};
COMPONENT(FastUpgradeItemControl);

// ---- The window

/// Everything that the stage still sells.
struct UpgradesModal : BaseModal<UpgradesModalData> {
    Ref<Button> _closeBtn;
    Ref<Object> _emptyContainer, _oneLeft, _noStallNote;
    Ref<engine::Slider> _boughtBar;
    Ref<Text> _boughtText;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<FastUpgradeItemControl> _fastUpgradeItemControl;
    Ref<PiggyBankUpgradeItemControl> _piggyBankControl;

    Task<> BaseInitialize(Ref<UpgradesModalData> data) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        // The 0 means no target, so the list doesn't scroll away after a purchase.
        Listen<UpdatedUpgradeMessage>(DataScope{}, [this] { run(LoadUI(0)); });
        _noStallNote->setActive(!Get<GameplayManager>().HasOpenStall());
        _fastUpgradeItemControl->Initialize();
        _piggyBankControl->Initialize();
        return LoadUI(FindTarget(*data));
    }

    /// The upgrade that the list scrolls to; 0 for none.
    static int FindTarget(const UpgradesModalData& data) {
        // An UnlockUpgrade quest names the upgrade itself. A HireStaff quest names a character, so
        // the spawn points are searched for the upgrade that brings it, and the first match
        // counts. Data made with the defaults has target 0 and ends in the check below, as does a
        // stage that isn't there.
        if (data.questType == QuestType::UnlockUpgrade) return data.targetId;
        const Ref<StageContainer>& stage = Get<GameplayManager>().StageContainer();
        if (data.questType != QuestType::HireStaff || data.targetId == 0 || !stage) return 0;
        for (const Ref<StaffSpawnPoint>& point : stage->StaffSpawnPoints())
            if (point->CharacterId() == data.targetId) return point->TriggeredUpgradeId();
        return 0;
    }

    Task<> LoadUI(int targetUpgradeId) {
        co_await Newest();
        const GameplayManager& gameplay = Get<GameplayManager>();
        std::vector<Ref<CellData>> cells;
        // Stays -1 if the target is 0, unknown or already completed; then nothing scrolls.
        int jumpIndex = -1;
        for (const StageUpgradeConfigItem& upgrade : gameplay.UpgradeConfigItems()) {
            if (gameplay.IsCompletedUpgrade(upgrade.upgradeId)) continue;
            // Counts only the cells that are kept. If upgrades 1 and 3 of 1 to 4 are completed, 2
            // gets index 0 and 4 gets index 1, which is the number that JumpTo needs.
            const int index = int(cells.size());
            if (upgrade.upgradeId == targetUpgradeId) jumpIndex = index;
            cells.push_back(engine::make<UpgradeData>(index, upgrade));
        }
        ShowProgress(int(cells.size()), int(gameplay.UpgradeConfigItems().size()));
        co_await _scroller->Generate(ControlIds::UPGRADE_ITEM, cells);
        // The cells have to be generated before one can be scrolled to. The jump itself isn't
        // awaited, so loading ends without waiting for the animation.
        if (jumpIndex >= 0) run(JumpToAsync(jumpIndex, lifeCycleCts.token()));
    }

    // With 3 of 12 left, the bar stands at 9 / 12 = 0.75 and the text reads "9/12". A stage
    // without upgrades counts as finished: a full bar, "0/0", and no division by zero.
    void ShowProgress(int left, int all) {
        _emptyContainer->setActive(left == 0);
        _oneLeft->setActive(left == 1);
        _boughtBar->setValue(all > 0 ? float(all - left) / float(all) : 1);
        _boughtText->setText(std::to_string(all - left) + "/" + std::to_string(all));
    }

    // Waits a moment, scrolls the cell to the centre and then makes it jump a little. The callback
    // looks the cell up among the current ones by its number, and does nothing if it isn't there.
    Task<> JumpToAsync(int index, engine::Token token) {
        co_await engine::delay(0.1f, token);
        _scroller->JumpTo(index, JumpToMethod::Center, false, engine::Easing::InOutSine, 0.5f, [=, this] {
            for (const auto& cell : _scroller->CurrentCells())
                if (cell.number == index) punchScale(cell.go, {0.15f, 0.15f, 0}, 0.3f).delay(0.3f).token(token);
        });
    }

    void DidPushEnter(Args args) override {
        WorldMessenger::Publish(UIScope{}, OpendUpgradeModalMessage{});
        BaseModal::DidPushEnter(args);
    }

    FIELDS_AND_BASE(UpgradesModal, BaseModal, _closeBtn, _emptyContainer, _oneLeft, _noStallNote, _boughtBar,
                    _boughtText, _scroller, _fastUpgradeItemControl, _piggyBankControl)
};
COMPONENT(UpgradesModal);

}  // namespace
}  // namespace Runtime
