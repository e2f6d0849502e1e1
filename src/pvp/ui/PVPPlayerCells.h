#pragma once
#include <optional>
#include <vector>

#include "data/documents/PVPPlayer.h"
#include "engine/base/Math.h"
#include "ui/common/LoadedIcon.h"
#include "ui/lists/Cell.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class PVPArenaRankItemControl;

/// `<arena-bell/>`: the mark of who was among last season's best. A tap explains it.
class PVPArenaBellItemControl : public engine::Component {
public:
    void UpdateVisual(int bellId);  ///< hidden for all but 1 and 2
    static void describe(engine::Fields<PVPArenaBellItemControl>& f);

private:
    engine::Ref<engine::Object> _rareLook, _epicLook;
    engine::Ref<engine::Button> _clickButton;
};

/// Who somebody is. It fills those of its parts that stand below it, as in `<arena-player/>` and `<arena-face/>`.
class PVPPlayerBlock : public BaseWidget {
public:
    /// With the player's own power, the other's is green when it is less, else red.
    void Show(const PVPPlayer& player, std::optional<float> ownPower = {});
    void ShowFace(int avatarId, const std::string& name);  ///< for rankings without profiles
    static void describe(engine::Fields<PVPPlayerBlock>& f);

    engine::Ref<engine::Text> _nameText, _levelText, _combatPowerText, _eloPointText;

private:
    engine::Ref<engine::Image> _avatarImage;
    engine::Ref<PVPArenaBellItemControl> _bellControl;
    engine::Colour _betterCombatPowerColor{0.23f, 0.6f, 0.16f, 1}, _smallerCombatPowerColor{0.76f, 0.21f, 0.16f, 1};
    LoadedIcon _avatar;
};

struct PVPArenaRankingPlayerData : CellData {
    PVPArenaRankingPlayerData(int index, int playerRankingOrder, engine::Ref<PVPPlayer> pvpPlayer,
                              bool rankInfoOnly = false)
        : CellData(index),
          playerRankingOrder(playerRankingOrder),
          pvpPlayer(std::move(pvpPlayer)),
          rankInfoOnly(rankInfoOnly) {}
    int playerRankingOrder;
    engine::Ref<PVPPlayer> pvpPlayer;
    bool rankInfoOnly;  ///< else a tap opens the profile
};

/// A line of the arena's table, in a list or by itself.
class PVPArenaRankingPlayerControl : public BaseCell<PVPArenaRankingPlayerData> {
public:
    using Data = PVPArenaRankingPlayerData;
    engine::Task<> Show(int rankOrder, engine::Ref<PVPPlayer> player);
    static void describe(engine::Fields<PVPArenaRankingPlayerControl>& f);

private:
    engine::Task<> Fill(engine::Ref<Data> data) override;

    engine::Ref<PVPArenaRankItemControl> _rankItemControl;
    engine::Ref<PVPPlayerBlock> _player;
    engine::Ref<engine::Button> _infoButton;
    engine::Ref<engine::Object> _yourLook;
    engine::Colour _yourColor, _otherColor;
};

}  // namespace Runtime
