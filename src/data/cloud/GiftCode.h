#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/types/Events.h"
#include "core/types/Products.h"
#include "core/types/Resources.h"
#include "engine/reflect/Fields.h"
#include "engine/task/Task.h"

namespace Runtime {

struct GiftCodeResourceContent {
    ResourceType Type{};
    uint16_t Id = 0;
    int64_t Value = 0;

    static void describe(engine::Fields<GiftCodeResourceContent>& f) {
        f.saved<&GiftCodeResourceContent::Type>("Type", "type");
        f.saved<&GiftCodeResourceContent::Id>("Id", "id");
        f.saved<&GiftCodeResourceContent::Value>("Value", "value");
    }
};

/// What a text grants to those who know it. Its document lies in the collection "gift_code" under the code in lower
/// case, with the same names.
struct GiftCodeData : engine::Shared {
    bool IsUsed = false;
    IAPProductId ProductIAPId{};  ///< granted, too, if IsIAP
    bool IsIAP = false;
    std::string UserId;  ///< the only player who may use it; empty: everybody
    std::vector<GiftCodeResourceContent> GiveResourceContent;
    std::string CheatResource;  ///< a short amount of MoneyType, for developers; such codes may be used again
    Runtime::MoneyType MoneyType{};
    bool HasExpired = false;  ///< it ends at ExpiredTime
    std::string ExpiredTime;
    int32_t Limit = 0;  ///< how often it may be used in all; below 1: without limit
    int32_t UsedNumber = 0;

    static void describe(engine::Fields<GiftCodeData>& f);
};

struct GiftCodeResponseData {
    ErrCode Code{};
    engine::Ref<GiftCodeData> Data;  ///< with Success

    static void describe(engine::Fields<GiftCodeResponseData>& f) {
        f.saved<&GiftCodeResponseData::Code>("Code", "code");
        f.saved<&GiftCodeResponseData::Data>("Data", "data");
    }
};

struct GiftCodes {
    /// Asks the service whether this player may have what the code grants. Anything but an answer fails the task.
    static engine::Task<GiftCodeResponseData> Redeem(std::string code, std::string playerId);
    /// Lets the game itself answer in place of a service, by the documents of the hosted database.
    static void AnswerLocally();
    static std::string Trimmed(const std::string& typed);  ///< without the blanks that keyboards and copying add
    static std::string IdOf(const std::string& code);      ///< of its document
    /// The secret by which the service knows those who may create codes; empty unless the environment has it.
    static std::string GIFTCODE_VALID_STR();
};

}  // namespace Runtime
