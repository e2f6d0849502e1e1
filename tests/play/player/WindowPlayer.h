#pragma once
#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/controls/Clickable.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Uses all windows of the game with a finger: follows red dots, takes what can be claimed, does what the habits say
/// (habits/Habit.h), and leaves. It never pays money, and watches an ad now and then.
class WindowPlayer {
public:
    /// Who keeps to the stalls leaves all other windows at once.
    enum class Interest { Stalls, Everything };
    explicit WindowPlayer(Interest interest) : _interest(interest) {}

    /// One tap at most. False when only the stalls are to be seen and nothing calls from beside them.
    bool Act();

    bool CloseTestPanel();  ///< false when none is open

    /// Hears of what leads nowhere: a window that can't be left, a button that answers nothing.
    std::function<void(const std::string&)> complain = [](const std::string&) {};
    std::function<void(const std::string&)> watch = complain;  ///< hears of every move

    void Note(std::string move);  ///< also one outside the windows

    const std::map<std::string, int>& Taps() const { return _allTaps; }  ///< by window and control
    const std::deque<std::string>& LastMoves() const { return _lastMoves; }

private:
    struct Choice {
        engine::Ref<engine::Clickable> control;
        std::string name;  ///< within its window, with its words: a button that says something else is another one
        engine::vec2 point;
        bool isRepeated;  ///< for as long as it answers
        bool TurnsPage() const;
    };

    struct Visit {
        double next = 0, pause = 0;
    };

    void Enter();
    std::vector<Choice> Choices(const engine::Object& window) const;
    bool IsTiredOf(const Choice& choice) const;
    void Tap(const Choice& choice);
    bool ScrollOn(const engine::Object& window);
    void CheckAnswer();
    void Leave();

    const Interest _interest;
    engine::Task<> _tap;
    std::string _window;                   ///< the top one
    std::string _tapped, _before;          ///< the last tap, and what was seen then
    std::string _silent;                   ///< what didn't answer
    std::map<std::string, int> _taps;      ///< since the home screen was left
    std::map<std::string, Visit> _visits;  ///< by the home screen's buttons
    std::string _visited;                  ///< the last of these
    int _waits = 0, _stays = 0, _triesToLeave = 0;
    int _finds = 0, _scrolls = 0;  ///< in this window
    bool _followsDot = false;

    std::map<std::string, int> _allTaps;
    std::deque<std::string> _lastMoves;
};

}  // namespace Runtime
