#pragma once
#include "app/ui/WindowLife.h"
#include "core/resources/ResourceData.h"
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "engine/bus/Hub.h"
#include "engine/tween/Tween.h"

namespace engine {
class Rect;
}

namespace Runtime {

class BaseUnlimitedScroller;
class StoreButton;
class TrackRow;

/// A pass as its list sees it. Every answer is asked for anew at each drawing.
struct TrackPass : engine::Shared {
    using Track = BattlePassRewardType;
    struct Milestone {
        int id = 0;
        int64_t required = 0;
        std::string label;
        std::vector<ResourceRows> rewards;  ///< by track; an empty one leaves its place free
    };

    std::vector<Milestone> milestones;  ///< rising
    std::function<int64_t()> points;
    std::function<bool(Track)> hasTrack;
    std::function<bool(Track, int id)> isClaimed;
    std::function<void(Track, const Milestone&, engine::vec3 place)> claim;  ///< it must ask whether that is allowed

    bool CanClaim(Track track, const Milestone& milestone) const;
    size_t ReachedCount() const;
    size_t FocusIndex() const;  ///< the first row with something to claim, else the next to reach
};

/// The milestones of a pass, with a bar beside them that is lit as far as the player has come.
class TrackList : public BaseWidget {
public:
    engine::Task<> Show(std::string cell, engine::Ref<TrackPass> pass);
    /// After points or tracks have changed; it centres the list anew. A claim of its own needs none.
    void UpdateCurrentCellStates();

    static void describe(engine::Fields<TrackList>& f);

private:
    void Place(bool atOnce);
    float Unreached() const;
    void ShowUnreached(float share);

    engine::Ref<BaseUnlimitedScroller> _scroller;
    engine::Ref<engine::Rect> _rewardSlider;  ///< covers the bar from below: all of it while nothing is reached
    engine::Ref<TrackRow> _finalItemControl;  ///< if there is one, the last milestone stands there
    float _magicValue = 0.5f;
    engine::Ref<TrackPass> _pass;
    engine::Tween _rewardTween;
};

/// Above a track that is for sale: its button, until the player has it.
class TrackHead : public engine::Component {
public:
    /// `refresh` is also called when its page is shown again after the store has delivered something.
    void Sell(IAPProductId productId, std::function<void()> refresh);
    void ShowHeld(bool isHeld);

    void onEnable() override;

    static void describe(engine::Fields<TrackHead>& f);

private:
    engine::Ref<StoreButton> _buyButton;  ///< none where another window sells it
    engine::Ref<engine::Object> _active, _inactive;
    std::function<void()> _refresh;
    engine::Subscriptions _bought;
    bool _isOutdated = false;
};

}  // namespace Runtime
