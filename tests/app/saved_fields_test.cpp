// What players have saved, field by field.
#include <algorithm>
#include <bit>
#include <fstream>
#include <set>
#include <sstream>

#include "data/documents/ClockRecords.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SavedNames.h"
#include "engine/assets/Catalogue.h"
#include "engine/base/TypeName.h"
#include "support/FeatureTest.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

using engine::Kind;
using engine::TypeInfo;

// Printed after the list of changed lines when the test fails. The copy command at its end works
// because the test writes build/fields.txt before it compares anything.
constexpr const char* ADVICE = R"(
- Another kind: a flag becomes a number by itself, and a number a wider one. Anything else begins anew for everybody. So
  keep the old field, add one with a new saved name, and fill it from the old one when a player is loaded.
- Another saved name, or one in the cloud: what players have under the old one is lost. Bring it back. The name of a field
  that went away on purpose is never used again.
- Another name in the code: what stands behind the kind, and in the lines "season of", goes by names. It says what a wrong
  clock does to the field, and with which season it is put aside and comes back. It must say what it did before.

When all of that is as you want it: cp build/fields.txt tests/saves/fields.txt)";

// Names what a field holds. Lists and maps are spelled out to their innermost type, but a record
// is given by name alone, since FieldList::Add lists its fields on lines of their own.
std::string KindOf(const TypeInfo& type) {
    const auto whole = [&] {
        const bool isSigned = type.lowest < 0;
        // The width of the highest value leaves out the sign bit, so a signed type gets one more:
        // 127 takes 7 bits and gives int8, while 255 takes 8 and gives uint8.
        return (isSigned ? "int" : "uint") + std::to_string(std::bit_width(type.highest) + isSigned);
    };
    switch (type.kind) {
        case Kind::Flag:
            return "flag";
        case Kind::Integer:
            return whole();
        case Kind::Enum:
            // The width stands beside the name, so an enum that is stored wider or narrower shows
            // up as a change too.
            return engine::shortTypeName(*type.type) + " " + whole();
        case Kind::Text:
            return "text";
        case Kind::Record:
        case Kind::Reference:
            return engine::shortTypeName(*type.record().type);
        case Kind::List:
            return "list of " + KindOf(type.element());
        case Kind::Map:
            return "map of " + KindOf(type.key()) + " to " + KindOf(type.element());
        default:
            return engine::shortTypeName(*type.type);
    }
}

/// What a wrong clock does to a time, or to those in a list or map.
std::string ClockRules(const TypeInfo& type, const SavedPlace& place) {
    // The values of a map lie one step deeper, at "*", while the items of a list share the place
    // of the list itself. Whoever looks up a place must follow the same rule, as Add does below.
    if (type.kind == Kind::Map) return ClockRules(type.element(), {&place, "*"});
    if (type.kind == Kind::List) return ClockRules(type.element(), place);
    // Types are told apart by address. Whatever is no DateTime gets no words, so its line ends
    // after the kind.
    if (&type != &engine::typeInfo<engine::DateTime>()) return "";
    return std::string(", corrected") + (SavedNames::HadHappened(place) ? ", had happened" : "") +
           (SavedNames::IsPaidFor(place) ? ", paid for" : "") +
           (SavedNames::IsHisUntilThen(place) ? ", his until then" : "");
}

// Collects one line for each saved field, at any depth, under the path of its saved names.
struct FieldList {
    std::ostringstream lines;

