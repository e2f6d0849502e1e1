/*
 * Puts graphics on one page object, lets the core step, paints the page into an offscreen window
 * and reads the pixels back. The page tests go through the fixture's helpers and save a PNG to
 * look at, checking only a few facts by number. The atlas tests reach the shared Sprites and Atlas
 * directly and replace the photographer with one that returns white pictures, so they can tell an
 * empty cell from a filled one. Anything that draws needs a window opened first, and a frame must
 * pass between a change on the page and the painting of it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <glm/gtc/matrix_transform.hpp>
#include <set>

#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Target.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Face.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace {

/// A canvas to put graphics on, counted from the upper left; pictures go to build/pictures.
struct GraphicsTest : testing::Test {
    // Members are built in this order and destroyed in reverse, so the core, the interface and the
    // face exist before the page is created and outlive it.
    Core core;
    Interface interface;
    Face face{"assets"};
    Ref<Object> page = scene().create("page");

    // The backdrop goes onto the page before a test adds its own graphics, and its size matches
    // the window that draw() opens.
    GraphicsTest() {
        page->add<Rect>();
        page->add<Canvas>();
        scene().add(*page);
        add<Image>({0, 0}, {1080, 1920}, [](Image& back) {
            back.plain = true;
            back.setColour({0.62f, 0.84f, 0.93f, 1});
        });
    }

    // Makes an object with a Rect and one graphic of type T. The set callback runs before the
    // object joins the scene, so the graphic is fully configured by the time it is added under the
    // page.
    template <class T, class Set>
    Ref<T> add(vec2 upperLeft, vec2 size, const Set& set) {
        Ref<Object> object = scene().create("graphic");
        auto rect = object->add<Rect>();
        // Both anchors sit on the parent's upper left corner, so sizeDiff is the whole size and
        // not a difference to the parent. Heights grow upward here, hence the minus: an upperLeft
        // of {60, 80} becomes an anchoredPos of {60, -80}.
        rect->anchorMin = rect->anchorMax = {0, 1};
        rect->pivot = {0, 1};
        rect->anchoredPos = {upperLeft.x, -upperLeft.y};
        rect->sizeDiff = size;
        Ref<T> graphic = object->add<T>();
        set(*graphic);
        scene().add(*object, page.get());
        return graphic;
    }
    Ref<Image> image(const char* sprite, vec2 upperLeft, vec2 size) {
        return add<Image>(upperLeft, size, [&](Image& i) { i.setSprite(the<Sprites>().find(sprite)); });
    }
    Ref<Text> text(std::string_view words, const char* style, vec2 upperLeft, vec2 size) {
        return add<Text>(upperLeft, size, [&](Text& t) {
            t.setText(words);
            t.style = style;
        });
    }

    // Takes one frame, paints the canvases and returns the pixels, leaving a copy in
    // build/pictures under the given name. The window lives only for this call, so a test that
    // uses draw() needs none of its own, and the picture has to be read before the function
    // returns.
    Picture draw(const char* name) {
        Window window({.title = "test", .size = {1080, 1920}, .offscreen = true});
        core.step();
        useScreen(window.size());
        clearTarget({1, 1, 1, 1});
        CanvasPainter painter;
        painter.begin();
        painter.drawScreen();
        Picture picture = readPicture(window.size());
        std::filesystem::create_directories("build/pictures");
        writePng(picture, std::filesystem::path("build/pictures") / (std::string(name) + ".png"));
        return picture;
    }
};

}  // namespace

// Mostly a page for the eye: sprites, fills, effects and several scripts side by side. Only the
// colour of one button is checked by number.
TEST_F(GraphicsTest, Panels) {
    image("card", {60, 60}, {960, 700});
    text("Upgrade", "title", {60, 80}, {960, 100});
    image("close", {930, 30}, {110, 110});
    const char* const colours[] = {"green", "blue", "orange", "red", "purple", "yellow"};
    for (int i = 0; i < 6; ++i) {
        // Three columns and two rows, with whole number division choosing the row. For i = 4 the
        // place is 110 + 1 * 295 = 405 across and 220 + 1 * 150 = 370 down.
        const vec2 place(110 + i % 3 * 295, 220 + i / 3 * 150);
        image((std::string("button-") + colours[i]).c_str(), place, {270, 120});
        text(i % 2 ? "Upgrade" : "1,234.5K", "button", place, {270, 110});
    }
    text("123.4M", "big-number", {110, 520}, {500, 150});
    text("Earn <color=#F0503F>double</color> money for <color=green>2 hours</color> while you are away.", "text",
         {580, 540}, {390, 140});

    for (int i = 1; i < 7; ++i) {
        const vec2 place(40 + (i - 1) * 170, 800);
        image(("frame-" + std::to_string(i)).c_str(), place, {150, 150});
        // The icon is 100 wide in a frame of 150, so an offset of 25 centres it.
        image(i % 2 ? "coin" : "gem", place + vec2(25), {100, 100});
        text("x" + std::to_string(i * 25), "count", place + vec2(0, 105), {140, 40})->align.at = {1, 0.5f};
    }
    for (int i = 0; i < 3; ++i) {
        // Back and bar share place and size, so only the fill tells them apart. Fills of 0.05,
        // 0.45 and 0.85 go with the labels 5%, 45% and 85%, which makes a wrong fill easy to see.
        image("bar-back", {60, 990.f + float(i) * 80}, {600, 56});
        const auto bar = image(i == 0   ? "bar-green"
                               : i == 1 ? "bar-orange"
                                        : "bar-blue",
                               {60, 990.f + float(i) * 80}, {600, 56});
        bar->fillKind = FillKind::across;
        bar->setFill(0.05f + float(i) * 0.4f);
        text(std::to_string(i * 40 + 5) + "%", "count", {60, 990.f + float(i) * 80}, {600, 56});
        const auto ring = image("round", {700 + float(i) * 120, 1000}, {100, 100});
        ring->setColour({0.25f, 0.65f, 0.95f, 1});
        ring->fillKind = FillKind::ring;
        ring->setFill(0.3f + float(i) * 0.3f);
    }
    image("toggle-on", {700, 1130}, {130, 70});
    // The knob covers 765 to 831 while the toggle ends at 830, so it sits at the right end for on;
    // the other knob starts at 858, two before its toggle, for off.
    image("knob", {765, 1130}, {66, 66});
    image("toggle-off", {860, 1130}, {130, 70});
    image("knob", {858, 1130}, {66, 66});

    const char* const effects[] = {"plain", "grey", "outline", "glow", "shadow", "inset", "blur", "gradient"};
    // The index ties each label in effects to the component added below, so both must keep the
    // same order. Index 0 gets no effect and serves for comparison.
    for (int i = 0; i < 8; ++i) {
        const vec2 place(30 + i * 130, 1260);
        // The inset shadow and the gradient are put on a cell, the other effects on an emoji with
        // an outline of its own.
        const auto cell = image(i == 5 || i == 7 ? "cell" : "🍔", place, {110, 110});
        Object& object = cell->object();
        if (i == 1) object.add<ColourAdjust>();
        if (i == 2) object.add<Outline>();
        if (i == 3) object.add<Glow>();
        if (i == 4) object.add<DropShadow>();
        if (i == 5) object.add<DropShadow>()->inset = true;
        if (i == 6) object.add<Blur>()->setStrength(0.8f);
        // Two colour stops, at 0 and at 1, run from a light red to a violet; the second list stays
        // empty.
        if (i == 7) object.add<GradientEffect>()->setGradient({{{{1, 0.6f, 0.5f, 1}, 0}, {{0.5f, 0.3f, 1, 1}, 1}}, {}});
        text(effects[i], "small", place + vec2(-10, 110), {130, 50});
    }
    image("tick-box", {60, 1450}, {80, 80});
    image("tick", {60, 1450}, {80, 80});
    image("badge", {180, 1450}, {70, 70});
    image("back", {280, 1440}, {100, 100});
    image("speech", {420, 1440}, {300, 110});
    text("Two burgers, please!", "text", {440, 1440}, {260, 110});
    image("well", {760, 1440}, {260, 110});
    const auto golden = text("987,654", "big-number", {40, 1580}, {560, 130});
    golden->object().add<GradientEffect>()->setGradient({{{{1, 0.95f, 0.5f, 1}, 0}, {{1, 0.6f, 0.1f, 1}, 1}}, {}});
    // Digits inside an Arabic text must keep their own order while the words run from right to
    // left.
    text("مستوى جديد 25!", "title", {600, 1580}, {440, 130});
    const auto shining = image("button-green", {60, 1740}, {400, 130});
    shining->object().add<Shine>();
    // Hindi and Japanese in one text, so a single label has to mix scripts.
    text("रुको! 止まれ!", "title", {500, 1740}, {540, 130});
    // Some time passes before the picture is taken, so that whatever moves with time isn't caught
    // at its very start.
    core.run(0.35f);
    const Picture picture = draw("panels");
    // Rows of the picture count from the bottom, so 300 below the top is 1920 - 300. The point
    // (130, 300) lies in the first button, which spans 110 to 380 across and 220 to 340 down,
    // close to its left edge and away from the centred label.
    const uint8_t* button = picture.at(130, 1920 - 300);
    EXPECT_GT(button[1], button[0]);  // green
}

TEST_F(GraphicsTest, Languages) {
    const char* const texts[] = {
        "Upgrade your stall to earn more money!",
        "Nâng cấp quầy hàng để kiếm thêm tiền!",
        "屋台をアップグレードしてもっと稼ごう！お客さんが待っています。",
        "가판대를 업그레이드하고 더 많은 돈을 버세요!",
        "Améliorez votre stand pour gagner plus d’argent !",
        "Verbessere deinen Imbissstand, um mehr Geld zu verdienen! Höchstgeschwindigkeitsbegrenzung",
        "Tingkatkan kios untuk mendapat lebih banyak uang!",
        "Melhore sua barraca para ganhar mais dinheiro!",
        "Улучшите прилавок, чтобы зарабатывать больше!",
        "อัปเกรดร้านค้าของคุณเพื่อรับเงินมากขึ้นกว่าเดิมและให้บริการลูกค้า",
        "升级你的摊位，赚更多的钱！顾客们正在排队等候。",
        "升級你的攤位，賺更多的錢！顧客們正在排隊等候。",
        "قم بترقية كشكك لكسب 1,250 عملة إضافية كل يوم!",
        "Opgrader din bod for at tjene flere penge på øen!",
        "Verbeter je kraam om meer geld te verdienen!",
        "Migliora la tua bancarella per guadagnare di più!",
        "Uppgradera ditt stånd för att tjäna mer pengar!",
        "Daha çok para kazanmak için tezgâhını geliştir! Işık, İğne",
        "¡Mejora tu puesto para ganar más dinero!",
        "ज़्यादा पैसे कमाने के लिए अपनी दुकान को अपग्रेड करें!",
        "Ulepsz swoje stoisko, aby zarabiać więcej pieniędzy!",
        "Naik taraf gerai anda untuk dapat lebih wang!",
    };
    // The count has to match the array above. Cards fill two columns: i = 5 lands at 30 + 520 =
    // 550 across and 20 + 2 * 170 = 360 down, and the last row ends at 1870, still on the screen.
    for (int i = 0; i < 22; ++i) {
        const vec2 place(30 + i % 2 * 520, 20 + i / 2 * 170);
        image("card", place, {500, 150});
        // Two cards in a row share a style and the rows alternate, so i = 0 and 1 use "text" while
        // 2 and 3 use "heading".
        const auto shown = text(texts[i], i % 4 < 2 ? "text" : "heading", place + vec2(25, 8), {450, 126});
        shown->align.at = {0, 0.5f};
        core.step();
        // The text is painted by hand into a list of its own, which shows its letters as quads
        // without a window.
        DrawList letters;
        shown->paint(letters);
        EXPECT_GT(letters.quads().size(), 10u) << texts[i];
        for (const Quad& letter : letters.quads()) {
            // Only the middle of a letter must lie within the rect, since its edges may reach over
            // a little. Clamping leaves a point unchanged exactly when it is inside.
            const vec2 middle = (letter.low + letter.high) * 0.5f;
            EXPECT_TRUE(glm::clamp(middle, shown->rect().low(), shown->rect().high()) == middle) << texts[i];
        }
    }
    draw("languages");
}

/// Those that only draw in colour. Flags of countries aren't counted: fonts have the right ones.
std::set<std::string> emojiIn(const std::filesystem::path& file) {
    std::ifstream stream(file);
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    std::set<std::string> found;
    // These are the first two bytes of the four-byte UTF-8 characters from U+1F000 to U+1FFFF,
    // which is why the search then moves on by 4. Older emoji of three bytes don't start a match.
    for (size_t at = text.find("\xF0\x9F"); at != std::string::npos; at = text.find("\xF0\x9F", at)) {
        const size_t start = at;
        at += 4;
        // The joiner U+200D and the variation mark U+FE0F take three bytes each. A joiner also
        // pulls in the character after it, four bytes long if it starts with F0 and otherwise
        // three: a man joined with a frying pan is 4 + 3 + 4 = 11 bytes and counts as one emoji.
        while (text.compare(at, 3, "\u200D") == 0 || text.compare(at, 3, "\uFE0F") == 0)  // joined with the next
            at += text.compare(at, 3, "\u200D") == 0 ? 3 + (text[at + 3] == '\xF0' ? 4 : 3) : 3;
        found.insert(text.substr(start, at - start));
    }
    return found;
}

TEST_F(GraphicsTest, TheGameHasItsOwnPictureForEveryEmoji) {
    // From an emoji to a file that uses it; when several do, the one visited last stays.
    std::map<std::string, std::string> strange;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("assets")) {
        if (entry.path().extension() != ".xml" && entry.path().extension() != ".txt") continue;
        for (const std::string& emoji : emojiIn(entry.path())) {
            const Ref<Sprite> sprite = the<Sprites>().find(emoji);
            // A first layer whose text begins with the emoji itself means that a font would draw
            // it instead of a picture from the assets.
            if (sprite->layers[0].text.starts_with(emoji)) strange[emoji] = entry.path();
        }
    }
    // Comparing the whole map makes a failure print the emoji together with their files.
    EXPECT_THAT(strange, testing::IsEmpty());
}

TEST_F(GraphicsTest, PicturesOfModelsAreTakenOneAfterTheOther) {
    Sprites& sprites = the<Sprites>();
    // Stands in for rendering a model: an opaque white square, view.pixels wide, with four bytes
    // per pixel.
    sprites.photographer = [](const ModelView& view) {
        return Picture{ivec2(view.pixels), std::vector<uint8_t>(size_t(view.pixels * view.pixels * 4), 255)};
    };
    std::vector<Atlas::Change> drawn;
    // Reads the value in the middle of a cell from the changes the atlas has handed out, so no
    // window is needed. A result of 0 means black or not drawn at all.
    const auto brightness = [&](const AtlasCell& cell) {
        // Changes go to the front, so the loop below meets the newest first. Older ones are kept,
        // because a later call may ask for a cell that hasn't changed since.
        the<Atlas>().takeChanges([&](const Atlas::Change& change) { drawn.insert(drawn.begin(), change); });
        // A cell's picture holds its low and high corners as parts of the page. Their sum times
        // half the page size is the middle in pixels: corners at 0.25 and 0.5 give 0.375 of
        // PageSize.
        const ivec2 middle((vec2(cell.picture) + vec2(cell.picture.z, cell.picture.w)) * float(Atlas::PageSize) / 2.f);
        for (const Atlas::Change& change : drawn) {
            const ivec2 at = middle - change.low;
            // Passes over changes on other pages and those that don't cover the middle.
            if (change.page != Atlas::pageOf(cell.texture) || at != glm::clamp(at, ivec2(0), change.size - 1)) continue;
            const size_t pixel = size_t(at.y * change.size.x + at.x) * 4;
            // A negative channel is read as the first byte of the pixel.
            return int(change.pixels[pixel + size_t(std::max(Atlas::channelOf(cell.texture), 0))]);
        }
        return 0;
    };
    const AtlasCell first = *sprites.pictureOf({.address = "cook"}), second = *sprites.pictureOf({.address = "waiter"});
    // The outline is made while the first picture is still empty, so it has to be made again once
    // the photograph arrives.
    const AtlasCell outline = the<Atlas>().outlineOf(first).cell;
    EXPECT_EQ(brightness(first), 0);
    EXPECT_LT(brightness(outline), 128);

    // Even with 0 a call takes one picture: the first fills "cook", the second "waiter", and the
    // third returns false because none is waiting.
    EXPECT_TRUE(sprites.takePictures(0));
    EXPECT_EQ(brightness(first), 255);
    EXPECT_GT(brightness(outline), 128) << "a shadow falls from the picture, not from the empty room";
    EXPECT_EQ(brightness(second), 0);
    EXPECT_TRUE(sprites.takePictures(0));
    EXPECT_EQ(brightness(second), 255);
    EXPECT_FALSE(sprites.takePictures(0));

    const auto width = [](const AtlasCell& cell) { return cell.picture.z - cell.picture.x; };
    EXPECT_GT(width(*sprites.pictureOf({.address = "cook"}, 300)), width(first)) << "blurred where it is shown large";
}

TEST_F(GraphicsTest, PicturesStayWhenTheAtlasGrows) {
    // The window comes first because the painter works with its graphics context; being declared
    // later, the painter is also destroyed before it.
    const Window window({.title = "test", .size = {64, 64}, .offscreen = true});
    Painter painter;
    const std::vector<uint8_t> white(400 * 400 * 4, 255), black(white.size(), 0);
    const AtlasCell first = the<Atlas>().addPicture({400, 400}, white.data());
    // Draws the first picture as one quad of the given size and returns the red value at the
    // centre of the 64 by 64 screen. At 64 the picture is shrunk 6.25 times, at 400 it keeps its
    // own size.
    const auto brightness = [&](vec2 size) {  // small ones are drawn from the smaller versions
        DrawList list;
        Quad quad;
        quad.kind = Quad::Picture;
        quad.texture = first.texture;
        quad.picture = first.picture;
        quad.high = size;
        list.add(quad);
        useScreen(window.size());
        clearTarget({0, 0, 0, 1});
        painter.begin();
        painter.draw(list, glm::ortho(0.f, 64.f, 0.f, 64.f));
        return int(readPicture({1, 1}, {32, 32}).at(0, 0)[0]);
    };
    EXPECT_EQ(brightness({64, 64}), 255);
    while (the<Atlas>().pageCount() < 4) the<Atlas>().addPicture({400, 400}, black.data());
    // Adding black pictures made the atlas grow to four pages. White must survive both at full
    // size and in the smaller versions, or old contents were lost in the move.
    EXPECT_EQ(brightness({64, 64}), 255);
    EXPECT_EQ(brightness({400, 400}), 255);
}

TEST_F(GraphicsTest, OnlyUnseenPicturesAreForgotten) {
    const Window window({.title = "test", .size = {1080, 1920}, .offscreen = true});
    the<Sprites>().photographer = [](const ModelView& view) {
        return Picture{ivec2(view.pixels), std::vector<uint8_t>(size_t(view.pixels * view.pixels * 4), 255)};
    };
    CanvasPainter painter;
    // Does what draw() does, but in the one window of this test and without a file, and returns
    // the raw bytes so that two whole screens can be compared.
    const auto look = [&] {
        core.step();
        useScreen(window.size());
        clearTarget({1, 1, 1, 1});
        painter.begin();
        painter.drawScreen();
        return readPicture(window.size()).pixels;
    };
    image("FoodSpriteAtlas[sprite-ui-burger]", {60, 60}, {300, 300});
    text("Burger", "title", {60, 400}, {960, 100});
    // The burger's model hasn't been photographed yet, so this screen must differ from the one
    // after takePictures.
    const std::vector<uint8_t> unfinished = look();
    EXPECT_TRUE(the<Sprites>().takePictures(1));
    const std::vector<uint8_t> seen = look();
    EXPECT_NE(seen, unfinished);

    // Filler that no graphic shows; it only makes the atlas grow.
    const std::vector<uint8_t> other(400 * 400 * 4, 100);
    while (the<Atlas>().pageCount() < 5) the<Atlas>().addPicture({400, 400}, other.data());
    EXPECT_EQ(look(), seen);
    // The look() above has just drawn the burger and the letters, but never the filler. Pages may
    // therefore fall below 3 while the next screen must equal the earlier one byte for byte.
    forgetUnseenPictures();
    EXPECT_LT(the<Atlas>().pageCount(), 3);
    EXPECT_EQ(look(), seen);
}

TEST_F(GraphicsTest, SpriteSheet) {
    const char* const addresses[] = {"ResourceSpriteAtlas[sprite-ui-resource-1-2]", "sprite-ui-resource-1-1",
                                     "ResourceWhiteOutlineSpriteAtlas[sprite-ui-resource-1-2-wo]",
                                     "FoodSpriteAtlas[sprite-ui-burger]"};
    int column = 0, row = 0;
    // Places one sprite in the next cell of the grid and starts a new row after 15. The last
    // column begins at 20 + 14 * 70 = 1000 and ends at 1062, within the 1080 of the screen.
    const auto show = [&](std::string_view address) {
        const auto sprite = the<Sprites>().find(address);
        // An unknown address gives a sprite marked as missing, not null, so it can still be drawn
        // after the check has failed.
        EXPECT_FALSE(sprite->missing) << address;
        image(std::string(address).c_str(), vec2(20 + column * 70, 20 + row * 70), {62, 62});
        if (++column == 15) {
            column = 0;
            ++row;
        }
    };
    for (const char* address : addresses) show(address);
    // The braces are replaced by 0 to 6. Where a digit stands before them the numbers join, so
    // "2-1{}" becomes 2-10 to 2-16.
    for (const char* family :
         {"ResourceSpriteAtlas[sprite-ui-resource-4-{}]", "ResourceSpriteAtlas[sprite-ui-resource-2-1{}]",
          "LootingEquipmentSpriteAtlas[sprite-ui-zombie-pet-{}]", "EquipmentSpriteAtlas[sprite-ui-pet-{}]",
          "LootingCharacterSpriteAtlas[sprite-ui-character-{}]", "World3IconSpriteAtlas[sprite-ui-world-3-{}]",
          "LootingSkinsSpriteAtlas[sprite-ui-tier-{}]"})
        for (int i = 0; i < 7; ++i) {
            std::string address = family;
            show(address.replace(address.find("{}"), 2, std::to_string(i)));
        }
    for (const std::string& address : the<Sprites>().addresses())
        if (address.find("sprite-ui") != std::string::npos) show(address);
    draw("sprites");
}
