/*
 * Shows a single helper with abilities and remaining time, and serves two uses told apart by
 * isSelectingSpecificHelper: a candidate to invite, or the helper of the running invitation. The
 * timer drives it through HelperPhaseListener: each phase switches the groups, and a phase that
 * doesn't fit the use closes the window. While the helper asks to stay, an ad can extend the work;
 * a flag in the helper data holds back the removal meanwhile. Closing the window runs Leave, which
 * lifts that flag and turns an unanswered question into a no.
 */
#include "app/ui/Window.h"
#include "characters/ui/CharacterStatInfoControl.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "features/helper/HelperCard.h"
#include "features/helper/HelperPhase.h"
#include "features/helper/InviteHelperModalData.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {
namespace {

/// One helper: a candidate, or the one who works, asks to stay, or has left.
struct InviteHelperModal : BaseModal<InviteHelperModalData>, HelperPhaseListener {
    Ref<HelperCard> _card;
    Ref<Object> _extraAbilities;
    Ref<ControlContainer> _abilityLines;
    Ref<InviteButtons> _inviteButtons;
    Ref<Object> _workingGroup, _askGroup, _inactiveGroup;
    Ref<Text> _remainDurationText, _timeToAvailableText;
    Ref<Button> _closeButton, _giveUpButton, _askExtendButton;

    // Kept because Helper and ShowPhase need it after the start; it has to be set before either
    // runs.
    Ref<InviteHelperModalData> _data;

    Task<> BaseInitialize(Ref<InviteHelperModalData> data) override {
        _data = data;
        for (const Ref<Button>& button : {_closeButton, _giveUpButton})
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_askExtendButton, [this] { OnAskExtend(); });
        _inviteButtons->Offer(data->tierHelperId, [this] { CloseOnceOpen(); });
        // Awaited before registering, so that the ability lines are complete when the timer's
        // reports can arrive.
        co_await ShowHelper(Helper());
        Get<GameplayManager>().InviteHelperTimer()->RegisterUI(this);
        WhenClosed([this] { Leave(); });
    }

    // Without an invited helper, where the tier is 0, or without a candidate for the tier, the
    // answer is a default item, so the card always has something to show.
    DummyHelperConfigItem Helper() const {
        if (!_data->isSelectingSpecificHelper)
            return Helpers().HelperTierId() > 0 ? Helpers().GetCurrentHelperConfigItem() : DummyHelperConfigItem();
        const DummyHelperConfigItem* candidate = Helpers().TryGetHelperConfigItem(_data->tierHelperId);
        return candidate ? *candidate : DummyHelperConfigItem();
    }

    Task<> ShowHelper(DummyHelperConfigItem helper) {
        using enum Gameplay::StatType;
        _card->Show(helper);
        auto sums = SumHelperGear(helper);
        _extraAbilities->setActive(false);
        // The list sets the order of the lines. AllProfitMultiplier is missing from it, as the
        // card already shows that sum.
        for (const Gameplay::StatType stat :
             {MoveSpeed, ProduceFoodTime, InstantFoodRate, PerfectFoodRate, DoubleFoodRate, DivineFoodRate,
              GreedyCustomerRate, GoldenCustomerRate, AnotherOrderRate, PerfectFoodProfitMultiplier,
              DivineFoodProfitMultiplier, AllMoveSpeedMultiplier, AllProduceFoodTime, AllInstantFoodRate,
              AllPerfectFoodRate, AllDoubleFoodRate, AllDivineFoodRate}) {
            // A stat the gear lacks reads as 0 here and gets no line. The first positive one turns
            // the group on, so a helper without such stats shows no empty heading.
            if (sums[stat] <= 0) continue;
            _extraAbilities->setActive(true);
            co_await CharacterStatInfoControl::Show(*_abilityLines, stat, sums[stat]);
        }
    }

    void ShowPhase(HelperPhase phase) override {
        const bool isOffered = phase == HelperPhase::Available && _data->isSelectingSpecificHelper;
        _inviteButtons->object().setActive(isOffered);
        _workingGroup->setActive(phase == HelperPhase::Working);
        _askGroup->setActive(phase == HelperPhase::Asking);
        _inactiveGroup->setActive(phase == HelperPhase::Waiting);
        // A candidate's window belongs to Available and the other one to the remaining phases. So
        // a candidate's window closes when Working arrives after an invitation, and the current
        // helper's window closes when Available arrives, but stays through Waiting.
        if ((phase == HelperPhase::Available) != _data->isSelectingSpecificHelper) CloseOnceOpen();
    }

    void ShowTimeLeft(double seconds) override {
        // Both texts get the value, so the phase needn't be checked here.
        for (const Ref<Text>& text : {_remainDurationText, _timeToAvailableText})
            text->setText(StringExtensions::GetFormatedTime(seconds));
    }

    void OnAskExtend() {
        // The second condition allows another try: if no ad could be shown, the flag is still set,
        // and the tap counts even when the time for asking has run out.
        if (!Helpers().IsInWaitingAskExtendDuration() && !Helpers().DelayRemoveHelperWhenWatchingAdsExtend()) return;
        // Set before the ad starts, so that the helper isn't removed while the player watches.
        Helpers().SetDelayRemoveHelperWhenWatchingAdsExtend(true);
        // Only the closing depends on the window still being open; lifting the flag and the
        // extension do not. A failed ad closes the window too, and Leave then declines if the
        // question is still open.
        const auto onEnd = [close = IfStillOpen([this] { CloseOnceOpen(); })](const IAACallbackData& result) {
            Helpers().SetDelayRemoveHelperWhenWatchingAdsExtend(false);
            if (result.isSucceed) {
                Helpers().StartExtend();
                Get<SaveLoadManager>().Save();
            }
            close();
        };
        if (!Get<IAAManager>().ShowAdsRewards(RewardAdsType::InviteHelperExtend, onEnd, 0, 0))
            UIManager::ShowNoAdsToast();  // he stays while the window is open, for another try
    }

    /// Whoever closes the window while the helper asks has said no.
    void Leave() {
        Helpers().SetDelayRemoveHelperWhenWatchingAdsExtend(false);
        // Unregistered before the refusal below, so that the change of phase it may cause doesn't
        // reach a window that is closing.
        Get<GameplayManager>().InviteHelperTimer()->UnregisterUI(this);
        // In any other phase there is no question to answer, so closing changes and saves nothing
        // more.
        if (!Helpers().IsInWaitingAskExtendDuration()) return;
        Helpers().DeclineExtend();
        Get<SaveLoadManager>().Save();
    }

    FIELDS_AND_BASE(InviteHelperModal, BaseModal, _card, _extraAbilities, _abilityLines, _inviteButtons, _workingGroup,
                    _askGroup, _inactiveGroup, _remainDurationText, _timeToAvailableText, _closeButton, _giveUpButton,
                    _askExtendButton)
};
COMPONENT(InviteHelperModal);

}  // namespace
}  // namespace Runtime
