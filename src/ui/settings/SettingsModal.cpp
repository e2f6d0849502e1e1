/*
 * Runs the settings window: it wires the buttons and switches, shows or hides parts by sign-in
 * state and remote config, and opens further windows by message. BaseInitialize takes the social
 * config first, since the mail link and the community parts depend on it. Switch changes go into
 * the player's settings and are saved right away, with the volumes also passed on to AudioManager.
 * The first visit to a community grants gems and saves the claim before the link is opened.
 */
#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/config/RemoteGeneralConfig.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/util/Constants.h"
#include "core/util/UIExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/base/The.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/graphics/Text.h"
#include "engine/services/Device.h"
#include "engine/services/Links.h"
#include "engine/text/Format.h"
#include "ui/settings/HelpShiftManager.h"
#include "ui/settings/QualityGraphicModal.h"
#include "ui/settings/SupportMail.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

using engine::Button;
using engine::make;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;

// Looked up afresh at each call, so the static handlers of the switches can use it without holding
// the window.
PlayerSettingsOperation& Settings() { return *Get<SaveLoadManager>().PlayerSettingsOperation; }
PlayerGeneralOperation& General() { return *Get<SaveLoadManager>().PlayerGeneralOperation; }

// The default data is made anew for each call, so no two windows share one.
void Show(const char* modalId, Ref<IModalData> data = make<EmptyModalData>()) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage{modalId, data, true, true});
}

/// A place outside the game where players meet. The first visit is rewarded.
struct Community {
    int gems;
    ResourceEarnSourceType source;
    // Pointers to members let a single Join serve both communities; each pair must name the same
    // claim, or the reward would be checked against one and booked on the other.
    bool (PlayerGeneralOperation::*isClaimed)() const;
    void (PlayerGeneralOperation::*claim)();
};
const Community DISCORD = {Constants::REWARD_DISCORD_JOIN, ResourceEarnSourceType::JoinDiscord,
                           &PlayerGeneralOperation::ClaimedDiscordJoin, &PlayerGeneralOperation::ClaimJoinDiscord};
const Community FACEBOOK = {Constants::REWARD_FACEBOOK_JOIN, ResourceEarnSourceType::JoinFacebook,
                            &PlayerGeneralOperation::ClaimedFacebookJoin, &PlayerGeneralOperation::ClaimJoinFacebook};

/// What the player sets on this device, and the ways to the account, to gift codes and to help.
class SettingsModal : public BaseModal<EmptyModalData> {
public:
    // The three optional fields are tested for null before use; the others are dereferenced
    // without a test. A field that becomes optional here needs such a test as well.
    static void describe(engine::Fields<SettingsModal>& f) {
        using Self = SettingsModal;
        f.base<BaseModal<>>();
        f.field<&Self::_closeBtn>("_closeBtn");
        f.field<&Self::_languageBtn>("_languageBtn");
        f.field<&Self::_saveLoadButton>("_saveLoadButton");
        f.optional<&Self::_graphicQualityButton>("_graphicQualityButton");
        f.field<&Self::_redeemedCodeButton>("_redeemedCodeButton");
        f.field<&Self::_contactUsButton>("_contactUsButton");
        f.field<&Self::_helpCenterButton>("_helpCenterButton");
        f.field<&Self::_discordButton>("_discordButton");
        f.field<&Self::_facebookButton>("_facebookButton");
        f.field<&Self::_soundEffectToggle>("_soundEffectToggle");
        f.field<&Self::_musicToggle>("_musicToggle");
        f.field<&Self::_vibrateToggle>("_vibrateToggle");
        f.field<&Self::_versionText>("_versionText");
        f.field<&Self::_cheatObject>("_cheatObject");
        // Offered by name, since BindButtons gives it no listener.
        f.call<&Self::ToggleCheat>("ToggleCheat");
        f.optional<&Self::_currentQualityText>("_currentQualityText");
        f.optional<&Self::_rewardSignInContainer>("_rewardSignInContainer");
        f.field<&Self::_socialContainer>("_socialContainer");
        f.field<&Self::_discordContainer>("_discordContainer");
        f.field<&Self::_facebookContainer>("_facebookContainer");
        f.field<&Self::_subscribeDiscordObjects>("_subscribeDiscordObjects");
        f.field<&Self::_subscribedDiscordObjects>("_subscribedDiscordObjects");
        f.field<&Self::_subscribeFacebookObjects>("_subscribeFacebookObjects");
        f.field<&Self::_subscribedFacebookObjects>("_subscribedFacebookObjects");
    }

protected:
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        // A copy that stays with the window, because click handlers read the links and the mail
        // address from it later.
        _socialConfig = Get<RemoteConfigManager>().GetSocialConfig();
        BindButtons();
        BindSwitches();
        _cheatObject->setActive(engine::isDeveloperBuild());
        const std::string version = LocalizationManager::GetLocalize(LocalizeKeys::KEY_VERSION);
        _versionText->setText(engine::formatText(version, engine::Application::Version));

