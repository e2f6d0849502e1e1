#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class CanvasGroup;
class Image;
class Sprite;
}  // namespace engine

namespace Runtime {

/// A badge that tells for a moment what a level has brought.
class StallUIFeature : public engine::Component {
public:
    void Show();
    void Hide();
    void DeInitialize() { _cts.cancel(); }

    static void describe(engine::Fields<StallUIFeature>& f);

private:
    engine::Task<> DelayToDisappear(engine::Token token);

    engine::Ref<engine::CanvasGroup> _canvasGroup;
    engine::CancelSource _cts;
};

/// One star of the row that a stall is filling.
class StallUIStar : public engine::Component {
public:
    /// `activeLevel`: how many rows are full already. A star out of the stall's reach isn't shown.
    void SetColor(int activeLevel, bool enable, bool canAchieve);
    void Burst();  ///< it has just been won

    void onEnable() override;

    static void describe(engine::Fields<StallUIStar>& f);

private:
    engine::Ref<engine::Image> _starImage;
    engine::Ref<engine::Sprite> _starEmpty;
    std::vector<engine::Ref<engine::Sprite>> _sprites;  ///< for each row
    engine::Ref<engine::Object> _burst;
};

}  // namespace Runtime
