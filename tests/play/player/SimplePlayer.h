#pragma once
#include "data/documents/PlayerQuestData.h"
#include "play/player/StageFinger.h"
#include "play/player/StageOffers.h"
#include "play/player/WindowPlayer.h"
#include "support/Pupil.h"

namespace Runtime {

/// Somebody who follows lessons, opens crates, claims quests, buys what pays back soonest and pays no money. All of it
/// with a finger: acts once a second.
class SimplePlayer {
public:
    using Interest = WindowPlayer::Interest;
    explicit SimplePlayer(Interest interest = Interest::Stalls) : _interest(interest), _windows(interest) {}

    void Act();
    WindowPlayer& Windows() { return _windows; }

    // So far, on all stages:
    int Chances() const { return _chances; }  ///< seconds in which it was taught or could pay for something
    int Claims() const { return _claims; }
    /// Stalls, stars, upgrades, lessons and finished quests: whatever is more than one more level.
    int Novelties() const { return _novelties + _claims; }

    int PurchasesLeft() const;  ///< on this stage
    bool HasQuest() const { return bool(_quest); }

private:
    void Watch();
    void WatchQuest();
    bool CanClaim() const;
    bool IsAtUpgrades();
    bool TakeWhatWaits();
    std::optional<StageOffers::Offer> Wish() const;
    bool Buy();
    void HoldButtonOf(const StageOffers::Offer& offer);
    void GoOn();

    const Interest _interest;
    WindowPlayer _windows;
    Pupil _pupil;
    StageFinger _finger;
    engine::Ref<PlayerQuestData> _quest;
    int _taught = 0;  ///< seconds of this lesson
    int _chances = 0, _novelties = 0, _claims = 0;

    // On this stage:
    int _stage = 0;
    int _unspent = 0;  ///< seconds in which it could have bought something
    int _levels = 0, _highlights = 0;
    double _gold = 0;           ///< a second ago
    double _income = 0;         ///< a second, lately
    engine::Ref<Stall> _tried;  ///< and the level that it had then: the first stage refuses some
    int _triedLevel = 0;
};

}  // namespace Runtime
