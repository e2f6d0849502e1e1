#pragma once
#include "core/messages/Scopes.h"
#include "engine/bus/Hub.h"

namespace Runtime {

/// The program-wide message bus. Subsystems never hold each other's objects to signal a change: the changer publishes a
/// record on a scope, and whoever subscribed to that record there is called.
///
///     _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(DataScope{}, [this](const auto& m) { … });
///     WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{3, 5});
class WorldMessenger {
public:
    /// Drops every subscription and starts anew; the launch does it once.
    static void Initialize();
    static engine::Hub& Instance();

    template <class Record, class Scope>
    static void Publish(Scope scope, const Record& record, const engine::Token& token = {}) {
        Instance().publish(scope, record, token);
    }
    /// Ends when every handler has, those that wait included.
    template <class Record, class Scope>
    static engine::Task<> PublishAsync(Scope scope, const Record& record, engine::Token token = {}) {
        return Instance().publishAsync(scope, record, std::move(token));
    }
    template <class Record, class Scope, class Handler>
    static engine::Subscription Subscribe(Scope scope, Handler handler) {
        return Instance().template subscribe<Record>(scope, std::move(handler));
    }
};

}  // namespace Runtime
