/*
 * Runs the windows of the reward run: one that offers it, and one that leads through play to the
 * payment. The play window prepares the run while its start button already shows, and the
 * cut-scene waits for both the press and that preparation. A gameplay message then starts the
 * count-down, after which _isStarted lets taps shoot and time pass. The run's callbacks refresh
 * bomb, points and rewards; the last milestone or the end of time leads to the results, where the
 * next button pays. Closing the window undoes its changes to sound and scene.
 */
#include <algorithm>
#include <cmath>

#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "characters/HeroLook.h"
#include "characters/preview/FigurePreviews.h"
#include "core/audio/AudioManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/controls/Slider.h"
#include "engine/frame/FrameLoop.h"
#include "engine/input/Handlers.h"
#include "engine/tween/Tween.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/stage/Worlds.h"
#include "looting/reward_run/ReceiveStageRewardModeContainer.h"
#include "looting/reward_run/RunActors.h"
#include "looting/reward_run/RunWindowData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

// Offers the run and shows the hero as he will look in it. The action to go on with is handed in
// by whoever opens the window.
struct ReceiveStageRewardModeStartModal : BaseModal<ReceiveStageRewardModeStartModalData> {
    Ref<Button> _closeBtn, _nextButton;
    Ref<HeroPreview> _characterHolder;
    std::function<void()> _nextAction;

    Task<> BaseInitialize(Ref<ReceiveStageRewardModeStartModalData> data) override {
        _nextAction = data->nextAction;
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        UIExtensions::SetClickListener(_nextButton, [this] { OnNext(); });
        // No spare gun is lent here, unlike in the run itself, so a player without a gun sees
        // none. The figure is not awaited and does not hold up the window.
        run(_characterHolder->ShowHero(ReceiveStageRewardMainCharacter::Look(0), Life()));
        co_return;
    }

    void OnNext() {
        if (!_nextAction) return;
        // The member is emptied before the action is called, so a second press, even one during
        // the call, finds nothing to run.
        std::exchange(_nextAction, {})();
        Get<TutorialManager>().StartQuickTutorial(TutorialId::INTRODUCE_RECEIVE_STAGE_REWARD_MODE);
    }

    FIELDS_AND_BASE(ReceiveStageRewardModeStartModal, BaseModal, _closeBtn, _nextButton, _characterHolder)
};
COMPONENT(ReceiveStageRewardModeStartModal);

/// Turns presses into shots, but no quicker than a finger can be.
struct ReceiveStageRewardModeTapContent : engine::Component, engine::PointerDownHandler {
    float _delayBeforeTap = 0.05f;
    std::function<void()> onTapAction;
    double _lastTapTime = 0;

    void onPointerDown(const engine::PointerEvent&) override {
        const double now = engine::frameTime().time;
        // A dropped press does not move _lastTapTime, so quick tapping cannot block itself for
        // good. With 0.05 seconds, after a press at 1.00 one at 1.03 is dropped and one at 1.06
        // counts.
        if (now - _lastTapTime < _delayBeforeTap) return;
        _lastTapTime = now;
        if (onTapAction) onTapAction();
    }

    FIELDS(ReceiveStageRewardModeTapContent, _delayBeforeTap)
};
COMPONENT(ReceiveStageRewardModeTapContent);

struct ReceiveStageRewardModeModal : BaseModal<EmptyModalData> {
    static constexpr float WARNING_SECONDS = 5;

    Ref<engine::Slider> _progressSlider, _timeboundSlider;
    Ref<Text> _timeboundText, _dangerTimeboundText, _progressText, _countTimeText, _bombProgressText;
    Ref<ResourceItemControl> _milestoneItemControl;
    Ref<ControlContainer> _listRewardContainer, _receiveRewardsListContainer;
    Ref<Button> _startButton, _nextButton;
    Ref<Object> _gameplayObject, _bombActiveObject, _bombInactiveObject, _receiveRewardsContainer, _noRewardsObject;
    Ref<ReceiveStageRewardModeTapContent> _tapContent;

