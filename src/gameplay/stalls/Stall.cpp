#include "gameplay/stalls/Stall.h"

#include "core/util/FieldLists.h"
#include "data/documents/PlayerWorldData.h"
#include "engine/graphics/Image.h"
#include "gameplay/stalls/StallMachine.h"
#include "gameplay/stalls/StallUI.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(Stall);

void Stall::describe(engine::Fields<Stall>& f){
    FIELD_LIST(Stall, _selfServed, _stallId, _ui, _iconImage, _placeholderIconImage, _animContainer, _iconGO,
               _placeHolderGO, _pedestalGO, _machines) OPTIONAL_LIST(Stall, _visualBlockContainer)}

Task<> Stall::Initialize(Ref<PlayerStallData> playerStallData, StallConfigItem configData,
                         std::vector<StallStarConfig> starConfigs, DefaultConfigItem defaultConfigItem) {
    _playerStallData = playerStallData;
    _configData = configData;
    _starConfigs = starConfigs;
    _defaultConfigItem = defaultConfigItem;
    return {};
}

void Stall::DeInitialize() { _subscriptions.dispose(); }
void Stall::Click() {}

}  // namespace Runtime
