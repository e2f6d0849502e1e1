/*
 * Shows a single pet or egg and carries out what the player does with it. If the player owns it,
 * the window works on the shared player data, listens for changes to that pet and to the food, and
 * offers buttons for feeding, raising, hatching and equipping. Otherwise it fills a temporary
 * record from the request and shows it without those buttons. The tables must be loaded before
 * anything is drawn, because the drawing code reads them without waiting. Actions change the data,
 * save it, and then redraw directly, through the listeners or not at all if the window closes.
 */
#include "characters/ui/pets/PetInfoModalData.h"
#include "core/types/StatExtensions.h"
#include "engine/controls/Slider.h"
#include "engine/number/Round.h"
#include "features/pets/PetWindow.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/PressedButton.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

std::string GetStatBuffDescription(Gameplay::StatType stat, float value, StatModifyType kind) {
    return formatText("{0} {1}", Words(LocalizeKeys::GetStatDescription(stat)),
                      StatTypeExtensions::GetStatValueText(stat, kind, value));
}

// Turns a fraction into a percentage with at most two decimals: 0.125 is shown as 12.5%.
std::string PetPercent(float fraction) { return formatText("{0}%", engine::roundEven(double(fraction) * 100, 2)); }

/// What a kind of pet does beside raising the profit, a line for each.
std::vector<std::string> AbilitiesOf(const PetConfigItem& pet) {
    std::vector<std::string> lines;
    // A cooldown of 0 means that the pet collects no tips, so it gets no line.
    if (pet.collectTipCooldown > 0) lines.push_back(formatText(Words("stat_des_collect_tips"), pet.collectTipCooldown));
    if (pet.canDeliverFood)
        lines.push_back(formatText(Words("stat_des_deliver_food"), PetPercent(pet.deliverFoodBonusProfit)));
    if (pet.guestOrderInstant) lines.push_back(Words("stat_des_guest_order_instantly"));
    // Shows the bonus per worker and what it comes to now: at 0.02 with three staff the line reads
    // 2% and 6%. The staff are counted when the text is built, so a later hire shows only after
    // the next UpdateUI.
    if (const float each = pet.bonusProfitEachHiredWorker; each > 0) {
        const auto staff = std::ranges::count_if(Get<GameplayManager>().CurrentCharacters(),
                                                 [](const Ref<Character>& who) { return bool(who.as<Staff>()); });
        lines.push_back(formatText(
            "{0} ({1})", formatText(Words("stat_des_multiplier_profit_on_each_worker_hired"), PetPercent(each)),
            formatText(Words("stat_des_current_buff"), PetPercent(each * float(staff)))));
    }
    for (const StatBuffItem& buff : pet.buffs)
        lines.push_back(GetStatBuffDescription(buff.statType, buff.statBuffValue, buff.statModifyType));
    return lines;
}

/// One pet or egg: here it is fed, raised, hatched and taken along.
struct PetInfoModal : BaseModal<PetInfoModalData> {
    Ref<Text> _petNameText, _petRarityText, _levelText, _mainStatText, _eggDescriptionText;
    Ref<Image> _iconImage, _rarityImage;
    std::vector<Ref<Text>> _abilityTexts;
    Ref<Object> _mainStatContainer, _tagLevelContainer, _buttonContainer, _sliderContainer;
    Ref<engine::Slider> _upgradeSlider;
    Ref<Object> _fedEffect;
    Ref<Text> _sliderTitleText, _currentExpText, _currentPetBoneText;
    Ref<AbstractCommonButton> _feedButton, _maxFeedButton;
    Ref<Button> _closeButton, _hatchButton, _upgradeButton, _equipButton, _unequipButton, _eggInfoButton;

    Ref<PlayerPetData> _playerData;  ///< in a preview one that belongs to nobody
    bool _isPreview = false;
    LoadedIcon _icon;

    Task<> BaseInitialize(Ref<PetInfoModalData> data) override {
        co_await Get<DataConfigManager>().Load<PetRarityConfig>();
        co_await Get<DataConfigManager>().Load<PetConfig>();
        // There are two ways into a preview: the opener asks for one, or the pet's uid is no
        // longer found among the owned ones.
        _playerData = data->noplayerData ? nullptr : OwnedPets().TryGetData(data->petUid);
        _isPreview = !_playerData;
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // _playerData is read at the click and not here, where a preview has not yet filled it in.
        UIExtensions::SetClickListener(_eggInfoButton, [this] {
            OpenModal(ModalIds::PET_EGG_SHOWCASE, make<PetEggShowCaseModalData>(_playerData->PetRarity));
        });
        if (_isPreview) {
            // Filled in even if the window is about to close, since UpdateUI below still draws
            // from it. Owned pets alone get the action listeners.
            _playerData = make<PlayerPetData>();
            _playerData->PetId = data->petId;
            _playerData->PetRarity = data->rarityType;
            _playerData->Level = data->level;
            if (!data->noplayerData) CloseOnceOpen();  // it has been merged away
        } else {
            SetUpOwnedPet();
        }
        UpdateUI();
    }

