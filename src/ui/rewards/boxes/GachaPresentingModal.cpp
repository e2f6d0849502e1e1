/*
 * Draws what a box holds first and then plays it back as a show. The window works on the one box
 * named in its data, or else through the held boxes until it finds no more. PresentSentGachaBox
 * stores the draw in _currentRewards or _currentPetRewardData and DropBox loads the model; from
 * there the holder's callbacks and the player's taps take turns. _revealed is the shared position
 * in the rewards. PrepareUIForPresentGacha has to run before a draw is stored, because it empties
 * those same fields.
 */
#include <ranges>

#include "app/ui/Window.h"
#include "characters/preview/ModelPreview.h"
#include "core/audio/AudioManager.h"
#include "core/ids/AssetKeys.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/characters/BoxRolls.h"
#include "engine/base/Log.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/rewards/boxes/BoxFollowUps.h"
#include "ui/rewards/boxes/GachaBoxHolder.h"
#include "ui/rewards/boxes/GachaItemControl.h"

namespace Runtime {

/// Opens boxes one at a time. All that a box holds is the player's before its lid moves: the rest is show.
struct GachaPresentingModal : BaseModal<GachaPresentingModalData> {
    // Size of the final panel at scale 1; FitFinalGrid enlarges it by as much as it shrinks the
    // scale.
    static constexpr engine::vec2 FINAL_GRID{1000, 880};

    Ref<ModelPreview> _gachaBoxContainer, _petContainer;
    Ref<Button> _openButton, _skipButton, _closeButton;
    Ref<Text> _titleText, _openText, _remainValueText, _rewardNameText, _rewardRarityText;
    Ref<Object> _remainContainer, _bottomContainer, _singlePresentContainer, _finalPresentContainer, _captionContainer;
    Ref<Object> _petAnimationContainer, _petRarityEpicBackground, _petRarityRareBackground, _petRarityCommonBackground;
    std::vector<Ref<Object>> _petStars;
    Ref<Image> _rarityLight;
    Ref<GachaItemControl> _singleGachaItemControl;
    Ref<ControlContainer> _finalPresentControlContainer;

    // Null from each reset until DropBox has loaded the next model.
    Ref<GachaBoxHolder> _boxHolder;
    // The whole draw of the current box, kept until the next reset because the end result lists
    // all of it again.
    ResourceRows _currentRewards;
    size_t _revealed = 0;                 ///< how many of them
    BoxRolls::Pet _currentPetRewardData;  ///< a pet box holds this and nothing else
    // True when the window's data named a box: after that one the window closes instead of looking
    // for another.
    bool _isOpenOnce = false;

    Task<> BaseInitialize(Ref<GachaPresentingModalData> data) override {
        co_await BoxRolls::LoadTables();
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // Closing uses the same reset as a new box, so the holder is silenced and the models are
        // cleared.
        WhenClosed([this] { PrepareUIForPresentGacha(); });
        WhenClosed(FollowUpOf(*data));
        PrepareUIForPresentGacha();
        // The reset above hid this panel. It is shown again for the case that no box gets opened
        // below; a box that does open hides it once more.
        _bottomContainer->setActive(true);
        _isOpenOnce = data->boxResourceType != ResourceType::None;
        if (_isOpenOnce)
            PresentSentGachaBox({data->boxResourceType, uint16_t(data->boxResourceId)}, true);
        else
            CheckRemainBox(true);
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, InitializedGachaModalMessage{});
    }

    // ---- The next box

    bool CheckRemainBox(bool fromInit) {
        using enum ResourceType;
        // The kinds are tried in this order, and within a kind the last listed box comes first.
        // The search starts over for each box, so one gained in the meantime is found too.
        for (const ResourceType kind : {GachaBox, StageChest, CharacterGachaBox, PetGachaBox}) {
            const std::vector<ResourceId> boxes = BoxRolls::Boxes({kind});
            for (const ResourceId box : boxes | std::views::reverse)
                if (BoxRolls::Owned(box) > 0) {
                    PresentSentGachaBox(box, fromInit);
                    return true;
                }
        }
        // Nothing is held. OnCheckCanGachaOrNot closes the window on this answer.
        return false;
    }

