/*
 * Draws a helper in costume and wires the buttons that invite one. For the card, each slot looks
 * up the costume of its own type and returns its id, and the collected ids dress the figure in the
 * preview, while the gear's sums supply the profit text. For the buttons, the free, gem and ad
 * paths all end in the same invite step, which saves when the invitation is accepted. What a tier
 * offers and whether it may be invited is asked from the player's helper data through Helpers().
 */
#include "features/helper/HelperCard.h"

#include "characters/preview/FigurePreviews.h"
#include "characters/ui/CostumeWindow.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "core/tables/features/HelperConfig.h"
#include "core/util/Constants.h"
#include "core/util/CostumeIds.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/IAAManager.h"
#include "ui/routes/Route.h"

namespace Runtime {

PlayerHelperOperation& Helpers() { return *Get<SaveLoadManager>().PlayerHelperOperation; }

// A stat that no costume gives has no entry, and callers who read it with [] get 0.
std::map<Gameplay::StatType, float> SumHelperGear(const DummyHelperConfigItem& helper) {
    std::map<Gameplay::StatType, float> sums;
    for (const auto& [id, level] : helper.equipments) {
        // The level matters to the profit of the rarity alone; the buffs count at their table
        // value. Both can meet in one sum: 0.5 from the rarity and a buff of 0.2 on
        // AllProfitMultiplier make 0.7.
        sums[Gameplay::StatType::AllProfitMultiplier] += RarityRowOf(*SampleCostume(id)).GetBuffProfit(level);
        for (const StatBuffItem& buff : CostumeRow(id).buffs) sums[buff.statType] += buff.statBuffValue;
    }
    return sums;
}

// ---- The card

/// One of the helper's four places for costumes. Without a button it only tells kind and rarity.
class InviteEquipmentHolderControl : public engine::Component {
public:
    /// Answers the costume that is worn here, or 0.
    int Show(const DummyHelperConfigItem& helper) {
        const CostumeType type = CostumePositionTypeExtenstions::GetCostumeType(_positionType);
        // Costumes are matched by type, not by their place in the list, and the first match wins.
        const auto worn = std::ranges::find(helper.equipments, type, [](const DummyHelperEquipmentItem& item) {
            return CostumeConfigExtensions::GetCostumeType(item.equippedEquipmentId);
        });
        const bool isFilled = worn != helper.equipments.end();
        _holderObject->setActive(!isFilled);
        _face->object().setActive(isFilled);
        // HelperCard::Show takes 0 as an empty slot and leaves it out of the preview.
        if (!isFilled) return 0;

        const int id = worn->equippedEquipmentId, level = worn->equippedEquipmentLevel;
        if (!_clickButton) {
            _face->Show(UISpriteKeys::GetEquipmentTypeIcon(type), CostumeRow(id).rarityType);
            return id;
        }
        ShowCostume(*_face, *SampleCostume(id, level));
        // Id and level are captured as values, because the iterator points into the caller's
        // helper, which may be gone when the player taps.
        UIExtensions::SetClickListener(_clickButton, [id, level] {
            OpenModal(ModalIds::EQUIPMENT_INFO, make<EquipmentInfoModalData>(id, 0, true, level));
        });
        return id;
    }

