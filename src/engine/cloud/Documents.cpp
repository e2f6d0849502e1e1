#include "engine/cloud/Documents.h"

#include <algorithm>
#include <stdexcept>

namespace engine::cloud {
namespace {

const std::string& checked(const std::string& name) {
    const bool isPlain = std::none_of(name.begin(), name.end(), [](char c) { return uint8_t(c) < ' ' || c == '/'; });
    if (name.empty() || name == "." || name == ".." || !isPlain)
        throw std::invalid_argument("\"" + name + "\" can't name a document or collection");
    return name;
}

}  // namespace

Collection::Collection(Client& client, const std::string& parent, const std::string& name)
    : client_(&client), path_(parent.empty() ? checked(name) : parent + "/" + checked(name)) {}

Document Collection::document(const std::string& id) const { return {*client_, path_ + "/" + checked(id)}; }

Collection Document::collection(const std::string& name) const { return {*client_, path_, name}; }

}  // namespace engine::cloud
