// Several levels of the loot box at once, for money.
#include "core/messages/LootingMessages.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelUpConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/services/Tracking.h"
#include "looting/ui/box/LootingBoxLevelRarityRateInfo.h"
#include "shop/offers/OfferParts.h"
#include "shop/purchase/IAPManager.h"
#include "shop/ui/OfferWindowData.h"
#include "shop/ui/ProductCards.h"

namespace Runtime {
namespace {

using RateRows = std::vector<Ref<LootingBoxLevelRarityRateInfo>>;

/// What the player could buy now.
struct BoxLevelJump {
    using Find = LootingBoxLevelRarityConfigItem;

    // The members are set in the order they are declared, and later ones use earlier ones: target
    // needs current, which needs looting and table. The whole is a snapshot, so it is made anew
    // for each look at the offer.
    const LootingBoxLevelConfig& table = *Get<DataConfigManager>().GetData<LootingBoxLevelConfig>();
    PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
    // Held to the table's top level, so that a higher level in the save still finds a row.
    int current = std::min(looting.LootingBoxLevel(), table.GetMaxLevel());
    // With five levels for sale and a top level of 100, a box at 20 goes to 25 and one at 98 to
    // 100.
    int target = std::min(current + IAPManager::BOUGHT_BOX_LEVELS, table.GetMaxLevel());
    const IAPConfigItem& product = ProductCard::Row(looting.GetCurrentSuitableIAPLootingBoxLevelUpOffer().iapProductId);

    // At the top level target equals current, so nothing is offered, whatever the shop says.
    bool IsOffered() const { return target > current && Offer::Shop().ShouldShowIAPLootingBoxLevelUp(); }

    // A kind is rarity and star together; a level that doesn't list the pair gives null.
    const Find* At(int level, const Find& kind) const {
        for (const Find& find : table.GetData(level).rarityConfigItems)
            if (find.rarity == kind.rarity && find.star == kind.star) return &find;
        return nullptr;
    }

    // A kind that isn't listed counts the same as one listed with a chance of 0.
    float Chance(int level, const Find& kind) const { return At(level, kind) ? At(level, kind)->chance : 0; }

    /// The later level that first brings it, or 0.
    int UnlockLevel(const Find& kind) const {
        // Takes the first match in the table's order, so the rows must stand by rising level for
        // it to be the lowest.
        const auto first = std::ranges::find_if(table.items, [&](auto& row) { return Chance(row.level, kind) > 0; });
        // At level 20, a kind first found at 30 gives 30, while one first found at 3 gives 0, even
        // if its chance has since dropped to nothing.
        return first != table.items.end() && first->level > current ? first->level : 0;
    }

    /// Of both levels, which need not list the same; without those that the box has outgrown.
    std::vector<Find> AllFinds() const {
        // Starts with a copy of the current level's list; kinds that only the target lists are
        // added at its end.
        std::vector<Find> finds = table.GetData(current).rarityConfigItems;
        for (const Find& find : table.GetData(target).rarityConfigItems)
            if (!At(current, find)) finds.push_back(find);
        std::erase_if(finds, [this](const Find& find) {
            // All three must fail for a kind to go. On a jump from 20 to 25, a listed kind that
            // first comes at 30 has no chance at either level, yet stays, to be shown with its
            // unlock level.
            return Chance(current, find) <= 0 && Chance(target, find) <= 0 && UnlockLevel(find) == 0;
        });
        return finds;
    }

    // Only what the box can really give after the jump, without kinds that are still to be
    // unlocked.
    std::vector<Find> TargetFinds() const {
        std::vector<Find> finds = table.GetData(target).rarityConfigItems;
        std::erase_if(finds, [](const Find& find) { return find.chance <= 0; });
        return finds;
    }

    /// With too few rows, the rarest.
    void ShowRates(const RateRows& rows, std::vector<Find> finds) const {
        // Cuts from the front, which relies on the lists running from common to rare: of 8 finds
        // for 6 rows the first two go.
        if (finds.size() > rows.size()) finds.erase(finds.begin(), finds.end() - std::ssize(rows));
        for (size_t i = 0; i < rows.size(); ++i) {
            // Rows left over are hidden, and shown again when a later offer needs them, as the
            // same rows serve every refresh.
            rows[i]->object().setActive(i < finds.size());
            if (i >= finds.size()) continue;
            rows[i]->ShowKind(finds[i]);
            rows[i]->UpdateInfo(Chance(current, finds[i]), Chance(target, finds[i]), false, UnlockLevel(finds[i]));
        }
    }
};

// The card in the shop. It rebuilds itself from a new BoxLevelJump when the box has risen and when
// the offer comes or goes.
struct ShopLootingBoxLevelUpItemControl : ProductCard {
    std::vector<Ref<Button>> _infoButtons;
    Ref<Text> _levelText;
    RateRows _rateInfos;
    FirebaseSourceUI _sourceUi = FirebaseSourceUI::SHOP_SCREEN;

