/*
 * Builds the templates that the catalogue lists, and some small ones defined in place, and checks
 * their texts, sprites, reading direction and width. The fixture keeps one object in shown: show()
 * destroys the last one and puts the next under the canvas, and expectToFit() measures that one.
 * Tests of the reading direction select a language and then show their template afresh, so it is
 * built with that language already selected.
 */
#include <filesystem>

#include "engine/controls/Button.h"
#include "engine/controls/LocalText.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Target.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Face.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/input/TouchInput.h"
#include "engine/localize/Strings.h"
#include "engine/templates/Templates.h"
#include "engine/ui_fixture.h"

using namespace engine;

namespace {

struct WindowTemplates : InterfaceTest {
    TouchInput touches;
    // The order of these members matters: face reads its folder from the catalogue, and the window
    // exists before the painter and outlives it. The window is as tall as the taller screen of
    // draw(), so it serves both.
    Installed<Catalogue> catalogue{Catalogue::findFolder()};
    Face face{catalogue->folder()};
    Installed<Templates> templates;
    Window window{{.title = "test", .size = {1080, 2400}, .offscreen = true}};
    CanvasPainter painter;
    Ref<Object> shown;

    Ref<Object> show(const char* address) {
        if (shown) scene().destroy(*shown);
        shown = templates->get(address)->create();
        scene().add(*shown, root.get());
        return shown;
    }
    /// Draws what is shown to build/pictures, on a usual screen and on a tall one.
    void draw(const std::string& name) {
        std::filesystem::create_directories("build/pictures");
        // The tall screen comes last and stays set, so a call of expectToFit() after draw()
        // measures at 1080 x 2400. The short run lets the layout settle before anything is
        // painted.
        for (const int height : {1920, 2400}) {
            screen().setResolution(1080, height, false);
            core.run(0.1f);
            useScreen({1080, height});
            clearTarget({0.35f, 0.5f, 0.55f, 1});
            painter.begin();
            painter.drawScreen();
            writePng(readPicture({1080, height}), "build/pictures/" + name + (height > 2000 ? "-tall.png" : ".png"));
        }
    }
    /// Nothing sticks out of the screen at the sides.
    void expectToFit() {
        for (const Ref<Graphic>& graphic : shown->findAllBelow<Graphic>()) {
            const auto corners = graphic->rect().worldCorners();
            EXPECT_GE(corners[0].x, -0.5f) << graphic->object().name();
            EXPECT_LE(corners[2].x, 1080.5f) << graphic->object().name();
        }
    }
};

/// Neither words that stand for themselves, nor the start of a key that a file's users complete.
bool isKey(std::string_view key) {
    // Accepts "cancel", but not "Cancel" with its capital, "shop_" with its open end, or "ok",
    // which is too short.
    const auto isOfKeys = [](char c) { return c == '_' || std::islower(c) || std::isdigit(c); };
    return key.size() > 2 && !key.ends_with('_') && std::ranges::all_of(key, isOfKeys);
}

TEST(Templates, AllOfTheGameLoad) {
    Core core;
    Interface interface;
    Installed<Catalogue> catalogue{Catalogue::findFolder()};
    Face face{catalogue->folder()};
    Installed<Templates> templates;
    const Strings strings;
    for (const std::string& address : catalogue->addresses(".xml")) {
        // The try stands inside the loop, so a broken template is reported with its address and
        // the next ones are still checked.
        try {
            const Ref<Object> made = templates->get(address)->create();
            // A text that comes back equal to its key counts as not found, and that fails only
            // where the key looks like one. The showcase and the devtools files are exempt.
            if (!address.starts_with("showcase") && !catalogue->file(address, ".xml").starts_with("devtools"))
                for (const Ref<LocalText>& words : made->findAllBelow<LocalText>(true))
                    EXPECT_TRUE(strings.get(words->key) != words->key || !isKey(words->key))
                        << address << ": no text \"" << words->key << '"';
            scene().destroy(*made);  // at the end; its parts hold each other
            // An image without a sprite passes. The message reads the sprite only when the check
            // fails, and then there is one.
            for (const Ref<Image>& image : made->findAllBelow<Image>(true))
                EXPECT_FALSE(image->sprite() && image->sprite()->missing)
                    << address << ": no sprite \"" << image->sprite()->address << '"';
        } catch (const InputError& error) {
            ADD_FAILURE() << address << " is broken:\n" << error.what();
        }
    }
}

TEST_F(WindowTemplates, WordsFollowTheLanguageUntilCodeWritesOthers) {
    Installed<Strings> strings;
    templates->define("words", R"(<template from="rect">
        <button name="one" label="cancel"/><button name="two" label="cancel"/><text name="three" text="cancel"/>
    </template>)");
    show("words");
    const auto text = [&](const char* name) { return shown->find(name)->findBelow<Text>(); };
    EXPECT_EQ(text("one")->text(), "Cancel");
    EXPECT_EQ(text("three")->text(), "cancel");
    text("two")->setText("No");
    // Announces a change without selecting another language, so the label still has to read
    // "Cancel" and the text written by code has to stay.
    strings->selectedChanged();
    EXPECT_EQ(text("one")->text(), "Cancel");
    EXPECT_EQ(text("two")->text(), "No");
}

TEST_F(WindowTemplates, RowsOfWordsBeginAtTheRightInArabic) {
    Installed<Strings> strings;
    templates->define("turned", R"(<template from="rect">
        <row width="500" padding="20 0 200 0"><text name="first" text="5" width="100"/><rect name="second" width="100"/></row>
    </template>)");
    for (const char* language : {"English", "Arabic"}) {
        strings->select(language);
        show("turned");
        core.run(0.1f);
        const float first = shown->find("row/first")->position().x, second = shown->find("row/second")->position().x;
        EXPECT_EQ(first > second, readsFromRight());
        const Rect& row = *shown->find("row")->get<Rect>();
        // The right end of the cell that stands further right: its centre plus half its width of
        // 100. The right padding of 200 in a row of 500 leaves 300 from the left edge, whichever
        // way the row runs.
        const float end =
            row.object().toLocal(shown->find(readsFromRight() ? "row/first" : "row/second")->position()).x + 50;
        EXPECT_LE(end, row.low().x + 300.5f) << "the padding is for what else stands there";
    }
}

TEST_F(WindowTemplates, ArrowsPointFromTheFirstToTheSecondInEveryLanguage) {
    Installed<Strings> strings;
    templates->define("deal", R"(<template from="rect">
        <row width="500"><rect name="given" width="100"/><icon name="arrow"><PointsForward/></icon><rect name="got" width="100"/></row>
    </template>)");
    for (const char* language : {"English", "Arabic"}) {
        strings->select(language);
        show("deal");
        core.run(0.1f);
        // The sign of way is the direction from given to got. A product above 0 means the arrow's
        // scale has the same sign, so a row that runs to the left needs a mirrored arrow.
        const float way = shown->find("row/got")->position().x - shown->find("row/given")->position().x;
        EXPECT_EQ(way < 0, readsFromRight());
        EXPECT_GT(way * shown->find("row/arrow")->localScale().x, 0);
    }
}

TEST_F(WindowTemplates, ShowcaseOfTheBiggerWidgets) {
    for (const auto& [page, picture] :
         {std::pair("showcase-game", "widgets-game"), {"showcase-page", "widgets-page"}}) {
        show(page);
        draw(picture);
        expectToFit();
    }
}

}  // namespace
