/*
 * Sells the shop's items that cost in-game currency: amounts such as gold, boxes, and boosts that
 * run for a time. A card looks up its config row by `_productId` and passes it to its Initialize,
 * which goes through CurrencyCard::Offer for the price, the worlds it shows in and the buy button.
 * A paid tap comes back through the virtual OnPaid, where the card grants its reward or starts its
 * boost. Offer has to run before the rest, because listeners, icon loads and timer registrations
 * belong to the life that it begins.
 */
#include "shop/ui/CurrencyCards.h"

#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/util/Constants.h"
#include "core/util/CurrentStage.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "looting/ui/LootingWindowData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/Lessons.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

COMPONENT(ShopNormalItemControl);
COMPONENT(ShopGachaItemControl);

void CurrencyCard::describe(engine::Fields<CurrencyCard>& f) {
    f.base<ShopCard>();
    FIELD_LIST(CurrencyCard, _productId, _buyBtn)
    OPTIONAL_LIST(CurrencyCard, _infoButton, _nameText)
}

std::string CurrencyCard::SourceId() const { return std::string(engine::enumName(_productId)); }

void CurrencyCard::Offer(int unlockWorldId, int limitDisplayWorldId, const ResourceData& cost,
                         ResourceSpendSourceType source) {
    BeginLife();
    const int world = Get<SaveLoadManager>().PlayerWorldOperation->CurrentWorldId();
    // With an unlock world of 3 and a limit of 5 the card shows in worlds 3 and 4; with a limit of
    // 0 it shows from 3 onwards.
    ShowIf(world >= unlockWorldId && (limitDisplayWorldId == 0 || world < limitDisplayWorldId));
    if (_nameText) _nameText->setText(Words(LocalizeKeys::GetShopItemName(_productId)));
    _buyBtn->SetPrice(cost);
    _buyBtn->OnBuy(source, SourceId(), [this] { OnPaid(); });
    if (_infoButton) UIExtensions::SetClickListener(_infoButton, [this] { OnInfoClick(); });
}

// ---- What the table of items sells

void NormalProductCard::describe(engine::Fields<NormalProductCard>& f) {
    f.base<CurrencyCard>();
    FIELD_LIST(NormalProductCard, _isUpdatedIcons)
    OPTIONAL_LIST(NormalProductCard, _icon)
}

Task<> NormalProductCard::SetUp() {
    Initialize(Get<DataConfigManager>().GetData<ShopNormalConfig>()->GetData(_productId));
    return {};
}

// Takes the id from the row as well, so a caller can hand over a row directly without going
// through SetUp.
void NormalProductCard::Initialize(const ShopNormalConfigItem& configItem) {
    _configItem = configItem;
    _productId = configItem.productId;
    // `_productId` has to be set by now, since Offer derives both the name and the source id from
    // it.
    Offer(configItem.unlockWorldId, configItem.limitDisplayWorldId, configItem.cost, ResourceSpendSourceType::Shop);
    if (_isUpdatedIcons) LoadIcon();
}

void NormalProductCard::LoadIcon() {
    if (_icon) _loadedIcon.Show(_icon, ResourceInfo::Icon(_configItem.reward.ResourceId()), Life());
}

// Grants and shows the reward but doesn't save. The buy button saves after OnPaid, and the tap on
// the free gold saves for itself.
void NormalProductCard::ReceiveReward(const ResourceData& reward, const Object& from) {
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(reward.ResourceId(), reward.ResourceNumberBigInt(),
                                                                ResourceEarnSourceType::ShopNormalBuy, SourceId());
    // The cost is already gone here, so CanPay tells whether the player could buy the same card
    // again. With a cost of 50 and 80 owned before the tap, 30 are left and the flag is true.
    DataUtils::DisplayRewards({reward}, from.position(), {.lackResourceInNext = !Payment::CanPay(_configItem.cost)});
}

// ---- Amounts

void ShopNormalItemControl::describe(engine::Fields<ShopNormalItemControl>& f) {
    f.base<NormalProductCard>();
    FIELD_LIST(ShopNormalItemControl, _rewardText)
    OPTIONAL_LIST(ShopNormalItemControl, _freeButton)
}

