// What the panel of an event stall sells, and what its stars bring.
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/Constants.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "engine/graphics/Text.h"
#include "engine/input/EventSystem.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/PressedButton.h"
#include "gameplay/stalls/StallUIParts.h"

namespace Runtime {
namespace {

PlayerResourceOperation& EventPurse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

/// Of the newest stall that is built and still waits for its claims; 0 when there is none.
int ManagerToAutomateNext() {
    // Stays 0 if no card fits, which GiveStarCards reads as having no particular manager to give.
    int managerId = 0;
    for (const EventsOfferManagersCardConfigItem& card : EventTables().managers.cards) {
        // For a card of the kind checked below, the buff's target is the id of a stall.
        const auto stall = RunningEvent().TryGetPlayerStallData(card.buffProfitTargetId);
        if (card.type == EventOfferCardBuffType::BonusProfitStation && stall && stall->Level >= 1 &&
            !stall->IsAutomated)
            managerId = std::max(managerId, card.id);
    }
    return managerId;
}

}  // namespace

// Returns a reference into the config or the player's data, and which one depends on the level.
// Whoever changes the level must copy the price first.
const engine::BigInt& EventOfferStallUI::Price() const {
    return Data().Level == 0 ? _stall->ConfigData().unlockGoldRequiredBigInt : Data().CurrentGoldUpgrade;
}

bool EventOfferStallUI::IsEnoughToUpgrade() const {
    return EventPurse().IsEnoughResource(MoneyType::GoldEventOffer, Price());
}

// Takes the price as an argument because the level has already gone up here, so Price() would
// answer for the next purchase. Saving comes after the payment and the quests, and the message
// goes out last, so listeners such as the stall redraw from the finished state.
void EventOfferStallUI::BuyLevel(const engine::BigInt& price) const {
    EventPurse().RemoveResource(MoneyType::GoldEventOffer, price, ResourceSpendSourceType::None, "", true);
    // Sends the level reached, for instance 7, as the value itself, whereas the quest in OnUpgrade
    // gets 1 for each purchase.
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeStallToLevel, Data().StallId, Data().Level, {.setValue = true});
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(EventOfferScope{}, UpdatedStallLevelMessage{Data().StallId, Data().Level});
}

// Buys the first level. All checks come before the first change, so a refusal leaves the purse and
// the stall as they were.
bool EventOfferStallUI::OnUnlock() {
    if (Data().Level != 0 || !Data().IsUnlocked || !IsEnoughToUpgrade()) return false;
    // Copied while the level is still 0; afterwards Price() would name the cost of an upgrade and
    // not of the unlock.
    const engine::BigInt price = Price();
    Get<GameplayManager>().AddLevelToStallEventOffer(Data().StallId, 1);
    GiveTournamentCoins(IntervalTournamentActivityType::UnlockGeneratorEvent, _upgradeButton->object());
    Get<QuestManager>().UpdateQuests(QuestType::UnlockStall, Data().StallId, 1);
    Cheer();
    BuyLevel(price);
    engine::the<engine::EventSystem>().renew(_upgradeButton->object());  // it sells a level now
    if (EventOfferConstant::ShouldCheckMusic(RunningEvent().VisualId())) Get<GameplayManager>().PlayMusic();
    // The panel closes without redrawing itself, since Show brings all figures up to date when it
    // opens again.
    run(Hide());
    return true;
}