    // Walks down a type. The places form a chain of pointers into the callers' frames, so none may
    // be kept after the call. Once isCorrected is false it stays so for everything beneath.
    // Nothing stops the descent at a type already met, so a saved type must not contain itself.
    void Add(const TypeInfo& type, const SavedPlace& place, const std::string& saved, bool isCorrected = true) {
        if (type.kind == Kind::Map) return Add(type.element(), {&place, "*"}, saved + "/*", isCorrected);
        if (type.kind == Kind::List) return Add(type.element(), place, saved + "/*", isCorrected);
        if (type.kind != Kind::Record && type.kind != Kind::Reference) return;
        std::set<std::string_view> names;
        // The clock's own record, and what lies in it, is listed without a word about corrections.
        isCorrected &= type.record().type != engine::recordInfo<PlayerClockData>().type;
        for (const engine::FieldInfo& field : type.record().fields) {
            // A field without a saved name is left out together with all that it holds.
            if (field.saved.empty()) continue;
            // An expectation, not an assertion, so the remaining fields are still listed after a
            // clash.
            EXPECT_TRUE(names.insert(field.saved).second) << saved << ": two fields are saved as " << field.saved;
            const SavedPlace inside{&place, field.name};
            const std::string name = saved + "/" + std::string(field.saved);
            lines << name << " " << field.name << ": " << KindOf(*field.type);
            if (!field.cloud.empty()) lines << ", " << field.cloud << " in the cloud";
            const bool isOfSeason = SavedNames::IsOfSeason(type, field.name);
            const bool isSkipped = isOfSeason || SavedNames::TellsPlayersApart(field.name);
            // The season is asked first, because it also counts as skipped and would otherwise
            // read "never corrected". These two notes go to fields of any kind, those of
            // ClockRules to times alone.
            if (isCorrected)
                lines << (isOfSeason  ? ", by the calendar"
                          : isSkipped ? ", never corrected"
                                      : ClockRules(*field.type, inside));
            lines << "\n";
            Add(*field.type, inside, name, isCorrected && !isSkipped);
        }
    }
};

// Sorted, as set_difference needs it, so moving a field within its record changes nothing. Repeats
// are kept: a line found twice before and once now counts as gone once. A file that can't be
// opened gives no lines, and everything then looks new.
std::multiset<std::string> LinesOf(std::istream&& text) {
    std::multiset<std::string> lines;
    for (std::string line; std::getline(text, line);) lines.insert(line);
    return lines;
}

using SavedFields = FeatureTest;

TEST_F(SavedFields, AreStillThoseThatPlayersHave) {
    FieldList list;
    for (size_t i = 0; i < DocumentKind::Count; ++i) {
        const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
        list.Add(kind.Type(), {nullptr, kind.Collection}, kind.Collection);
    }
    // The settings are added by hand, with "device" as the root of their place in the code and
    // another name as the root of their saved path.
    list.Add(engine::typeInfo<PlayerSettingsData>(), {nullptr, "device"}, "player_settings");

    // The types can't tell what is put aside with a season, so a late player is played 28 days on,
    // and the names are read from what his clock then holds.
    restartWithRemote(LatePlayer::Events());
    LatePlayer::Make(1);
    restart();
    closeWindows();
    skipHours(28 * 24);  // to the next season of all events
    run(10);
    std::set<std::string> ofSeasons;
    for (const auto& [event, season] : player().PlayerData->General()->Clock->Seasons)
        for (const auto& [name, value] : season->Values) ofSeasons.insert("season of " + event + ": " + name);
    for (const std::string& line : ofSeasons) list.lines << line << "\n";

    const std::filesystem::path project = engine::Catalogue::findFolder() / "..";
    // The stream is a temporary, so the file is complete and closed when this statement ends. It
    // is written on success as well.
    std::ofstream(project / "build/fields.txt") << list.lines.str();
    const auto before = LinesOf(std::ifstream(project / "tests/saves/fields.txt"));
    const auto now = LinesOf(std::istringstream(list.lines.str()));
    std::vector<std::string> gone, come;
    // A field that changed its kind appears on both sides: its old line with a minus and its new
    // one with a plus.
    std::ranges::set_difference(before, now, std::back_inserter(gone));
    std::ranges::set_difference(now, before, std::back_inserter(come));
    std::string changes;
    for (const std::string& line : gone) changes += "- " + line + "\n";
    for (const std::string& line : come) changes += "+ " + line + "\n";
    if (!changes.empty()) FAIL() << "Players have saved the fields with a minus.\n" << changes << ADVICE;
}

}  // namespace
}  // namespace Runtime
