#pragma once
#include <array>

#include "data/documents/BasePlayerComponent.h"

namespace Runtime {

struct PlayerAuthData;
struct PlayerDailyRewardsData;
struct PlayerEventOfferData;
struct PlayerGeneralData;
struct PlayerLootingData;
struct PlayerMiniGameData;
struct PlayerPVPArenaData;
struct PlayerResourceInventoryData;
struct PlayerSegmentData;
struct PlayerShopData;
struct PlayerWorldData;

/// The eleven documents, in the order in which they are loaded, saved and deleted.
enum class DocumentType : uint8_t {
    Auth,
    Resource,
    World,
    General,
    Shop,
    Looting,
    PVPArena,
    DailyRewards,
    EventOffer,
    MiniGame,
    Segment
};

/// What must be known of a document to store it.
struct DocumentKind {
    const char* Collection;
    const engine::TypeInfo& (*Type)();
    engine::Ref<BasePlayerComponent> (*Create)();

    static constexpr size_t Count = 11;
    static const DocumentKind& Of(DocumentType type);
};

/// The loaded player. A document that is missing is made when it is first asked for; only the auth document isn't.
class PlayerData : public engine::Shared {
public:
    using Documents = std::array<engine::Ref<BasePlayerComponent>, DocumentKind::Count>;

    explicit PlayerData(Documents documents) : _documents(std::move(documents)) {}
    explicit PlayerData(engine::Ref<PlayerAuthData> auth);

    engine::Ref<PlayerAuthData> Auth() const;
    engine::Ref<PlayerResourceInventoryData> Resource();
    engine::Ref<PlayerWorldData> World();
    engine::Ref<PlayerGeneralData> General();
    engine::Ref<PlayerShopData> Shop();
    engine::Ref<PlayerLootingData> Looting();
    engine::Ref<PlayerPVPArenaData> PVPArena();
    engine::Ref<PlayerDailyRewardsData> DailyRewards();
    engine::Ref<PlayerEventOfferData> EventOffer();
    engine::Ref<PlayerMiniGameData> MiniGame();
    engine::Ref<PlayerSegmentData> Segment();

    engine::Ref<BasePlayerComponent> Document(DocumentType type);

private:
    Documents _documents;
};

}  // namespace Runtime
