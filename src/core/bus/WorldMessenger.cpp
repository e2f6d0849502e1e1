/*
 * Keeps the message hub in a single of the current run, so that a new run gets a hub of its own.
 */
#include "core/bus/WorldMessenger.h"

#include "core/Get.h"

namespace Runtime {
namespace {

struct CurrentHub : engine::Shared {
    std::unique_ptr<engine::Hub> hub = std::make_unique<engine::Hub>();
};

}  // namespace

// The holder stays and the hub in it is replaced, so a reference from `Instance` must not be kept
// across this call.
void WorldMessenger::Initialize() { Get<CurrentHub>().hub = std::make_unique<engine::Hub>(); }

engine::Hub& WorldMessenger::Instance() { return *Get<CurrentHub>().hub; }

}  // namespace Runtime
