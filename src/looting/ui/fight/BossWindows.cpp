/*
 * Runs the windows around a boss fight: the look at the next boss, the screen after a defeat and
 * the choice of a prize after a win. The first starts the fight or shortens the wait for it with
 * an ad. The last also serves the arena and offers two chests, whose paths meet in Claim, where a
 * flag shared by both lets just the first one through. Ads may answer after their window has
 * closed, so paying and saving are kept apart from anything that touches the window.
 */
#include "characters/CharacterLootingEquipmentHolder.h"
#include "characters/preview/FigurePreviews.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "data/operations/looting/FightPrize.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Rect.h"
#include "looting/CharacterLootingExtensions.h"
#include "looting/LootingLessons.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "shop/ads/IAAManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/rewards/GachaRateContent.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {
namespace {

/// The next boss, what beating him brings, and the way into the fight.
struct LootingFightEnemyInfoModal : BaseModal<EmptyModalData> {
    Ref<ModelPreview> _preview;
    Ref<Text> _enemyNameText, _enemyIdNumberDisplayText, _enemyCombatPowerText, _adsMinusText;
    engine::Colour _betterCombatPowerColor, _smallerCombatPowerColor;
    Ref<BestStatsPanel> _bestStats;
    Ref<ControlContainer> _statsContainer;
    Ref<Object> _waitingFightGameObject;
    Ref<Countdown> _remainTimeText;
    Ref<Button> _adsButton, _openStatsPanelButton, _normalRewardsButton, _adsRewardsButton, _fightButton, _closeButton;
    Ref<Image> _normalChestImage, _adsChestImage;
    LoadedIcon _normalChest, _adsChest;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<TutorialManager>().DefineButton(TutorialKey::FIGHT_BOSS_BUTTON, _fightButton->get<engine::Rect>());
        const LootingEnemyConfigItem boss = Loot().GetCurrentEnemyConfigItem();
        const LootingStats stats = boss.GetEnemyLootingStatsDictionary();
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_fightButton, [this] { OnClickFightButton(); });
        UIExtensions::SetClickListener(_adsButton, [this] { OnAdsClick(); });
        // The stats are captured by value because the listener outlives this call and its locals.
        UIExtensions::SetClickListener(_openStatsPanelButton, [stats] {
            OpenModal(ModalIds::LOOTING_PLAYER_STATS_INFO, make<LootingPlayerStatsInfoModalData>(stats));
        });

        const float power = CharacterLootingConstant::GetCombatPower(stats);
        _enemyNameText->setText(Words(LocalizeKeys::GetBossName(boss.id)));
        _enemyIdNumberDisplayText->setText(
            CharacterLootingConstant::GetDisplayedFightEnemyLevel(Loot().LootingEnemyIdNumber()));
        _enemyCombatPowerText->setText(CharacterLootingExtensions::ToFormatString(power));
        // The comparison is strict, so equal power gets the smaller colour.
        _enemyCombatPowerText->setColour(Loot().GetCombatPower() > power ? _betterCombatPowerColor
                                                                         : _smallerCombatPowerColor);
        // The table holds seconds: 1800 is shown as 30 minutes.
        _adsMinusText->setText("-" + formatText(Words("time_minutes"), boss.adsMinusTime / 60));
        _bestStats->Show(stats);
        UpdateTimeUI();
        // The button's own visibility serves as the last known answer, so the countdown is set up
        // again when the answer flips and not at every tick.
        Listen<TickSecondMessage>(DataScope{}, [this] {  // a clock that ran ahead may be right again
            if (Loot().CanFightBoss() != _fightButton->object().active()) UpdateTimeUI();
        });
        // Started without waiting, so that a slow model does not hold up the chests and stats
        // below.
        run(LoadZombieAsync(boss.id));

