// What a box may hold. These windows only read tables, and don't follow changes while they are open.
#include "app/ui/Window.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/StageChestConfig.h"
#include "data/operations/characters/BoxRolls.h"
#include "engine/graphics/Effects.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemVariants.h"
#include "ui/rewards/GachaRateContent.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/rewards/storage/RateWords.h"

namespace Runtime {
namespace {

/// Fails, and so keeps the window shut, for a box that the tables lack.
Task<> RequireBox(ResourceId box) {
    // The list of boxes comes from the tables, so they have to be loaded before the check.
    co_await BoxRolls::LoadTables();
    // Callers await this before they fill any field, so an unknown id ends the initialisation by
    // the exception instead of showing a half-filled window.
    if (std::ranges::count(BoxRolls::Boxes({box.ResourceType()}), box) == 0)
        throw std::runtime_error("the tables have no box " + std::to_string(box.Id()));
}

// Returns a reference to the loaded table, not a copy, so callers must copy a row's list before
// they change it, as LoadRaritiesInfo does.
template <class Table>
const Table& RatesTable() {
    return *Get<DataConfigManager>().GetData<Table>();
}

// Wraps each resource in the data of a scroller cell and hands the whole list over at once. The
// index is the number of cells so far, read before the new one is added: 0, 1, 2 and so on.
Task<> ListThings(Ref<BaseUnlimitedScroller> list, const char* cell, const ResourceRows& things) {
    std::vector<Ref<CellData>> cells;
    for (const ResourceData& thing : things)
        cells.push_back(
            make<ResourceUnlimitedItemControl::Data>(int(cells.size()), make<ResourceItemControl::Data>(thing)));
    return list->Generate(cell, std::move(cells));
}

/// The box's special survivors of a rarity, in its order.
ResourceRows SpecialsOf(const CharacterGachaBoxConfigItem& box, RarityType rarity) {
    // Only the ids stand in the box's row; the rarity has to be looked up in the character table
    // for each. The result is empty if no special has the wanted rarity.
    ResourceRows cards;
    for (const SpecialCharacterId& special : box.specialCharacterIds)
        if (RatesTable<CharacterConfig>().GetItem(special.specialCharacterId).rarityType == rarity)
            cards.emplace_back(ResourceType::Skin, special.specialCharacterId, 1);
    return cards;
}

}  // namespace

// ---- Costumes

struct GachaRateModal : BaseModal<GachaRateModalData> {
    Ref<Button> _closeButton;
    Ref<Text> _titleText;
    Ref<GachaRateContent> _content;

    Task<> BaseInitialize(Ref<GachaRateModalData> data) override {
        // The window's data carries a bare id, so the type is added here to make the full key that
        // names and checks need.
        const ResourceId box(ResourceType::GachaBox, uint16_t(data->gachaBoxId));
        // Comes first, because the name and the row below are looked up by this id.
        co_await RequireBox(box);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _titleText->setText(ResourceInfo::Name(box));
        // The content control gets the box's table row and builds the rates from it.
        co_await _content->Initialize(RatesTable<ChestConfig>().GetData(box.Id()));
    }

    FIELDS_AND_BASE(GachaRateModal, BaseModal, _closeButton, _titleText, _content)
};
COMPONENT(GachaRateModal);

/// Every costume of a rarity, or its blueprint. A tap shows it.
struct CostumeShowCaseModal : BaseModal<CostumeShowCaseModalData> {
    Ref<Button> _closeButton;
    Ref<Text> _titleText;
    Ref<BaseUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<CostumeShowCaseModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // The same flag decides the words here and the resource type of the cells below, so title
        // and list can't disagree.
        _titleText->setText(formatText(Words(data->isBlueprint ? "showcase_blueprints" : "showcase_costumes"),
                                       Words(LocalizeKeys::GetRarity(data->rarityType))));
        ResourceRows costumes;
        // Goes through the whole costume table, in the map's order, and keeps the matching rarity.
        // A blueprint shares the id of its costume; only the type differs.
        for (const auto& [id, costume] : RatesTable<CostumeConfig>().map)
            if (costume.rarityType == data->rarityType)
                costumes.emplace_back(data->isBlueprint ? ResourceType::Blueprint : ResourceType::Costume, id, 1);
        return ListThings(_scroller, ControlIds::EQUIPMENT_DEMO, costumes);
    }

    FIELDS_AND_BASE(CostumeShowCaseModal, BaseModal, _closeButton, _titleText, _scroller)
};
COMPONENT(CostumeShowCaseModal);

// ---- Stage chests

struct StageChestRateItemControlData : engine::Shared {
    // A possible reward and its rate. It names no amount, which the control shows as a question
    // mark.
    StageChestRateItemControlData(ResourceId resourceId, float rate) : resourceId(resourceId), rate(rate) {}
    ResourceId resourceId;
    float rate;
};

struct StageChestRateItemControl : DataControl<StageChestRateItemControlData> {
    Ref<Text> _rateText, _valueText;
    Ref<ResourceItemControl> _itemControl;

