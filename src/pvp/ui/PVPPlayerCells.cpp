/*
 * Draws a player wherever the arena shows one: the bell, the block with face, name, level, power
 * and Elo, and the ranking line that is built around such a block. A ranking line fills its block
 * through Show, which goes through ShowFace first, and then overrides the name and the colours. A
 * tap on the line leads to the profile window unless the line carries rank information only.
 */
#include "pvp/ui/PVPPlayerCells.h"

#include "core/ids/AssetKeys.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/reflect/FieldLists.h"
#include "looting/CharacterLootingExtensions.h"
#include "pvp/ui/ArenaWindow.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/PVPArenaRankItemControl.h"

namespace Runtime {

COMPONENT(PVPArenaBellItemControl);
COMPONENT(PVPPlayerBlock);
COMPONENT(PVPArenaRankingPlayerControl);

void PVPArenaBellItemControl::describe(engine::Fields<PVPArenaBellItemControl>& f) {
    FIELD_LIST(PVPArenaBellItemControl, _rareLook, _epicLook, _clickButton);
}

void PVPArenaBellItemControl::UpdateVisual(int bellId) {
    // Both looks are set on each call, so a bell that is filled again loses its former look.
    _rareLook->setActive(bellId == 1);
    _epicLook->setActive(bellId == 2);
    _clickButton->object().setActive(bellId == 1 || bellId == 2);
    UIExtensions::SetClickListener(_clickButton, [bellId] {
        ConfirmActionModal::Tell(Words(LocalizeKeys::GetResourceDescription(ResourceType::ArenaBell, bellId)),
                                 Words(LocalizeKeys::GetResourceName(ResourceType::ArenaBell, bellId)));
    });
}

void PVPPlayerBlock::describe(engine::Fields<PVPPlayerBlock>& f) {
    FIELD_LIST(PVPPlayerBlock, _betterCombatPowerColor, _smallerCombatPowerColor);
    // A layout may leave these parts out, hence the null checks wherever the block fills them.
    OPTIONAL_LIST(PVPPlayerBlock, _avatarImage, _nameText, _levelText, _combatPowerText, _eloPointText, _bellControl);
}

void PVPPlayerBlock::ShowFace(int avatarId, const std::string& name) {
    BeginLife();
    if (_nameText) _nameText->setText(PVPProfiles::PlainName(name));
    if (_avatarImage) _avatar.Replace({_avatarImage}, UISpriteKeys::GetLootingCharacterIcon(avatarId), Life());
    // A ranking without profiles knows no bell, so an earlier one is hidden here. Show sets the
    // real one afterwards, which is why it must call this first.
    if (_bellControl) _bellControl->UpdateVisual(0);
}

void PVPPlayerBlock::Show(const PVPPlayer& player, std::optional<float> ownPower) {
    ShowFace(player.PlayerAvatarId, player.PlayerName);
    if (_levelText) _levelText->setText(LevelText(player.PlayerLevel));
    if (_eloPointText) _eloPointText->setText(std::to_string(player.Elo));
    if (_bellControl) _bellControl->UpdateVisual(player.BellId);
    if (!_combatPowerText) return;
    const float power = PlayerPVPArenaOperation::GetCombatPower(player);
    const std::string shown = CharacterLootingExtensions::ToFormatString(power);
    _combatPowerText->setText(shown);
    // With nothing to compare against, the text keeps the colour it had.
    if (!ownPower) return;
    // The difference must also be visible: if 10020 and 10010 were both written as 10K, the other
    // would not count as stronger. Equal powers get the better colour too.
    const bool isStronger = power > *ownPower && shown != CharacterLootingExtensions::ToFormatString(*ownPower);
    _combatPowerText->setColour(isStronger ? _smallerCombatPowerColor : _betterCombatPowerColor);
}

void PVPArenaRankingPlayerControl::describe(engine::Fields<PVPArenaRankingPlayerControl>& f) {
    FIELD_LIST(PVPArenaRankingPlayerControl, _rankItemControl, _player, _infoButton, _yourLook, _yourColor,
               _otherColor);
}

Task<> PVPArenaRankingPlayerControl::Show(int rankOrder, Ref<PVPPlayer> player) {
    // Index -1 marks a line that stands by itself and has no place in a list.
    return GenerateAsync(make<Data>(-1, rankOrder, std::move(player)));
}

Task<> PVPArenaRankingPlayerControl::Fill(Ref<Data> data) {
    const bool isOwn = data->pvpPlayer->PlayerId == Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId();
    _rankItemControl->UpdateUI(data->playerRankingOrder);
    _player->Show(*data->pvpPlayer);
    // This must follow Show, which has just written the real name. The block of a ranking line
    // needs both its name and its Elo text, as neither is checked here.
    if (isOwn) _player->_nameText->setText(Words("you"));
    for (const auto& text : {_player->_nameText, _player->_eloPointText})
        text->setColour(isOwn ? _yourColor : _otherColor);
    _yourLook->setActive(isOwn);
    // The player's own profile is fetched at the tap, so it shows the current state and not the
    // entry that the ranking holds.
    UIExtensions::SetClickListener(_infoButton, [data, isOwn] {
        if (!data->rankInfoOnly) OpenProfile(isOwn ? Arena().GetMyCurrentPlayer() : data->pvpPlayer);
    });
    co_return;
}

}  // namespace Runtime
