// The small wheel that came before the one in use. Nothing opens it; it shares the other's count of ads.
#include "app/ui/Window.h"
#include "characters/preview/FigurePreviews.h"
#include "core/audio/AudioManager.h"
#include "core/tables/features/LuckyDrawConfig.h"
#include "core/util/MathHelper.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/AtLeast.h"
#include "engine/tween/ObjectTweens.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "gameplay/timers/FeatureTimer.h"
#include "shop/ads/IAAManager.h"
#include "ui/common/SpinningWheel.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

// What LuckyDrawTimer needs from a window: it calls both methods in this order, on every tick, for
// each registered window.
class ILuckyDrawUI {
public:
    virtual ~ILuckyDrawUI() = default;
    virtual void SetUpVisualLuckyDraw() = 0;
    virtual void UpdateCurrentLuckyDraw(double remainTime) = 0;
};

/// Until the ads are renewed.
class LuckyDrawTimer : public FeatureTimerOf<ILuckyDrawUI> {
public:
    void CheckAndInitialize() override { Start(); }

private:
    void Tick() override {
        PushToAll([this](ILuckyDrawUI& ui) { Welcome(ui); });
    }
    // A tick repaints through this same method, so a window is greeted and refreshed in exactly
    // the same way.
    void Welcome(ILuckyDrawUI& ui) override {
        ui.SetUpVisualLuckyDraw();
        ui.UpdateCurrentLuckyDraw(LuckyWheelRules::Counters().GetRemainTimeToResetLuckyDrawAds());
    }
};

struct LuckyWheelSlotItemControl : engine::Component {
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Object> _light;

    Task<> Initialize(const LuckyDrawSlotConfigItem& slot) {
        _light->setActive(false);
        return MemoryExtensions::InitializeControl(_resourceItemControl, make<ResourceItemControl::Data>(slot.reward));
    }

    FIELDS(LuckyWheelSlotItemControl, _resourceItemControl, _light)
};
COMPONENT(LuckyWheelSlotItemControl);

struct LuckyWheelModal : BaseModal<EmptyModalData>, ILuckyDrawUI {
    // Counted from 0, so the introductory spin always stops at the second slot.
    static constexpr int LUCKY_WHEEL_TUT_SLOT_INDEX = 1;

    Ref<SpinningWheel> _wheel;
    std::vector<Ref<LuckyWheelSlotItemControl>> _slots;
    // At least one is required because ShowTurning takes a remainder by the number of lights.
    engine::AtLeast<1, Ref<Object>> _lights;
    Ref<Object> _indicator;
    float _indicatorRotateSpeed = 0.08f, _changedIndicatorRotateSpeed = 0.2f;  ///< seconds a swing
    float _timeChangeIndicatorSpeed = 0.6f;                                    ///< share of the spin
    Ref<CharacterPreview> _character;
    Ref<AbstractCommonButton> _freeButton, _watchAdsButton;
    Ref<Text> _remainSpinText, _remainTimeText;
    Ref<Button> _closeButton;

    LuckyDrawConfigItem _configItem;
    engine::Tween _swing;
    // Set once the indicator has changed its swing in this spin, and reset at the start of the
    // next.
    bool _isSwingChanged = false;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<AudioManager>().StopMusic();
        WhenClosed([] { Get<AudioManager>().BackVolumeMusic(); });
        // Has to be loaded before the slots and the timer are set up, as the slots take their
        // rewards from it and the spin counter its limit.
        _configItem = (co_await Get<DataConfigManager>().Load<LuckyDrawConfig>())->GetData();
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _freeButton->SetClickListener([this] { OnFreeButton(); });
        _watchAdsButton->SetClickListener([this] { OnWatchAds(); });
        _wheel->Initialize();
        ShowLights([](size_t) { return false; });
        // The config needs at least as many slots as the window, since at() throws on a missing
        // one.
        for (size_t i = 0; i < _slots.size(); ++i) co_await _slots[i]->Initialize(_configItem.slots.at(i));
        run(_character->ShowCharacter(1, {}, Life()));