void ShopNormalItemControl::Initialize(const ShopNormalConfigItem& configItem) {
    NormalProductCard::Initialize(configItem);
    // Read after the base has taken over the row's id. The lesson concerns the smallest gold card
    // alone.
    _isTut = _productId == NormalProductId::BuyGoldByGem && !IsLessonDone(TutorialId::INTRODUCE_BUY_GOLD);
    if (_freeButton && _isTut) OfferFreeGold();
    UpdateUI();
    // Other rewards have a fixed number, so one UpdateUI is enough for them. Gold needs the steady
    // refresh and has to hear when the lesson ends.
    if (!SellsGold()) return;
    run(FollowProfit());
    // The lesson can also be completed away from this card. Then the priced button replaces the
    // free one, and the amount goes from a quarter to the full one.
    Listen<CompleteTutorialMessage>(TutorialScope{}, [this](const CompleteTutorialMessage& message) {
        if (message.TutorialId != TutorialId::INTRODUCE_BUY_GOLD) return;
        _isTut = false;
        UpdateUI();
    });
}

/// Gold is worth as much as the stalls earn, which changes while boosts come and go.
Task<> ShopNormalItemControl::FollowProfit() {
    // The loop below has no exit of its own and relies on this to end together with the card.
    co_await StopOnClose();
    for (;;) {
        co_await engine::delay(1);
        UpdateUI();
    }
}

void ShopNormalItemControl::OfferFreeGold() {
    Get<TutorialManager>().DefineButton(TutorialKey::BUY_GOLD_FREE_BUTTON, _freeButton->get<engine::Rect>());
    Get<TutorialManager>().DefineButton(TutorialKey::GOLD_FREE_PANEL, get<engine::Rect>());
    UIExtensions::SetClickListener(_freeButton, [this] {
        // A further tap on the free button gives nothing once the gift is taken or the lesson is
        // over.
        if (!_isTut) return;
        // Pays before the flag is cleared, because Amount divides by 4 only while `_isTut` is set.
        // If the card stands for 4000 gold, this order gives 1000; the reverse would give 4000.
        OnPaid();
        _isTut = false;
        // Also by who wasn't led here: it is given once.
        Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(TutorialId::INTRODUCE_BUY_GOLD, true);
        UpdateUI();
        // This tap bypasses the buy button, so both the gold and the finished lesson are saved
        // here.
        Get<SaveLoadManager>().Save();
    });
}

bool ShopNormalItemControl::SellsGold() const { return _configItem.reward.resourceType == ResourceType::GivingGold; }

/// While the stalls hardly earn yet, all cards keep the proportion of the smallest one, which has a least amount.
BigInt ShopNormalItemControl::Amount() const {
    const int64_t units = _configItem.reward.resourceNumber;
    if (!SellsGold()) return units;
    const auto& sack = Get<DataConfigManager>().GetData<ShopNormalConfig>()->GetData(NormalProductId::BuyGoldByGem);
    // Multiplies before dividing, so that little is lost to integer division. If MIN_GOLD were
    // 1000 and the smallest card had 60 units, a card of 300 would get 1000 * 300 / 60 = 5000. The
    // smallest card itself gets exactly MIN_GOLD.
    const BigInt least = BigInt(Constants::MIN_GOLD) * units / sack.reward.resourceNumber;
    // The quarter is taken after the minimum is applied, so the free portion can be less than
    // MIN_GOLD.
    return std::max(CurrentStage::UnitToGivingGold() * units, least) / (_isTut ? 4 : 1);
}

// Shows one of the two buttons at a time. Where the markup has no free button, the buy button is
// left as it is.
void ShopNormalItemControl::UpdateUI() {
    if (_freeButton) {
        _freeButton->object().setActive(_isTut);
        _buyBtn->object().setActive(!_isTut);
    }
    _rewardText->setText(NumberExtensions::GetFormatNumber(Amount()));
}

void ShopNormalItemControl::OnPaid() {
    // The amount of gold is what the stalls earn there.
    const ResourceId resource = SellsGold() ? Get<GameplayManager>().StageGold() : _configItem.reward.ResourceId();
    // Works the amount out again instead of using the text, which may be up to a second old for
    // gold.
    ReceiveReward({resource, Amount()}, _rewardText->object());
}

