#pragma once
#include <functional>
#include <vector>

#include "core/resources/QuestConfigItem.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"

namespace Runtime {

/// The quests of one feature, or of one of its days. It is only a view of two collections of a document, so make one
/// whenever it is needed, and empty those collections in place of replacing them.
class QuestBook {
public:
    using Records = engine::Map<int32_t, engine::Ref<PlayerQuestData>>;  ///< by the quest's id
    using SavedIds = engine::List<int32_t>;

    struct Rules {
        bool repeats = false;  ///< a quest begins anew until it was claimed `questMaxClaimed` times
        /// Sets the progress from what the player has already, at every set-up.
        std::function<void(const QuestConfigItem&, PlayerQuestData&)> seed{};
    };

    QuestBook(QuestGroupType group, Records records, SavedIds claimed, Rules rules);
    QuestBook(QuestGroupType group, Records records, SavedIds claimed);
    /// The book of one day. A day that was never opened has an empty one, which isn't saved.
    static QuestBook OfDay(int dayId, QuestGroupType group, const engine::Map<int32_t, Records>& records,
                           const engine::Map<int32_t, SavedIds>& claimed, Rules rules);
    static void OpenDay(int dayId, const engine::Map<int32_t, Records>& records,
                        const engine::Map<int32_t, SavedIds>& claimed);

    /// Gives every quest a record and has it counted. Records of other quests are dropped.
    void SetUp(const std::vector<QuestConfigItem>& quests) const;
    /// Forgets all progress and claims, and ends the counting for the whole group.
    void Clear() const;
    /// Records the claim and announces it. It neither checks nor grants.
    void Claim(const QuestConfigItem& quest, int level) const;
    void AnnounceAll() const;  ///< any quest of the group may have changed

    QuestGroupType Group() const { return _group; }
    engine::Ref<PlayerQuestData> Find(int questId) const;  ///< none before its set-up
    bool IsClaimed(int savedId) const { return _claimed.contains(savedId); }
    size_t ClaimedCount() const { return _claimed.size(); }
    bool CanClaim(const QuestConfigItem& quest) const;  ///< its first level, which is all that windows show
    bool HasUnclaimedLevel(const PlayerQuestData& record) const;
    bool CanClaimAny() const;

private:
    void SetUpOne(const QuestConfigItem& quest) const;
    void MoveOn(const QuestConfigItem& quest, PlayerQuestData& record, int savedId) const;

    QuestGroupType _group;
    Records _records;
    SavedIds _claimed;
    Rules _rules;
};

}  // namespace Runtime
