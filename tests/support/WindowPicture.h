#pragma once
#include <map>
#include <string>

namespace engine {
class Object;
}

namespace Runtime {

/// What a player sees of a window, as text, by the paths of its objects: words, sprites, colours, models, what can be
/// pressed or is chosen, where lists are scrolled to. All times are alike, for they count down. What is folded away or
/// waits for its turn counts as seen.
///
///     WindowPicture before = PictureOf(window);
///     …
///     EXPECT_EQ(DifferencesOf(before, PictureOf(window)), "");
using WindowPicture = std::map<std::string, std::string>;

WindowPicture PictureOf(const engine::Object& window);
/// What looks different in the newer one moves by itself. It is no longer compared.
void LeaveOutMoving(WindowPicture& picture, const WindowPicture& newer);
/// A line for each object that looks different or is seen only in one, without those below it.
std::string DifferencesOf(const WindowPicture& before, const WindowPicture& after);

}  // namespace Runtime
