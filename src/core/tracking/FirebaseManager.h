#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/tracking/FirebaseEvents.h"
#include "core/types/Events.h"
#include "core/types/Features.h"
#include "core/types/Resources.h"
#include "core/types/Tracking.h"
#include "core/types/Tutorials.h"
#include "engine/json/Value.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Tells the analytics what players do. Before it is ready events are dropped; the game never waits for it.
class FirebaseManager : public engine::Component {
public:
    using Parameters = engine::json::Value::Object;  ///< {{"source", "shop"}, {"period_sec", 12}}
    struct UserProperty {
        std::string name;
        std::optional<std::string> value;  ///< none clears it
    };
    /// What goes along with every event. The save manager fills it in once a player is loaded.
    static inline std::function<std::vector<UserProperty>()> PlayerProperties = [] {
        return std::vector<UserProperty>();
    };

    engine::Task<> Initialize();

    void SetUserProperty(const std::string& name, const std::optional<std::string>& value);
    void LogUserProperties();
    void LogEvent(const std::string& eventName, Parameters args = {});

    void LogAdImpression(Parameters args);  ///< without the user's properties
    void LogEventStartTutorial(TutorialId tutoriId);
    void LogEventCompleteTutorial(TutorialId tutoriId);
    void LogEventUnlockFeature(UnlockFeatureType featureType);
    void LogCompleteMission(int worldId, int stageId, int questId);  ///< quest 0: the stage itself

    void LogEarnResourceEvent(ResourceType resourceType, const std::string& resourceId, ResourceEarnSourceType source,
                              const std::string& sourceId, const engine::BigInt& value, const engine::BigInt& remain);
    void LogBuyResourceEvent(ResourceType resourceType, const std::string& resourceId, ResourceEarnSourceType source,
                             const std::string& sourceId, const engine::BigInt& value, const engine::BigInt& remain);
    void LogSpendResourceEvent(ResourceType resourceType, const std::string& resourceId, ResourceSpendSourceType source,
                               const std::string& sourceId, const engine::BigInt& value, const engine::BigInt& remain);

    /// The names of a `FirebaseSourceUI` and of an `IAPProductId`.
    void LogVisitPackScreen(const std::string& sourceEntry, const std::string& screenName);
    void LogStartMiniEvent(EventId eventId, int64_t season);
    void LogEndMiniEvent(EventId eventId, int64_t season);
    void LogMiniEventMilestone(EventId eventId, int milestone, int64_t season);

    FIELDS(FirebaseManager)

private:
    void LogResourceEvent(const char* eventName, ResourceType resourceType, const std::string& resourceId,
                          const std::string& source, const std::string& sourceId, const engine::BigInt& value,
                          const engine::BigInt& remain);

    bool _isInitialized = false;
};

}  // namespace Runtime
