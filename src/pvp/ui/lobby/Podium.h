#pragma once
#include <functional>

#include "data/operations/pvp/PVPProfiles.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Button;
class Camera;
class Text;
}  // namespace engine

namespace Runtime {

class CharacterLootingEquipmentHolder;
namespace Looting {
class ModelHolder;
}

/// One step of a podium, `<podium-place/>`: a dressed hero with pet, flag and name. It is hidden until it is filled.
class PVPArenaGameRankItem : public engine::Component {
public:
    /// Replaces who stands there, also one who is still being dressed.
    engine::Task<> SetVisual(engine::Ref<PVPPlayer> player, std::function<void()> onClick);
    static void describe(engine::Fields<PVPArenaGameRankItem>& f);

private:
    engine::Ref<engine::Text> _nameText;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<CharacterLootingEquipmentHolder> _characterHolder;
    engine::Ref<Looting::ModelHolder> _petHolder, _flagHolder;
};

struct PVPCameraColor {
    int32_t rankId = 0;
    engine::Colour bgColor;
    FIELDS(PVPCameraColor, rankId, bgColor)
};

/// What is seen behind the lobby: the player's arena, with the best of the table on its podium.
class PVPArenaGameContainer : public engine::Component {
public:
    engine::Task<> SetVisual(int rankId, PVPPlayers players);  ///< the best first; as many as there are steps
    static void describe(engine::Fields<PVPArenaGameContainer>& f);

private:
    engine::Ref<Looting::ModelHolder> _standingHolder;
    engine::Ref<engine::Camera> _pvpCamera;
    std::vector<PVPCameraColor> _colorRanks;
    std::vector<engine::Ref<PVPArenaGameRankItem>> _items;
};

}  // namespace Runtime
