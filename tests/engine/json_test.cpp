/*
 * Reads and writes described types as JSON and compares the exact text. Each type lists its
 * members in describe() with a name and a short key; saved texts use the keys, the plain style
 * uses the names. One document type holds many kinds of member, so a single text can exercise them
 * together. Strict reading throws at the first mistake and names its place, while reading as
 * progress drops a member of the wrong type, logs it and goes on.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "engine/number/BigInt.h"
#include "engine/number/ProtectedInt.h"
#include "engine/reflect/MathTypes.h"
#include "engine/time/DateTime.h"

using namespace engine;
using json::JsonError;

namespace {

// Values 1 and 2 have no name, and the 16-bit base is what makes 40000 too large further down.
ENUM(Mood, int16_t, Calm, Hungry = 3)

struct Amount {
    // Amount is held by value and so is always there; Card is held through a Ref and may be null.
    BigInt number;
    static void describe(Fields<Amount>& f) { f.saved<&Amount::number>("number", "1"); }
};

struct Card : Shared {
    int32_t level = 1;
    static void describe(Fields<Card>& f) { f.saved<&Card::level>("level", "0"); }
};

/// One member of every kind that a saved document can hold.
struct Document : Shared {
    std::string playerId;
    bool named = false;
    // Starts at 7, as stages starts with one entry, so that a member the text lacks can be told
    // from one that was set to zero.
    int32_t experience = 7;
    uint64_t raw = 0;
    Mood mood = Mood::Calm;
    float power = 0;
    double share = 0;
    BigInt gold;
    ProtectedInt rating;
    DateTime loggedIn;
    Amount amount;
    Ref<Card> card;
    List<int32_t> stages{1};
    Map<uint32_t, Amount> resources = Map<uint32_t, Amount>::make();
    Map<Mood, List<std::string>> words;
    ivec2 place{0};
    std::string hash = "never saved";
    BigInt score;

    // A text made from score, saved in its place: 70 becomes "70!", and zero becomes an empty
    // text.
    std::string scoreText() const { return score == 0 ? "" : score.toString() + "!"; }
    // Cuts off the closing mark before parsing, so "70!" gives 70. A rest that isn't a number
    // makes value() throw.
    void setScoreText(std::string text) { score = BigInt::parse(text.substr(0, text.size() - 1)).value(); }

    static void describe(Fields<Document>& f) {
        f.saved<&Document::playerId>("playerId", "90");
        f.saved<&Document::named>("named", "0");
        f.saved<&Document::experience>("experience", "1");
        f.saved<&Document::raw>("raw", "2");
        f.saved<&Document::mood>("mood", "3");
        f.saved<&Document::power>("power", "4");
        f.saved<&Document::share>("share", "5");
        f.saved<&Document::gold>("gold", "6");
        f.saved<&Document::rating>("rating", "7");
        f.saved<&Document::loggedIn>("loggedIn", "8");
        f.saved<&Document::amount>("amount", "9");
        f.saved<&Document::card>("card", "10");
        f.saved<&Document::stages>("stages", "11");
        f.saved<&Document::resources>("resources", "12");
        f.saved<&Document::words>("words", "13");
        f.saved<&Document::place>("place", "14");
        f.saved<&Document::hash>("hash", "");
        f.savedText<&Document::scoreText, &Document::setScoreText>("scoreText", "15");
    }
};

TEST(Json, ADocumentReadsBackToTheSameText) {
    // The keys stand in the order of describe() and each value is in the form the writer chooses,
    // otherwise the text couldn't come back unchanged. Enums appear as numbers, and key 65537
    // before 9 shows that maps aren't sorted by number.
    const std::string text =
        R"({"90":"a\"b\n\u0001é","0":true,"1":-1,"2":18446744073709551615,"3":3,"4":0.1,"5":0.30000000000000004,)"
        R"("6":-123456789012345678901234567890,"7":1200,"8":"2026-01-31T08:05:00.5Z","9":{"1":5},"10":{"0":2},"11":[],)"
        R"("12":{"65537":{},"9":{"1":1}},"13":{"3":["yes",""]},"14":[3,-4],"15":"70!"})";
    const Ref<Document> document = json::read<Document>(text);
    EXPECT_EQ(document->playerId, "a\"b\n\x01é");
    EXPECT_EQ(document->raw, UINT64_MAX);
    EXPECT_EQ(document->power, 0.1f);
    EXPECT_EQ(document->rating, 1200);
    EXPECT_EQ(document->card->level, 2);
    // An empty list is written again as [], unlike the list set to {} in the next test, which is
    // left out.
    EXPECT_TRUE(document->stages.empty());
    EXPECT_EQ(document->resources.at(65537).number, 0);
    EXPECT_EQ(document->score, 70);
    EXPECT_EQ(json::write(*document), text);
    EXPECT_EQ(json::write(document), text);
}

TEST(Json, LeavesOutZerosAndKeepsWhatTheTextLacks) {
    Document document;
    // These three don't start out as zero or null, so they must be cleared before the document
    // writes as {}.
    document.experience = 0;
    document.stages = {};
    document.resources = {};
    EXPECT_EQ(json::write(document), "{}");
    // The unknown key 99 is skipped along with everything nested in it. A null leaves the number
    // at 7 but takes the map away, and stages, which the text doesn't mention, keeps its entry.
    const Ref<Document> read = json::read<Document>(R"({"99":[1,{"a":null}],"1":null,"12":null})");
    EXPECT_EQ(read->experience, 7);
    EXPECT_EQ(read->stages.size(), 1u);
    EXPECT_FALSE(read->resources);
    EXPECT_EQ(read->hash, "never saved");
    // No text at all, or just null, gives a null Ref and not an error.
    EXPECT_FALSE(json::read<Document>(""));
    EXPECT_FALSE(json::read<Document>(" null "));
}

struct Code {
    std::string name;
    std::optional<std::string> note;
    int32_t uses = 0;
    FIELDS(Code, name, note, uses)
};

TEST(Json, PlainStyleWritesEverything) {
    EXPECT_EQ(json::write(Code{}, json::Style::Plain), R"({"name":"","note":null,"uses":0})");
    // The empty name and the zero are left out, but a note that is set stays even when its text is
    // empty.
    EXPECT_EQ(json::write(Code{"", "", 0}), R"({"note":""})");
}

TEST(Json, NamesThePlaceOfAMistake) {
    struct Case {
        const char *text, *expected;
    };
    // The column is the one just behind the value: in the second case 40000 fills columns 6 to 10,
    // so 11 is reported.
    const Case cases[] = {
        {"{\n \"3\":\"Angry\"}", "line 2, column 13: \"Angry\" doesn't fit here"},
        {R"({"3":40000})", "line 1, column 11: \"40000\" doesn't fit here"},
        {R"({"1":1.0})", "doesn't fit"},
        {R"({"2":-1})", "doesn't fit"},
        {R"({"6":"5"})", "doesn't fit"},
        {R"({"6":1e5})", "doesn't fit"},
        {R"({"8":"yesterday"})", "doesn't fit"},
        {R"({"14":[3]})", "doesn't fit"},
        {R"({"90":5})", "expected a text"},
        {R"({"90":"a)", "no end"},
        {R"({"90":"\x"})", "unknown escape"},
        {R"({"1":5)", "expected \"}\""},
        {R"({"1":5}})", "something follows"},
        {R"({"12":{"gold":{}}})", "\"gold\" doesn't fit"},
        {"[", "expected \"{\""},
    };
    for (const Case& each : cases) {
        try {
            json::read<Document>(each.text);
            ADD_FAILURE() << each.text;
        } catch (const JsonError& problem) {
            EXPECT_NE(std::string(problem.what()).find(each.expected), std::string::npos) << problem.what();
        }
    }
    // Deep nesting under an unknown key must end in a JsonError and not use up the stack.
    EXPECT_THROW(json::read<Document>(R"({"99":)" + std::string(100000, '[')), JsonError);
}

TEST(Json, ProgressLosesOnlyFieldsThatHaveAnotherTypeNow) {
    std::vector<std::string> lost;
    // Collects the log lines; the former sink is put back before the checks, so later messages go
    // where they belong.
    const log::Sink before = log::setSink([&](log::Level, std::string_view line) { lost.emplace_back(line); });
    const Ref<Document> document = json::read<Document>(
        R"({"90":5,"0":3,"1":true,"2":7,"4":true,"5":2,"6":true,"8":"yesterday","9":{"1":"x"},"10":[2],"11":{},)"
        R"("12":{"9":[1]},"13":{"3":["yes",1]},"14":[3,-4]})",
        json::Source::Progress);
    log::setSink(before);
    // True counts as 1 for numbers. Keys 90, 0, 8, 9, 10, 11, 12 and 13 don't fit, which makes the
    // eight lines. A lost list begins empty and not with its default entry, hence "11":[].
    EXPECT_EQ(json::write(document), R"({"1":1,"2":7,"4":1,"5":2,"6":1,"11":[],"12":{},"14":[3,-4]})");
    EXPECT_EQ(lost.size(), 8u);
    EXPECT_EQ(lost.front(), "Document.playerId begins anew: line 1, column 7: expected a text");
    // Progress forgives wrong types only; a text that breaks off still throws.
    EXPECT_THROW(json::read<Document>(R"({"90":"Ann","9":{"1":5)", json::Source::Progress), JsonError);
}

TEST(Json, EscapedTextsBecomeUtf8) {
    const auto note = [](const char* text) { return json::read<Code>(text)->name; };
    // The pair d83c df54 joins into the single character U+1F354.
    EXPECT_EQ(note(R"({"name":"\u00e9\ud83c\udf54\/"})"), "é🍔/");
    // The first half of a pair without its second becomes U+FFFD, and the escape after it is still
    // read as A.
    EXPECT_EQ(note(R"({"name":"\ud83c\u0041"})"), "\uFFFDA");
}

}  // namespace
