/*
 * Runs the main window of the looting mode. BaseInitialize binds the buttons, subscribes to
 * messages and draws every part once; after that, messages call the same Update methods again.
 * Those methods read the current state from Loot() and Road() instead of keeping copies here, so a
 * redraw may be repeated at any time. Taps either open other windows or start and stop looting,
 * whose messages then lead back to the redraws.
 */
#include "core/audio/AudioManager.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/controls/Slider.h"
#include "engine/graphics/Effects.h"
#include "engine/ui/Rect.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/CharacterLootingExtensions.h"
#include "looting/LootingLessons.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/IVisitorHost.h"
#include "looting/ui/LootingPlayerInfoControl.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/box/LootingGameBoxLevelUpControl.h"
#include "looting/ui/gear/LootingEquippedEquipmentControl.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

/// The two looks of a collection's button.
struct LootingCollectionEntry : engine::Component {
    // Exactly one of the two is active once ShowOpen has run.
    Ref<Object> _openLook, _lockedLook;

    void ShowOpen(bool isOpen) {
        _openLook->setActive(isOpen);
        _lockedLook->setActive(!isOpen);
    }

    FIELDS(LootingCollectionEntry, _openLook, _lockedLook)
};
COMPONENT(LootingCollectionEntry);

/// Lies over the road on which the hero walks, and holds all that the player does in the looting mode.
struct LootingGameModal : BaseModal<EmptyModalData>, IVisitorHost {
    using Feature = UnlockFeatureType;

    // Over the road
    Ref<LootingPlayerInfoControl> _playerInfoControl;
    Ref<Text> _combatPowerText, _fightEnemyLevelText, _speedUpText;
    Ref<Button> _openStatsPanelButton, _fightEnemyButton, _zombieCollectionButton;
    Ref<CommonButton> _speedUpButton;
    Ref<Object> _fightEnemyPanel, _zombieHuntGameObject, _adsOfferContainer, _investorContainer;
    // Gear and skins
    std::vector<Ref<LootingEquippedEquipmentControl>> _lootingEquippedEquipmentControls;
    std::vector<Ref<Button>> _skinSetsButtons;
    std::vector<Ref<LootingSkinSetTag>> _skinSetTags;
    std::vector<Ref<Object>> _skinIncludeGameObjects;
    Ref<Object> _noSetGameObject;
    Ref<engine::GradientFill> _fullSetGradientFilter;
    Ref<Text> _currentToNextSkinText;
    Ref<engine::Slider> _currentToNextSlider;
    Ref<Object> _isFullToGetSkinObject;
    // Collections
    std::vector<Ref<ItemFace>> _lootingTacticalEquipmentShowcaseControls;
    Ref<ItemFace> _lootingPetShowcaseControl, _lootingFlagShowcaseControl;
    Ref<Button> _openTacticalButton, _openPetButton, _openFlagButton;
    // Crates
    Ref<LootingGameBoxLevelUpControl> _boxLevelUpControl;
    Ref<Text> _lootResourceText;
    Ref<CommonButton> _lootButton, _autoLootButton, _stopAutoLootButton;

    engine::Tween _currentSkinToNextTween;

    static LootingPVPArenaEntitiesManager& Road() { return Get<LootingPVPArenaEntitiesManager>(); }

    static bool IsOpen(Feature feature) {
        return Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
    }

