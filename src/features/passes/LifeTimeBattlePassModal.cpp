// The window of the achievements and of the passes that never end.
#include "app/ui/SheetContainerModal.h"
#include "core/tables/features/BattlePassConfig.h"
#include "core/util/EventExtensions.h"
#include "data/operations/features/PlayerLifeTimeBattlePassOperation.h"
#include "features/notifications/NotificationCheckFactory.h"
#include "features/passes/LifeTimeBattlePassModalData.h"
#include "features/quests/RewardWindow.h"
#include "features/quests/TrackList.h"
#include "ui/common/CharacterTabToggle.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

// Carries the type of a pass from the page table to the sheet, so one sheet class can serve
// several passes.
struct LifeTimeBattlePassSheetData : ISheetData {
    explicit LifeTimeBattlePassSheetData(BattlePassType type) : battlePassType(type) {}
    BattlePassType battlePassType;
};

// Holds one page for the achievements and one for each of four passes. A page index means the same
// in SheetDictionary, in the index asked for by the opener and in the result of
// FirstWithSomethingToClaim, so these have to change together.
struct LifeTimeBattlePassModal : SheetContainerModal<LifeTimeBattlePassModalData> {
    static constexpr int ACHIEVEMENT_SHEET_INDEX = 0;  ///< that of a pass is the number of its type

    std::vector<Ref<CharacterTabToggle>> _toggles;
    Ref<Button> _closeButton;

    Pages SheetDictionary() const override {
        using enum BattlePassType;
        // The achievements occupy key 0. A listed pass type with the value 0 would replace this
        // entry in the loop below.
        Pages pages{{ACHIEVEMENT_SHEET_INDEX, {SheetIds::LIFETIME_ACHIEVEMENT}}};
        for (const BattlePassType type : {MapTycoon, KillZombie, CollectCharacter, LevelUpCrowbar})
            pages[int(type)] = {SheetIds::GetLifetimeBattlePass(type), make<LifeTimeBattlePassSheetData>(type)};
        return pages;
    }

    Task<> BaseInitialize(Ref<LifeTimeBattlePassModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        NoteFirstOpening(TutorialSoftId::INTRODUCE_ACHIEVEMENT);
        int first = data->openedSheetIndex;
        // An index from the opener is taken as it is; only a negative one starts the search, which
        // has to finish before the tabs are set up.
        if (first < 0) first = co_await FirstWithSomethingToClaim();
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, first, show, Life());
    }

    // Asks in the order of the table and stops at the first yes. If only KillZombie has something,
    // three questions fail and the fourth returns its number. The achievements come up twice
    // because milestones and quests are checked separately, and they are also the answer when
    // nothing can be claimed.
    Task<int> FirstWithSomethingToClaim() {
        using enum NotificationType;
        static constexpr std::pair<NotificationType, int> sheets[] = {
            {CanClaimAchievementMilestone, ACHIEVEMENT_SHEET_INDEX},
            {CanClaimAchievementQuest, ACHIEVEMENT_SHEET_INDEX},
            {CanClaimLifeTimeBattlePassMapTycoonReward, int(BattlePassType::MapTycoon)},
            {CanClaimLifeTimeBattlePassDefeatZombieReward, int(BattlePassType::KillZombie)},
            {CanClaimLifeTimeBattlePassCollectCharacterReward, int(BattlePassType::CollectCharacter)},
            {CanClaimLifeTimeBattlePassLevelUpCrowbarReward, int(BattlePassType::LevelUpCrowbar)}};
        for (const auto& sheet : sheets)
            if (co_await NotificationCheckFactory::Ask(sheet.first, Life())) co_return sheet.second;
        co_return ACHIEVEMENT_SHEET_INDEX;
    }

    FIELDS_AND_BASE(LifeTimeBattlePassModal, SheetContainerModal, _toggles, _closeButton)
};
COMPONENT(LifeTimeBattlePassModal);

// The page of one pass with a free and two paid tracks. _type is set first at opening, since the
// calls that follow use it to tell which pass is meant.
struct LifeTimeBattlePassSheet : BaseSheet<LifeTimeBattlePassSheetData> {
    using Track = TrackPass::Track;

    Ref<TrackHead> _proHead, _eliteHead;
    Ref<TrackList> _tracks;
    BattlePassType _type{};
    int64_t _progress = 0;  ///< as it is shown

