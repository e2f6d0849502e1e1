#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/store/KeyValueStore.h"

namespace engine::json {
enum class Source;
}

namespace Runtime {

struct PlayerWorldData;

/// Finds damage to the saved player before it is loaded, and keeps the last good copy that mends it. See README.md.
class SaveRecovery : public engine::Shared {
public:
    /// Why nobody could play with this document; empty when it is sound.
    static std::string ObstacleIn(const PlayerWorldData& world);

    // ---- At the launch

    /// Brings the last good copy back when the store is damaged. False when it is, and there is no usable copy.
    bool MendDevice();
    /// After MendDevice has failed: why the game can't go on with what is left. Empty when it can.
    const std::string& Obstacle() const { return _damage.Obstacle; }
    /// After MendDevice has failed: what is damaged is put aside, and what can't be read begins anew.
    void GiveUpDamaged();
    /// For a launch that failed on a player who looked sound. True when the copy has taken its place.
    bool FallBackToCopy();

    // ---- The last good copy

    void StartCopying();  ///< the player on the device has proved good
    void RenewCopy();     ///< of what was saved last; nothing before StartCopying
    void Update(float deltaTime);

    // ---- What the player must know and decide. It is stored, so that it outlasts a kill.

    enum class Notice { None, Repaired, SignedOut, Restored, BegunAnew };
    static Notice PendingNotice();
    static void ForgetNotice();
    /// A document began anew: it must not replace the cloud's unless the player says so.
    static bool HoldsUploads();
    static void AllowUploads();

private:
    using Texts = engine::KeyValueStore::Texts;
    struct Damage {
        std::vector<std::string> LostKeys;  ///< documents that are missing or can't be read
        Texts Mended;                       ///< documents that lack entries of their lists, as they can be used
        std::string Obstacle;

        bool IsAny() const { return !LostKeys.empty() || !Mended.empty() || !Obstacle.empty(); }
        std::string Text() const;
    };
    static Damage Inspect(const Texts& texts, engine::json::Source source);
    static bool Restore(const engine::KeyValueStore::Copy& copy);
    static bool BringBackLostSaves(bool fits);

    Damage _damage;
    bool _isPutAside = false;
    Texts _atLaunch;
    bool _isCopying = false;
    float _sinceCopy = 0;
};

}  // namespace Runtime
