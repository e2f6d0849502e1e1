#pragma once
#include <string>

namespace Runtime {

struct StageUpgradeConfigItem;

/// How a stage upgrade is shown: the address of its picture, and its words in the player's language.
struct UpgradeWords {
    explicit UpgradeWords(const StageUpgradeConfigItem& upgrade);
    std::string icon, title, description;
};

}  // namespace Runtime
