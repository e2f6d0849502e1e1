// The map of the hunt, and its quests.
#include "app/ui/Window.h"
#include "core/audio/AudioManager.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "events/mini_events/tabs/MiniEventQuestModal.h"
#include "events/mini_events/ui/MiniEventGameMilestoneContainer.h"
#include "events/mini_events/ui/MiniEventModal.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "events/mini_events/zombie_hunt/ZombieHunt.h"
#include "events/mini_events/zombie_hunt/ZombieHuntWindowData.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

// A zone's button on the map. Its look and its click follow the lock state that Initialize found,
// and don't change until Initialize runs again.
struct ZombieHuntZoneButton : engine::Component {
    int32_t zombieZoneId = 0;
    Ref<Button> clickButton;
    std::vector<Ref<Object>> activeGameObjects, lockGameObjects;
    Ref<Text> _zombieZoneText;

    void Initialize(const ZombieZoneConfigItem& zone) {
        const bool isLocked = ZombieHunt::IsLocked(zone);
        _zombieZoneText->setText(ZombieHunt::StageOf(zone));
        for (const Ref<Object>& open : activeGameObjects) open->setActive(!isLocked);
        for (const Ref<Object>& locked : lockGameObjects) locked->setActive(isLocked);
        // Only the first zone's button is made known to the tutorial, which points the player at
        // it.
        if (zombieZoneId == 1)
            Get<TutorialManager>().DefineButton(TutorialKey::ZOMBIE_HUNT_ZONE_BUTTON, clickButton->get<engine::Rect>());
        // Copies the zone and the lock state, so the click needs neither the config table nor a
        // new check. A locked zone answers with the stage that opens it, an open one with its
        // detail window.
        UIExtensions::SetClickListener(clickButton, [isLocked, zone] {
            if (isLocked) return ShowToast(ZombieHunt::UnlockText(zone), ToastType::Warning);
            OpenModal(ModalIds::ZOMBIE_HUNT_EVENT_ZONE_DETAIL, make<ZombieHuntZoneData>(zone.zoneId));
        });
    }

    FIELDS(ZombieHuntZoneButton, zombieZoneId, clickButton, activeGameObjects, lockGameObjects, _zombieZoneText)
};
COMPONENT(ZombieHuntZoneButton);

// The hunt's main window: the zone map, the ways to the shop, info, quests and bundles, and the
// free tickets. The start reward comes before the daily one, and claiming it sets off the hunt's
// lessons. A visit that still has tries left is opened again on top of the map.
struct ZombieHuntEventModal : MiniEventModal {
    Ref<Button> _upgradeButton, _infoButton, _questButton, _bundlesButton;
    Ref<Button> _claimStartRewardButton, _claimDailyRewardButton;
    Ref<Object> _claimRewardGameObject, _claimStartRewardGameObject, _claimDailyRewardGameObject;
    Ref<ResourceItemControl> _startReward, _dailyReward;
    std::vector<Ref<ZombieHuntZoneButton>> _zoneButtons;
    Ref<MiniEventGameMilestoneContainer> _milestoneContainer;
    Ref<engine::Rect> _wayOut;  ///< the close button, for the lesson

    ZombieHuntEventModal() : MiniEventModal(EventId::ZombieHunt, DailyDisplayPopupType::ZombieHunt) {}

