/*
 * Draws skins and skin sets as the small parts that lists and windows are built from. A skin cell
 * gets its fixed look in Fill and its lock and worn mark in UpdateUI, which can be repeated
 * whenever ownership changes. For sets, ShowAll hands each worn set to a tag, and the tag passes
 * it on to its symbol. The number of worn pieces is turned into a set type, which decides whether
 * a symbol shows and on which plate.
 */
#include "looting/ui/skins/LootingSkinCells.h"

#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/types/LootingGearExtensions.h"
#include "engine/graphics/Effects.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/LootingWindow.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(LootingSkinControl);
COMPONENT(LootingSkinSetSymbol);
COMPONENT(LootingSkinSetTag);

void LootingSkinControl::describe(engine::Fields<LootingSkinControl>& f){
    FIELD_LIST(LootingSkinControl, _face, _tierImage, _lockObject, _inUseObject, _inSetObject, _clickButton)}

Task<> LootingSkinControl::Fill(Ref<Data> data) {
    const LootingEquipmentConfigItem& skin = data->configItem;
    // Stored for UpdateUI and for the tap, both of which read it later. A cell that is filled
    // again therefore opens its new skin.
    _skinId = skin.id;
    _face->Show(UISpriteKeys::GetLootingEquipmentIcon(skin.id), SkinTierTypeExtensions::GetRarityType(skin.tierType));
    _tier.Replace({_tierImage}, UISpriteKeys::GetLootingSkinTierIcon(int(skin.tierType)), Life());
    _inSetObject->setActive(skin.haveSet);
    // A locked cell loses the whole button object, so its listener can't be reached.
    _clickButton->object().setActive(!data->lockClick);
    UIExtensions::SetClickListener(
        _clickButton, [this] { GoToWindow(ModalIds::LOOTING_SKIN_INFO, make<LootingSkinInfoModalData>(_skinId)); });
    co_return;
}

void LootingSkinControl::Show(const LootingEquipmentConfigItem& skin, bool lockClick, bool disableAll) {
    // UpdateUI reads the `_skinId` that Fill stores, so no wait may be put ahead of that store.
    run(GenerateAsync(make<Data>(-1, skin, lockClick)));
    UpdateUI(disableAll);
}

void LootingSkinControl::UpdateUI(bool disableAll) {
    // Ownership is asked anew at each call and not kept. A skin that isn't owned shows the lock
    // and never the mark for being worn.
    const bool isOwned = Loot().IsOwnedSkin(_skinId);
    _lockObject->setActive(!disableAll && !isOwned);
    _inUseObject->setActive(!disableAll && isOwned && Loot().IsSkinInUsed(_skinId));
}

namespace {

struct LootingSkinSimpleControl : DataControl<LootingSkinSimpleControlData> {
    Ref<LootingSkinControl> _skinControl;

    Task<> BaseInitialize(Ref<LootingSkinSimpleControlData> data) override {
        // The click is locked: this one is only to be looked at.
        _skinControl->Show(data->configItem, true);
        co_return;
    }

    FIELDS_AND_BASE(LootingSkinSimpleControl, DataControl, _skinControl)
};
COMPONENT(LootingSkinSimpleControl);

}  // namespace

void LootingSkinSetSymbol::describe(engine::Fields<LootingSkinSetSymbol>& f) {
    FIELD_LIST(LootingSkinSetSymbol, _visuals, _icon, _visualContainer)
}

// Type 0 hides the symbol, and the set id is then not used at all. That is why callers can pass 0,
// 0 to clear it.
void LootingSkinSetSymbol::SetUp(int setId, int sameEquipment) {
    const int type = CharacterLootingConstant::GetLootingSkinSetType(sameEquipment);
    // Only a plate whose type matches is shown, and it also gives the icon its colour.
    for (const VisualData& visual : _visuals) {
        visual.visualGameObject->setActive(visual.setType == type);
        if (visual.setType == type) _icon->setColour(visual.iconColor);
    }
    _visualContainer->setActive(type > 0);
    if (type > 0) _loadedIcon.Show(_icon, UISpriteKeys::GetLootingSkinSymbol(setId), destroyToken());
}

void LootingSkinSetTag::describe(engine::Fields<LootingSkinSetTag>& f) {
    FIELD_LIST(LootingSkinSetTag, _symbol, _skinNameText, _skinSetButton)
}

void LootingSkinSetTag::ShowAll(const std::vector<WornSkinSet>& sets, const std::vector<Ref<LootingSkinSetTag>>& tags,
                                Object& noSet, const Ref<engine::GradientFill>& fullSet) {
    // The set type goes along so that the window can open at the step the hero has reached.
    const auto open = [](int setId, int sameEquipment) {
        const int setType = CharacterLootingConstant::GetLootingSkinSetType(sameEquipment);
        GoToWindow(ModalIds::LOOTING_SKIN_SET_INFO, make<LootingSkinSetModalData>(setId, setType, true));
    };
    noSet.setActive(sets.empty());
    // Tags without a set are hidden. Sets beyond the number of tags are not shown.
    for (size_t i = 0; i < tags.size(); ++i) {
        tags[i]->object().setActive(i < sets.size());
        if (i < sets.size()) tags[i]->SetUp(sets[i].SetId, int(sets[i].EquipmentIds.size()), open);
    }
    // Type 1 is a whole set. Only the first entry is looked at, so a whole set must come first in
    // the list to get its plate.
    const bool isComplete =
        !sets.empty() && CharacterLootingConstant::GetLootingSkinSetType(int(sets[0].EquipmentIds.size())) == 1;
    fullSet->object().setActive(isComplete);
    // Must come before the table is asked, as `sets[0]` doesn't exist when no set is worn.
    if (!isComplete) return;
    const auto& set = Get<DataConfigManager>().GetData<LootingSkinSetConfig>()->GetSet(sets[0].SetId);
    RarityTypeExtensions::SetUpImage(fullSet, set.firstColor, set.secondColor);
}

void LootingSkinSetTag::SetUp(int setId, int sameEquipment, OnClick onClick) {
    // Copies the ids and the callback, because the tap comes long after this call has ended. An
    // empty callback makes the tap do nothing.
    UIExtensions::SetClickListener(_skinSetButton, [=] {
        if (onClick) onClick(setId, sameEquipment);
    });
    _symbol->SetUp(setId, sameEquipment);
    _skinNameText->setText(Words(LocalizeKeys::GetSkinSetName(setId)));
}

}  // namespace Runtime
