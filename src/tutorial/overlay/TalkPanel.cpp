/*
 * Types the lines of a talk into one of two bubbles and holds each line until it is tapped away.
 * Say leads: it gives both speakers their roles, lets Type put up the text piece by piece, then
 * shows the whole line and waits. The button, Type and Say share one counter of taps, which is how
 * a tap cuts the typing short. Initialize has to come first, or no tap is counted, and SetUp
 * before the first Say, since it decides which portraits take part.
 */
#include "tutorial/overlay/TalkPanel.h"

#include "app/ui/Window.h"
#include "core/audio/AudioManager.h"
#include "core/ids/AssetKeys.h"
#include "engine/graphics/Effects.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {
namespace {

constexpr float TYPE_DELAY = 0.01f, STAR_DELAY = 0.05f;
constexpr int PIECES_PER_SOUND = 80;
constexpr float LISTENER_SCALE = 0.8f;
constexpr std::array TYPING_SOUNDS{SoundIds::SOUND_TYPE_1, SoundIds::SOUND_TYPE_2, SoundIds::SOUND_TYPE_3,
                                   SoundIds::SOUND_TYPE_4};

/// What is typed in one go: a whole tag, or one character with all its bytes.
std::string PieceAt(const std::string& text, size_t start) {
    // A bracket opens a tag only if the next bracket closes it. In "<b <i>" the first "<" meets
    // another "<" and is typed as a plain character.
    size_t last = text[start] == '<' ? text.find_first_of("<>", start + 1) : text.npos;
    // Takes in the UTF-8 bytes that continue a character, those of the form 10xxxxxx. "é" is C3
    // A9, so both bytes go together and the bubble never gets half a character.
    if (last == text.npos || text[last] != '>')
        for (last = start; last + 1 < text.size() && (uint8_t(text[last + 1]) & 0xC0) == 0x80;) ++last;
    return text.substr(start, last + 1 - start);
}

// A lone "<" also comes out of PieceAt as a piece, and the size tells it from a tag.
bool IsTag(const std::string& piece) { return piece.size() > 1 && piece.front() == '<'; }

/// What follows keeps its place unseen, so that no word jumps to the next line while it is typed.
std::string Unseen(const std::string& text, size_t start) {
    std::string letters;
    for (std::string piece; start < text.size(); start += piece.size()) {
        piece = PieceAt(text, start);
        // Tags are dropped because a colour inside the hidden part would make its letters visible.
        // Stars are dropped because they are never typed.
        if (piece != "*" && !IsTag(piece)) letters += piece;
    }
    return letters.empty() ? "" : "<color=#00000000>" + letters + "</color>";
}

}  // namespace

COMPONENT(TalkSpeaker);
COMPONENT(TalkPanel);

void TalkSpeaker::describe(engine::Fields<TalkSpeaker>& f) {
    FIELD_LIST(TalkSpeaker, _image, _inactiveFilter, _bubble, _goOnSign, _talkText)
}

// Both sides begin as listeners: small, dimmed and without a bubble.
void TalkSpeaker::SetUp(bool isPresent) {
    _image->object().setActive(isPresent);
    _image->object().setLocalScale(LISTENER_SCALE);
    _inactiveFilter->setEnabled(true);
    _bubble->setActive(false);
}

Task<> TalkSpeaker::TakeRole(bool speaks, engine::Token token) {
    _bubble->setActive(speaks);
    _goOnSign->setActive(false);
    _talkText->setText("");
    // The bubble is switched before this check, so a speaker without a portrait can still talk.
    // Only the scaling and the filter are left out.
    if (!_image->object().active()) co_return;
    co_await engine::tweenScale(&_image->object(), speaks ? 1 : LISTENER_SCALE, 0.2f)
        .easing(engine::Easing::InOutSine)
        .token(token);
    _inactiveFilter->setEnabled(!speaks);
}

void TalkPanel::describe(engine::Fields<TalkPanel>& f) {
    FIELD_LIST(TalkPanel, _first, _second, _nextConversationButton)
}

void TalkPanel::Initialize() {
    UIExtensions::SetClickListener(_nextConversationButton, [this] { ++_currentTypeState; });
}

Task<> TalkPanel::LoadPortraits(int firstCharacterId, int secondCharacterId, engine::Token token) {
    AssetLoader& loader = Get<AssetLoader>();
    _first->_image->setSprite(co_await loader.LoadSprite(UISpriteKeys::GetTutCharacter(firstCharacterId), token));
    _second->_image->setSprite(co_await loader.LoadSprite(UISpriteKeys::GetTutCharacter(secondCharacterId), token));
}

void TalkPanel::SetUp(int numberOfCharacter) {
    _first->SetUp(numberOfCharacter != 0);
    _second->SetUp(numberOfCharacter > 1);
}

Task<> TalkPanel::Say(TalkContent line, engine::Token token) {
    const Ref<TalkSpeaker> speaker = line.isFirst ? _first : _second, listener = line.isFirst ? _second : _first;
    co_await engine::whenAll(speaker->TakeRole(true, token), listener->TakeRole(false, token));
    std::string text = LocalizationManager::GetLocalize(line.localizeKey);
    // Reset after the roles have changed, so taps made during that animation do not skip the
    // typing.
    _currentTypeState = 0;
    co_await Type(speaker->_talkText, text, token);
    StopTyping();
    // Set and not added to, so several hasty taps only finish the line. Three taps while typing
    // give 3, which becomes 1, and the line still waits for one more.
    _currentTypeState = 1;
    // Type steps over the stars, but this copy of the text still has them.
    std::erase(text, '*');
    speaker->_talkText->setText(text);
    speaker->_goOnSign->setActive(true);
    co_await engine::waitUntil([this] { return _currentTypeState > 1; }, token);
}

Task<> TalkPanel::Type(Ref<Text> bubble, std::string text, engine::Token token) {
    std::string typed, closingTag;
    int pieces = 0;
    for (size_t at = 0; at < text.size() && _currentTypeState < 1;) {
        const std::string piece = PieceAt(text, at);
        at += piece.size();
        // A star costs a delay but is neither shown nor counted for the sound.
        if (piece == "*") {
            co_await engine::delay(STAR_DELAY, token);
            continue;
        }
        typed += piece;
        // A tag is only stored and shows with the next character. Until its own closing tag is
        // typed, one is lent: for "<color=red>ab" the bubble first gets "<color=red>a</color>" and
        // then the unseen "b".
        if (IsTag(piece))
            closingTag = piece == "</color>" ? "" : "</color>";
        else
            bubble->setText(typed + closingTag + Unseen(text, at));
        co_await engine::delay(TYPE_DELAY, token);
        // Counts from 0, so a sound starts with the first piece, then with the 81st and the 161st.
        if (pieces++ % PIECES_PER_SOUND != 0) continue;
        Get<AudioManager>().PlayLoopSfx(TYPING_SOUNDS[size_t(engine::Random::range(0, int(TYPING_SOUNDS.size())))]);
        _isSounding = true;
    }
}

void TalkPanel::StopTyping() {
    // The flag is cleared as it is read, so a second call, or one for a line that made no sound,
    // leaves the audio alone.
    if (std::exchange(_isSounding, false)) Get<AudioManager>().StopLoopSfx();
}

}  // namespace Runtime
