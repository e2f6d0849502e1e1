/*
 * Fetches the server's time and stores its offset from the device clock in TimeManager.
 * CheckConnectionAsync uses the same fetch as a connection test, and a success is remembered, so
 * later callers get their answer at once. onUpdate watches the device clock and starts over when
 * it jumps.
 */
#include "ui/common/NetworkChecker.h"

#include <cmath>

#include "core/Get.h"
#include "core/config/APIUrl.h"
#include "core/l10n/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"
#include "engine/json/Value.h"
#include "engine/services/Http.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {

using engine::DateTime;

COMPONENT(NetworkChecker);

namespace {

constexpr float TIME_OUT = 5;
constexpr double SECONDS_OF_A_JUMP = 60;

DateTime ReadTime(const std::string& answer) {
    DateTime time;
    engine::fromText(engine::json::Value::parse(answer)["Data"]["Time"].text(), time);
    // A time still at its default after parsing counts as missing. The exception is caught in
    // FetchServerTime, so the clock is left untouched.
    if (time == DateTime()) throw std::runtime_error("the server told no time");
    return time;
}

}  // namespace

engine::Task<bool> NetworkChecker::CheckConnectionAsync(engine::Token asker) {
    if (_fetchedSucceed) co_return true;
    // A new request starts only when none is running; callers arriving meanwhile await the same
    // one.
    if (_fetch.isDone()) _fetch = FetchServerTime();
    co_await _fetch;
    if (!_fetchedSucceed && !asker.isCancelled()) {
        ConfirmActionModal::Ask(
            engine::make<ConfirmActionData>(LocalizationManager::GetLocalize("notification"),
                                            LocalizationManager::GetLocalize("check_your_internet_connection")));
    }
    co_return _fetchedSucceed;
}

void NetworkChecker::onUpdate() {
    // Both clocks advance together, so this difference is steady unless one of them is disturbed.
    const double ahead = double(DateTime::utcNow().unixSeconds()) - engine::the<engine::FrameLoop>().realTime();
    // Compared with the previous frame only: a shift of 90 seconds at once counts, slow drift
    // never adds up.
    const bool hasJumped = std::abs(ahead - std::exchange(_deviceAhead, ahead)) > SECONDS_OF_A_JUMP;
    if (!hasJumped || !_fetchedSucceed || !_fetch.isDone()) return;
    _fetchedSucceed = false;  // without an answer now, the next online window asks again
    _fetch = FetchServerTime();
}

engine::Task<> NetworkChecker::FetchServerTime() {
    const double start = engine::the<engine::FrameLoop>().realTime();
    const engine::HttpRequest request{
        .url = APIUrl::GET_SERVER_TIME(), .keepAlive = false, .useCache = false, .timeout = TIME_OUT};
    try {
        const engine::HttpResponse response = co_await engine::the<engine::Http>().send(request, destroyToken());
        if (!response.isSuccess()) co_return;
        const double passed = engine::the<engine::FrameLoop>().realTime() - start;
        // The answer is as old as the request took: 12:00:00 received after 2 seconds becomes
        // 12:00:02.
        const DateTime serverTime = ReadTime(response.text) + engine::TimeSpan::fromSeconds(passed);
        auto& clock = Get<TimeManager>();
        // Positive when the device is behind: a device 10 seconds slow gives 10.
        clock.ServerTimeDeltaInSeconds = (serverTime - DateTime::utcNow()).totalSeconds();
        clock.HasServerTime = true;
        _fetchedSucceed = true;
    } catch (const std::exception& problem) {
        engine::log::error(std::string("[Err Fetch] ") + problem.what());
    }
}

}  // namespace Runtime
