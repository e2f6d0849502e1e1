#pragma once
#include "app/ui/WindowLife.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

/// A part of the event's home screen. Put one anywhere into its markup, and it starts and ends with the screen.
class EventHomeWidget : public BaseWidget {
public:
    virtual void Initialize() = 0;

    FIELDS_AND_BASE(EventHomeWidget, BaseWidget)
};

/// One in a side column, which decides by itself whether it shows.
class EventHomeButton : public EventHomeWidget {
public:
    void Initialize() final;
    static void describe(engine::Fields<EventHomeButton>& f);

protected:
    virtual void SetUp() = 0;  ///< begins with a hidden button
    virtual void OnClick() = 0;
    void Show(bool isShown);
    void ShowTime(double seconds);

    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Text> _remainTimeText;
};

/// Names each pack button below the screen after its slots, like "event_pack_5_6_7".
void CollectEventOfferButton(engine::Object& screen);

}  // namespace Runtime
