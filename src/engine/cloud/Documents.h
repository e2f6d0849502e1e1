#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/json/Json.h"
#include "engine/json/Value.h"
#include "engine/reflect/Fields.h"
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

/// The hosted document database: collections hold documents, documents hold fields and further collections. Every call
/// ends in the frame loop; what was written before is seen by what is read after.
namespace engine::cloud {

using Fields = json::Value::Object;
/// Names from the document down to one of its values. Never a dotted text: names may hold dots.
using FieldPath = std::vector<std::string>;

struct Change {
    FieldPath field;
    json::Value value;
    bool isIncrement = false;
};
using Changes = std::vector<Change>;
/// Adds to a whole number, however many do so at once. A field that is missing or no number counts as 0.
Change increment(FieldPath field, int64_t by);

/// A document as it was read. One that doesn't exist is no failure.
struct Snapshot {
    std::string id;
    bool exists = false;
    json::Value fields;
};

/// Documents that belong together, as they were at one moment.
struct Look {
    std::vector<Snapshot> documents;  ///< in the order in which they were asked for
    int64_t serial = 0;               ///< a number that only grows; see Client::setAll
};
/// Whole documents by their paths. Null removes one.
using Writes = std::vector<std::pair<std::string, json::Value>>;

/// Asks for the direct documents of one collection by fields of their top level: numbers, whole or not, and texts of up
/// to `LongestText` bytes. A document that lacks a named field, or holds another kind there than a filter, is left out.
/// Name the filter that leaves the fewest first.
struct Query {
    static constexpr size_t LongestText = 256;
    enum class Is { Equal, Greater, LessOrEqual };
    struct Filter {
        std::string field;
        Is is;
        json::Value value;
    };
    struct Order {
        std::string field;
        bool descending = false;
    };

    std::vector<Filter> filters{};
    std::optional<Order> order{};  ///< equal values, and all without an order, go by ascending id
    std::optional<int> limit{};

    static bool canAskFor(const json::Value& value);
    void check() const;  ///< throws for a filter that no value can pass
};

using Listener = std::function<void(const Snapshot&)>;

/// What a database must be able to do. A path alternates collection and document: "player_auth/abc".
class Client {
public:
    static constexpr int64_t NextSerial = 0;

    virtual ~Client() { life_.cancel(); }
    virtual Task<Snapshot> get(std::string path) = 0;
    virtual Task<Look> getAll(std::vector<std::string> paths) = 0;
    /// Writes all of them or none. A host refuses what an outage has delayed: once a user has written with a serial,
    /// on whatever device, he can't write the like with a lower one. What was decided by a look takes that of the look.
    virtual Task<> setAll(Writes documents, int64_t serial) = 0;
    Task<> set(std::string path, json::Value fields);
    Task<> remove(std::string path) { return set(std::move(path), {}); }
    virtual Task<> update(std::string path, Changes changes) = 0;
    virtual Task<std::vector<Snapshot>> find(std::string collection, Query query) = 0;
    virtual Task<int64_t> count(std::string collection, Query query) = 0;
    /// Ends with the client, too. For a database that tells nobody of changes this asks it again and again.
    virtual Task<> listen(std::string path, Listener listener, Token stop);

protected:
    CancelSource life_;  ///< of what goes on by itself
};

/// Whether a document or collection may be called so.
bool isName(std::string_view name);

class Collection;

class Document {
public:
    Document(Client& client, std::string path) : client_(&client), path_(std::move(path)) {}

    const std::string& path() const { return path_; }
    Task<Snapshot> get() const { return client_->get(path_); }
    /// Replaces the whole document; nothing of the old one survives.
    Task<> set(json::Value fields) const { return client_->set(path_, std::move(fields)); }
    /// Changes the named fields together; fails when there is no such document.
    Task<> update(Changes changes) const { return client_->update(path_, std::move(changes)); }
    Task<> remove() const { return client_->remove(path_); }
    /// Tells how it is now and then of changes, whoever makes them, until it is stopped. Changes in quick succession
    /// may come as one.
    void listen(Listener listener, Token stop) const;
    Collection collection(const std::string& name) const;

private:
    Client* client_;
    std::string path_;
};

class Collection {
public:
    Collection(Client& client, const std::string& name) : Collection(client, "", name) {}
    Collection(Client& client, const std::string& parent, const std::string& name);

    /// Names and ids that would lead elsewhere, such as "" and "..", are refused.
    Document document(const std::string& id) const;
    /// Stores a document under a new id, and answers that.
    Task<std::string> add(json::Value fields) const;
    Task<std::vector<Snapshot>> find(Query query) const { return client_->find(path_, std::move(query)); }
    Task<int64_t> count(Query query) const { return client_->count(path_, std::move(query)); }

private:
    Client* client_;
    std::string path_;
};

/// A record as fields, by the cloud names of its description, and back. A value that doesn't fit fails the whole
/// record, unless it is progress: then only an amount does. Fields that the document lacks keep what the constructor
/// set.
json::Value toFields(const RecordInfo& info, const void* record);
void fromFields(const json::Value& fields, const RecordInfo& info, void* record,
                json::Source source = json::Source::Saved);

template <class T>
json::Value toFields(const T& record) {
    return toFields(recordInfo<T>(), &record);
}
template <class T>
void fromFields(const json::Value& fields, T& record) {
    fromFields(fields, recordInfo<T>(), &record);
}

}  // namespace engine::cloud
