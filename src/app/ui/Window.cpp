/*
 * Short forms of what windows often ask for: a modal and a toast go out as messages, while a sound
 * runs without being awaited.
 */
#include "app/ui/Window.h"

#include "core/audio/AudioManager.h"

namespace Runtime {

void OpenModal(std::string id, Ref<IModalData> data) {
    if (!data) data = make<EmptyModalData>();
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(std::move(id), std::move(data)));
}

void ShowToast(std::string text, ToastType type) {
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{std::move(text), type});
}

void PlaySfx(std::string soundId) { engine::run(Get<AudioManager>().PlaySfx(std::move(soundId))); }

}  // namespace Runtime
