#pragma once
#include "app/ui/WindowLife.h"
#include "data/operations/events/Ranking.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class HeroPreview;
struct PVPPlayer;

/// One place of a podium: who holds it, as a hero in their gear.
class TopRankCharacterHolder : public BaseWidget {
public:
    int RankOrder() const { return _rankOrder; }
    /// Without a player the place is empty.
    engine::Task<> SetTopRankCharacter(int targetEventId, engine::Ref<PVPPlayer> player,
                                       engine::BigInt currentResource);
    static void describe(engine::Fields<TopRankCharacterHolder>& f);

private:
    int32_t _rankOrder = 0;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<HeroPreview> _characterHolder;
    engine::Ref<engine::Object> _emptyLook;
    engine::Ref<engine::Text> _nameText, _currentRankText;
};

/// `<rank-podium/>`: the best three of a ranking.
class Podium : public BaseWidget {
public:
    engine::Task<> Show(int targetEventId, RankRows rows);  ///< `rows` may be none
    static void describe(engine::Fields<Podium>& f);

private:
    engine::Task<> ShowPlace(engine::Ref<TopRankCharacterHolder> place, int targetEventId, RankRow row);

    std::vector<engine::Ref<TopRankCharacterHolder>> _characterHolders;
};

}  // namespace Runtime
