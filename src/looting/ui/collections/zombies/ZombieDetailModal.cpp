/*
 * Shows one zombie, either for information or as the player's own to be fed, put into a slot or
 * sold. The data given at opening decides: with seeInfoOnly the level comes from it, otherwise
 * UpdateUI draws the player's stack. That stack is looked up by uid whenever it is needed and not
 * kept, so a redraw or a feeding works on its present state. If no slot is free, the window closes
 * and sends the uid on, so that a swap can begin.
 */
#include "characters/preview/ModelPreview.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "engine/animation/Animator.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/ui/Rect.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/zombies/ZombiePetCharacterItemControl.h"
#include "looting/ui/collections/zombies/ZombieWindowData.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

// Fills the words of the skill with its numbers, by the first effect found in the row. The order
// counts if a row has more than one, since the later ones are then not reached.
std::string ZombieSkillText(const LootingZombieConfigItem& kind) {
    const std::string words = Words(LocalizeKeys::GetZombieSkillDescription(kind.skillIconName));
    // Turns a share into a whole percent, 0.25 into 25. It rounds and does not cut off, because a
    // float product may land just below the whole number.
    const auto percent = [](float share) { return std::lround(share * 100); };
    if (kind.skillCauseDamagePercent > 0) return formatText(words, percent(kind.skillCauseDamagePercent));
    // These effects bring no number, so the words are used as they are.
    if (kind.skillCausePoisonAtAttack || kind.skillHelpSurvive) return words;
    if (const auto& skill = kind.skillIncreaseAttack; skill.percent > 0)
        return formatText(words, percent(skill.percent), skill.turnNumber);
    if (const auto& skill = kind.skillReduceAttack; skill.percent > 0)
        return formatText(words, percent(skill.percent), skill.turnNumber);
    if (const auto& skill = kind.skillReduceStatToZero; skill.statType != Looting::StatType::None)
        return formatText(words, skill.turnNumber);
    // No effect was found, so up to two places in the words are filled with nothing.
    return formatText(words, "", "");
}

/// One zombie with its model and skill. The player's own can be fed, put into a slot and sold.
struct ZombieDetailModal : BaseModal<ZombieDetailModalData> {
    Ref<ModelPreview> _preview;
    Ref<RarityTag> _rarityTag;
    Ref<Text> _nameText, _skillText, _levelText, _equippedStatText, _stageUnlockText, _equipLabel;
    Ref<StatLine> _healthLine, _attackLine;
    Ref<Image> _skillIcon;
    Ref<CountBar> _expBar;
    Ref<engine::TweenAnimation> _levelPop;
    std::vector<Ref<Object>> _ownerObjects;
    Ref<Object> _unlockMarker, _betterMark;
    Ref<PriceButton> _feedButton;
    Ref<CommonButton> _equipButton, _sellButton;
    Ref<Button> _closeBtn;

    Ref<ZombieDetailModalData> _data;
    LoadedIcon _skill;

    // This row and that of Worth follow from the zombie id alone, so they also serve a zombie that
    // the player does not own.
    const LootingZombieConfigItem& Kind() const { return LootTable<LootingZombieConfig>().GetData(_data->zombieId); }
    const LootingZombieRarityConfigItem& Worth() const {
        return LootTable<LootingZombieRarityConfig>().GetData(Kind().rarity);
    }
    // Empty if the player has no such zombie, for example once its last copy is sold, so callers
    // check it before use.
    PlayerLootingOperation::Zombie Stack() const { return Loot().TryGetLootingZombiePetData(_data->zombieUid); }

