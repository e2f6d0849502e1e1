#include "engine/services/Services.h"

#include "engine/assets/Catalogue.h"
#include "engine/text/Culture.h"

namespace engine {
namespace {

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
    if (!response.isSuccess()) throw std::runtime_error("status " + std::to_string(response.status));
    co_return response.text;
}

Task<HttpResponse> tellTime(HttpRequest) {
    co_return HttpResponse{200, R"({"Code":0,"Data":{"Time":")" + toText(DateTime::utcNow()) + R"("}})"};
}

}  // namespace

Folders Folders::of(const Settings& settings) {
    return {settings.text("folder.data", userData() / "gravelot"),
            settings.text("folder.hosted", userData() / "gravelot-hosted")};
}

Services::Services(const Settings& settings, const Folders& folders)
    : settings_(settings),
      device_(folders.data),
      preferences_(folders.data / "preferences.db"),
      filePreferences_(folders.data / "files.db"),
      remoteConfig_(readRemoteConfig),
      documents_(folders.hosted / "documents.db"),
      ads_(askOnTestPanel, {settings.flag("ads.no_fill"), settings.flag("ads.hidden_before_reward")}),
      store_(folders.hosted / "store.db", askOnTestPanel),
      signIn_(folders.data / "sign-in.db", documents_, askOnAccountPanel),
      tracking_(folders.data / "events.log") {
    Culture::select(settings.text("culture"));
    http_->answer("local:server-time", tellTime);
}

}  // namespace engine
