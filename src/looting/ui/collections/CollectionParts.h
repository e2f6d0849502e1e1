#pragma once
// What the windows of pets, flags, tactical gear and zombies have in common. The markup of each class is in
// assets/windows/looting/collections.
#include "core/types/LootingStats.h"
#include "core/types/Resources.h"
#include "engine/bus/Hub.h"
#include "engine/tween/Tween.h"
#include "ui/common/LoadedIcon.h"
#include "ui/common/Showing.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

/// `<rarity-tag/>`: a rarity's name and stars on its colours. `<rarity-rate/>` has a chance beside them.
class RarityTag : public engine::Component {
public:
    struct Rate {
        RarityType rarity;
        int stars;
        float chance;
    };

    void Show(RarityType rarity, int stars = 0);
    /// Lines beyond the last rate are hidden.
    static void ShowRates(const std::vector<engine::Ref<RarityTag>>& lines, const std::vector<Rate>& rates);

    static void describe(engine::Fields<RarityTag>& f);

private:
    engine::Ref<engine::Text> _tagText, _rateText;
    std::vector<engine::Ref<engine::Object>> _tagStars;
};

/// `<stat-line/>`: a battle stat with its value, what it becomes next and what it can become at most.
class StatLine : public engine::Component {
public:
    struct Values {
        std::string now, next{}, most{};  ///< the last two are hidden while empty
    };

    void Show(Looting::StatType stat, const Values& values, const std::string& customName = {});

    static void describe(engine::Fields<StatLine>& f);

private:
    engine::Ref<engine::Image> _lineIcon;
    engine::Ref<engine::Text> _lineName, _nowText, _nextValueText, _mostText;
    engine::Ref<engine::Object> _nextValue, _mostValue;
    LoadedIcon _icon;
};

/// `<count-bar/>`: so many of so many. It slides while it is seen, if it has a `duration`.
class CountBar : public engine::Component {
public:
    void Show(int64_t count, int64_t needed);
    void ShowMax();
    void ShowOrMax(int64_t count, int64_t needed) { count < needed ? Show(count, needed) : ShowMax(); }

    static void describe(engine::Fields<CountBar>& f);

private:
    void SlideTo(float value);

    float duration = 0;
    engine::Easing easing = engine::Easing::InOutSine;
    engine::Ref<engine::Text> _countText;
    engine::Tween _slide;
};

/// `<cell-marks/>`: lies over a cell and tells whether it is chosen, in use, not to be had, or better than what is in
/// use.
class CellMarks : public engine::Component {
public:
    void Show(bool isSelected, bool isInUse, bool isLocked = false, bool isBetter = false);

    static void describe(engine::Fields<CellMarks>& f);

private:
    engine::Ref<engine::Object> _selectedMark, _inUseOutline, _inUseMark, _lockedMark, _betterMark;
};

/// Lifts its object, which needs a `Canvas`, above the cover of its window, but below the windows that open over that.
/// Meanwhile `_content` grows or rocks.
class RaisedCell : public engine::Component {
public:
    void Raise();
    void Lower();
    void SetRaised(bool isRaised) { isRaised ? Raise() : Lower(); }
    bool IsRaised() const { return _isRaised; }
    void onDisable() override { Lower(); }

    static void describe(engine::Fields<RaisedCell>& f);

private:
    void SetAboveCover(bool isAbove);
    bool IsWindowOnTop() const;

    engine::Ref<engine::Object> _content;  ///< none: nothing moves
    bool rocks = false;
    bool _isRaised = false;
    engine::Subscriptions _windows;
    engine::Tween _move;
};

void PlayFeedSound(bool isLevelUp);

/// "Unlocks at" and the first stage of a world, in a colour if one is given.
std::string UnlocksAtWorldText(int worldId, std::string_view colour = {});

}  // namespace Runtime
