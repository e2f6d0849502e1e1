#pragma once
#include "data/save/SaveDialogs.h"
#include "engine/scene/Component.h"

namespace Runtime {

/// Shows the player what loading and saving have to ask, as long as there is an interface.
class SaveQuestions : public engine::Component {
public:
    void onCreate() override;
    void onDestroy() override;
    FIELDS(SaveQuestions)

private:
    SaveDialogs _before;
};

}  // namespace Runtime