    void SetUpOwnedPet() {
        // Saves only if the mark was really set, so opening a pet seen before writes nothing.
        if (_playerData->IsNew) {
            OwnedPets().TurnOffNewPet(_playerData);
            Get<SaveLoadManager>().Save();
        }
        Listen<UpdatedPetMessage>(PetScope{}, [this](const UpdatedPetMessage& message) {
            // The message can concern another pet, so the uid is compared before redrawing.
            if (message.Uid == _playerData->PetUid) UpdateUI();
        });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // Feed does not refresh the amount of food itself; that is left to this listener.
            if (message.ResourceId == MoneyType::PetFood) UpdateCurrentPetBone();
        });
        // True only if a point was fed and more are missing. It turns false with the very point
        // that fills the bar, as well as when there is no food.
        const auto feedOne = [this] { return Feed(1) && MissingExp() > 0; };
        _feedButton->get<PressedButton>()->Initialize(feedOne, feedOne);
        // Asks for the whole gap; Feed cuts that down to the food at hand.
        _maxFeedButton->SetClickListener([this] { Feed(MissingExp()); });
        UIExtensions::SetClickListener(_upgradeButton, [this] { OnUpgrade(); });
        UIExtensions::SetClickListener(_hatchButton, [this] {
            // Hands over the shared record, so the hatching changes the pet that this window
            // shows.
            OpenModal(ModalIds::PET_HATCH_PRESENTING, make<PetHatchPresentingModalData>(_playerData));
        });
        UIExtensions::SetClickListener(_equipButton, [this] { SetEquipped(true); });
        UIExtensions::SetClickListener(_unequipButton, [this] { SetEquipped(false); });
        UpdateCurrentPetBone();
    }

    // This and the helpers below work from _playerData at each call, so no stored result has to be
    // renewed when experience, level or rarity change.
    const PetRarityConfigItem& Row() const { return PetRarityRow(_playerData->PetRarity); }
    bool IsEgg() const { return _playerData->PetId == 0; }
    bool IsAtMaxLevel() const { return _playerData->Level >= Row().maxLevel; }
    int RequiredExp() const { return Row().GetRequiredExpUpgradeToNext(_playerData->Level); }
    // CurrentExp runs on across levels, so the goal is the sum up to this level plus what the
    // level itself needs. With 100 before and 50 now it is 150, and a pet at 120 lacks 30.
    int Threshold() const { return Row().GetPreviousMileStoneUpgrade(_playerData->Level) + RequiredExp(); }
    // Experience beyond the threshold counts as nothing missing, not as a negative amount.
    int MissingExp() const { return std::max(0, Threshold() - _playerData->CurrentExp); }
    static BigInt Food() { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::PetFood); }

    // ---- What is done

    /// Never more than there is, nor than the bar takes. False when that is nothing.
    bool Feed(int wanted) {
        // The smallest of three limits: 100 wanted, 30 missing and 12 food give 12. The minimum is
        // taken as BigInt before converting, so a huge stock of food cannot overflow the int.
        const int amount = int(std::min(BigInt(std::min(wanted, MissingExp())), Food()).toInt64());
        // An amount below 1 covers an empty stock, a full bar and a request for nothing.
        if (amount < 1 || IsAtMaxLevel()) return false;
        SaveLoadManager& save = Get<SaveLoadManager>();
        // Food and experience change before the single save, so it holds both sides of the
        // exchange.
        save.PlayerResourceOperation->RemoveResource(MoneyType::PetFood, amount, ResourceSpendSourceType::AddExpToPet);
        OwnedPets().AddExp(_playerData, Threshold(), amount);
        save.Save();
        UpdateButtonAndSlider();
        Cheer(SoundIds::UNBOX_FAST);
        return true;
    }

    void OnUpgrade() {
        if (IsEgg() || IsAtMaxLevel()) return;
        // A refused upgrade leaves without saving or cheering. After a successful one nothing is
        // redrawn here; UpdateUI runs from the UpdatedPetMessage listener.
        if (OwnedPets().Upgrade(_playerData, Threshold()) != Refusal::None) return;
        Get<SaveLoadManager>().Save();
        Cheer(SoundIds::LEVEL_UP_BIG);
    }

    void SetEquipped(bool isEquipped) {
        SaveLoadManager& save = Get<SaveLoadManager>();
        if (isEquipped) {
            // Marked before the common save below, which therefore records it together with the
            // equipped pet.
            save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_EQUIP_PET);
            OwnedPets().Equip(_playerData->PetUid);
        } else {
            OwnedPets().Unequip(_playerData->PetUid);
        }
        save.Save();
        CloseOnceOpen();
    }

    // ---- What is seen

    void Cheer(const char* sound) {
        ShowAgain(*_fedEffect);
        PlaySfx(sound);
    }

    void UpdateUI() {
        const PlayerPetData& pet = *_playerData;
        _petNameText->setText(Words(LocalizeKeys::GetPetName(pet.PetId)));
        _petRarityText->setText(PetRarityName(pet.PetRarity));
        _rarityImage->setColour(RarityTypeExtensions::GetRarityLightColor(pet.PetRarity));
        _icon.Replace({_iconImage}, UISpriteKeys::GetPetIcon(pet.PetId, pet.PetRarity), Life());
        // A preview shows the number even at the highest level; an owned pet shows the word for
        // the maximum.
        _levelText->setText(IsAtMaxLevel() && !_isPreview ? Words("max") : std::to_string(pet.Level));
        _tagLevelContainer->setActive(!IsEgg());
        _mainStatContainer->setActive(!IsEgg());
        _mainStatText->setText(GetStatBuffDescription(Gameplay::StatType::AllProfitMultiplier,
                                                      Row().GetBuffProfit(pet.Level), StatModifyType::BaseBonus));
        _eggInfoButton->object().setActive(IsEgg());
        _eggDescriptionText->object().setActive(IsEgg());
        _eggDescriptionText->setText(
            formatText(Words(LocalizeKeys::KEY_CONTAINS_PET_WHEN_HATCHED), PetRarityName(pet.PetRarity)));

        const auto abilities = AbilitiesOf(Get<DataConfigManager>().GetData<PetConfig>()->GetData(pet.PetId));
        // The number of text fields is fixed by the layout. With three fields and two abilities
        // the third is hidden; with five abilities the last two are not shown.
        for (size_t i = 0; i < _abilityTexts.size(); ++i) {
            _abilityTexts[i]->object().setActive(i < abilities.size());
            if (i < abilities.size()) _abilityTexts[i]->setText(abilities[i]);
        }
        _buttonContainer->setActive(!_isPreview);
        // At the highest level there is nothing left to feed for, so the bar goes while the other
        // buttons stay.
        _sliderContainer->setActive(!_isPreview && !IsAtMaxLevel());
        UpdateButtonAndSlider();
    }

    void UpdateButtonAndSlider() {
        // Counts within the current level and not in total: if 50 are required and 30 missing, it
        // shows 20/50 and fills the bar to 0.4. As the missing part stops at 0, surplus experience
        // shows as a full bar.
        const int required = RequiredExp(), fed = required - MissingExp();
        _sliderTitleText->setText(Words(IsEgg() ? "feed_to_hatch" : "feed_to_level_up"));
        _currentExpText->setText(formatText("{0}/{1}", fed, required));
        _upgradeSlider->setValue(float(fed) / float(required));

        // At most one of the two is true, and at the highest level neither is. At 20/50 the pet is
        // hungry and can be fed; at 50/50 it is ready, so feeding gives way to hatching or
        // upgrading.
        const bool isHungry = !IsAtMaxLevel() && fed < required, isReady = !IsAtMaxLevel() && !isHungry;
        _feedButton->object().setActive(isHungry);
        _maxFeedButton->object().setActive(isHungry);
        _hatchButton->object().setActive(isReady && IsEgg());
        _upgradeButton->object().setActive(isReady && !IsEgg());
        // Equipping is offered while hungry and at the highest level, but makes room when a hatch
        // or upgrade is due.
        _equipButton->object().setActive(!isReady && !_playerData->IsEquipped);
        _unequipButton->object().setActive(!isReady && _playerData->IsEquipped);
    }

    void UpdateCurrentPetBone() {
        _currentPetBoneText->setText(NumberExtensions::GetFormatNumber(Food()));
        // Without food the buttons stay visible but cannot be pressed.
        for (const auto& button : {_feedButton, _maxFeedButton}) button->SetInteractable(Food() > 0);
    }

    FIELDS_AND_BASE(PetInfoModal, BaseModal, _petNameText, _petRarityText, _levelText, _mainStatText,
                    _eggDescriptionText, _iconImage, _rarityImage, _abilityTexts, _mainStatContainer,
                    _tagLevelContainer, _buttonContainer, _sliderContainer, _upgradeSlider, _fedEffect,
                    _sliderTitleText, _currentExpText, _currentPetBoneText, _feedButton, _maxFeedButton, _closeButton,
                    _hatchButton, _upgradeButton, _equipButton, _unequipButton, _eggInfoButton)
};
COMPONENT(PetInfoModal);

}  // namespace
}  // namespace Runtime
