#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/task/Worker.h"

namespace engine {

struct HttpRequest {
    std::string url = "";
    std::string method = "GET";
    std::string body = "";
    std::string contentType = "application/json; charset=utf-8";
    bool keepAlive = true;
    bool useCache = true;
    float timeout = 10;  ///< seconds
};

struct HttpResponse {
    int status = 0;
    std::string text;
    bool isSuccess() const { return status >= 200 && status < 300; }
};

/// Requests to servers. An answer of any status is an answer; no connection, a refusal or a time-out fails the task.
/// Only "https:" addresses are asked, with their certificates checked, and those that the game answers itself.
class Http {
public:
    using Handler = std::function<Task<HttpResponse>(HttpRequest)>;

    Http();
    ~Http();  ///< gives up what still runs

    /// Answers an address inside the game, such as "local:server-time".
    void answer(const std::string& url, Handler handler) { handlers_[url] = std::move(handler); }
    Task<HttpResponse> send(HttpRequest request, Token token = {});

private:
    static constexpr size_t Lines = 4;  ///< requests at one time

    std::map<std::string, Handler> handlers_;
    std::shared_ptr<std::atomic<bool>> closing_;
    Worker workers_[Lines];
    size_t next_ = 0;
};

}  // namespace engine
