/*
 * Provides the base fixture for tests of rules over saved data: a simulated device with a loaded
 * player, small tables in place of the full ones, and recorders for analytics. The constructor
 * brings these up in a fixed order, and a derived fixture only hands it the tables. Tests then act
 * through the player's operations and read the results from documents, quest records or recorded
 * events. Answers replaced with set, and the log sink, are put back in the destructor.
 */
#pragma once
#include <fstream>

#include "PlayerDevice.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/QuestManager.h"
#include "engine/base/Log.h"

namespace Runtime {

/// A loaded player, the design tables that the test writes, and a record of what analytics and the bus were told.
class PlayerTest : public testing::Test {
protected:
    struct Tracker final : engine::Analytics, engine::Attribution {
        std::vector<std::string> events;  ///< name and values
        // Keeps the values but drops their keys, in the map's order: an event "a" with the values
        // 1 and 2 is recorded as "a 1 2".
        void logEvent(const std::string& name, Parameters parameters) override {
            std::string text = name;
            for (const auto& [key, value] : parameters) text += " " + value.text();
            events.push_back(text);
        }
        void setUserProperty(const std::string&, const std::optional<std::string>&) override {}
        void setUserId(const std::string&) override {}
        void setCollection(bool) override {}
        void setSessionTimeout(double) override {}
        void send(const std::string&, const std::map<std::string, std::string>&) override {}
    };

    /// Tables by name, as JSON.
    explicit PlayerTest(const std::map<std::string, std::string>& tables) {
        // All members exist by now, so the tracker is already provided when analytics starts. The
        // tables are loaded before the player, so that the player's operations find the test's
        // rows, and quests start last, on a loaded player.
        engine::Ref<engine::Object> object = engine::scene().create("tracking");
        object->add<FirebaseManager>();
        engine::scene().add(*object);
        phone.finish(Get<FirebaseManager>().Initialize());
        loadTables(tables);
        phone.load();
        Get<QuestManager>().Initialize();
    }
    ~PlayerTest() override {
        for (const auto& restore : restores_) restore();
        engine::log::setSink(quiet_);
    }

    /// Replaces an answer about the stage for the time of the test.
    template <class Answer>
    void set(Answer& place, std::type_identity_t<Answer> answer) {
        // The exchange happens while the closure is built, so the new answer holds at once and the
        // old one travels in the closure. The place is kept by reference and must outlive the
        // fixture.
        restores_.push_back([&place, before = std::exchange(place, std::move(answer))] { place = before; });
    }

    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static engine::Ref<Runtime::PlayerData> documents() { return player().PlayerData; }

    /// A quest of one level that is counted from now on.
    static engine::Ref<PlayerQuestData> count(QuestType type, int targetId = 0, int required = 1000,
                                              QuestGroupType group = QuestGroupType::StageQuests) {
        // The requirement of 1000 by default lies far above what a test reaches, so the record
        // keeps counting. The caller gets the same record that the manager was given and reads
        // CurrentValue from it.
        QuestConfigItem config;
        config.questType = type;
        config.questTargetId = targetId;
        auto record = engine::make<PlayerQuestData>();
        record->Id = 7;
        record->QuestGroupType = group;
        record->QuestStateType = QuestStateType::InProgress;
        record->RequireNumber = {{1, required}};
        Get<QuestManager>().AddQuest(config, record);
        return record;
    }

    TempFolder hosted;
    PlayerDevice phone{hosted.path()};
    Tracker tracker;
    engine::Subscriptions subscriptions;

private:
    // The folder and its catalogue live only for this call, so every load is waited for before
    // they go. Each stream is a temporary that closes at the end of its statement, which puts the
    // text on disk before the catalogue opens the folder.
    void loadTables(const std::map<std::string, std::string>& tables) {
        const TempFolder folder;
        for (const auto& [name, text] : tables)
            std::ofstream(folder / ("Runtime.DataConfig." + name + ".json").c_str()) << text;
        const engine::Installed<engine::Catalogue> catalogue(folder.path());
        for (const auto& [name, text] : tables)
            phone.finish(Get<DataConfigManager>().Load(*TableTypes::Find("Runtime.DataConfig." + name)));
    }

    // Declared after the tracker they point to, so these are destroyed before it.
    engine::Provided<engine::Analytics> analytics_{tracker};
    engine::Provided<engine::Attribution> attribution_{tracker};
    engine::log::Sink quiet_ = engine::log::setSink({});
    std::vector<std::function<void()>> restores_;
};

}  // namespace Runtime