    Task<> BaseInitialize(Ref<ZombieDetailModalData> data) override {
        // Stored first, since Kind, Worth, Stack and the button actions all read it.
        _data = data;
        BindButtons();
        _nameText->setText(Words(LocalizeKeys::GetBossName(data->zombieId)));
        _rarityTag->Show(Kind().rarity);
        _skillText->setText(ZombieSkillText(Kind()));
        _skill.Replace({_skillIcon}, UISpriteKeys::GetZombieSkillIcon(Kind().skillIconName), Life());
        SetAllActive(_ownerObjects, !data->seeInfoOnly);
        // The feed button carries a price in food, so a change in the player's food redraws it.
        // The information view is left alone, as its level comes from the data and not from a
        // stack.
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == MoneyType::ZombieFood && !_data->seeInfoOnly) UpdateUI();
        });
        // With an enemy number of 4, zombie 5 gets the marker and zombie 4 does not. The player's
        // own zombies never show it.
        _unlockMarker->setActive(data->seeInfoOnly && Loot().LootingEnemyIdNumber() < data->zombieId);
        _stageUnlockText->setText(CharacterLootingConstant::GetDisplayedFightEnemyLevel(data->zombieId));
        if (data->seeInfoOnly)
            ShowLevel(data->level);
        else
            UpdateUI();
        // Not awaited, so the texts do not wait for the model to load.
        run(Load3DVisual());
        co_return;
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedZombieDetailModalMessage{});
    }

    void BindButtons() {
        Get<TutorialManager>().DefineButton(TutorialKey::LOOTING_ZOMBIE_EQUIP_BUTTON,
                                            _equipButton->get<engine::Rect>());
        CloseOnTap(_closeBtn, *this);
        _equipButton->SetClickListener([this] { run(OnEquipUnequip()); });
        _feedButton->OnCanPay([this] { OnClickFeed(); });
        _sellButton->SetClickListener([this] {
            OpenModal(ModalIds::LOOTING_ZOMBIE_SELL_CONFIRM, make<SellZombiePetConfirmData>(_data->zombieUid));
        });
    }

    Task<> Load3DVisual() {
        const Ref<Object> model =
            co_await _preview->Show(CharacterLootingConstant::GetLootingEnemyVisualPrefabKey(_data->zombieId), Life());
        // Without a model there is nothing to animate, and the rest of the window does not depend
        // on it.
        if (!model) co_return;
        const Ref<engine::Animator> animator = model->findBelow<engine::Animator>(true);
        // A window that is still hidden would start it anew as it shows.
        co_await engine::waitUntil([&] { return model->activeInScene(); }, Life());
        animator->play("Idle 2");
    }

    void ShowLevel(int level) {
        _levelText->setText(std::to_string(level));
        _equippedStatText->setText(LevelText(level) + " - " + Words("equipped_stats"));
        _healthLine->Show(Looting::StatType::Health, {ZombieBonusText(Worth().GetHealth(level))});
        _attackLine->Show(Looting::StatType::Attack, {ZombieBonusText(Worth().GetAttack(level))});
    }

    int FoodForNextLevel(const PlayerLootingZombiePetData& stack) const {
        return Worth().GetPreviousMileStoneUpgrade(stack.Level + 1) - stack.CurrentExp;
    }

    void UpdateUI() {
        const auto stack = Stack();
        if (!stack) return;
        ShowLevel(stack->Level);
        const bool isMax = stack->Level >= Worth().maxLevel, isInSlot = Loot().IsZombieEquipped(stack->ZombieUid);
        // The bar counts within the present level, while CurrentExp is measured against a running
        // total. If the next level begins at 300, the stack has 260 and this level takes 100, then
        // 40 are missing and the bar shows 60 of 100.
        const int needed = Worth().GetRequiredExpUpgradeToNext(stack->Level);
        if (isMax)
            _expBar->ShowMax();
        else
            _expBar->Show(needed - FoodForNextLevel(*stack), needed);
        _feedButton->object().setActive(!isMax);
        _feedButton->SetPrice({MoneyType::ZombieFood, FoodForNextLevel(*stack)});
        _equipLabel->setText(Words(isInSlot ? "unequip" : "equip"));
        // The stack is known to exist here, so this cannot match by both sides being empty.
        _betterMark->setActive(stack == Loot().BetterZombie());
        // A zombie has to leave its slot before it can be sold, in line with the selling list,
        // which holds only those in no slot.
        _sellButton->SetInteractable(!isInSlot);
    }

    void OnClickFeed() {
        const auto stack = Stack();
        if (!stack || stack->Level >= Worth().maxLevel) return;
        // Exactly what is missing for the next level, 40 for a stack with 260 of 300. The same
        // number is paid and then added as experience.
        const int food = FoodForNextLevel(*stack);
        // Payment comes before the gain, so if it fails the zombie stays as it was and nothing is
        // saved.
        if (!Payment::TryPay({MoneyType::ZombieFood, food}, ResourceSpendSourceType::FeedZombie,
                             std::to_string(stack->ZombieId)))
            return;
        const int levels = Loot().AddExpToZombie(stack->ZombieUid, food).Levels;
        Get<SaveLoadManager>().Save(false, false);
        // Draws the new level before the animation restarts.
        UpdateUI();
        PlayFeedSound(levels > 0);
        _levelPop->restart();
    }

    /// One whose zombie is gone counts as free: nobody could empty it.
    static std::optional<uint8_t> FreeSlot() {
        // Goes only through the slots that the player can use, from 0 up, and answers the first
        // without a zombie.
        for (uint8_t slot = 0; slot < Loot().GetMaxZombieSlotCanEquipped(); ++slot)
            if (!Loot().TryGetEquippedLootingZombiePetData(slot)) return slot;
        return std::nullopt;
    }

    Task<> OnEquipUnequip() {
        const int64_t uid = _data->zombieUid;
        // One button serves three cases: a zombie in a slot is taken out, another goes into a free
        // slot, and with no slot free the choice is left to the collection.
        if (Loot().IsZombieEquipped(uid)) {
            Loot().UnequipZombiePet(uid);
        } else if (const std::optional<uint8_t> slot = FreeSlot()) {
            Loot().EquipZombiePet(*slot, uid);
        } else {
            co_await CloseOnceOpenAsync();  // first, or the rocking slots would stand above this window
            WorldMessenger::Publish(UIScope{}, EquipZombiePetWhenFullMessage{uid});
            // Leaves without a save or a sound, since nothing is equipped yet. The collection does
            // both in SwapWith once a slot is tapped.
            co_return;
        }
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::WEAPON_EQUIP);
        CloseOnceOpen();
    }

    FIELDS_AND_BASE(ZombieDetailModal, BaseModal, _preview, _rarityTag, _nameText, _skillText, _levelText,
                    _equippedStatText, _stageUnlockText, _equipLabel, _healthLine, _attackLine, _skillIcon, _expBar,
                    _levelPop, _ownerObjects, _unlockMarker, _betterMark, _feedButton, _equipButton, _sellButton,
                    _closeBtn)
};
COMPONENT(ZombieDetailModal);

}  // namespace
}  // namespace Runtime
