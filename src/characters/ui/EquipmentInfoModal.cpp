/*
 * Shows one costume with its level, profit and extra stats, and lets the owner equip, upgrade or
 * tier it up. BaseInitialize settles which piece to show, wires the owner's actions if there are
 * any, draws through UpdateUI and then adds the stat lines. The actions work on the wardrobe by
 * uid. Messages from the equipment scope bring later changes back into UpdateUI or close the
 * window.
 */
#include "characters/ui/CharacterStatInfoControl.h"
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/workshop/TierUpData.h"
#include "engine/ui/Rect.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

/// One costume: the player's own, with all that can be done to it, or only to be looked at.
struct EquipmentInfoModal : BaseModal<EquipmentInfoModalData> {
    Ref<Button> _closeButton, _upgradeButton, _tierUpButton, _equipButton, _unequipButton;
    Ref<ItemFace> _face;
    Ref<EquipmentTitle> _title;
    Ref<Text> _levelLimitText, _mainStatText, _maxMainStatText;
    Ref<Object> _buttonRow, _noStatsNotice, _tierUpMark;
    Ref<ControlContainer> _subStatsContainer;

    Ref<PlayerCostumeData> _playerData;
    // Follows what the opener asked for, not whether the lookup found a piece.
    bool _isOwned = false;

    Task<> BaseInitialize(Ref<EquipmentInfoModalData> data) override {
        _isOwned = !data->noplayerData;
        _playerData = Wardrobe().TryGetData(data->costumeUid);
        // For a mere view, a piece found by uid comes first, then another player's piece, then a
        // sample. An owner's view has no such fallback, as its buttons need a real piece.
        if (!_playerData && !_isOwned)
            _playerData = data->ofAnother ? data->ofAnother : SampleCostume(data->costumeId, data->level);
        // Has to come before the set-up below, which dereferences _playerData.
        if (!_playerData) throw engine::Cancelled();  // used up since it was shown
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        Get<TutorialManager>().DefineButton(TutorialKey::EQUIP_EQUIPMENT_BUTTON, _equipButton->get<engine::Rect>());
        if (_isOwned) SetUpForOwner();
        UpdateUI();
        // The extra stats come from the costume's config row, so they are the same at any level
        // and are added once, outside UpdateUI.
        const std::vector<StatBuffItem>& buffs = CostumeRow(data->costumeId).buffs;
        _noStatsNotice->setActive(buffs.empty());
        for (const StatBuffItem& buff : buffs)
            co_await CharacterStatInfoControl::Show(*_subStatsContainer, buff.statType, buff.statBuffValue);
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedEquipmentInfoModalMessage{});
    }

    void SetUpForOwner() {
        // The callbacks hold the uid by value and look the piece up again, so they can tell when
        // it has left the wardrobe.
        const int64_t uid = _playerData->CostumeUid;
        // Opening the window counts as having seen the piece. The save is made only if the mark
        // was really there to clear.
        if (_playerData->IsNew) {
            Wardrobe().TurnOffNewEquipment(_playerData, true);
            Get<SaveLoadManager>().Save(false, false);
        }
        Listen<UpdatedEquipmentMessage>(EquipmentScope{}, [this, uid](const UpdatedEquipmentMessage& message) {
            // The message carries two uids, and the window reacts if either is its own.
            if (message.Uid != uid && message.PreviousPositionUid != uid) return;
            // The piece may be gone by now, and then there is nothing left to show.
            Wardrobe().TryGetData(uid) ? UpdateUI() : CloseOnceOpen();
        });
        Listen<ChangeEquipmentsNumberMessage>(EquipmentScope{}, [this, uid] {
            // A missing piece is just passed over here; closing is left to the listener above.
            if (Wardrobe().TryGetData(uid)) UpdateUI();
        });
        UIExtensions::SetClickListener(_equipButton, [this, uid] {
            // The change comes before SaveAndClose so that the save includes it.
            Wardrobe().Equip(uid);
            PlaySfx(SoundIds::WEAPON_EQUIP);
            SaveAndClose();
        });
        UIExtensions::SetClickListener(_unequipButton, [this, uid] {
            Wardrobe().UnEquip(uid, false, true);
            SaveAndClose();
        });
        UIExtensions::SetClickListener(_upgradeButton, [this, uid] {
            OpenModal(ModalIds::EQUIPMENT_UPGRADE, make<EquipmentUpgradeModalData>(uid, _playerData->CostumeId));
        });
        UIExtensions::SetClickListener(_tierUpButton, [this] {
            OpenModal(ModalIds::EQUIPMENT_TIER_UP, make<EquipmentTierUpModalData>(_playerData));
        });
    }

    void SaveAndClose() {
        Get<SaveLoadManager>().Save(false, false);
        CloseOnceOpen();
    }

    void UpdateUI() {
        const PlayerCostumeData& item = *_playerData;
        const CostumeRarityConfigItem& row = RarityRowOf(item);
        // Only an owned piece can count as being at the top. With a cap of 20, an owned piece at
        // level 20 shows "max" and loses its upgrade button, while one that is only viewed shows
        // "20".
        const bool isAtTop = _isOwned && item.Level >= row.maxLevel;
        _title->Show(item);
        _face->Show(UISpriteKeys::GetEquipmentIcon(item.CostumeId), item.RarityType, item.Stars,
                    isAtTop ? Words("max") : std::to_string(item.Level));
        _levelLimitText->setText(LevelText(item.Level, row.maxLevel));
        // The same row gives the profit at the present level and at its cap, so the second text
        // tells what levelling can still bring before a tier-up.
        _mainStatText->setText(BonusText(row.GetBuffProfit(item.Level)));
        _maxMainStatText->setText(BonusText(row.GetBuffProfit(row.maxLevel)));
        _buttonRow->setActive(_isOwned);
        _equipButton->object().setActive(!item.IsEquipped);
        _unequipButton->object().setActive(item.IsEquipped);
        _upgradeButton->object().setActive(!isAtTop);
        // The button depends on the rarity row alone, while the mark below also needs an owned
        // piece for which CanTierUp holds now.
        _tierUpButton->object().setActive(row.canTierUp);
        _tierUpMark->setActive(_isOwned && Wardrobe().CanTierUp(item));
    }

    FIELDS_AND_BASE(EquipmentInfoModal, BaseModal, _closeButton, _upgradeButton, _tierUpButton, _equipButton,
                    _unequipButton, _face, _title, _levelLimitText, _mainStatText, _maxMainStatText, _buttonRow,
                    _noStatsNotice, _tierUpMark, _subStatsContainer)
};
COMPONENT(EquipmentInfoModal);

}  // namespace
}  // namespace Runtime
