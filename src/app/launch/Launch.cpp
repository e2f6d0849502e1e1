/*
 * Brings the game from an empty scene to the home screen, and does the later part of it again when
 * another player is loaded. LaunchGame awaits its stages one after another: core managers,
 * services, the player, the device's own services, the features and finally the home screen. Steps
 * wrapped in GoOnWithout may fail and are only logged; an exception from other awaited steps ends
 * in FailLaunch, which restores a copy of the player or offers a retry. StartAnew reuses
 * WelcomePlayer, StartFeatures and ShowHome. Both ask for a new start through the shared RunState.
 */
#include "app/launch/GameManager.h"
#include "app/ui/BlockScreen.h"
#include "app/ui/RequestRetryScreen.h"
#include "app/ui/SplashScreen.h"
#include "app/ui/UIManager.h"
#include "app/ui/UIProcessing.h"
#include "app/ui/VideoPlayerManager.h"
#include "app/world/CameraManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/config/LaunchTables.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/CurrentStage.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/GiftCode.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/PlayerAnswers.h"
#include "data/save/SaveLoadManager.h"
#include "data/save/SaveRecovery.h"
#include "engine/app/RunState.h"
#include "engine/base/Log.h"
#include "engine/frame/Screen.h"
#include "engine/task/Scheduler.h"
#include "features/reminders/PushNotificationManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "pvp/service/PVPService.h"
#include "shop/ads/IAAManager.h"
#include "shop/purchase/IAPManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/NetworkChecker.h"
#include "ui/common/ToastManager.h"
#include "ui/common/ToolTipContainer.h"
#include "ui/rewards/FlyIconManager.h"
#include "ui/save/SaveNotice.h"

