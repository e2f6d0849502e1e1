#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "engine/tween/Curve.h"

namespace Runtime {

/// One reel of a slot machine: an endless strip of symbols, each of a kind that its game numbers.
class SlotMachine_Collumn : public engine::Component {
public:
    void Spin();
    /// Slows down and settles with this symbol on the centre line. Later reels take longer.
    engine::Task<> Stop(int targetIndex, int reelIndex, engine::Token token);
    void Halt();  ///< at once, on the nearest symbol

    /// A symbol whose kind is, or is not, among these; -1 when there is none.
    int GetRandomTargetIndex(const std::vector<int32_t>& kinds, bool isAmong) const;
    int KindAt(int index) const { return slotItemTypes.at(size_t(index)); }
    int ShownKind() const;  ///< on the centre line

    void onEnable() override { Place(); }
    void onUpdate() override;
    static void describe(engine::Fields<SlotMachine_Collumn>& f);

private:
    static constexpr float MIN_SCALE = 0.6f, MAX_BLUR = 0.5f;

    float HeightOf(int index) const;  ///< above the centre line, in symbols
    void Place();

    std::vector<engine::Ref<engine::Object>> slotItems;  ///< from the top down; a `Blur` on one is used
    std::vector<int32_t> slotItemTypes;
    float _symbolHeight = 150;
    float spinSpeed = 4200, middleSpeed = 3000, stopSpeed = 1300;  ///< pixels a second
    float offset = 0;                                              ///< sideways, away from the centre line
    engine::Curve easeCurve{{{0, 0}, {1, 1}}};
    float _position = 0;  ///< the index on the centre line
    float _speed = 0;
};

/// A row of reels. It only shows a result: draw and grant first.
class SlotReels : public engine::Component {
public:
    /// Ends when all stand, `matches` of them on this kind; below two, each on a kind of its own.
    engine::Task<> Roll(int kind, int matches, engine::Token token);
    engine::Task<> RollTo(std::vector<int> symbolIndexes, engine::Token token);  ///< one for each reel
    const std::vector<engine::Ref<SlotMachine_Collumn>>& Reels() const { return slotReels; }
    void Halt();  ///< also the sound; call it when the window closes

    FIELDS(SlotReels, slotReels)

private:
    std::vector<engine::Ref<SlotMachine_Collumn>> slotReels;
};

}  // namespace Runtime
