/*
 * Shows one survivor and lets the player raise their level or wear them. What depends on ownership
 * is set in one place, UpdateUI, which runs on opening and again whenever a message tells of a
 * change to this survivor. Buying a level doesn't touch the controls directly: the purchase goes
 * to the player's data, and the message that comes back refreshes texts, buffs and rewards. The
 * reward list relies on UpdateUI having run first, since it looks at whether the level-up group is
 * active.
 */
#include "characters/preview/FigurePreviews.h"
#include "characters/survivors/SurvivalFamilyStatItemControl.h"
#include "characters/survivors/SurvivorWindow.h"
#include "engine/controls/Slider.h"
#include "engine/ui/Rect.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

/// One survivor: to be levelled up and worn, or with a hint at where they are found.
struct SurvivalCharacterDetailModal : BaseModal<SurvivalCharacterDetailModalData> {
    static constexpr int YEARLY_EVENT_ID = 1000;

    Ref<Button> _closeButton, _levelUpButton;
    Ref<CommonButton> _equipButton;
    Ref<SwitchToggle> _switchSkinToggle;
    Ref<HeroPreview> _preview;
    Ref<Text> _nameText, _descriptionText, _rarityText, _levelText, _cardRequiredText, _stageUnlockText;
    Ref<engine::Slider> _cardBar;
    Ref<engine::GradientEffect> _rarityGradientEffect;
    Ref<engine::DropShadow> _rarityDropShadowFilter;
    Ref<Object> _levelUpEffect, _levelUpGroup, _canLevelUpMark, _unlockHint, _buffGroup;
    Ref<ControlContainer> _rewardContainer, _buffContainer;

    int _id = 0;
    // Set by whoever opens the window; it hides the level-up controls even for a survivor that is
    // owned.
    bool _canNotUpgrade = false;

    const CharacterLevelUpConfigItem& LevelUpRow() const { return LevelUpRowOf(SurvivorRow(_id)); }

    Task<> BaseInitialize(Ref<SurvivalCharacterDetailModalData> data) override {
        _id = data->characterId;
        _canNotUpgrade = data->canNotUpgrade;
        Get<TutorialManager>().DefineButton(TutorialKey::CHARACTER_UPGRADE_BUTTON, _levelUpButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_levelUpButton, [this] { OnLevelUp(); });
        _equipButton->SetClickListener([this] { OnEquip(); });
        // Changes to any survivor arrive here, so those of others are dropped by id. The message
        // also tells whether a level was gained, which decides between a quiet refresh and a
        // celebration.
        Listen<UpdatedCharacterMessage>(CharacterScope{}, [this](const UpdatedCharacterMessage& message) {
            if (message.Id == _id) OnChanged(message.LevelUp);
        });
        // Off at the start, so that the effect is first seen when a level is gained.
        _levelUpEffect->setActive(false);
        ShowWho();
        UpdateUI();
        _buffGroup->setActive(!LevelUpRow().battleBuffs.empty());
        for (const BuffBattleStatByStepConfigItem& buff : LevelUpRow().battleBuffs)
            co_await SurvivalFamilyStatItemControl::Show(*_buffContainer, SurvivorLevel(_id), buff, false);
        // Has to follow UpdateUI, which switches the level-up group on or off; LoadRewards leaves
        // at once when it is off.
        co_await LoadRewards();
    }

    void ShowWho() {
        const RarityType rarity = SurvivorRow(_id).rarityType;
        ShowSurvivorWords(*_nameText, *_descriptionText, _id);
        _rarityText->setText(Words(LocalizeKeys::GetRarity(rarity)));
        RarityTypeExtensions::SetUpRarityFrames({_rarityGradientEffect}, {_rarityDropShadowFilter}, rarity);

        // Starts from the player's present look and replaces just the character, so the rest of
        // the look is previewed on this survivor.
        HeroLook look = HeroLook::OfPlayer();
        look.characterId = _id;
        // Not awaited: the texts, buffs and rewards needn't wait for the figure to load.
        run(_preview->ShowHero(look, Life()));
        OfferHatSwitch(*_switchSkinToggle, [this](bool isOn) { _preview->ShowHat(isOn); });
    }

    /// Empty when any box may hold them by now.
    static std::string UnlockHint(const CharacterConfigItem& survivor) {
        // The order of the checks matters. A stage still ahead wins over an event. With world 2 no
        // longer ahead and event 7 the answer is empty, because a survivor tied to a world gets no
        // event hint; with world 0 and event 7 it is the event's name; with neither it is empty
        // again.
        if (IsUnlockStageAhead(survivor))
            return formatText(Words(LocalizeKeys::KEY_SURVIVOR_UNLOCK_AT_STAGE),
                              StageHint(survivor.unlockWorldId, survivor.unlockStageId));
        if (survivor.unlockWorldId >= 1 || survivor.eventId < 1) return {};
        if (survivor.eventId == YEARLY_EVENT_ID) return Words(LocalizeKeys::KEY_SURVIVOR_UNLOCK_AT_YEARLY_EVENT);
        return formatText(Words(LocalizeKeys::KEY_SURVIVOR_UNLOCK_AT_EVENT),
                          InHintColor(Words(LocalizeKeys::GetEventOfferName(survivor.eventId))));
    }