    void PresentSentGachaBox(ResourceId box, bool fromInit) {
        // Checked before the reset, so that a box without a model or one that isn't held leaves
        // the screen as it was.
        if (GachaBoxHolder::AddressOf(box).empty() || BoxRolls::Owned(box) < 1) return;
        PrepareUIForPresentGacha();
        try {
            // Only one of the two fields is filled, and the rest of the window tells a pet box by
            // _currentPetRewardData not being null. An empty list makes at(0) throw, which ends in
            // the handler below like any other failed opening.
            if (box.ResourceType() == ResourceType::PetGachaBox)
                _currentPetRewardData = BoxRolls::OpenPetBoxes(box.Id(), 1).at(0);
            else
                _currentRewards = BoxRolls::OpenOne(box);
        } catch (const std::exception&) {
            // The reset has already hidden everything, so the bottom panel must come back along
            // with the message.
            engine::log::exception("opening a box");
            ShowToast(Words("box_cannot_be_opened"));
            _bottomContainer->setActive(true);
            return;
        }
        _titleText->setText(ResourceInfo::Name(box));
        // Started only now that the draw is stored, since DropBox and the callbacks it sets read
        // it.
        run(DropBox(box, fromInit));
    }

    // Brings the window back to the state before a box: no holder, no draw, no visible reward. It
    // runs before each opening and on closing.
    void PrepareUIForPresentGacha() {
        // The holder's callbacks point into this window and read the draw, so it is silenced
        // before the draw is emptied below.
        if (_boxHolder) _boxHolder->Silence();
        _boxHolder = nullptr;
        _currentPetRewardData = nullptr;
        _currentRewards.clear();
        _revealed = 0;
        HideButtons();
        HideReward();
        for (const auto& panel : {_bottomContainer, _remainContainer, _finalPresentContainer, _petAnimationContainer})
            panel->setActive(false);
        _titleText->setText("");
        _gachaBoxContainer->Clear();
        _petContainer->Clear();
        run(_finalPresentControlContainer->cleanup());
    }

    // Loads the model and hands over to its holder. The draw has been made by now, so a failure
    // here may only cost the animation, not the view of the rewards.
    Task<> DropBox(ResourceId box, bool fromInit) {
        co_await StopOnClose();
        if (fromInit) co_await engine::delay(0.1f, Life());
        try {
            const Ref<Object> model = co_await _gachaBoxContainer->Show(GachaBoxHolder::AddressOf(box), Life());
            _boxHolder = model->get<GachaBoxHolder>();
        } catch (...) {
            // Without a model no callback would ever offer a button, so the result is shown
            // directly. The error is still passed on afterwards.
            if (IsAlive())
                run(_currentPetRewardData ? PresentSinglePetResult() : PresentEndResult());  // it is paid for
            throw;
        }
        // The holder reports three moments: the box stands there, its lid has revealed something,
        // and the player may go on. Each one leads to the method that shows the next panel or
        // button.
        _boxHolder->Initialize({.appeared = [this] { OnFinishAppear(); },
                                .revealed = [this] { OnFinishPresentOpen(); },
                                .mayGoOn = [this] { OnEnableCanNext(); }});
    }

    // ---- One reward after the other

    void OnFinishAppear() {
        // A pet box holds a single pet, so there is nothing to count down.
        _remainContainer->setActive(!_currentPetRewardData);
        ShowRemaining();
        OfferToOpen();
    }

    // One tap, one reward. With three rewards the first three taps reveal indexes 0, 1 and 2 and
    // leave _revealed at 1, 2 and 3; the fourth tap finds nothing left and shows the end result.
    void OnOpenGacha() {
        HideButtons();
        HideReward();
        if (_currentPetRewardData)
            _boxHolder->PresentOpen(_currentPetRewardData->RarityType, false);
        else if (_revealed < _currentRewards.size())
            _boxHolder->PresentOpen(RarityOfSparks(_currentRewards[_revealed++]), false);
        else
            run(PresentEndResult());
    }

