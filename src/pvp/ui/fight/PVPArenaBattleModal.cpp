/*
 * Shows the two fighters of an arena fight with their power, health and lasting zombie skills, and
 * lets the player change the speed. The window fills itself once the fight says it is prepared,
 * whether that happens before or after it opens. From then on health events drive the bars, and
 * each activated skill makes an icon fly. A lasting skill first reserves a slot on its fighter's
 * side, and the icon flies to that slot. The fight manager holds the state; this window reads it
 * and only asks it for more speed.
 */
#include "characters/FightHealthBarComponent.h"
#include "core/audio/AudioManager.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/RowMessages.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/CharacterBridge.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/StatList.h"
#include "pvp/ui/fight/PVPArenaZombieSkillControl.h"
#include "ui/common/SeenOn.h"
#include "ui/rewards/FlyIconData.h"

namespace Runtime {
namespace {

/// One fighter's half of the display.
struct PVPArenaBattleSide : BaseWidget {
    Ref<PVPPlayerBlock> _player;
    Ref<Text> _powerText, _healthText;
    Ref<FightHealthBarComponent> _healthBar;
    std::vector<Ref<PVPArenaZombieSkillControl>> _skills;
    // Counts each skill of this side since Reset, one-shot ones included, because the count is
    // also the zombie's position.
    int _skillsFired = 0;

    // Frees the slots and restarts the count together. If only one of them were reset, slots would
    // look up effects under the wrong positions.
    void Reset() {
        BeginLife();
        _skillsFired = 0;
        for (const auto& skill : _skills) skill->Init();
    }

    void ShowPlayer(const PVPPlayer& player) {
        _player->Show(player);
        _powerText->setText(StatList::WholeText(PlayerPVPArenaOperation::GetCombatPower(player)));
    }

    // A simulated fight is shown with fixed texts in place of a player's name, level and power.
    void ShowTrial(const char* name) {
        _player->_nameText->setText(name);
        _player->_levelText->setText("Lv.Bla");
        _powerText->setText("infinity");
    }

    // Paints the health at once and again on each change. The fighter is captured by reference, so
    // it must exist for as long as its event can call this.
    void Follow(Looting::CharacterBridge& fighter) {
        const auto show = [this, &fighter](float deltaHp, bool, bool) {
            // Health below zero is written as zero, so a fighter at -12 does not show a negative
            // number.
            _healthText->setText(StatList::WholeText(std::max(fighter.CurrentHp(), 0.f)) + "/" +
                                 StatList::WholeText(fighter.MaxHp()));
            _healthBar->UpdateHealth(fighter.HealthShare(), deltaHp < 0);
        };
        // Setup can run more than once for the same fighter, and without this each change would be
        // painted twice. It drops all listeners of the event, not just the one added here.
        fighter.HealthChangedEvent.removeAll();
        fighter.HealthChangedEvent.add(IfStillOpen(show));
        // A change of 0 is not below 0, so this first painting does not count as a loss of health.
        show(0, false, false);
        _healthBar->PlayEffectScroll();
    }

    /// None for a skill that strikes once, and when all are taken.
    Ref<PVPArenaZombieSkillControl> ReserveSlotFor(const LootingZombieConfigItem& zombie) {
        // The count goes up before anything can return. If a one-shot skill fires first and a
        // lasting one second, the lasting one gets position 1, although it takes the first slot.
        const int position = _skillsFired++;
        // A slot stays selected after its effect has ended, so it is not given out again until
        // Reset.
        const auto free = std::ranges::find_if(_skills, [](const auto& slot) { return !slot->IsSelected(); });
        if (zombie.IsOneShot() || free == _skills.end()) return nullptr;
        (*free)->SetSelected(position);
        return *free;
    }

    FIELDS(PVPArenaBattleSide, _player, _powerText, _healthText, _healthBar, _skills)
};
COMPONENT(PVPArenaBattleSide);

/// Lies over an arena fight, which runs and ends without it.
struct PVPArenaBattleModal : BaseModal<EmptyModalData> {
    Ref<AbstractCommonButton> _speedUpButton;
    Ref<Text> _valueText;
    Ref<Object> _infoObject;
    Ref<PVPArenaBattleSide> _localSide, _opponentSide;
    Ref<ControlContainer> _container;

    static Looting::CharacterBattleFightingManager& Fight() {
        return Get<LootingPVPArenaEntitiesManager>().PVPFightManager();
    }

