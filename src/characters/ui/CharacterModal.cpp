/*
 * Dresses the chef: worn pieces around a preview, and a tab of equipment for each of four costume
 * types. Changes come back as messages, so the slots, the figure and the profit text each follow
 * the player's data by themselves. One piece put on or taken off alters just that piece of the
 * figure, while a new skin loads the whole figure again. Tapping a slot selects the tab of its
 * type, and the tab loads the page.
 */
#include "app/ui/SheetContainerModal.h"
#include "characters/preview/FigurePreviews.h"
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/EquipmentSheetData.h"
#include "characters/ui/WornSlot.h"
#include "core/util/CostumeIds.h"
#include "engine/input/Handlers.h"
#include "engine/reflect/AtLeast.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/Showing.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {
namespace {

struct EquipmentHolderControl : WornSlot {
    CostumePositionType _positionType{};
    Ref<Object> _equipEffect;

    // What the slot showed last; UpdateUI compares it with the new piece to tell a real change
    // from a repeat.
    Ref<PlayerCostumeData> _equippedData;

    void Initialize(std::function<void(CostumeType)> openSheetAction) {
        Begin([=, this] { openSheetAction(CostumePositionTypeExtenstions::GetCostumeType(_positionType)); });
        Listen<UpdatedEquipmentMessage>(EquipmentScope{}, [this] { UpdateUI(false); });
        // Hidden before the first update, which itself plays nothing.
        _equipEffect->setActive(false);
        UpdateUI(true);
    }

    void UpdateUI(bool fromInit) {
        // Stores the new piece and hands back the old one in a single step. Every equipment
        // message comes here, also those about other slots, so the comparison below is what keeps
        // an unchanged slot still.
        const Ref<PlayerCostumeData> before =
            std::exchange(_equippedData, Wardrobe().TryGetEquippedData(_positionType));
        ShowFilled(bool(_equippedData));
        if (!_equippedData) return;
        ShowCostume(*_face, *_equippedData);
        // Compares the objects, not the costume ids: swapping one piece for another of the same
        // kind still plays the effect. The first fill on opening doesn't.
        if (fromInit || before == _equippedData) return;
        ShowAgain(_face->object());
        ShowAgain(*_equipEffect);
    }

    /// The tap may have started to load a page, and no window opens meanwhile.
    void OpenInfo() override {
        const auto data = make<EquipmentInfoModalData>(_equippedData->CostumeId, _equippedData->CostumeUid, false, 0);
        run(UIManager::ShowWhenIdle(ModalIds::EQUIPMENT_INFO, data, Life()));
    }

    FIELDS_AND_BASE(EquipmentHolderControl, WornSlot, _positionType, _equipEffect)
};
COMPONENT(EquipmentHolderControl);

/// Tells while a finger is down on it.
struct CharacterRotatePanel : engine::Component, engine::PointerDownHandler, engine::PointerUpHandler {
    // May be empty until Init is called, so both handlers check it.
    std::function<void(bool)> _toggerEnterAction;

    void Init(std::function<void(bool)> action) { _toggerEnterAction = std::move(action); }
    void onPointerDown(const engine::PointerEvent&) override {
        if (_toggerEnterAction) _toggerEnterAction(true);
    }
    void onPointerUp(const engine::PointerEvent&) override {
        if (_toggerEnterAction) _toggerEnterAction(false);
    }

    FIELDS(CharacterRotatePanel)
};
COMPONENT(CharacterRotatePanel);

/// Where the chef is dressed.
struct CharacterModal : SheetContainerModal<CharacterModalData> {
    // The position in this array is the index of page and toggle alike, so reordering it moves the
    // tabs. A new type needs a toggle too, as the minimum size of _toggles comes from here.
    static constexpr std::array SHEET_TYPES{CostumeType::Hat, CostumeType::Cloth, CostumeType::RightTool,
                                            CostumeType::LeftTool};

    Ref<Text> _goldProfitText;
    Ref<CharacterPreview> _preview;
    Ref<Button> _infoButton, _guideButton;
    engine::AtLeast<SHEET_TYPES.size(), Ref<CharacterTabToggle>> _toggles;
    std::vector<Ref<EquipmentHolderControl>> _holders;

    StatListener _profitListener;

    // Four pages of the same sheet, told apart by the costume type in their data.
    Pages SheetDictionary() const override {
        Pages pages;
        for (int index = 0; index < std::ssize(SHEET_TYPES); ++index)
            pages[index] = {SheetIds::EQUIPMENT, make<EquipmentSheetData>(SHEET_TYPES[index])};
        return pages;
    }

