#pragma once
#include <array>
#include <vector>

#include "core/resources/ResourceData.h"
#include "engine/base/Ref.h"

namespace Runtime {

class PlayerSlotMachineEventOperation;

PlayerSlotMachineEventOperation& SlotMachineOperation();

/// The dishes of a reel's cells. It comes to rest with cell 0 in the middle row, cell 1 above and cell 5 below it.
using SlotDishes = std::array<int, 6>;

/// Two or three equal dishes.
struct SlotLine {
    struct Place {
        int reel = 0, row = 0;  ///< from the left, from below
    };

    int index = 0;  ///< of its drawing, among the lines of its length
    int dish = 0;
    std::vector<Place> places;

    bool IsThree() const { return places.size() == 3; }
    /// The lines of two first.
    static std::vector<SlotLine> Find(const std::array<SlotDishes, 3>& reels);
};

/// All that comes of one spin, decided when it is paid for.
class SlotMachineSpin : public engine::Shared {
public:
    explicit SlotMachineSpin(const std::array<SlotDishes, 3>& dealt);
    static SlotDishes Shuffled();

    void NoteAsOwed();         ///< in the save, until it is settled
    static bool SettleOwed();  ///< of a game that was killed; false if there was nothing
    void Settle();             ///< pays, and raises the sets; only the first time

    const std::array<SlotDishes, 3> reels;
    const std::vector<SlotLine> lines;
    ResourceData payout;       ///< for the numbers of lines
    ResourceRows lineRewards;  ///< one for each line

private:
    bool _isNoted = false, _isSettled = false;
};

}  // namespace Runtime