    // Loads the zones first, as the buttons are filled from them. The rewards are drawn after
    // their listener is in place, and an open visit is resumed last, once the map beneath it is
    // complete.
    Task<> InitializeAfterBaseInit() override {
        const auto zones = co_await Get<DataConfigManager>().Load<ZombieZoneConfig>();
        SaveLoadManager& save = Get<SaveLoadManager>();
        // Saves only when the call reports that something changed, as does the milestone check
        // below.
        if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_ZOMBIE_HUNT))
            save.Save();
        if (ZombieHunt::Operation().CheckAndInitMilestoneType()) save.Save();
        BindButtons();
        for (const auto& button : _zoneButtons) button->Initialize(zones->GetData(button->zombieZoneId));
        Get<AudioManager>().PlayMusic(MusicIds::ZOMBIE_HUNT);
        // Hands the music back to the arena when the window closes, undoing the line above. It
        // captures nothing of the modal.
        WhenClosed([] { Get<LootingPVPArenaEntitiesManager>().PlayMusic(false); });
        co_await _milestoneContainer->Initialize(EventId::ZombieHunt);
        co_await ShowTickets(_startReward, ZombieHunt::Operation().StartPlayCoin());
        co_await ShowTickets(_dailyReward, ZombieHunt::Operation().DailyFreeCoin());
        // The daily reward can change while the window is open; the direct call below covers the
        // state at opening.
        Listen<UpdateMiniEventDailyRewardMessage>(MiniEventScope{}, [this] { UpdateUIStart(); });
        UpdateUIStart();
        ResumeVisit();
    }

    /// One that a kill cut short.
    void ResumeVisit() {
        // Tries left over mean that a visit was begun and not finished; at 0 there is nothing to
        // resume.
        if (ZombieHunt::Operation().TriesLeft() <= 0) return;
        const auto zone = make<ZombieHuntZoneData>(ZombieHunt::Operation().VisitedZone());
        // Goes straight to the zone and skips the detail window that a click on the map would show
        // first. It waits until other windows are idle and is bound to this window's life.
        run(UIManager::ShowWhenIdle(ModalIds::ZOMBIE_HUNT_EVENT_ZONE, zone, Life()));
    }

    // Both reward cells show their number of tickets whether or not the reward can be claimed
    // right now.
    static Task<> ShowTickets(const Ref<ResourceItemControl>& cell, int number) {
        return RewardWindow::ShowReward(cell, ResourceData(MoneyType::ZombieHuntTicket, number));
    }

    void BindButtons() {
        // The lesson needs the way out as well as the way in, so the close button is registered
        // too.
        Get<TutorialManager>().DefineButton(TutorialKey::ZOMBIE_HUNT_ZONE_CLOSE_BUTTON, _wayOut);
        UIExtensions::SetClickListener(_upgradeButton, [] { OpenModal(ModalIds::ZOMBIE_HUNT_EVENT_SHOP); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::ZOMBIE_HUNT_INFO); });
        UIExtensions::SetClickListener(_questButton, [] { OpenModal(ModalIds::ZOMBIE_HUNT_QUESTS); });
        UIExtensions::SetClickListener(_bundlesButton, [] { OpenModal(ModalIds::ZOMBIE_HUNT_BUNDLES); });
        UIExtensions::SetClickListener(_claimStartRewardButton, [this] { ClaimStartReward(); });
        UIExtensions::SetClickListener(_claimDailyRewardButton, [this] { ClaimDailyReward(); });
    }

    // The tickets are granted and the panel is updated before the lessons begin, so the tutorial
    // starts on a map that already shows the new state.
    void ClaimStartReward() {
        if (!ZombieHunt::Operation().ShouldClaimStartRewards()) return;
        ShowClaimed(MiniEventClaims::StartCoins(EventId::ZombieHunt), _startReward->object().position());
        UpdateUIStart();
        BaseTutorialManager& lessons = Get<TutorialManager>().QuickTut();
        // Sets the steps before turning the tutorial on: first the hunt itself, then equipping a
        // zombie.
        lessons.SetupTutorialSteps(
            std::vector{int(TutorialId::INTRODUCE_ZOMBIE_HUNT), int(TutorialId::INTRODUCE_EQUIP_ZOMBIE)});
        lessons.TurnOnTutorial();
    }

    void ClaimDailyReward() {
        // Checked on each click rather than trusting the button's look, which is only as fresh as
        // the last UpdateUIStart.
        if (!ZombieHunt::Operation().ShouldClaimDailyRewards()) return;
        PlaySfx(SoundIds::REWARD_CLAIM);
        ShowClaimed(MiniEventClaims::DailyCoins(EventId::ZombieHunt), _dailyReward->object().position());
        UpdateUIStart();
    }

    // Picks one of the two rewards. If the start reward is due, it is shown even when the daily
    // one is due too; if only the daily one is due, that one is shown. With neither due,
    // _claimRewardGameObject goes off, although the daily part is still set active.
    void UpdateUIStart() {
        const bool isStart = ZombieHunt::Operation().ShouldClaimStartRewards();
        _claimRewardGameObject->setActive(isStart || ZombieHunt::Operation().ShouldClaimDailyRewards());
        _claimStartRewardGameObject->setActive(isStart);
        _claimDailyRewardGameObject->setActive(!isStart);
    }

    FIELDS_AND_BASE(ZombieHuntEventModal, MiniEventModal, _upgradeButton, _infoButton, _questButton, _bundlesButton,
                    _claimStartRewardButton, _claimDailyRewardButton, _claimRewardGameObject,
                    _claimStartRewardGameObject, _claimDailyRewardGameObject, _startReward, _dailyReward, _zoneButtons,
                    _milestoneContainer, _wayOut)
};
COMPONENT(ZombieHuntEventModal);

// Everything but the event and the kind of quest row comes from the shared quest window.
struct ZombieHuntQuestsModal : MiniEventQuestModal {
    ZombieHuntQuestsModal() : MiniEventQuestModal(EventId::ZombieHunt, ControlIds::ZOMBIE_HUNT_QUEST_ITEM) {}
    FIELDS_AND_BASE(ZombieHuntQuestsModal, MiniEventQuestModal)
};
COMPONENT(ZombieHuntQuestsModal);

}  // namespace
}  // namespace Runtime
