/*
 * Keeps the single special offer: the dates of its season and the purchases made in it.
 * CheckAndInitSpecialOfferEvent adopts a season, either fresh or back from the SeasonShelf, and
 * the other methods read what it stored. The product comes from the table row of the stored data
 * id, and each purchase is one entry in a list that is counted on demand.
 */
#include <algorithm>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/events/SpecialEventOfferConfig.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/events/MiniGameEventOperations.h"

namespace Runtime {

PlayerSpecialOfferEventOperation::PlayerSpecialOfferEventOperation(engine::Ref<PlayerMiniGameData> data)
    : _data(std::move(data)) {}

PlayerSpecialOfferEventOperation::~PlayerSpecialOfferEventOperation() = default;

// There is one offer and one look, whatever the setting names.
engine::Task<bool> PlayerSpecialOfferEventOperation::CheckAndInitSpecialOfferEvent(int eventId, int /*dataId*/,
                                                                                   int /*visualId*/,
                                                                                   engine::DateTime startTime,
                                                                                   engine::DateTime endTime) {
    // Event id 0 means there is no offer. Equal dates mean the stored season is still the
    // announced one, so nothing changes and the answer is false.
    if (eventId == 0 || (startTime == StartTime() && endTime == EndTime())) co_return false;
    // Has to run before the id below is overwritten, as it needs the stored id beside the new one.
    const bool isBack =
        SeasonShelf("SpecialOffer").Fields(*_data, "SpecialOffer").ChangeTo(eventId, _data->SpecialOfferEventId);
    _data->SpecialOfferEventStartTime = startTime;
    _data->SpecialOfferEventEndTime = endTime;
    // A season that is back keeps its purchases; only a fresh one starts with an empty list. The
    // dates above are taken in both cases.
    if (!isBack) {
        _data->SpecialOfferEventId = eventId;
        _data->SpecialOfferDataId = _data->SpecialOfferVisualId = 1;
        _data->SpecialOfferIAPBoughtTime = engine::List<int32_t>::make();
    }
    co_return true;
}

int PlayerSpecialOfferEventOperation::DataId() const { return _data->SpecialOfferDataId; }
int PlayerSpecialOfferEventOperation::VisualId() const { return _data->SpecialOfferVisualId; }
engine::DateTime PlayerSpecialOfferEventOperation::StartTime() const { return _data->SpecialOfferEventStartTime; }
engine::DateTime PlayerSpecialOfferEventOperation::EndTime() const { return _data->SpecialOfferEventEndTime; }

bool PlayerSpecialOfferEventOperation::IsCanShow() const {
    // Once the product can't be bought any more, the offer is hidden although its season still
    // runs.
    return IPlayerMiniGameEventOperation::IsCanShow() && CanBoughtProductId(ProductId());
}

IAPProductId PlayerSpecialOfferEventOperation::ProductId() const {
    return Get<DataConfigManager>().GetData<SpecialEventOfferConfig>()->GetData(DataId()).productId;
}

// One that is delivered after its season must not use up the offer of the season that waits.
void PlayerSpecialOfferEventOperation::BuyIAPProduct(IAPProductId productId) {
    // Asks the base class on purpose: the override also demands that the product can still be
    // bought, which isn't the question for a purchase already made.
    if (!IPlayerMiniGameEventOperation::IsCanShow()) return;
    if (!_data->SpecialOfferIAPBoughtTime) _data->SpecialOfferIAPBoughtTime = engine::List<int32_t>::make();
    _data->SpecialOfferIAPBoughtTime.add(int32_t(productId));
}

int PlayerSpecialOfferEventOperation::GetCurrentBoughtTime(IAPProductId productId) const {
    const engine::List<int32_t>& bought = _data->SpecialOfferIAPBoughtTime;
    // One entry per purchase, so duplicates matter: 7, 7, 9 gives 2 for product 7. A null list
    // gives 0.
    return bought ? int(std::ranges::count(bought, int32_t(productId))) : 0;
}

}  // namespace Runtime
