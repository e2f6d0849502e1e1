/*
 * Connects a row of tabs with the pages they show. InitAll gives each tab a listener through Init
 * and loads the first page itself; later changes load theirs once the windows are idle.
 */
#include "ui/common/CharacterTabToggle.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"

namespace Runtime {
namespace {

/// A page asked for while another one loads would be dropped, and the tab would stand above the wrong one.
engine::Task<> ShowPageInTurn(engine::Ref<CharacterTabToggle> tab, int index, std::function<engine::Task<>(int)> show,
                              engine::Token whileOpen) {
    co_await UIManager::Idle(whileOpen);
    // Asked again after the wait: if the player taps tab 1 and then tab 2 while a page loads, tab
    // 1 is off by now and only page 2 is shown.
    if (tab->isOn()) co_await show(index);
}

}  // namespace

COMPONENT(CharacterTabToggle);

void CharacterTabToggle::describe(engine::Fields<CharacterTabToggle>& f) { f.base<engine::Toggle>(); }

engine::Task<> CharacterTabToggle::InitAll(std::vector<engine::Ref<CharacterTabToggle>> tabs, int selected,
                                           std::function<engine::Task<>(int)> show, engine::Token whileOpen) {
    for (int index = 0; index < std::ssize(tabs); ++index)
        tabs[index]->Init(index == selected, [tab = tabs[index].get(), index, show, whileOpen](bool isOn) {
            if (isOn) engine::run(ShowPageInTurn(tab, index, show, whileOpen));
        });
    // Init sets the state before it adds the listener, so the selected tab hasn't loaded its page
    // by itself.
    co_await show(selected);
}

void CharacterTabToggle::Init(bool isOn, std::function<void(bool)> listener) {
    // Old listeners go before the state is set, so a repeated Init doesn't trigger them.
    Clean();
    setIsOn(isOn);
    onValueChanged.add([listener](bool value) {
        listener(value);
        if (value) Get<AudioManager>().PlayClick();
    });
}

}  // namespace Runtime
