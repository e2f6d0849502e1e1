#pragma once
#include <filesystem>
#include <memory>

#include "engine/base/The.h"
#include "engine/cloud/Documents.h"
#include "engine/localize/Strings.h"
#include "engine/services/Ads.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/Notifications.h"
#include "engine/services/RemoteConfig.h"
#include "engine/services/Settings.h"
#include "engine/services/SignIn.h"
#include "engine/services/Store.h"
#include "engine/services/Tracking.h"
#include "engine/store/KeyValueStore.h"

namespace engine {

/// Where a game keeps its files. Two games with different data folders and one hosted folder are two players.
struct Folders {
    std::filesystem::path data;    ///< of the player on this device
    std::filesystem::path hosted;  ///< what a server would hold

    /// By the settings "folder.data" and "folder.hosted", else where the system keeps its users' data.
    static Folders of(const Settings& settings);
};

/// Everything around the game that is neither drawn nor heard: stores, texts, network and device. Needs a Core and a
/// Catalogue. Reach each one by its type, such as `the<Preferences>()` or `the<cloud::Client>()`.
class Services {
public:
    Services(const Settings& settings, const Folders& folders);
    ~Services();

private:
    struct Local;
    struct Hosted;

    Installed<Settings> settings_;
    Installed<Folders> folders_;
    Installed<Strings> strings_;
    Installed<Device> device_;
    Installed<Preferences> preferences_;
    Installed<FilePreferences> filePreferences_;
    Installed<Http> http_;
    Installed<RemoteConfig> remoteConfig_;

    // Documents, sign-in and the time come from one of the two.
    std::unique_ptr<Local> local_;
    std::unique_ptr<Hosted> hosted_;
    TestAds ads_;
    Provided<Ads> providedAds_{ads_};
    TestStore store_;
    Provided<Store> providedStore_{store_};
    DesktopNotifications notifications_;
    Provided<Notifications> providedNotifications_{notifications_};
    TrackingLog tracking_;
    Provided<Analytics> providedAnalytics_{tracking_};
    Provided<Attribution> providedAttribution_{tracking_};
    Provided<CrashReports> providedCrashReports_{tracking_};
};

}  // namespace engine
