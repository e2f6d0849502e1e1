#pragma once
#include "data/cloud/GiftCode.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// Asks the service for a new code.
struct SendCreateGiftCodeData {
    IAPProductId ProductIAPId{};
    bool IsIAP = false;
    std::string UserId;
    std::vector<GiftCodeResourceContent> GiveResourceContent;
    std::optional<std::string> CheatResource;
    Runtime::MoneyType MoneyType{};
    int32_t Limit = 0;
    bool HasExpired = false;
    engine::DateTime ExpiredTime;
    std::string CodeId;
    std::string ClientValidStr;  ///< a secret: never log the request

    std::string ToJson() const;  ///< every member, also nulls and zeros
};

/// Nothing sends it yet.
struct SendRemoveGiftCodeData {
    std::string CodeId, ClientValidStr;

    static void describe(engine::Fields<SendRemoveGiftCodeData>& f) {
        f.saved<&SendRemoveGiftCodeData::CodeId>("CodeId", "code_id");
        f.saved<&SendRemoveGiftCodeData::ClientValidStr>("ClientValidStr", "client_valid_str");
    }
};

}  // namespace Runtime
