/*
 * Opens the boxes while the window is being initialised and lists the contents once it has
 * entered. Roll turns pets and ordinary rewards into the same item data and keeps them in _result;
 * LoadRewardedItems later adds one cell for each entry. The mask stays up and the close button
 * hidden from the end of the initialisation until the last cell is in place.
 */
#include "app/ui/Window.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/characters/BoxRolls.h"
#include "engine/controls/ScrollView.h"
#include "engine/tween/Tween.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {

// One line of the result. A pet is turned into a resource of amount 1 and brings its own rarity
// and stars; any other reward keeps the defaults.
struct ChestResultItemControlData : engine::Shared {
    explicit ChestResultItemControlData(ResourceData resourceData) : resourceData(std::move(resourceData)) {}
    explicit ChestResultItemControlData(const PlayerLootingPetData& pet)
        : resourceData(ResourceType::LootingPet, uint16_t(pet.Id), 1), rarityType(pet.RarityType), star(pet.Stars) {}
    ResourceData resourceData;
    RarityType rarityType = RarityType::None;  ///< only battle pets have these two
    int32_t star = 0;
};

struct ChestResultItemControl : DataControl<ChestResultItemControlData> {
    Ref<ResourceItemControl> _resourceItemControl;
    std::vector<Ref<Object>> _stars;

    Task<> BaseInitialize(Ref<ChestResultItemControlData> data) override {
        // With the default of 0 stars every star object is hidden, which suits rewards that aren't
        // pets.
        for (size_t i = 0; i < _stars.size(); ++i) _stars[i]->setActive(int(i) < data->star);
        const auto cell = make<ResourceItemControl::Data>(data->resourceData);
        cell->controlRarityType = data->rarityType;
        cell->forceChangeRarity = data->rarityType != RarityType::None;  // a pet's id doesn't tell it
        return MemoryExtensions::InitializeControl(_resourceItemControl, cell);
    }

    FIELDS_AND_BASE(ChestResultItemControl, BaseControl, _resourceItemControl, _stars)
};
COMPONENT(ChestResultItemControl);

/// Opens all boxes of one id before it is seen, and then lists what they held.
struct ChestOpenResultModal : BaseModal<ChestOpenResultModalData> {
    Ref<Button> _closeButton;
    Ref<Object> _mask;
    Ref<Image> _chestIconImage;
    Ref<Text> _openedText;
    Ref<engine::ScrollView> _scrollRect;
    Ref<ControlContainer> _resultContainer;
    LoadedIcon _icon;
    // Filled by Roll before the window enters and read by LoadRewardedItems afterwards.
    std::vector<Ref<ChestResultItemControlData>> _result;

    Task<> BaseInitialize(Ref<ChestOpenResultModalData> data) override {
        const ResourceId box = data->resourceId;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        co_await BoxRolls::LoadTables();
        // Read before the roll, since opening lowers what is owned; the title needs the
        // difference.
        const int count = BoxRolls::Owned(box);
        try {
            Roll(box, count);
        } catch (const std::exception&) {
            ShowToast(Words("box_cannot_be_opened"));
            // Passed on after the message, so the initialisation fails and no empty list is
            // presented as a result.
            throw;
        }
        _icon.Replace({_chestIconImage}, ResourceInfo::Icon(box), Life());
        // Counts what was really used up: 5 owned before and 0 after gives x5, while 2 left over
        // would give x3.
        _openedText->setText(formatText("{0} x{1}", ResourceInfo::Name(box), count - BoxRolls::Owned(box)));
        _scrollRect->content->setAnchoredPos(engine::vec2(0));
        ShowWaiting(true);
    }

    // Pet boxes take a count and return pets; the others are opened all together and return plain
    // rows. An exception leaves through BaseInitialize, which tells the player.
    void Roll(ResourceId box, int count) {
        _result.clear();
        if (box.ResourceType() == ResourceType::PetGachaBox)
            for (const BoxRolls::Pet& pet : BoxRolls::OpenPetBoxes(box.Id(), count))
                _result.push_back(make<ChestResultItemControlData>(*pet));
        else
            for (const ResourceData& row : BoxRolls::OpenAll(box))
                _result.push_back(make<ChestResultItemControlData>(row));
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        // Waits for the window to enter, so that the cells are added in view of the player.
        run(LoadRewardedItems());
    }

    Task<> LoadRewardedItems() {
        constexpr float SECONDS = 0.15f;
        co_await StopOnClose();
        engine::Tween scrolling;
        for (const auto& item : _result) {
            co_await engine::delay(SECONDS, Life());
            const Args args{item};
            co_await _resultContainer->show({ControlIds::CHEST_RESULT_ITEM, false}, args);
            // The previous scroll is ended before the next begins, or two tweens would pull at the
            // same position. Each new one starts from where the list stands now and runs to 0.
            scrolling.kill();
            scrolling = engine::tween([this] { return _scrollRect->verticalPosition(); },
                                      [this](float place) { _scrollRect->setVerticalPosition(place); }, 0.f, SECONDS)
                            .token(Life());
        }
        // Reached with an empty _result as well, so the window can be closed even then.
        ShowWaiting(false);
    }

    void ShowWaiting(bool isWaiting) {
        _mask->setActive(isWaiting);
        _closeButton->object().setActive(!isWaiting);
    }

    FIELDS_AND_BASE(ChestOpenResultModal, BaseModal, _closeButton, _mask, _chestIconImage, _openedText, _scrollRect,
                    _resultContainer)
};
COMPONENT(ChestOpenResultModal);

}  // namespace Runtime
