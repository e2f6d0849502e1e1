#pragma once
#include <vector>

#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

/// Something of the stage, such as a table with its points, that appears when an upgrade is bought.
class TriggeredByUpgrade : public engine::Component {
public:
    void Initialize();
    void DeIntialize();
    bool IsAvailable() const { return isAvailable; }

    FIELDS(TriggeredByUpgrade, upgradeIdTrigger, multipleUpgrade, upgradeIdsIncludeInTriggeredProcess,
           requiredNumberIfMultipleUpgrade, shouldOpenedByBox, tableCount, notCountTable)

private:
    int CompletedUpgrades() const;
    void CheckAndUpgradeTrigger(bool firedEvent);
    void OnUpgrade(int upgradeId);
    engine::Task<> DropBox();
    void OnClickBox();

    int upgradeIdTrigger = 0;
    bool multipleUpgrade = false;  ///< so many of several upgrades must be bought
    std::vector<int> upgradeIdsIncludeInTriggeredProcess;
    int requiredNumberIfMultipleUpgrade = 0;
    bool shouldOpenedByBox = false;
    int tableCount = 1;
    bool notCountTable = false;
    bool isAvailable = false;
    engine::Subscriptions _subscriptions;
};

/// Shows some things and hides others once upgrades are bought.
class ToggleByUpgrade : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override;

    FIELDS(ToggleByUpgrade, _disables, _enables, _enableUpgradeId, _disableUpgradeId)

private:
    void Refresh();

    std::vector<engine::Ref<engine::Object>> _disables;  ///< go with one upgrade ...
    std::vector<engine::Ref<engine::Object>> _enables;   ///< ... and these come with another; 0 is always bought
    int _enableUpgradeId = 0, _disableUpgradeId = 0;
    engine::Subscriptions _subscription;
};

}  // namespace Runtime
