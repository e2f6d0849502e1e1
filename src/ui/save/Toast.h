#pragma once
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "ui/common/Words.h"

namespace Runtime {

/// Tells the player, by the key of a text, how something about the account has ended.
inline void Toast(std::string_view key, ToastType type) {
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{Words(key), type});
}

}  // namespace Runtime
