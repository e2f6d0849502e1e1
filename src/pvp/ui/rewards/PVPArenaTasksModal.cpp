/*
 * Shows the arena's quests with a countdown to their reset. The quest list draws them and calls
 * OnClaim, which collects through the arena, saves and then displays what was granted.
 * FollowArenaTimer ties the window to the arena's timer, whose time reaches the countdown text.
 */
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"
#include "features/quests/QuestList.h"
#include "pvp/ui/ArenaWindow.h"

namespace Runtime {
namespace {

/// Today's quests, which pay master points. It makes way for the lobby when a new day has to be settled.
struct PVPArenaTasksModal : BaseModal<EmptyModalData>, IPVPArenaUI {
    Ref<Button> _closeButton;
    Ref<Text> _remainTimeText;
    Ref<QuestList> _quests;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // The book is handed over as a function, so the list can ask the arena again instead of
        // holding on to one result.
        co_await _quests->Show({.book = [] { return Arena().Quests(); },
                                .quests = PlayerPVPArenaOperation::MasterRewardsBattleRankConfig().quests,
                                .claim = OnClaim,
                                .cell = "ui-control-pvp-arena-quest"});
        FollowArenaTimer(*this, this);
    }

    static void OnClaim(const QuestConfigItem& quest, engine::vec3 from) {
        const ResourceRows granted = Arena().CollectQuest(quest);
        // Saved before the display, so the grant doesn't depend on the effect being seen.
        Get<SaveLoadManager>().Save();
        DataUtils::DisplayRewards(granted, from);
    }

    void SetUpArenaVisual() override {
        if (Arena().ShouldUpdateDaily()) CloseOnceOpen();
    }

    void UpdateArenaDailyResetTimer(double time) override {
        _remainTimeText->setText(ArenaCountdown("tasks_will_reset_in", time));
    }

    FIELDS_AND_BASE(PVPArenaTasksModal, BaseModal, _closeButton, _remainTimeText, _quests)
};
COMPONENT(PVPArenaTasksModal);

}  // namespace
}  // namespace Runtime
