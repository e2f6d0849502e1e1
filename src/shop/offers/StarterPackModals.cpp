/*
 * Sells the starter packs through two separate windows. The newer one gives each pack a tab whose
 * page does the selling, and itself only handles the discount texts, the shared countdown and the
 * farewell. The older one shows all its cards at once and pairs each with a banner that presents a
 * costume and its profit. Both follow a single pack's timer for the whole window.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/types/StatExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/reflect/AtLeast.h"
#include "shop/offers/OfferParts.h"
#include "shop/offers/ShopOfferItemControl.h"
#include "shop/ui/ShopWindowData.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {
namespace {

/// A tab for each of the three starter packs; their pages sell them.
struct ShopOfferStarterPackNewModal : SheetContainerModal<EmptyModalData>, IIAPPackageUI {
    // The position in this list is the index of the tab, its page and its value text alike, so a
    // change of order here must be matched in the markup.
    static constexpr std::array PACKS{IAPProductId::StarterPackAmethyst, IAPProductId::StarterPackTopaz,
                                      IAPProductId::StarterPackRuby};

    Ref<Button> _closeButton;
    engine::AtLeast<PACKS.size(), Ref<CharacterTabToggle>> _toggles;
    engine::AtLeast<PACKS.size(), Ref<Text>> _valueTexts;
    Ref<Countdown> _remainTimeText;

    // Keys run from 0 to 2 and are the same indexes that the toggles hand to LoadSheetByIndex.
    Pages SheetDictionary() const override {
        Pages pages;
        for (int i = 0; i < std::ssize(PACKS); ++i)
            pages[i] = {SheetIds::SHOP_STARTER_PACK, make<ShopStarterPackSheetData>(PACKS[i])};
        return pages;
    }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        // The sheets are set up before the toggles, whose callback loads a sheet by its index.
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        Offer::MarkAsShown(SessionDisplayPopupType::StarterPack);
        // The first pack's timer stands for all three, as the window has only one countdown.
        Offer::Follow(this, Get<GameManager>().TryGetIAPPackageTimer(PACKS[0]));
        for (size_t i = 0; i < PACKS.size(); ++i)
            _valueTexts[i]->setText(ProductWords::Percent(ProductCard::Row(PACKS[i]).valueProfit));
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, 0, show, Life());
    }

    void SetIAPPackageVisual() override {}
    /// The first purchase leads here also before and after the packs' time.
    void UpdateCurrentIAPPackageTime(double remainTotalSeconds) override {
        // At zero or less the countdown is hidden, so a window opened outside the offer's time
        // doesn't show a spent clock.
        _remainTimeText->object().setActive(remainTotalSeconds > 0);
        Offer::ShowTime(*_remainTimeText, remainTotalSeconds);
    }

    // Here the icon flies on each exit, without the tutorial check that the older window makes.
    Task<> WillPopExit(Args) override {
        PlaySfx(SoundIds::UNBOX);
        Offer::FlyHome(FlyIconType::StarterPack, 0.4f);
        return {};
    }

    FIELDS_AND_BASE(ShopOfferStarterPackNewModal, SheetContainerModal, _closeButton, _toggles, _valueTexts,
                    _remainTimeText)
};
COMPONENT(ShopOfferStarterPackNewModal);

// ---- The two older packs, each around a costume. Nothing leads to their window.

struct ShopOfferStarterPackBannerItemControl : BaseWidget {
    Ref<Text> _equipmentNameText, _equipmentRarityText, _mainStatText, _maxMainStatText;
    Ref<Image> _iconImage;
    Ref<ControlContainer> _otherRewards;
    std::vector<Ref<engine::GradientEffect>> _rarityImages;
    std::vector<Ref<engine::DropShadow>> _rarityShadowInsetColors;
    // Filled while running and not set in the markup, hence not among the listed fields.
    LoadedIcon _icon;

    Task<> Initialize(const IAPConfigItem& row) {
        BeginLife();
        const auto costumes = co_await Get<DataConfigManager>().Load<CostumeConfig>();
        const auto rarities = co_await Get<DataConfigManager>().Load<CostumeRarityConfig>();
        // The first reward must be the costume, since its resource id is looked up in the costume
        // table. An empty list throws here, which also keeps the begin() + 1 further down within
        // range.
        const CostumeConfigItem& costume = costumes->GetData(row.rewards.at(0).resourceId);
        const CostumeRarityConfigItem& rarity = rarities->GetData(costume.rarityType, 0);
        // The two texts span the costume's growth: its profit at level 1 and at the highest level
        // of its rarity.
        _mainStatText->setText(ProfitText(rarity, 1));
        _maxMainStatText->setText(ProfitText(rarity, rarity.maxLevel));
        _equipmentRarityText->setText(Words(LocalizeKeys::GetRarity(costume.rarityType)));
        _equipmentNameText->setText(Words(LocalizeKeys::GetEquipmentName(costume.costumeId)));
        RarityTypeExtensions::SetUpRarityFrames(_rarityImages, _rarityShadowInsetColors, costume.rarityType);
        _icon.Show(_iconImage, UISpriteKeys::GetEquipmentIcon(costume.costumeId), Life());
        // The costume is already the banner's centrepiece, so it is left out: of a costume, gems
        // and tickets, only the last two are listed.
        co_await ResourceItemControl::ShowAll(_otherRewards, ResourceRows(row.rewards.begin() + 1, row.rewards.end()));
    }

    static std::string ProfitText(const CostumeRarityConfigItem& rarity, int level) {
        return StatTypeExtensions::GetStatValueText(Gameplay::StatType::AllProfitMultiplier, StatModifyType::BaseBonus,
                                                    rarity.GetBuffProfit(level));
    }

    FIELDS_AND_BASE(ShopOfferStarterPackBannerItemControl, BaseWidget, _equipmentNameText, _equipmentRarityText,
                    _mainStatText, _maxMainStatText, _iconImage, _otherRewards, _rarityImages, _rarityShadowInsetColors)
};
COMPONENT(ShopOfferStarterPackBannerItemControl);

// Cards and banners are filled from the same table row, so price and costume can't disagree. The
// countdown belongs to the window.
struct ShopOfferStarterPackModal : BaseModal<EmptyModalData>, IIAPPackageUI {
    Ref<Button> _closeButton;
    std::vector<Ref<ShopOfferItemControl>> _offerItems;  ///< each holds its banner
    Ref<Countdown> _remainTimeText;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        Offer::MarkAsShown(SessionDisplayPopupType::StarterPack);
        for (const auto& card : _offerItems) {
            const IAPConfigItem& row = ProductCard::Row(card->ProductId());
            co_await card->Initialize(row, {.closesWindow = true});
            // The banner is used without a check, so each card in the markup must have one below
            // it.
            co_await card->object().findBelow<ShopOfferStarterPackBannerItemControl>(true)->Initialize(row);
        }
        // One timer again serves the window: that of StarterPackPremium, whichever cards the
        // markup holds.
        Offer::Follow(this, Get<GameManager>().TryGetIAPPackageTimer(IAPProductId::StarterPackPremium));
        // The callback captures nothing, so it doesn't depend on the window or its cards when it
        // runs.
        WhenClosed([] {
            if (Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(
                    TutorialSoftId::PACK_STARTER))
                Offer::FlyHome(FlyIconType::StarterPack, 0.75f);
        });
    }

    // Nothing to redraw at this level, as the cards have their own UpdateUI.
    void SetIAPPackageVisual() override {}
    void UpdateCurrentIAPPackageTime(double seconds) override { Offer::ShowTime(*_remainTimeText, seconds); }

    FIELDS_AND_BASE(ShopOfferStarterPackModal, BaseModal, _closeButton, _offerItems, _remainTimeText)
};
COMPONENT(ShopOfferStarterPackModal);

}  // namespace
}  // namespace Runtime
