#pragma once
#include "data/documents/BasePlayerComponent.h"

namespace Runtime {

/// Who the player is and which device plays. Where it is missing, there is no player.
struct PlayerAuthData : BasePlayerComponent {
    PlayerAuthData();
    void OnRegister();
    void ClaimForThisDevice();

    std::string PlayerName;   ///< empty until named
    std::string DeviceId;     ///< of the device that saves this player
    std::string DeviceModel;  ///< shown when another device wants to take over
    engine::DateTime RegisterTime;
    engine::DateTime LoginTime;
    float Power = 0;  ///< as last computed for a fight

    static void describe(engine::Fields<PlayerAuthData>& f);
};

}  // namespace Runtime