// Buys one more level of a built stall. The refusal at level 0 leaves that purchase to OnUnlock,
// and a stall at the top sells nothing more.
bool EventOfferStallUI::OnUpgrade() {
    if (Data().Level == 0 || IsAtTop() || !IsEnoughToUpgrade()) return false;
    // A copy again, because the reference points to the upgrade price in the player's data, which
    // changes with the level.
    const engine::BigInt price = Price();
    const GameplayManager::EventStallChange change =
        Get<GameplayManager>().AddLevelToStallEventOffer(Data().StallId, 1);
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeStall, 0, 1);
    TransformExtensions::SpawnEffect(_stall->Icon().position(), PrefabKeys::PREFAB_LEVEL_UP_STALL, 0, destroyToken());
    Replay(_levelText->object());
    Replay(_profitGoldText->object());
    // A ratio of 1 means that the level brought no extra boost; with a ratio of 2 the text names 2
    // as the factor.
    if (change.bonusRatio > 1) {
        _boostText->setText(engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::SHOP_BOOST_PROFIT),
                                               NumberExtensions::GetFormatNumber(change.bonusRatio)));
        _boostUI->Show();
    }
    if (change.starChanged) {
        Cheer();
        // The level has been added by now, so Data().Star is the star just gained and the row is
        // the one that pays for it. The rewards are granted before BuyLevel, whose save thus
        // follows them.
        LoadStarRewards(
            FirstRow(_stall->ConfigData().stars, &EventsOfferStallsMachineStarConfigItem::star, Data().Star));
        GiveEventRewardsOfStar(IntervalTournamentActivityType::UpgradeStarEvent);
    }
    BuyLevel(price);
    // Redrawn after the payment, so that the buttons judge the next price by what is left in the
    // purse.
    const engine::Ref<StallUIStar> star = ApplyDataToVisual();
    // The star can be missing, hence the check before the burst.
    if (change.starChanged && star) star->Burst();
    return true;
}

// A star brings one kind: the first that its row names.
void EventOfferStallUI::LoadStarRewards(const EventsOfferStallsMachineStarConfigItem& star) {
    Replay(*_gemIconGO);
    // The cards are granted at once, while the argument is evaluated; what runs on over time is
    // the flight of their icons.
    if (star.starCurrency < 1 && star.starPlayCoin < 1) return run(SpawnFlyIcons(GiveStarCards(star)));
    // Currency goes before play coins if a row should name both.
    const auto [money, amount] = star.starCurrency > 0 ? std::pair(MoneyType::EventCurrency, star.starCurrency)
                                                       : std::pair(MoneyType::EventsOfferPlayCoin, star.starPlayCoin);
    WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{true, amount, _gemIconGO->position(), money, 0});
    EventPurse().AddResource(money, amount, ResourceEarnSourceType::StallStarUp);
}

// Grants the first kind of card that the row names and returns the rows received, which tell
// SpawnFlyIcons what to show. An empty result means that nothing was given and no icon flies.
ResourceRows EventOfferStallUI::GiveStarCards(const EventsOfferStallsMachineStarConfigItem& star) const {
    using enum ResourceType;
    const auto give = [](ResourceType type, int id, int number) {
        return EventPurse().AddResource({type, uint16_t(id)}, number, ResourceEarnSourceType::None);
    };
    if (star.starShard > 0) return give(RandomEventMachineShard, 0, star.starShard);
    if (star.starCard > 0)
        return give(EventTables().miniGame.optimizeManager ? OptimizeEventCharacterCard : RandomEventCharacterCard, 0,
                    star.starCard);
    if (star.starThisCard > 0) {
        const int own = EventTables().ManagerOfStall(Data().StallId).id;
        // An id of 0 means that the stall has no manager of its own, so there is no card to give.
        return own ? give(EventCharacterCard, own, star.starThisCard) : ResourceRows();
    }
    if (star.starAutoCard < 1) return {};
    const int wanted = ManagerToAutomateNext();
    // With no stall left to automate, the reward becomes an optimized card with id 0 instead of a
    // certain manager's.
    return give(wanted ? EventCharacterCard : OptimizeEventCharacterCard, wanted, star.starAutoCard);
}

// Takes the rows by value, because the coroutine outlives the expression that made them.
engine::Task<> EventOfferStallUI::SpawnFlyIcons(ResourceRows cards) const {
    // Tied to the stage and not to the panel, so the icons keep coming after the panel closes and
    // stop when the map ends.
    const engine::Token map = Get<GameplayManager>().StageToken();
    const engine::vec3 from = _gemIconGO->position();
    for (const ResourceData& row : cards)
        for (int64_t i = 0; i < row.resourceNumber; ++i) {
            // Shards and manager cards fly to different places, so each has its own message.
            if (row.resourceType == ResourceType::EventMachineShard)
                WorldMessenger::Publish(UIScope{}, EventOfferRenovateStartFlyIconMessage{from, false, row.resourceId});
            else
                WorldMessenger::Publish(UIScope{}, EventOfferManagerStartFlyIconMessage{from, false, row.resourceId});
            // One icon for each unit, spaced out: a row of 3 cards sends them at 0, 0.1 and 0.2
            // seconds.
            co_await engine::delay(0.1f, map);
        }
}

}  // namespace Runtime
