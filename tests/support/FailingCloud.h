/*
 * Takes the place of the client registered before it and passes requests on to that one. Each
 * request first goes through pass(), which asks `fails` and either throws or hands over the
 * wrapped client. Answers to reads then go through afterwards(), which can hold them back; writes
 * skip that step.
 */
#pragma once
#include "engine/base/The.h"
#include "engine/cloud/Documents.h"

/// Stands before the game's database while it lives, and fails the requests that a test chooses.
struct FailingCloud final : engine::cloud::Client {
    enum class Request { Get, Set, Update, Remove, Find, Count };

    std::function<bool(Request, const std::string& path)> fails = [](Request, const std::string&) { return false; };
    float secondsOfDocument = 0;       ///< how long a single one takes to be read or changed
    bool isSilent = false;             ///< what is read meanwhile is answered only afterwards
    std::vector<std::string> written;  ///< the paths of the whole writes that went through

    // Replaces the former rule instead of adding to it; secondsOfDocument and isSilent stay as
    // they are.
    void fail(Request chosen) {
        fails = [chosen](Request request, const std::string&) { return request == chosen; };
    }
    void mend() {
        fails = [](Request, const std::string&) { return false; };
    }

    engine::Task<engine::cloud::Snapshot> get(std::string path) override {
        // The delay comes first, so the rule that counts is the one in force when it ends.
        if (secondsOfDocument > 0) co_await engine::delay(secondsOfDocument);
        co_return co_await afterwards(pass(Request::Get, path).get(path));
    }
    engine::Task<engine::cloud::Look> getAll(std::vector<std::string> paths) override {
        for (const std::string& path : paths) pass(Request::Get, path);
        return afterwards(inner_.getAll(paths));
    }
    engine::Task<> setAll(engine::cloud::Writes documents, int64_t serial) override {
        // Every path is asked about before anything is passed on, so one refused document keeps
        // back the whole batch and `written` stays as it was.
        for (const auto& [path, fields] : documents) pass(fields.isNull() ? Request::Remove : Request::Set, path);
        for (const auto& [path, fields] : documents) written.push_back(path);
        return inner_.setAll(documents, serial);
    }
    engine::Task<> update(std::string path, engine::cloud::Changes changes) override {
        if (secondsOfDocument > 0) co_await engine::delay(secondsOfDocument);
        co_await pass(Request::Update, path).update(path, std::move(changes));
    }
    engine::Task<std::vector<engine::cloud::Snapshot>> find(std::string path, engine::cloud::Query query) override {
        return afterwards(pass(Request::Find, path).find(path, std::move(query)));
    }
    engine::Task<int64_t> count(std::string path, engine::cloud::Query query) override {
        return afterwards(pass(Request::Count, path).count(path, std::move(query)));
    }

private:
    template <class T>
    engine::Task<T> afterwards(engine::Task<T> request) const {
        // A request that throws leaves here at once, even while isSilent is set.
        T answer = co_await request;
        co_await engine::waitUntil([this] { return !isSilent; });
        co_return answer;
    }
    Client& pass(Request request, const std::string& path) const {
        if (fails(request, path)) throw std::runtime_error("refused on purpose");
        return inner_;
    }

    // Must stay declared before provided_: members are set up in this order, and the lookup has to
    // happen before this object takes the client's place.
    Client& inner_ = engine::the<Client>();
    const engine::Provided<Client> provided_{*this};
};
