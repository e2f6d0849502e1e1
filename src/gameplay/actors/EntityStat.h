#pragma once
#include <map>
#include <vector>

#include "core/types/Stats.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"

namespace Runtime {

/// Who gave a buff. Together with the giver's own number it names the buff.
ENUM(EntityBuffSourceType, int32_t, None = 0, Vault = 1, CostumeMainStat = 2, CostumeSubStat = 3, PetMainStat = 4,
     PetSubStat = 5, BoostAds = 6, InviteHelper = 7, StaffCostume = 8, Upgrades = 9, EventOfferManager = 10,
     CharacterFamily = 11)

/// A base value and the buffs on it. A source that buffs again replaces its earlier buff.
template <class Number>
class BuffedStat : public engine::Shared {
public:
    explicit BuffedStat(Number baseValue) : _baseValue(baseValue), _totalValue(baseValue) {}

    void BuffValue(Number value, StatModifyType modifyType, EntityBuffSourceType sourceType, int sourceId);
    void RemoveBuff(EntityBuffSourceType sourceType, int sourceId);
    void Reset();

    Number BaseValue() const { return _baseValue; }
    Number TotalValue() const { return _totalValue; }
    /// Tells the new total, also when it is the old one.
    engine::Event<Number> OnValueChanged;

private:
    struct Buff {
        EntityBuffSourceType sourceType;
        int sourceId;
        Number value;
        StatModifyType modifyType;
    };
    typename std::vector<Buff>::iterator Find(EntityBuffSourceType sourceType, int sourceId);
    void Calculate();

    Number _baseValue;
    Number _totalValue;
    std::vector<Buff> _buffs;
};

/// A stat of an actor. Its with-base kinds never lower it.
class EntityStat final : public BuffedStat<float> {
public:
    using BuffedStat::BuffedStat;
};

/// A stat of the event-offer stage. Its with-base kinds may lower it.
class EntityStatBig final : public BuffedStat<double> {
public:
    using BuffedStat::BuffedStat;
};

using StatsMap = std::map<Gameplay::StatType, engine::Ref<EntityStat>>;

/// Calls when a stat changes, until it is dropped or goes. Actors are reused: whoever listens to another one's stat
/// must let go of it at the end of its own life.
class StatListener {
public:
    StatListener() = default;
    /// Without a stat it listens to nothing.
    StatListener(engine::Ref<EntityStat> stat, std::function<void()> call);
    StatListener(StatListener&& other) noexcept;
    StatListener& operator=(StatListener&& other) noexcept;
    ~StatListener() { Drop(); }
    void Drop();

private:
    engine::Ref<EntityStat> _stat;
    int _id = 0;
};

}  // namespace Runtime
