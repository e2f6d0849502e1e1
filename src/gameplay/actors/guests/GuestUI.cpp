/*
 * Runs the bubble over a guest's head, which shows orders, an emotion or a line of talk, one at a
 * time. _showedOrder and TalkType record which of them it is, and a change of content first
 * empties the order slots. Icons are loaded while the game goes on, so both the bubble and its
 * slots check after a wait whether their result is still wanted. Hiding is a shrinking animation
 * that switches the object off at its end, so whatever shows the bubble again has to stop it
 * first.
 */
#include "gameplay/actors/guests/GuestUI.h"

#include "app/world/InputManager.h"
#include "characters/EmotionContainer.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/ids/AssetKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "engine/camera/Camera.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

using engine::Ref;

COMPONENT(GuestUI);
COMPONENT(GuestOrderItemUI);

void GuestOrderItemUI::describe(engine::Fields<GuestOrderItemUI>& f) {
    FIELD_LIST(GuestOrderItemUI, _icon, _background, _numberText)
}

void GuestUI::describe(engine::Fields<GuestUI>& f){FIELD_LIST(GuestUI, _progressImage, _root, _progressContainer,
                                                              _emotionContainer, _talkContainer, _talkTail, _talkText,
                                                              _scaleTransform, _items, _defaultSize)}

engine::Task<> GuestOrderItemUI::Initialize(FoodType foodType, int number, int index) {
    // Stored before the loading starts, because the check after it compares with this.
    _foodType = foodType;
    _number = number;
    // Every other slot is mirrored, so that they don't look stamped.
    _background->object().setLocalScale({index % 2 == 1 ? 1 : -1, 1, 1});
    _numberText->setText(std::to_string(_number));
    const Ref<engine::Sprite> icon =
        co_await Get<AssetLoader>().LoadSprite(UISpriteKeys::GetSpriteFood(foodType), destroyToken());
    if (_foodType != foodType) co_return;  // the slot shows another food by now
    _icon->setSprite(icon);
    object().setActive(true);
}

void GuestOrderItemUI::ProcessOrder() {
    _numberText->setText(std::to_string(--_number));
    if (_number < 1) DeInitialize();
}

void GuestOrderItemUI::DeInitialize() {
    // Also makes an icon that is still loading give up; it would otherwise switch the slot on
    // again.
    _foodType = FoodType::None;
    object().setActive(false);
}

engine::Task<> GuestUI::ShowUI(Ref<Guest> guest, bool force) {
    // A shrinking still under way would switch the bubble off while the icons load.
    _hideAnimation.kill();
    const bool showed = _showedOrder;
    TalkType = Runtime::TalkType::None;
    if (showed && !force) co_return;
    _emotionContainer->Hide();
    _talkContainer->setActive(false);
    _guest = guest;
    const engine::List<Ref<GuestOrder>> orders = guest->Orders();
    _showedOrder = orders && !orders.empty();
    if (!_showedOrder) {
        object().setActive(false);
        co_return;
    }
    _progressContainer->setActive(guest->CurrentState() == GuestStateType::ProduceFood);

    std::vector<std::pair<FoodType, int>> foods;  // in the order of their first appearance
    for (const Ref<GuestOrder>& order : orders) {
        // Orders of the kinds A, B, A become two entries: A with 2 and B with 1.
        const auto known =
            std::find_if(foods.begin(), foods.end(), [&](const auto& food) { return food.first == order->type; });
        if (known == foods.end())
            foods.emplace_back(order->type, 1);
        else
            ++known->second;
    }
    // Each run takes a number. If run 4 waits for an icon while run 5 begins, run 4 finds 5 here
    // afterwards and stops. Emotions, talk and hiding take no number, but they clear _showedOrder,
    // which stops it too.
    const int show = ++_show;
    for (size_t i = 0; i < _items.size(); ++i) {
        if (i >= foods.size()) {
            _items[i]->DeInitialize();
            continue;
        }
        co_await _items[i]->Initialize(foods[i].first, foods[i].second, int(i) + 1);
        if (show != _show || !_showedOrder) co_return;  // something else is shown by now
    }
    Appear();
}

