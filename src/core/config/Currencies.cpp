/*
 * Makes sure that each currency used in a table has a name in the texts and a picture in the
 * sprites. The table is walked by means of its type information, down through records and lists,
 * and the currencies are gathered in a set. Each is thus checked once, in ascending order, and the
 * first one that lacks something ends the check with an error.
 */
#include "core/config/Currencies.h"

#include <set>

#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/resources/ResourceData.h"
#include "engine/base/Error.h"
#include "engine/localize/Strings.h"
#include "engine/sprites/Sprites.h"

namespace Runtime {
namespace {

void AddCurrencies(const engine::TypeInfo& type, const void* value, std::set<MoneyType>& found) {
    if (&type == &engine::typeInfo<MoneyType>()) {
        found.insert(*static_cast<const MoneyType*>(value));
    } else if (&type == &engine::typeInfo<ResourceData>()) {
        // This case stands before the general one for records, which sees the fields one by one
        // and couldn't read the id together with its kind. The id is a currency only if the kind
        // is `Money`.
        const auto& resource = *static_cast<const ResourceData*>(value);
        if (resource.resourceType == ResourceType::Money) found.insert(MoneyType(resource.resourceId));
    } else if (type.kind == engine::Kind::Record) {
        for (const engine::FieldInfo& field : type.record().fields) AddCurrencies(*field.type, field.in(value), found);
    } else if (type.kind == engine::Kind::List && !type.absent(value)) {
        for (size_t i = 0; i < type.size(value); ++i) AddCurrencies(type.element(), type.at(value, i), found);
    }
}

}  // namespace

void CheckCurrencies(const TableType& type, const std::string& address, const engine::Table& table) {
    // Without both services there is nothing to compare with, so the table passes unchecked.
    if (!engine::has<engine::Strings>() || !engine::has<engine::Sprites>()) return;
    std::set<MoneyType> found;
    // `dynamic_cast` to `void` gives the start of the whole object, not of its `Table` part; the
    // type information describes the whole.
    AddCurrencies(type.info(), dynamic_cast<const void*>(&table), found);
    found.erase(MoneyType::None);
    for (const MoneyType money : found) {
        const std::string name = LocalizeKeys::GetResourceName(ResourceType::Money, int(money));
        const std::string currency = address + ": the currency " + std::to_string(int(money));
        // Getting the key itself back counts as having no text.
        if (engine::the<engine::Strings>().get(name) == name)
            throw engine::InputError(currency + " has no name, " + name + " in the texts");
        const std::string picture = UISpriteKeys::GetSpriteMoney(money);
        if (engine::the<engine::Sprites>().find(picture)->missing)
            throw engine::InputError(currency + " has no picture, " + picture + " in the sprites");
    }
}

}  // namespace Runtime
