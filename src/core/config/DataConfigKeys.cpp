/*
 * Joins a common prefix, the table name and either a number or the event's name in snake case into
 * one address.
 */
#include "core/config/DataConfigKeys.h"

#include "core/util/StringExtensions.h"

namespace Runtime {

std::string DataConfigKeys::Key(const char* table, int id) {
    return std::string("Runtime.DataConfig.") + table + std::to_string(id);
}

std::string DataConfigKeys::Key(const char* table, EventId eventId) {
    return std::string("Runtime.DataConfig.") + table + StringExtensions::SnakeCase(engine::enumName(eventId));
}

}  // namespace Runtime
