// A visit to a zone: its description with the price, its spots, and what was caught.
#include "app/ui/Window.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/events/ZombieHuntEventConfig.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/reflect/AtLeast.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "events/mini_events/zombie_hunt/ZombieHunt.h"
#include "events/mini_events/zombie_hunt/ZombieHuntWindowData.h"
#include "looting/ui/collections/zombies/ZombiePetCharacterItemControl.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

// Filters a copy of the list, so the loaded table stays whole. A zone without zombies gives an
// empty list.
Task<std::vector<LootingZombieConfigItem>> ZombiesOfZone(int zoneId) {
    auto zombies = (co_await Get<DataConfigManager>().Load<LootingZombieConfig>())->GetAllZombieConfigItems();
    std::erase_if(zombies, [zoneId](const LootingZombieConfigItem& zombie) { return zombie.zoneId != zoneId; });
    co_return zombies;
}

// Describes a zone, lists its zombies and sells the visit. It redraws the costs whenever resources
// change, and OnStartExplore takes the price, begins the visit and swaps this window for the zone
// itself.
struct ZombieHuntZoneDetailModal : BaseModal<ZombieHuntZoneData>, IMiniGameEventUI {
    Ref<Button> _closeButton;
    Ref<Text> _requiredText, _zoneNameText, _zoneDescriptionText, _gemText, _zombieHuntTicketText;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Object> _unlockRequiredGameObject, _gemRequiredGroupGameObject;
    Ref<AbstractCommonButton> _startExploreButton;
    Ref<ZombieHuntZonePictures> _zonePictures;

    ZombieZoneConfigItem _unlockConfigItem;
    int64_t _season = 0;  ///< in which it was opened

    // Ticket() and Gems() feed the shown costs, the check and the payment alike, so a price
    // changed here changes in all three.
    static ResourceData Ticket() { return {MoneyType::ZombieHuntTicket, 1}; }
    static ResourceData Gems() { return {MoneyType::Gem, 8}; }
    // The ticket is always needed, the gems only once the hunt is introduced. One ticket and no
    // gems is enough before that, but not after. OnStartExplore charges by the same rule, and the
    // two must stay in step.
    static bool CanExplore() {
        return Payment::CanPay(Ticket()) && (Payment::CanPay(Gems()) || !ZombieHunt::IsIntroduced());
    }

