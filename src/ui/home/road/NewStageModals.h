#pragma once
#include "app/ui/BaseModal.h"
#include "core/resources/ResourceData.h"
#include "engine/bus/Hub.h"

namespace engine {
class ControlContainer;
class Image;
class Text;
}  // namespace engine

namespace Runtime {

class AbstractCommonButton;

class NewStageModalData : public IModalData {
public:
    NewStageModalData(int worldId, int stageId) : worldId(worldId), stageId(stageId) {}
    int worldId;  ///< of the world's art set
    int stageId;
};

/// Shows the stage that the player has reached. However it is closed, the stage starts then.
class NewStageModal : public BaseModal<NewStageModalData> {
public:
    void DidPushEnter(engine::Args args) override;
    engine::Task<> Cleanup() override;  ///< no window opens until the stage has started
    static void describe(engine::Fields<NewStageModal>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<NewStageModalData> data) override;

    engine::Ref<engine::Image> _stageImage;
    engine::Ref<engine::Text> _stageName;
    engine::Ref<AbstractCommonButton> _startButton;
};

class NewStageReceiveRewardsModalData : public IModalData {
public:
    explicit NewStageReceiveRewardsModalData(ResourceRows items) : items(std::move(items)) {}
    ResourceRows items;
};

/// Lists what the stage before has brought, which the player has already. The new stage's window follows it.
class NewStageReceiveRewardsModal : public BaseModal<NewStageReceiveRewardsModalData> {
public:
    static void describe(engine::Fields<NewStageReceiveRewardsModal>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<NewStageReceiveRewardsModalData> data) override;
    void OnClick();
    void LayOutAnew();

    engine::Ref<engine::ControlContainer> _container;
    engine::Ref<engine::ControlContainer> _receivedItemsContainer;  // what the run between the stages has found
    std::vector<engine::Ref<engine::Object>> _receivedItemObjects;
    engine::Ref<AbstractCommonButton> _collectButton;
};

}  // namespace Runtime
