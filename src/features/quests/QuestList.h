#pragma once
#include "core/ids/WindowIds.h"
#include "data/operations/QuestBook.h"
#include "engine/base/Math.h"
#include "ui/lists/Cell.h"

namespace Runtime {

class BaseUnlimitedScroller;

/// What a row of a quest list shows.
struct QuestRow : CellData {
    /// Called only while the quest can be claimed. `place` is where its rewards fly from.
    using Claim = std::function<void(const QuestConfigItem& quest, engine::vec3 place)>;

    QuestRow(int index, QuestConfigItem quest, QuestBook book, Claim claim);

    QuestConfigItem questConfigItem;
    engine::Ref<PlayerQuestData> playerQuestData;  ///< live
    QuestBook book;
    Claim claimAction;
    ResourceRows rewards;     ///< those of the first level
    bool claimByAds = false;  ///< only the button's look: the window shows the ad
    double restsUntil = 0;    ///< on the frames' clock
};

/// The quests of a book that have a record: those to claim first, claimed ones last. It follows their progress and
/// sorts itself anew after every claim and reset. For a moment only claims count then: the second half of a
/// double tap would start an ad or leave the window.
///
///     co_await _quests->Show({.book = [] { return Quests(); }, .quests = row.quests,
///                             .claim = [this](auto& quest, vec3 place) {…}});
class QuestList : public BaseWidget {
public:
    using Rows = std::vector<engine::Ref<QuestRow>>;
    struct Listing {
        std::function<QuestBook()> book;  ///< asked anew after each reset, which may bring other records
        std::vector<QuestConfigItem> quests;
        QuestRow::Claim claim;
        std::string cell = ControlIds::COMMON_QUEST_ITEM;
        std::function<void(Rows&)> adjust{};  ///< may change, drop and order the rows before they are sorted by state
        std::function<void()> changed{};      ///< a quest of the group was reached, claimed or reset
    };

    engine::Task<> Show(Listing listing);  ///< from its top

    static void describe(engine::Fields<QuestList>& f);

private:
    engine::Task<> LoadItemAsync(const Listing& listing);
    void Redraw(QuestType type, int targetId);

    engine::Ref<BaseUnlimitedScroller> _scroller;
    double _restsUntil = 0;
};

}  // namespace Runtime
