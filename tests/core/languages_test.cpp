/*
 * Checks the translated texts against the English ones. Each file is read into a map from key to
 * text; every language's map is then compared with the English map of the same theme, and all
 * faults of a file are gathered into one message. A text is at fault if it is missing or empty,
 * differs in its marks, has letters without a font or is a long text left in English. Further
 * tests cover the choice of language from the device's setting and the texts that refer to other
 * keys.
 */
#include <filesystem>
#include <map>

#include "engine/assets/Catalogue.h"
#include "engine/base/Error.h"
#include "engine/graphics/Face.h"
#include "engine/json/Text.h"
#include "engine/localize/Languages.h"
#include "engine/localize/Strings.h"
#include "support/EngineTest.h"

namespace {

namespace fs = std::filesystem;
using Words = std::map<std::string, std::string>;

/// The texts of all languages, as their translators see them: `scripts/run-tests build/quick 'Texts*'`.
struct Texts : testing::Test {
    // The order of these members matters: the face, the folder and the shared words are all
    // initialised from the catalogue, so it has to come first.
    engine::Installed<engine::Catalogue> catalogue{engine::Catalogue::findFolder()};
    engine::Face face{catalogue->folder()};
    const fs::path folder = catalogue->folder() / "texts";
    const Words same = read("English-same");  ///< a language may say them in other words, but needn't

    Words read(const std::string& file) {
        const std::string text = catalogue->read(file, ".json");
        engine::json::Cursor cursor(text);
        Words words;
        cursor.object([&](std::string_view key) {
            const std::string name(key);
            // If a key occurs twice in a file, the later text replaces the earlier one.
            words[name] = cursor.text();
        });
        return words;
    }

    /// The places such as {0} and the tags of a text, in the order of the alphabet.
    static std::string marks(std::string_view text) {
        std::vector<std::string_view> found;
        // The search goes on one letter after each opening sign, and a sign that is never closed
        // is passed over. "{0} <b>x</b>" gives "</b> <b> {0}". Sorting lets a translation change
        // the order of its marks, but a mark used twice must still appear twice.
        for (size_t at = 0; (at = text.find_first_of("{<", at)) != text.npos; ++at) {
            const size_t end = text.find(text[at] == '{' ? '}' : '>', at);
            if (end != text.npos) found.push_back(text.substr(at, end + 1 - at));
        }
        std::ranges::sort(found);
        std::string all;
        for (const std::string_view mark : found) all.append(all.empty() ? "" : " ").append(mark);
        return all;
    }

    // Walks through UTF-8 text letter by letter and returns those that their font lacks. A letter
    // that is missing several times is listed as often.
    std::string lettersWithoutFont(std::string_view text) {
        std::string missing;
        for (size_t at = 0, next; at < text.size(); at = next) {
            // Bytes of the form 10xxxxxx continue a letter, so `next` ends up at the start of the
            // following one.
            next = at + 1;
            while (next < text.size() && (uint8_t(text[next]) & 0xC0) == 0x80) ++next;
            // The first byte of a longer letter keeps the bits after its length mark: 0x1F for two
            // bytes, 0x0F for three, 0x07 for four. Each further byte adds six bits. For "é", the
            // bytes C3 A9 give 3, then 3 << 6 | 0x29 = 0xE9.
            char32_t letter = uint8_t(text[at]) & (next - at == 1 ? 0x7F : 0xFF >> (next - at + 1));
            for (size_t i = at + 1; i < next; ++i) letter = letter << 6 | (uint8_t(text[i]) & 0x3F);
            // Control characters such as line breaks are not drawn, so they need no font.
            if (letter >= ' ' && !face.fonts->fontFor(letter).has(letter)) missing += text.substr(at, next - at);
        }
        return missing;
    }

    // Returns the first fault found, or an empty text if there is none.
    std::string trouble(const std::string& english, const std::string& text) {
        if (text.empty()) return "is empty";
        if (marks(text) != marks(english)) return "has \"" + marks(text) + "\" in place of \"" + marks(english) + "\"";
        if (const std::string letters = lettersWithoutFont(text); !letters.empty()) return "has no font for " + letters;
        // Short texts may rightly be the same in both languages; from four spaces on, an equal
        // text counts as untranslated.
        if (text == english && std::ranges::count(text, ' ') > 3) return "is still English";
        return "";
    }

    /// What is wrong in a language's file, one key a line.
    std::string troubles(const Words& english, const Words& words) {
        std::string lines;
        for (const auto& [key, text] : english) {
            const auto found = words.find(key);
            const std::string wrong = found == words.end() ? "is missing: " + text : trouble(text, found->second);
            if (!wrong.empty()) lines += "\n  \"" + key + "\" " + wrong;
        }
        // The other direction: a key without an English counterpart is a fault, unless it is one
        // of the shared words, which a language may override.
        for (const auto& [key, text] : words)
            if (!english.contains(key) && !same.contains(key))
                lines += "\n  \"" + key + "\" is no key of the English file";
        return lines;
    }
};

// The whole language code has to match, not its beginning: "den" is not German. For Chinese the
// country decides the script, with the simplified one if none is given.
TEST(LanguageOfTheDevice, IsFoundByItsCodeWhateverTheCountry) {
    for (const auto& [setting, name] : {std::pair("de_AT.UTF-8", "German"),
                                        {"vi", "Vietnamese"},
                                        {"zh_TW.UTF-8", "ChineseTraditional"},
                                        {"zh_HK", "ChineseTraditional"},
                                        {"zh_SG", "ChineseSimplified"},
                                        {"zh", "ChineseSimplified"},
                                        {"fil_PH", "English"},
                                        {"den", "English"},
                                        {"C.UTF-8", "English"},
                                        {"", "English"}})
        EXPECT_EQ(engine::Language::ofDevice(setting).name, name) << setting;
}

TEST_F(Texts, AreWholeInEveryLanguage) {
    for (const fs::directory_entry& entry : fs::directory_iterator(folder / "English")) {
        // The theme is what follows "English" in the file's name, so "English-same" gives "-same".
        // The other languages' files are looked up with the same ending.
        const std::string theme = entry.path().stem().string().substr(std::string("English").size());
        if (theme == "-same") continue;  // the same in every language
        const Words english = read("English" + theme);
        for (const std::string& language : engine::Strings::locales()) {
            if (language == "English") continue;
            const std::string file = language + theme;
            // An unreadable file is noted as a failure of its own, so the remaining languages are
            // still checked.
            try {
                const std::string lines = troubles(english, read(file));
                EXPECT_TRUE(lines.empty()) << file << ".json:" << lines;
            } catch (const engine::InputError& problem) {
                ADD_FAILURE() << file << ".json: " << problem.what();
            }
        }
    }
}

TEST_F(Texts, StandForOthersThatExist) {
    Words english;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder / "English"))
        english.merge(read(entry.path().stem().string()));
    for (const auto& [key, text] : same) {
        if (!text.starts_with("@")) continue;
        // The key runs from after the "@" to the first space: "@play now" gives "play". Without a
        // space the length is huge and substr stops at the end of the text.
        const std::string other = text.substr(1, text.find(' ') - 1);
        // The text referred to must not be a reference itself, so one step always leads to real
        // words.
        EXPECT_TRUE(english.contains(other) && !english[other].starts_with("@")) << key;
    }
}

}  // namespace
