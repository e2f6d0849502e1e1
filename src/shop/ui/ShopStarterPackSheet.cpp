/*
 * Fills a page for one starter pack from the product it is handed. The product picks the
 * decoration and the tier tag, and its table row fills the pack's card. The first skin among the
 * rewards then stands for the whole set: it is shown as the main item and leads to the set's name,
 * its info window and the look of the hero.
 */
#include "app/ui/Window.h"
#include "characters/preview/FigurePreviews.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "engine/reflect/AtLeast.h"
#include "looting/ui/LootingWindowData.h"
#include "shop/ui/ProductCards.h"
#include "shop/ui/ShopWindowData.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

/// One of the three starter packs, with a hero who wears its set of skins.
struct ShopStarterPackSheet : BaseSheet<ShopStarterPackSheetData> {
    static constexpr int MODEL_CHARACTER = 4;

    Ref<ProductCard> _pack;
    Ref<Text> _setNameText;
    Ref<Button> _infoSkinButton;
    Ref<HeroPreview> _preview;
    Ref<Object> _normalSkinTierTag, _specialSkinTierTag;
    Ref<ResourceItemControl> _mainResourceItemControl;
    engine::AtLeast<3, Ref<Object>> _decorations;  ///< amethyst, topaz, and the rest

    Task<> BaseInitialize(Ref<ShopStarterPackSheetData> data) override {
        const IAPConfigItem& row = ProductCard::Row(data->productId);
        Decorate(data->productId);
        co_await _pack->Show(row, {.closesWindow = true, .scene = GameSceneType::DefaultGame});
        // The row needs a LootingSkin among its rewards, as both the main item and the set are
        // found through it.
        const ResourceData& skin = FirstRow(row.rewards, &ResourceData::resourceType, ResourceType::LootingSkin);
        co_await MemoryExtensions::InitializeControl(_mainResourceItemControl, make<ResourceItemControl::Data>(skin));
        co_await ShowSet(
            Get<DataConfigManager>().GetData<LootingSkinSetConfig>()->GetSetIncludeEquipmentId(skin.resourceId));
    }

    void Decorate(IAPProductId product) {
        using enum IAPProductId;
        // The two tags exclude each other: ruby alone has the special one.
        _specialSkinTierTag->setActive(product == StarterPackRuby);
        _normalSkinTierTag->setActive(product != StarterPackRuby);
        // Topaz gives 1, so group 1 is shown while 0 and 2 are hidden. Products other than
        // amethyst and topaz share group 2, and groups beyond that stay hidden.
        const size_t shown = product == StarterPackAmethyst ? 0 : product == StarterPackTopaz ? 1 : 2;
        for (size_t group = 0; group < _decorations.size(); ++group) _decorations[group]->setActive(group == shown);
    }

    Task<> ShowSet(const LootingSkinSetConfigItem& set) {
        _setNameText->setText(Words(LocalizeKeys::GetSkinSetName(set.id)));
        // The listener keeps a copy of the id alone, so it doesn't depend on the set reference
        // after this method has returned.
        UIExtensions::SetClickListener(_infoSkinButton, [setId = set.id] {
            engine::run(Route::Follow(
                Route::Window(ModalIds::LOOTING_SKIN_SET_INFO, make<LootingSkinSetModalData>(setId, 0, true))));
        });
        HeroLook look{.characterId = MODEL_CHARACTER};
        // The hero wears each piece that the set lists, whether or not the pack itself contains
        // it.
        for (const LootingEquipmentId& piece : set.equipmentIds) look.gearIds.push_back(piece.equipmentId);
        return _preview->ShowHero(look, Life());
    }

    FIELDS_AND_BASE(ShopStarterPackSheet, BaseSheet, _pack, _setNameText, _infoSkinButton, _preview, _normalSkinTierTag,
                    _specialSkinTierTag, _mainResourceItemControl, _decorations)
};
COMPONENT(ShopStarterPackSheet);

}  // namespace
}  // namespace Runtime
