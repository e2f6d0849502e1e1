#pragma once

namespace Runtime {

/// A place in the row of the event's quests, as the developers' tools find it.
class IEventQuestCell {
public:
    using SceneInterface = void;
    virtual ~IEventQuestCell() = default;
    virtual void OnClaim(bool forTest) = 0;  ///< if it can be claimed; `forTest` doesn't show the reward
};

}  // namespace Runtime
