/*
 * Passes SDL's events on to the game's input, scene focus, screen and sound. Each call of take
 * first checks for a long gap since the last one and brings SDL's text input in line with the text
 * field in use, then empties the event queue. Window events and keys have their own methods, and
 * mouse positions are turned into points of the game's screen on the way.
 */
#include "engine/app/DesktopEvents.h"

#include <SDL2/SDL.h>

#include "engine/audio/Mixer.h"
#include "engine/controls/Wheel.h"
#include "engine/input/EventSystem.h"

namespace engine {
namespace {

// A gap this long between two calls of take counts as sleep of the device.
constexpr double SecondsOfSleep = 60;  // no frame takes that long

bool asksToPaste(const SDL_Keysym& key) {
    return (key.sym == SDLK_v && (key.mod & KMOD_CTRL)) || (key.sym == SDLK_INSERT && (key.mod & KMOD_SHIFT));
}

void holdArrow(SDL_Keycode code, bool isHeld) {
    constexpr std::pair<SDL_Keycode, Key> Arrows[] = {
        {SDLK_LEFT, Key::Left}, {SDLK_RIGHT, Key::Right}, {SDLK_UP, Key::Up}, {SDLK_DOWN, Key::Down}};
    for (const auto& [arrow, key] : Arrows)
        if (arrow == code) input().holdKey(key, isHeld);
}

/// Without the blanks that are easily copied along.
std::string copiedText() {
    // SDL allocates the copied text, so SDL_free has to release it, on every way out.
    const std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), SDL_free);
    std::string text = copied ? copied.get() : "";
    constexpr const char* Blanks = " \t\r\n";
    // For a text of blanks only, the search finds nothing and npos + 1 wraps to 0, which erases
    // everything.
    text.erase(text.find_last_not_of(Blanks) + 1);
    text.erase(0, text.find_first_not_of(Blanks));
    return text;
}

}  // namespace

void DesktopEvents::take() {
    // Has to come before lastTake_ is set anew below, or the gap could not be seen.
    noticeSleep();
    askForText();
    SDL_Event event;
    while (SDL_PollEvent(&event)) take(event);
    lastTake_ = DateTime::utcNow();
}

/// Phones take the focus from the game before they fall asleep, desktops needn't: then nothing would greet the player.
void DesktopEvents::noticeSleep() {
    // Without the focus nothing is made up here: the window's own event will report its return.
    if (!focused_ || (DateTime::utcNow() - lastTake_).totalSeconds() < SecondsOfSleep) return;
    scene().tellFocus(false);
    scene().tellFocus(true);
}

void DesktopEvents::askForText() {
    EventSystem& events = the<EventSystem>();
    // The player has put the keyboard away; the next tap on the field brings it back.
    if (takesText_ && !SDL_IsTextInputActive()) events.setTextTaker(nullptr);
    // takesText_ remembers what SDL was last told, so text input is started or stopped only when a
    // field gains or loses it, not in every frame.
    if (takesText_ == bool(events.textTaker())) return;
    takesText_ = !takesText_;
    takesText_ ? SDL_StartTextInput() : SDL_StopTextInput();
}

// Given no place to put the event, SDL leaves it in the queue, where the next take finds it. The
// wait ends after 200 milliseconds even if nothing comes.
void DesktopEvents::waitForNext() const { SDL_WaitEventTimeout(nullptr, 200); }

void DesktopEvents::take(const SDL_Event& event) {
    Input& input = engine::input();
    // Mouse events count in desktop units, the window's size in pixels. A window 800 units and
    // 1600 pixels high has density 2, so an event at 100, 50 means pixel 200, 100. The lower limit
    // of 1 prevents a division by zero.
    const float density = float(engine_.window()->size().y) / float(std::max(1, engine_.window()->desktopSize().y));
    const auto place = [&](int x, int y) { return engine_.screenPoint(vec2(x, y) * density); };
    switch (event.type) {
        case SDL_QUIT:
            closed_ = true;
            break;
        case SDL_WINDOWEVENT:
            takeWindowEvent(event.window.event);
            break;
        case SDL_KEYUP:
            holdArrow(event.key.keysym.sym, false);
            break;
        case SDL_KEYDOWN:
            holdArrow(event.key.keysym.sym, true);
            // A paste arrives as typed text and is not reported as a key, so Ctrl+V never reaches
            // takeKey as a plain V.
            if (asksToPaste(event.key.keysym))
                input.type(copiedText());
            else
                takeKey(event.key.keysym.sym, event.key.repeat != 0);
            break;
        case SDL_TEXTINPUT:
            input.type(event.text.text);
            break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) input.press(place(event.button.x, event.button.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) input.release(place(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL: {
            ivec2 mouse;
            SDL_GetMouseState(&mouse.x, &mouse.y);
            // Sideways turning counts only when there is none up or down, and with its sign
            // reversed.
            turnWheel(place(mouse.x, mouse.y), float(event.wheel.y != 0 ? event.wheel.y : -event.wheel.x));
            break;
        }
        case SDL_MOUSEMOTION:
            input.move(place(event.motion.x, event.motion.y));
            break;
        default:
            break;
    }
}

void DesktopEvents::takeWindowEvent(int event) {
    switch (event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            scene().tellFocus(focused_ = true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            scene().tellFocus(focused_ = false);
            break;
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED:
            setVisible(false);
            break;
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
            setVisible(true);
            break;
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            engine_.fitScreen();
            break;
        default:
            break;
    }
}

void DesktopEvents::setVisible(bool visible) {
    // The main loop reads this through visible() and takes no steps while it is false. The sound
    // has to be paused separately, if there is a mixer at all.
    visible_ = visible;
    if (audio::Mixer* mixer = the<Audio>().mixer()) mixer->setPaused(!visible);
}

void DesktopEvents::takeKey(int key, bool repeated) {
    Input& input = engine::input();
    // Backspace goes before the check for repeats, so that holding it keeps deleting. The other
    // keys here act once for each press.
    if (key == SDLK_BACKSPACE) return input.keyDown(Key::Backspace);
    if (repeated) return;
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return input.keyDown(Key::Escape);
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return input.keyDown(Key::Enter);
        case SDLK_a:
            return input.keyDown(Key::A);
        case SDLK_v:
            return input.keyDown(Key::V);
        case SDLK_g:
            return input.keyDown(Key::G);
        case SDLK_F1:
            return input.keyDown(Key::F1);
        default:
            break;
    }
}

}  // namespace engine
