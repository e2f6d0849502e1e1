/*
 * Lists the player's boxes, shows the selected one in detail and lets him open it or, if he has
 * none, buy and open it in one go. _currentResourceId is the state that everything shares: the
 * cells set it through Select, and the buttons read it at the moment of the tap. A change in the
 * number of any box reloads the list, which also runs Select again and so refreshes counts,
 * buttons and prices. The tables must be loaded before the list is built.
 */
#include "app/ui/Window.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "data/operations/characters/BoxRolls.h"
#include "engine/controls/ScrollView.h"
#include "engine/reflect/AtLeast.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ScrollToCard.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/home/road/CurrentWorldModalData.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {

struct ChestStorageItemControlData : engine::Shared {
    ChestStorageItemControlData(ResourceId resourceId, int32_t number, std::function<void()> clickAction)
        : resourceId(resourceId), number(number), clickAction(std::move(clickAction)) {}
    ResourceId resourceId;
    int32_t number;
    // Run on a tap on the cell; the modal passes a call of Select with the cell's own box.
    std::function<void()> clickAction;
};

/// The boxes of one id.
struct ChestStorageItemControl : DataControl<ChestStorageItemControlData> {
    Ref<Text> _currentNumber;
    engine::Colour _activeNumberColor, _inactiveNumberColor;
    Ref<Image> _chestIconImage;
    Ref<Button> _clickButton;
    Ref<Object> _selectedObject;
    LoadedIcon _icon;
    // Kept so that UpdateSelected can compare it with the modal's selection later.
    ResourceId _box{};

    Task<> BaseInitialize(Ref<ChestStorageItemControlData> data) override {
        _box = data->resourceId;
        UIExtensions::SetClickListener(_clickButton, data->clickAction);
        _currentNumber->setText(formatText("x{0}", data->number));
        // An emptied box or one that is only for sale shows x0 in the inactive colour.
        _currentNumber->setColour(data->number < 1 ? _inactiveNumberColor : _activeNumberColor);
        _icon.Replace({_chestIconImage}, ResourceInfo::Icon(_box), Life());
        return {};
    }

    void UpdateSelected(ResourceId selection) { _selectedObject->setActive(selection == _box); }
    bool IsSelected() const { return _selectedObject->active(); }

    FIELDS_AND_BASE(ChestStorageItemControl, BaseControl, _currentNumber, _activeNumberColor, _inactiveNumberColor,
                    _chestIconImage, _clickButton, _selectedObject)
};
COMPONENT(ChestStorageItemControl);

/// All unopened boxes, and those that can be bought.
struct ChestStorageModal : BaseModal<EmptyModalData> {
    // How many boxes the bigger offer sells, and the number in its label and its price.
    static constexpr int BIG_NUMBER_BUY = 10;