    Task<> BaseInitialize(Ref<StageChestRateItemControlData> data) override {
        _rateText->setText(RateText(data->rate));
        // The item control wants an amount, so it gets 1 as a placeholder; the text below shows
        // the player that the real one is open.
        co_await MemoryExtensions::InitializeControl(_itemControl,
                                                     make<ResourceItemControl::Data>(data->resourceId, 1));
        _valueText->setText("?");
    }

    FIELDS_AND_BASE(StageChestRateItemControl, BaseControl, _rateText, _valueText, _itemControl)
};
COMPONENT(StageChestRateItemControl);

// Splits the contents of a stage chest in two: what is guaranteed, and the bonuses, where rows
// with a rate are followed by the event's rewards.
struct StageChestRateModal : BaseModal<StageChestRateModalData> {
    Ref<Button> _closeButton;
    Ref<Text> _titleText;
    Ref<Image> _iconImage;
    Ref<Object> _bonusGo;
    Ref<ControlContainer> _guaranteedContainer, _bonusContainer;
    LoadedIcon _icon;

    Task<> BaseInitialize(Ref<StageChestRateModalData> data) override {
        const ResourceId box(ResourceType::StageChest, uint16_t(data->chestId));
        // Awaited before the row is taken, since the tables may not be loaded yet and the id may
        // be unknown.
        co_await RequireBox(box);
        const StageChestConfigItem& chest = RatesTable<StageChestConfig>().GetData(box.Id());
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _titleText->setText(ResourceInfo::Name(box));
        _icon.Replace({_iconImage}, ResourceInfo::Icon(box), Life());
        co_await ResourceItemControl::ShowAll(_guaranteedContainer, chest.guaranteedRewards);
        for (const StageChestRateConfigItem& row : chest.rates) {
            // Rows that aren't marked for display are left out of the list together with their
            // rate.
            if (!row.isShow) continue;
            const ResourceId thing(row.resourceType, uint16_t(row.resourceId));
            const Args args{make<StageChestRateItemControlData>(thing, row.rate)};
            co_await _bonusContainer->show({ControlIds::STAGE_CHEST_RATE_ITEM, false}, args);
        }
        // Event bonuses join the same container after the rated rows, but as plain items without a
        // rate.
        const ResourceRows bonuses = BoxRolls::EventBonuses(box);
        for (const ResourceData& bonus : bonuses) {
            const Args args{make<ResourceItemControl::Data>(bonus)};
            co_await _bonusContainer->show({ControlIds::RESOURCE_ITEM, false}, args);
        }
        // Decided only after both loops, because either of them can fill the container: the group
        // is hidden when there is neither a shown row nor an event bonus.
        _bonusGo->setActive(_bonusContainer->count() > 0);
    }

    FIELDS_AND_BASE(StageChestRateModal, BaseModal, _closeButton, _titleText, _iconImage, _bonusGo,
                    _guaranteedContainer, _bonusContainer)
};
COMPONENT(StageChestRateModal);

// ---- Survivors

struct CharacterGachaRarityRateInfo : engine::Component {
    Ref<engine::GradientEffect> _rarityTextImage;
    Ref<engine::DropShadow> _rarityShadow;
    Ref<Text> _rateText, _rarityDescriptionText;
    Ref<Button> _infoButton;

    // Fills one line for a rarity. The modal passes the action, so this component needs to know
    // nothing about boxes.
    void UpdateInfo(RarityType rarity, float rate, std::function<void(RarityType)> onClickAction) {
        _rateText->setText(RateText(rate));
        RarityTypeExtensions::SetUpRarityFrames({_rarityTextImage}, {_rarityShadow}, rarity);
        // The rarity and the action are copied into the listener, as both parameters are gone when
        // the tap comes.
        UIExtensions::SetClickListener(_infoButton, [=] { onClickAction(rarity); });
        _rarityDescriptionText->setText(formatText(Words(LocalizeKeys::GetRaritySurvivorDescription(rarity)),
                                                   RarityTypeExtensions::GetRarityColorString(rarity)));
    }

    FIELDS(CharacterGachaRarityRateInfo, _rarityTextImage, _rarityShadow, _rateText, _rarityDescriptionText,
           _infoButton)
};
COMPONENT(CharacterGachaRarityRateInfo);

// Shows the rates by rarity of a survivor box, then the event's bonuses and the special survivors.
// Each rarity line leads on to CharacterListByRarityModal with the same box id.
struct CharacterGachaRateModal : BaseModal<CharacterGachaRateModalData> {
    Ref<Image> _icon;
    Ref<Text> _chestNameText, _descriptionText;
    Ref<Button> _closeButton;
    // A fixed set of lines from the layout; LoadRaritiesInfo fills as many as there are rates and
    // hides the others.
    std::vector<Ref<CharacterGachaRarityRateInfo>> _rateControls;
    Ref<Object> _bonusGroup, _specialGroup;
    Ref<ControlContainer> _bonusContainer, _specialCharacterContainer;
    LoadedIcon _loadedIcon;

