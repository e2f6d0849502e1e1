/*
 * Fills the places of a podium from a leaderboard's rows. For each holder, Podium looks up the row
 * with that holder's place, gets a profile for it and hands both over to be drawn as a figure with
 * name and score. A place that nobody holds is drawn empty. The places load independently, and
 * Show ends when the last of them is done.
 */
#include "events/leaderboards/Podium.h"

#include "app/ui/Window.h"
#include "characters/preview/FigurePreviews.h"
#include "data/documents/PVPPlayer.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/pvp/PVPProfiles.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {
namespace {

// Skips rows marked IsConfig and returns the first match if two share a place. Missing rows and an
// unheld place both give null.
RankRow HolderOf(int place, const RankRows& rows) {
    if (rows)
        for (const RankRow& row : rows)
            if (!row->IsConfig && row->RankOrder == place) return row;
    return nullptr;
}

// When the service has no profile, one is put together from the row itself, so a held place gets a
// non-null profile and is not mistaken for an empty one.
Task<Ref<PVPPlayer>> ProfileOf(int targetEventId, RankRow row) {
    Ref<PVPPlayer> profile = co_await Get<GeneralRankService>().GetDetailedPlayerInfo(targetEventId, row->Id);
    if (profile) co_return profile;
    profile = make<PVPPlayer>();
    profile->PlayerId = row->Id;
    profile->PlayerName = row->Name;
    profile->PlayerAvatarId = row->AvatarId;
    profile->IsBot = row->IsBot;
    co_return profile;
}

}  // namespace

COMPONENT(TopRankCharacterHolder);

void TopRankCharacterHolder::describe(engine::Fields<TopRankCharacterHolder>& f){
    FIELD_LIST(TopRankCharacterHolder, _rankOrder, _clickButton, _characterHolder, _emptyLook, _nameText,
               _currentRankText)}

Task<> TopRankCharacterHolder::SetTopRankCharacter(int targetEventId, Ref<PVPPlayer> player, BigInt currentResource) {
    BeginLife();
    _emptyLook->setActive(!player);
    _characterHolder->object().setActive(bool(player));
    _nameText->setText(player ? PVPProfiles::PlainName(player->PlayerName) : "???");
    _currentRankText->setText(player ? NumberExtensions::GetFormatNumber(currentResource) : "???");
    UIExtensions::ClearClickListener(_clickButton);
    if (!player) return {};
    UIExtensions::SetClickListener(_clickButton, [=, this] {
        run(DataUtils::ShowUserInfo(targetEventId, player->PlayerId, player->PlayerName, player->PlayerAvatarId,
                                    player->IsBot, player->RankOrder, Life()));
    });
    return _characterHolder->ShowHero(HeroLook::OfProfile(*player), Life());
}

COMPONENT(Podium);

void Podium::describe(engine::Fields<Podium>& f){FIELD_LIST(Podium, _characterHolders)}

Task<> Podium::Show(int targetEventId, RankRows rows) {
    BeginLife();
    co_await StopOnClose();
    std::vector<Task<>> places;  // side by side: a slow host is waited for once
    // All tasks are started in this loop and awaited only in the next one; awaiting them here
    // would load the places one after another.
    for (const Ref<TopRankCharacterHolder>& place : _characterHolders)
        places.push_back(ShowPlace(place, targetEventId, HolderOf(place->RankOrder(), rows)));
    for (const Task<>& place : places) co_await place;
}

Task<> Podium::ShowPlace(Ref<TopRankCharacterHolder> place, int targetEventId, RankRow row) {
    co_await StopOnClose();
    Ref<PVPPlayer> profile;
    if (row) profile = co_await ProfileOf(targetEventId, row);
    // Also called without a row, with a null profile and a score of 0, so that a place held before
    // is reset to its empty look.
    co_await place->SetTopRankCharacter(targetEventId, profile, row ? row->CurrentValue : 0);
}

}  // namespace Runtime
