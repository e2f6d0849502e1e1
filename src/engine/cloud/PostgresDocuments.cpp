/*
 * Serves documents from PostgreSQL by calling functions in its schema `game`, with the token as
 * their first argument. Calls go through onTheLine, which runs them on worker_ with a deadline and
 * tells onUnknownToken when the token is refused; ask and call wrap it for rows, write for
 * changes. Values travel as JSON with marked dates. Listening compares how often a channel was
 * heard and reads the document again when that has changed.
 */
#include "engine/cloud/PostgresDocuments.h"

#include "engine/cloud/MarkedDates.h"
#include "engine/json/Json.h"

namespace engine::cloud {
namespace {

using json::Value;
using Texts = PostgresLine::Texts;
using Deadline = PostgresLine::Deadline;

constexpr const char* UnknownToken = "GL001";
constexpr float SecondsBetweenNews = 0.1f, SecondsAfterAFailure = 2;

/// The collection and the id.
Texts placeOf(const std::string& path) {
    // The last slash parts them: a/b/c/d gives a/b/c and d.
    const size_t slash = path.rfind('/');
    return {path.substr(0, slash), path.substr(slash + 1)};
}

Value placeIn(const std::string& path) {
    const Texts place = placeOf(path);
    return Value::Object{{"collection", place[0]}, {"id", place[1]}};
}

Texts searchOf(const std::string& collection, const Query& query) {
    query.check();
    Value::Array filters;
    // `is` travels as its number, from 0 for Equal to 2 for LessOrEqual, so reordering Query::Is
    // would change what the database is asked.
    for (const Query::Filter& filter : query.filters)
        filters.push_back(Value::Object{{"field", filter.field}, {"is", int32_t(filter.is)}, {"value", filter.value}});
    Value search = Value::Object{{"filters", filters}};
    if (query.order) search.set("order", query.order->field);
    if (query.order) search.set("descending", query.order->descending);
    if (query.limit) search.set("limit", std::max(*query.limit, 0));
    return {collection, search.toJson()};
}

/// A stranger can store what is nested too deeply to be read. That is null then, and spoils no other row.
Value readRow(const std::string& text) {
    try {
        Value row = Value::parse(text);
        restoreDates(row);
        return row;
    } catch (const json::JsonError&) {
        return {};
    }
}

Value::Array callFunction(PostgresLine& line, const std::string& function, const std::string& token, Texts arguments,
                          Deadline deadline) {
    // Two arguments give $1, $2, $3, where $1 is the token; it is put in front only after the
    // arguments are counted. `function` goes into the statement as it stands, so it has to be a
    // fixed name.
    std::string places = "$1";
    for (size_t i = 0; i < arguments.size(); ++i) places += ", $" + std::to_string(i + 2);
    arguments.insert(arguments.begin(), token);
    Value::Array rows;
    for (const std::string& row : line.run("select * from game." + function + "(" + places + ")", arguments, deadline))
        rows.push_back(readRow(row));
    return rows;
}

}  // namespace

template <class Result>
Task<Result> PostgresDocuments::onTheLine(std::function<Result(Deadline)> work, float patience) {
    // Counted from before the work is handed over, so time spent waiting behind other work uses up
    // patience too.
    const Deadline deadline = Deadline::clock::now() + std::chrono::milliseconds(int(patience * 1000));
    // The token may be replaced during the wait, and a refusal concerns the one that was sent.
    const std::string usedToken = token;
    const Task<Result> answer = worker_.run([work, deadline] { return work(deadline); });
    // Looking up the host's name is the one thing that the line can't cut short.
    const auto isOver = [&] { return answer.isDone() || Deadline::clock::now() > deadline + std::chrono::seconds(1); };
    const Token life = life_.token();
    co_await waitUntil(isOver, life);
    if (!answer.isDone()) throw std::runtime_error("the hosted database is away: no answer in time");
    try {
        co_return co_await answer;
    } catch (const Refusal& refusal) {
        // When several calls are refused with the same old token, those that end after a new one
        // was put in no longer match and don't report it again.
        if (refusal.code == UnknownToken && usedToken == token && onUnknownToken) onUnknownToken();
        throw;
    }
}

Task<PostgresDocuments::Rows> PostgresDocuments::ask(const char* function, Texts arguments, float patience) {
    // The token is copied here, since the member may change while the worker runs. The rows are
    // shared, so handing them back copies no values.
    return onTheLine<Rows>(
        [this, function, token = token, arguments = std::move(arguments)](Deadline deadline) {
            return std::make_shared<Value::Array>(callFunction(line_, function, token, arguments, deadline));
        },
        patience);
}

Task<Value> PostgresDocuments::call(const char* function, Texts arguments, float patience) {
    const Rows rows = co_await ask(function, std::move(arguments), patience);
    co_return rows->empty() ? Value() : std::move(rows->front());
}

Task<Snapshot> PostgresDocuments::get(std::string path) {
    const Texts place = placeOf(path);
    const Rows rows = co_await ask("get", place);
    co_return Snapshot{place[1], !rows->empty(), rows->empty() ? Value() : std::move(rows->front())};
}

Task<Look> PostgresDocuments::getAll(std::vector<std::string> paths) {
    Value::Array places;
    for (const std::string& path : paths) places.push_back(placeIn(path));
    const Texts arguments{Value(places).toJson()};
    const Rows rows = co_await ask("look", arguments);
    // Row 0 is the serial, then one row follows for each path in the order asked; with too few
    // rows at() throws. [] means no document, and [fields] one that exists.
    Look look{{}, rows->at(0).integer()};
    for (size_t i = 0; i < paths.size(); ++i) {
        Value& row = rows->at(i + 1);
        const auto* found = row.as<Value::Array>();  // none: it can't be read, but it exists
        const bool exists = !found || !found->empty();
        look.documents.push_back({placeOf(paths[i])[1], exists, found && exists ? found->front() : Value()});
    }
    co_return look;
}

Task<> PostgresDocuments::write(Value::Array writes, int64_t serial) {
    const auto work = [this, token = token, serial, text = Value(std::move(writes)).toJson()](Deadline deadline) {
        // A write without a serial of its own takes that of an empty look made just before it, in
        // the same work and under the same deadline.
        const int64_t taken =
            serial == NextSerial ? callFunction(line_, "look", token, {"[]"}, deadline).at(0).integer() : serial;
        callFunction(line_, "write", token, {std::to_string(taken), text}, deadline);
    };
    return onTheLine<void>(work, Patience);
}

Task<> PostgresDocuments::setAll(Writes documents, int64_t serial) {
    Value::Array writes;
    for (const auto& [path, fields] : documents) {
        writes.push_back(placeIn(path));
        // An entry without `fields` stands for a removal.
        if (!fields.isNull()) writes.back().set("fields", withMarkedDates(fields));
    }
    return write(std::move(writes), serial);
}

Task<> PostgresDocuments::update(std::string path, Changes changes) {
    Value::Array list;
    for (const Change& change : changes)
        list.push_back(Value::Object{{"field", Value::Array(change.field.begin(), change.field.end())},
                                     {"value", withMarkedDates(change.value)},
                                     {"adds", change.isIncrement}});
    Value change = placeIn(path);
    change.set("changes", std::move(list));
    return write({std::move(change)}, NextSerial);
}

Task<std::vector<Snapshot>> PostgresDocuments::find(std::string collection, Query query) {
    const Rows rows = co_await ask("find", searchOf(collection, query));
    std::vector<Snapshot> found;
    // A row that couldn't be read is null, has no `fields` and is left out.
    for (Value& row : *rows)
        if (Value* fields = row.find("fields")) found.push_back({row["id"].text(), true, std::move(*fields)});
    co_return found;
}

Task<int64_t> PostgresDocuments::count(std::string collection, Query query) {
    const Value number = co_await call("count", searchOf(collection, query));
    co_return number.integer();
}

// ---- Listening

struct PostgresDocuments::Watch {
    std::string path, channel;
    // The connection on which the channel was asked for, and the count at the last comparison.
    int64_t connection = -1, heard = 0;
};

/// Also true at first and on each new connection: nobody has told what happened in between.
Task<bool> PostgresDocuments::hasChanged(std::shared_ptr<Watch> watch) {
    return onTheLine<bool>(
        [this, watch, token = token](Deadline deadline) {
            const int64_t heard = line_.heardOn(watch->channel);
            // A difference is enough: when the count goes from 4 to 6 between two calls, that is
            // one true, and the next call compares with 6.
            if (watch->connection == line_.number()) return std::exchange(watch->heard, heard) != heard;
            watch->channel = callFunction(line_, "listen", token, placeOf(watch->path), deadline).at(0).text();
            // Noted only after the call has worked, so a failed one is tried again next time.
            watch->connection = line_.number();
            return true;
        },
        Patience);
}

Task<> PostgresDocuments::listen(std::string path, Listener listener, Token stop) {
    const Token life = life_.token();
    const auto watch = std::make_shared<Watch>(path);
    // Throws when the client has ended, but is false when just this listener was stopped, which
    // still leads to stopListening.
    const auto isWanted = [&] { return life.throwIfCancelled(), !stop.isCancelled(); };
    ++listeners_[path];
    std::string told;
    for (bool isBehind = false; isWanted();) {
        std::optional<Snapshot> now;
        try {
            const bool isNews = co_await hasChanged(watch);
            if (isNews || isBehind) now = co_await get(path);
            isBehind = false;
        } catch (const std::exception&) {
            // When `get` fails, hasChanged has already used up the news, so the next round must
            // read even without any.
            isBehind = true;
        }
        // News can come without a difference, as after a new connection; comparing the JSON keeps
        // that from the listener.
        if (now && isWanted() && now->fields.toJson() != told) {
            told = now->fields.toJson();
            listener(*now);
        }
        // `stop` isn't passed, so the loop ends by its condition and stopListening is reached.
        co_await delay(isBehind ? SecondsAfterAFailure : SecondsBetweenNews);
    }
    co_await stopListening(path);
}

Task<> PostgresDocuments::stopListening(std::string path) {
    // Listeners to one path share its count: of two, the first to leave lowers it to 1 and changes
    // nothing else, and the second ends the listening.
    if (--listeners_[path] > 0) co_return;
    listeners_.erase(path);
    try {
        co_await ask("unlisten", placeOf(path));
    } catch (const std::exception&) {
        // A connection that broke listens to nothing.
    }
}

}  // namespace engine::cloud
