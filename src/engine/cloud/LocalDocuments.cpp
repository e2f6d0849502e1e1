#include "engine/cloud/LocalDocuments.h"

#include <stdexcept>

namespace engine::cloud {
namespace {

using json::Value;

constexpr const char* TimeMark = "@time";

/// JSON has no dates: they lie in the file as objects with this one member.
Value withMarkedDates(const Value& value) {
    if (const auto* time = value.as<DateTime>()) return Value::Object{{TimeMark, toText(*time)}};
    if (const auto* items = value.as<Value::Array>()) {
        Value::Array copy;
        for (const Value& item : *items) copy.push_back(withMarkedDates(item));
        return copy;
    }
    if (const auto* members = value.as<Value::Object>()) {
        Value::Object copy;
        for (const auto& [name, member] : *members) copy.emplace_back(name, withMarkedDates(member));
        return copy;
    }
    return value;
}

void restoreDates(Value& value) {
    if (auto* items = value.as<Value::Array>()) {
        for (Value& item : *items) restoreDates(item);
    } else if (auto* members = value.as<Value::Object>()) {
        DateTime time;
        if (members->size() == 1 && members->front().first == TimeMark &&
            fromText(members->front().second.text(), time)) {
            value = time;
            return;
        }
        for (auto& [name, member] : *members) restoreDates(member);
    }
}

void change(Value& fields, const FieldPath& path, Value value) {
    Value* target = &fields;
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        if (!target->find(path[i])) target->set(path[i], Value::Object());
        target = target->find(path[i]);
    }
    target->set(path.back(), std::move(value));
}

}  // namespace

LocalDocuments::LocalDocuments(const std::filesystem::path& file)
    : file_(file, "create table if not exists documents (path text primary key, fields text not null) without rowid") {}

std::optional<Value> LocalDocuments::read(const std::string& path) {
    std::optional<Value> fields;
    file_.run("select fields from documents where path = ?", {path}, [&](const Database::Row& row) {
        fields = Value::parse(row[0]);
        restoreDates(*fields);
    });
    return fields;
}

void LocalDocuments::write(const std::string& path, const Value& fields) {
    file_.run("replace into documents values (?, ?)", {path, withMarkedDates(fields).toJson()});
}

Task<Snapshot> LocalDocuments::get(std::string path) {
    return worker_.run([this, path] {
        std::optional<Value> fields = read(path);
        return Snapshot{path.substr(path.rfind('/') + 1), fields.has_value(), fields ? std::move(*fields) : Value()};
    });
}

Task<> LocalDocuments::set(std::string path, Value fields) {
    return worker_.run([this, path, fields] { write(path, fields); });
}

Task<> LocalDocuments::update(std::string path, Changes changes) {
    return worker_.run([this, path, changes] {
        file_.transaction([&] {
            std::optional<Value> fields = read(path);
            if (!fields) throw std::runtime_error("there is no document " + path);
            for (const auto& [field, value] : changes) change(*fields, field, value);
            write(path, *fields);
        });
    });
}

Task<> LocalDocuments::remove(std::string path) {
    return worker_.run([this, path] { file_.run("delete from documents where path = ?", {path}); });
}

}  // namespace engine::cloud
