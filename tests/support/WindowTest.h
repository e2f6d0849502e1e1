#pragma once
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/WindowMessages.h"
#include "engine/services/Services.h"
#include "support/EngineTest.h"
#include "support/FitCheck.h"
#include "support/TempFolder.h"

namespace Runtime {

/// A game without a stage and without a player, whose windows open and close as usual.
///
///     TEST_F(VaultWindowTest, ClosesByItsButton) {
///         open(ModalIds::VAULT);
///         savePictures("vault");
///         tap("ui-modal-vault/_closeBtn");
///         runUntil([&] { return !windows().IsOpenedAModal(); });
///     }
class WindowTest : public engine::EngineTest {
protected:
    WindowTest();

    static UIManager& windows() { return Get<UIManager>(); }
    /// Opens a modal and waits until it has finished entering.
    void open(const std::string& modalId, engine::Ref<IModalData> data = nullptr);
    /// build/pictures/NAME.png, NAME-tall.png and NAME-wide.png: what the player sees at 9:16, 9:21 and 3:4.
    void savePictures(const std::string& name);

    FitCheck fit{engine};  ///< watches all that the test brings to the screen

private:
    TempFolder folder_;
    engine::Services services_{engine::Settings(), {folder_ / "data", folder_ / "hosted"}};
    engine::Installed<Singles> singles_;
};

}  // namespace Runtime
