#pragma once
#include "app/ui/WindowLife.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

/// `<loading-panel/>`: covers a window's content until its leaderboard is there.
///
///     _loading->Load([this] { return JoinTable(); }, [this] { return ShowRanking(); });
class LoadingPanel : public BaseWidget {
public:
    using Work = std::function<engine::Task<bool>()>;
    using Show = std::function<engine::Task<>()>;

    /// Checks the connection, signs in a player without an account, runs `work`, then `show`, and goes. When something
    /// fails or `work` answers false it says so and offers a retry. Work that has begun ends also after the window has
    /// closed, but then nothing is shown or said.
    void Load(Work work, Show show = {});
    /// Ends a load with a reason that no retry would help against.
    void Refuse(const std::string& reason);
    /// Asks nobody: it stays until `show` has ended and the bar is full.
    void Cover(Show show);

    void onEnable() override { HideContent(true); }
    void onDisable() override { HideContent(false); }
    static void describe(engine::Fields<LoadingPanel>& f);

private:
    void HideContent(bool isHidden) const;  ///< unfilled, it would shine through while the window fades in
    engine::Task<> CheckLoadCloudData(Work work, Show show);
    engine::Task<> ShowAndFill(Show show);
    float UsualSeconds() const;
    engine::Task<> RunFakeProgressAsync(float seconds);  ///< from where it stands
    void DisplayLoadingMessage(const std::string& text, bool retryButton);
    void DisplayBar();
    engine::Task<> Fail(bool isTold);
    engine::Task<> Tell(const std::string& text);
    engine::Task<> AskToSignIn();

    engine::Ref<engine::Text> _loadingTitleText;
    engine::Ref<engine::Button> _retryLoadingButton;
    engine::Ref<engine::Slider> _loadingProgressBarSlider;
    std::string _loadingKey = "loading_ranking";
    float _fakeLoadingProgressMinDuration = 0.4f, _fakeLoadingProgressMaxDuration = 0.9f;
};

}  // namespace Runtime
