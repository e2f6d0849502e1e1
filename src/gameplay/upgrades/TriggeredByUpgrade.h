#pragma once
#include <vector>

#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

struct UpdatedUpgradeMessage;

/// Something of the stage, such as a table with its points, that appears when an upgrade is bought.
class TriggeredByUpgrade : public engine::Component {
public:
    void Initialize();
    void DeIntialize();
    bool IsAvailable() const { return isAvailable; }

    FIELDS(TriggeredByUpgrade, upgradeIdTrigger, multipleUpgrade, upgradeIdsIncludeInTriggeredProcess,
           requiredNumberIfMultipleUpgrade, shouldOpenedByBox, tableCount, notCountTable)

private:
    void CheckAndUpgradeTrigger(bool firedEvent);

    int upgradeIdTrigger = 0;
    bool multipleUpgrade = false;  ///< so many of several upgrades must be bought
    std::vector<int> upgradeIdsIncludeInTriggeredProcess;
    int requiredNumberIfMultipleUpgrade = 0;
    bool shouldOpenedByBox = false;
    int tableCount = 1;
    bool notCountTable = false;
    bool isAvailable = false;
    engine::Ref<engine::Object> _newBox;
    engine::Subscriptions _subscriptions;
};

/// Shows some things and hides others once upgrades are bought.
class ToggleByUpgrade : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override;

    FIELDS(ToggleByUpgrade, _disables, _enables, _enableUpgradeId, _disableUpgradeId)

private:
    std::vector<engine::Ref<engine::Object>> _disables, _enables;
    int _enableUpgradeId = 0, _disableUpgradeId = 0;
    engine::Subscriptions _subscription;
};

}  // namespace Runtime
