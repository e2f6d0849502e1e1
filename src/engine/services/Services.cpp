/*
 * Builds the services and picks where documents, sign-in and the time come from: a hosted database
 * if its secret is set, else files on this machine. Each choice is a struct that owns its
 * documents and sign-in and provides them under their common interfaces. The remote configuration
 * and the server's time go through Http, the latter at an address that the game answers itself.
 */
#include "engine/services/Services.h"

#include "engine/assets/Catalogue.h"
#include "engine/cloud/LocalDocuments.h"
#include "engine/cloud/PostgresDocuments.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/HostedSignIn.h"
#include "engine/services/LocalSignIn.h"
#include "engine/text/Culture.h"

namespace engine {
namespace {

// An empty XDG_DATA_HOME counts as unset. Without HOME too, the path is relative to the working
// directory.
std::filesystem::path userData() {
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder) return folder;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local" / "share";
}

/// From the address in the settings, else from the game's own file.
Task<std::string> readRemoteConfig() {
    const std::string url = the<Settings>().text("remote.url");
    if (url.empty()) {
        co_await nextFrame();
        co_return the<Catalogue>().read("remote", ".json");
    }
    const HttpRequest request{.url = url};
    const HttpResponse response = co_await the<Http>().send(request);
    // Http returns answers of any status, so without this the text of an error page would be
    // parsed as the configuration.
    if (!response.isSuccess()) throw std::runtime_error("status " + std::to_string(response.status));
    co_return response.text;
}

// The time is put between the quotes as it is, so it must hold nothing that JSON would need
// escaped.
HttpResponse timeAnswer(const std::string& time) { return {200, R"({"Code":0,"Data":{"Time":")" + time + R"("}})"}; }

Task<HttpResponse> tellOwnTime(HttpRequest) { co_return timeAnswer(toText(DateTime::utcNow())); }

/// The first call also connects. Over a long way that alone takes longer than the request waits, so it goes on: the
/// next attempt finds the connection made.
Task<HttpResponse> tellHostsTime(HttpRequest request) {
    const Task<json::Value> time = the<cloud::PostgresDocuments>().call("time", {});
    const double end = the<FrameLoop>().realTime() + request.timeout;
    // Capturing by reference works because `time` and `end` live in this coroutine's frame until
    // the wait is over. The call can't be cut off here, so the loop's clock sets the limit: 10
    // seconds unless the request says otherwise.
    co_await waitUntil([&] { return time.isDone() || the<FrameLoop>().realTime() >= end; });
    if (!time.isDone()) throw std::runtime_error("the hosted database is away: no answer in time");
    co_return timeAnswer(time.result().text());
}

}  // namespace

// The order of the members matters: the sign-in is built on the documents, and the last two refer
// to both. They are destroyed the other way round.
struct Services::Local {
    explicit Local(const Folders& folders)
        : documents(folders.hosted / "documents.db"),
          signIn(folders.data / "sign-in.db", documents, askOnAccountPanel) {}

    cloud::LocalDocuments documents;
    LocalSignIn signIn;
    Provided<cloud::Client> providedDocuments{documents};
    Provided<SignIn> providedSignIn{signIn};
};

// The same order is needed as in Local. The sign-in gets the concrete database, while the rest of
// the game sees it as a cloud::Client. Its file has another name than the local one, so the two
// kinds of player on one device don't overwrite each other.
struct Services::Hosted {
    Hosted(const std::string& database, const Folders& folders)
        : documents(database), signIn(folders.data / "hosted-sign-in.db", *documents, askOnAccountPanel) {}

    Installed<cloud::PostgresDocuments> documents;
    HostedSignIn signIn;
    Provided<cloud::Client> providedDocuments{*documents};
    Provided<SignIn> providedSignIn{signIn};
};

Folders Folders::of(const Settings& settings) {
    return {settings.text("folder.data", userData() / "gravelot"),
            settings.text("folder.hosted", userData() / "gravelot-hosted")};
}

// Members are built in the order of the header, not of this list. readRemoteConfig is only handed
// over here; it runs with a fetch.
Services::Services(const Settings& settings, const Folders& folders)
    : settings_(settings),
      folders_(folders),
      device_(folders.data),
      preferences_(folders.data / "preferences.db"),
      filePreferences_(folders.data / "files.db"),
      remoteConfig_(readRemoteConfig),
      ads_(askOnTestPanel, {settings.flag("ads.no_fill"), settings.flag("ads.hidden_before_reward")}),
      store_(folders.hosted / "store.db", askOnTestPanel),
      tracking_(folders.data / "events.log") {
    Culture::select(settings.text("culture"));
    // Exactly one of the two is made. An entry for this secret in the settings file throws here,
    // and the services don't come up.
    if (const std::string database = settings.secret("hosted.database"); database.empty())
        local_ = std::make_unique<Local>(folders);
    else
        hosted_ = std::make_unique<Hosted>(database, folders);
    // Must follow the choice above, since it goes by `hosted_`. Callers ask the same address
    // either way.
    http_->answer("local:server-time", hosted_ ? tellHostsTime : tellOwnTime);
}

// Defined here because the unique_ptrs need the full Local and Hosted, which the header only
// declares.
Services::~Services() = default;

}  // namespace engine
