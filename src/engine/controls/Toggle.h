#pragma once
#include "engine/base/Event.h"
#include "engine/controls/Clickable.h"

namespace engine {

class ToggleGroup;

/// A switch. Listeners run only when the value really changes, by a tap or by code.
class Toggle : public Clickable {
public:
    Event<bool> onValueChanged;
    Ref<ToggleGroup> group;  ///< switching one on switches the others off; a group on the parent counts too
    Ref<Object> onLook;      ///< shown while it is on
    Ref<Object> offLook;     ///< shown while it is off

    bool isOn() const { return isOn_; }
    void setIsOn(bool on);

    static void describe(Fields<Toggle>& f);

    void onCreate() override;
    void onDestroy() override;

protected:
    void clicked() override;

private:
    void showLook();

    bool isOn_ = false;
};

/// At most one of its toggles is on. A tap cannot switch off the last one, unless `allowsNone`; code can.
class ToggleGroup : public Component {
public:
    bool allowsNone = false;

    FIELDS(ToggleGroup, allowsNone)

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles_;
};

}  // namespace engine
