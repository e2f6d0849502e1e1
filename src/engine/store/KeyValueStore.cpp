#include "engine/store/KeyValueStore.h"

#include "engine/base/Log.h"

namespace engine {

KeyValueStore::KeyValueStore(const std::filesystem::path& file)
    : file_(file, "create table if not exists texts (key text primary key, value text not null) without rowid") {
    file_.run("select key, value from texts", {}, [this](const Database::Row& row) { texts_.emplace(row[0], row[1]); });
}

KeyValueStore::~KeyValueStore() { save(); }

std::string KeyValueStore::getString(std::string_view key, std::string fallback) const {
    const auto found = texts_.find(key);
    return found == texts_.end() ? std::move(fallback) : found->second;
}

bool KeyValueStore::hasKey(std::string_view key) const { return texts_.contains(key); }

std::vector<std::string> KeyValueStore::keys(std::string_view beginning) const {
    std::vector<std::string> found;
    for (auto text = texts_.lower_bound(beginning); text != texts_.end() && text->first.starts_with(beginning); ++text)
        found.push_back(text->first);
    return found;
}

void KeyValueStore::setString(std::string_view key, std::string text) {
    changes_.insert_or_assign(std::string(key), text);
    texts_.insert_or_assign(std::string(key), std::move(text));
}

void KeyValueStore::deleteKey(std::string_view key) {
    const auto found = texts_.find(key);
    if (found == texts_.end()) return;
    texts_.erase(found);
    changes_.insert_or_assign(std::string(key), std::nullopt);
}

void KeyValueStore::deleteAll() {
    for (const auto& [key, text] : texts_) changes_.insert_or_assign(key, std::nullopt);
    texts_.clear();
}

bool KeyValueStore::save() {
    finishBackground();
    if (changes_.empty()) return true;
    try {
        write(changes_);
        changes_.clear();
        return true;
    } catch (const std::exception&) {
        log::exception("nothing was saved; the next save tries again");
        return false;
    }
}

void KeyValueStore::saveInBackground() {
    if (writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    finishBackground();
    if (changes_.empty()) return;
    beingWritten_ = std::exchange(changes_, {});
    writing_ = std::async(std::launch::async, [this] { write(beingWritten_); });
}

void KeyValueStore::finishBackground() {
    if (!writing_.valid()) return;
    try {
        writing_.get();
    } catch (const std::exception&) {
        log::exception("nothing was saved; the next save tries again");
        changes_.merge(beingWritten_);  // newer texts stay
    }
    beingWritten_.clear();
}

void KeyValueStore::write(const Changes& changes) {
    file_.transaction([&] {
        for (const auto& [key, text] : changes) {
            if (text)
                file_.run("replace into texts values (?, ?)", {key, *text});
            else
                file_.run("delete from texts where key = ?", {key});
        }
    });
}

}  // namespace engine
