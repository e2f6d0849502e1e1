/*
 * Checks how records turn into the fields of a cloud document and back. Document has a field for
 * each form of storage under test, and its describe() gives the stored names and forms that
 * toFields() and fromFields() follow. The first test makes the round trip, the second feeds
 * hand-written JSON to a fresh Document, and the third reads as Source::Progress, where a field of
 * the wrong type is dropped instead of failing the whole read.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/cloud/Documents.h"
#include "engine/number/BigInt.h"

using namespace engine;

namespace {

// The gap in the numbers shows that the value is stored, 3, and not the position, 1.
ENUM(Mood, int16_t, Calm, Hungry = 3)

struct Amount {
    BigInt number;
    // The strict form takes a number only as text: "7" is read, a bare 7 throws.
    static void describe(Fields<Amount>& f) { f.saved<&Amount::number>("number", "1", "number", CloudForm::BigStrict); }
};

struct Document : Shared {
    std::string playerId;
    int8_t level = 5;
    Mood mood = Mood::Calm;
    float power = 0;
    DateTime loggedIn;
    BigInt earned;
    Map<int32_t, Amount> resources = Map<int32_t, Amount>::make();
    List<int32_t> skins;
    Map<int32_t, int32_t> families;
    int32_t local = 1;

    static void describe(Fields<Document>& f) {
        f.saved<&Document::playerId>("playerId", "90", "_id");
        f.saved<&Document::level>("level", "0", "level");
        f.saved<&Document::mood>("mood", "1", "mood");
        f.saved<&Document::power>("power", "2", "power");
        f.saved<&Document::loggedIn>("loggedIn", "3", "logged_in");
        // The lenient form also takes a bare number, and reads text that is no number as 0.
        f.saved<&Document::earned>("earned", "4", "earned", CloudForm::BigLenient);
        f.saved<&Document::resources>("resources", "5", "resource", CloudForm::StringMap);
        f.saved<&Document::skins>("skins", "6", "skins");
        // The whole map is stored as one string of JSON, not as a nested object.
        f.saved<&Document::families>("families", "7", "families", CloudForm::JsonText);
        // Without a third name the field stays out of the cloud document, as the expected JSON
        // below shows.
        f.saved<&Document::local>("local", "8");
    }
};

TEST(CloudFields, ReadBackAsTheyWereStored) {
    Document document;
    document.playerId = "abc";
    document.mood = Mood::Hungry;
    document.power = 1.5f;
    document.loggedIn = DateTime(2026, 1, 2, 3, 4, 5, DateTime::Mark::Utc);
    document.earned = BigInt::pow(10, 30);
    document.resources[-1].number = 7;
    document.families = {{3, 1}};
    const json::Value fields = cloud::toFields(document);
    EXPECT_EQ(fields.toJson(),
              R"({"_id":"abc","level":5,"mood":3,"power":1.5,"logged_in":"2026-01-02T03:04:05Z",)"
              R"("earned":"1000000000000000000000000000000","resource":{"-1":{"number":"7"}},"skins":null,)"
              R"("families":"{\"3\":1}"})");
    Document read;
    // Filled beforehand, so the stored null has to clear the list rather than merely leave it
    // alone.
    read.skins = {1};
    cloud::fromFields(fields, read);
    EXPECT_EQ(cloud::toFields(read).toJson(), fields.toJson());
    EXPECT_FALSE(read.skins);
}

TEST(CloudFields, ForgiveWhatTheyMayAndFailOtherwise) {
    // Each read starts from a new Document, so what the JSON leaves out keeps its default, such as
    // level 5.
    const auto read = [](const char* json) {
        Document document;
        cloud::fromFields(json::Value::parse(json), document);
        return document;
    };
    EXPECT_EQ(read(R"({"mood":"Hungry","unknown":1})").mood, Mood::Hungry);
    EXPECT_EQ(read("{}").level, 5);
    EXPECT_EQ(read(R"({"earned":42})").earned, 42);
    EXPECT_EQ(read(R"({"earned":"much"})").earned, 0);
    EXPECT_EQ(read(R"({"level":7.0})").level, 7);
    // An entry that is null is skipped, so one of the two remains.
    EXPECT_EQ(read(R"({"resource":{"1":null,"2":{"number":"7"}}})").resources.size(), 1u);
    // Among these, 300 is beyond int8_t, whose largest value is 127, "x" is no integer key, and
    // the last isn't an object at all.
    for (const char* bad : {R"({"level":300})", R"({"mood":"Sad"})", R"({"resource":{"1":{"number":7}}})",
                            R"({"resource":{"x":{"number":"7"}}})", R"({"resource":{"1":5}})", R"({"skins":1})",
                            R"({"families":"{"})", R"({"logged_in":5})", "[]"})
        EXPECT_THROW(read(bad), std::runtime_error) << bad;
}

TEST(CloudFields, OfProgressLoseOnlyWhatHasAnotherTypeNow) {
    const auto read = [](const char* json) {
        Document document;
        cloud::fromFields(json::Value::parse(json), recordInfo<Document>(), &document, json::Source::Progress);
        return cloud::toFields(document).toJson();
    };
    // The sink is emptied to keep the messages about dropped fields out of the output, and put
    // back at the end because it is shared by the whole process.
    const log::Sink before = log::setSink({});
    // "high", the date 5, the object in place of a list and the "[1]" in place of a map are
    // dropped, so those fields keep their defaults. True still passes as a power of 1.
    EXPECT_EQ(read(R"({"_id":"abc","level":"high","mood":3,"power":true,"logged_in":5,"earned":"7","skins":{"a":1},)"
                   R"("resource":{"1":{"number":"7"}},"families":"[1]"})"),
              read(R"({"_id":"abc","mood":3,"power":1,"earned":"7","resource":{"1":{"number":"7"}}})"));
    EXPECT_THROW(read(R"({"resource":{"1":{"number":7}}})"), std::runtime_error) << "nobody's money begins anew";
    log::setSink(before);
}

}  // namespace
