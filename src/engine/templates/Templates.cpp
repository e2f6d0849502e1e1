#include "engine/templates/Templates.h"

namespace engine {
namespace {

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
            // Few templates are also parts of others, and each file's markup takes 32 kB. Messages about the outermost
            // one still name the files of the others.
            if (reading.depth == 1 && hasFile(address)) markups_.erase(address);
            return templates_.emplace(address, made).first->second;
        }
    } catch (const InputError& error) {
        if (mistake_.empty()) mistake_ = error.what();
        throw;
    }
    throw InputError("no template \"" + address + "\"");
}

void Templates::define(const std::string& address, const std::string& text) {
    markups_[address] = std::make_unique<Markup>(address + ".xml", text);
}

const Markup* Templates::markup(const std::string& address) {
    auto& known = markups_[address];
    if (!known && hasFile(address)) {
        const Catalogue& files = the<Catalogue>();
        known = std::make_unique<Markup>(files.file(address, ".xml"), files.read(address, ".xml"));
    }
    return known.get();
}

std::string toText(const Ref<Template>& piece) { return piece ? piece->address() : "none"; }

bool fromText(std::string_view address, Ref<Template>& piece) {
    piece = address == "none" ? nullptr : the<Templates>().get(std::string(address));
    return true;
}

}  // namespace engine