    Task<> BaseInitialize(Ref<ZombieHuntZoneData> data) override {
        Get<TutorialManager>().DefineButton(TutorialKey::ZOMBIE_HUNT_ZONE_START_BUTTON,
                                            _startExploreButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _startExploreButton->SetClickListener([this] { run(OnStartExplore()); });
        _unlockConfigItem = (co_await Get<DataConfigManager>().Load<ZombieZoneConfig>())->GetData(data->zoneId);
        _gemRequiredGroupGameObject->setActive(ZombieHunt::IsIntroduced());
        _unlockRequiredGameObject->setActive(ZombieHunt::IsLocked(_unlockConfigItem));
        _zonePictures->Show(data->zoneId);
        _zoneNameText->setText(Words(LocalizeKeys::GetZombieHuntZoneTitle(data->zoneId)));
        _zoneDescriptionText->setText(Words(LocalizeKeys::GetZombieHuntZoneDescription(data->zoneId)));
        _requiredText->setText(ZombieHunt::UnlockText(_unlockConfigItem));
        UpdateButtonState();
        Listen<UpdatedResourceMessage>(DataScope{}, [this] { UpdateButtonState(); });
        // Set before the event is followed, because SetupMiniGameEventVisual compares against it
        // to decide whether to close.
        _season = ZombieHunt::Operation().CurrentSeasonId();
        FollowMiniEvent(this, EventId::ZombieHunt);
        // Comes last, so texts, costs and buttons are already in place while the list loads.
        co_await ListZombies(data->zoneId);
    }

    /// Only a visit that has begun outlasts the season.
    void SetupMiniGameEventVisual() override {
        if (IsMiniEventOver(EventId::ZombieHunt, _season)) CloseOnceOpen();
    }
    // The window shows no countdown, so both clock updates have nothing to do.
    void UpdateMiniGameEventTime(double) override {}
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedZombieHuntZoneDetailModalMessage{});
    }

    Task<> ListZombies(int zoneId) {
        std::vector<LootingZombieConfigItem> zombies = co_await ZombiesOfZone(zoneId);
        // Zombies count as met up to this id; the sorting and the flag of each row use the same
        // limit.
        const int met = Get<SaveLoadManager>().PlayerLootingOperation->LootingEnemyIdNumber();
        // Met zombies come first, since false sorts before true, then the higher rarity, then the
        // lower id. With met = 5, id 3 of rarity 1, id 4 of rarity 2 and id 7 of rarity 3 come out
        // as 4, 3, 7.
        std::ranges::sort(zombies, {}, [met](const LootingZombieConfigItem& zombie) {
            return std::tuple(zombie.id > met, -int(zombie.rarity), zombie.id);
        });
        ZombiePetCharacterItemControlData::List rows;
        for (const LootingZombieConfigItem& zombie : zombies)
            rows.push_back(make<ZombiePetCharacterItemControlData>(-1, zombie.id, zombie.id <= met));
        co_await ShowRows(*_scroller, ControlIds::LOOTING_ZOMBIE_CHARACTER_ITEM, rows);
    }

    // Gives owned and needed amount, with the owned one coloured when it is too small: 3 gems for
    // a price of 8 read 3/8 with the 3 marked, 20 gems read 20/8 without a mark.
    static std::string CostText(const ResourceData& cost) {
        const std::string owned = StringExtensions::ParseToString(
            Get<SaveLoadManager>().PlayerResourceOperation->GetResource(cost.ResourceId()));
        return formatText("{0}/{1}", Payment::CanPay(cost) ? owned : InColor("lacking", owned), cost.resourceNumber);
    }

    void UpdateButtonState() {
        _zombieHuntTicketText->setText(CostText(Ticket()));
        _gemText->setText(CostText(Gems()));
        _startExploreButton->SetInteractable(CanExplore(), !CanExplore(), true);
    }

    // Checks again at the press and ends without paying during a transition, in a locked zone or
    // when something is lacking.
    Task<> OnStartExplore() {
        if (Get<UIManager>().IsTransitioning() || ZombieHunt::IsLocked(_unlockConfigItem)) co_return;
        if (!CanExplore()) {
            // If the gems suffice, the ticket must be what is lacking. With both lacking, the
            // player is led to the gems first.
            DataUtils::TriggerGoToLackResource(Payment::CanPay(Gems()) ? MoneyType::ZombieHuntTicket : MoneyType::Gem);
            co_return;
        }
        SaveLoadManager& save = Get<SaveLoadManager>();
        // Payment and the start of the visit go into one save, so a restart can't find the price
        // paid without the visit. BeginVisit also has to come before the zone window, which reads
        // the tries left as it opens.
        save.PlayerResourceOperation->RemoveResource(Ticket(), ResourceSpendSourceType::ZombieHuntCatch);
        if (ZombieHunt::IsIntroduced())
            save.PlayerResourceOperation->RemoveResource(Gems(), ResourceSpendSourceType::ZombieHuntCatch);
        ZombieHunt::Operation().BeginVisit(_unlockConfigItem.zoneId);
        save.Save();
        // Built before the closing wait, so nothing of this window is read once it has closed.
        const auto zone = make<ZombieHuntZoneData>(_unlockConfigItem.zoneId);
        co_await CloseOnceOpenAsync(false);
        co_await UIManager::ShowWhenIdle(ModalIds::ZOMBIE_HUNT_EVENT_ZONE, zone);
    }

    FIELDS_AND_BASE(ZombieHuntZoneDetailModal, BaseModal, _closeButton, _requiredText, _zoneNameText,
                    _zoneDescriptionText, _gemText, _zombieHuntTicketText, _scroller, _unlockRequiredGameObject,
                    _gemRequiredGroupGameObject, _startExploreButton, _zonePictures)
};
COMPONENT(ZombieHuntZoneDetailModal);

/// A zone's picture with the spots where zombies hide.
struct ZombieHuntZoneArea : engine::Component {
    int32_t _zoneId = 0;
    // At least one spot is required because Initialize hands the first one to the tutorial.
    engine::AtLeast<1, Ref<Button>> _catchButtons;

    // Shows every spot again, as those opened on an earlier visit were hidden. Each listener keeps
    // its own copy of the action, which is only a reference here.
    void Initialize(const std::function<void(Button&)>& clickAction) {
        for (const Ref<Button>& spot : _catchButtons) {
            spot->object().setActive(true);
            UIExtensions::SetClickListener(spot, [clickAction, spot] { clickAction(*spot); });
        }
        Get<TutorialManager>().DefineButton(TutorialKey::ZOMBIE_HUNT_ZONE_FOCUS_TARGET_BUTTON,
                                            _catchButtons[0]->get<engine::Rect>());
    }

    FIELDS(ZombieHuntZoneArea, _zoneId, _catchButtons)
};
COMPONENT(ZombieHuntZoneArea);

// Holds a running visit: each spot opens one attempt, until Remaining() reaches zero. The count
// lives partly here and partly in the event operation, which the gameplay window fills with the
// caught ids.
struct ZombieHuntZoneModal : BaseModal<ZombieHuntZoneData> {
    Ref<Button> _closeButton;
    Ref<Text> _remainText, _zoneNameText;
    std::vector<Ref<ZombieHuntZoneArea>> _zoneAreas;

    int _zoneId = 0;
    int _attempts = 0;  ///< as the visit began or went on
    std::vector<LootingZombieConfigItem> _zombies;
    std::vector<int> _filteredZombieIds;

