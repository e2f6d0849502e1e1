/*
 * Keeps documents as JSON texts in an SQLite file and answers queries from a second table with
 * their searchable values. The public calls hand their work to worker_, and those that need
 * several statements wrap them in a transaction, which write and erase count on rather than open
 * themselves. Search turns a query into one statement. Both tables must change together, or
 * queries would miss documents or find removed ones.
 */
#include "engine/cloud/LocalDocuments.h"

#include <algorithm>
#include <stdexcept>

#include "engine/cloud/MarkedDates.h"

namespace engine::cloud {
namespace {

using json::Value;

// Walks to the object that holds the last name, making missing ones on the way, and sets the value
// there. On {} the path a, b with an increment of 5 first gives {"a": {}}, then b = 0 + 5. The
// path needs at least one name.
void applyTo(const Change& change, Value& fields) {
    const FieldPath& path = change.field;
    Value* target = &fields;
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        if (!target->find(path[i])) target->set(path[i], Value::Object());
        target = target->find(path[i]);
    }
    const Value& old = (*target)[path.back()];
    // Unsigned sums wrap around at the ends of the range, where signed ones would be undefined.
    // The base is taken out before `set` writes over `old`.
    const uint64_t base = old.as<Value::Number>() ? uint64_t(old.integer()) : 0;
    target->set(path.back(), change.isIncrement ? int64_t(base + uint64_t(change.value.integer())) : change.value);
}

std::string lastName(const std::string& path) { return path.substr(path.rfind('/') + 1); }

/// Every value that a query can ask for stands once more in the table `searched`. Each document has a row without a
/// field there, by which a query without filters finds it.
constexpr const char* Schema =
    "create table if not exists documents (path text primary key, fields text not null) without rowid;"
    "create table if not exists searched (path text, field text, collection text, value, primary key (path, field)) "
    "without rowid;"
    "create index if not exists searched_by_value on searched (collection, field, value);"
    "select path, fields from documents limit 0;"
    "select path, field, collection, value from searched limit 0";

/// Everything is bound as a text.
std::string placeFor(const Value& value) { return value.as<Value::Number>() ? "cast(? as numeric)" : "?"; }

/// The statement for the paths that a query finds. It walks the index of the first field and looks the others up.
struct Search {
    // The values must follow the order of the question marks, so both grow together. `level` > 3
    // with a limit of 10 gives f0.collection = ? and f0.field = ? and f0.value > cast(? as
    // numeric) and typeof(f0.value) <> 'text', with the values collection, level, 3, 10.
    Search(const std::string& collection, const Query& query) {
        const std::string first = query.filters.empty() ? "" : query.filters.front().field;
        conditions = "f0.collection = ?";
        values = {collection};
        rowOf(first);
        for (const Query::Filter& filter : query.filters) add(filter);
        std::string order;
        // Ordering by a further field joins its row, so documents without that field drop out.
        // This has to come before `tables` and `conditions` are read below.
        if (query.order) order = rowOf(query.order->field) + (query.order->descending ? ".value desc, " : ".value, ");
        statement = "select f0.path from " + tables + " where " + conditions + " order by " + order + "f0.path limit ?";
        // SQLite takes -1 as no limit; a negative limit in the query becomes 0 and finds nothing.
        values.push_back(std::to_string(query.limit ? std::max(*query.limit, 0) : -1));
    }

    // Answers the name of the row for a field and joins it at its first use, so two filters on one
    // field test the same row. SQLite keeps the order of a cross join, so f0 stays the outer loop.
    std::string rowOf(const std::string& field) {
        const size_t number = size_t(std::ranges::find(fields, field) - fields.begin());
        const std::string row = "f" + std::to_string(number);
        if (number < fields.size()) return row;
        fields.push_back(field);
        tables += number == 0 ? "searched f0" : " cross join searched " + row + " on " + row + ".path = f0.path";
        conditions += " and " + row + ".field = ?";
        values.push_back(field);
        return row;
    }