    Task<> BaseInitialize(Ref<CharacterModalData> data) override {
        // Shrunk to nothing while the window comes in; DidPushEnter grows it to full size.
        _preview->object().setLocalScale(0);
        co_await SheetContainerModal::BaseInitialize(data);
        Listen<ForgeEquipmentMessage>(EquipmentScope{}, [this] { run(CloseAllAbove()); });
        Listen<UpdatedEquipmentMessage>(EquipmentScope{}, [this](const UpdatedEquipmentMessage& message) {
            // Other updates carry neither flag and leave the figure alone. Taking a piece off
            // passes 0 as the costume for its position.
            if (message.Equipped || message.UnEquipped)
                _preview->Equip(message.PositionType, message.Equipped ? message.Id : 0);
        });
        Listen<ChangedSkinMessage>(EquipmentScope{}, [this] { LoadVisualEquipments(); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::CHARACTER_STAT_INFO); });
        UIExtensions::SetClickListener(
            _guideButton, [] { OpenModal(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(MoneyType::PeacefulGear)); });
        FollowProfit();
        for (const Ref<EquipmentHolderControl>& holder : _holders)
            holder->Initialize([this](CostumeType type) { OpenSheetByType(type); });
        LoadVisualEquipments();
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        // Comes last, so the slots and the figure are under way before the first page is awaited.
        co_await CharacterTabToggle::InitAll(_toggles, FirstSheet(data->sheetIndex), show, Life());
    }

    /// A tap just before the forge's may be opening another window.
    Task<> CloseAllAbove() {
        co_await StopOnClose();
        // Waits until no window is on its way, then asks for those above this one to be hidden, so
        // that a late one is included.
        co_await UIManager::Idle();
        WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, this));
    }

    /// The lesson points at the first thing that the player owns, which needn't be a hat.
    static int FirstSheet(int wished) {
        // Outside the equipment lesson the requested tab stands. In the lesson the first type with
        // something owned wins: with no hats but one cloth the answer is index 1, and with nothing
        // at all it is again the requested tab.
        if (!Get<TutorialManager>().IsRunning(int(TutorialId::EQUIP_ITEM)) || !Get<TutorialManager>().IsShowing())
            return wished;
        for (int index = 0; index < std::ssize(SHEET_TYPES); ++index)
            if (!Wardrobe().GetEquipments(SHEET_TYPES[index]).empty()) return index;
        return wished;
    }

    void DidPushEnter(Args args) override {
        SheetContainerModal::DidPushEnter(args);
        // Tied to the window's life, so the tween doesn't go on after closing.
        engine::tweenScale(&_preview->object(), 1, 0.35f).easing(engine::Easing::OutBack).token(Life());
        WorldMessenger::Publish(UIScope{}, OpenedCharacterModalMessage{});
    }

    // Shows what is added to the chef's base multiplier: a base of 1 and a total of 1.25 give a
    // bonus of 0.25. Without a chef or the stat it shows a bonus of 0.
    void FollowProfit() {
        const Ref<CharacterMain>& chef = Get<GameplayManager>().CharacterMain();
        const Ref<EntityStat> profit = chef ? chef->TryGetStat(Gameplay::StatType::AllProfitMultiplier) : nullptr;
        const auto show = [this, profit] {
            _goldProfitText->setText(BonusText(profit ? profit->TotalValue() - profit->BaseValue() : 0));
        };
        _profitListener = StatListener(profit, show);
        // The listener calls into this window, so it is dropped on closing.
        WhenClosed([this] { _profitListener.Drop(); });
        // Fills the text at once instead of waiting for the first change.
        show();
    }

    void LoadVisualEquipments() {
        std::vector<int32_t> worn;
        // The slots hold unique ids, while the preview wants costume ids. A slot whose piece can't
        // be found is left out.
        for (const auto& [position, uid] : Wardrobe().GetEquippedEquipments())
            if (const Ref<PlayerCostumeData> costume = Wardrobe().TryGetData(uid)) worn.push_back(costume->CostumeId);
        run(_preview->ShowCharacter(Wardrobe().CurrentSkinId(), worn, Life()));
    }

    void OpenSheetByType(CostumeType type) {
        // Goes through the toggle, so the tab is marked as well as its page loaded. A type without
        // a tab does nothing.
        for (int index = 0; index < std::ssize(SHEET_TYPES); ++index)
            if (SHEET_TYPES[index] == type) _toggles[index]->setIsOn(true);
    }

    FIELDS_AND_BASE(CharacterModal, SheetContainerModal, _goldProfitText, _preview, _infoButton, _guideButton, _toggles,
                    _holders)
};
COMPONENT(CharacterModal);

}  // namespace
}  // namespace Runtime
