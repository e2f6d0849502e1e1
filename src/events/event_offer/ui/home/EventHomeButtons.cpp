// The side buttons of the event's home screen: its packs and its game.
#include <algorithm>

#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/home/EventHomeWidget.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "tutorial/TutorialManager.h"
#include "ui/effects/ButtonMarks.h"

namespace Runtime {

// The click button is required, but the time text is optional, which is why ShowTime tests it
// before use.
void EventHomeButton::describe(engine::Fields<EventHomeButton>& f) {
    f.base<EventHomeWidget>();
    FIELD_LIST(EventHomeButton, _clickButton)
    OPTIONAL_LIST(EventHomeButton, _remainTimeText)
}

// The order matters: the button is hidden first, so that SetUp, or a timer that it follows, can
// show it. Hiding it afterwards would undo their decision.
void EventHomeButton::Initialize() {
    BeginLife();
    UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
    Show(false);
    SetUp();
}

void EventHomeButton::Show(bool isShown) { _clickButton->object().setActive(isShown); }

void EventHomeButton::ShowTime(double seconds) {
    if (_remainTimeText) Deadline::Show(*_remainTimeText, seconds);
}

/// Stands for one or more slots of packs, and shows while one of them has a pack on offer.
struct EventOfferHomePackageItemControl : EventHomeButton, IEventOfferIAPPackageUI {
    std::vector<int32_t> _slotIds;
    Ref<Image> _characterImage;
    LoadedIcon _portrait;

    bool StandsFor(const EventOfferPack& pack) const { return std::ranges::count(_slotIds, pack.slotId) > 0; }

    // Takes the first match in the order of PacksOnOffer, or null if there is none. The click, the
    // look and the time each ask again instead of keeping a pack, so they follow a change of
    // offer.
    const EventOfferPack* PackOnOffer() const {
        for (const EventOfferPack* pack : RunningEvent().PacksOnOffer())
            if (StandsFor(*pack)) return pack;
        return nullptr;
    }

    // Follows the timer of each pack in its slots, so several clocks can call this one control.
    // Each pack also gets its own tutorial name, and all those names lead to the same button.
    void SetUp() override {
        for (const EventOfferPack& pack : EventTables().packs) {
            if (!StandsFor(pack)) continue;
            Get<TutorialManager>().DefineButton("event_offer_" + std::string(engine::enumName(pack.iapProductId)),
                                                _clickButton->get<engine::Rect>());
            Offer::Follow(this, Get<GameplayManager>().TryGetEventOfferIAPPackageTimer(pack.iapProductId));
        }
    }

    void OnClick() override {
        // The offer may have ended since the button was last drawn; the tap then does nothing.
        if (const EventOfferPack* pack = PackOnOffer()) EventOfferPackWindow::Of(pack->iapProductId).Open();
    }

    // A portrait appears only if the control stands for a single slot, since with several the pack
    // on offer can change. Among the character cards of the pack the highest id wins: 3 and 7 give
    // 7. An id of 0 means no card, and hides the image.
    void SetEventOfferIAPPackageVisual() override {
        const EventOfferPack* pack = PackOnOffer();
        Show(pack != nullptr);
        int managerId = 0;
        if (pack && _slotIds.size() == 1)
            for (const ResourceData& reward : pack->rewards)
                if (reward.resourceType == ResourceType::EventCharacterCard)
                    managerId = std::max<int>(managerId, reward.resourceId);
        _characterImage->object().setActive(managerId > 0);
        if (managerId > 0)
            _portrait.Show(_characterImage, ResourceInfo::Icon(EventMap::CardOf(managerId, true)), Life());
        // The argument is ignored by the method, so 0 serves to refresh the time at once instead
        // of at the next tick.
        UpdateCurrentEventOfferIAPPackageTime(0);
    }

    /// The clocks of all its packs call, so it asks for the time of the one that it shows.
    void UpdateCurrentEventOfferIAPPackageTime(double) override {
        const PlayerEventOfferOperation& rules = RunningEvent();
        // A pack cannot outlast the event, so the nearer end is shown: with 7200 seconds left for
        // the pack and 3600 for the event, it shows 3600.
        if (const EventOfferPack* pack = PackOnOffer())
            ShowTime(std::min(rules.GetRemainTimeToStopTheIAPPackage(*pack), rules.GetRemainTime()));
    }

    FIELDS_AND_BASE(EventOfferHomePackageItemControl, EventHomeButton, _slotIds, _characterImage)
};
COMPONENT(EventOfferHomePackageItemControl);

// Names each pack button after its slots, so slots 1 and 2 give "event_pack_1_2". Buttons with
// different slots can thus be told apart by name.
void CollectEventOfferButton(Object& screen) {
    for (const auto& button : screen.findAllBelow<EventOfferHomePackageItemControl>(true)) {
        std::string name = "event_pack";
        for (const int slotId : button->_slotIds) name += formatText("_{0}", slotId);
        button->object().setName(name);
    }
}

struct EventOfferHomeMinigameControl : EventHomeButton {
    Ref<Object> _wheelVisual, _slotMachineVisual;

    // Follows no timer: whether the button shows is settled once, from the table. If the eventId
    // is neither of the two games, both visuals stay off.
    void SetUp() override {
        const EventsOfferMiniGameItem& game = EventTables().miniGame;
        Get<TutorialManager>().DefineButton(TutorialKey::EVENT_OFFER_MINI_GAME_HOME_BUTTON,
                                            _clickButton->get<engine::Rect>());
        Show(game.isOpen);
        _wheelVisual->setActive(game.eventId == EventsOfferMiniGameType::LuckyWheel);
        _slotMachineVisual->setActive(game.eventId == EventsOfferMiniGameType::SlotMachine);
    }
    void OnClick() override { EventMap::GoTo(GameSceneType::EventOfferPlayMiniGame); }

    FIELDS_AND_BASE(EventOfferHomeMinigameControl, EventHomeButton, _wheelVisual, _slotMachineVisual)
};
COMPONENT(EventOfferHomeMinigameControl);

}  // namespace Runtime
