#pragma once
#include "app/ui/Window.h"
#include "engine/debug/DebugGroup.h"

namespace Runtime {

using engine::DebugPage;

/// Base of the pages that `DebugManager` installs.
class DebugBehavior : public engine::DebugGroup {};

/// What the commands of all pages share.
namespace Cheats {

/// A reload replaces every operation: ask each time.
inline SaveLoadManager& Player() { return Get<SaveLoadManager>(); }
void Save();
/// Answers `isValid`, and says "Wrong Input" when it is false.
bool Check(bool isValid);
bool CheckStageStands();                          ///< says so while it changes
void Grant(ResourceId id, const BigInt& amount);  ///< untracked, and saved
void HidePanel();                                 ///< for commands that show something behind it

/// Switches the object of a component, if the scene has one.
template <class T>
void Switch(bool isOn) {
    if (const Ref<T> found = engine::scene().find<T>(isOn)) found->object().setActive(isOn);
}
void SwitchHomeScreen(bool isOn);
void SwitchTools(bool isOn);  ///< the log and the host
void SwitchAll(bool isOn);

/// Only for tables that the launch has loaded.
template <class T>
const T& Table() {
    return *Get<DataConfigManager>().GetData<T>();
}

}  // namespace Cheats
}  // namespace Runtime
