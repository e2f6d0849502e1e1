/*
 * Keeps texts in a sorted map in memory and carries noted changes to a database file. Setters
 * change texts_ and note the same in changes_; save() writes these on the calling thread, while
 * saveInBackground() moves them to beingWritten_ for a worker. That worker uses file_,
 * beingWritten_ and number_, so finishWriting() must come before the file is used again. A
 * successful write raises number_, which the file stores too, so that it can be compared with the
 * number in the copy.
 */
#include "engine/store/KeyValueStore.h"

#include "engine/base/Log.h"
#include "engine/task/Worker.h"

namespace engine {
namespace {

constexpr const char* TextsSchema =
    "create table if not exists texts (key text primary key, value text not null) without rowid;"
    "select key, value from texts limit 0";

KeyValueStore::Texts textsIn(Database& file) {
    KeyValueStore::Texts texts;
    file.run("select key, value from texts", {}, [&](const Database::Row& row) { texts.emplace(row[0], row[1]); });
    return texts;
}

/// It stands in the file's own header.
int numberOf(Database& file) {
    int number = 0;
    // atoi needs a closing zero, which SQLite puts behind the text of a column.
    file.run("pragma user_version", {}, [&](const Database::Row& row) { number = std::atoi(row[0].data()); });
    return number;
}

void setNumber(Database& file, int number) { file.run(("pragma user_version = " + std::to_string(number)).c_str()); }

}  // namespace

KeyValueStore::KeyValueStore(const std::filesystem::path& file)
    : file_(file, TextsSchema), copyFile_(std::filesystem::path(file).replace_extension(".good.db")) {
    if (file_.isMade()) {
        texts_ = textsIn(file_);
        number_ = numberOf(file_);
    }
    // No texts may mean a new file, a damaged one that was replaced, or one that couldn't be made.
    if (!texts_.empty()) return;
    // Who empties a store on purpose removes the copy first.
    const bool hadTexts = file_.wasDamaged() || std::filesystem::exists(copyFile_);
    restore(readCopy());
    if (!texts_.empty()) {
        repair_ = Repair::Restored;
        log::warning(file.filename().string() + " is restored from its last good copy");
        // restore() only noted the texts as changes; this brings them into the file.
        save();
    } else if (hadTexts) {
        repair_ = Repair::Emptied;
    }
}

KeyValueStore::~KeyValueStore() {
    // A savedInBackground() that still waits then ends as cancelled instead of going on with this
    // object.
    life_.cancel();
    save();
    finishCopying();
}

std::string KeyValueStore::getString(std::string_view key, std::string fallback) const {
    const auto found = texts_.find(key);
    return found == texts_.end() ? std::move(fallback) : found->second;
}

bool KeyValueStore::hasKey(std::string_view key) const { return texts_.contains(key); }

std::vector<std::string> KeyValueStore::keys(std::string_view beginning) const {
    std::vector<std::string> found;
    // The map is sorted, so keys with the same beginning stand together and the first other key
    // ends the search.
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
    removeCopy();
    replaceAll({});
}

void KeyValueStore::replaceAll(const Texts& texts) {
    // Deletions come first, so that new texts replace them: from {a, b} to {b, c}, a is deleted
    // while b and c are written.
    for (const auto& [key, text] : texts_) changes_.insert_or_assign(key, std::nullopt);
    for (const auto& [key, text] : texts) changes_.insert_or_assign(key, text);
    texts_ = texts;
}

bool KeyValueStore::save() {
    finishWriting();
    if (changes_.empty()) return true;
    try {
        write(changes_);
        // Reached only when the write succeeded; after a refusal the changes stay for the next
        // save.
        changes_.clear();
        noteSuccess();
    } catch (const std::exception&) {
        noteRefusal();
    }
    return !isFailing_;
}

bool KeyValueStore::isWriting() const {
    return writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void KeyValueStore::saveInBackground() {
    if (isWriting()) return;
    finishWriting();
    if (changes_.empty()) return;
    // The worker reads this map while setters go on filling changes_.
    beingWritten_ = std::exchange(changes_, {});
    writing_ = Worker::beside([this] { write(beingWritten_); });
}

Task<> KeyValueStore::savedInBackground() {
    const auto isIdle = [this] { return !isWriting(); };
    const Token life = life_.token();
    co_await waitUntil(isIdle, life);
    // The first wait lets an earlier write end, so this one takes along what was set meanwhile.
    saveInBackground();
    co_await waitUntil(isIdle, life);
}

void KeyValueStore::finishBackground() {
    finishWriting();
    finishCopying();
}

void KeyValueStore::finishWriting() {
    if (!writing_.valid()) return;
    try {
        writing_.get();
        noteSuccess();
    } catch (const std::exception&) {
        noteRefusal();
        // merge() moves only keys that changes_ lacks: with a=1, b=1 refused and a=2 set since,
        // a=2 and b=1 remain to be written.
        changes_.merge(beingWritten_);  // newer texts stay
    }
    beingWritten_.clear();
}

void KeyValueStore::noteSuccess() {
    ++number_;
    isFailing_ = false;
}

void KeyValueStore::noteRefusal() {
    if (!std::exchange(isFailing_, true)) log::exception("nothing was saved; every further save tries again");
}

void KeyValueStore::write(const Changes& changes) {
    // This may run twice, so it changes no member; number_ rises later, in noteSuccess().
    file_.transaction([&] {
        for (const auto& [key, text] : changes) {
            if (text)
                file_.run("replace into texts values (?, ?)", {key, *text});
            else
                file_.run("delete from texts where key = ?", {key});
        }
        setNumber(file_, number_ + 1);
    });
}

void KeyValueStore::keepAside() {
    finishWriting();
    file_.keepAside();
}

void KeyValueStore::putAside() {
    finishWriting();
    file_.putAside();
}

// ---- The last good copy

void KeyValueStore::renewCopy() {
    try {
        if (texts_.empty()) return removeCopy();
        finishCopying();
        // A refused save counts as one more: with number_ at 7 the copy gets 8, and savesSince()
        // gives -1.
        const int number = number_ + isFailing_;  // a copy that can be written when the file can't is the newer one
        // The worker gets its own texts and number, so later changes don't reach it.
        copying_ = Worker::beside([file = copyFile_, texts = texts_, number] {
            Database copy(file, TextsSchema);
            copy.transaction([&] {
                copy.run("delete from texts");
                for (const auto& [key, text] : texts) copy.run("insert into texts values (?, ?)", {key, text});
                setNumber(copy, number);
            });
        });
    } catch (const std::exception&) {
        if (!isFailing_) log::exception("the last good copy was not renewed");
    }
}

void KeyValueStore::finishCopying() {
    try {
        if (copying_.valid()) copying_.get();
    } catch (const std::exception& problem) {
        log::info(std::string("the last good copy was not renewed: ") + problem.what());
    }
}

KeyValueStore::Copy KeyValueStore::readCopy() {
    finishCopying();
    // Opening would make a missing file, and the next start would take it for a sign of lost
    // texts.
    if (!std::filesystem::exists(copyFile_)) return {};
    Database copy(copyFile_, TextsSchema);
    return {textsIn(copy), numberOf(copy)};
}

void KeyValueStore::restore(const Copy& copy) {
    // The number never falls: with 5 here and 7 in the copy, the next save gets 8.
    number_ = std::max(number_, copy.number);
    replaceAll(copy.texts);
}

void KeyValueStore::removeCopy() {
    finishCopying();
    Database::remove(copyFile_);
}

void KeyValueStore::putCopyAside() {
    // readCopy() has closed the file again by now, as renaming it requires.
    if (!readCopy().texts.empty()) Database::putAside(copyFile_);
}

}  // namespace engine