        const auto timer = make<LuckyDrawTimer>();
        timer->CheckAndInitialize();
        timer->RegisterUI(this);
        // The callback's copy of the Ref keeps the timer for as long as the window is open. The
        // timer knows the window by a bare pointer, so it is shut down on closing.
        WhenClosed([timer] { timer->DeInitialize(); });
    }

    int SpinsLeft() const {
        // The ad count is shared with the other wheel and can pass this limit: with a limit of 3
        // and 5 watched this gives 0, not -2.
        return std::max(0, _configItem.limit - LuckyWheelRules::Counters().CurrentWatchedAdsLuckyDrawTime());
    }

    void SetUpVisualLuckyDraw() override {
        _remainSpinText->setText(formatText("{0} ({1}/{2})", Words("spin"), SpinsLeft(), _configItem.limit));
        _freeButton->SetInteractable(!_wheel->IsSpinning() && !LuckyWheelRules::IsIntroduced());
        _watchAdsButton->SetInteractable(!_wheel->IsSpinning() && SpinsLeft() > 0);
    }

    void UpdateCurrentLuckyDraw(double remainTime) override {
        _remainTimeText->setText(
            formatText(Words("next_in_with_number"), StringExtensions::GetFormatedTime(remainTime)));
    }

    void OnFreeButton() {
        if (LuckyWheelRules::IsIntroduced()) return;
        // Marked as done before the spin starts, so that a second tap is turned away by the test
        // above.
        LuckyWheelRules::CompleteIntroduction();
        run(PresentSpining(LUCKY_WHEEL_TUT_SLOT_INDEX));
    }

    void OnWatchAds() {
        if (_wheel->IsSpinning() || SpinsLeft() == 0) return;
        std::vector<float> weights;
        for (const LuckyDrawSlotConfigItem& slot : _configItem.slots) weights.push_back(slot.rate);
        // The slot is drawn before the ad, weighted by its rate, and copied into the callback, so
        // the result stands whatever happens to the window meanwhile.
        const int index = MathHelper::RandomChoiceFollowingDistribution(weights);
        const auto spin = [this, index, slot = _configItem.slots.at(index), life = Life()](const IAACallbackData&) {
            LuckyWheelRules::CompleteIntroduction();
            LuckyWheelRules::Counters().WatchAdsSpinLuckyDraw();
            Get<SaveLoadManager>().Save();
            // If the window closed during the ad, the reward is paid without a spin. Pay is static
            // and the slot is a copy, so this path touches nothing of the window.
            if (life.isCancelled()) return void(Pay(slot));
            run(PresentSpining(index));
        };
        Get<IAAManager>().WatchFor(RewardAdsType::LuckyWheel, spin);
    }

    // Returns the rows that AddResource granted, so that the display shows what was really booked.
    static ResourceRows Pay(const LuckyDrawSlotConfigItem& slot) {
        SaveLoadManager& save = Get<SaveLoadManager>();
        ResourceRows granted = save.PlayerResourceOperation->AddResource(
            slot.reward, ResourceEarnSourceType::LuckyWheel, std::to_string(slot.id));
        save.Save();
        return granted;
    }

    Task<> PresentSpining(int index) {
        co_await StopOnClose();
        const Ref<LuckyWheelSlotItemControl> cell = _slots.at(index);
        // Shared between the settle callback, which fills it, and this coroutine, which shows it
        // after the spin. The callback captures no window, so paying does not depend on one.
        const auto granted = std::make_shared<ResourceRows>();
        const auto blink = [this, cell](bool isLit) {
            RestIndicator();
            cell->_light->setActive(isLit);
            ShowLights([isLit](size_t) { return isLit; });
        };
        const SpinningWheel::Turn turn{
            .slot = index,
            .settle = [granted, slot = _configItem.slots.at(index)] { *granted = Pay(slot); },
            .light = blink,
            .onProgress = [this](float time) { ShowTurning(time); }};
        Animate("Win");
        _isSwingChanged = false;
        SwingIndicator(20, _indicatorRotateSpeed);
        for (const auto& button : {_freeButton, _watchAdsButton}) button->SetInteractable(false);
        co_await _wheel->Spin(turn);
        // Comes before SetUpVisualLuckyDraw, which asks IsSpinning whether the buttons may be used
        // again.
        _wheel->Release();
        DataUtils::DisplayRewards(*granted, cell->_resourceItemControl->object().position());
        SetUpVisualLuckyDraw();
        Animate("Idle");
    }

    void ShowTurning(float time) {
        // The progress is a share of the spin, from 0 to 1. Past the threshold the indicator goes
        // over to a smaller, slower swing, and the exchange makes sure that this happens once,
        // because restarting the tween on every call would hold the indicator near its rest.
        if (time > _timeChangeIndicatorSpeed && !std::exchange(_isSwingChanged, true))
            SwingIndicator(10, _changedIndicatorRotateSpeed);
        // The light moves on every 0.1 seconds and wraps around. In a spin of 5 seconds, a
        // progress of 0.51 is 2.55 seconds, hence step 25, and with 8 lights that is light 1.
        const size_t lit = size_t(time * _wheel->SpinTime() / 0.1f) % _lights.size();
        ShowLights([lit](size_t light) { return light == lit; });
    }

    void ShowLights(const std::function<bool(size_t)>& isLit) {
        for (size_t i = 0; i < _lights.size(); ++i) _lights[i]->setActive(isLit(i));
    }

    void RestIndicator() {
        // Stopped before the rotation is reset, or the tween would turn the indicator away again.
        _swing.kill();
        _indicator->setLocalRotation(engine::NoRotation);
    }

    void SwingIndicator(float degrees, float seconds) {
        // Each swing has to begin at rest, as the tween goes back and forth between its starting
        // rotation and the given angle.
        RestIndicator();
        _swing = engine::tweenLocalRotation(_indicator, engine::fromDegrees({0, 0, degrees}), seconds)
                     .backAndForth()
                     .token(Life());
    }

    void Animate(std::string_view state) {
        // The character is loaded without being awaited, so a spin can begin before there is one
        // to animate.
        if (_character->Shown()) _character->Shown()->get<engine::Animator>()->play(state);
    }

    FIELDS_AND_BASE(LuckyWheelModal, BaseModal, _wheel, _slots, _lights, _indicator, _indicatorRotateSpeed,
                    _changedIndicatorRotateSpeed, _timeChangeIndicatorSpeed, _character, _freeButton, _watchAdsButton,
                    _remainSpinText, _remainTimeText, _closeButton)
};
COMPONENT(LuckyWheelModal);

}  // namespace
}  // namespace Runtime
