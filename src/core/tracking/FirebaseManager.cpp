/*
 * Sends the game's events to analytics and some of them to the attribution service too. Most
 * methods turn their arguments into named parameters and end in LogEvent, which renews the user
 * properties before it sends the event. Until Initialize has succeeded, LogEvent and
 * LogAdImpression drop what they get. The attribution messages don't look at that flag and go out
 * regardless.
 */
#include "core/tracking/FirebaseManager.h"

#include "core/types/TypeExtensions.h"
#include "engine/base/Log.h"
#include "engine/services/Device.h"
#include "engine/services/Tracking.h"
#include "engine/text/Culture.h"

namespace Runtime {

using engine::the;

COMPONENT(FirebaseManager);

namespace {

constexpr double SESSION_TIMEOUT_SECONDS = 30 * 60;

// The enumerator's name is what reports show, so renaming one in the code changes the reported
// value.
template <class Enumeration>
std::string NameOf(Enumeration value) {
    return std::string(engine::enumName(value));
}

}  // namespace

// Does its work within the call and has nothing to wait for. A std::exception is logged and not
// passed on, so the game starts without analytics.
engine::Task<> FirebaseManager::Initialize() {
    _isInitialized = false;
    try {
        auto& analytics = the<engine::Analytics>();
        analytics.setCollection(true);
        analytics.setSessionTimeout(SESSION_TIMEOUT_SECONDS);
        // Set last, so that a failure in any step above leaves the events switched off.
        _isInitialized = true;
    } catch (const std::exception& problem) {
        engine::log::error(std::string("no analytics: ") + problem.what());
    }
    return {};
}

// Puts name and value in lower case, so "AbC" arrives as "abc" and ids that differ only in case
// become the same. A property without a value is passed on as nothing, not as an empty text. It
// doesn't check the flag itself; LogUserProperties does that for it.
void FirebaseManager::SetUserProperty(const std::string& name, const std::optional<std::string>& value) {
    the<engine::Analytics>().setUserProperty(engine::lower(name),
                                             value ? std::optional(engine::lower(*value)) : std::nullopt);
}

void FirebaseManager::LogUserProperties() {
    if (!_isInitialized) return;
    for (const UserProperty& property : PlayerProperties()) SetUserProperty(property.name, property.value);
    // Comes after the player's properties, so the device's id wins if they hold one of the same
    // name.
    SetUserProperty(FirebaseUserProperty::USER_ID, the<engine::Device>().uniqueId());
}

// The properties go first, so that the event is recorded with the player's present state. This
// sends the whole set again for each event, which matters for anything logged often.
void FirebaseManager::LogEvent(const std::string& eventName, Parameters args) {
    if (!_isInitialized) return;
    LogUserProperties();
    the<engine::Analytics>().logEvent(eventName, std::move(args));
}

// Goes straight to analytics and, unlike LogEvent, doesn't renew the user properties. The name is
// the one Firebase gives to ad impressions.
void FirebaseManager::LogAdImpression(Parameters args) {
    if (_isInitialized) the<engine::Analytics>().logEvent("ad_impression", std::move(args));
}

void FirebaseManager::LogEventStartTutorial(TutorialId tutoriId) {
    const int order = TutorialIdExtensions::GetTutorialOrder(tutoriId);
    // An order of 0 marks a tutorial that isn't reported.
    if (order == 0) return;
    LogEvent(FirebaseEvents::START_TUTORIAL, {{FirebaseParamsName::TUTORIAL_NAME, NameOf(tutoriId)},
                                              {FirebaseParamsName::TUTORIAL_ORDER, std::to_string(order)}});
}

// Skips the same tutorials as the start does, for both services, so a completion doesn't turn up
// without a start that could be reported.
void FirebaseManager::LogEventCompleteTutorial(TutorialId tutoriId) {
    const int order = TutorialIdExtensions::GetTutorialOrder(tutoriId);
    if (order == 0) return;
    const std::string name = NameOf(tutoriId);
    LogEvent(FirebaseEvents::COMPLETE_TUTORIAL,
             {{FirebaseParamsName::TUTORIAL_NAME, name}, {FirebaseParamsName::TUTORIAL_ORDER, std::to_string(order)}});
    the<engine::Attribution>().send(
        "af_tutorial_completion",
        {{FirebaseParamsName::TUTORIAL_NAME, name}, {FirebaseParamsName::TUTORIAL_ORDER, std::to_string(order)}});
}

void FirebaseManager::LogEventUnlockFeature(UnlockFeatureType featureType) {
    const std::string name = NameOf(featureType);
    LogEvent(FirebaseEvents::UNLOCK_FEATURE, {{"feature", name}});
    the<engine::Attribution>().send("af_level_achieved", {{"event_type", "unlock_feature"}, {"feature", name}});
}

// Joins the three ids with dots, so quest 15 of stage 3 in world 2 is "2.3.15". Both services get
// the same text, which lets their reports be matched.
void FirebaseManager::LogCompleteMission(int worldId, int stageId, int questId) {
    const std::string mission = std::to_string(worldId) + "." + std::to_string(stageId) + "." + std::to_string(questId);
    LogEvent(FirebaseEvents::COMPLETE_MISSION, {{"mission_id", mission}});
    the<engine::Attribution>().send("af_achievement_unlocked",
                                    {{"event_type", "complete_mission"}, {"af_description", mission}});
}

// Common end of the earn, buy and spend events. Resource types that IgnoreTracking names send
// nothing at all. The amounts are big numbers and go as text, since they may not fit a 64-bit
// integer.
void FirebaseManager::LogResourceEvent(const char* eventName, ResourceType resourceType, const std::string& resourceId,
                                       const std::string& source, const std::string& sourceId,
                                       const engine::BigInt& value, const engine::BigInt& remain) {
    if (ResourceTypeExtensions::IgnoreTracking(resourceType)) return;
    LogEvent(eventName, {{"item_category", NameOf(resourceType)},
                         {"item_name", resourceId},
                         {FirebaseParamsName::SOURCE, source},
                         {"source_id", sourceId},
                         {"value", value.toString()},
                         {"remaining_value", remain.toString()}});
}

void FirebaseManager::LogEarnResourceEvent(ResourceType resourceType, const std::string& resourceId,
                                           ResourceEarnSourceType source, const std::string& sourceId,
                                           const engine::BigInt& value, const engine::BigInt& remain) {
    LogResourceEvent(FirebaseEvents::EARN_RESOURCE, resourceType, resourceId, NameOf(source), sourceId, value, remain);
}
// Takes its source from the same enumeration as earning does; only the event name tells the two
// apart. Spending has an enumeration of its own.
void FirebaseManager::LogBuyResourceEvent(ResourceType resourceType, const std::string& resourceId,
                                          ResourceEarnSourceType source, const std::string& sourceId,
                                          const engine::BigInt& value, const engine::BigInt& remain) {
    LogResourceEvent(FirebaseEvents::BUY_RESOURCE, resourceType, resourceId, NameOf(source), sourceId, value, remain);
}
void FirebaseManager::LogSpendResourceEvent(ResourceType resourceType, const std::string& resourceId,
                                            ResourceSpendSourceType source, const std::string& sourceId,
                                            const engine::BigInt& value, const engine::BigInt& remain) {
    LogResourceEvent(FirebaseEvents::SPEND_RESOURCE, resourceType, resourceId, NameOf(source), sourceId, value, remain);
}

void FirebaseManager::LogVisitPackScreen(const std::string& sourceEntry, const std::string& screenName) {
    LogEvent(FirebaseEvents::VISIT_PACK_SCREEN, {{"source_entry", sourceEntry}, {"screen_name", screenName}});
}

void FirebaseManager::LogStartMiniEvent(EventId eventId, int64_t season) {
    LogEvent(FirebaseEvents::START_MINI_EVENT, {{"mini_event_name", NameOf(eventId)}, {"mini_event_season", season}});
}
void FirebaseManager::LogEndMiniEvent(EventId eventId, int64_t season) {
    LogEvent(FirebaseEvents::END_MINI_EVENT, {{"mini_event_name", NameOf(eventId)}, {"mini_event_season", season}});
}
// The milestone is sent as text but the season as a number, as in the start and end events, so the
// season can be matched across all three.
void FirebaseManager::LogMiniEventMilestone(EventId eventId, int milestone, int64_t season) {
    LogEvent(FirebaseEvents::MINI_EVENT_MILESTONE, {{"mini_event_name", NameOf(eventId)},
                                                    {"mini_event_level", std::to_string(milestone)},
                                                    {"mini_event_season", season}});
}

}  // namespace Runtime
