/*
 * One cell on the line of quests: it comes in by growing its flexible width from zero, shows
 * whether its quest is claimed, open or the stage's end, and leaves by shrinking back to zero,
 * after which the owner is given its id to remove it.
 */
#include "ui/home/HomeStageQuestItemControl.h"

#include "core/ids/AssetKeys.h"
#include "data/documents/PlayerQuestData.h"

namespace Runtime {

COMPONENT(HomeStageQuestItemControl);

engine::Task<> HomeStageQuestItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    MemoryExtensions::BeginGet(args).Get(_data);
    UpdateStateUI();
    SetCurrent(false);
    if (!_data->isFinal) {
        const ResourceRows& rewards = _data->questConfigItem.DefaultLevel().rewards;
        if (!rewards.empty())
            _icon.Show(_currencyImage, UISpriteKeys::GetSpriteResource(rewards.front().ResourceId()), Life());
    }
    _layoutElement->setFlexibleWidth(0);
    Grow(FLEX_WIDTH_CONSTANT);
    WhenClosed([this] { _growing.kill(); });  // its next quest must not shrink away in this one's place
}

// Starts from the present width: a cell hidden while it is at 400 of 1000 shrinks from 400,
// because the running growth is killed first.
engine::Tween HomeStageQuestItemControl::Grow(float width) {
    _growing.kill();
    return _growing = tween(
                          _layoutElement, [](const engine::LayoutElement& element) { return element.flexibleWidth; },
                          &engine::LayoutElement::setFlexibleWidth, width, 0.3f)
                          .easing(engine::Easing::OutSine);
}

void HomeStageQuestItemControl::UpdateStateUI() {
    // The final cell carries no player quest, so isFinal must be tested before the state is read.
    const bool isClaimed = !_data->isFinal && _data->playerQuest->QuestStateType == QuestStateType::Claimed;
    _finalQuestGo->setActive(_data->isFinal);
    _completeGo->setActive(isClaimed);
    _incompleteGo->setActive(!_data->isFinal && !isClaimed);
}

void HomeStageQuestItemControl::Hide(std::function<void(int)> cleanAction) {
    Grow(0).onComplete([cleanAction, id = instanceId()] { cleanAction(id); });
}

}  // namespace Runtime
