// The activity event's window, its explanation and the sale of its premium track.
#include "core/ids/AssetKeys.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "features/activity/ActivityView.h"
#include "features/activity/IntervalActivityModalData.h"
#include "features/quests/RewardWindow.h"
#include "features/quests/TrackList.h"
#include "shop/ui/ProductCards.h"
#include "shop/ui/StoreButton.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

// Common ground of the three windows. A derived window puts its content into Fill, which runs once
// the event is known and the close button and coin images are set up.
struct ActivityModal : BaseModal<IntervalActivityModalData> {
    Ref<Button> _closeButton;
    std::vector<Ref<Image>> _gemImages;  ///< show the event's coin
    LoadedIcon _coin;
    bool _isTycoon = true;

    const IntervalActivityEventConfigItem& Row() const { return ActivityEvents().GetConfig(_isTycoon); }
    virtual void Fill() = 0;

    Task<> BaseInitialize(Ref<IntervalActivityModalData> data) override {
        // Has to come first, because Row, and with it the coin's icon and Fill, reads the event
        // chosen here.
        _isTycoon = data->isTycoon;
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _coin.Replace(_gemImages, UISpriteKeys::GetSpriteResource(Row().milestoneMoneyType), Life());
        Fill();
        return {};
    }

    /// Nobody is to pay for what would unlock nothing.
    bool CanSellElseTell() const {
        if (ActivityEvents().CanUnlockPremium(_isTycoon)) return true;
        // If premium can't be unlocked although the event runs, the player is told that it is
        // already held; otherwise that the event is over.
        ShowToast(Words(ActivityEvents().IsEventActive(_isTycoon) ? "activity_has_premium" : "activity_ended"));
        return false;
    }

    FIELDS_AND_BASE(ActivityModal, BaseModal, _closeButton, _gemImages)
};

struct IntervalActivityEventModal : ActivityModal {
    using Track = TrackPass::Track;

    Ref<ActivityView> _view;
    Ref<Button> _infoButton, _activateButton;
    Ref<Text> _remainTimeText, _saleGemText, _saleMultiplyText;
    Ref<Object> _salePanel;
    Ref<StepBar> _step;
    Ref<TrackHead> _proHead;
    Ref<TrackList> _tracks;

    void Fill() override {
        UIExtensions::SetClickListener(_infoButton, [this] { Open(ModalIds::INTERVAL_ACTIVITY_EVENT_INFO); });
        UIExtensions::SetClickListener(_activateButton, [this] {
            // Asked here before the sale opens and once more at its buy button, since the answer
            // can change in between.
            if (CanSellElseTell()) Open(ModalIds::INTERVAL_ACTIVITY_EVENT_SALE);
        });
        _saleGemText->setText(std::to_string(Row().estimateGem));
        _saleMultiplyText->setText("x" + std::to_string(Row().multiplyReward));
        // Rebuilds the whole list, which is needed only at the start and when the event begins or
        // ends. Points, claims and premium go straight to Redraw, which refreshes the cells
        // already there.
        const auto anew = [this] {
            run(_tracks->Show(ControlIds::INTERVAL_ACTIVITY_MILESTONE_ITEM, Describe(_isTycoon)));
            Redraw();
        };
        const auto time = [this](double left) {
            _remainTimeText->setText(left > 0 ? TimeLeft("end_in", left) : Words("activity_ended"));
        };
        // Comes last because following draws at once. The two sale texts above aren't touched by
        // Redraw and keep what they were given here.
        _view->Follow(_isTycoon, {anew, [this] { Redraw(); }, time});
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        // Started without being awaited, so that entering the window doesn't wait for the
        // explanation.
        run(CheckAndShowInfoModal());
    }

