#include "engine/templates/Templates.h"

namespace engine {

Ref<Template> Templates::get(const std::string& address) {
    const auto known = templates_.find(address);
    if (known != templates_.end()) return known->second;
    try {
        if (markup(address)) return templates_.emplace(address, make<Template>(address, *this)).first->second;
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
    if (!known && has<Catalogue>() && the<Catalogue>().has(address, ".xml")) {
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
