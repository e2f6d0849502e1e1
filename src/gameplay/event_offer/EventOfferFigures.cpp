/*
 * Runs the characters of the event map: managers, the giver of ad currency, and the workers that
 * come with stalls. The two tappable kinds share a base that shows or hides the model and passes
 * taps on to OnTapped; each redraws itself from the running event's data at the start and on
 * messages that concern it. Taps open windows by publishing a message. A spawn point either places
 * its worker during Initialize or waits for its stall's first level message, then drops a crate
 * and announces the worker.
 */
#include "gameplay/event_offer/EventOfferFigures.h"

#include "characters/CharacterEquipmentHolder.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/util/Constants.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/event_offer/EventGift.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/StallPanel.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(EventOfferCharacter);
COMPONENT(EventOfferGiveCurrencyCharacter);
COMPONENT(EventOfferStaffSpawnPoint);

static void OpenFromMap(const char* window, Ref<IModalData> data) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(window, std::move(data)));
}

void EventOfferFigure::describe(engine::Fields<EventOfferFigure>& f) {
    FIELD_LIST(EventOfferFigure, _visual, _clickGo, _model);
}

void EventOfferFigure::Display(bool isShown, int characterId) {
    // Has to be read before setActive, since IsDisplaying looks at the same object. The model is
    // set up just when the figure goes from hidden to shown, so repeated updates don't load it
    // again; a different character id has no effect while it stays shown.
    const bool appears = isShown && !IsDisplaying();
    _visual->setActive(isShown);
    if (appears) run(_model->Initialize(characterId, false));
}

void EventOfferFigure::Click() {
    // The click effect plays even while the figure is hidden, but the tap goes no further then.
    StallPanel::Replay(*_clickGo);
    if (IsDisplaying()) OnTapped();
}

// ---- Managers

void EventOfferCharacter::describe(engine::Fields<EventOfferCharacter>& f) {
    f.base<EventOfferFigure>();
    FIELD_LIST(EventOfferCharacter, _managerId, _markerGO, _particleGo, _disableFilters);
}

void EventOfferCharacter::Initialize() {
    _subscriptions += WorldMessenger::Subscribe<EventOfferUpdatedManagerMessage>(
        EventOfferScope{}, [this](const EventOfferUpdatedManagerMessage& message) {
            if (message.ManagerId == _managerId) UpdateUI();
        });
    UpdateUI();
}

bool EventOfferCharacter::WaitsToAutomate() const {
    const EventsOfferManagersCardConfigItem& card = EventTables().Manager(_managerId);
    const auto stall = RunningEvent().TryGetPlayerStallData(card.buffProfitTargetId);
    // True for a station's manager until that stall is automated, including when the player has no
    // data for the stall yet.
    return card.type == EventOfferCardBuffType::BonusProfitStation && !(stall && stall->IsAutomated);
}

void EventOfferCharacter::UpdateUI() {
    const EventsOfferManagersCardConfigItem& card = EventTables().Manager(_managerId);
    const auto manager = RunningEvent().TryGetPlayerManagerData(card.id);
    // A manager without player data counts as level 0 and stays hidden.
    const int level = manager ? manager->Level : 0;
    Display(level > 0, EventOfferConstant::GetEventOfferManagerCharacterId(_managerId, RunningEvent().VisualId()));
    _markerGO->setActive(WaitsToAutomate());
    // If automation needs level 3, the filters are on for levels 0 to 2 and go off at 3.
    for (const auto& filter : _disableFilters) filter->setEnabled(level < card.GetAutomateLevel().level);
}

void EventOfferCharacter::OnTapped() {
    // There are three outcomes: the upgrade window when nothing waits to be automated, the
    // automate window when the stall has player data, and otherwise nothing.
    if (!WaitsToAutomate())
        OpenFromMap(ModalIds::EVENT_OFFER_CHARACTER_UPGRADE,
                    engine::make<EventOffersCharacterUpgradeModalData>(_managerId));
    else if (RunningEvent().TryGetPlayerStallData(EventTables().Manager(_managerId).buffProfitTargetId))
        OpenFromMap(ModalIds::EVENT_OFFER_AUTOMATE, engine::make<EventOffersAutomateModalData>(_managerId));
}

void EventOfferCharacter::EnableLevelUp() {
    StallPanel::Replay(*_particleGo);
    for (int i = 0; i < 2; ++i) run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
}

// ---- The giver

void EventOfferGiveCurrencyCharacter::describe(engine::Fields<EventOfferGiveCurrencyCharacter>& f) {
    f.base<EventOfferFigure>();
    FIELD_LIST(EventOfferGiveCurrencyCharacter, _countdownGO, _rewardGO, _remainTimeText, _rewardCoinText);
}

