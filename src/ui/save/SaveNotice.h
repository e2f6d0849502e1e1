#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace Runtime {

/// Tells what has happened to the saved progress. It is no modal: no lesson may cover it, no request for it be dropped,
/// and it must be seen while the game still loads.
class SaveNotice : public engine::Component {
public:
    /// Tells what the launch had to mend, then every time that saving stops working.
    static engine::Task<> KeepPlayerInformed(engine::Token token);
    /// Whether the cloud's player shall take the place of the damaged one.
    static engine::Task<bool> OfferCloud(bool hasJustFailed, engine::Token token);

    static void describe(engine::Fields<SaveNotice>& f);

private:
    struct Content {
        std::string title, description;  ///< keys
        const char* icon;
        bool isOffer = false;
    };
    static engine::Task<> TellRepairs(engine::Token token);
    static engine::Task<> Tell(std::string subject, const char* icon, engine::Token token);
    static engine::Task<bool> Show(Content content, engine::Token token);
    engine::Task<bool> WaitForAnswer(Content content);

    engine::Ref<engine::Text> _title, _description;
    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::Button> _okButton, _deviceButton, _cloudButton;
    std::optional<bool> _answer;
};

}  // namespace Runtime
