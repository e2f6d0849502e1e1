/*
 * Decides what the player does next, one step for each call of Act. After a test panel come
 * lessons, then windows, then an event's map, then the stage: take what waits, buy, or go on to
 * the next stage. Watch compares the stage with the last call to learn the income and whether
 * something was bought, and Wish picks an offer by that income. Purchases and taps at the stage
 * are handed to the finger, and no new ones while it is busy.
 */
#include "play/player/SimplePlayer.h"

#include "app/ui/UIManager.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/app/Finger.h"
#include "features/activity/ActivityCoins.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/StallUI.h"
#include "play/player/ControlLooks.h"
#include "play/player/EventVisit.h"
#include "play/player/UpgradesWindow.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

using engine::Ref;

namespace {

// Seconds after which something is wrong:
constexpr int LONGEST_LESSON = 90;
constexpr int LONGEST_SAVING = 120;  // with the stage in view

GameplayManager& World() { return Get<GameplayManager>(); }
double Gold() { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::Gold).toDouble(); }
int LevelOf(const Ref<Stall>& stall) { return stall->PlayerData() ? stall->PlayerData()->Level : 0; }

/// The quest that the home screen shows.
Ref<PlayerQuestData> CurrentQuest() {
    if (World().IsFirstStage()) return nullptr;
    // In the order of the table, the first that exists and isn't claimed yet, so a finished quest
    // stays current until its claim.
    for (const QuestConfigItem& config : World().CurrentStageQuestsConfig()) {
        const auto quest = Get<SaveLoadManager>().PlayerWorldOperation->TryGetPlayerQuestData(config.questId);
        if (quest && quest->QuestStateType != QuestStateType::Claimed) return quest;
    }
    return nullptr;
}

/// Open stalls, their stars, and upgrades.
int CountHighlights() {
    // An open stall with 2 stars adds 3, a closed one 0, a completed upgrade 1.
    int count = 0;
    for (const Ref<Stall>& stall : World().CurrentStalls())
        if (LevelOf(stall) > 0) count += 1 + stall->PlayerData()->Star;
    for (const StageUpgradeConfigItem& upgrade : World().UpgradeConfigItems())
        count += World().IsCompletedUpgrade(upgrade.upgradeId);
    return count;
}

}  // namespace

void SimplePlayer::Act() {
    if (_windows.CloseTestPanel()) return;  // a lesson may have begun behind it
    if (_pupil.Follow()) {
        // Equality makes the complaint once for a lesson, not at each call after the 90th.
        if (++_taught == LONGEST_LESSON) _windows.complain("a lesson doesn't go on");
        ++_novelties;
        ++_chances;
        return;
    }
    _taught = 0;
    const bool isAtStage = World().StageContainer() && !World().IsInEventOffer();
    // Runs while the finger is busy as well, so that what is bought during a long press is
    // noticed.
    if (isAtStage) Watch();
    if (!_finger.IsBusy() && (IsAtUpgrades() || _windows.Act())) return;
    // Grows with each call that gets here at a stage; Watch sets it back to 0 after a purchase or
    // when nothing can be paid.
    if (isAtStage && ++_unspent == LONGEST_SAVING) _windows.complain("what can be paid isn't bought");
    if (_finger.IsBusy()) return;
    if (engine::finger::find(ScreenIds::HOME_EVENT_OFFER)) return EventVisit::Work(_finger);
    if (isAtStage && !TakeWhatWaits() && !Buy()) GoOn();
}

int SimplePlayer::PurchasesLeft() const {
    int left = 0;
    // With a maximum of 25, stalls at 25, 10 and 0 leave 0 + 15 + 25 = 40.
    for (const Ref<Stall>& stall : World().CurrentStalls()) left += World().CurrentStallMaxLevel() - LevelOf(stall);
    return left;
}

void SimplePlayer::Watch() {
    // exchange hands back the stage of the last call, so this is true once for each change.
    const bool isNewStage = std::exchange(_stage, World().CurrentStageId()) != World().CurrentStageId();
    const int levels = PurchasesLeft(), highlights = CountHighlights();
    if (isNewStage) {
        // Levels and gold of the last stage say nothing about this one, so no difference is taken.
        _income = 0;
    } else {
        const bool hasBought = levels != _levels || highlights != _highlights;
        if (hasBought) _unspent = 0;
        // A running average: from 30, a gain of 60 leads to 30 + 30 / 15 = 32. Calls with a
        // purchase are left out, because the price paid would hide what was earned.
        if (!hasBought) _income += (std::max(Gold() - _gold, 0.0) - _income) / 15;
        _novelties += std::max(highlights - _highlights, 0);
    }
    _levels = levels;
    _highlights = highlights;
    _gold = Gold();
    const bool canPay = StageOffers().HasAffordable();
    _chances += canPay;
    if (!canPay) _unspent = 0;
    WatchQuest();
}

