/*
 * Lets stalls drop coins during an activity event and pays them out on a tap. A stall's finished
 * work arrives as a message and goes to CheckGen, which asks for a running event, an elapsed
 * cooldown and a free spot. The amount is put on the spot at once, a pooled coin flies there, and
 * its landing makes the spot tappable. The tap returns through the callback that InitData gave the
 * spot, and the container credits the wallet. Spot and container share the spot's amount as their
 * state, where 0 means free.
 */
#include "features/activity/ActivityCoins.h"

#include "core/assets/PoolManager.h"
#include "core/config/DataConfigKeys.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/ProgressMessages.h"
#include "core/tables/event_offer/EventsOfferStallsConfig.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "features/activity/ActivityView.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallMachine.h"

namespace Runtime {

using engine::vec3;

// ---- A spot

COMPONENT(SpawnIntervalActivityCoinPoint);

void SpawnIntervalActivityCoinPoint::describe(engine::Fields<SpawnIntervalActivityCoinPoint>& f) {
    FIELD_LIST(SpawnIntervalActivityCoinPoint, _stallId, _coinPointText, _iconImage, _visualCoinContainer, _clickButton)
}

void SpawnIntervalActivityCoinPoint::Initialize(Payout spawnAction, MoneyType moneyType) {
    Empty();
    _spawnAction = std::move(spawnAction);
    UIExtensions::SetClickListener(_clickButton, [this] { Click(); });
    _icon.Show(_iconImage, UISpriteKeys::GetSpriteResourceSimple(moneyType), destroyToken());
}

int SpawnIntervalActivityCoinPoint::StallId() const {
    // With _stallId 7 the scene isn't searched and 7 is the answer. With 0 the stall above
    // decides, and without one the answer stays 0.
    const Ref<Stall> stall = _stallId == 0 ? object().findAbove<Stall>() : nullptr;
    return stall ? stall->StallId() : _stallId;
}

void SpawnIntervalActivityCoinPoint::Empty() {
    _coinPoint = 0;
    _visualCoinContainer->setActive(false);
}

void SpawnIntervalActivityCoinPoint::UpdateCoin() {
    _coinPointText->setText(std::to_string(_coinPoint));
    _visualCoinContainer->setActive(_coinPoint > 0);
}

void SpawnIntervalActivityCoinPoint::Click() {
    // The container shows only between landing and tap, so the second call of one tap ends here,
    // and so does a tap while the coin is still flying.
    if (!_visualCoinContainer->active()) return;
    // Read before Empty sets it to 0. The spot is already free again when the payout runs.
    const int amount = _coinPoint;
    Empty();
    _spawnAction(_iconImage->object().position(), amount);
}

// ---- The map

COMPONENT(SpawnIntervalActivityCoinContainer);

void SpawnIntervalActivityCoinContainer::Initialize() {
    // Drops the subscriptions and the update registration of an earlier run; otherwise a second
    // Initialize would handle each message twice.
    DeInitialize();
    _isTycoon = !Get<GameplayManager>().IsInEventOffer();
    _availableCoinPoints = object().findAllBelow<SpawnIntervalActivityCoinPoint>(true);
    // Sorted out once, here: a spot that is switched on later isn't used before the next
    // Initialize.
    std::erase_if(_availableCoinPoints, [](const Spot& spot) { return !spot->object().active(); });
    _subscriptions +=
        WorldMessenger::Subscribe<IntervalActivityEventTriggeredMessage>(DataScope{}, [this] { InitData(); });
    _subscriptions += WorldMessenger::Subscribe<AvailableStallMachinePointMessage>(
        AvailablePointScope{}, [this](const AvailableStallMachinePointMessage& message) {
            if (message.IsFromFinished) CheckGen(message.Machine->StallId(), message.Machine->object().position());
        });
    _subscriptions += WorldMessenger::Subscribe<FinishedEventOfferProcessingMessage>(
        EventOfferScope{}, [this](const FinishedEventOfferProcessingMessage& message) {
            CheckGen(message.Stall->StallId(), message.Stall->object().position());
        });
    InitData();
    Get<TimeManager>().RegisterUpdateTime(this);
}

void SpawnIntervalActivityCoinContainer::DeInitialize() {
    // Without an entry here CheckGen returns at once, so a late call after this drops nothing.
    _cooldowns.clear();
    Get<TimeManager>().UnRegisterUpdateTime(this);
    _subscriptions.dispose();
    _cts.cancel();
}

// Runs at the start and again whenever the event is triggered. With event data, flights stop,
// clocks go back to 0 and coins that wait are lost.
void SpawnIntervalActivityCoinContainer::InitData() {
    // A new source takes its place before the old one is cancelled. Later flights need it, since
    // DeInitialize leaves behind a cancelled one whose token would stop them.
    std::exchange(_cts, {}).cancel();
    _cooldowns.clear();
    if (!ActivityEvents().GetEventData(_isTycoon)) return;
    for (const Spot& spot : _availableCoinPoints) {
        // Spots of the same stall share one clock. It starts at 0, so the first coin takes a full
        // cooldown too.
        _cooldowns[spot->StallId()] = 0;
        spot->Initialize([this](vec3 place, int amount) { OnClickSpawnAction(place, amount); },
                         Row().milestoneMoneyType);
    }
}

const IntervalActivityEventConfigItem& SpawnIntervalActivityCoinContainer::Row() const {
    return ActivityEvents().GetConfig(_isTycoon);
}

void SpawnIntervalActivityCoinContainer::UpdateTime(float deltaTime) {
    for (auto& [stallId, seconds] : _cooldowns) seconds += deltaTime;
    // What is left lying would fly to a button that is gone, and count for nothing.
    for (const Spot& spot : _availableCoinPoints)
        if (spot->CoinPoint() > 0 && !ActivityEvents().IsEventActive(_isTycoon)) spot->Empty();
}

int SpawnIntervalActivityCoinContainer::StallLevel(int stallId) const {
    // Generic because the two worlds keep their stalls in different types. A stall without data
    // counts as locked.
    const auto level = [](const auto& stall) { return stall && stall->IsUnlocked ? stall->Level : -1; };
    const SaveLoadManager& player = Get<SaveLoadManager>();
    return _isTycoon ? level(player.PlayerWorldOperation->TryGetStallData(stallId))
                     : level(player.PlayerEventOfferOperation->TryGetPlayerStallData(stallId));
}

/// That of the last star; in the event world, of the one before it.
int SpawnIntervalActivityCoinContainer::MaxStallLevel(int stallId) const {
    if (!Row().followStallLevel) return Row().maxLevel;
    // With stars at levels 10, 25 and 50, fromEnd 1 gives 50 and fromEnd 2 gives 25. A list
    // shorter than fromEnd falls back to maxLevel, which also keeps the index from running below
    // 0.
    const auto starLevel = [this](const auto& stars, size_t fromEnd) {
        return stars.size() < fromEnd ? Row().maxLevel : stars[stars.size() - fromEnd].starLevelRequired;
    };
    if (_isTycoon) return starLevel(Get<GameplayManager>().CurrentStarsConfig(), 1);
    const int dataId = Get<SaveLoadManager>().PlayerEventOfferOperation->AdaptiveDataId();
    const auto table =
        Get<DataConfigManager>().GetData<EventsOfferStallsConfig>(DataConfigKeys::GetEventOfferStallsConfig(dataId));
    if (!table) return Row().maxLevel;
    return starLevel(FirstRow(table->GetData().machines, &EventsOfferStallsMachineConfigItem::stallId, stallId).stars,
                     2);
}

void SpawnIntervalActivityCoinContainer::CheckGen(int stallId, vec3 spawnPosition) {
    const auto cooldown = _cooldowns.find(stallId);
    if (cooldown == _cooldowns.end() || !ActivityEvents().IsEventActive(_isTycoon)) return;
    const int level = StallLevel(stallId);
    if (level < 0) return;
    const IntervalActivityEventConfigItem& row = Row();
    // Level 25 of 100 gives 0.25, so cooldowns from 10 to 30 seconds make this stall wait 15. The
    // inner maximum prevents a division by 0, and the minimum holds a stall above the top level at
    // maxGenCooldown.
    const float grown = std::min(float(level) / float(std::max(MaxStallLevel(stallId), 1)), 1.f);
    if (cooldown->second < std::lerp(float(row.minGenCooldown), float(row.maxGenCooldown), grown)) return;
    // Set back before a spot is sought: a stall that finds no room waits a whole cooldown again,
    // rather than trying at its next finished work.
    cooldown->second = 0;
    const Spot spot = ChooseFreeSpot(stallId);
    if (!spot) return;
    // Set before the flight, so that the spot counts as taken while the coin is still in the air
    // and no second coin is sent to it. The + 1 lets maxGenCoin itself come up.
    spot->SetCoin(engine::Random::range(row.minGenCoin, row.maxGenCoin + 1));
    run(SpawnPoint(spot, spawnPosition, _cts.token()));
}

// Counts taken spots over the whole map, but collects free ones only for this stall. With
// maxSlotDisplay 3 and three coins at other stalls, nothing drops here although the stall's own
// spots are free.
SpawnIntervalActivityCoinContainer::Spot SpawnIntervalActivityCoinContainer::ChooseFreeSpot(int stallId) const {
    std::vector<Spot> free;
    int taken = 0;
    for (const Spot& spot : _availableCoinPoints) {
        if (spot->CoinPoint() > 0)
            ++taken;
        else if (spot->StallId() == stallId)
            free.push_back(spot);
    }
    if (taken >= Row().maxSlotDisplay || free.empty()) return nullptr;
    return free[size_t(engine::Random::range(0, int(free.size())))];
}

Task<> SpawnIntervalActivityCoinContainer::SpawnPoint(Spot spot, vec3 spawnPosition, engine::Token token) {
    PoolManager& pools = Get<PoolManager>();
    const Ref<Object> coin = co_await pools.Rent(_spawnPrefab, false, token);
    try {
        // Placed before it is switched on, so that it doesn't show up where it was last used.
        coin->setPosition(spawnPosition);
        coin->setActive(true);
        co_await engine::tweenPosition(coin, spot->object().position(), 0.5f).token(token);
    } catch (...) {
        // A cancelled flight throws out of the await. The coin still has to go back to the pool,
        // and the rethrow skips the landing below.
        pools.Return(coin);
        throw;
    }
    pools.Return(coin);
    // Shows the amount as it is now, not as it was at the start. If UpdateTime emptied the spot
    // during the flight because the event ended, 0 keeps it hidden.
    spot->UpdateCoin();
    const vec3 above = spot->object().position() + vec3(0, 0.6f, 0);
    const Ref<Object> impact = co_await pools.Rent(_spawnImpactPrefab, true, token);
    impact->setPosition(above);
}

void SpawnIntervalActivityCoinContainer::OnClickSpawnAction(vec3 spawnPosition, int coinAmount) const {
    // A coin of 5 pays 10 with premium and a multiplyReward of 2. Premium is read at the tap, so
    // coins that dropped before the purchase are multiplied too.
    const int amount = coinAmount * (ActivityEvents().IsPremiumUnlocked(_isTycoon) ? Row().multiplyReward : 1);
    RewardWindow::Wallet().AddResource(Row().milestoneMoneyType, amount, ResourceEarnSourceType::None);
    // Credited and saved before the particles are announced, so the payout doesn't depend on their
    // arrival.
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(UIScope{},
                            DisplayCurrencyParticleMessage{true, amount, spawnPosition, Row().milestoneMoneyType, 0});
}

}  // namespace Runtime
