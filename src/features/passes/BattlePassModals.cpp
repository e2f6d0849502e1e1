// The two windows of the daily pass. It is dormant: no button leads here, and the game makes no timer for it.
#include "app/launch/GameManager.h"
#include "core/audio/AudioManager.h"
#include "core/tables/features/LoopBattlePassConfig.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/QuestList.h"
#include "features/quests/RewardWindow.h"
#include "features/quests/TrackList.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

// Fetched anew on each call, so callbacks can use the save without holding a reference to it.
PlayerDailyRewardsOperation& DailyPass() { return *Saved().PlayerDailyRewardsOperation; }
const auto& DailyPassRow() { return Get<DataConfigManager>().GetData<LoopBattlePassConfig>()->GetData(); }

// Shows the milestones of the pass in one free and two paid tracks. Describe hands the list its
// rows and the functions to ask and to claim; SetupDailyBattlePass refreshes the step, the heads
// and the cells whenever coins or purchases change.
struct BattlePassModal : BaseModal<EmptyModalData>, IDailyBattlePassUI {
    using Track = TrackPass::Track;

    Ref<Button> _closeButton, _infoButton, _getMoreButton;
    Ref<Text> _remainTimeToResetText;
    Ref<StepBar> _step;
    Ref<TrackHead> _proHead, _eliteHead;
    Ref<TrackList> _tracks;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<AudioManager>().StopMusic();
        // Registered right after the music stops, so that it comes back whichever way the window
        // is closed.
        WhenClosed([] { Get<AudioManager>().BackVolumeMusic(); });
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_getMoreButton, [] { OpenModal(ModalIds::GET_MORE_DAILY_BATTLE_PASS); });
        UIExtensions::SetClickListener(_infoButton,
                                       [] { ShowToast(Words("battle_pass_description"), ToastType::Warning); });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // Coins can also arrive while this window is open, for instance from the one behind
            // _getMoreButton. Other resources are ignored, because they change nothing here.
            if (message.ResourceId == MoneyType::BattlePassCoin) SetupDailyBattlePass();
        });
        NoteFirstOpening(TutorialSoftId::INTRODUCE_BATTLE_PASS);
        // A purchase can finish after the window has gone, and the lambda holds this; IfStillOpen
        // keeps it from touching a closed window.
        const auto refresh = IfStillOpen([this] { SetupDailyBattlePass(); });
        _proHead->Sell(IAPProductId::LoopBattlePassPro, refresh);
        _eliteHead->Sell(IAPProductId::LoopBattlePassElite, refresh);
        // Stays blank until the timer reports a time.
        _remainTimeToResetText->setText("");
        SetupDailyBattlePass();
        FollowTimer(this, Get<GameManager>().DailyBattlePassTimer);
        // Started without waiting, so the window opens while the cells are still loading. The
        // function is no coroutine, hence the empty task it returns.
        run(_tracks->Show(ControlIds::BATTLE_PASS_ITEM, Describe()));
        return {};
    }

    void SetupDailyBattlePass() override {
        const auto [previous, current] = DailyPass().GetCurrentMileStoneId();
        // The bar gets the coins and both ends of the current step: 150 coins between milestones
        // at 100 and 200 give {150, 100, 200}.
        _step->Show(previous.mileStoneId, {Coins(), previous.required, current.required});
        _proHead->ShowHeld(DailyPass().HasBattlePassTrack(Track::Premium));
        _eliteHead->ShowHeld(DailyPass().HasBattlePassTrack(Track::Elite));
        _tracks->UpdateCurrentCellStates();
    }

    void UpdateCurrentDailyBattlePassToResetRewards(double time) override {
        _remainTimeToResetText->setText(TimeLeft("end_in", time));
    }
    // The timer reports two times, one for the rewards and one for the quests. Only the first
    // matters here; GetMoreBattlePassModal uses the second.
    void UpdateCurrentDailyBattlePassToResetQuests(double) override {}

    static int64_t Coins() { return Wallet().GetResource(MoneyType::BattlePassCoin).toInt64(); }

    static Ref<TrackPass> Describe() {
        const auto pass = make<TrackPass>();
        for (const LoopBattlePassMilestoneConfigItem& row : DailyPassRow().milestones) {
            pass->milestones.push_back({row.mileStoneId, row.required, std::to_string(row.mileStoneId), {}});
            // The order of the rewards is kept, because OnClaim picks one by the number of its
            // track.
            for (const ResourceData& reward : row.rewards) pass->milestones.back().rewards.push_back({reward});
        }
        // Passed as a function and not as a number, so the list sees new coins without a new
        // description.
        pass->points = Coins;
        pass->hasTrack = [](Track track) { return DailyPass().HasBattlePassTrack(track); };
        pass->isClaimed = [](Track track, int id) { return DailyPass().IsClaimedBattlePass(track, id); };
        pass->claim = OnClaim;
        return pass;
    }

    static void OnClaim(Track track, const TrackPass::Milestone& milestone, engine::vec3 place) {
        using enum ResourceEarnSourceType;
        // A second tap on the same reward, or one on a track not held, ends here before anything
        // is paid.
        if (!DailyPass().CanClaimBattlePass(track, milestone.id)) return;
        // Booked before the payout, so the save that SaveAndShow makes holds the claim and its
        // rewards together.
        DailyPass().ClaimBattlePass(track, milestone.id);
        // The order must match the values of Track: 1 gives BattlePassPro. A new track without an
        // entry here makes at() throw, and each row needs a reward at that index too.
        const auto source = std::array{BattlePassNormal, BattlePassPro, BattlePassElite}.at(size_t(track));
        SaveAndShow(Wallet().AddResources(milestone.rewards.at(size_t(track)), source, std::to_string(milestone.id),
                                          false, track != Track::Free),
                    place);
    }

    FIELDS_AND_BASE(BattlePassModal, BaseModal, _closeButton, _infoButton, _getMoreButton, _remainTimeToResetText,
                    _step, _proHead, _eliteHead, _tracks)
};
COMPONENT(BattlePassModal);

