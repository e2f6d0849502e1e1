#pragma once
#include "engine/controls/Button.h"
#include "engine/scene/Object.h"

namespace engine {
class Shine;
class Text;
}  // namespace engine

namespace Runtime {

/// Leads to the list of stages. It shines when the player can go on to the next one.
class HomeNextMapItemControl : public engine::Component {
public:
    void Initialize();
    bool UpdateUI();  ///< answers whether every stall is at its highest level

    static void describe(engine::Fields<HomeNextMapItemControl>& f);

private:
    void ShowReady(bool isReady, bool canPay);
    void OnClickUpgradeToNextStage() const;

    engine::Ref<engine::Object> _visual;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Text> _currentStageText;
    engine::Ref<engine::Object> _activeObject, _inactiveObject;  ///< the stage is complete, or not yet
    engine::Ref<engine::Object> _canNextStageContainer;
    engine::Ref<engine::Shine> _enoughUIShiny;
};

}  // namespace Runtime
