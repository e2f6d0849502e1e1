/*
 * Declares a clickable pile of tips that switches between hidden and shown. Initialize hides it,
 * EnableTip opens a pile, AddGoldTip adds to an open one, and Click or ResetTip ends it.
 */
#pragma once
#include <functional>

#include "app/world/IClickable.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"

namespace engine {
class BoxCollider;
class Text;
}  // namespace engine

namespace Runtime {

/// Where the tips of an order line pile up until somebody takes them.
class TipPoint : public engine::Component, public IClickable {
public:
    void Initialize() { ResetTip(); }
    void ResetTip();
    void EnableTip(const engine::BigInt& goldTip);
    void AddGoldTip(const engine::BigInt& goldTip);
    void SetClickAction(std::function<void()> action) { _clickAction = std::move(action); }  ///< for one collection

    int Id() const { return id; }
    bool HaveTip() const { return _isHaveTip; }

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}

    static void describe(engine::Fields<TipPoint>& f);

private:
    // Switches the flag, both visuals and the collider together, so that they agree.
    void Show(bool tip);

    int id = 1;
    engine::Ref<engine::Object> _visual, _ui;
    engine::Ref<engine::Text> _text;
    engine::Ref<engine::BoxCollider> _collider;
    // Keeps its last value after ResetTip, so it counts as a pile only while _isHaveTip is true.
    engine::BigInt _goldTip;
    bool _isHaveTip = false;
    std::function<void()> _clickAction;
};

}  // namespace Runtime
