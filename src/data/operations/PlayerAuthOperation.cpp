/*
 * Reads and changes the player's name, power and claim to this device in the shared auth data.
 */
#include "data/operations/PlayerAuthOperation.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerAuthData.h"
#include "engine/base/The.h"
#include "engine/services/Device.h"

namespace Runtime {

std::string PlayerAuthOperation::PlayerName() const {
    // The device's name is not stored, so an empty name keeps following the device.
    return _data->PlayerName.empty() ? engine::the<engine::Device>().name() : _data->PlayerName;
}

void PlayerAuthOperation::SetPlayerName(const std::string& name) {
    // Stored before the message goes out, so that listeners asking for PlayerName get the new one.
    _data->PlayerName = name;
    WorldMessenger::Publish(CharacterScope{}, ChangedPlayerNameMessage{});
}

void PlayerAuthOperation::UpdateCurrentDeviceState() { _data->ClaimForThisDevice(); }
void PlayerAuthOperation::UpdatePower(float power) { _data->Power = power; }

}  // namespace Runtime
