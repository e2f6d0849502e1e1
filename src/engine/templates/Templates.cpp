#include "engine/templates/Templates.h"

namespace engine {
namespace {

constexpr int TurnsKept = 20;    // of a markup that no template needs
constexpr int Always = 1 << 30;  // the last use of one that can't be read again

/// One template that is being read; it may need others.
struct Reading {
    static inline int depth = 0;
    Reading() { ++depth; }
    ~Reading() { --depth; }
};

bool hasFile(const std::string& address) { return has<Catalogue>() && the<Catalogue>().has(address, ".xml"); }

}  // namespace

Ref<Template> Templates::get(const std::string& address) {
    const auto known = templates_.find(address);
    if (known != templates_.end()) return known->second;
    try {
        if (markup(address)) {
            const Reading reading;
            const Ref<Template> made = make<Template>(address, *this);
            if (reading.depth == 1) forgetOldMarkups();  // messages about the outermost one name the files of all
            return templates_.emplace(address, made).first->second;
        }
    } catch (const InputError& error) {
        if (mistake_.empty()) mistake_ = error.what();
        throw;
    }
    throw InputError("no template \"" + address + "\"");
}

void Templates::define(const std::string& address, const std::string& text) {
    markups_[address] = {std::make_unique<Markup>(address + ".xml", text), Always};
}

const Markup* Templates::markup(const std::string& address) {
    Known& known = markups_[address];
    known.lastUse = std::max(known.lastUse, turn_);
    if (!known.markup && hasFile(address)) {
        const Catalogue& files = the<Catalogue>();
        known.markup = std::make_unique<Markup>(files.file(address, ".xml"), files.read(address, ".xml"));
    }
    return known.markup.get();
}

void Templates::forgetOldMarkups() {
    ++turn_;
    std::erase_if(markups_, [this](const auto& entry) { return entry.second.lastUse + TurnsKept < turn_; });
}

std::string toText(const Ref<Template>& piece) { return piece ? piece->address() : "none"; }

bool fromText(std::string_view address, Ref<Template>& piece) {
    piece = address == "none" ? nullptr : the<Templates>().get(std::string(address));
    return true;
}

}  // namespace engine
