/*
 * Shows a single rush with its banner, countdown, podium and four tabbed pages. Initialization
 * stores the type first, fills in the texts, lets the base set up the pages, then follows the
 * rush's timer and starts the tabs. From there the timer is in charge: its setup callback either
 * fills the podium or closes the window, and its ticks write the time left. The pages share one
 * data object, through which they can switch to the rewards tab.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/ids/AssetKeys.h"
#include "core/util/CurrentPlayer.h"
#include "data/leaderboards/GeneralRankConstants.h"
#include "engine/reflect/AtLeast.h"
#include "events/leaderboards/LoadingPanel.h"
#include "events/leaderboards/Podium.h"
#include "events/rush/RushWindow.h"
#include "events/rush/item/RushEventItemSheetData.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/events/RushTimers.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {

/// One rush: its best three, and pages of quests, rewards, the ranking and packs. It closes when the rush ends.
struct RushEventItemGateModal : SheetContainerModal<RushEventItemGateModalData>, IEventRushUI {
    // The values index both _toggles and the pages, so their order must match the toggles. TABS
    // has to stay last, as it counts them.
    enum Tab { QUESTS_SHEET_INDEX, REWARDS_SHEET_INDEX, RANK_SHEET_INDEX, PACK_SHEET_INDEX, TABS };

    Ref<Image> _bannerImage;
    Ref<Text> _titleText, _remainTimeText, _mainContent;
    Ref<Object> _rankContent;
    Ref<Button> _infoButton, _closeButton;
    engine::AtLeast<TABS, Ref<CharacterTabToggle>> _toggles;
    Ref<Podium> _podium;
    Ref<LoadingPanel> _loading;
    LoadedIcon _banner;
    RushEventType _type{};

    Pages SheetDictionary() const override {
        // The callback holds the toggle and not the window. Switching the toggle on takes the same
        // way as a tap, so the tab and the page change together.
        const auto data =
            make<RushEventItemSheetData>(_type, [tab = _toggles[REWARDS_SHEET_INDEX]] { tab->setIsOn(true); });
        return {{QUESTS_SHEET_INDEX, {SheetIds::RUSH_EVENT_ITEM_GATE_QUESTS, data}},
                {REWARDS_SHEET_INDEX, {SheetIds::RUSH_EVENT_ITEM_GATE_REWARDS, data}},
                {RANK_SHEET_INDEX, {SheetIds::RUSH_EVENT_ITEM_GATE_RANK, data}},
                {PACK_SHEET_INDEX, {SheetIds::RUSH_EVENT_ITEM_GATE_PACK, data}}};
    }

    Task<> BaseInitialize(Ref<RushEventItemGateModalData> data) override {
        // Set before anything else: the texts, the banner, the packs, the pages and the timer
        // below all depend on it.
        _type = data->rushEventType;
        _titleText->setText(RushWindow::Title(_type));
        _mainContent->setText(Description());
        _banner.Replace({_bannerImage}, BannerAddress(), Life());
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton, [this] { OnClickInfo(); });
        // A rush without packs loses its tab. The page stays in the dictionary, and the other
        // indices do not shift.
        _toggles[PACK_SHEET_INDEX]->object().setActive(!RushWindow::Rush(_type)->GetPacks().empty());
        co_await SheetContainerModal::BaseInitialize(data);
        RewardWindow::FollowTimer(this, Get<GameplayManager>().TryGetRushEventTimer(_type));
        const auto show = [this](int index) {
            // The description belongs to the quests page and the rank content to the others. Index
            // 0 shows the first and hides the second; 1, 2 and 3 do the reverse.
            _mainContent->object().setActive(index == QUESTS_SHEET_INDEX);
            _rankContent->setActive(index != QUESTS_SHEET_INDEX);
            return LoadSheetByIndex(index, true);
        };
        co_await CharacterTabToggle::InitAll(_toggles, QUESTS_SHEET_INDEX, show, Life());
    }

    std::string Description() const { return Words(LocalizeKeys::GetRushEventDescription(_type)); }

    std::string BannerAddress() const {
        // This rush shares its look with the event offer, so its banner follows the offer's
        // current visual id. The others have one banner per type.
        return _type == RushEventType::EventCurrency
                   ? UISpriteKeys::GetEventOfferBanner(CurrentPlayer::EventOfferVisualId())
                   : UISpriteKeys::GetSpriteRushEventBanner(int(_type));
    }

    void SetupEventRushVisual(bool isShow, bool, RushEventType) override {
        // The rush is over or not yet running, so there is no podium to fill and the window goes.
        if (!isShow) return CloseOnceOpen();
        _loading->Cover([this] {
            return _podium->Show(GeneralRankConstants::GetTargetEventId(_type), RushWindow::Rush(_type)->RankMembers());
        });
    }
    void UpdateEventRushVisual(double remainTime, RushEventType) override {
        _remainTimeText->setText(RewardWindow::TimeLeft("end_in", remainTime));
    }
    // There is nothing to count down to here, since the window closes when its rush does not run.
    void UpdateEventRushVisualWaitingNextEvent(double, RushEventType) override {}

    void OnClickInfo() {
        // Captures the type alone, so the answer does not depend on this window, which may close
        // while the question is open.
        const auto goTo = [type = _type] {
            const std::vector<QuestConfigItem>& quests = RushWindow::Rush(type)->GetQuestConfigs();
            // Guards the access to the first quest below. A rush without quests leads nowhere.
            if (quests.empty()) return;
            // The first quest stands for the whole rush: its type, target and the amount of its
            // default level decide where the player is taken.
            DataUtils::TriggerGoToQuest(quests[0].questType, quests[0].questTargetId,
                                        quests[0].DefaultLevel().questRequireNumberBigInt, false);
        };
        ConfirmActionModal::Ask(
            make<ConfirmActionData>(RushWindow::Title(_type), Description(), nullptr, goTo, Words("go_to")),
            ModalIds::CONFIRM_ACTION_CUSTOM);
    }

    FIELDS_AND_BASE(RushEventItemGateModal, SheetContainerModal, _bannerImage, _titleText, _remainTimeText,
                    _mainContent, _rankContent, _infoButton, _closeButton, _toggles, _podium, _loading)
};
COMPONENT(RushEventItemGateModal);

}  // namespace Runtime
