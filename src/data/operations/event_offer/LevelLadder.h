#pragma once
#include <vector>

#include "core/resources/ResourceData.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// The levels of a manager or a renovation, and where the player stands on them. A picture of the moment: ask the
/// operation for a new one after every change.
class LevelLadder {
public:
    struct Step {
        int level = 0;
        int cards = 0, currency = 0;  ///< to reach it from the one below
        engine::BigInt multiplier = 1;
        bool automates = false;
    };
    /// Where cards alone would lead.
    struct Preview {
        int level = 0;
        engine::BigInt multiplier;
        bool automates = false;  ///< one of the levels on the way
    };

    LevelLadder(ResourceId card, std::vector<Step> steps, int level, int cards);

    ResourceId Card() const { return _card; }
    int Level() const { return _level; }  ///< 0: not owned; never above the table
    int Cards() const { return _cards; }
    int MaxLevel() const { return int(_steps.size()); }
    bool IsOwned() const { return _level > 0; }
    bool IsAtTop() const { return _level >= MaxLevel(); }
    const std::vector<Step>& Steps() const { return _steps; }
    Step At(int level) const;  ///< outside the table: free, and times 1
    Step Current() const { return At(_level); }
    Step Next() const { return At(IsAtTop() ? _level : _level + 1); }

    bool CanLevelUp() const;
    ResourceRows Missing() const;  ///< for the next level: cards first, then event currency
    int GemsForMissing() const;
    Preview With(int64_t moreCards) const;

private:
    ResourceId _card;
    std::vector<Step> _steps;
    int _level, _cards;
};

}  // namespace Runtime