    /// A survivor's card keeps its secret until it is seen.
    static RarityType RarityOfSparks(const ResourceData& reward) {
        return reward.resourceType == ResourceType::Skin ? RarityType::None : ResourceInfo::Rarity(reward.ResourceId());
    }

    // _revealed was raised when the lid was asked to open, so the reward on show is the one before
    // it: index 0 while _revealed is 1.
    void OnFinishPresentOpen() {
        run(_currentPetRewardData ? PresentSinglePetResult() : PresentSingleResult(_currentRewards[_revealed - 1]));
    }

    // For a pet, PresentSinglePetResult has its own offer to go on; offering to open here would
    // replace that action.
    void OnEnableCanNext() {
        if (!_currentPetRewardData) OfferToOpen();
    }

    // Takes the reward by value, because _currentRewards may be cleared while this task waits.
    Task<> PresentSingleResult(ResourceData reward) {
        co_await StopOnClose();
        ShowRemaining();
        co_await MemoryExtensions::InitializeControl(_singleGachaItemControl, make<GachaItemControlData>(-1, reward));
        const RarityType rarity = ResourceInfo::Rarity(reward.ResourceId());
        _rarityLight->setColour(RarityTypeExtensions::GetRarityLightColor(rarity));
        _rarityLight->object().setActive(true);
        _singlePresentContainer->setActive(true);
        // Money keeps the light of its rarity, but its caption names none.
        const bool isGraded = reward.resourceType != ResourceType::Money && rarity != RarityType::None;
        ShowCaption(ResourceInfo::Name(reward.ResourceId()), isGraded ? rarity : RarityType::None);
    }

    Task<> PresentSinglePetResult() {
        const PlayerLootingPetData& pet = *_currentPetRewardData;
        const bool isEpic = pet.RarityType == RarityType::Epic, isRare = pet.RarityType == RarityType::Rare;
        _petRarityEpicBackground->setActive(isEpic);
        _petRarityRareBackground->setActive(isRare);
        // Every rarity other than epic and rare gets the common background, so one of the three is
        // always visible.
        _petRarityCommonBackground->setActive(!isEpic && !isRare);
        // A pet with 3 stars lights the objects 0 to 2 and hides the rest. The index is cast so
        // that the comparison stays signed.
        for (size_t i = 0; i < _petStars.size(); ++i) _petStars[i]->setActive(int(i) < pet.Stars);
        _petAnimationContainer->setActive(true);
        ShowCaption(ResourceInfo::Name({ResourceType::LootingPet, uint16_t(pet.Id)}), pet.RarityType);
        // Offered before the model is loaded, so a slow or failed load doesn't hold the player
        // here.
        OfferToGoOn();
        co_await _petContainer->Show(PrefabKeys::GetBattlePetVisual(pet.Id), Life());
    }

    // ---- All at once

    void OnSkip() {
        // A pet box has one thing to reveal, so skipping it is the same as opening it.
        if (_currentPetRewardData) return OnOpenGacha();
        HideButtons();
        _boxHolder->PresentOpen(RarityType::Common, true);
        // Doesn't wait for the lid: the list of all rewards starts at once, including those
        // already seen one by one.
        run(PresentEndResult());
    }

    // Builds every cell first and only then lets them appear 0.15 seconds apart, so the loading of
    // a cell can't break the rhythm. Ten rewards take about 1.5 seconds, and the button to go on
    // comes after the last.
    Task<> PresentEndResult() {
        co_await StopOnClose();
        HideReward();
        _remainContainer->setActive(false);
        _finalPresentContainer->setActive(true);
        FitFinalGrid();
        std::vector<Ref<GachaItemControl>> cells;
        for (size_t i = 0; i < _currentRewards.size(); ++i) {
            const Args args{make<GachaItemControlData>(int(i), _currentRewards[i])};
            const int id = co_await _finalPresentControlContainer->show({ControlIds::GACHA_ITEM}, args);
            cells.push_back(_finalPresentControlContainer->control(id).as<GachaItemControl>());
        }
        for (const Ref<GachaItemControl>& cell : cells) {
            run(Get<AudioManager>().PlaySfx(SoundIds::UNBOX_FAST, AudioEnvironmentType::None, 0.75f));
            cell->PresentAppear();
            co_await engine::delay(0.15f, Life());
        }
        OfferToGoOn();
    }

