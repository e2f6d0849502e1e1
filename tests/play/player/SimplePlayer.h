#pragma once
#include <functional>
#include <vector>

#include "data/documents/PlayerQuestData.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "play/player/WindowPlayer.h"
#include "support/Pupil.h"

namespace Runtime {

/// Somebody who follows lessons, opens crates, claims quests, buys what pays back soonest and pays no money.
/// Acts once a second.
class SimplePlayer {
public:
    /// Who keeps to the stalls closes all other windows at once.
    enum class Interest { Stalls, Everything };
    explicit SimplePlayer(Interest interest = Interest::Stalls) : _interest(interest) {}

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
    struct Offer {
        engine::BigInt price;
        double gain;  ///< of the gold that the average order pays
        bool isNovel;
        std::function<bool()> buy;
    };

    void CloseWindows();
    void OpenBoxes();
    void TakeTips();
    void ClaimQuest();
    bool CanClaim() const;
    void Buy();
    static std::vector<Offer> Offers();
    bool BuyBest();
    void GoOn();

    const Interest _interest;
    WindowPlayer _windows;
    Pupil _pupil;
    bool _isLeaving = false;
    int _stage = 0;
    engine::Ref<PlayerQuestData> _quest;
    engine::Task<> _tap;
    int _chances = 0, _novelties = 0, _claims = 0;
    double _goldLeft = 0;  ///< after the last second's purchases
    double _income = 0;    ///< a second, lately
};

}  // namespace Runtime
