/*
 * Answers what a card's next level costs, what is missing for it, and how far a given number of
 * cards would lead. Level, cards and steps are fixed at construction, but the event currency is
 * read from the player's resources at each question, so `Missing` can change while the ladder
 * doesn't. Nothing here spends anything.
 */
#include "data/operations/event_offer/LevelLadder.h"

#include <algorithm>

#include "core/Get.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

// `MaxLevel` reads `_steps`, which is declared before `_level` and therefore already filled. The
// parameter has been moved from by then.
LevelLadder::LevelLadder(ResourceId card, std::vector<Step> steps, int level, int cards)
    : _card(card), _steps(std::move(steps)), _level(std::clamp(level, 0, MaxLevel())), _cards(cards) {}

// Level 1 is at index 0.
LevelLadder::Step LevelLadder::At(int level) const {
    return level >= 1 && level <= MaxLevel() ? _steps[size_t(level) - 1] : Step();
}

bool LevelLadder::CanLevelUp() const { return IsOwned() && !IsAtTop() && Missing().empty(); }

ResourceRows LevelLadder::Missing() const {
    ResourceRows missing;
    if (IsAtTop()) return missing;
    const Step next = Next();
    if (next.cards > _cards) missing.emplace_back(_card, next.cards - _cards);
    const engine::BigInt funds = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::EventCurrency);
    // `toInt32` can't overflow upwards here, as the funds are below an `int` price.
    if (funds < next.currency) missing.emplace_back(MoneyType::EventCurrency, next.currency - funds.toInt32());
    return missing;
}

int LevelLadder::GemsForMissing() const {
    using Rates = EventOfferConstant;
    int64_t gems = 0;
    for (const ResourceData& row : Missing())
        gems += row.resourceNumber * (row.resourceType == ResourceType::Money ? Rates::CURRENCY_CONVERT_TO_GEM
                                      : row.resourceType == ResourceType::EventCharacterCard
                                          ? Rates::CHARACTER_CARD_CONVERT_TO_GEM
                                          : Rates::RENOVATE_CARD_CONVERT_TO_GEM);
    return int(gems);
}

// Spends cards level by level and ignores the currency. With 5 cards, 7 more and steps of 4, 6 and
// 5, the rest goes 8, 2, -3, so two levels are gained. `automates` tells only of levels gained,
// not of the current one.
LevelLadder::Preview LevelLadder::With(int64_t moreCards) const {
    Preview preview{_level, Current().multiplier};
    int64_t left = _cards + moreCards;
    while (preview.level < MaxLevel()) {
        const Step step = At(preview.level + 1);
        if ((left -= step.cards) < 0) break;
        preview = {preview.level + 1, step.multiplier, preview.automates || step.automates};
    }
    return preview;
}

}  // namespace Runtime
