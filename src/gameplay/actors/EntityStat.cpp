/*
 * Keeps a total made from a base value and the buffs on it, and tells listeners about it.
 * BuffValue and RemoveBuff change the list, then recalculate, then raise OnValueChanged, so a
 * listener can already read the new total. Buffs are never folded into the base value, so removing
 * one needs no reverse sum. StatListener owns one subscription and ends it when it is dropped or
 * destroyed.
 */
#include "gameplay/actors/EntityStat.h"

#include <algorithm>

namespace Runtime {

template <class Number>
typename std::vector<typename BuffedStat<Number>::Buff>::iterator BuffedStat<Number>::Find(
    EntityBuffSourceType sourceType, int sourceId) {
    return std::find_if(_buffs.begin(), _buffs.end(),
                        [&](const Buff& buff) { return buff.sourceType == sourceType && buff.sourceId == sourceId; });
}

template <class Number>
void BuffedStat<Number>::BuffValue(Number value, StatModifyType modifyType, EntityBuffSourceType sourceType,
                                   int sourceId) {
    const Buff buff{sourceType, sourceId, value, modifyType};
    // The source and its id are the key, not the modify type: one giver can't hold a bonus and a
    // multiplier at once.
    if (const auto found = Find(sourceType, sourceId); found != _buffs.end())
        *found = buff;
    else
        _buffs.push_back(buff);
    Calculate();
    OnValueChanged(_totalValue);
}

template <class Number>
void BuffedStat<Number>::RemoveBuff(EntityBuffSourceType sourceType, int sourceId) {
    if (const auto found = Find(sourceType, sourceId); found != _buffs.end()) _buffs.erase(found);
    Calculate();
    OnValueChanged(_totalValue);
}

template <class Number>
void BuffedStat<Number>::Reset() {
    _buffs.clear();
    // OnValueChanged isn't raised here, so listeners don't hear of a reset.
    Calculate();
}

template <class Number>
void BuffedStat<Number>::Calculate() {
    // For float a factor under 1 counts as 1: 0.5 leaves the stat alone, while for double it
    // halves it.
    const auto factor = [](Number value) {
        if constexpr (std::is_same_v<Number, float>) return std::max(value, 1.f);
        return value;
    };
    Number baseBonus = 0, baseMultiply = 1, totalBonus = 0, totalMultiply = 1;
    Number baseMultiplyWithBase = 1, totalMultiplyWithBase = 1;
    for (const Buff& buff : _buffs) switch (buff.modifyType) {
            case StatModifyType::BaseBonus:
                baseBonus += buff.value;
                break;
            case StatModifyType::BaseMultiply:
                baseMultiply += buff.value;
                break;
            case StatModifyType::TotalBonus:
                totalBonus += buff.value;
                break;
            case StatModifyType::TotalMultiply:
                totalMultiply += buff.value;
                break;
            case StatModifyType::BaseMultiplyWithBase:
                baseMultiplyWithBase *= factor(buff.value);
                break;
            case StatModifyType::TotalMultiplyWithBase:
                totalMultiplyWithBase *= factor(buff.value);
                break;
        }
    // Base 10 with BaseBonus 5, BaseMultiply 0.5, TotalBonus 3 and TotalMultiply 1 gives 15, 22.5,
    // 25.5, then 51.
    _totalValue = totalMultiplyWithBase *
                  (totalMultiply * (totalBonus + baseMultiplyWithBase * (baseMultiply * (baseBonus + _baseValue))));
}

// The template bodies live in this source file, so a further number type needs its own line.
template class BuffedStat<float>;
template class BuffedStat<double>;

StatListener::StatListener(engine::Ref<EntityStat> stat, std::function<void()> call) : _stat(std::move(stat)) {
    if (_stat) _id = _stat->OnValueChanged.add([call = std::move(call)](float) { call(); });
}

StatListener::StatListener(StatListener&& other) noexcept
    : _stat(std::exchange(other._stat, nullptr)), _id(std::exchange(other._id, 0)) {}

// Swapping hands the old subscription to other, whose destructor ends it.
StatListener& StatListener::operator=(StatListener&& other) noexcept {
    std::swap(_stat, other._stat);
    std::swap(_id, other._id);
    return *this;
}

void StatListener::Drop() {
    if (_stat) _stat->OnValueChanged.remove(_id);
    _stat = nullptr;
}

}  // namespace Runtime