    // Meant as a guard in tap handlers: true has no side effect, while false means that the player
    // has already been told the condition, so the caller just returns.
    static bool IsOpenElseTell(Feature feature) {
        if (IsOpen(feature)) return true;
        run(DataUtils::ShowUnlockConditionFeatureToast(feature));
        return false;
    }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<AudioManager>().SetEnvironmentType(AudioEnvironmentType::Looting);
        Road().PlayMusic(true);
        // Undoes what the window sets up: the audio environment, the road's visual flag and the
        // music. The handler captures nothing, so it doesn't depend on the window's fields.
        WhenClosed([] {
            Get<AudioManager>().BackToPreviousEnvironment();
            Road().IsHaveVisual = false;
            Get<GameplayManager>().PlayMusic();
        });
        // Listeners are in place before the first drawing, and each Update call below fills one
        // part, so a new part needs both its call here and its message in Subscribe.
        SetUpLessons();
        BindButtons();
        Subscribe();
        _boxLevelUpControl->Initialize();
        _playerInfoControl->Initialize();
        UpdateUIBasedOnLootingStates();
        UpdateEnemyLevel();
        UpdatePowerValue();
        UpdateSpeedUp();
        UpdateGear();
        UpdateCollections();
        UpdateCurrentToNextSkin();
        co_return;
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        // Raised only on entering, not in BaseInitialize, and before the message goes out, so that
        // its listeners find the flag set.
        Road().IsHaveVisual = true;
        WorldMessenger::Publish(UIScope{}, OpenedLootingModalMessage{});
    }

    // The offers are built elsewhere and become children of the two containers. ShowWhatIsLearned
    // switches the containers, not the offers, so it doesn't matter which of the two happens
    // first.
    Task<> MoveAdsOfferToVisual(Ref<engine::Rect> adsOffer, Ref<engine::Rect> investor) override {
        adsOffer->object().setParent(_adsOfferContainer.get(), false);
        investor->object().setParent(_investorContainer.get(), false);
        co_return;
    }

    void SetUpLessons() {
        // Registers a button's rectangle under a key, by which the tutorial manager knows it.
        const auto define = [](TutorialKey key, const engine::Component& button) {
            Get<TutorialManager>().DefineButton(key, button.get<engine::Rect>());
        };
        define(TutorialKey::LOOTING_BUTTON, *_lootButton);
        define(TutorialKey::BOSS_BUTTON, *_fightEnemyButton);
        define(TutorialKey::BATTLE_PET_BUTTON, *_openPetButton);
        define(TutorialKey::TACTICAL_BUTTON, *_openTacticalButton);
        define(TutorialKey::LOOTING_ZOMBIE_COLLECTION_BUTTON, *_zombieCollectionButton);
        SaveLoadManager& player = Get<SaveLoadManager>();
        // Saves only if the call returns true; otherwise nothing has to be written here.
        if (player.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_LOOTING))
            player.Save(false, false);
        ShowWhatIsLearned();
    }

    // The skin parts need both lessons, the offers only the boss fight. With the fight done but
    // not the looting lesson, the offers show and the skin parts stay hidden. Runs at the start
    // and again after each completed tutorial.
    void ShowWhatIsLearned() {
        const bool hasFought = IsLessonDone(TutorialId::FIGHT_BOSS);
        SetAllActive(_skinIncludeGameObjects, hasFought && IsLessonDone(TutorialId::LOOTING));
        SetAllActive(std::array{_adsOfferContainer, _investorContainer}, hasFought);
    }

    void BindButtons() {
        UIExtensions::SetClickListener(_openStatsPanelButton, [] {
            // The stats are fetched at the tap, so the window shows those of that moment and not
            // of the binding.
            OpenModal(ModalIds::LOOTING_PLAYER_STATS_INFO,
                      make<LootingPlayerStatsInfoModalData>(Loot().GetLootingPlayerStatsDictionary()));
        });
        _lootButton->SetClickListener(OnClickLootButton);
        _autoLootButton->SetClickListener(OnClickAutoLootButton);
        _stopAutoLootButton->SetClickListener([this] { OnClickStopAutoLootButton(); });
        _speedUpButton->SetClickListener([] {
            if (IsOpenElseTell(Feature::SpeedUp)) Road().LootingFightManager().IncreaseSpeedUp();
        });
        UIExtensions::SetClickListener(_fightEnemyButton, [] { OpenModal(ModalIds::LOOTING_FIGHT_BOSS_INFO); });
        UIExtensions::SetClickListener(_zombieCollectionButton,
                                       [] { GoToWindow(ModalIds::LOOTING_ZOMBIE_COLLECTION); });
        // Every one of these buttons leads to the same window, whichever set it shows.
        for (const Ref<Button>& button : _skinSetsButtons)
            UIExtensions::SetClickListener(button, [] { GoToWindow(ModalIds::LOOTING_SKIN_SETS); });
        BindCollection(_openTacticalButton, Feature::Tactical, [] { return ModalIds::LOOTING_TACTICAL_EQUIPMENT; });
        BindCollection(_openFlagButton, Feature::Flag, [] { return ModalIds::LOOTING_FLAG; });
        // Chosen at each tap: without a pet the player lands at the chests, and from the first pet
        // on in the pet window, with no need to bind again.
        BindCollection(_openPetButton, Feature::BattlePet, [] {
            return Loot().GetLootingPetsData().empty() ? ModalIds::LOOTING_PET_CHEST : ModalIds::LOOTING_PET;
        });
    }

    // The button's object must carry a LootingCollectionEntry, as the result is used unchecked.
    // The look is set at binding, while the tap asks for the unlock afresh. Since the window is a
    // plain function pointer, the lambdas passed in can't capture anything.
    static void BindCollection(const Ref<Button>& button, Feature feature, const char* (*window)()) {
        button->get<LootingCollectionEntry>()->ShowOpen(IsOpen(feature));
        UIExtensions::SetClickListener(button, [feature, window] {
            if (IsOpenElseTell(feature)) GoToWindow(window());
        });
    }

    // Adds one listener per message type in the list, all calling the same method and ignoring the
    // message's content. It listens in LootingScope only, so messages of other scopes are
    // subscribed to by hand below.
    template <class... Messages>
    void RedrawOn(void (LootingGameModal::*redraw)()) {
        (Listen<Messages>(LootingScope{}, [this, redraw] { (this->*redraw)(); }), ...);
    }

    void Subscribe() {
        using Self = LootingGameModal;
        RedrawOn<FightBossStartedMessage, LootingStartedMessage, FinishedLootMessage, FinishedFightMessage>(
            &Self::UpdateUIBasedOnLootingStates);
        RedrawOn<WinBossMessage>(&Self::UpdateEnemyLevel);
        RedrawOn<UpdatedSpeedUpMessage>(&Self::UpdateSpeedUp);
        RedrawOn<ChangeLootingSkinMessage>(&Self::UpdateGear);
        RedrawOn<ChangeLootingCurrentNumberToNextSkinMessage>(&Self::UpdateCurrentToNextSkin);
        // Tactical gear, pet, flag and the zombie button are redrawn together, whichever of them
        // has changed.
        RedrawOn<UpdatedLootingTacticalEquipmentMessage, UpdatedLootingPetMessage, LevelUpFlagMessage, EquipFlagMessage,
                 ChangeZombiePetsNumberMessage>(&Self::UpdateCollections);
        Listen<CompleteTutorialMessage>(TutorialScope{}, [this] {
            UpdateCollections();
            ShowWhatIsLearned();
        });
        Listen<ShowPowerChangeMessage>(UIScope{}, [this] { UpdatePowerValue(); });
        // Of all resources only tickets appear in that redraw, as the amount and as a condition of
        // the auto-loot button, so changes of others are skipped.
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == MoneyType::LootingTicket) UpdateUIBasedOnLootingStates();
        });
        // Only the marks for new skins depend on this number, so the gear itself isn't drawn
        // again.
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this] {
            for (const auto& slot : _lootingEquippedEquipmentControls) slot->UpdateNotiSkin();
        });
        Listen<UpdatedLootingEquipmentMessage>(LootingScope{}, [this](const UpdatedLootingEquipmentMessage& message) {
            // All slots are redrawn first, since one piece can change the worn sets shown on the
            // others. Then only the slot that received the piece plays its animation, already with
            // the new content.
            UpdateGear();
            for (const auto& slot : _lootingEquippedEquipmentControls)
                if (slot->SlotTypeIndex() == message.UpdatedSlotIndex) slot->get<engine::TweenAnimation>()->restart();
        });
    }

    static void OnClickLootButton() {
        // Asks for one ticket before anything starts; if it can't be paid, no looting is begun.
        if (Payment::CanPayElseLead({MoneyType::LootingTicket, 1}, false)) run(StartLootingOnTop());
    }

    /// Not beneath a window that the tap before has opened: that of a boss would find the hero busy.
    static Task<> StartLootingOnTop() {
        // Waits until the windows have settled, because only then does the current one tell
        // whether a tap just before has opened something above this window. If so, the loot tap is
        // dropped, not postponed.
        co_await UIManager::Idle();
        const auto top = Get<UIManager>().CurrentModal();
        if (!top || top->path() != ModalIds::LOOTING_GAME) co_return;
        // The message follows the start, because its listener here reads the road's state to
        // redraw the buttons.
        run(Road().StartLooting(true, false));
        WorldMessenger::Publish(LootingScope{}, LootingStartedMessage{});
    }

    // A locked feature and a lack of tickets get different answers, the unlock condition or a
    // toast. Both are checked again here, although the button's state already takes them into
    // account.
    static void OnClickAutoLootButton() {
        if (!IsOpenElseTell(Feature::AutoLoot)) return;
        if (!HasLootingTicket()) return ShowToast(Words("not_enough_resource"));
        OpenModal(ModalIds::LOOTING_AUTO_LOOT_SETTINGS);
    }

    void OnClickStopAutoLootButton() {
        // Cleared before the redraw, which reads it. The stop button then gives way to the
        // auto-loot button at once, even if the road is still busy with the current crate.
        Loot().IsInAutoLootMode = false;
        UpdateUIBasedOnLootingStates();
        WorldMessenger::Publish(LootingScope{}, StopAutoLootingMessage{});
    }

    // Derives all buttons from the road's state and the auto-loot flag. Idle: the fight panel
    // shows and looting can be started. Busy by hand: both loot buttons stay visible but disabled.
    // Busy in auto-loot: the stop button replaces the auto-loot button.
    void UpdateUIBasedOnLootingStates() {
        const bool isIdle = Road().LootingStateType == LootingStateType::None;
        // The flag alone isn't enough: while the road is idle there is nothing to stop, so the
        // stop button stays hidden even if the flag is set.
        const bool isAuto = !isIdle && Loot().IsInAutoLootMode;
        _fightEnemyPanel->setActive(isIdle);
        _lootResourceText->setText(
            toText(Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::LootingTicket)));
        _lootButton->SetInteractable(isIdle);
        _autoLootButton->object().setActive(!isAuto);
        _autoLootButton->SetInteractable(isIdle && IsOpen(Feature::AutoLoot) && HasLootingTicket(), false, isIdle);
        _stopAutoLootButton->object().setActive(isAuto);

        // The speed button and the zombie hunt take turns, so exactly one of them is active. The
        // button needs a running fight and the lesson on equipping; if the feature is still locked
        // it shows as disabled.
        const bool canHurry =
            Road().LootingStateType == LootingStateType::Fight && IsLessonDone(TutorialId::EQUIP_ITEM);
        _speedUpButton->object().setActive(canHurry);
        _zombieHuntGameObject->setActive(!canHurry);
        if (canHurry) _speedUpButton->SetInteractable(IsOpen(Feature::SpeedUp), false, true);
    }

    void UpdateEnemyLevel() {
        // The stored enemy number isn't shown directly but converted to the level that the player
        // sees.
        _fightEnemyLevelText->setText(
            CharacterLootingConstant::GetDisplayedFightEnemyLevel(Loot().LootingEnemyIdNumber()));
    }

    void UpdatePowerValue() {
        // Read from the road, so the message that triggers this needs no value of its own.
        _combatPowerText->setText(CharacterLootingExtensions::ToFormatString(Road().CurrentCombatPower));
    }

    void UpdateSpeedUp() { _speedUpText->setText(formatText("x{0}", int(Road().LootingFightManager().SpeedUp))); }

    void UpdateGear() {
        // Fetched once and passed to every slot and tag, so that all of them mark the same sets.
        const std::vector<WornSkinSet> sets = Loot().GetCurrentSetsSkin();
        for (const auto& slot : _lootingEquippedEquipmentControls) {
            // The slot gets its gear before the marks of the sets are laid over it.
            slot->Initialize(Loot().GetLootingEquipmentData(slot->SlotTypeIndex()), true);
            slot->UpdateVisualSet(sets);
        }
        LootingSkinSetTag::ShowAll(sets, _skinSetTags, *_noSetGameObject, _fullSetGradientFilter);
    }

    void UpdateCollections() {
        const auto& tacticals = *Get<DataConfigManager>().GetData<LootingTacticalEquipmentConfig>();
        uint8_t position = 0;
        for (const Ref<ItemFace>& face : _lootingTacticalEquipmentShowcaseControls) {
            // The position advances for empty places too, so each face keeps its own place: with
            // gear in 0 and 2, face 1 is hidden and face 2 doesn't move up.
            const auto item = Loot().TryGetEquippedLootingTacticalEquipmentData(position++);
            face->object().setActive(bool(item));
            if (item)
                face->Show(UISpriteKeys::GetLootingTacticalEquipmentIcon(item->Id), tacticals.GetData(item->Id).rarity);
        }
        // An empty result means that none is equipped; the face is then hidden and its old picture
        // left untouched.
        const auto pet = Loot().GetEquippedLootingPetData();
        _lootingPetShowcaseControl->object().setActive(bool(pet));
        if (pet)
            _lootingPetShowcaseControl->Show(UISpriteKeys::GetLootingPetIcon(pet->Id), pet->RarityType, pet->Stars);
        const auto flag = Loot().GetEquippedLootingFlagData();
        _lootingFlagShowcaseControl->object().setActive(bool(flag));
        if (flag)
            _lootingFlagShowcaseControl->Show(UISpriteKeys::GetLootingFlagIcon(flag->Id), flag->RarityType(),
                                              flag->Stars());
        // Appears with the first zombie pet, which is why a change in their number also triggers
        // this method.
        _zombieCollectionButton->object().setActive(!Loot().ListLootingZombiePets().empty());
    }

    /// The bar is full when the very next crate holds the skin.
    void UpdateCurrentToNextSkin() {
        // With 10 required, needed is 9: after 4 crates the text is "4/9" and the bar goes to
        // 0.44, and at 9 crates the bar is full and the text gives way to the sign. If 1 is
        // required, needed is 0 and 0 crates already count as full, so the division below never
        // meets a zero.
        const int crates = Loot().LootingCurrentNumberToNextSkin(),
                  needed = Loot().LootingCurrentNumberToNextSkinRequired() - 1;
        const bool isFull = crates >= needed;
        _currentToNextSkinText->setText(isFull ? "" : formatText("{0}/{1}", crates, needed));
        _isFullToGetSkinObject->setActive(isFull);
        // The running tween is ended first, or two of them would pull the same slider to different
        // values. The token binds the new one to the window's life.
        _currentSkinToNextTween.kill();
        _currentSkinToNextTween = engine::tween(_currentToNextSlider, &engine::Slider::value, &engine::Slider::setValue,
                                                isFull ? 1 : float(crates) / float(needed), 0.3f)
                                      .token(Life());
    }

    FIELDS_AND_BASE(LootingGameModal, BaseModal, _playerInfoControl, _combatPowerText, _fightEnemyLevelText,
                    _speedUpText, _openStatsPanelButton, _fightEnemyButton, _zombieCollectionButton, _speedUpButton,
                    _fightEnemyPanel, _zombieHuntGameObject, _adsOfferContainer, _investorContainer,
                    _lootingEquippedEquipmentControls, _skinSetsButtons, _skinSetTags, _skinIncludeGameObjects,
                    _noSetGameObject, _fullSetGradientFilter, _currentToNextSkinText, _currentToNextSlider,
                    _isFullToGetSkinObject, _lootingTacticalEquipmentShowcaseControls, _lootingPetShowcaseControl,
                    _lootingFlagShowcaseControl, _openTacticalButton, _openPetButton, _openFlagButton,
                    _boxLevelUpControl, _lootResourceText, _lootButton, _autoLootButton, _stopAutoLootButton)
};
COMPONENT(LootingGameModal);

}  // namespace
}  // namespace Runtime
