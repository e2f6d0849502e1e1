/*
 * Builds checked paths for documents and collections and supplies what a client can share between
 * databases: single writes, new ids and a listener that polls. Document and Collection hold a
 * pointer to their client, which must outlive their use, and hand it their calls with the path
 * they have built. Listening goes on after the call that began it, until its token or the client's
 * life_ is cancelled.
 */
#include "engine/cloud/Documents.h"

#include <algorithm>
#include <stdexcept>

#include "engine/number/Random.h"
#include "engine/task/Scheduler.h"

namespace engine::cloud {
namespace {

constexpr float SecondsBetweenLooks = 0.5f;

const std::string& checked(const std::string& name) {
    if (!isName(name)) throw std::invalid_argument("\"" + name + "\" can't name a document or collection");
    return name;
}

std::string newId() {
    constexpr std::string_view Signs = "0123456789abcdefghijklmnopqrstuv";
    std::string id;
    // The 32 signs divide the 256 values of a byte evenly, so each is equally likely: 37 gives 37
    // % 32 = 5, the sign '5'.
    for (const uint8_t chance : strongRandom(20)) id += Signs[chance % Signs.size()];
    return id;
}

// Both are taken by value, since this coroutine outlives the call of `add`. A write that fails
// throws here, and no id is answered.
Task<std::string> idOnceStored(Task<> write, std::string id) {
    co_await write;
    co_return id;
}

Task<std::optional<Snapshot>> tryGet(Client& client, std::string path) {
    try {
        co_return co_await client.get(std::move(path));
    } catch (const std::exception&) {
        co_return std::nullopt;  // the next look may get through
    }
}

}  // namespace

bool isName(std::string_view name) {
    const bool isPlain = std::ranges::none_of(name, [](char c) { return uint8_t(c) < ' ' || c == '/'; });
    return isPlain && !name.empty() && name != "." && name != "..";
}

bool Query::canAskFor(const json::Value& value) {
    const auto* text = value.as<std::string>();
    return text ? text->size() <= LongestText : value.as<json::Value::Number>() != nullptr;
}

void Query::check() const {
    for (const Filter& filter : filters)
        if (!canAskFor(filter.value)) throw std::invalid_argument("no query can ask for this " + filter.field);
}

Change increment(FieldPath field, int64_t by) { return {std::move(field), by, true}; }

Task<> Client::set(std::string path, json::Value fields) {
    Writes one;
    one.emplace_back(std::move(path), std::move(fields));
    return setAll(std::move(one), NextSerial);
}

Task<> Client::listen(std::string path, Listener listener, Token stop) {
    const Token life = life_.token();
    std::string told;
    while (true) {
        const std::optional<Snapshot> snapshot = co_await tryGet(*this, path);
        stop.throwIfCancelled();
        // The client may have ended during the wait. `life` is a copy made at the start, so it can
        // be asked before `this` is used again.
        life.throwIfCancelled();
        // A look that failed repeats `told`, so it counts as no change and the empty optional
        // isn't dereferenced. No JSON text is empty, so the first look that succeeds is told, even
        // of a missing document.
        if (const std::string now = snapshot ? snapshot->fields.toJson() : told; now != told) {
            told = now;
            listener(*snapshot);
        }
        co_await delay(SecondsBetweenLooks, stop);
        life.throwIfCancelled();
    }
}

void Document::listen(Listener listener, Token stop) const { run(client_->listen(path_, std::move(listener), stop)); }

Task<std::string> Collection::add(json::Value fields) const {
    const std::string id = newId();
    return idOnceStored(document(id).set(std::move(fields)), id);
}

Collection::Collection(Client& client, const std::string& parent, const std::string& name)
    : client_(&client), path_(parent.empty() ? checked(name) : parent + "/" + checked(name)) {}

Document Collection::document(const std::string& id) const { return {*client_, path_ + "/" + checked(id)}; }

Collection Document::collection(const std::string& name) const { return {*client_, path_, name}; }

}  // namespace engine::cloud