    // Needs at least one entry, because FirstSelection falls back on the first.
    engine::AtLeast<1, int32_t> _chestIds;  ///< the gacha boxes that are always listed, and for sale
    Ref<Button> _closeButton, _infoButton, _goToButton, _openOnceButton, _openAllButton;
    Ref<PriceButton> _buyOneButton, _buyTenButton;
    Ref<Text> _titleText, _openOnceText, _openAllText, _buyOneText, _buyTenText;
    Ref<Image> _chestIconImage;
    Ref<ControlContainer> _allChestContainer;
    LoadedIcon _icon;
    // The default value means that nothing has been picked yet.
    ResourceId _currentResourceId{};

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<TutorialManager>().DefineButton(TutorialKey::OPEN_1_GACHA_CHEST_BUTTON,
                                            _openOnceButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton, [this] { ResourceInfo::Explain(_currentResourceId); });
        UIExtensions::SetClickListener(_goToButton, [this] { OnGoTo(); });
        // The listeners are set once and read the selection when tapped, so Select needn't replace
        // them.
        UIExtensions::SetClickListener(_openOnceButton, [this] { Open(_currentResourceId, false); });
        UIExtensions::SetClickListener(_openAllButton, [this] { Open(_currentResourceId, true); });
        co_await BoxRolls::LoadTables();
        _openOnceText->setText(OpenLabel(1));
        _buyOneText->setText(OpenLabel(1));
        _buyTenText->setText(OpenLabel(BIG_NUMBER_BUY));
        // Cleared so that the first load picks a box through FirstSelection.
        _currentResourceId = {};
        // Opening, buying or winning a box arrives here. Messages about other resources are
        // ignored, which spares the list a rebuild each time money changes.
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            const std::vector<ResourceId> boxes = AllBoxes();
            if (std::ranges::find(boxes, message.ResourceId) != boxes.end()) run(LoadItemsAsync());
        });
        co_await LoadItemsAsync();
    }

    static std::vector<ResourceId> AllBoxes() {
        using enum ResourceType;
        // This order is the order on screen. FirstSelection relies on gacha boxes being last.
        return BoxRolls::Boxes({StageChest, PetGachaBox, CharacterGachaBox, GachaBox});
    }
    static std::string OpenLabel(int number) {
        return formatText(Words("open_with_number"), NumberExtensions::GetFormatNumber(BigInt(number)));
    }
    bool IsAlwaysListed(ResourceId box) const {
        return box.ResourceType() == ResourceType::GachaBox && std::ranges::count(_chestIds, box.Id()) > 0;
    }

    /// An emptied box stays until the player has picked another: the next tap must not open one that he didn't mean.
    Task<> LoadItemsAsync() {
        co_await Newest();
        std::vector<ResourceId> boxes = AllBoxes();
        // A box is dropped only if none is held, it isn't one of the always listed ones and it
        // isn't selected. After the last one is opened it therefore stays with x0 until another is
        // picked and the list is loaded again.
        std::erase_if(boxes, [this](ResourceId box) {
            return BoxRolls::Owned(box) < 1 && !IsAlwaysListed(box) && box != _currentResourceId;
        });
        // Run even when the selection stays the same, since the counts, buttons and prices may
        // have changed.
        Select(_currentResourceId == ResourceId() ? FirstSelection(boxes) : _currentResourceId);
        co_await _allChestContainer->cleanup();
        for (const ResourceId box : boxes) {
            // The box is captured by value: the loop variable is gone by the time of a tap.
            const Args args{make<ChestStorageItemControlData>(box, BoxRolls::Owned(box), [this, box] { Select(box); })};
            co_await _allChestContainer->show({ControlIds::CHEST_STORAGE_GACHA_ITEM, false}, args);
            // A fresh cell doesn't know the selection, so it is marked as soon as it exists and
            // not only when the whole list is done.
            MarkSelection();
        }
        const auto view = _allChestContainer->object().findAbove<engine::ScrollView>();
        for (const auto& cell : _allChestContainer->object().findAllBelow<ChestStorageItemControl>())
            if (cell->IsSelected()) run(ScrollToCard(view, &cell->object(), Life()));
    }

    /// What was won comes before gacha boxes, and of those the first that is held.
    ResourceId FirstSelection(const std::vector<ResourceId>& listed) const {
        // Takes the entry right before the first gacha box: for two stage chests, one pet box and
        // then gacha boxes, that is the pet box. Without gacha boxes it takes the last entry.
        // Nothing is selected yet at this point, so whatever stands before the gacha boxes is
        // held.
        const auto gachaBoxes = std::ranges::find(listed, ResourceType::GachaBox, &ResourceId::ResourceType);
        if (gachaBoxes != listed.begin()) return *std::prev(gachaBoxes);
        const auto held = std::ranges::find_if(listed, BoxRolls::Owned);
        // Reached when no box in the list is held, also for an empty list.
        return held != listed.end() ? *held : ResourceId(ResourceType::GachaBox, uint16_t(_chestIds[0]));
    }

    void Select(ResourceId box) {
        // The exchange stores the new box and returns the old one, so the icon restarts only on a
        // real change and not on every refresh.
        if (std::exchange(_currentResourceId, box) != box) {
            _chestIconImage->object().setActive(false);  // starts its animation anew
            _chestIconImage->object().setActive(true);
            _icon.Replace({_chestIconImage}, ResourceInfo::Icon(box), Life());
        }
        // From here on everything runs for an unchanged box too, because its count may be
        // different now.
        const int count = BoxRolls::Owned(box);
        _titleText->setText(ResourceInfo::Name(box));
        _goToButton->object().setActive(IsWonAtOnePlace(box));
        _openOnceButton->object().setActive(count >= 1);
        // With a single box, opening all would be the same as opening once, so that button needs
        // two.
        _openAllButton->object().setActive(count >= 2);
        _openAllText->setText(OpenLabel(count));
        Offer(*_buyOneButton, box, 1);
        Offer(*_buyTenButton, box, BIG_NUMBER_BUY);
        MarkSelection();
    }

    void MarkSelection() {
        for (const auto& cell : _allChestContainer->object().findAllBelow<ChestStorageItemControl>())
            cell->UpdateSelected(_currentResourceId);
    }

    /// Only while none is held: opening all then opens just what was bought.
    void Offer(PriceButton& button, ResourceId box, int number) const {
        const ShopNormalConfigItem& row = Get<DataConfigManager>().GetData<ShopNormalConfig>()->GetData(box);
        // Three conditions: the box is one of the always listed, the shop row really rewards this
        // very box, and none is held.
        const bool isForSale = IsAlwaysListed(box) && row.reward.ResourceId() == box && BoxRolls::Owned(box) < 1;
        button.object().setActive(isForSale);
        button.SetAvailable(isForSale);
        if (!isForSale) return;
        const std::string product(engine::enumName(row.productId));
        // The row's cost is for one box: at a cost of 300, the offer for ten asks 3000.
        button.SetPrice({row.cost.ResourceId(), row.cost.resourceNumber * number});
        button.OnBuy(ResourceSpendSourceType::Shop, product, [=] { OnBuy(box, number, product); });
    }

    /// Takes copies: the grant gives the button another action.
    static void OnBuy(ResourceId box, int number, std::string product) {
        Get<SaveLoadManager>().PlayerResourceOperation->AddResource(box, number, ResourceEarnSourceType::ShopNormalBuy,
                                                                    product);
        // One bought box gets the full show, several go straight to the list of results. None was
        // held before, so all that are opened are the ones just bought.
        Open(box, number > 1);
    }

    static void Open(ResourceId box, bool all) {
        // The count may have changed since the button was drawn; with none left the tap does
        // nothing.
        if (BoxRolls::Owned(box) < 1) return;
        if (all)
            OpenModal(ModalIds::CHEST_OPEN_RESULT, make<ChestOpenResultModalData>(box));
        else
            OpenModal(ModalIds::GACHA_PRESENTING, make<GachaPresentingModalData>(box, false));
    }

    /// The others have no place where the button could lead.
    static bool IsWonAtOnePlace(ResourceId box) {
        // OnGoTo has a branch for each of these types, so a new one must be added in both places.
        return box.ResourceType() == ResourceType::PetGachaBox || box.ResourceType() == ResourceType::StageChest;
    }

    void OnGoTo() const {
        if (_currentResourceId.ResourceType() == ResourceType::PetGachaBox)
            engine::run(DataUtils::OpenPetChestAsync());
        else if (_currentResourceId.ResourceType() == ResourceType::StageChest)
            engine::run(DataUtils::OpenHomeAndOpenPopup(ModalIds::CURRENT_WORLD, make<CurrentWorldModalData>(false)));
    }

    FIELDS_AND_BASE(ChestStorageModal, BaseModal, _chestIds, _closeButton, _infoButton, _goToButton, _openOnceButton,
                    _openAllButton, _buyOneButton, _buyTenButton, _titleText, _openOnceText, _openAllText, _buyOneText,
                    _buyTenText, _chestIconImage, _allChestContainer)
};
COMPONENT(ChestStorageModal);

}  // namespace Runtime
