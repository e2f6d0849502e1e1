/*
 * Answers a request either through a handler registered for exactly its address or over curl, on
 * one of a fixed set of workers used in turn. The coroutine in send waits for the worker's task,
 * while talk blocks the worker's thread until curl is through. Both sides hold one Abort record by
 * shared pointer; through it a cancelled wait or the end of Http reaches curl's progress callback,
 * which stops the transfer.
 */
#include "engine/services/Http.h"

#include <curl/curl.h>

namespace engine {
namespace {

// In bytes: an answer of exactly 1,048,576 still passes, one byte more fails the request.
constexpr size_t LongestAnswer = 1 << 20;

/// Shared between the waiting routine, which may be cancelled, and the thread that talks to the server.
struct Abort {
    std::shared_ptr<std::atomic<bool>> closing;
    std::atomic<bool> cancelled = false;
};

// Returning less than `count` makes curl end the transfer with an error, so an answer that is too
// long becomes an exception in talk and not a text cut short.
size_t receive(char* bytes, size_t, size_t count, void* target) {
    auto& text = *static_cast<std::string*>(target);
    if (text.size() + count > LongestAnswer) return 0;
    text.append(bytes, count);
    return count;
}

// Curl calls this again and again, also while no bytes move; anything but 0 aborts the transfer.
int progress(void* target, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    const auto& abort = *static_cast<Abort*>(target);
    return abort.cancelled || *abort.closing;
}

HttpResponse talk(const HttpRequest& request, Abort& abort) {
    const std::unique_ptr<CURL, void (*)(CURL*)> owner(curl_easy_init(), curl_easy_cleanup);
    CURL* curl = owner.get();
    if (!curl) throw std::runtime_error("no request could be made");
    HttpResponse response;
    curl_slist* headers = nullptr;
    if (!request.body.empty()) headers = curl_slist_append(headers, ("Content-Type: " + request.contentType).c_str());
    if (!request.useCache) headers = curl_slist_append(headers, "Cache-Control: no-cache, no-store");
    // Curl keeps only the pointer to the list, so the list has to live until the transfer is over.
    const std::unique_ptr<curl_slist, void (*)(curl_slist*)> headerOwner(headers, curl_slist_free_all);

    curl_easy_setopt(curl, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, long(!request.keepAlive));
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
    // Curl must not use signals for its time-outs, since this runs on threads beside the game's
    // own.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &response.text);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, progress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &abort);
    // Curl doesn't copy the body; `request` outlives the call. The size is given first, so a zero
    // byte inside the body doesn't end it. These options alone would make it a POST, but
    // CURLOPT_CUSTOMREQUEST keeps the method's name.
    if (!request.body.empty()) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, long(request.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.c_str());
    }
    const CURLcode result = curl_easy_perform(curl);
    if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    response.status = int(status);
    return response;
}

}  // namespace

Http::Http() : closing_(std::make_shared<std::atomic<bool>>(false)) { curl_global_init(CURL_GLOBAL_DEFAULT); }

// This body runs before the members are destroyed, so the flag is already up when the workers go.
Http::~Http() { *closing_ = true; }

Task<HttpResponse> Http::send(HttpRequest request, Token token) {
    if (const auto handler = handlers_.find(request.url); handler != handlers_.end()) {
        // A copy, because answer() may replace the entry while this coroutine waits for the next
        // frame.
        const Handler answer = handler->second;
        co_await nextFrame(token);
        co_return co_await answer(request);
    }
    if (!request.url.starts_with("https://")) throw std::runtime_error("only https addresses are asked");
    const auto abort = std::make_shared<Abort>();
    abort->closing = closing_;
    const auto call = [request, abort] { return talk(request, *abort); };
    const Task<HttpResponse> answer = workers_[next_++ % Lines].run(call);
    const auto isDone = [answer] { return answer.isDone(); };
    try {
        co_await waitUntil(isDone, token);
    } catch (const Cancelled&) {
        // The worker may still be inside talk here. It shares `abort` and has its own copy of the
        // request, so the caller can leave at once.
        abort->cancelled = true;
        throw;
    }
    co_return answer.result();
}

}  // namespace engine