        const FightRewardsConfigItem& rewards = FightPrize::Chests();
        ShowChest(_normalRewardsButton, _normalChest, _normalChestImage, rewards.bossFightFreeChestId);
        ShowChest(_adsRewardsButton, _adsChest, _adsChestImage, rewards.bossFightAdsChestId);
        co_await StatList::Show(_statsContainer, StatList::Main(stats, 3));
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedFightBossModalMessage{});
    }

    void ShowChest(const Ref<Button>& button, LoadedIcon& icon, const Ref<Image>& image, int chestId) const {
        icon.Show(image, ResourceInfo::Icon({ResourceType::GachaBox, uint16_t(chestId)}), Life());
        UIExtensions::SetClickListener(
            button, [chestId] { GoToWindow(ModalIds::GACHA_RATE_INFO, make<GachaRateModalData>(chestId)); });
    }

    Task<> LoadZombieAsync(int bossId) {
        const Ref<Object> model =
            co_await _preview->Show(CharacterLootingConstant::GetLootingEnemyVisualPrefabKey(bossId), Life());
        // Show may come back without a model, and then there is nothing to animate.
        if (model) model->findBelow<engine::Animator>(true)->play("Idle 2", 0);
    }

    // Exactly one of the fight button and the waiting group is active. The countdown gets this
    // same method as its callback, so the change from waiting to fighting goes through one place.
    void UpdateTimeUI() {
        const bool canFight = Loot().CanFightBoss();
        _fightButton->object().setActive(canFight);
        _waitingFightGameObject->setActive(!canFight);
        if (!canFight)
            _remainTimeText->Show([] { return Loot().GetRemainTimeToFightBoss(); }, Life(), [this] { UpdateTimeUI(); });
    }

    void OnClickFightButton() {
        // The fight is started but not awaited; the message and the closing follow without waiting
        // for it to finish.
        run(Get<LootingPVPArenaEntitiesManager>().StartFightBoss());
        WorldMessenger::Publish(LootingScope{}, FightBossStartedMessage{});
        CloseOnceOpen();
    }

    void OnAdsClick() {
        // The window may be gone when the ad answers. The skip and the save must happen even then,
        // so the redraw alone is wrapped in IfStillOpen.
        const auto show = IfStillOpen([this] { UpdateTimeUI(); });
        Get<IAAManager>().WatchFor(RewardAdsType::KillZombieMinus, [show](const IAACallbackData& ad) {
            // The skip comes before the save, so that the shorter wait is what gets stored, and
            // before the redraw, which reads the new time.
            Loot().SkipAdsToFightBoss();
            Get<SaveLoadManager>().Save(false, false);
            show();
            run(DataUtils::ShowOfferAds(ad.useTicket));
        });
    }

    FIELDS_AND_BASE(LootingFightEnemyInfoModal, BaseModal, _preview, _enemyNameText, _enemyIdNumberDisplayText,
                    _enemyCombatPowerText, _adsMinusText, _betterCombatPowerColor, _smallerCombatPowerColor, _bestStats,
                    _statsContainer, _waitingFightGameObject, _remainTimeText, _adsButton, _openStatsPanelButton,
                    _normalRewardsButton, _adsRewardsButton, _fightButton, _closeButton, _normalChestImage,
                    _adsChestImage)
};
COMPONENT(LootingFightEnemyInfoModal);

struct LootingFightEnemyLoseResultModal : BaseModal<EmptyModalData> {
    static constexpr int LAST_BOSS_WITH_LESSON = 4;

    Ref<HeroPreview> _preview;
    Ref<Button> _confirmButton, _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        for (const Ref<Button>& button : {_confirmButton, _closeButton})
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        // Tied to the closing and not to a button. The enemy number is read at that moment: at 4
        // the lesson still runs, at 5 it does not.
        WhenClosed([] {
            if (Loot().LootingEnemyIdNumber() <= LAST_BOSS_WITH_LESSON) TeachLootingAgain();
        });
        co_await _preview->ShowHero(HeroLook::OfPlayer(), Life());
        // The holder is asked for after ShowHero has finished, and may still be null.
        if (const auto hero = _preview->Holder()) hero->SetAnimation("Lose", 1, true);
    }

    FIELDS_AND_BASE(LootingFightEnemyLoseResultModal, BaseModal, _preview, _confirmButton, _closeButton)
};
COMPONENT(LootingFightEnemyLoseResultModal);

/// The prize of a won fight, on the road or in the arena: one chest for free, or a better one for an ad.
struct FightSelectRewardModal : BaseModal<FightSelectRewardModalData> {
    // Holds what a claim needs and is copied into the listeners, so that paying does not depend on
    // the fields of the window.
    struct Prize {
        int32_t chestId = 0;
        ResourceEarnSourceType source{};
        bool isArena = false;
        std::shared_ptr<bool> isClaimed;  ///< one for both prizes of a win
    };