// Offers pass coins from three sources: an ad, gems and the daily quests. The first two go through
// Grant, the quests through OnClaim, and all end in the wallet, whose message refreshes
// BattlePassModal.
struct GetMoreBattlePassModal : BaseModal<EmptyModalData>, IDailyBattlePassUI {
    Ref<Button> _closeButton, _adsButton;
    Ref<PriceButton> _gemButton;
    Ref<ResourceItemControl> _adsItemControl, _gemItemControl;
    Ref<Text> _remainTimeText;
    Ref<QuestList> _quests;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const LoopBattlePassConfigItem& row = DailyPassRow();
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_adsButton, [this] { OnClickAds(); });
        _gemButton->SetPrice({MoneyType::Gem, row.gemCost});
        // The callback reads the row again when the purchase is made, so it keeps no reference to
        // a local of this coroutine.
        _gemButton->OnBuy(ResourceSpendSourceType::GetMoreBattlePass, "", [this] {
            Grant(DailyPassRow().gemKey, ResourceEarnSourceType::GetMoreBattlePassByGem,
                  _gemItemControl->object().position());
        });
        _remainTimeText->setText("");
        FollowTimer(this, Get<GameManager>().DailyBattlePassTimer);
        // The buttons are wired before these waits, so they already work while the reward icons
        // and the quests load.
        co_await ShowReward(_adsItemControl, {MoneyType::BattlePassCoin, row.freeKey});
        co_await ShowReward(_gemItemControl, {MoneyType::BattlePassCoin, row.gemKey});
        co_await ShowQuests();
    }

    void SetupDailyBattlePass() override {}
    void UpdateCurrentDailyBattlePassToResetRewards(double) override {}
    void UpdateCurrentDailyBattlePassToResetQuests(double time) override { _remainTimeText->setText(ResetIn(time)); }

    // Static, so that the ad's callback can pay without the window.
    static void Grant(int coins, ResourceEarnSourceType source, engine::vec3 place) {
        SaveAndShow(Wallet().AddResource(MoneyType::BattlePassCoin, coins, source), place);
    }

    void OnClickAds() {
        // The place is taken before the ad starts and captured by value: the window may be closed
        // when the ad ends, and the reward is still paid.
        const engine::vec3 place = _adsItemControl->object().position();
        Get<IAAManager>().WatchFor(RewardAdsType::GetBattlePassKey, [place](const IAACallbackData& ad) {
            Grant(DailyPassRow().freeKey, ResourceEarnSourceType::GetMoreBattlePassByAds, place);
            // The callback can't wait, so the offer runs on its own after the coins are granted.
            engine::run(DataUtils::ShowOfferAds(ad.useTicket));
        });
    }

    Task<> ShowQuests() {
        return _quests->Show({.book = [] { return DailyPass().GetDailyBattlePassQuests(); },
                              .quests = DailyPassRow().quests,
                              .claim = OnClaim,
                              .cell = ControlIds::BATTLE_PASS_QUEST_ITEM});
    }

    static void OnClaim(const QuestConfigItem& quest, engine::vec3 place) {
        // Marks the quest before its rewards are added, so both end up in the same save.
        DailyPass().ClaimedDailyBattlePassQuest(quest, 0);
        SaveAndShow(Wallet().AddResources(quest.DefaultLevel().rewards, ResourceEarnSourceType::BattlePassQuest,
                                          std::to_string(quest.questId)),
                    place);
    }

    FIELDS_AND_BASE(GetMoreBattlePassModal, BaseModal, _closeButton, _adsButton, _gemButton, _adsItemControl,
                    _gemItemControl, _remainTimeText, _quests)
};
COMPONENT(GetMoreBattlePassModal);

}  // namespace
}  // namespace Runtime