    Task<> BaseInitialize(Ref<CharacterGachaRateModalData> data) override {
        const ResourceId box(ResourceType::CharacterGachaBox, uint16_t(data->boxId));
        co_await RequireBox(box);
        const CharacterGachaBoxConfigItem& row = RatesTable<CharacterGachaBoxConfig>().GetData(box.Id());
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _chestNameText->setText(ResourceInfo::Name(box));
        _descriptionText->setText(formatText(Words("number_of_survivors"), row.itemNumber));
        _loadedIcon.Replace({_icon}, ResourceInfo::Icon(box), Life());
        LoadRaritiesInfo(row);

        const ResourceRows bonuses = BoxRolls::EventBonuses(box);
        // With no event bonus the whole group disappears, heading included if it lies inside.
        _bonusGroup->setActive(!bonuses.empty());
        co_await ResourceItemControl::ShowAll(_bonusContainer, bonuses);

        ResourceRows specials;
        // The outer order is by rarity, from ultimate down to epic; within one rarity the order of
        // the box's row is kept.
        for (const RarityType rarity : {RarityType::Ultimate, RarityType::Legendary, RarityType::Epic})
            std::ranges::copy(SpecialsOf(row, rarity), std::back_inserter(specials));
        _specialGroup->setActive(!row.specialCharacterIds.empty());
        co_await ResourceItemControl::ShowAll(_specialCharacterContainer, specials);
    }

    // Turns the box's rates into lines, the highest rarity first.
    void LoadRaritiesInfo(const CharacterGachaBoxConfigItem& box) {
        // A copy, because the row belongs to the shared table and the list is trimmed and sorted
        // here.
        auto rates = box.rates;
        // Rarities that can't be drawn get no line. Removing them before sorting keeps the indexes
        // below free of gaps.
        std::erase_if(rates, [](const auto& rate) { return rate.boxRate <= 0; });
        // Sorts by descending rarity value; entries of the same rarity keep the table's order.
        std::ranges::stable_sort(rates, std::greater(), &CharaccterGachaBoxRateConfigItem::boxRarityType);
        // Captures only the box id, by value, so the listeners don't depend on the row or on this
        // call. The rarity is filled in by the line that is tapped.
        const auto list = [boxId = box.gachaBoxId](RarityType rarity) {
            OpenModal(ModalIds::CHARACTER_LIST_BY_RARITY, make<CharacterListByRarityModalData>(boxId, rarity));
        };
        for (size_t i = 0; i < _rateControls.size(); ++i) {
            _rateControls[i]->object().setActive(i < rates.size());
            if (i < rates.size()) _rateControls[i]->UpdateInfo(rates[i].boxRarityType, rates[i].boxRate, list);
        }
    }

    FIELDS_AND_BASE(CharacterGachaRateModal, BaseModal, _icon, _chestNameText, _descriptionText, _closeButton,
                    _rateControls, _bonusGroup, _specialGroup, _bonusContainer, _specialCharacterContainer)
};
COMPONENT(CharacterGachaRateModal);

/// Every survivor of a rarity in a box, also those whom the player's stage can't draw yet.
struct CharacterListByRarityModal : BaseModal<CharacterListByRarityModalData> {
    Ref<BaseUnlimitedScroller> _normalScroller, _eventScroller;
    Ref<Object> _specialGroup;
    Ref<Text> _titleText;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<CharacterListByRarityModalData> data) override {
        co_await RequireBox({ResourceType::CharacterGachaBox, uint16_t(data->boxId)});
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _titleText->setText(formatText(Words("showcase_survivors"), Words(LocalizeKeys::GetRarity(data->rarityType))));
        // Filtered by the same rarity as the normal list, so the group below is shown only if the
        // box has a special survivor of just this rarity.
        const ResourceRows specials =
            SpecialsOf(RatesTable<CharacterGachaBoxConfig>().GetData(data->boxId), data->rarityType);
        _specialGroup->setActive(!specials.empty());

        // The normal list comes from the character table and not from the box: it takes whoever
        // can be collected, isn't kept out of the normal pool and has the rarity. It is therefore
        // the same for each box.
        ResourceRows survivors;
        for (const auto& [id, row] : RatesTable<CharacterConfig>().map)
            if (!row.ignoredNormalPool && row.canCollect && row.rarityType == data->rarityType)
                survivors.emplace_back(ResourceType::Skin, id, 1);
        co_await ListThings(_normalScroller, ControlIds::RESOURCE_ITEM_UNLIMITED, survivors);
        // The event list is filled only when its group is visible.
        if (!specials.empty()) co_await ListThings(_eventScroller, ControlIds::RESOURCE_ITEM_UNLIMITED, specials);
    }

    FIELDS_AND_BASE(CharacterListByRarityModal, BaseModal, _normalScroller, _eventScroller, _specialGroup, _titleText,
                    _closeButton)
};
COMPONENT(CharacterListByRarityModal);

}  // namespace Runtime