    engine::Tween _progressTween;
    float _currentTime = 0;
    // How many of the run's reward rows are in the list, and so also the index of the next one to
    // show.
    size_t _rewardsDisplayed = 0;
    // _isReady tells that the run is prepared, _isStarted that taps and time count, _isWarning
    // that the low-time sounds are on, and _isPaid that the rewards have been handed out.
    bool _isReady = false, _isStarted = false, _isWarning = false, _isPaid = false;

    static ReceiveStageRewardModeContainer& Run() { return Get<ReceiveStageRewardModeContainer>(); }
    static AudioManager& Audio() { return Get<AudioManager>(); }

    // ---- Before play

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        // _isWarning is missing here because StopPlay lowers it when the window closes, together
        // with the sounds that belong to it.
        _isReady = _isStarted = _isPaid = false;
        _currentTime = 0;
        _rewardsDisplayed = 0;
        Get<UIManager>().SetRestrictBySpecial(true);
        Audio().SetEnvironmentType(AudioEnvironmentType::ReceiveStageReward);
        Audio().PlayMusic(MusicIds::LOOTING_BATTLE);
        WhenClosed([this] { Leave(); });

        Get<TutorialManager>().DefineButton(
            std::string(engine::enumName(TutorialKey::START_RECEIVE_STAGE_REWARD_MODE_BUTTON)),
            _startButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_startButton, [this] { run(OnClickStart()); });
        UIExtensions::SetClickListener(_nextButton, [this] { OnNextButton(); });
        // The tap area knows nothing of the run's state, so presses before the start and after the
        // end are dropped here.
        _tapContent->onTapAction = [this] {
            if (_isStarted) Run().MainCharacter().Shoot();
        };
        Listen<StartGameplayReceiveStageRewardModeMessage>(GameplayScope{}, [this] { run(SetUpGameplayUIAsync()); });
        SetUpStartUI();
        Get<GameManager>().SetUpReceiveRewardModeScene();
        // Not awaited, so the window opens while the run still loads; OnClickStart does the
        // waiting.
        run(PrepareRun());
        co_return;
    }

    void SetUpStartUI() {
        TransformExtensions::SetActive(
            std::vector<Ref<Object>>{_receiveRewardsContainer, &_countTimeText->object(), _gameplayObject}, false);
        _startButton->object().setActive(true);
        _progressSlider->setValue(0);
        _timeboundSlider->setValue(0);
        _dangerTimeboundText->object().setActive(false);
        _timeboundText->object().setActive(true);
    }

    Task<> PrepareRun() {
        co_await StopOnClose();
        ReceiveStageRewardModeContainer::Listener listener;
        listener.onBomb = [this] { OnUpdateBomb(); };
        listener.onPoint = [this] { OnUpdatePoint(); };
        listener.onMilestone = [this] { run(OnUpdateCompleteMilestoneAsync()); };
        listener.onFinalMilestone = [this] { run(PresentEndReceiveStageRewardMode(true)); };
        co_await Run().InitializeAsync(listener);
        // Bomb need, milestone and points can be read only once the run is initialized, so their
        // first display comes here.
        OnUpdateBomb();
        OnUpdatePoint();
        run(OnUpdateCompleteMilestoneAsync());
        // Raised last, because a start button pressed early is waiting for it and goes straight on
        // to the cut-scene.
        _isReady = true;
    }

    Task<> OnClickStart() {
        // Hidden before the wait, so that an impatient player cannot press again and start the
        // cut-scene twice.
        _startButton->object().setActive(false);
        co_await engine::waitUntil([this] { return _isReady; }, Life());
        Run().StartPresentCutscene();
    }

    void Announce(const std::string& words, const char* sound) {
        _countTimeText->setText(words);
        ShowAgain(_countTimeText->object());
        PlaySfx(sound);
    }

    Task<> SetUpGameplayUIAsync() {
        // Shows 3, 2 and 1 for a second each, so play begins about three seconds after the
        // message.
        for (int count = 3; count > 0; --count) {
            Announce(std::to_string(count), "sound-weapon-equipped");
            co_await engine::delay(1, Life());
        }
        Announce(Words(LocalizeKeys::KEY_LETS_SHOOT), "sound-explosion-fireball");
        _gameplayObject->setActive(true);
        // From here on taps shoot and onUpdate counts the time; the music and the start words do
        // not delay play.
        _isStarted = true;
        ShowTime(Run().Rules().duration);
        Audio().PlayMusic(MusicIds::PLAY_ZOMBIE_CHASE);
        co_await engine::delay(1, Life());
        // If the run has ended within this second, the same text already shows the end words, and
        // PresentEndReceiveStageRewardMode hides it.
        if (_isStarted) _countTimeText->object().setActive(false);
    }

    // ---- Play

    void onUpdate() override {
        if (!_isStarted) return;
        _currentTime += engine::frameTime().delta;
        const float remaining = Run().Rules().duration - _currentTime;
        // The slider fills with the time used, not the time left: 15 of 60 seconds give 0.25.
        _timeboundSlider->setValue(_currentTime / Run().Rules().duration);
        ShowTime(remaining);
        // The exchange is reached only once the time is low, and lets the block run in the first
        // such frame alone. Without it the loop sound would be started again in each frame.
        if (remaining <= WARNING_SECONDS && !std::exchange(_isWarning, true)) {
            _dangerTimeboundText->object().setActive(true);
            _timeboundText->object().setActive(false);
            Audio().LowerVolumeMusic();
            Audio().PlayLoopSfx(SoundIds::SOUND_TICK);
        }
        if (remaining <= 0) run(PresentEndReceiveStageRewardMode(false));
    }

    void ShowTime(float remaining) {
        // Fractions are cut and an overshoot below zero counts as 0: 65.9 gives 01:05, and -0.02
        // gives 00:00.
        const int seconds = int(std::max(remaining, 0.f));
        const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
        const std::string time = twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
        _timeboundText->setText(time);
        // Both texts are kept up to date, so the change to the warning text shows the right time
        // at once.
        _dangerTimeboundText->setText(time);
    }

    void OnUpdateBomb() {
        const int points = Run().CurrentBombPoint(), required = Run().Rules().bombPointRequired;
        _bombProgressText->setText(formatText("{0}/{1}", points, required));
        // One of the two pictures is on at a time: with 5 required, 4 points show the inactive one
        // and 5 or more the active one.
        _bombActiveObject->setActive(points >= required);
        _bombInactiveObject->setActive(points < required);
    }

    void OnUpdatePoint() {
        const int points = Run().CurrentPoint(), required = Run().CurrentMilestoneConfigItem().milestoneRequired;
        // A requirement below 1 gives an empty bar instead of a division by zero. Points beyond it
        // stay at a full bar: 15 of 20 give 0.75, 25 of 20 give 1.
        const float share = required < 1 ? 0 : std::min(float(points) / float(required), 1.f);
        // The old tween must go first, or two would pull at the slider together. The new one
        // starts from wherever the slider stands.
        _progressTween.kill();
        _progressTween = engine::tween([this] { return _progressSlider->value(); },
                                       [this](float value) { _progressSlider->setValue(value); }, share, 0.25f)
                             .easing(engine::Easing::OutCubic)
                             .token(Life());
        _progressText->setText(formatText("{0}/{1}", points, required));
    }

    Task<> OnUpdateCompleteMilestoneAsync() {
        co_await StopOnClose();
        // The size is read anew each time and the index moves on before the wait, so a call that
        // overlaps this one takes the next row instead of showing the same one again.
        while (_rewardsDisplayed < Run().CurrentRewards().size()) {
            const Args args{make<ResourceItemControl::Data>(Run().CurrentRewards()[_rewardsDisplayed++])};
            co_await _listRewardContainer->show({ControlIds::RESOURCE_ITEM, false}, args);
        }
        // Read after the loop, since the milestone may have moved on during its waits. Only the
        // first reward is shown, and the control is hidden when there is none.
        const ResourceRows& next = Run().CurrentMilestoneConfigItem().rewards;
        _milestoneItemControl->object().setActive(!next.empty());
        if (!next.empty()) co_await RewardWindow::ShowReward(_milestoneItemControl, next.front());
    }

    // ---- The end

    static ResourceRows Earned() { return ResourceDataExtenstions::MergeRewards({Run().CurrentRewards()}); }

    void StopPlay() {
        _isStarted = false;
        // Runs at the end of play and again at closing; the exchange makes sure that volume and
        // loop are put back only if the warning had changed them, and only once.
        if (!std::exchange(_isWarning, false)) return;
        Audio().HighBackVolumeMusic();
        Audio().StopLoopSfx();
    }

    Task<> PresentEndReceiveStageRewardMode(bool finished) {
        // Time and the last milestone can both ask for the end. Whichever comes first lowers
        // _isStarted through StopPlay, and a later request returns here.
        if (!_isStarted) co_return;
        co_await StopOnClose();
        StopPlay();
        _gameplayObject->setActive(false);
        Run().StopGameplay();
        Announce(Words(finished ? LocalizeKeys::KEY_FINISHED : LocalizeKeys::KEY_TIMES_UP), SoundIds::BATTLE_END);
        co_await engine::delay(1.5f, Life());
        _countTimeText->object().setActive(false);
        PlaySfx(SoundIds::REWARD_CLAIM);
        _noRewardsObject->setActive(Earned().empty());
        // The list is filled while its container is still hidden, so the player sees it complete.
        co_await ResourceItemControl::ShowAll(_receiveRewardsListContainer, Earned());
        _receiveRewardsContainer->setActive(true);
    }

    void OnNextButton() {
        // The flag is raised in the same step as it is tested, so a double press cannot pay twice.
        if (std::exchange(_isPaid, true)) return;
        PlayerWorldOperation& world = *RewardWindow::Saved().PlayerWorldOperation;
        // The result of the payment is kept in the player's world data before the scene change is
        // announced.
        world.CurrentReceivedStageRewardModeRewards =
            RewardWindow::Wallet().AddResources(Earned(), ResourceEarnSourceType::ReceiveStageRewardMode);
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, true});
        // Taking the next map out of the saved data keeps it from being used a second time.
        // Without one there is no stage to go on from, and the data is saved right here.
        if (const auto left = std::exchange(world.CurrentNextMapData, {}))
            GoOnFromStage(left->WorldId, left->StageId, left->Rewards, world.CurrentNextMapDataIsNextWorld);
        else
            RewardWindow::Saved().Save();
    }

    void Leave() {
        // First, because the window can close in the middle of the last seconds, and the ticking
        // loop and the lowered music must not outlast it.
        StopPlay();
        Run().CleanUpMap();
        Get<UIManager>().SetRestrictBySpecial(false);
        Audio().BackToPreviousEnvironment();
    }

    FIELDS_AND_BASE(ReceiveStageRewardModeModal, BaseModal, _progressSlider, _timeboundSlider, _timeboundText,
                    _dangerTimeboundText, _progressText, _countTimeText, _bombProgressText, _milestoneItemControl,
                    _listRewardContainer, _receiveRewardsListContainer, _startButton, _nextButton, _gameplayObject,
                    _bombActiveObject, _bombInactiveObject, _receiveRewardsContainer, _noRewardsObject, _tapContent)
};
COMPONENT(ReceiveStageRewardModeModal);

}  // namespace Runtime
