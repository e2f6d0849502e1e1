/*
 * Gathers the out-of-line helpers of the base headers: readable type names, the throwing of
 * reference errors, and the log. Every message passes through one function that counts troubles
 * and hands the text to a replaceable sink under a lock.
 */
#include <cxxabi.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>

#include "engine/base/Error.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/The.h"
#include "engine/base/TypeName.h"

namespace engine {

std::string typeName(const std::type_info& type) {
    int status = 0;
    // The demangler allocates with malloc, so the text must go back through free. If it fails, the
    // raw name is used.
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? text.get() : type.name();
}

std::string shortTypeName(const std::type_info& type) {
    std::string name = typeName(type);
    size_t colon = name.rfind("::");
    return colon == std::string::npos ? name : name.substr(colon + 2);
}

void throwNullReference(const std::type_info& type) {
    throw NullReference("an empty reference was used: " + typeName(type));
}

void throwMissingService(const std::type_info& type) {
    throw NullReference("no such service is running: " + typeName(type));
}

// Must be called inside a catch block, as it logs the exception being handled.
void reportListenerFailure() { log::exception("a listener failed"); }

namespace log {
namespace {

void print(Level level, std::string_view message) {
    static const char* const names[] = {"info", "warning", "error"};
    // A string_view need not end in a zero, so its length is passed along.
    std::fprintf(stderr, "%s: %.*s\n", names[int(level)], int(message.size()), message.data());
}

Sink currentSink = print;
std::atomic<int> troubleCount = 0;
std::recursive_mutex lock;  // sound, network and stores log from threads of their own; a sink may log as well

void write(Level level, std::string_view message) {
    // Counted before the sink is asked, so troubles() also grows when no sink is set.
    if (level != Level::Info) ++troubleCount;
    const std::lock_guard guard(lock);
    if (currentSink) currentSink(level, message);
}

}  // namespace

void info(std::string_view message) { write(Level::Info, message); }
void warning(std::string_view message) { write(Level::Warning, message); }
void error(std::string_view message) { write(Level::Error, message); }
void exception(std::string_view where) { exception(where, std::current_exception()); }

void exception(std::string_view where, std::exception_ptr failure) {
    std::string text(where);
    try {
        std::rethrow_exception(failure);
    } catch (const Cancelled&) {
        return;
    } catch (const std::exception& problem) {
        text.append(": ").append(problem.what());
    } catch (...) {
        text.append(": unknown failure");
    }
    error(text);
}

Sink setSink(Sink sink) {
    const std::lock_guard guard(lock);
    // Hands back the previous sink, so a caller can restore it. Because of the lock, no other
    // thread is still inside it by then.
    std::swap(currentSink, sink);
    return sink;
}

int troubles() { return troubleCount; }

}  // namespace log
}  // namespace engine
