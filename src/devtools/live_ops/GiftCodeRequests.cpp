/*
 * Turns a request for a new gift code into the JSON body that the service receives, with enums
 * sent as their numbers.
 */
#include "devtools/live_ops/GiftCodeRequests.h"

#include "engine/json/Json.h"
#include "engine/json/Value.h"

namespace Runtime {

std::string SendCreateGiftCodeData::ToJson() const {
    using engine::json::Value;
    Value body;
    body.set("package_id", int(ProductIAPId));
    body.set("is_package", IsIAP);
    body.set("player_id", UserId);
    // Writing the list and parsing it back nests it in the body as JSON; the text alone would
    // arrive as one quoted string.
    body.set("rewards", Value::parse(engine::json::write(GiveResourceContent, engine::json::Style::Plain)));
    body.set("cheat_resource", CheatResource ? Value(*CheatResource) : Value());
    body.set("money_type", int(MoneyType));
    body.set("limit", Limit);
    body.set("has_expired", HasExpired);
    body.set("expired_time", toText(ExpiredTime));
    body.set("code_id", CodeId);
    body.set("valid_str", ClientValidStr);
    return body.toJson();
}

}  // namespace Runtime
