/*
 * Adds the pages of cheats to the debug panel's host at start, and defines the helpers that the
 * commands share for checking, saving, granting and hiding. The pages are components of the host's
 * own object, so switching that object off takes them along. A separate component with a button
 * calls Cheats::SwitchAll to bring the home screen, the log and the host back.
 */
#include "core/util/UIExtensions.h"
#include "devtools/cheats/DebugGroups.h"
#include "engine/debug/DebugPanel.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/debug/LogConsole.h"
#include "engine/debug/PerformanceMonitor.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/HomeScreen.h"

namespace Runtime {
namespace {

/// Carries the pages of cheats.
struct DebugManager : engine::Component {
    Ref<engine::LogConsole> _console;
    Ref<engine::PerformanceMonitor> _monitor;
    Ref<engine::DebugPanel> _panel;

    void onStart() override {
        // In other builds the component stays, but no page is added to it.
        if (!engine::isDeveloperBuild()) return;
        // A page type has to be named here to be installed. The fold in Install adds them one
        // after another in this order.
        Install<DebugCheatArena, DebugCheatEventOffer, DebugCheatQuest, DebugCheatStage, DebugLiveOps, DebugEquipment,
                DebugEventTime, DebugGachaBox, DebugLootingEquipment, DebugOnboardEvent, DebugPet, DebugQuickCheat,
                DebugResource, DebugReturnReward, DebugSegment, DebugSimulateBattle, DebugToolShowPackage,
                DebugWorldEvent, DebugZombiePet, DebugGameManager>();
    }

    template <class... Groups>
    void Install() {
        (InstallOne<Groups>(), ...);
    }

    template <class Group>
    void InstallOne() {
        // Each page has its own try, so one that throws while it is added is logged and the rest
        // still follow.
        try {
            object().add<Group>();
        } catch (const std::exception&) {
            engine::log::exception("a page of cheats is left out");
        }
    }

    void Toggle() {
        _console->togglePopup();
        _monitor->toggle();
    }
    void OnCheat() { _panel->toggle(); }

    FIELDS(DebugManager, _console, _monitor, _panel)
    CALLS(DebugManager, Toggle, OnCheat)
};
COMPONENT(DebugManager);

/// Brings back what a command has hidden, so it must stand below none of that.
struct TurnOnUICheat : engine::Component {
    Ref<Button> _button;

    void onEnable() override {
        UIExtensions::SetClickListener(_button, [] { OnClick(); });
    }
    static void OnClick() { Cheats::SwitchAll(true); }

    FIELDS(TurnOnUICheat, _button)
};
COMPONENT(TurnOnUICheat);

}  // namespace

void Cheats::Save() { Player().Save(false, false); }

bool Cheats::Check(bool isValid) {
    if (!isValid) ShowToast("Wrong Input");
    return isValid;
}

bool Cheats::CheckStageStands() {
    // Either sign is enough: a cancelled stage token, or an object with the NEXT_STAGE name in the
    // scene.
    const bool isChanging =
        Get<GameplayManager>().StageToken().isCancelled() || engine::scene().findNamed(ActivityIds::NEXT_STAGE);
    if (isChanging) ShowToast("The stage is changing");
    return !isChanging;
}

void Cheats::Grant(ResourceId id, const BigInt& amount) {
    Player().PlayerResourceOperation->AddResource(id, amount, ResourceEarnSourceType::None, "", true);
    Save();
}

void Cheats::HidePanel() {
    if (const auto panel = engine::scene().find<engine::DebugPanel>()) panel->hide();
}

void Cheats::SwitchHomeScreen(bool isOn) { Switch<HomeScreen>(isOn); }

// Has to be defined in this file, because DebugManager is local to it.
void Cheats::SwitchTools(bool isOn) {
    Switch<engine::LogConsole>(isOn);
    Switch<DebugManager>(isOn);
}

void Cheats::SwitchAll(bool isOn) {
    SwitchHomeScreen(isOn);
    SwitchTools(isOn);
}

}  // namespace Runtime
