/*
 * Greets the player on a stage with the talk that ConversationTutConfig holds for it, one class
 * serving every id from that of world 1, stage 1 upwards.
 */
#include "core/tables/world/ConversationTutConfig.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

/// What the table has the two say on the stage that the player has reached.
struct TutorialStep_ConversationNewStage : TutorialStepController {
    bool IsNeedless() const override { return HasSettledIn(); }

    void SetupTutorial() override {
        const PlayerWorldOperation& world = *Player().PlayerWorldOperation;
        const auto table = Get<DataConfigManager>().GetData<ConversationTutConfig>();
        // The row is found by where the player stands now, not by the lesson's own id.
        const auto* row = table->TryGetConversationTut(world.CurrentWorldId(), world.CurrentStageId());
        // A stage without a row adds no step, so nobody speaks there.
        if (!row) return;
        Talk talk{.characters = row->numberCharacterJoin,
                  .firstCharacterId = row->firstCharacterId,
                  .secondCharacterId = row->secondCharacterId};
        // Lines keep the table's order, and the flag says which of the two speaks.
        for (const auto& line : row->talkItems) talk.lines.push_back({line.isFirstCharacterTurn, line.localizeKey});
        Add(std::move(talk));
    }
};
LESSONS(TutorialStep_ConversationNewStage, TutorialConstants::GetTutorialIdForConversationTutNewStage(1, 1), INT32_MAX,
        true);

}  // namespace
}  // namespace Runtime::Lesson
