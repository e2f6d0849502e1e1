/*
 * Redeems and creates gift codes, both as the asking side and as the service that answers. Redeem
 * posts the code's id and the player as JSON and reads back a result with the granted content.
 * AnswerLocally registers handlers for two local addresses, and has to run before a request goes
 * to one of them. The redeeming handler hands the decision to the Postgres database if there is
 * one; otherwise it reads the document, lets Check decide and counts the player. The JSON names
 * are shared by both sides and the stored documents, so they change together.
 */
#include "data/cloud/GiftCode.h"

#include "core/config/APIUrl.h"
#include "engine/base/The.h"
#include "engine/cloud/PostgresDocuments.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/json/Json.h"
#include "engine/services/Http.h"
#include "engine/services/Settings.h"
#include "engine/text/Culture.h"
#include "engine/time/DateTime.h"

namespace Runtime {

using engine::HttpRequest;
using engine::HttpResponse;
using engine::Task;
using engine::json::Value;

// The second names are also written out as literals in Check, RedeemLocally and CreateLocally. The
// document's "used_by" has no member here, as only the answering side reads it.
void GiftCodeData::describe(engine::Fields<GiftCodeData>& f) {
    f.saved<&GiftCodeData::IsUsed>("IsUsed", "is_used");
    f.saved<&GiftCodeData::ProductIAPId>("ProductIAPId", "product_iap_id");
    f.saved<&GiftCodeData::IsIAP>("IsIAP", "is_iap");
    f.saved<&GiftCodeData::UserId>("UserId", "user_id");
    f.saved<&GiftCodeData::GiveResourceContent>("GiveResourceContent", "rewards");
    f.saved<&GiftCodeData::CheatResource>("CheatResource", "cheat_resource");
    f.saved<&GiftCodeData::MoneyType>("MoneyType", "money_type");
    f.saved<&GiftCodeData::HasExpired>("HasExpired", "has_expired");
    f.saved<&GiftCodeData::ExpiredTime>("ExpiredTime", "expired_time");
    f.saved<&GiftCodeData::Limit>("Limit", "limit");
    f.saved<&GiftCodeData::UsedNumber>("UsedNumber", "used_number");
}

namespace {

/// A player is counted once: the game may have ended before it granted the code, or be too old for what it holds.
bool IsCounted(const Value& code, const std::string& playerId) {
    // With a limit of 1 already used up by this player, Check still succeeds, RedeemLocally skips
    // the update, and the player gets the same content again. A code with a cheat_resource is
    // never taken as counted, so each use of it adds one.
    return code["used_by"][playerId].flag() && code["cheat_resource"].text().empty();
}

// Somebody else's code looks the same as one that doesn't exist. With a limit of 3, a new player
// passes at used_number 2 and is refused at 3. Having been counted lifts the limit, but not the
// end time.
ErrCode Check(const Value& code, const std::string& playerId) {
    const std::string owner = code["user_id"].text();
    if (!owner.empty() && owner != playerId) return ErrCode::NotFound;
    const int64_t limit = code["limit"].integer();
    if (limit > 0 && code["used_number"].integer() >= limit && !IsCounted(code, playerId)) return ErrCode::IsExpired;
    engine::DateTime end;
    // The text is parsed only if has_expired is set, and end is compared only if parsing filled
    // it.
    const bool ends = code["has_expired"].flag() && fromText(code["expired_time"].text(), end);
    return ends && end < engine::DateTime::utcNow() ? ErrCode::IsExpired : ErrCode::Success;
}

// Refusals have status 200, too: Redeem throws on a failed status, so the ErrCode must travel in
// the body.
HttpResponse Answer(ErrCode result, const Value& code = {}) {
    Value answer;
    answer.set("code", int(result));
    if (result == ErrCode::Success) answer.set("data", code);
    return {200, answer.toJson()};
}

/// There players can't read codes: the database checks and counts, and it knows who asks.
Task<HttpResponse> RedeemAtTheHost(std::string id) {
    const std::vector arguments{id};
    const Value answer = co_await engine::the<engine::cloud::PostgresDocuments>().call("redeem", arguments);
    // Passed on as it is, so the database function must answer with the same "code" and "data" as
    // Answer does.
    co_return HttpResponse{200, answer.toJson()};
}

Task<HttpResponse> RedeemLocally(HttpRequest request) {
    const Value body = Value::parse(request.body);
    const std::string id = body["code_id"].text();
    // The id becomes a part of a path, where a slash would lead to another document. The second
    // test catches ids of dots alone and also the empty one, since both give npos.
    if (id.find('/') != std::string::npos || id.find_first_not_of('.') == std::string::npos)
        co_return Answer(ErrCode::NotFound);
    if (engine::has<engine::cloud::PostgresDocuments>()) co_return co_await RedeemAtTheHost(id);
    const engine::cloud::Collection codes(engine::the<engine::cloud::Client>(), "gift_code");
    const engine::cloud::Document document = codes.document(id);
    const engine::cloud::Snapshot found = co_await document.get();
    if (!found.exists) co_return Answer(ErrCode::NotFound);
    const std::string playerId = body["user_id"].text();
    const ErrCode result = Check(found.fields, playerId);
    if (result == ErrCode::Success && !IsCounted(found.fields, playerId)) {
        const Value number = found.fields["used_number"].integer() + 1;
        // Count, flag and player go in one update, and it is awaited so that a failed write can't
        // be followed by Success. The path of two steps touches only this player's entry in
        // used_by and leaves the others.
        co_await document.update({{{"used_number"}, number}, {{"is_used"}, true}, {{"used_by", playerId}, true}});
    }
    // These are the fields as read, so used_number doesn't include this use yet.
    co_return Answer(result, found.fields);
}

// The document gets code_id as its name unchanged, while Redeem looks for the trimmed code in
// lower case, so the request must already send it in that form.
Task<HttpResponse> CreateLocally(HttpRequest request) {
    constexpr int BAD_REQUEST = 400, FORBIDDEN = 403, CONFLICT = 409;
    const Value body = Value::parse(request.body);
    const std::string secret = GiftCodes::GIFTCODE_VALID_STR(), id = body["code_id"].text();
    if (secret.empty()) engine::log::warning("no gift code is created until GRAVELOT_GIFT_VALID_STR is set");
    // The empty secret is refused first, because a request without valid_str would otherwise match
    // it.
    if (secret.empty() || body["valid_str"].text() != secret) co_return HttpResponse{FORBIDDEN, ""};
    if (!engine::cloud::isName(id)) co_return HttpResponse{BAD_REQUEST, ""};
    const engine::cloud::Collection codes(engine::the<engine::cloud::Client>(), "gift_code");
    const engine::cloud::Document document = codes.document(id);
    const engine::cloud::Snapshot found = co_await document.get();
    if (found.exists) co_return HttpResponse{CONFLICT, ""};

    Value code;
    code.set("product_iap_id", body["package_id"]);
    code.set("is_iap", body["is_package"]);
    code.set("user_id", body["player_id"]);
    // Fields that the request leaves out stay out of the document. The counters and used_by aren't
    // set either; the first counted use writes them.
    for (const char* field : {"rewards", "cheat_resource", "money_type", "limit", "has_expired"})
        if (!body[field].isNull()) code.set(field, body[field]);
    if (body["has_expired"].flag()) code.set("expired_time", body["expired_time"]);
    co_await document.set(code);
    co_return HttpResponse{200, ""};
}

}  // namespace

void GiftCodes::AnswerLocally() {
    engine::the<engine::Http>().answer("local:gift-redeem", RedeemLocally);
    if (engine::isDeveloperBuild()) engine::the<engine::Http>().answer("local:gift-create", CreateLocally);
}

std::string GiftCodes::Trimmed(const std::string& typed) {
    constexpr const char* Blanks = " \t\r\n";
    const size_t first = typed.find_first_not_of(Blanks);
    // For " Ab C\r\n" the first kept index is 1 and the last is 4, which gives the 4 characters
    // "Ab C"; blanks inside stay. Text of blanks alone must be caught before, since substr would
    // throw on npos.
    return first == typed.npos ? "" : typed.substr(first, typed.find_last_not_of(Blanks) + 1 - first);
}

std::string GiftCodes::IdOf(const std::string& code) { return engine::lower(Trimmed(code)); }

std::string GiftCodes::GIFTCODE_VALID_STR() { return engine::the<engine::Settings>().secret("gift.valid_str"); }

Task<GiftCodeResponseData> GiftCodes::Redeem(std::string code, std::string playerId) {
    Value body;
    body.set("code_id", IdOf(code));
    body.set("user_id", playerId);
    const HttpRequest request{.url = APIUrl::GIFT_CODE_URL(), .method = "POST", .body = body.toJson()};
    const HttpResponse response = co_await engine::the<engine::Http>().send(request);
    if (!response.isSuccess()) throw std::runtime_error("status " + std::to_string(response.status));
    const auto answer = engine::json::read<GiftCodeResponseData>(response.text);
    // Refusals are returned like any answer, but Success without data throws, so callers may use
    // Data whenever Code is Success.
    if (!answer || (answer->Code == ErrCode::Success && !answer->Data)) throw std::runtime_error("an empty answer");
    co_return *answer;
}

}  // namespace Runtime