void SimplePlayer::WatchQuest() {
    // Looks at the old quest before it is replaced, since CurrentQuest passes over claimed ones.
    if (_quest && _quest->QuestStateType == QuestStateType::Claimed) ++_claims;
    _quest = CurrentQuest();
}

bool SimplePlayer::CanClaim() const { return _quest && _quest->QuestStateType == QuestStateType::CanClaim; }

bool SimplePlayer::TakeWhatWaits() {
    for (const auto& spot : engine::scene().findAll<SpawnIntervalActivityCoinPoint>()) {
        const Ref<engine::Clickable> coin = spot->object().findBelow<engine::Clickable>();
        const std::optional<engine::vec2> point = coin ? ReachablePoint(*coin) : std::nullopt;
        if (!point) continue;
        _windows.Note("take a coin");
        _finger.Do(engine::finger::tap(*point));
        return true;
    }
    if (const std::vector<Ref<NewBox>> crates = engine::scene().findAll<NewBox>(); !crates.empty()) {
        // One may stand in front of another.
        const auto inReach =
            std::ranges::find_if(crates, [](const auto& crate) { return StageFinger::CanTouch(*crate); });
        _windows.Note("open a crate");
        // With none in reach, the first is tried anyway.
        _finger.Tap(&(inReach == crates.end() ? crates.front() : *inReach)->object());
        return true;
    }
    if (CanClaim()) {
        _windows.Note("claim the quest");
        _finger.Do(engine::finger::tap("ui-screen-home/_claimButton"));
        return true;
    }
    for (const Ref<TipPoint>& tip : World().StageContainer()->TipPoints()) {
        if (!tip->HaveTip()) continue;
        _windows.Note("take a tip");
        _finger.Tap(&tip->object());
        return true;
    }
    return false;
}

std::optional<StageOffers::Offer> SimplePlayer::Wish() const {
    // A stall still at the level it had when tried counts as refused, until its level changes or
    // Buy finds nothing else and forgets it.
    const bool isRefused = _tried && LevelOf(_tried) == _triedLevel;
    return StageOffers(isRefused ? _tried : nullptr).Best(_income);
}

/// False when there is nothing for now.
bool SimplePlayer::Buy() {
    const std::optional<StageOffers::Offer> best = Wish();
    if (!best) {
        _tried = nullptr;  // it may go better now
        return false;
    }
    _windows.Note(best->stall ? "buy at stall " + std::to_string(best->stall->StallId()) : "open the upgrades");
    if (best->stall)
        HoldButtonOf(*best);
    else
        _finger.Do(UpgradesWindow::Open());
    return true;
}

void SimplePlayer::HoldButtonOf(const StageOffers::Offer& offer) {
    _tried = offer.stall;
    _triedLevel = LevelOf(_tried);
    _finger.Buy(_tried->UI(), [this, offer, level = _triedLevel]() mutable {
        // From level 4, a rise to 5 answers true while this offer remains the best; without a rise
        // the answer is false.
        const int before = std::exchange(level, LevelOf(offer.stall));
        const std::optional<StageOffers::Offer> best = StageOffers().Best(_income, offer);
        return level > before && best && best->IsSameAs(offer);
    });
}

bool SimplePlayer::IsAtUpgrades() {
    if (!UpgradesWindow::IsOpen()) return false;
    const std::optional<StageOffers::Offer> best = Wish();
    // An upgrade is bought if it is the best wish; for a stall or for nothing the window closes.
    // Either way Act goes no further in this call.
    _finger.Do(best && !best->stall ? UpgradesWindow::Buy(best->upgradeId) : UpgradesWindow::Close());
    return true;
}

/// Who keeps to the stalls stays in this world.
void SimplePlayer::GoOn() {
    const bool isWanted = _interest == Interest::Everything || !World().CurrentStageIsFinal();
    if (isWanted && Sees("_canNextStageContainer")) _finger.Do(engine::finger::tap("_nextMapItemControl/_clickButton"));
}

}  // namespace Runtime