    static PlayerLifeTimeBattlePassOperation& Passes() { return *Saved().PlayerLifeTimeBattlePassOperation; }

    Task<> BaseInitialize(Ref<LifeTimeBattlePassSheetData> data) override {
        _type = data->battlePassType;
        // A purchase can end after the page has gone, and the lambda holds a bare this, hence the
        // wrapper. It redraws the heads as well as the cells, because a bought track changes what
        // can be claimed in rows already on screen.
        const auto refresh = IfStillOpen([this] {
            UpdateIAPBoughtState();
            _tracks->UpdateCurrentCellStates();
        });
        _proHead->Sell(Passes().GetConfig(_type).premiumIapProductId, refresh);
        _eliteHead->Sell(Passes().GetConfig(_type).eliteIapProductId, refresh);
        UpdateIAPBoughtState();
        // Taken before the ticks are listened to, so that the first tick compares with the value
        // at opening and not with 0.
        _progress = Passes().GetCurrentProgress(_type);
        Listen<TickSecondMessage>(DataScope{}, [this] { FollowProgress(); });
        // Started without waiting, so the page counts as initialized while its rows are still
        // loading.
        run(_tracks->Show(ControlIds::GetLifetimeBattlePassItem(_type), Describe(_type)));
        return {};
    }

    /// A reward may bring the next survivor, and the box its next level.
    void FollowProgress() {
        const int64_t now = Passes().GetCurrentProgress(_type);
        // The exchange stores the new value and returns the old one in a single step. The cells
        // are redrawn only in a second in which the two differ.
        if (std::exchange(_progress, now) != now) _tracks->UpdateCurrentCellStates();
    }

    void UpdateIAPBoughtState() {
        _proHead->ShowHeld(Passes().IsPremiumUnlocked(_type));
        _eliteHead->ShowHeld(Passes().IsEliteUnlocked(_type));
    }

    // Milestones are copied once, whereas points, hasTrack and isClaimed ask the operation at each
    // call and so follow later claims and purchases. The callbacks capture the type and not the
    // page, so they do not depend on the page's lifetime.
    static Ref<TrackPass> Describe(BattlePassType type) {
        const auto pass = make<TrackPass>();
        // The rewards are listed as free, premium, elite. OnClaim lists its sources in the same
        // order and picks one by the number of the track.
        for (const BattlePassMilestoneConfigItem& row : Passes().GetMilestones(type))
            pass->milestones.push_back({row.milestoneId,
                                        row.required,
                                        BattlePassTypeExtensions::GetMilestoneDisplay(type, row.required),
                                        {{row.freeReward}, {row.premiumReward}, {row.eliteReward}}});
        pass->points = [type] { return Passes().GetCurrentProgress(type); };
        pass->hasTrack = [type](Track track) { return Passes().HasTrack(type, track); };
        pass->isClaimed = [type](Track track, int id) { return Passes().IsMilestoneClaimed(type, id, track); };
        pass->claim = std::bind_front(OnClaim, type);
        return pass;
    }

    static void OnClaim(BattlePassType type, Track track, const TrackPass::Milestone& milestone, engine::vec3 place) {
        using enum ResourceEarnSourceType;
        const ResourceData reward = Passes().ClaimMilestone(type, milestone.id, track);
        // A claim that yields nothing comes back as None; leaving here keeps the wallet and the
        // save untouched.
        if (reward.resourceType == ResourceType::None) return;
        // Indexed by the number of the track, so the order must match that of Track; at() throws
        // if a track has no entry.
        const auto source = std::array{LifeTimeBattlePassFree, LifeTimeBattlePassPremium, LifeTimeBattlePassElite};
        // Milestone 7 of MapTycoon gives "MapTycoon_7", which keeps equal milestone numbers of
        // different passes apart.
        const std::string sourceId = std::string(engine::enumName(type)) + "_" + std::to_string(milestone.id);
        SaveAndShow(Wallet().AddResource(reward, source.at(size_t(track)), sourceId, false, track != Track::Free),
                    place);
    }

    FIELDS_AND_BASE(LifeTimeBattlePassSheet, BaseSheet, _proHead, _eliteHead, _tracks)
};
COMPONENT(LifeTimeBattlePassSheet);

}  // namespace
}  // namespace Runtime
