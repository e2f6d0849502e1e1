#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Button;
class ColourAdjust;
class Image;
class Text;
}  // namespace engine

namespace Runtime {

/// One line of a talk. In its text "*" is a short pause, and colour tags hold.
struct TalkContent {
    bool isFirst = true;  ///< who speaks
    std::string localizeKey;
};

/// One side of the talk panel: a portrait and its bubble.
class TalkSpeaker : public engine::Component {
public:
    engine::Ref<engine::Image> _image;  ///< stands on its pivot
    engine::Ref<engine::ColourAdjust> _inactiveFilter;
    engine::Ref<engine::Object> _bubble, _goOnSign;
    engine::Ref<engine::Text> _talkText;

    void SetUp(bool isPresent);
    engine::Task<> TakeRole(bool speaks, engine::Token token);

    static void describe(engine::Fields<TalkSpeaker>& f);
};

/// Two portraits, whose lines are typed. One tap finishes a line, the next goes on.
class TalkPanel : public engine::Component {
public:
    void Initialize();
    engine::Task<> LoadPortraits(int firstCharacterId, int secondCharacterId, engine::Token token);
    void SetUp(int numberOfCharacter);
    engine::Task<> Say(TalkContent line, engine::Token token);  ///< until it is tapped away
    void StopTyping();

    static void describe(engine::Fields<TalkPanel>& f);

private:
    engine::Task<> Type(engine::Ref<engine::Text> bubble, std::string text, engine::Token token);

    engine::Ref<TalkSpeaker> _first, _second;
    engine::Ref<engine::Button> _nextConversationButton;
    int _currentTypeState = 0;  ///< 0 while typing, 1 when the line stands; each tap adds one
    bool _isSounding = false;
};

}  // namespace Runtime