void GuestUI::Appear() {
    // Undoes what earlier uses leave behind: the scale of 0 after hiding and the offset of a talk.
    _hideAnimation.kill();
    _root->setLocalScale(1);
    _root->setLocalPosition({});
    object().setActive(true);
    Scale();
}

void GuestUI::HideOrders() {
    _showedOrder = false;
    for (const Ref<GuestOrderItemUI>& item : _items) item->DeInitialize();
}

void GuestUI::ShowEmotion(EmotionType emotionType) {
    Appear();
    HideOrders();
    TalkType = Runtime::TalkType::None;
    _emotionContainer->ShowEmotion(emotionType);
    _progressContainer->setActive(false);
    _talkContainer->setActive(false);
}

void GuestUI::ShowTalk(const std::string& talkKey, Runtime::TalkType talkType) {
    Appear();
    // Who leaves passes those who wait, and groups stand close: his words go over their bubbles.
    constexpr float ABOVE_OTHERS = 100;
    const bool isClose = _guest && (_guest->IsInContainerGuest() || _guest->IsInGroupGuest());
    // Has to follow Appear, which puts the root back to the middle.
    if (isClose || talkType == Runtime::TalkType::ReceiveOrder) _root->setLocalPosition({0, ABOVE_OTHERS, 0});
    HideOrders();
    TalkType = talkType;
    _talkText->setText(LocalizationManager::GetLocalize(talkKey));
    _emotionContainer->Hide();
    _progressContainer->setActive(false);
    _talkContainer->setActive(true);
}

/// What somebody says at the edge of the picture is moved inwards until it can be read.
void GuestUI::onLateUpdate() {
    constexpr float HALF_BUBBLE = 112, TAIL_ROOM = 70;
    if (TalkType == Runtime::TalkType::None) return;
    const Ref<engine::Camera> camera = engine::mainCamera();
    if (!camera) return;
    const float pixel = object().worldScale().x;
    // Half the picture's width in the bubble's own units, less half a bubble. With a size of 5, an
    // aspect of 2 and a scale of 0.01 that is 1000 - 112 = 888. A guest at 920 has the bubble
    // moved by -32; one at 1000 would need -112 but gets -70, so that the tail stays under the
    // bubble.
    const float room = camera->orthographicSize * camera->aspect() / pixel - HALF_BUBBLE;
    const float place = glm::dot(object().position() - camera->object().position(), camera->right()) / pixel;
    const float inwards = std::clamp(std::clamp(place, -room, room) - place, -TAIL_ROOM, TAIL_ROOM);
    _root->setLocalPosition({inwards, _root->localPosition().y, 0});
    // Moved the opposite way by the same amount, so that it keeps pointing at the guest.
    _talkTail->setLocalPosition({-inwards, _talkTail->localPosition().y, 0});
}

void GuestUI::SetEnableProgress(bool enable) { _progressContainer->setActive(enable); }
void GuestUI::UpdateProgress(float ratio) { _progressImage->setFill(ratio); }

void GuestUI::DeInitialize(bool force) {
    TalkType = Runtime::TalkType::None;
    if (!_showedOrder && !force) return;
    HideOrders();
    _hideAnimation.kill();
    if (!object().active()) return;
    // The slots are empty by now, so what shrinks is the bubble without its orders. The tween is
    // kept so that Appear and ShowUI can stop it.
    _hideAnimation = engine::tweenScale(_root, engine::vec3(0), 0.4f).easing(engine::Easing::InBack).onComplete([this] {
        object().setActive(false);
    });
}

void GuestUI::Scale() {
    _scaleTransform->setLocalScale(_defaultSize * Get<InputManager>().ScaleUIGameObjectFollowOrthoSizeFactor());
}

}  // namespace Runtime
