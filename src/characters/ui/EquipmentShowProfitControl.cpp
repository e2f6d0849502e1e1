/*
 * Draws one costume with its profit and keeps it current. Initialization stores the data, wires
 * the tap and the message listener, and draws once; later messages about that costume run the same
 * drawing, which ends by telling the owner through its callback. A tap opens one of two info
 * windows, depending on `noPlayerData`.
 */
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/EquipmentShowProfitData.h"

namespace Runtime {
namespace {

/// A costume with the profit that it adds: beside a stall's panel, among the boosts, in a rival's profile.
struct EquipmentShowProfitControl : DataControl<EquipmentShowProfitData> {
    Ref<ItemFace> _face;
    Ref<Text> _profitText;
    Ref<Button> _clickButton;

    Ref<EquipmentShowProfitData> _data;

    Task<> BaseInitialize(Ref<EquipmentShowProfitData> data) override {
        _data = data;
        UIExtensions::SetClickListener(_clickButton, [this] { OnClickInfo(); });
        // The uid is read when the message arrives, not when listening starts. Either of the
        // message's two uids is enough for a redraw.
        Listen<UpdatedEquipmentMessage>(EquipmentScope{}, [this](const UpdatedEquipmentMessage& message) {
            const int64_t uid = _data->playerData->CostumeUid;
            if (message.Uid == uid || message.PreviousPositionUid == uid) UpdateUI();
        });
        UpdateUI();
        co_return;
    }

    void UpdateUI() {
        const PlayerCostumeData& costume = *_data->playerData;
        _face->Show(UISpriteKeys::GetEquipmentIcon(costume.CostumeId), costume.RarityType);
        _profitText->setText(BonusText(RarityRowOf(costume).GetBuffProfit(costume.Level)));
        // This runs on the first draw inside `BaseInitialize` as well, so the owner's callback has
        // to be ready before the cell is initialized.
        if (_data->updateUIAction) _data->updateUIAction();
    }

    void OnClickInfo() const {
        const PlayerCostumeData& costume = *_data->playerData;
        // With `noPlayerData` set, the window also receives the costume object itself in
        // `ofAnother`, besides its ids and level.
        if (!_data->noPlayerData) return OpenCostumeInfo(costume);
        const auto data = make<EquipmentInfoModalData>(costume.CostumeId, costume.CostumeUid, true, costume.Level);
        data->ofAnother = _data->playerData;
        OpenModal(ModalIds::EQUIPMENT_INFO, data);
    }

    FIELDS_AND_BASE(EquipmentShowProfitControl, DataControl, _face, _profitText, _clickButton)
};
COMPONENT(EquipmentShowProfitControl);

}  // namespace
}  // namespace Runtime
