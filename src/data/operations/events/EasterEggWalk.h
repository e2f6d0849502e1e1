#pragma once
#include <optional>
#include <vector>

#include "core/tables/events/EasterEggEventConfig.h"

namespace Runtime {

class PlayerEasterEggEventOperation;

PlayerEasterEggEventOperation& EasterEggOperation();

/// All that comes of one roll, decided when it is paid for. Each landing and the hidden reward are paid when they are
/// first asked for; asking again only answers what they gave. The save notes what is still owed.
class EasterEggWalk : public engine::Shared {
public:
    EasterEggWalk(int steps, bool ignoreHidden);
    static bool SettleOwed();  ///< of a game that was killed; false if there was nothing

    int Steps() const { return int(_slots.size()); }
    const EasterEggSlotConfigItem& SlotAt(int step) const { return _slots.at(step); }
    int StartSlotId() const { return _startSlotId; }
    const std::optional<EasterEggHiddenConfigItem>& Hidden() const { return _hidden; }

    ResourceRows Land(int step);  ///< after all before it
    ResourceRows ClaimHidden();
    void Settle();  ///< all that is left

private:
    static bool IsOwed();
    void NoteOwed(int stepsLeft) const;
    static ResourceRows PayLanding(const EasterEggSlotConfigItem& slot);

    int _startSlotId;
    std::vector<EasterEggSlotConfigItem> _slots;
    std::vector<ResourceRows> _landings;
    std::optional<EasterEggHiddenConfigItem> _hidden;
    std::optional<ResourceRows> _hiddenGranted;
};

}  // namespace Runtime
