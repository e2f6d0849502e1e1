#pragma once
#include <functional>
#include <vector>

#include "data/documents/PlayerQuestData.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "support/Pupil.h"

namespace Runtime {

/// Somebody who follows lessons, opens crates, claims quests, buys what pays back soonest and watches no ads.
/// Acts once a second.
class SimplePlayer {
public:
    void Act();

    // So far, on all stages:
    int Chances() const { return _chances; }  ///< seconds in which it could pay for something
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
