#pragma once
#include <string>

#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerAuthData;

/// The player's name and the device that plays.
class PlayerAuthOperation : public engine::Shared {
public:
    explicit PlayerAuthOperation(engine::Ref<PlayerAuthData> data) : _data(std::move(data)) {}

    std::string PlayerName() const;  ///< the device's name while the player has none
    void SetPlayerName(const std::string& name);
    /// From now on this device saves the player.
    void UpdateCurrentDeviceState();
    void UpdatePower(float power);

private:
    engine::Ref<PlayerAuthData> _data;
};

}  // namespace Runtime