    Task<> BaseInitialize(Ref<ZombieHuntZoneData> data) override {
        _zoneId = data->zoneId;
        _zombies = co_await ZombiesOfZone(_zoneId);
        _filteredZombieIds.clear();
        PlayerZombieHuntEventOperation& hunt = ZombieHunt::Operation();
        // Taking the tries left and setting the counter to zero lets a resumed visit go on
        // correctly: with 3 tries left, Remaining() starts at 3 however many were used before.
        // Clearing the ids keeps earlier catches out of the summary.
        _attempts = hunt.TriesLeft();
        hunt.CurrentCatchTime = 0;
        hunt.CaughtZombieIds.clear();

        UIExtensions::SetClickListener(_closeButton, [this] { OnClose(); });
        _zoneNameText->setText(Words(LocalizeKeys::GetZombieHuntZoneTitle(_zoneId)));
        for (const Ref<ZombieHuntZoneArea>& area : _zoneAreas) {
            // Only the area of this zone is shown and initialized. Each Initialize defines the
            // same tutorial button, so another area would take it over.
            area->object().setActive(area->_zoneId == _zoneId);
            if (area->_zoneId == _zoneId) area->Initialize([this](Button& spot) { OnClickCatchButton(spot); });
        }
        UpdateRemainUI();
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedZombieHuntZoneModalMessage{});
    }

    // Falls when a spot is opened, not when its attempt is paid: 3 attempts and one opened spot
    // leave 2.
    int Remaining() const { return _attempts - ZombieHunt::Operation().CurrentCatchTime; }

    void UpdateRemainUI() { _remainText->setText(formatText("{0}: {1}", Words("remain"), Remaining())); }

    void OnClickCatchButton(Button& spot) {
        if (Get<UIManager>().IsTransitioning() || Remaining() <= 0) return;
        // Before the introduction each spot holds the zombie with id 1. Later the draw also gets
        // the ids already used on this visit.
        const int zombieId = ZombieHunt::IsIntroduced() ? ZombieHunt::DrawZombie(_zombies, _filteredZombieIds) : 1;
        _filteredZombieIds.push_back(zombieId);
        // Counted before the window data is built, so that Remaining() == 0 marks the last
        // attempt: with 3 attempts, the third press raises the counter to 3 and passes true.
        ++ZombieHunt::Operation().CurrentCatchTime;
        // A spot can be opened once per visit; the next Initialize brings it back.
        spot.object().setActive(false);
        OpenModal(ModalIds::ZOMBIE_HUNT_GAMEPLAY,
                  make<ZombieHuntGameplayModalData>(zombieId, _zoneId, Remaining() == 0));
        UpdateRemainUI();
    }

    // Leaving with attempts left has to be confirmed, because it gives them up: the visit is ended
    // and saved before going back. With none left there is nothing to lose and the window just
    // closes.
    void OnClose() {
        if (Remaining() <= 0) return Close();
        ConfirmActionModal::Ask(make<ConfirmActionData>(
            Words("warning_loading"), formatText(Words("zombie_hunt_close_zone_warning"), Remaining()), [] {},
            [] {
                ZombieHunt::Operation().EndVisit();
                Get<SaveLoadManager>().Save();
                run(ZombieHunt::BackTo(ModalIds::ZOMBIE_HUNT_EVENT));
            },
            "", "", true));
    }

    FIELDS_AND_BASE(ZombieHuntZoneModal, BaseModal, _closeButton, _remainText, _zoneNameText, _zoneAreas)
};
COMPONENT(ZombieHuntZoneModal);

/// One catch, or all of a visit.
struct ZombieHuntCatchResultModal : BaseModal<ZombieHuntCatchResultModalData> {
    Ref<Button> _closeButton;
    Ref<ControlContainer> _container;
    Ref<Object> _nothingCaughtObject, _caughtSomethingObject;

    // Shows one of two displays, since a visit can end with an empty list. Each id becomes an
    // entry of its own with amount 1, so the same zombie caught twice is passed on as two entries.
    Task<> BaseInitialize(Ref<ZombieHuntCatchResultModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // An empty function must not be registered, as calling it at the closing would throw.
        if (data->closeAction) WhenClosed(data->closeAction);
        PlaySfx(SoundIds::REWARD_CLAIM);
        ResourceRows zombies;
        for (const int id : data->caughtZombieIds) zombies.emplace_back(ResourceType::ZombiePet, id, 1);
        _nothingCaughtObject->setActive(zombies.empty());
        _caughtSomethingObject->setActive(!zombies.empty());
        return ResourceItemControl::ShowAll(_container, zombies);
    }

    FIELDS_AND_BASE(ZombieHuntCatchResultModal, BaseModal, _closeButton, _container, _nothingCaughtObject,
                    _caughtSomethingObject)
};
COMPONENT(ZombieHuntCatchResultModal);

}  // namespace
}  // namespace Runtime