    // Brings up the explanation by itself until its tutorial id is noted as completed. It waits
    // until the UI is idle, and that wait is bound to this window's life.
    Task<> CheckAndShowInfoModal() {
        if (Saved().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_INTERVAL_ACTIVITY))
            co_return;
        co_await UIManager::Idle(Life());
        Open(ModalIds::INTERVAL_ACTIVITY_EVENT_INFO);
    }

    void Open(const char* modalId) const { OpenModal(modalId, make<IntervalActivityModalData>(_isTycoon)); }

    void Redraw() {
        const bool hasPremium = ActivityEvents().IsPremiumUnlocked(_isTycoon);
        _salePanel->setActive(!hasPremium);
        _proHead->ShowHeld(hasPremium);
        // Step gets no amount in flight, so this window already counts coins that the home button
        // still holds back.
        _step->Show(ActivityEvents().GetCurrentMileStoneId(_isTycoon).previous.milestoneId, _view->Step());
        _tracks->UpdateCurrentCellStates();
    }

    // Static, with callbacks that copy isTycoon instead of holding the window, so the pass doesn't
    // depend on how long the window lives. The callbacks ask for the present state on each call;
    // only the milestones are a snapshot, renewed when the list is rebuilt.
    static Ref<TrackPass> Describe(bool isTycoon) {
        const auto pass = make<TrackPass>();
        for (const auto& row : ActivityEvents().GetMilestones(isTycoon))
            pass->milestones.push_back({row.milestoneId,
                                        row.milestoneRequired,
                                        std::to_string(row.milestoneId),
                                        {row.rewards, row.premiumRewards}});
        pass->points = [isTycoon] { return ActivityEvents().GetCurrentPoints(isTycoon); };
        pass->hasTrack = [isTycoon](Track track) {
            // Once the event is over neither track is held, not even the free one or a premium
            // track that was paid for.
            return ActivityEvents().IsEventActive(isTycoon) &&
                   (track == Track::Free || ActivityEvents().IsPremiumUnlocked(isTycoon));
        };
        pass->isClaimed = [isTycoon](Track track, int id) {
            return ActivityEvents().IsMilestoneClaimed(isTycoon, id, track != Track::Free);
        };
        // Fixes the event as the first argument; track, milestone and place are left for the
        // caller.
        pass->claim = std::bind_front(OnClaim, isTycoon);
        return pass;
    }

    static void OnClaim(bool isTycoon, Track track, const TrackPass::Milestone& milestone, engine::vec3 place) {
        using enum ResourceEarnSourceType;
        // Checked at the claim itself, because the event can end while the window stays open.
        if (!ActivityEvents().IsEventActive(isTycoon)) return ShowToast(Words("activity_ended"));
        const int id = milestone.id;
        const bool isPremium = track != Track::Free;
        // The claim goes before the credit: if it yields no rewards, nothing is added, saved or
        // shown.
        const std::optional<ResourceRows> rewards = ActivityEvents().ClaimMilestone(isTycoon, id, isPremium);
        if (!rewards) return;
        // Keeps four kinds of income apart. Premium milestone 4 of the event world is credited as
        // IntervalActivityEventMilestonePremium with "4" as its detail.
        const auto source = isTycoon
                                ? (isPremium ? IntervalActivityMilestonePremium : IntervalActivityMilestone)
                                : (isPremium ? IntervalActivityEventMilestonePremium : IntervalActivityEventMilestone);
        SaveAndShow(Wallet().AddResources(*rewards, source, std::to_string(id), false, isPremium), place);
    }

    FIELDS_AND_BASE(IntervalActivityEventModal, ActivityModal, _view, _infoButton, _activateButton, _remainTimeText,
                    _saleGemText, _saleMultiplyText, _salePanel, _step, _proHead, _tracks)
};
COMPONENT(IntervalActivityEventModal);

struct IntervalActivityEventInfoModal : ActivityModal {
    // Uses the same id that CheckAndShowInfoModal looks up, so an opening through the info button
    // counts as well and the explanation doesn't come up unasked afterwards.
    void Fill() override { NoteFirstOpening(TutorialSoftId::INTRODUCE_INTERVAL_ACTIVITY); }

    FIELDS_AND_BASE(IntervalActivityEventInfoModal, ActivityModal)
};
COMPONENT(IntervalActivityEventInfoModal);

struct IntervalActivityEventSaleModal : ActivityModal {
    Ref<Text> _estimateGemText, _multiplyText, _saleGemText;
    Ref<StoreButton> _buyButton;

    void Fill() override {
        const IAPProductId product = ActivityEvents().GetPremiumIAPProductId(_isTycoon);
        const ResourceRows& rewards = ProductCard::Row(product).rewards;
        // Shows the first reward only. A product without rewards gives 0 here, where front of an
        // empty list would be undefined.
        _saleGemText->setText(std::to_string(rewards.empty() ? 0 : rewards.front().resourceNumber));
        _estimateGemText->setText(std::to_string(Row().estimateGem));
        // A multiplyReward of 2 reads 200% here, while the event's window writes it as x2.
        _multiplyText->setText(std::to_string(Row().multiplyReward * 100) + "%");
        _buyButton->Sell(product, {.closesWindow = true});
        _buyButton->get<AbstractCommonButton>()->SetClickListener([this, product] {
            // Runs at the tap and not when the window is filled, as the event may have ended since
            // then.
            if (!CanSellElseTell()) return;
            // The event can also end while the payment is under way, and the buyer is told so
            // afterwards. It copies isTycoon rather than the window, which the purchase may
            // already have closed.
            const auto tellIfLate = [isTycoon = _isTycoon] {
                if (!ActivityEvents().IsEventActive(isTycoon)) ShowToast(Words("activity_premium_is_kept"));
            };
            Checkout::Buy(product, {.from = &_buyButton->object(), .refresh = tellIfLate, .closesWindow = true});
        });
    }

    FIELDS_AND_BASE(IntervalActivityEventSaleModal, ActivityModal, _estimateGemText, _multiplyText, _saleGemText,
                    _buyButton)
};
COMPONENT(IntervalActivityEventSaleModal);

}  // namespace
}  // namespace Runtime
