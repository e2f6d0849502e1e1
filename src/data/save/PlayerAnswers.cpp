/*
 * Connects the questions that the rest of the game asks about the player, the settings and the
 * analytics properties to the operations of the loaded player. AnswerForPlayer installs the
 * functions; each looks up its operation anew when called, so it follows a change of player. Until
 * there is an operation, a fallback answers, or the properties concerned are left out.
 */
#include "data/save/PlayerAnswers.h"

#include "core/Get.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/DeviceStore.h"
#include "data/save/SaveLoadManager.h"
#include "engine/json/Json.h"
#include "engine/store/KeyValueStore.h"

namespace Runtime {
namespace {

using engine::Ref;

// Takes the place of the slot in the manager rather than its content. The result is empty while
// the singles don't exist or the slot isn't filled, and the returned reference holds the operation
// during use.
template <class Operation>
Ref<Operation> known(Ref<Operation> SaveLoadManager::* operation) {
    return engine::has<Singles>() ? Get<SaveLoadManager>().*operation : nullptr;
}

template <class Operation, class Question, class Answer>
std::function<Answer()> ask(Ref<Operation> SaveLoadManager::* operation, Question question, Answer otherwise) {
    // Captures by value, because the function outlives this call. For example, WorldId answers 1
    // before a player is loaded and afterwards the CurrentWorldId of whichever operation is in the
    // slot.
    return [=]() -> Answer {
        const Ref<Operation> asked = known(operation);
        return asked ? std::invoke(question, *asked) : otherwise;
    };
}

/// The device knows it before the player is loaded.
std::string savedLanguage() {
    if (!engine::has<engine::Preferences>()) return "";
    try {
        // Goes past DeviceStore::Read, which would put a damaged text aside and flush; this lookup
        // leaves the store unchanged.
        const std::string text = engine::the<engine::Preferences>().getString(DeviceStore::SETTINGS);
        const auto settings = engine::json::read<PlayerSettingsData>(text, engine::json::Source::Progress);
        return settings ? settings->Language : "";
    } catch (const std::exception&) {
        return "";  // whoever loads the player mends it
    }
}

void saveLanguage(const std::string& language) {
    const auto settings = known(&SaveLoadManager::PlayerSettingsOperation);
    // Without a settings operation the choice is dropped, neither kept nor written.
    if (!settings) return;
    settings->SetLanguage(language);
    settings->SaveData();
}

/// What goes along with every analytics event.
std::vector<FirebaseManager::UserProperty> userProperties() {
    using Names = FirebaseUserProperty;
    const auto text = [](auto number) { return std::to_string(number); };
    std::vector<FirebaseManager::UserProperty> properties;
    // An operation that isn't there leaves its properties out of the list instead of sending
    // zeros.
    if (const auto general = known(&SaveLoadManager::PlayerGeneralOperation)) {
        properties.push_back({Names::DAYS_OF_PLAYING, text(general->DaysOfPlaying())});
        properties.push_back({Names::USER_VERSION_ID, text(general->UserTrackingVersionId())});
        properties.push_back({Names::IAA_COUNT, text(general->NumberWatchedAds())});
    }
    if (const auto shop = known(&SaveLoadManager::PlayerShopOperation))
        properties.push_back({Names::IAP_COUNT, text(shop->GetTotalIAPCount())});
    if (const auto world = known(&SaveLoadManager::PlayerWorldOperation))
        properties.push_back({Names::MAP, text(world->CurrentWorldId()) + "." + text(world->CurrentStageId())});
    if (const auto event = known(&SaveLoadManager::PlayerEventOfferOperation)) {
        // Outside an event the property stays in the list without a value. The event's time and
        // day below are sent as numbers in either case.
        const auto inEvent = [&](int id) { return event->IsInEvent() ? std::optional(text(id)) : std::nullopt; };
        const std::string stage = event->IsInEvent() ? CurrentStage::EventOfferStage() : "";
        // The stage can be empty during an event too, and then goes out without a value.
        properties.push_back({Names::EVENT_STAGE, stage.empty() ? std::nullopt : std::optional(stage)});
        properties.push_back({Names::EVENT_VISUAL_ID, inEvent(event->VisualId())});
        properties.push_back({Names::EVENT_DATA_ID, inEvent(event->DataId())});
        properties.push_back({Names::EVENT_SEASON, inEvent(event->EventId())});
        properties.push_back({Names::EVENT_TIME, text(event->EventPlayedTime())});
        properties.push_back({Names::EVENT_DAY, text(event->EventPassedDay())});
    }
    return properties;
}

}  // namespace

void AnswerForPlayer() {
    using Manager = SaveLoadManager;
    // These point to slots, not to operations, so this function may run before a player is loaded.
    const auto world = &Manager::PlayerWorldOperation;
    const auto event = &Manager::PlayerEventOfferOperation;
    const auto settings = &Manager::PlayerSettingsOperation;
    CurrentPlayer::PlayerId = ask(settings, &PlayerSettingsOperation::PlayerId, std::string());
    CurrentPlayer::WorldId = ask(world, &PlayerWorldOperation::CurrentWorldId, 1);
    CurrentPlayer::StageId = ask(world, &PlayerWorldOperation::CurrentStageId, 1);
    CurrentPlayer::EventOfferVisualId = ask(event, &PlayerEventOfferOperation::VisualId, 1);
    CurrentPlayer::FlagRarity =
        ask(&Manager::PlayerLootingOperation, &PlayerLootingOperation::FlagRarity, RarityType::Common);
    CurrentPlayer::IsInEventOffer = ask(event, &PlayerEventOfferOperation::IsInEvent, false);
    CurrentSettings::MusicLevel = ask(settings, &PlayerSettingsOperation::MusicSettings, 5);
    CurrentSettings::SoundLevel = ask(settings, &PlayerSettingsOperation::SoundSettings, 5);
    CurrentSettings::Vibrates = ask(settings, &PlayerSettingsOperation::VibrateSettings, true);
    // savedLanguage runs here, once, not when the language is asked for. If the preferences don't
    // exist yet, the fallback stays empty until the settings operation is there.
    CurrentSettings::Language = ask(settings, &PlayerSettingsOperation::Language, savedLanguage());
    CurrentSettings::SaveLanguage = saveLanguage;
    // The function itself is handed over, so the values are gathered anew at each call.
    FirebaseManager::PlayerProperties = userProperties;
}

}  // namespace Runtime