    Task<> SetUp() override {
        BeginLife();
        // A new level moves the target and may change the product, so the card is filled again
        // even if it stays visible.
        Listen<UpgradedLootingBoxMessage>(LootingScope{}, [this] { run(UpdateState()); });
        Listen<TickSecondMessage>(DataScope{}, [this] {  // nothing is sold while the box is rising
            // Checked every second but refreshed only when the offer and the card's visibility
            // disagree.
            if (BoxLevelJump().IsOffered() != object().active()) run(UpdateState());
        });
        for (const Ref<Button>& button : _infoButtons) UIExtensions::SetClickListener(button, [this] { OnInfo(); });
        return UpdateState();
    }

    Task<> UpdateState() {
        const BoxLevelJump jump;
        ShowIf(jump.IsOffered());
        // A hidden card keeps its old contents; they are replaced before it matters, when the
        // offer returns.
        if (!jump.IsOffered()) return {};
        _levelText->setText(formatText(Words("jump_to_level"), jump.target));
        jump.ShowRates(_rateInfos, jump.TargetFinds());
        return Fill(jump.product, {.scene = GameSceneType::DefaultGame});
    }

    void OnInfo() const {
        Get<FirebaseManager>().LogVisitPackScreen(std::string(engine::enumName(_sourceUi)), "looting_box_level_up");
        OpenModal(ModalIds::SHOP_OFFER_LOOTING_BOX_LEVEL_UP, make<ShopLootingBoxLevelUpModalData>("shop"));
    }

    FIELDS_AND_BASE(ShopLootingBoxLevelUpItemControl, ProductCard, _infoButtons, _levelText, _rateInfos, _sourceUi)
};
COMPONENT(ShopLootingBoxLevelUpItemControl);

// The window that compares the current level with the target. Like the card it follows the box and
// the clock, but it stays open without an offer and shows a notice in place of the pack.
struct ShopLootingBoxLevelUpModal : BaseModal<ShopLootingBoxLevelUpModalData> {
    Ref<Button> _closeButton;
    Ref<ProductCard> _pack;
    Ref<Object> _noPack;
    Ref<Text> _callToActionText, _currentLevelText, _nextLevelText;
    RateRows _rarityRatesInfo;

    Task<> BaseInitialize(Ref<ShopLootingBoxLevelUpModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        Offer::MarkAsShown(SessionDisplayPopupType::LootingBoxLevelUp);
        // The source is copied into the listeners, because they run long after this call has
        // returned.
        Listen<UpgradedLootingBoxMessage>(LootingScope{}, [this, source = data->source] { run(ShowOffer(source)); });
        Listen<TickSecondMessage>(DataScope{}, [this, source = data->source] {
            // The pack's visibility records whether the last ShowOffer found an offer, so only a
            // change leads to a refresh.
            if (BoxLevelJump().IsOffered() != _pack->object().active()) run(ShowOffer(source));
        });
        return ShowOffer(data->source);
    }

    Task<> ShowOffer(const std::string& source) {
        const BoxLevelJump jump;
        // The pack and the notice are switched as a pair, so that exactly one of them is visible.
        _pack->object().setActive(jump.IsOffered());
        _noPack->setActive(!jump.IsOffered());
        if (!jump.IsOffered()) return {};
        _currentLevelText->setText(formatText(Words("looting_box_current_level"), LevelText(jump.current)));
        _nextLevelText->setText(formatText(Words("looting_box_next_level"), LevelText(jump.target)));
        ShowCallToAction(jump.target, source);
        // Takes AllFinds where the card takes TargetFinds: the comparison also needs kinds that
        // the jump loses and kinds that unlock later.
        jump.ShowRates(_rarityRatesInfo, jump.AllFinds());
        return _pack->Show(jump.product, {.closesWindow = true, .closesAtOnce = true});
    }

    /// A translation that doesn't fit is reported, and the offer stands without it.
    void ShowCallToAction(int target, const std::string& source) {
        try {
            _callToActionText->setText(formatText(Words("instant_upgrade_to_level"), target));
        } catch (const std::exception&) {
            engine::the<engine::Analytics>().logEvent("bug_looting_box",
                                                      {{"order", 3}, {"info", source}, {"null_value", ""}});
        }
    }

    FIELDS_AND_BASE(ShopLootingBoxLevelUpModal, BaseModal, _closeButton, _pack, _noPack, _callToActionText,
                    _currentLevelText, _nextLevelText, _rarityRatesInfo)
};
COMPONENT(ShopLootingBoxLevelUpModal);

}  // namespace
}  // namespace Runtime