namespace Runtime {

using engine::Task;

namespace {

/// A step that the game can do without. False when it failed.
template <class Step>
Task<bool> GoOnWithout(const char* what, Step step) {
    // The step is also called inside the try, so an exception thrown before its first wait is
    // caught like a later one.
    try {
        co_await step();
        co_return true;
    } catch (const std::exception&) {
        engine::log::exception(std::string("the launch goes on without ") + what);
        co_return false;
    }
}

/// So that gear has its pictures when a window first shows it.
void PreloadIcons(const engine::Token& token) {
    AssetLoader& loader = Get<AssetLoader>();
    // Each picture loads as a task of its own that nobody awaits, so the launch doesn't wait for
    // them.
    for (const auto& [id, row] : Get<DataConfigManager>().GetData<CostumeConfig>()->map)
        engine::run(loader.LoadSprite(UISpriteKeys::GetEquipmentIcon(id), token));
    for (const CostumeType type : {CostumeType::RightTool, CostumeType::LeftTool, CostumeType::Cloth, CostumeType::Hat})
        engine::run(loader.LoadSprite(UISpriteKeys::GetEquipmentTypeIcon(type), token));
}

/// Runs beside the start of the features, so that a slow start isn't made slower.
Task<> PauseBeforeHome(engine::Token token) { co_await engine::delay(0.5f, token); }

void HideLoading() { WorldMessenger::Publish(UIScope{}, HideActivityMessage{ActivityIds::LOADING, true}); }

/// The program that runs the game; tests may have none.
engine::RunState& TheRun() {
    // Takes the flags when no RunState is registered, so callers can set them without a test.
    static engine::RunState unheard;
    return engine::has<engine::RunState>() ? engine::the<engine::RunState>() : unheard;
}

bool FallsBackToCopy(const std::exception& problem) {
    // Restoring the player's copy can't mend such an input, so the retry screen comes up instead.
    if (dynamic_cast<const engine::InputError*>(&problem)) return false;  // a table or a template, not the player
    try {
        return Get<SaveRecovery>().FallBackToCopy();
    } catch (const std::exception&) {
        // A failure here counts as having no copy, so that the player still gets the retry screen
        // and the first problem is the one reported.
        engine::log::exception("the last good copy was not restored");
        return false;
    }
}

/// Managers that came up halfway can't be trusted, so each further try begins from nothing.
void FailLaunch(const std::exception& problem) {
    engine::log::exception("the launch failed");
    Get<SaveLoadManager>().PlayerData = nullptr;  // nothing half made is saved
    // With a copy restored, the game starts again at once and no screen asks. Otherwise the
    // problem is recorded and shown, and startsAgain is set only when the player chooses to retry.
    if (FallsBackToCopy(problem)) {
        TheRun().startsAgain = true;
        return;
    }
    TheRun().failure = problem.what();
    RequestRetryScreen& screen = Get<RequestRetryScreen>();
    screen.SetUp("retry_title", "launch_failed_description");
    screen.SetReason(problem.what());
    screen.Display([]() -> Task<> {
        TheRun().startsAgain = true;
        // An empty task: there is nothing to wait for once the flag is set.
        return {};
    });
}

/// For a device whose player is damaged and has no copy. True when the cloud's player is the current one.
Task<bool> OfferCloudPlayer(engine::Token token) {
    AuthenticationManager& authentication = Get<AuthenticationManager>();
    if (!authentication.IsAuthenticated()) co_return false;
    const std::string playerId = authentication.CurrentUser()->id;
    const auto inCloud = co_await Get<SaveLoadManager>().LoadAuthPlayerCloud(playerId);
    // An account without a saved player in the cloud has nothing to offer, so the question isn't
    // asked.
    if (inCloud.State == SaveLoadStateType::NewAccount) co_return false;
    bool isLoaded = false;
    // hasFailed is false for the first question and true for each later one. If the first load
    // fails and the second succeeds, the player is asked twice, the second time with hasFailed
    // set. Declining at any round leaves with false.
    for (bool hasFailed = false; !isLoaded; hasFailed = true) {
        if (!co_await SaveNotice::OfferCloud(hasFailed, token)) co_return false;
        // The damaged player is given up only after the offer was accepted, and before the cloud's
        // player is loaded in its place.
        Get<SaveRecovery>().GiveUpDamaged();
        isLoaded = (co_await authentication.LoadPlayer(false, false, true, false)).State == SaveLoadStateType::Success;
    }
    if (!SaveRecovery::HoldsUploads()) SaveRecovery::ForgetNotice();  // nothing began anew after all
    co_return true;
}

Task<> LoadDamagedPlayer(engine::Token token) {
    if (co_await OfferCloudPlayer(token)) co_return;
    // Reached when nobody is signed in, the cloud has no player or the offer was declined.
    SaveRecovery& recovery = Get<SaveRecovery>();
    // It stays as it is: a later version of the game may have that stage.
    if (!recovery.Obstacle().empty()) throw std::runtime_error(recovery.Obstacle());
    // Only without an obstacle does the damaged player make way here. The exception above reaches
    // LaunchGame instead, and its text is what the retry screen shows as the reason.
    recovery.GiveUpDamaged();
    co_await Get<AuthenticationManager>().LoadPlayer(true, false, false, false);
}

}  // namespace

void GameManager::onCreate() {
    if (_splashScreen) _splashScreen->SetUp();
    Setup();
    // Not awaited: onCreate returns while the launch goes on over later frames.
    engine::run(LaunchGame());
}

void GameManager::Setup() {
    engine::screen().targetFrameRate = 60;
    SetResolutionWithPreservedWidth(1080);
}

void GameManager::SetResolutionWithPreservedWidth(int targetWidth) {
    engine::Screen& screen = engine::screen();
    // The width that counts is that of the upright middle: a wider screen keeps what it has beside it.
    const engine::vec2 size(screen.width(), screen.height());
    // On a screen of 720 by 1280 whose full width counts, the factor is 1080 / 720 = 1.5 and the
    // result 1080 by 1920. If the screen is wider than LeastWidth to LeastHeight, the middle is
    // narrower than size.x, and the resolution gets wider than targetWidth.
    const float middle = std::min(size.x, size.y * engine::Screen::LeastWidth / engine::Screen::LeastHeight);
    const engine::ivec2 scaled = glm::round(size * (float(targetWidth) / middle));
    screen.setResolution(scaled.x, scaled.y, screen.fullScreen());
}

Task<> GameManager::LaunchGame() {
    try {
        SetUpDefaultScene();
        // Before SubscribeAll, which registers the handlers with this messenger.
        WorldMessenger::Initialize();
        SubscribeAll();
        co_await StartCore();
        co_await StartServices();
        co_await StartPlayer();
        // Started here but awaited only after the features, so both run at the same time. If those
        // steps take 0.2, the pause of 0.5 adds 0.3; if they take longer than 0.5, it adds
        // nothing.
        const Task<> pause = PauseBeforeHome(destroyToken());
        co_await StartDevice();
        const bool isNewStage = co_await StartFeatures();
        co_await pause;
        co_await ShowHome(isNewStage);
    } catch (const std::exception& problem) {
        // Cleared before FailLaunch sets PlayerData to null, so that losing focus or quitting on
        // the retry screen saves nothing.
        _hasPlayer = false;
        FailLaunch(problem);
        co_return;
    }
    // From here on the home screen has been set up. Late purchases, copies of the player and
    // notices about saving begin only after a launch that succeeded.
    engine::run(Get<IAPManager>().PresentLatePurchases(destroyToken()));
    Get<SaveRecovery>().StartCopying();
    engine::run(SaveNotice::KeepPlayerInformed(destroyToken()));
}

Task<> GameManager::StartCore() {
    AnswerForPlayer();
    // Done again in WelcomePlayer, once the player is loaded.
    LocalizationManager::InitSelectedLocale();  // what the launch itself has to say is read, too
    Get<CameraManager>().Initialize();
    Get<AssetLoader>().Initialize();
    Get<DataConfigManager>().Initialize();
    Get<TimeManager>().StartUpdateTime();
    Get<VideoPlayerManager>().Initialize();
    co_await Get<UIManager>().Initialize();
    Get<ToolTipContainer>().Initialize();
    co_await engine::nextFrame();
    const ShowActivityMessage loading{ActivityIds::LOADING, false, nullptr};
    // Awaited, unlike most messages here, so the publishing is finished before the services start.
    co_await WorldMessenger::PublishAsync(UIScope{}, loading);
}

Task<> GameManager::StartServices() {
    {
        // Lives until the closing brace, so the block covers the connection check alone and ends
        // even if something throws.
        const BlockScreen::Blocked blocked;
        co_await GoOnWithout("a check of the connection", [] { return Get<NetworkChecker>().CheckConnectionAsync(); });
    }
    co_await GoOnWithout("analytics", [] { return Get<FirebaseManager>().Initialize(); });
    co_await GoOnWithout("remote settings", [] { return Get<RemoteConfigManager>().Initialize(); });
    // Not wrapped in GoOnWithout: the game can't do without its tables, and a failure ends the
    // launch.
    co_await LaunchTables::Load();
    PreloadIcons(destroyToken());
    // After the remote settings, because both versions it compares against come from them.
    const Update update = CheckVersion();
    if (_splashScreen) _splashScreen->Initialize(update.isSoftUpdate, update.isForcedUpdate);
    if (_uiProcessing) _uiProcessing->Intialize();
}

// ---- The player

Task<> GameManager::StartPlayer() {
    Get<PVPService>().Initialize();
    Get<GeneralRankService>().Initialize();

    GiftCodes::AnswerLocally();

    // The function is stored in a static place and can outlive this manager, so it holds a Ref and
    // tests it. With an empty one, each stage counts as existing.
    CurrentStage::Exists = [self = engine::Ref<GameManager>(this)](int worldId, int stageId) {
        return !self || HasMap(worldId, stageId);
    };
    Get<SaveLoadManager>().Initialize();
    // Looks at what the device holds before CreateOrInitPlayer opens or creates a player. The
    // answer decides below which way the player is loaded.
    const bool isSound = Get<SaveRecovery>().MendDevice();
    const bool isNew = Get<SaveLoadManager>().CreateOrInitPlayer();
    AuthenticationManager& authentication = Get<AuthenticationManager>();
    if (!isNew) authentication.UndoUnfinishedSignIn();
    // Damage is asked about first, so a damaged player gets the cloud offer even if isNew is true.
    // Only a new and signed-in installation insists on the cloud; all others load in the usual
    // way.
    if (!isSound)
        co_await LoadDamagedPlayer(destroyToken());
    else if (isNew && authentication.IsAuthenticated())
        co_await LoadNewPlayerFromCloud();
    else
        co_await authentication.LoadPlayer(true, false, false, false);
    // Reached only when one of the three ways has returned without an exception. From here on,
    // losing focus and quitting save.
    _hasPlayer = true;

    WelcomePlayer();
    // Initialize isn't awaited; the lambda is a coroutine only because of its co_return, which
    // gives GoOnWithout the task it expects.
    co_await GoOnWithout("notifications", []() -> Task<> {
        Get<PushNotificationManager>().Initialize();
        co_return;
    });
}

/// A new installation of somebody who is signed in has nothing without the cloud: the player tries until it answers.
Task<> GameManager::LoadNewPlayerFromCloud() {
    const auto load = [] { return Get<AuthenticationManager>().LoadPlayer(false, false, true, false); };
    SaveLoadStateType state = (co_await load()).State;
    while (state != SaveLoadStateType::Success) {
        // None means that no answer has come yet. The value is shared with the screen's callback,
        // which keeps its own reference and so can write to it safely even when this round is
        // over.
        const auto answer = std::make_shared<SaveLoadStateType>(SaveLoadStateType::None);
        Get<RequestRetryScreen>().Display([load, answer]() -> Task<> { *answer = (co_await load()).State; });
        // Waits for the load that the retry button starts, not just for the tap. If that load
        // fails too, its state ends this wait and the loop shows the screen again.
        co_await engine::waitUntil([&] { return *answer != SaveLoadStateType::None; }, destroyToken());
        co_await engine::delay(0.1f, destroyToken());
        state = *answer;
    }
}

// ---- Features and the home screen

Task<> GameManager::StartDevice() {
    co_await GoOnWithout("advertisements", [] {
        // Needs the player's id, so this stage has to come after StartPlayer. StartAnew doesn't
        // repeat it.
        return Get<IAAManager>().Initialize(Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId());
    });
    co_await GoOnWithout("purchases", [] { return Get<IAPManager>().LoadAsync(); });
    Get<InputManager>().Initialize();
    Get<FlyIconManager>().Initialize();
    Get<ToastManager>().Initialize();
}

void GameManager::WelcomePlayer() {
    LocalizationManager::InitSelectedLocale();
    PlayerSettingsOperation& settings = *Get<SaveLoadManager>().PlayerSettingsOperation;
    // Sets the value it already has: the call is there for what the setter does with it, not to
    // change the choice.
    settings.SetGraphicQuality(settings.GraphicQuality());
    Get<AudioManager>().UpdateSettings(true);
    // Last, so that listeners find the player's language and settings in place.
    WorldMessenger::Publish(GameplayScope{}, FinishedInitPlayerDataMessage{});
}

Task<bool> GameManager::StartFeatures() {
    co_await Get<TutorialManager>().Initialize();
    const bool isNewStage = co_await Get<GameplayManager>().Initialize();
    co_await Get<QuestManager>().CheckAndInitQuests();
    co_await Get<LootingPVPArenaEntitiesManager>().Initialize();
    // After the managers above have been initialized, and last before the answer is passed on to
    // ShowHome.
    co_await StartTimers();
    co_return isNewStage;
}

Task<> GameManager::ShowHome(bool isNewStage) {
    co_await Get<UIManager>().LoadHomeScreen(Get<SaveLoadManager>().PlayerEventOfferOperation->IsInEvent());
    co_await engine::nextFrame();
    // Not awaited, so a slow shop doesn't hold up the home screen, and a failure is only logged.
    engine::run(GoOnWithout("earlier purchases", [] { return Get<IAPManager>().CatchUp(); }));
    // The film needs a new stage that is also the first, and a language that doesn't skip it.
    // PlayVideoOpenGame then hides the loading screen and starts the stage itself, hence the early
    // return.
    if (isNewStage && Get<GameplayManager>().IsFirstStage() && !LocalizationManager::IsInSkipCutsceneLocale()) {
        engine::run(PlayVideoOpenGame());
        co_return;
    }
    HideLoading();
    // A stage played before is started from here; a new one without the film only loses its
    // loading screen.
    if (!isNewStage) WorldMessenger::Publish(GameplayScope{}, StartStageMessage{});
}

Task<> GameManager::StartAnew() {
    try {
        SetUpDefaultScene();  // the settings also open above other modes, which hide the stalls' world
        // Before the gameplay is disposed of, so that timers of the player before don't run on
        // into the reload.
        StopTimers();
        WelcomePlayer();
        Get<GameplayManager>().Dispose();
        Get<LootingPVPArenaEntitiesManager>().DeInitialize();  // a fight or find of the player before pays nobody else
        co_await Get<UIManager>().ReloadUI();
        SetUpDefaultScene();  // the window of a mode may have come meanwhile
        // The inner await comes first: the features are up before the home screen is loaded, just
        // as in the launch.
        co_await ShowHome(co_await StartFeatures());
    } catch (const std::exception&) {
        TheRun().startsAgain = true;  // nobody plays on in half a game
        // Passed on, so that the caller learns of the failure as well.
        throw;
    }
}

Task<> GameManager::PlayVideoOpenGame() {
    WorldMessenger::Publish(UIScope{}, ZoomCameraMessage{0.75f});
    Get<FirebaseManager>().LogEventStartTutorial(TutorialId::MAP1_START_MAP_CUTSCENE);
    const bool isPlayed = co_await GoOnWithout("its film", []() -> Task<> {
        VideoPlayerManager& player = Get<VideoPlayerManager>();
        const std::function<void()> nothingMore;
        co_await player.LoadAndPlayVideoAsync(true, nothingMore);
        // Only after LoadAndPlayVideoAsync has returned, so the loading screen covers the time the
        // film needs to load.
        HideLoading();
        // Uses the video manager's token, as the condition reads that object.
        co_await engine::waitUntil([&] { return player.VideoFinished(); }, player.destroyToken());
    });
    // A film that failed to load never reached the HideLoading above. If it failed later, the
    // message goes out a second time.
    if (!isPlayed) HideLoading();
    Get<FirebaseManager>().LogEventCompleteTutorial(TutorialId::MAP1_START_MAP_CUTSCENE);
    co_await Get<VideoPlayerManager>().DisableVideo();
    // Marked as completed even if the film failed, and before the save, so that the save includes
    // it.
    Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(TutorialId::MAP1_START_MAP_CUTSCENE, false);
    Get<SaveLoadManager>().Save(false, false);
    WorldMessenger::Publish(UIScope{}, CameraBackToTheCorrectSizeMessage{});
    // Last, so the stage starts only after the film is put away and the camera has been told to go
    // back.
    WorldMessenger::Publish(GameplayScope{}, StartStageMessage{});
}

}  // namespace Runtime
