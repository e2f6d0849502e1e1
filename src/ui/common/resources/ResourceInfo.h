#pragma once
#include <string>

#include "core/resources/ResourceId.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"

namespace engine {
class Text;
}

namespace Runtime {

/// How any resource is shown and explained. Ids of gear, skins and zombies must have a row in their table.
struct ResourceInfo {
    /// For ids from outside the game: whether this version has such a thing.
    static engine::Task<bool> IsKnown(ResourceId id);
    static std::string Name(ResourceId id);      ///< empty for what has none
    static std::string Icon(ResourceId id);      ///< empty for what is still to be drawn by chance
    static std::string TierIcon(ResourceId id);  ///< only looting skins have one
    static RarityType Rarity(ResourceId id);
    /// Boosts are told as a time, units of gold as what they are worth now.
    static std::string AmountText(ResourceId id, const engine::BigInt& amount);
    /// Keeps the text at that while boosts come and go.
    static engine::Task<> ShowAmount(engine::Ref<engine::Text> text, ResourceId id, engine::BigInt amount,
                                     engine::Token whileOpen);
    /// Opens the window that tells more about it, if there is one.
    static void Explain(ResourceId id, const engine::BigInt& amount = 1);
};

}  // namespace Runtime
