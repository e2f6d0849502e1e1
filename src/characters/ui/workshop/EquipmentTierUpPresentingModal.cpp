/*
 * Carries out a tier-up while opening and then plays it. Initialization draws the costume as it
 * was, spends the materials, saves, and fills one item for each material used. Entering starts the
 * animation: the items fly into the costume in turn, the costume is drawn again in its new state,
 * and the celebration and the close button appear. The result is thus settled before anything
 * moves, and the animation changes only what is seen.
 */
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/workshop/TierUpData.h"
#include "engine/base/Log.h"
#include "engine/tween/ObjectTweens.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

struct EquipmentTierUpPresentItemControl : engine::Component {
    Ref<ItemFace> _face;
    Ref<Object> _controlContainer, _animAppearContainer;

    void UpdateUI(const PlayerCostumeData& costume) {
        // `FlyIn` leaves the container moved, shrunk and hidden, so place, scale and visibility
        // are restored before the item is used again.
        _controlContainer->setLocalPosition(engine::vec3(0));
        _controlContainer->setLocalScale(1);
        _controlContainer->setActive(true);
        ShowCostume(*_face, costume);
        PlayAnim();
    }

    void PlayAnim() {
        ShowAgain(*_animAppearContainer);
        ShowAgain(_face->object());
    }

    FIELDS(EquipmentTierUpPresentItemControl, _face, _controlContainer, _animAppearContainer)
};
COMPONENT(EquipmentTierUpPresentItemControl);

/// Does the tier-up as it opens, and then shows it: the copies fly into the costume one after the other.
struct EquipmentTierUpPresentingModal : BaseModal<EquipmentTierUpPresentingModalData> {
    using Item = EquipmentTierUpPresentItemControl;

    Ref<Item> _main;
    std::vector<Ref<Item>> _materialControls;
    Ref<Button> _closeButton;
    Ref<Object> _celebration;

    Ref<PlayerCostumeData> _currentData;

    Task<> BaseInitialize(Ref<EquipmentTierUpPresentingModalData> data) override {
        // Another player may have been loaded since the tap.
        if (Wardrobe().TryGetData(data->main->CostumeUid) != data->main) throw engine::Cancelled();
        _currentData = data->main;
        // Drawn before the tier-up, so the old look stays until `PresentTierUpAsync` draws the
        // costume again.
        _main->UpdateUI(*data->main);
        const PlayerCostumeOperation::Costumes used = TierUp(*data);
        // Items follow the materials that were used, not those that were offered. With 2 used and
        // 4 items, indexes 0 and 1 are filled and the other two are hidden, which also keeps them
        // out of the flights.
        for (size_t index = 0; index < _materialControls.size(); ++index) {
            _materialControls[index]->object().setActive(index < used.size());
            if (index < used.size()) _materialControls[index]->UpdateUI(*used[index]);
        }
        // The close button stays hidden until the animation has reached its end.
        ShowEnd(false);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        co_return;
    }

    /// Answers the materials that were used.
    static PlayerCostumeOperation::Costumes TierUp(const EquipmentTierUpPresentingModalData& data) {
        const auto answer = Wardrobe().TierUp(data.main->CostumeUid, data.materials);
        Get<SaveLoadManager>().Save(false, false);
        // A differing count is only logged; the window goes on with what the answer names.
        if (answer.UsedCostumes.size() != data.materials.size())
            engine::log::error("Equipment Tier Up Failed: the costume is gone or has no next tier");
        return answer.UsedCostumes;
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        run(PresentTierUpAsync());
    }

    Task<> PresentTierUpAsync() {
        co_await StopOnClose();
        std::vector<Task<>> flights;
        // The start is computed before the flight is added, so delays run 0.5, 1.05, 1.6 seconds
        // and so on. A move takes 0.5 seconds, so each copy lands 0.05 seconds before the next one
        // leaves.
        for (const Ref<Item>& material : _materialControls)
            if (material->object().active())
                flights.push_back(FlyIn(material->_controlContainer, 0.5f + 0.55f * float(flights.size())));
        co_await engine::whenAll(std::move(flights));
        co_await engine::delay(0.5f, Life());
        _main->UpdateUI(*_currentData);
        PlaySfx(SoundIds::LEVEL_UP_BIG);
        ShowEnd(true);
    }

    Task<> FlyIn(Ref<Object> material, float start) {
        using engine::Easing;
        // Shrinking is not awaited: it runs beside the move with the same delay and is done 0.2
        // seconds before the landing. Only the move decides when the item is hidden and the
        // costume reacts.
        engine::tweenScale(material, 0.5f, 0.3f).delay(start).easing(Easing::InBack).token(Life());
        const engine::vec3 goal = _main->_controlContainer->position();
        co_await engine::tweenPosition(material, goal, 0.5f).delay(start).easing(Easing::InBack).token(Life());
        material->setActive(false);
        _main->PlayAnim();
        PlaySfx(SoundIds::UNBOX_FAST);
    }

    void ShowEnd(bool isReached) {
        _celebration->setActive(isReached);
        _closeButton->object().setActive(isReached);
    }

    FIELDS_AND_BASE(EquipmentTierUpPresentingModal, BaseModal, _main, _materialControls, _closeButton, _celebration)
};
COMPONENT(EquipmentTierUpPresentingModal);

}  // namespace
}  // namespace Runtime
