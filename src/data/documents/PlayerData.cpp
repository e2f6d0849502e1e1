/*
 * Holds a player's documents in one array indexed by DocumentType and fills empty slots on demand.
 * The typed accessors other than Auth() go through Document(), which takes the row for that type
 * from DocumentKind::Of(), calls its Create and stamps the result with the auth document's
 * PlayerId. The auth slot therefore has to be filled before a missing document is asked for.
 */
#include "data/documents/PlayerData.h"

#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"

namespace Runtime {
namespace {

// Builds one table row. The lambda captures nothing, so it converts to the plain function pointer
// Create, and its stated return type turns the concrete Ref into the base Ref that this pointer
// type demands.
template <class Document>
DocumentKind kind(const char* collection) {
    return {collection, &engine::typeInfo<Document>,
            []() -> engine::Ref<BasePlayerComponent> { return engine::make<Document>(); }};
}

}  // namespace

const DocumentKind& DocumentKind::Of(DocumentType type) {
    // Rows are found by position and must follow the order of DocumentType: Shop is 4, so its row
    // is the fifth. A row too few would leave null pointers at the end; one too many doesn't
    // compile.
    static const DocumentKind kinds[Count] = {
        kind<PlayerAuthData>(CollectionName::PLAYER_AUTH),
        kind<PlayerResourceInventoryData>(CollectionName::PLAYER_RESOURCE),
        kind<PlayerWorldData>(CollectionName::PLAYER_WORLD),
        kind<PlayerGeneralData>(CollectionName::PLAYER_GENERAL),
        kind<PlayerShopData>(CollectionName::PLAYER_SHOP),
        kind<PlayerLootingData>(CollectionName::PLAYER_LOOTING),
        kind<PlayerPVPArenaData>(CollectionName::PLAYER_PVP_ARENA),
        kind<PlayerDailyRewardsData>(CollectionName::PLAYER_DAILY_REWARDS),
        kind<PlayerEventOfferData>(CollectionName::PLAYER_EVENT_OFFER),
        kind<PlayerMiniGameData>(CollectionName::PLAYER_MINI_GAME),
        kind<PlayerSegmentData>(CollectionName::PLAYER_SEGMENT),
    };
    return kinds[size_t(type)];
}

PlayerData::PlayerData(engine::Ref<PlayerAuthData> auth) { _documents[size_t(DocumentType::Auth)] = std::move(auth); }

engine::Ref<BasePlayerComponent> PlayerData::Document(DocumentType type) {
    // A reference to the slot, so that a document made below stays in the array; with a copy, each
    // call would make another one.
    engine::Ref<BasePlayerComponent>& document = _documents[size_t(type)];
    // Auth is left out because it is the source of the id, so a missing auth document comes back
    // as an empty Ref.
    if (!document && type != DocumentType::Auth) {
        document = DocumentKind::Of(type).Create();
        document->PlayerId = Auth()->PlayerId;
    }
    return document;
}

engine::Ref<PlayerAuthData> PlayerData::Auth() const {
    return _documents[size_t(DocumentType::Auth)].as<PlayerAuthData>();
}
// The type in as<> has to match the row that Of() holds for this enumerator, since that row's
// Create made the object. The same goes for the accessors below.
engine::Ref<PlayerResourceInventoryData> PlayerData::Resource() {
    return Document(DocumentType::Resource).as<PlayerResourceInventoryData>();
}
engine::Ref<PlayerWorldData> PlayerData::World() { return Document(DocumentType::World).as<PlayerWorldData>(); }
engine::Ref<PlayerGeneralData> PlayerData::General() { return Document(DocumentType::General).as<PlayerGeneralData>(); }
engine::Ref<PlayerShopData> PlayerData::Shop() { return Document(DocumentType::Shop).as<PlayerShopData>(); }
engine::Ref<PlayerLootingData> PlayerData::Looting() { return Document(DocumentType::Looting).as<PlayerLootingData>(); }
engine::Ref<PlayerPVPArenaData> PlayerData::PVPArena() {
    return Document(DocumentType::PVPArena).as<PlayerPVPArenaData>();
}
engine::Ref<PlayerDailyRewardsData> PlayerData::DailyRewards() {
    return Document(DocumentType::DailyRewards).as<PlayerDailyRewardsData>();
}
engine::Ref<PlayerEventOfferData> PlayerData::EventOffer() {
    return Document(DocumentType::EventOffer).as<PlayerEventOfferData>();
}
engine::Ref<PlayerMiniGameData> PlayerData::MiniGame() {
    return Document(DocumentType::MiniGame).as<PlayerMiniGameData>();
}
engine::Ref<PlayerSegmentData> PlayerData::Segment() { return Document(DocumentType::Segment).as<PlayerSegmentData>(); }

}  // namespace Runtime
