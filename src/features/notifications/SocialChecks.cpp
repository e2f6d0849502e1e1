// Invitations to sign in and to join the communities.
#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/config/RemoteGeneralConfig.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

/// The first stage is left in peace.
struct NotificationCheckInvitation : NotificationCheck {
    // A subclass names the message that tells of its answer. FinishedPrepareStage is shared,
    // because moving to another stage can lift the restriction in IsDue.
    explicit NotificationCheckInvitation(NotificationMessageType answered)
        : NotificationCheck(1, {}, {answered, FinishedPrepareStage}) {}

    // Says whether the invitation is still unanswered. It is asked only after the test of world
    // and stage has passed.
    virtual bool IsOpen() const = 0;

    bool IsDue() const override {
        const engine::Ref<PlayerWorldOperation> world = Player().PlayerWorldOperation;
        // World 1 with stage 1 gives false; world 1 with stage 2 and world 2 with stage 1 both
        // give true. Without a world operation nothing is due.
        return world && (world->CurrentWorldId() > 1 || world->CurrentStageId() >= 2) && IsOpen();
    }
};

struct NotificationCheckShouldLogin : NotificationCheckInvitation {
    NotificationCheckShouldLogin() : NotificationCheckInvitation(UpdatedUserId) {}
    // Signing in is the answer here, so the dot returns if the player is signed out again.
    bool IsOpen() const override { return !Get<AuthenticationManager>().IsAuthenticated(); }
};
NOTIFICATION_CHECK(ShouldLogin, NotificationCheckShouldLogin);

// A community that is switched off has no button, so its dot could never be put out.

struct NotificationCheckShouldJoinFacebook : NotificationCheckInvitation {
    NotificationCheckShouldJoinFacebook() : NotificationCheckInvitation(UpdatedOtherData) {}
    bool IsOpen() const override {
        // The claimed flag comes from the save and the switch from the remote config; both must
        // allow the invitation.
        return !Player().PlayerGeneralOperation->ClaimedFacebookJoin() &&
               Get<RemoteConfigManager>().GetSocialConfig().Facebook.Enable;
    }
};
NOTIFICATION_CHECK(ShouldFacebookJoin, NotificationCheckShouldJoinFacebook);

// Shares UpdatedOtherData with the Facebook check, so an answer to either one leads to a new look
// at both.
struct NotificationCheckShouldJoinDiscord : NotificationCheckInvitation {
    NotificationCheckShouldJoinDiscord() : NotificationCheckInvitation(UpdatedOtherData) {}
    bool IsOpen() const override {
        return !Player().PlayerGeneralOperation->ClaimedDiscordJoin() &&
               Get<RemoteConfigManager>().GetSocialConfig().Discord.Enable;
    }
};
NOTIFICATION_CHECK(ShouldDiscordJoin, NotificationCheckShouldJoinDiscord);

}  // namespace
}  // namespace Runtime