// ---- Boxes

void ShopGachaItemControl::Initialize(const ShopNormalConfigItem& configItem) {
    NormalProductCard::Initialize(configItem);
    if (_productId == NormalProductId::PetChestBasic)
        Get<TutorialManager>().DefineButton(TutorialKey::GACHA_BATTLE_PET_BUTTON, _buyBtn->get<engine::Rect>());
    // The event's box takes its picture from the reward even if the markup leaves
    // `_isUpdatedIcons` off.
    if (configItem.reward.resourceType == ResourceType::EventOfferGachaBox) LoadIcon();
}

void ShopGachaItemControl::OnInfoClick() {
    const ResourceData& box = _configItem.reward;
    // Pet boxes have a window of their own, which gets the whole row; the other boxes share the
    // common view of rates.
    if (box.resourceType == ResourceType::PetGachaBox)
        OpenModal(ModalIds::LOOTING_PET_CHEST_INFO, make<LootingPetChestInfoModalData>(box.resourceId, _configItem));
    else
        ShowRatesOf(box);
}

// ---- Boosts

/// While its boost runs the card counts down, and sells nothing.
struct ShopBoostProfitItemControl : CurrencyCard, IShopBoostProfitUI {
    Ref<Text> _titleText, _durationText, _remainTimeText;
    Ref<Object> _runningContainer;
    float _duration = 0;

    Task<> SetUp() override {
        Initialize(Get<DataConfigManager>().GetData<ShopBoostProfitConfig>()->GetData(_productId));
        return {};
    }

    void Initialize(const ShopBoostProfitConfigItem& row) {
        Offer(row.unlockWorldId, row.limitDisplayWorldId, row.cost, ResourceSpendSourceType::ShopBoostProfit);
        _duration = row.duration;
        _titleText->setText(formatText(Words("shop_boost_profit"), row.profitMultiplier));
        // The duration is in seconds and the text in minutes: 1800 reads as 30.
        _durationText->setText(formatText(Words("time_minutes"), row.duration / 60));
        if (const Ref<ShopBoostProfitTimer> timer = Get<GameManager>().TryGetShopBoostProfitTimer(_productId)) {
            timer->RegisterUI(Ref<IShopBoostProfitUI>(this));
            // Holds on to the timer, so that the card is taken off the same one it was registered
            // with and gets no calls after it has closed.
            WhenClosed([this, timer] { timer->UnregisterUI(Ref<IShopBoostProfitUI>(this)); });
        }
    }

    // Adds no resource and leaves the card's look alone: the switch to the countdown comes through
    // the timer's callbacks below.
    void OnPaid() override {
        Get<SaveLoadManager>().PlayerShopOperation->StartBoostProfitBuyTime(
            _productId, _duration, Get<GameplayManager>().IsInEventWorld(), false);
    }

    void OnInfoClick() override {
        const GameplayManager& game = Get<GameplayManager>();
        if (!game.IsInEventWorld())
            return ConfirmActionModal::Tell(Words(LocalizeKeys::GetShopDescription(_productId)));
        const std::string event = Words(LocalizeKeys::GetWorldEventName(game.WorldEventOperation->EventId()));
        ConfirmActionModal::Tell(formatText(Words("boost_profit_event_description"), event));
    }

    void SetUpShopBoostVisual() override { ShowRunning(true); }
    void EndTimeShopBoost() override { ShowRunning(false); }
    void UpdateCurrentShopBoostTimeRemain(double time) override {
        _remainTimeText->setText(StringExtensions::GetFormatedTime(time));
    }
    // Hiding the buy button is what keeps the card from selling while the boost runs.
    void ShowRunning(bool isRunning) {
        _runningContainer->setActive(isRunning);
        _durationText->object().setActive(!isRunning);
        _buyBtn->object().setActive(!isRunning);
    }

    FIELDS_AND_BASE(ShopBoostProfitItemControl, CurrencyCard, _titleText, _durationText, _remainTimeText,
                    _runningContainer)
};
COMPONENT(ShopBoostProfitItemControl);

}  // namespace Runtime
