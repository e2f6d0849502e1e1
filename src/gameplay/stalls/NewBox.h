#pragma once
#include "app/world/IClickable.h"
#include "core/types/Actors.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

using AwaitableClickNewBoxAction = std::function<engine::Task<>()>;

/// A crate with something new in it, which comes out when the player opens it.
class NewBox : public engine::Component, public IClickable {
public:
    void Initialize(NewBoxType type, AwaitableClickNewBoxAction clickAction);
    void SetSubClickAction(std::function<void()> action) { _subClickAction = std::move(action); }  ///< after the first
    void CallPlayer();  ///< says at once what to do with it
    NewBoxType Type() const { return _type; }
    const engine::Ref<engine::Object>& Visual() const { return _visual; }

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    bool IsBeforeClosedPanels() const override { return true; }  ///< many stand beside a stall's arrow
    void Click() override;
    void UnClick(bool) override {}

    void onEnable() override;
    void onUpdate() override;
    static void describe(engine::Fields<NewBox>& f);

private:
    engine::Task<> Open();

    engine::Ref<engine::Object> _visual;
    engine::Ref<engine::Object> _textContainer;  ///< a hint on the crates of staff
    float _waitingTime = 25;                     ///< seconds until it shows
    NewBoxType _type{};
    AwaitableClickNewBoxAction _clickAction;
    std::function<void()> _subClickAction;
    bool _isInitialized = false;
    float _currentTime = 0;
};

}  // namespace Runtime
