#include "data/documents/PlayerAuthData.h"

#include "core/time/TimeManager.h"

namespace Runtime {

PlayerAuthData::PlayerAuthData() : LoginTime(TimeConstant::JAN1St1970) {}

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
