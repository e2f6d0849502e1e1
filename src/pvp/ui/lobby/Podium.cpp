/*
 * Sets the scene behind the lobby for one rank: background colour and standing model first, then
 * the players on the steps. The container waits for the model before it touches a step, so a call
 * that a newer one has overtaken ends there. The steps are then filled side by side, each asking
 * for hero, pet and flag at once.
 */
#include "pvp/ui/lobby/Podium.h"

#include "characters/CharacterLootingEquipmentHolder.h"
#include "characters/HeroLook.h"
#include "core/ids/AssetKeys.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "engine/camera/Camera.h"
#include "engine/reflect/FieldLists.h"
#include "looting/fighters/ModelHolder.h"
#include "pvp/ui/ArenaWindow.h"

namespace Runtime {

COMPONENT(PVPArenaGameRankItem);
COMPONENT(PVPArenaGameContainer);

void PVPArenaGameRankItem::describe(engine::Fields<PVPArenaGameRankItem>& f) {
    FIELD_LIST(PVPArenaGameRankItem, _nameText, _clickButton, _characterHolder, _petHolder, _flagHolder);
}

Task<> PVPArenaGameRankItem::SetVisual(Ref<PVPPlayer> player, std::function<void()> onClick) {
    const Ref<PVPPlayer> known = PVPProfiles::KnownPartOf(*player);
    object().setActive(true);
    _nameText->setText(known->PlayerName);
    UIExtensions::SetClickListener(_clickButton, std::move(onClick));
    // Cleared first, because a player without a pet or flag asks for none below and the previous
    // one's would stay.
    _petHolder->Clear();
    _flagHolder->Clear();
    // All are asked for at once, and each holder lets its newest request win.
    std::vector<Task<>> parts{_characterHolder->Dress(HeroLook::OfProfile(*known), false)};
    const auto show = [&](Ref<Looting::ModelHolder> holder, std::string address) {
        // The task is a parameter, not a capture, so it lives in the coroutine's own frame once
        // this lambda is gone. Its result is dropped to fit the list.
        parts.push_back([](auto shown) -> Task<> { co_await shown; }(holder->Show(address, destroyToken())));
    };
    if (known->Pet.Id >= 1) show(_petHolder, PrefabKeys::GetBattlePetVisual(known->Pet.Id));
    if (known->Flag.Id >= 1) show(_flagHolder, PrefabKeys::GetFlag(known->Flag.Id));
    for (const Task<>& part : parts) co_await part;
}

void PVPArenaGameContainer::describe(engine::Fields<PVPArenaGameContainer>& f) {
    FIELD_LIST(PVPArenaGameContainer, _standingHolder, _pvpCamera, _colorRanks, _items);
}

Task<> PVPArenaGameContainer::SetVisual(int rankId, PVPPlayers players) {
    const auto sky = std::ranges::find(_colorRanks, rankId, &PVPCameraColor::rankId);
    _pvpCamera->background = sky == _colorRanks.end() ? engine::Colour{0, 0, 0, 0} : sky->bgColor;
    const bool isNewest =
        bool(co_await _standingHolder->Show(PVPArenaConstant::GetStandingScenaryPrefabKey(rankId), destroyToken()));
    if (!isNewest) co_return;
    std::vector<Task<>> steps;
    // The shorter list decides: 2 players on 3 steps fill steps 0 and 1.
    for (size_t i = 0; i < std::min(players.size(), _items.size()); ++i)
        steps.push_back(_items[i]->SetVisual(players[i], [player = players[i]] { OpenProfile(player); }));
    for (const Task<>& step : steps) co_await step;
}

}  // namespace Runtime