void EventOfferGiveCurrencyCharacter::Initialize() {
    // Stall levels matter here because a stall can unlock the giver.
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(EventOfferScope{}, [this] { UpdateUI(); });
    _subscriptions +=
        WorldMessenger::Subscribe<EventOfferUpdateWatchedAdsCurrencyMessage>(EventOfferScope{}, [this] { UpdateUI(); });
    UpdateUI();
    // The timer holds this object as a display, so DeInitialize has to unregister it.
    Get<GameplayManager>().EventOfferGiveCurrencyTimer()->RegisterUI(this);
}

void EventOfferGiveCurrencyCharacter::DeInitialize() {
    EventOfferFigure::DeInitialize();
    Get<GameplayManager>().EventOfferGiveCurrencyTimer()->UnregisterUI(this);
}

void EventOfferGiveCurrencyCharacter::UpdateUI() {
    const PlayerEventOfferOperation& event = RunningEvent();
    const EventsOfferGeneralConfigItem& row = event.Tables().general;
    // A stall id of 0 means no condition. With stall 3 and level 5, the giver stays hidden until
    // stall 3 reaches level 5.
    Display(row.receiveCurrencyUnlockStallId == 0 ||
                event.StallLevel(row.receiveCurrencyUnlockStallId) >= row.receiveCurrencyUnlockStallLevel,
            EventOfferConstant::GetGiveCurrencyCharacter(event.VisualId()));
    // The label includes the buff: a reward of 10 with a buff of 1.5 reads +15.
    const ResourceData gift = EventGift::Of(event.CurrencyMilestone().receiveCurrencyReward);
    _rewardCoinText->setText("+" + std::to_string(gift.resourceNumber));
}

bool EventOfferGiveCurrencyCharacter::CanWatchAds() const {
    return IsDisplaying() && RunningEvent().CanWatchAdsCurrency();
}

void EventOfferGiveCurrencyCharacter::SetupEventOfferGiveCurrencyVisual() {
    _rewardGO->setActive(RunningEvent().CanWatchAdsCurrency());
    // Set from the reward's state, so one of the two is shown and the other hidden.
    _countdownGO->setActive(!_rewardGO->active());
}

void EventOfferGiveCurrencyCharacter::UpdateEventOfferGiveCurrencyVisual(double remainTime) {
    // Held at 0, so a timer that overshoots shows no negative time.
    _remainTimeText->setText(StringExtensions::GetFormatedTime(std::max(remainTime, 0.0)));
}

void EventOfferGiveCurrencyCharacter::OnTapped() {
    // A tap during the countdown does nothing.
    if (CanWatchAds()) OpenFromMap(ModalIds::EVENT_OFFER_GIVE_CURRENCY, engine::make<EmptyModalData>());
}

// ---- Workers

Task<Ref<Staff>> EventOfferStaffSpawnPoint::Initialize() {
    UnSelect();
    const auto stall = RunningEvent().TryGetPlayerStallData(_stallId);
    // A stall id without player data gets its worker at once; a stall at level 0 makes it wait.
    _isSpawned = !stall || stall->Level >= 1;
    if (_isSpawned) co_return co_await SpawnStaff(false);
    _subscription += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(
        EventOfferScope{}, [this](const UpdatedStallLevelMessage& message) {
            // Messages of other stalls leave before the exchange and don't touch the flag. The
            // first one for this stall sets it, so later upgrades bring no second worker.
            if (message.StallId != _stallId || std::exchange(_isSpawned, true)) return;
            const Ref<EventOfferStaffSpawnPoint> self(this);
            run(PlaceCrate(PrefabKeys::PREFAB_NEW_BOX_STAFF, [self]() -> Task<> {
                // The spawn point may be gone by the time the crate calls back.
                if (self) co_await self->SpawnStaff(true);
            }));
        });
    // The caller gets no worker now; the later one is made known through NewStaffMessage.
    co_return nullptr;
}

Task<Ref<Staff>> EventOfferStaffSpawnPoint::SpawnStaff(bool fireEvent) {
    const bool isOwn = !_overridePrefab.empty();
    const std::string address = isOwn ? _overridePrefab : std::string(PrefabKeys::PREFAB_STAFF_CHARACTER_EVENT);
    const Ref<Staff> staff = co_await PlaceStaff(address, StaffType::CanDoBoth_Cashier, true, isOwn);
    // Sent for a worker who comes during play. One placed at the start is handed back through
    // Initialize instead.
    if (fireEvent) WorldMessenger::Publish(StaffScope{}, NewStaffMessage{staff, false});
    co_return staff;
}

}  // namespace Runtime
