#pragma once
#include "core/types/Actors.h"
#include "core/types/Foods.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace Runtime {

class EmotionContainer;
class Guest;

/// One kind of food in a guest's bubble, and how many of it.
class GuestOrderItemUI : public engine::Component {
public:
    /// The first one has the index 1.
    engine::Task<> Initialize(FoodType foodType, int number, int index);
    void ProcessOrder();  ///< one less; the slot goes with the last
    void DeInitialize();

    static void describe(engine::Fields<GuestOrderItemUI>& f);

private:
    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::Image> _background;
    engine::Ref<engine::Text> _numberText;
    FoodType _foodType{};
    int _number = 0;
};

/// The bubble over a guest's head: its orders, an emotion or a line of talk.
class GuestUI : public engine::Component {
public:
    /// Shows the orders; those that are shown already only when forced.
    engine::Task<> ShowUI(engine::Ref<Guest> guest, bool force);
    void ShowEmotion(EmotionType emotionType);
    void ShowTalk(const std::string& talkKey, Runtime::TalkType talkType);
    void SetEnableProgress(bool enable);
    void UpdateProgress(float ratio);
    /// Hides the orders; other things only when forced.
    void DeInitialize(bool force);
    void Scale();

    Runtime::TalkType TalkType{};  ///< the talk that is shown

    void onLateUpdate() override;

    static void describe(engine::Fields<GuestUI>& f);

private:
    void Appear();
    void HideOrders();

    engine::Ref<engine::Image> _progressImage;
    engine::Ref<engine::Object> _root;
    engine::Ref<engine::Object> _progressContainer;
    engine::Ref<EmotionContainer> _emotionContainer;
    engine::Ref<engine::Object> _talkContainer;
    engine::Ref<engine::Object> _talkTail;
    engine::Ref<engine::Text> _talkText;
    engine::Ref<engine::Object> _scaleTransform;
    std::vector<engine::Ref<GuestOrderItemUI>> _items;
    float _defaultSize = 1;
    engine::Ref<Guest> _guest;
    bool _showedOrder = false;
    int _show = 0;
    engine::Tween _hideAnimation;
};

}  // namespace Runtime
