/*
 * Sets up a player's identity at registration, ties it to the current device and registers its
 * fields after those of the base component.
 */
#include "data/documents/PlayerAuthData.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "engine/base/The.h"
#include "engine/number/Random.h"
#include "engine/services/Device.h"

namespace Runtime {

PlayerAuthData::PlayerAuthData() : LoginTime(TimeConstant::JAN1St1970) {}

// Keeps a name that is already set; otherwise a draw of 4821 gives "Player4821". Names made this
// way can repeat. LoginTime is left alone.
void PlayerAuthData::OnRegister() {
    if (PlayerName.empty()) PlayerName = "Player" + std::to_string(engine::Random::range(1000, 9999));
    ClaimForThisDevice();
    RegisterTime = Get<TimeManager>().Now();
}

// Overwrites both values without comparing them first, so a caller that needs the previous device
// must read it beforehand.
void PlayerAuthData::ClaimForThisDevice() {
    DeviceId = engine::the<engine::Device>().uniqueId();
    DeviceModel = engine::the<engine::Device>().modelName();
}

void PlayerAuthData::describe(engine::Fields<PlayerAuthData>& f) {
    f.base<BasePlayerComponent>();
    f.saved<&PlayerAuthData::PlayerName>("PlayerName", "0", "player_name");
    f.saved<&PlayerAuthData::DeviceId>("DeviceId", "2", "device_id");
    f.saved<&PlayerAuthData::DeviceModel>("DeviceModel", "3", "device_modal");
    f.saved<&PlayerAuthData::RegisterTime>("RegisterTime", "10", "register_time");
    f.saved<&PlayerAuthData::LoginTime>("LoginTime", "11", "login_time");
    f.saved<&PlayerAuthData::Power>("Power", "12", "power");
}

}  // namespace Runtime