        const bool isSignedIn = Get<AuthenticationManager>().IsAuthenticated();
        // The hint at the sign-in reward is for players who are signed out and haven't received it
        // yet.
        if (_rewardSignInContainer)
            _rewardSignInContainer->setActive(!isSignedIn && !General().IsReceivedLoggedInRewards());
        _redeemedCodeButton->object().setActive(isSignedIn && Get<RemoteConfigManager>().GetEnableGiftCode());
        _helpCenterButton->object().setActive(HelpShiftManager::ENABLED());
        // MailLink is empty when the configured address isn't one plain address, for example two
        // joined by a comma; then there is nothing to open and the button is hidden.
        _contactUsButton->object().setActive(!MailLink().empty());
        UpdateUI();

        // The shared container shows when at least one community is enabled. With Discord on and
        // Facebook off, it and Discord's part show while Facebook's part is hidden.
        _socialContainer->setActive(_socialConfig.Discord.Enable || _socialConfig.Facebook.Enable);
        _discordContainer->setActive(_socialConfig.Discord.Enable);
        _facebookContainer->setActive(_socialConfig.Facebook.Enable);
        UpdateSocialUI();
        return {};
    }

private:
    void BindButtons() {
        const auto bind = [](const Ref<Button>& button, auto action) {
            UIExtensions::SetClickListener(button, action);
        };
        bind(_closeBtn, [] { Close(); });
        bind(_languageBtn, [] { Show(ModalIds::LANGUAGE); });
        bind(_saveLoadButton, [] { Show(ModalIds::SAVE_LOAD); });
        // The callback runs after the new quality is set, so UpdateUI puts the new name beside the
        // button while this window stays as it is otherwise.
        if (_graphicQualityButton)
            bind(_graphicQualityButton,
                 [this] { Show(ModalIds::GRAPHIC_QUALITY, make<QualityGraphicModalData>([this] { UpdateUI(); })); });
        bind(_redeemedCodeButton, [] {
            // Asked again at the click, because the button's visibility was settled when the
            // window was initialized.
            if (Get<AuthenticationManager>().IsAuthenticated()) Show(ModalIds::GIFT_CODE);
        });
        bind(_contactUsButton, [this] { engine::openUrl(MailLink()); });
        bind(_helpCenterButton, [] { HelpShiftManager::ShowFAQ(); });
        bind(_discordButton, [this] { Join(DISCORD, _discordButton->object(), _socialConfig.Discord.Url); });
        bind(_facebookButton, [this] { Join(FACEBOOK, _facebookButton->object(), _socialConfig.Facebook.Url); });
    }

    void ToggleCheat() { Get<engine::DeveloperScene>().toggle(); }

    // The volumes are numbers but the switches know only on and off, so whatever is above 0 shows
    // as on. SwitchToggle sets this first state before it attaches the actions, so opening the
    // window writes nothing back.
    void BindSwitches() {
        _soundEffectToggle->Initialize(Settings().SoundSettings() > 0, OnSoundSetting);
        _musicToggle->Initialize(Settings().MusicSettings() > 0, OnMusicSetting);
        _vibrateToggle->Initialize(Settings().VibrateSettings(), OnVibrateSetting);
    }

    static void OnSoundSetting(bool on) {
        // Off stores 0 and on stores the maximum: a volume in between isn't restored by switching
        // off and on again.
        Settings().SetSoundSettings(on ? AudioConstant::MAX_CONFIG_SOUND : 0);
        SaveVolumes();
    }
    static void OnMusicSetting(bool on) {
        Settings().SetMusicSettings(on ? AudioConstant::MAX_CONFIG_SOUND : 0);
        SaveVolumes();
        // Published last, when the new value is already set, saved and passed to AudioManager, so
        // receivers can read it.
        WorldMessenger::Publish(DataScope{}, UpdateMusicMessage{});
    }
    static void SaveVolumes() {
        Settings().SaveData();
        Get<AudioManager>().UpdateSettings(false);
    }
    static void OnVibrateSetting(bool on) {
        // Set before the vibration is requested, so that AudioManager can already go by the new
        // value.
        Settings().SetVibrateSettings(on);
        Get<AudioManager>().PlayMediumVibrate();
        Settings().SaveData();
    }

    void UpdateUI() {
        if (!_currentQualityText) return;
        const std::string key = LocalizeKeys::GetGraphicQuality(Settings().GraphicQuality());
        _currentQualityText->setText(LocalizationManager::GetLocalize(key));
    }

    // Each community has two sets of objects, and exactly one set is switched on, depending on
    // whether its reward has been claimed.
    void UpdateSocialUI() {
        const auto show = [](const auto& before, const auto& after, bool isJoined) {
            for (const Ref<Object>& object : before) object->setActive(!isJoined);
            for (const Ref<Object>& object : after) object->setActive(isJoined);
        };
        show(_subscribeDiscordObjects, _subscribedDiscordObjects, General().ClaimedDiscordJoin());
        show(_subscribeFacebookObjects, _subscribedFacebookObjects, General().ClaimedFacebookJoin());
    }

    void Join(const Community& community, const Object& button, const std::string& url) {
        // Only an unclaimed reward is granted. Gems and claim are both booked before the one save,
        // so they are stored together, and the claim must precede UpdateSocialUI, which reads it.
        // A second click skips all this and goes straight to the link.
        if (!(General().*community.isClaimed)()) {
            const ResourceData gems(MoneyType::Gem, community.gems);
            const ResourceRows granted =
                Get<SaveLoadManager>().PlayerResourceOperation->AddResource(gems, community.source);
            (General().*community.claim)();
            Get<SaveLoadManager>().Save(false, false);
            DataUtils::DisplayRewards(granted, button.position());
            UpdateSocialUI();
        }
        // The link comes from the remote config; an empty one or one with another scheme opens
        // nothing.
        if (url.starts_with("https://")) engine::openUrl(url);
    }

    std::string MailLink() const {
        // Without a user, or with an anonymous one, the mail gets an empty user ID; the device ID
        // is passed in either case.
        const auto user = Get<AuthenticationManager>().CurrentUser();
        return SupportMail::Link(_socialConfig.SupportEmail, engine::Application::Version,
                                 user && !user->isAnonymous ? user->id : "", engine::the<engine::Device>().uniqueId());
    }

    Ref<Button> _closeBtn, _languageBtn, _saveLoadButton, _graphicQualityButton, _redeemedCodeButton, _contactUsButton,
        _helpCenterButton, _discordButton, _facebookButton;
    Ref<SwitchToggle> _soundEffectToggle, _musicToggle, _vibrateToggle;
    Ref<Text> _versionText, _currentQualityText;
    Ref<Object> _cheatObject, _rewardSignInContainer, _socialContainer, _discordContainer, _facebookContainer;
    std::vector<Ref<Object>> _subscribeDiscordObjects, _subscribedDiscordObjects, _subscribeFacebookObjects,
        _subscribedFacebookObjects;
    SocialRemoteConfig _socialConfig;
};
COMPONENT(SettingsModal);

}  // namespace
}  // namespace Runtime