    static void describe(engine::Fields<InviteEquipmentHolderControl>& f) {
        FIELD_LIST(InviteEquipmentHolderControl, _positionType, _holderObject, _face);
        OPTIONAL_LIST(InviteEquipmentHolderControl, _clickButton);
    }

private:
    CostumePositionType _positionType{};
    Ref<Object> _holderObject;
    Ref<ItemFace> _face;
    Ref<Button> _clickButton;
};
COMPONENT(InviteEquipmentHolderControl);

COMPONENT(HelperCard);

void HelperCard::describe(engine::Fields<HelperCard>& f) {
    FIELD_LIST(HelperCard, _preview, _normalOrthoSize, _eventOrthoSize, _nameText, _profitText, _gearSlots);
}

void HelperCard::Show(const DummyHelperConfigItem& helper) {
    BeginLife();
    _nameText->setText(helper.name);
    _profitText->setText(BonusText(SumHelperGear(helper)[Gameplay::StatType::AllProfitMultiplier]));
    std::vector<int32_t> worn;
    for (const Ref<InviteEquipmentHolderControl>& slot : _gearSlots)
        if (const int costumeId = slot->Show(helper)) worn.push_back(costumeId);
    // The fields hold half the visible size, hence the doubling: 1.2 gives a view of 2.4.
    _preview->view = 2 * (Get<GameplayManager>().IsInEventWorld() ? _eventOrthoSize : _normalOrthoSize);
    // Started without waiting, so name, profit and slots are there before the figure may be.
    run(_preview->ShowCharacter(CharacterHelper::SKIN, worn, Life()));
}

// ---- Inviting

namespace {

// Used for the label and for the payment, so the player is charged from the same setting that the
// button shows.
ResourceData InvitePrice() {
    return {MoneyType::Gem, Get<DataConfigManager>().GetData<HelperConfig>()->Data().helperAskGemCost};
}

bool CanInvite(int tierId) { return Helpers().WhyNotInvite(tierId) == Refusal::None; }

// Answers true if the gems were taken. If they don't suffice, it tells the player, leads to the
// gem shop and answers false, so no invitation follows. The tier needs a candidate, whose id goes
// along with the payment.
bool PayForCandidate(int tierId) {
    if (Payment::CanPay(InvitePrice()))
        return Payment::TryPay(InvitePrice(), ResourceSpendSourceType::InviteHelper,
                               std::to_string(Helpers().TryGetHelperConfigItem(tierId)->id));
    ShowToast(Words(LocalizeKeys::KEY_NOT_ENOUGH_RESOURCE));
    engine::run(Route::Follow(Route::Scene(GameSceneType::ShopPanelBuyGem)));
    return false;
}

}  // namespace

COMPONENT(InviteButtons);

void InviteButtons::describe(engine::Fields<InviteButtons>& f) {
    FIELD_LIST(InviteButtons, _freeButton, _gemButton, _adsButton);
}

void InviteButtons::Offer(int tierId, std::function<void()> onAdFailed) {
    BeginLife();
    // A tier that is none of these three leaves all the buttons hidden.
    _freeButton->object().setActive(tierId == HelperConstants::FREE_TIER);
    _gemButton->object().setActive(tierId == HelperConstants::GEM_TIER);
    _adsButton->object().setActive(tierId == HelperConstants::ADS_TIER);
    _gemButton->get<PriceButton>()->SetPrice(InvitePrice());

    // Captures the tier alone and touches no widget, so it can still run when the window is gone.
    // A refused invitation saves nothing.
    const auto invite = [tierId] {
        if (Helpers().StartInvite(tierId) == Refusal::None) Get<SaveLoadManager>().Save();
    };
    // Only the failure is bound to the open window, since that callback belongs to the window's
    // owner.
    const auto onAdEnd = [invite, fail = IfStillOpen(std::move(onAdFailed))](const IAACallbackData& result) {
        result.isSucceed ? invite() : fail();
    };
    _freeButton->SetClickListener(invite);
    _gemButton->SetClickListener([tierId, invite] {
        // The order matters: a refusal is found before gems are spent, and the invitation starts
        // only after the payment went through.
        if (CanInvite(tierId) && PayForCandidate(tierId)) invite();
    });
    _adsButton->SetClickListener([tierId, onAdEnd] {
        const RewardAdsType placement = Get<GameplayManager>().IsInEventWorld()
                                            ? RewardAdsType::InviteHelperInWorldEvent
                                            : RewardAdsType::InviteHelper;
        // When the invitation is refused, the second half isn't evaluated, so neither an ad nor
        // the toast appears. The toast is for an ad that could not be shown.
        if (CanInvite(tierId) && !Get<IAAManager>().ShowAdsRewards(placement, onAdEnd, 0, 0))
            UIManager::ShowNoAdsToast();
    });
}

}  // namespace Runtime