    void add(const Query::Filter& filter) {
        // In the order of Query::Is, whose number is the index.
        constexpr const char* Signs[] = {" = ", " > ", " <= "};
        const std::string value = rowOf(filter.field) + ".value";
        // SQLite sorts numbers below texts, so without the check of the type `> 5` would also let
        // texts through, and `<= 'm'` numbers.
        conditions += " and " + value + Signs[int(filter.is)] + placeFor(filter.value) + " and typeof(" + value +
                      (filter.value.as<std::string>() ? ") = 'text'" : ") <> 'text'");
        values.push_back(filter.value.text());
    }

    std::string statement, tables, conditions;
    std::vector<std::string> fields, values;
};

}  // namespace

LocalDocuments::LocalDocuments(const std::filesystem::path& file) : file_(file, Schema) {}

std::optional<Value> LocalDocuments::read(const std::string& path) {
    std::optional<Value> fields;
    file_.run("select fields from documents where path = ?", {path}, [&](const Database::Row& row) {
        fields = Value::parse(row[0]);
        restoreDates(*fields);
    });
    return fields;
}

Snapshot LocalDocuments::snapshotOf(const std::string& path) {
    std::optional<Value> fields = read(path);
    return {lastName(path), fields.has_value(), fields ? std::move(*fields) : Value()};
}

void LocalDocuments::write(const std::string& path, const Value& fields) {
    // The old rows go first, or fields that the new document lacks would still be found.
    erase(path);
    file_.run("insert into documents values (?, ?)", {path, withMarkedDates(fields).toJson()});
    const std::string collection = path.substr(0, path.rfind('/'));
    const auto makeSearchable = [&](const std::string& field, const Value& value) {
        const std::string statement = "replace into searched values (?, ?, ?, " + placeFor(value) + ")";
        file_.run(statement.c_str(), {path, field, collection, value.text()});
    };
    makeSearchable("", 0);
    if (const auto* members = fields.as<Value::Object>())
        for (const auto& [field, value] : *members)
            if (Query::canAskFor(value)) makeSearchable(field, value);
}

void LocalDocuments::erase(const std::string& path) {
    file_.run("delete from documents where path = ?", {path});
    file_.run("delete from searched where path = ?", {path});
}

std::vector<std::string> LocalDocuments::findPaths(const std::string& collection, const Query& query) {
    query.check();
    const Search search(collection, query);
    std::vector<std::string> paths;
    file_.run(search.statement.c_str(), {search.values.begin(), search.values.end()},
              [&](const Database::Row& row) { paths.emplace_back(row[0]); });
    return paths;
}

Task<Snapshot> LocalDocuments::get(std::string path) {
    return worker_.run([this, path] { return snapshotOf(path); });
}

Task<Look> LocalDocuments::getAll(std::vector<std::string> paths) {
    return worker_.run([this, paths] {
        Look look;
        file_.transaction([&] {
            for (const std::string& path : paths) look.documents.push_back(snapshotOf(path));
        });
        return look;
    });
}

/// Without a network nothing is delayed, and serials are not needed.
Task<> LocalDocuments::setAll(Writes documents, int64_t) {
    return worker_.run([this, documents = std::move(documents)] {
        file_.transaction([&] {
            for (const auto& [path, fields] : documents) fields.isNull() ? erase(path) : write(path, fields);
        });
    });
}

Task<> LocalDocuments::update(std::string path, Changes changes) {
    return worker_.run([this, path, changes] {
        // Reading and writing in one transaction keeps a change by another player from being lost
        // in between. Changes build on each other: 1 with increments of 2 and 3 becomes 6.
        file_.transaction([&] {
            std::optional<Value> fields = read(path);
            if (!fields) throw std::runtime_error("there is no document " + path);
            for (const Change& change : changes) applyTo(change, *fields);
            write(path, *fields);
        });
    });
}

Task<std::vector<Snapshot>> LocalDocuments::find(std::string collection, Query query) {
    return worker_.run([this, collection, query] {
        std::vector<Snapshot> found;
        // The transaction covers the search and the reads, so a path that was found still has its
        // document when value() asks for it.
        file_.transaction([&] {
            for (const std::string& path : findPaths(collection, query))
                found.push_back({lastName(path), true, read(path).value()});
        });
        return found;
    });
}

Task<int64_t> LocalDocuments::count(std::string collection, Query query) {
    // A limit in the query caps the count too.
    return worker_.run([this, collection, query] { return int64_t(findPaths(collection, query).size()); });
}

}  // namespace engine::cloud
