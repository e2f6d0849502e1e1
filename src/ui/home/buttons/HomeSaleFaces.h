#pragma once
#include "engine/scene/Object.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class HomeOfferBadge;

/// Between two offers for an ad their place shows the running sales, in turn.
class HomeSaleFaces : public engine::Component, public IFlashSaleUI, public IExclusiveSaleUI {
public:
    void Initialize();
    void DeInitialize();
    void Rotate(float deltaTime);  ///< while the place is free
    void CheckAndDisplaySale();    ///< the next one, at once
    void HideAllSales();

    void SetFlashSaleVisual() override;
    void UpdateCurrentFlashSaleTime(double time) override;
    void SetExclusiveSaleVisual() override;
    void UpdateCurrentExclusiveSaleTime(double time) override;

    static void describe(engine::Fields<HomeSaleFaces>& f);

private:
    enum class Sale { None, Exclusive, Flash };
    void HideAndShow(Sale sale);

    float _intervalDisplaySale = 5;  ///< seconds
    engine::Ref<HomeOfferBadge> _exclusiveSaleFace, _flashSaleFace;
    engine::Ref<engine::Button> _exclusiveSaleButton, _flashSaleButton;
    engine::Ref<engine::Text> _exclusiveSaleRemainTimeText, _flashSaleRemainTimeText;
    std::vector<engine::Ref<engine::Image>> _exclusiveResourceIcons;
    engine::Ref<engine::Image> _flashSaleResourceIcon;
    std::vector<LoadedIcon> _exclusiveIcons;
    LoadedIcon _flashIcon;
    Sale _displaying = Sale::None;
    float _currentDisplaySale = 0;
};

}  // namespace Runtime
