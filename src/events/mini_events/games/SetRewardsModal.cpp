/*
 * Draws the progress of the sets and the rewards for completed ones, and pays a reward when its
 * button is clicked. `Fill` wires each cell to its row, and the click goes through `Claim`, which
 * checks again before it pays. The subclass supplies the rows, the state of the sets, the earn
 * source and the record of the claim. State is asked for afresh through `Sets()` rather than kept,
 * so each redraw shows the current one.
 */
#include "events/mini_events/games/SetRewardsModal.h"

#include "app/ui/Window.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Culture.h"
#include "events/mini_events/games/GameParts.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

/// The pieces of one set.
class SetProgressControl : public engine::Component {
public:
    int32_t _id = 0;
    Ref<Text> _currentText;
    Ref<Image> _icon;
    Ref<SetStars> _stars;
    engine::Colour _normalColor, _disableColor;
    bool _warns = false;  ///< an unfinished count is red

    // A set is full at 3 pieces. With 2 the icon has the disabled colour, two stars are lit and
    // the text reads "2/3".
    void UpdateUI(const MiniEventSets& sets) {
        constexpr int FULL = 3;
        const int pieces = sets.PiecesOf(_id);
        _icon->setColour(pieces < FULL ? _disableColor : _normalColor);
        _stars->Show(pieces);
        _currentText->setText(_warns ? CountToGoal(pieces, FULL) : formatText("{0}/{1}", pieces, FULL));
    }

    FIELDS(SetProgressControl, _id, _currentText, _icon, _stars, _normalColor, _disableColor, _warns)
};
COMPONENT(SetProgressControl);

/// What a number of complete sets pays.
class SetRewardControl : public engine::Component {
public:
    // Place of the reward in `Rows()`, counted from 1.
    int32_t _id = 0;
    Ref<engine::Slider> _progressSlider;
    Ref<AbstractCommonButton> _claimButton;
    Ref<Text> _nameText, _titleText;
    Ref<Object> _claimedGameObject;
    Ref<ResourceItemControl> _rewardItemControl;

    // An unclaimed reward keeps its button visible but disabled until `CanClaim` agrees; a claimed
    // one swaps the button for the mark.
    void UpdateUI(const MiniEventSets& sets, int setRequired) {
        const bool isClaimed = sets.claimed.contains(setRequired);
        _nameText->setText(engine::upper(formatText(Words("number_with_set"), setRequired)));
        _titleText->setText(formatText("{0}/{1}", sets.Complete(), setRequired));
        // The casts keep the fraction: 2 of 5 sets gives 0.4, where whole numbers would give 0. A
        // claimed reward is always drawn full.
        _progressSlider->setValue(isClaimed ? 1 : float(sets.Complete()) / float(setRequired));
        _claimedGameObject->setActive(isClaimed);
        _claimButton->object().setActive(!isClaimed);
        _claimButton->SetInteractable(sets.CanClaim(setRequired));
    }

    FIELDS(SetRewardControl, _id, _progressSlider, _claimButton, _nameText, _titleText, _claimedGameObject,
           _rewardItemControl)
};
COMPONENT(SetRewardControl);

void SetRewardsModal::describe(engine::Fields<SetRewardsModal>& f) {
    f.base<MiniEventSideModal>();
    FIELD_LIST(SetRewardsModal, _setRewardItemControls, _setRewardInfoItemControls);
}

Task<> SetRewardsModal::Fill() {
    for (const Ref<SetProgressControl>& set : _setRewardInfoItemControls) set->UpdateUI(Sets());
    for (const Ref<SetRewardControl>& cell : _setRewardItemControls) {
        // `at` throws if the scene has more cells than the season has rows.
        const Row row = Rows().at(cell->_id - 1);
        cell->UpdateUI(Sets(), row.setRequired);
        // Cell and row are captured by value, because the click comes long after this loop has
        // ended.
        cell->_claimButton->SetClickListener([this, cell, row] {
            const ResourceRows granted = Claim(row);
            cell->UpdateUI(Sets(), row.setRequired);
            if (granted.empty()) return;  // the next season has begun beneath the window
            PlaySfx(SoundIds::REWARD_CLAIM);
            DataUtils::DisplayRewards(granted, cell->_rewardItemControl->object().position());
        });
        // The cell is drawn and its button wired before this wait, so neither depends on how long
        // the reward takes to load.
        co_await MemoryExtensions::InitializeControl(cell->_rewardItemControl,
                                                     make<ResourceItemControl::Data>(row.reward));
    }
}

// Tests the state at the moment of the click, not the one last drawn. Reward and record are both
// made before the single save, so they are stored together.
ResourceRows SetRewardsModal::Claim(const Row& row) {
    if (!Sets().CanClaim(row.setRequired)) return {};
    SaveLoadManager& save = Get<SaveLoadManager>();
    ResourceRows granted =
        save.PlayerResourceOperation->AddResource(row.reward, EarnSource(), std::to_string(row.setRequired));
    RecordClaim(row.setRequired);
    save.Save();
    return granted;
}

}  // namespace Runtime
