#pragma once
#include "app/ui/WindowData.h"
#include "app/ui/WindowLife.h"
#include "core/messages/WindowMessages.h"
#include "core/util/MemoryExtensions.h"
#include "engine/controls/Button.h"
#include "engine/windows/View.h"

namespace Runtime {

/// Any modal of the game. It tells the others on the UI scope what it is doing; see README.md for how to write one.
template <>
class BaseModal<void> : public ViewWithLife<engine::Modal> {
public:
    bool shouldDisableHomeProgress = false;  ///< hides the home screen's main content while it is open
    bool ignoredBackKey = false;
    bool notChangeCanvasToScreenCamera = false;
    /// Nothing comes by itself as long as it is open: it asks, sells, or shows what the player got.
    bool mustNotBeCovered = false;
    /// The back key presses the first of these that is there, in place of closing the window. While there is none it
    /// does nothing.
    std::vector<engine::Ref<engine::Button>> backKeyPresses;

    bool ShouldDisableHomeProgress() const { return shouldDisableHomeProgress; }
    bool IgnoredBackKey() const { return ignoredBackKey; }
    bool NotChangeCanvasToScreenCamera() const { return notChangeCanvasToScreenCamera; }
    void PressBackKey();  ///< this one is on top
    /// From the end of its entering animation until it is cleaned up.
    bool IsFinishedTransition() const { return isFinishedTransition; }

    /// Asks for the top modal to be closed: this one, unless others were opened above it.
    static void Close(bool animation = true);
    /// Ends when it is closed and cleaned up, or at once when the request was dropped.
    static engine::Task<> CloseAsync(bool animation = true);
    /// Closes this very window, as soon as nothing moves and it is on top. It takes no taps from now on.
    void CloseOnceOpen(bool animation = true) { engine::run(CloseOnceOpenAsync(animation)); }
    /// Ends when the window is gone, whoever closed it, and the next one may be opened.
    engine::Task<> CloseOnceOpenAsync(bool animation = true);

    engine::Task<> Initialize(engine::Args args) override;
    engine::Task<> WillPushEnter(engine::Args args) override;
    void DidPushEnter(engine::Args args) override;
    engine::Task<> WillPopExit(engine::Args args) override;
    engine::Task<> Cleanup() override;
    /// The part of the clean-up that must happen, whatever a window's own does. Once an opening.
    void FinishCleanup();

    FIELDS_AND_BASE(BaseModal, engine::Modal, shouldDisableHomeProgress, ignoredBackKey, notChangeCanvasToScreenCamera,
                    mustNotBeCovered, backKeyPresses)

private:
    virtual engine::Task<> InitializeWith(const engine::Args& args) = 0;

    bool isFinishedTransition = false;
    bool isCleanedUp = true;
    bool isLeaving = false;
};

/// Base of a modal that is opened with a record of the type T.
template <class T>
class BaseModal : public BaseModal<> {
public:
    FIELDS_AND_BASE(BaseModal, BaseModal<>)

protected:
    /// The window's own start: fills its widgets. It is drawn when this has ended.
    virtual engine::Task<> BaseInitialize(engine::Ref<T>) { return {}; }

private:
    engine::Task<> InitializeWith(const engine::Args& args) override {
        engine::Ref<T> data;
        MemoryExtensions::BeginGet(args, this).Get(data);
        return BaseInitialize(data);
    }
};

/// What a modal is handed whose opener wants to know when it has closed.
class AwaitableModalData : public IModalData {
public:
    explicit AwaitableModalData(std::function<void()> action) : closeAction(std::move(action)) {}
    std::function<void()> closeAction;
};

template <class T>
class AwaitableModal : public BaseModal<T> {
public:
    FIELDS_AND_BASE(AwaitableModal, BaseModal<T>)

protected:
    engine::Task<> BaseInitialize(engine::Ref<T> data) override {
        if (data && data->closeAction) this->WhenClosed(data->closeAction);
        return {};
    }
};

}  // namespace Runtime
