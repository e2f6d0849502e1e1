#pragma once
#include "data/operations/events/SlotMachineSpin.h"
#include "engine/reflect/AtLeast.h"
#include "engine/task/Task.h"
#include "ui/lists/EndlessStrip.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace Runtime {

struct SetStars;

/// A dish with the stars of its set, on a reel or in front of it.
class SlotMachineDishControl : public engine::Component {
public:
    void Show(int dish);
    void UpdateVisual();
    void SetBlur(float strength);
    int CurrentId() const { return _dish; }

    static void describe(engine::Fields<SlotMachineDishControl>& f);

private:
    engine::AtLeast<6, engine::Ref<engine::Sprite>> _sprites;
    engine::Ref<engine::Image> _icon;
    engine::Ref<SetStars> _stars;  ///< may be none
    int _dish = 1;
};

/// One reel. It only shows a spin: its dishes are dealt beforehand.
class SlotMachineScrollListItemControl : public engine::Component {
public:
    void InitBackScroll();  ///< lays the dishes out in their order, and idles
    /// Ends when the reel rests on the result.
    engine::Task<> StartScrolling(SlotDishes dishes, bool forTest, engine::Token token);
    SlotDishes TutorialDishes() const;
    void UpdateVisual();
    void onUpdate() override;

    static void describe(engine::Fields<SlotMachineScrollListItemControl>& f);

private:
    void SetBlur(float strength);

    float _delayStartScrolling = 0, _delayInitScrolling = 0, _itemHeight = 210;
    int32_t _startId = 0;
    engine::AtLeast<6, int32_t> _tutSetupIds;
    engine::AtLeast<6, engine::Ref<SlotMachineDishControl>> _items;
    engine::Ref<engine::Rect> _viewPort;
    engine::Ref<engine::Object> _content;

    EndlessStrip _strip;
    bool _isIdle = false;
    float _idleTime = 0;
};

}  // namespace Runtime