    Ref<CommonButton> _claimButton, _adsClaimButton;
    Ref<GachaRateContent> _normalContent, _adsContent;

    Task<> BaseInitialize(Ref<FightSelectRewardModalData> data) override {
        using enum ResourceEarnSourceType;
        const FightRewardsConfigItem& row = FightPrize::Chests();
        const bool isArena = data->isArena;
        // Lives on the heap because both prizes point to it and an ad's callback may need it after
        // this call has ended.
        const auto isClaimed = std::make_shared<bool>(false);
        const Prize free{isArena ? row.arenaFreeChestId : row.bossFightFreeChestId, isArena ? ArenaWin : BossWin,
                         isArena, isClaimed};
        const Prize better{isArena ? row.arenaAdsChestId : row.bossFightAdsChestId, isArena ? ArenaWinAds : BossWinAds,
                           isArena, isClaimed};
        // The buttons are wired before the chests load, so the player can claim without waiting
        // for the contents to appear.
        _claimButton->SetClickListener([this, free] { run(Claim(free, Life())); });
        _adsClaimButton->SetClickListener([this, better] { run(OnClaimAds(better)); });
        SetChoosing(true);
        const auto chests = co_await Get<DataConfigManager>().Load<ChestConfig>();
        co_await _normalContent->Initialize(chests->GetData(free.chestId));
        co_await _adsContent->Initialize(chests->GetData(better.chestId));
    }

    // Switches both buttons together, so that the free chest cannot be tapped while an ad is
    // awaited.
    void SetChoosing(bool isChoosing) {
        _claimButton->SetInteractable(isChoosing);
        _adsClaimButton->SetInteractable(isChoosing);
    }

    Task<> OnClaimAds(Prize prize) {
        IAAManager& ads = Get<IAAManager>();
        // The callback pays, while the wait below only gives the buttons back. Ref(this) keeps the
        // window object alive until the answer, and Life() is taken now so that Claim can tell
        // whether this opening has ended since.
        ads.WatchFor(prize.isArena ? RewardAdsType::ArenaWinAds : RewardAdsType::BossWinAds,
                     [self = Ref(this), prize, opening = Life()](const IAACallbackData& ad) {
                         run(self->ClaimForAd(prize, opening, ad.useTicket));
                     });
        // An ad that is closed early gives no answer.
        SetChoosing(false);
        co_await engine::waitUntil([&ads] { return !ads.IsShowingRewardedAd(); }, Life());
        // The buttons come back after a paid ad as well; a further tap then ends at the isClaimed
        // check in Claim.
        SetChoosing(true);
    }

    Task<> ClaimForAd(Prize prize, engine::Token opening, bool useTicket) {
        // Awaited, so that the offer comes after Claim has closed this window and followed the
        // route to the chest.
        co_await Claim(prize, opening);
        run(DataUtils::ShowOffserBunkerClub(useTicket));
    }

    /// An ad that outlasts the window still pays; its box waits among the player's others.
    Task<> Claim(Prize prize, engine::Token opening) {
        // Sets the flag and reads its old value before any co_await. If a tap on the free chest
        // and an ad's answer both arrive, the first reads false and goes on, the second reads true
        // and leaves without paying.
        if (std::exchange(*prize.isClaimed, true)) co_return;
        FightPrize::Claim(prize.isArena, prize.chestId, prize.source);
        Get<SaveLoadManager>().Save(false, false);
        // The prize is granted and saved by now. What follows is only its presentation, which is
        // dropped if the opening that offered it is over.
        if (opening.isCancelled()) co_return;
        co_await CloseOnceOpenAsync(!prize.isArena);  // the way to the lobby closes the others, too
        // Only an arena win announces a change of scene, and does so before the chest's window is
        // asked for.
        if (prize.isArena)
            WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::PVPArenaGame, true});
        const ResourceId box(ResourceType::GachaBox, uint16_t(prize.chestId));
        co_await Route::Follow(Route::Window(ModalIds::GACHA_PRESENTING, make<GachaPresentingModalData>(box, false)));
    }

    FIELDS_AND_BASE(FightSelectRewardModal, BaseModal, _claimButton, _adsClaimButton, _normalContent, _adsContent)
};
COMPONENT(FightSelectRewardModal);

}  // namespace
}  // namespace Runtime
