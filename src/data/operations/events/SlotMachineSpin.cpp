/*
 * Finds lines of equal dishes on three dealt reels, prices them and pays them at most once per
 * spin object. The constructor works out lines, line rewards and payout together, before anything
 * is paid. NoteAsOwed leaves the raw dishes in the event's data, Settle removes them and grants,
 * and SettleOwed rebuilds a spin from them if that never happened.
 */
#include "data/operations/events/SlotMachineSpin.h"

#include <algorithm>

#include "core/Get.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"

namespace Runtime {

PlayerSlotMachineEventOperation& SlotMachineOperation() {
    return *Get<SaveLoadManager>().PlayerSlotMachineEventOperation;
}

std::vector<SlotLine> SlotLine::Find(const std::array<SlotDishes, 3>& reels) {
    constexpr int CELL_OF_ROW[] = {5, 0, 1};
    constexpr int ROWS_OF_THREE[5][3] = {{0, 0, 0}, {0, 1, 2}, {1, 1, 1}, {2, 2, 2}, {2, 1, 0}};
    const auto dish = [&](int reel, int row) { return reels[reel][CELL_OF_ROW[row]]; };

    std::vector<SlotLine> lines;
    // Indexes 0 to 2 join the left and middle reels, 3 to 5 the middle and right ones. Index 4,
    // for example, gives left 1, row 1 and third 0. The third reel must differ, or a straight
    // three would count as a two as well.
    for (int index = 0; index < 6; ++index) {
        const int left = index / 3, row = index % 3, third = left == 0 ? 2 : 0;
        if (dish(left, row) == dish(left + 1, row) && dish(left, row) != dish(third, row))
            lines.push_back({index, dish(left, row), {{left, row}, {left + 1, row}}});
    }
    for (int index = 0; index < 5; ++index) {
        const auto [a, b, c] = ROWS_OF_THREE[index];
        if (dish(0, a) == dish(1, b) && dish(1, b) == dish(2, c))
            lines.push_back({index, dish(1, b), {{0, a}, {1, b}, {2, c}}});
    }
    return lines;
}

SlotMachineSpin::SlotMachineSpin(const std::array<SlotDishes, 3>& dealt) : reels(dealt), lines(SlotLine::Find(dealt)) {
    const SlotMachineEventConfigItem& season = SlotMachineOperation().Row();
    // Rewards are pushed in the order of lines, because Settle pairs the two by index.
    for (const SlotLine& line : lines) {
        const int level = SlotMachineOperation().NumberUnlockedOfSet(line.dish);
        lineRewards.push_back(season.GetMatchTypeConfig(int(line.places.size()), level).reward);
    }
    const auto threes = std::ranges::count_if(lines, &SlotLine::IsThree);
    // Both counts must match exactly: three lines, one of them a three, need a row asking for one
    // three and two twos. Without such a row payout keeps its default.
    const auto row = std::ranges::find_if(season.gemPayoutItems, [&](const SlotMachineGemPayoutConfigItem& item) {
        return item.gemPayoutMatchThreeRequire == threes && item.gemPayoutMatchTwoRequire == std::ssize(lines) - threes;
    });
    if (row != season.gemPayoutItems.end()) payout = row->reward;
}

SlotDishes SlotMachineSpin::Shuffled() {
    SlotDishes dishes{1, 2, 3, 4, 5, 6};
    for (int i = 0; i < std::ssize(dishes); ++i) std::swap(dishes[i], dishes[engine::Random::range(i, 6)]);
    return dishes;
}

void SlotMachineSpin::NoteAsOwed() {
    if (lines.empty()) return;
    _isNoted = true;
    std::vector<int32_t> dishes;
    for (const SlotDishes& reel : reels) dishes.insert(dishes.end(), reel.begin(), reel.end());
    SlotMachineOperation().SetOwedDishes(dishes);
}

bool SlotMachineSpin::SettleOwed() {
    constexpr size_t CELLS = std::tuple_size_v<SlotDishes>;
    const std::vector<int32_t> dishes = SlotMachineOperation().OwedDishes();
    std::array<SlotDishes, 3> dealt;
    if (dishes.size() != dealt.size() * CELLS) return false;
    // Cells were stored reel after reel, so entry 7 of the 18 becomes cell 1 of reel 1.
    for (size_t i = 0; i < dishes.size(); ++i) dealt[i / CELLS][i % CELLS] = dishes[i];
    // The rewards are worked out again from the dishes. This new spin isn't marked as noted, which
    // lets it past Settle's check for an emptied note.
    SlotMachineSpin(dealt).Settle();
    return true;
}

void SlotMachineSpin::Settle() {
    if (std::exchange(_isSettled, true)) return;
    if (_isNoted && SlotMachineOperation().OwedDishes().empty()) return;  // paid as its season ended
    SlotMachineOperation().SetOwedDishes({});
    if (lines.empty()) return;
    SaveLoadManager& save = Get<SaveLoadManager>();
    const auto grant = [&](const ResourceData& reward, const std::string& sourceId) {
        if (save.PlayerResourceOperation->IsEmptyReward(reward)) return;
        save.PlayerResourceOperation->AddResource(reward, ResourceEarnSourceType::SpinRewardSlotMachine, sourceId);
    };
    grant(payout, "");
    for (size_t i = 0; i < lines.size(); ++i) {
        grant(lineRewards[i], std::to_string(lines[i].places.size()));
        // Raising a set here can't change this spin's rewards, which the constructor has already
        // fixed.
        if (lines[i].IsThree()) SlotMachineOperation().LevelUpSet(lines[i].dish);
    }
    save.Save();
}

}  // namespace Runtime
