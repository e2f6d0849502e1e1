/*
 * Reads a JSON asset into a table by its type description, naming the file in errors.
 */
#include "engine/tables/Table.h"

#include "engine/json/Json.h"

namespace engine {

void readTable(const std::string& address, const TypeInfo& type, void* table) {
    const Catalogue& catalogue = the<Catalogue>();
    const std::string text = catalogue.read(address, ".json");
    try {
        // A false answer becomes a JsonError, so the handler below adds the file's name.
        if (!json::read(text, type, table, json::Source::Table)) throw json::JsonError("the table is empty");
    } catch (const json::JsonError& problem) {
        throw InputError(catalogue.file(address, ".json") + ": " + problem.what());
    }
}

}  // namespace engine
