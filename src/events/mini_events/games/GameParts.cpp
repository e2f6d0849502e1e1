/*
 * Small display helpers for the event games: rewards that fly to their counters, progress texts,
 * and lists of objects of which some are shown.
 */
#include "events/mini_events/games/GameParts.h"

#include "app/ui/Window.h"

namespace Runtime {

COMPONENT(SetStars);

// Money sends two messages, the currency one and the general one; other resources send only the
// second. Zero sends none.
void FlyReward(const ResourceData& reward, const engine::vec3& from) {
    const BigInt amount = reward.ResourceNumberBigInt();
    if (amount == 0) return;
    if (reward.resourceType == ResourceType::Money)
        WorldMessenger::Publish(
            UIScope{}, DisplayCurrencyParticleMessage{
                           .Number = amount, .SpawnPosition = from, .MoneyType = MoneyType(reward.resourceId)});
    WorldMessenger::Publish(UIScope{}, DisplayResourceParticleMessage{
                                           .Number = amount, .ResourceId = reward.ResourceId(), .SpawnPosition = from});
}

// The count isn't capped: 5 of 3 reads "5/3", uncoloured.
std::string CountToGoal(int count, int goal) {
    const std::string number = std::to_string(count);
    return formatText("{0}/{1}", count < goal ? InColor("lacking", number) : number, goal);
}

// A number of 0, or one past the end, hides them all.
void ShowOnlyNumber(const std::vector<Ref<Object>>& objects, int number) {
    for (int i = 0; i < std::ssize(objects); ++i) objects[i]->setActive(i + 1 == number);
}

void SetStars::Show(int pieces) {
    for (int i = 0; i < std::ssize(_lit); ++i) _lit[i]->setActive(i < pieces);
}

}  // namespace Runtime
