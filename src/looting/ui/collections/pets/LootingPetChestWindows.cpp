/*
 * Offers pet chests as shop cards with a promise of an epic pet, and lists one chest's odds with a
 * button to buy it. The first window polls the looting data once a second for the reset and
 * recounts the draws left when pets change. The second fills in name, face and price at once, then
 * waits for the odds table; buying pays, grants, saves and then opens the presentation, in that
 * order.
 */
#include "core/tables/looting/LootingPetChestConfig.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/CollectionParts.h"
#include "shop/ui/CurrencyCards.h"
#include "ui/common/ItemFace.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {
namespace {

/// Sells the chests of battle pets, and counts the draws until the epic one that is promised.
struct LootingPetChestModal : BaseModal<EmptyModalData> {
    Ref<Text> _descriptionText;
    Ref<Countdown> _remainTimeText;
    std::vector<Ref<ShopGachaItemControl>> _chestCards;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        CloseOnTap(_closeBtn, *this);
        const auto products = co_await Get<DataConfigManager>().Load<ShopNormalConfig>();
        for (const auto& card : _chestCards) card->Initialize(products->GetData(card->ProductId()));
        Listen<ChangeLootingPetsNumberMessage>(LootingScope{}, [this] { UpdateDescription(); });
        _remainTimeText->Show([] { return double(Loot().GetRemainTimeToResetEpicPet()); });
        run(WatchForReset());
    }

    // The loop has no exit of its own and relies on Life() in the delay to end with the window.
    // The first pass comes before any waiting, so the description is there at once; a save follows
    // a reset, not each pass.
    Task<> WatchForReset() {
        for (;;) {
            if (Loot().CheckAndResetEpicPet()) Get<SaveLoadManager>().Save(false, false);
            UpdateDescription();
            co_await engine::delay(1, Life());
        }
    }

    void UpdateDescription() {
        // Shown as at least 1: were the constant 50, 20 draws would give 30, and 50 draws would
        // give 0 but show 1.
        const int left =
            CharacterLootingConstant::PET_CHEST_EPIC_ITEM_DRAW_NUMBER - Loot().LootingPetChestEpicItemDrawNumber();
        _descriptionText->setText(
            formatText(Words("pets_chests_description"), InColor("marked", std::to_string(std::max(left, 1)))));
    }

    FIELDS_AND_BASE(LootingPetChestModal, BaseModal, _descriptionText, _remainTimeText, _chestCards, _closeBtn)
};
COMPONENT(LootingPetChestModal);

/// What a chest holds. It sells the chest too, when it is opened from a card.
struct LootingPetChestInfoModal : BaseModal<LootingPetChestInfoModalData> {
    Ref<Text> _chestNameText;
    Ref<ItemFace> _chestFace;
    std::vector<Ref<RarityTag>> _rateLines;
    Ref<PriceButton> _buyButton;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<LootingPetChestInfoModalData> data) override {
        const ResourceId chest(ResourceType::PetGachaBox, uint16_t(data->selectedPetChestId));
        CloseOnTap(_closeBtn, *this);
        _chestNameText->setText(Words(LocalizeKeys::GetResourceName(chest.ResourceType(), chest.Id())));
        _chestFace->Show(ResourceInfo::Icon(chest), ResourceInfo::Rarity(chest));

        // A productId of None marks a chest shown for its contents alone; the button's parent is
        // then hidden and no price is set.
        const bool isSold = data->normalConfigItem.productId != NormalProductId::None;
        _buyButton->object().parent()->setActive(isSold);
        if (isSold) _buyButton->SetPrice(data->normalConfigItem.cost);
        _buyButton->OnCanPay([data] { OnClickOpenChestButton(data->normalConfigItem); });

        const auto chests = co_await Get<DataConfigManager>().Load<LootingPetChestConfig>();
        std::vector<RarityTag::Rate> rates;
        for (const auto& row : chests->GetData(chest.Id()).rates) rates.push_back({row.rarity, row.petStar, row.rate});
        RarityTag::ShowRates(_rateLines, rates);
    }

    // A failed payment ends it before anything is granted. The save precedes the presentation, so
    // the purchase does not depend on that being watched to its end.
    static void OnClickOpenChestButton(const ShopNormalConfigItem& product) {
        const std::string source(engine::enumName(product.productId));
        if (!Payment::TryPay(product.cost, ResourceSpendSourceType::Shop, source)) return;
        Get<SaveLoadManager>().PlayerResourceOperation->AddResource(product.reward,
                                                                    ResourceEarnSourceType::ShopNormalBuy, source);
        Get<SaveLoadManager>().Save(false, false);
        OpenModal(ModalIds::GACHA_PRESENTING, make<GachaPresentingModalData>(product.reward.ResourceId(), false));
    }

    FIELDS_AND_BASE(LootingPetChestInfoModal, BaseModal, _chestNameText, _chestFace, _rateLines, _buyButton, _closeBtn)
};
COMPONENT(LootingPetChestInfoModal);

}  // namespace
}  // namespace Runtime