    void UpdateUI() {
        const Ref<PlayerCharacterData> owned = Survivors().TryGetPlayerCharacterData(_id);
        const std::string hint = owned ? "" : UnlockHint(SurvivorRow(_id));
        _stageUnlockText->setText(hint);
        _unlockHint->setActive(!hint.empty());
        _levelText->object().setActive(bool(owned));
        _equipButton->object().setActive(bool(owned));
        // The button of a survivor who is already worn stays visible but can't be pressed.
        _equipButton->SetInteractable(!IsSkinInUse(_id));
        _levelUpGroup->setActive(owned && !_canNotUpgrade);
        _levelUpButton->object().setActive(owned && !_canNotUpgrade);
        // Everything below reads the owned record, which is null for a survivor not yet found. The
        // controls that it fills were hidden above.
        if (!owned) return;

        const int required = LevelUpRow().GetCardRequired(owned->Level);
        const bool hasCards = Survivors().CanLevelUpCharacter(_id);
        const std::string cards = std::to_string(owned->CurrentCard);
        _levelText->setText(LevelText(owned->Level));
        // Just the number of cards held is coloured when it falls short, not the number required.
        _cardRequiredText->setText(formatText("{0}/{1}", hasCards ? cards : InColor("lacking-light", cards), required));
        // A full bar is set outright, so cards beyond the requirement don't push it past 1: 3 of
        // 10 gives 0.3, while 12 of 10 gives 1.
        _cardBar->setValue(hasCards ? 1 : float(owned->CurrentCard) / float(required));
        _canLevelUpMark->setActive(hasCards);
        _levelUpButton->get<CommonButton>()->SetInteractable(hasCards);
    }

    // Refreshes for every change, such as cards gained, but plays the sound and effect and reloads
    // the rewards just for a new level, as the rewards depend on nothing else that changes here.
    void OnChanged(bool hasLevelledUp) {
        UpdateUI();
        SurvivalFamilyStatItemControl::UpdateAll(*_buffContainer, SurvivorLevel(_id));
        if (!hasLevelledUp) return;
        PlaySfx(SoundIds::LEVEL_UP_BIG);
        ShowAgain(*_levelUpEffect);
        run(LoadRewards());
    }

    // The rewards for leaving the current level, looked up by that level and not by the one to be
    // reached. The list on display and the grant in OnLevelUp both come from here, so they agree.
    ResourceRows NextRewards() const {
        return WithTournamentCoin(LevelUpRow().GetLevelReward(SurvivorLevel(_id)),
                                  IntervalTournamentActivityType::UpgradeCharacter);
    }

    Task<> LoadRewards() {
        co_await Newest();
        // Off for a survivor who isn't owned or can't be upgraded from here. The rewards are
        // worked out after the wait, so they follow the level as it is by then.
        if (!_levelUpGroup->active()) co_return;
        co_await ResourceItemControl::ShowAll(_rewardContainer, NextRewards(), ControlIds::RESOURCE_ITEM_SIMPLE);
    }

    void OnLevelUp() {
        SaveLoadManager& player = Get<SaveLoadManager>();
        // Taken before the purchase, because NextRewards reads the current level. Going from 3 to
        // 4 grants the row of level 3; asked afterwards it would answer with the row of level 4.
        const ResourceRows rewards = NextRewards();
        // A refused purchase ends here, with nothing granted and nothing saved.
        if (Survivors().BuyLevel(_id) != Refusal::None) return;
        // The popup shows what AddResources returns rather than what was asked for. The save comes
        // after both the purchase and the grant, so it holds the two together.
        const ResourceRows granted = player.PlayerResourceOperation->AddResources(
            rewards, ResourceEarnSourceType::LevelUpCharacter, std::to_string(_id));
        player.Save(false, false);
        DataUtils::DisplayRewards(granted, _levelUpButton->object().position(), {.shouldOpenPopup = true});
    }

    void OnEquip() {
        WearSkin(_id);
        PlaySfx(SoundIds::WEAPON_EQUIP);
        CloseOnceOpen();
    }

    FIELDS_AND_BASE(SurvivalCharacterDetailModal, BaseModal, _closeButton, _levelUpButton, _equipButton,
                    _switchSkinToggle, _preview, _nameText, _descriptionText, _rarityText, _levelText,
                    _cardRequiredText, _stageUnlockText, _cardBar, _rarityGradientEffect, _rarityDropShadowFilter,
                    _levelUpEffect, _levelUpGroup, _canLevelUpMark, _unlockHint, _buffGroup, _rewardContainer,
                    _buffContainer)
};
COMPONENT(SurvivalCharacterDetailModal);

}  // namespace
}  // namespace Runtime