    /// Many rewards stand closer and smaller, so that the title and the box stay free.
    void FitFinalGrid() const {
        // Up to 12 rewards fit at full size. The row count grows with the columns, rounded down: 5
        // columns give 3 rows and hold 15, 6 give 4 and hold 24. For 20 rewards the loop stops at
        // 6, so the scale is 4/6.
        constexpr size_t COLUMNS = 4, ROWS = 3;
        size_t columns = COLUMNS;
        while (_currentRewards.size() > columns * (columns * ROWS / COLUMNS)) ++columns;
        const float scale = float(COLUMNS) / float(columns);
        _finalPresentContainer->setLocalScale(scale);
        // Dividing by the scale cancels the shrinking: at 4/6 the panel measures 1500 by 1320
        // inside and still covers 1000 by 880.
        _finalPresentContainer->get<engine::Rect>()->setSize(FINAL_GRID / scale);
    }

    void OnCheckCanGachaOrNot() {
        // The order matters: CheckRemainBox opens the next box as it looks, so it must not be
        // asked when only one was wanted.
        if (_isOpenOnce || !CheckRemainBox(false)) CloseOnceOpen();
    }

    // ---- Panels and buttons

    void OfferToOpen() {
        // After the last reward the button still calls OnOpenGacha, which then moves on to the end
        // result; only the words change.
        const bool holdsMore = _currentPetRewardData || _revealed < _currentRewards.size();
        _openText->setText(Words(holdsMore ? "tap_to_open" : "tap_to_continue"));
        UIExtensions::SetClickListener(_openButton, [this] { OnOpenGacha(); });
        UIExtensions::SetClickListener(_skipButton, [this] { OnSkip(); });
        _openButton->object().setActive(true);
        _skipButton->object().setActive(true);
    }

    void OfferToGoOn() {
        _openText->setText(Words("tap_to_continue"));
        // The same button as in OfferToOpen gets another action here, so whichever offer came last
        // decides what a tap does.
        UIExtensions::SetClickListener(_openButton, [this] { OnCheckCanGachaOrNot(); });
        _openButton->object().setActive(true);
        _bottomContainer->setActive(true);
    }

    void HideButtons() {
        _openButton->object().setActive(false);
        _skipButton->object().setActive(false);
    }

    void HideReward() {
        _rarityLight->object().setActive(false);
        _singlePresentContainer->setActive(false);
        _captionContainer->setActive(false);
    }

    // Both numbers are unsigned; the difference can't wrap because OnOpenGacha raises _revealed
    // only while it is below the size.
    void ShowRemaining() { _remainValueText->setText(std::to_string(_currentRewards.size() - _revealed)); }

    void ShowCaption(const std::string& name, RarityType rarity) {
        _rewardNameText->setText(name);
        _rewardRarityText->setText(rarity == RarityType::None ? "" : Words(LocalizeKeys::GetRarity(rarity)));
        _rewardRarityText->setColour(RarityTypeExtensions::GetSuperLightColor(rarity));
        _captionContainer->setActive(true);
    }

    FIELDS_AND_BASE(GachaPresentingModal, BaseModal, _gachaBoxContainer, _petContainer, _openButton, _skipButton,
                    _closeButton, _titleText, _openText, _remainValueText, _rewardNameText, _rewardRarityText,
                    _remainContainer, _bottomContainer, _singlePresentContainer, _finalPresentContainer,
                    _captionContainer, _petAnimationContainer, _petRarityEpicBackground, _petRarityRareBackground,
                    _petRarityCommonBackground, _petStars, _rarityLight, _singleGachaItemControl,
                    _finalPresentControlContainer)
};
COMPONENT(GachaPresentingModal);

}  // namespace Runtime