    static bool CanSpeedUp() {
        return Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::SpeedUp);
    }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<AudioManager>().SetEnvironmentType(AudioEnvironmentType::Arena);
        // Undoes the change of environment above and lets the stage choose its music again.
        WhenClosed([] {
            Get<AudioManager>().BackToPreviousEnvironment();
            Get<GameplayManager>().PlayMusic();
        });
        _speedUpButton->SetClickListener(OnSpeedUp);
        _speedUpButton->SetInteractable(CanSpeedUp(), false, !CanSpeedUp());
        _infoObject->setActive(false);
        _localSide->Reset();
        _opponentSide->Reset();
        // The listeners are in place before the first CheckAndSetup, so a fight that is still
        // being prepared is picked up by its message.
        Listen<UpdatedSpeedUpMessage>(LootingScope{}, [this] { UpdateTextValue(); });
        Listen<PVPBattleFightFinishedSetupMessage>(PVPArenaScope{}, [this] { CheckAndSetup(); });
        Listen<PVPArenaZombieSkillActivatedMessage>(PVPArenaScope{}, [this](const auto& fired) { FlySkill(fired); });
        UpdateTextValue();
        CheckAndSetup();
        co_return;
    }

    static void OnSpeedUp() {
        // The new number is not written here; it arrives through UpdatedSpeedUpMessage.
        if (CanSpeedUp()) return Fight().IncreaseSpeedUp();
        engine::run(DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType::SpeedUp));
    }

    // A fraction is cut off, so a speed of 1.5 would read x1.
    void UpdateTextValue() { _valueText->setText(formatText("x{0}", int(Fight().SpeedUp))); }

    void CheckAndSetup() {
        // Until the fight is prepared its fighters are not touched. The message about the finished
        // setup leads here again.
        if (!Fight().FinishedPrepared) return;
        _infoObject->setActive(true);
        if (Fight().IsSimulate) {
            _localSide->ShowTrial("Player 1");
            _opponentSide->ShowTrial("Player 2");
        } else {
            _localSide->ShowPlayer(*Arena().GetMyCurrentPlayer());
            _opponentSide->ShowPlayer(*Arena().CurrentOpponentPlayer());
            // ShowPlayer has just written the plain name, so the addition does not pile up when
            // setup runs twice.
            Text& ownName = *_localSide->_player->_nameText;
            ownName.setText(ownName.text() + " (" + Words("you") + ")");
        }
        _localSide->Follow(*Fight().PlayerBattleCharacter());
        _opponentSide->Follow(*Fight().OpponentBattleCharacter());
    }

    void FlySkill(const PVPArenaZombieSkillActivatedMessage& fired) {
        const auto& zombie =
            Get<DataConfigManager>().GetData<LootingZombieConfig>()->GetData(fired.ZombieConfigItem.id);
        // Asked for one-shot skills too: they get no slot, but they must be counted to keep the
        // later positions right.
        const auto slot = (fired.IsPlayer ? _localSide : _opponentSide)->ReserveSlotFor(zombie);
        const auto show = [&](const std::string& controlId, Ref<FlyIconControlData> data) {
            // The skill's place in the fight is turned into the container's own coordinates, where
            // the icon is spawned.
            data->spawnPosition = _container->object().toLocal(SeenOn(_container->object(), fired.Position));
            // The icon removes itself through this action, which does nothing once the window is
            // closed.
            data->cleanAction = IfStillOpen([this](int32_t id) { run(_container->hide(id, true)); });
            run(_container->show({controlId}, Args{data}));
        };
        if (zombie.IsOneShot())
            show(ControlIds::FLY_ZOMBIE_SKILL_ONE_SHOT, make<ZombieSkillOneShotFlyIconData>(zombie));
        // A one-shot skill ends here, and so does a lasting one that found all slots taken: it
        // still works in the fight but gets no icon.
        if (!slot) return;
        const auto flight = make<ZombieSkillFlyIconControlData>(zombie, fired.IsPlayer);
        flight->target = slot;
        flight->stayTime = 0.5f;
        show(ControlIds::GetFlyIcon(FlyIconType::ZombieSkill), flight);
    }

    FIELDS_AND_BASE(PVPArenaBattleModal, BaseModal, _speedUpButton, _valueText, _infoObject, _localSide, _opponentSide,
                    _container)
};
COMPONENT(PVPArenaBattleModal);

}  // namespace
}  // namespace Runtime
