/*
 * Compiles the window that the UI README teaches and plays it, so that the text and the working
 * code can't drift apart. ReadmeWindow reads the README at run time, takes the window's layout
 * from its first xml block and finds the cpp blocks, which must stand in this source letter by
 * letter. Even a comment within the example would break that match, so remarks belong outside it.
 * OfferSnack hands the price and the end to the modal, which shows them and grants the goods once
 * the price is paid.
 */
#include <fstream>
#include <sstream>

#include "support/FeatureTest.h"

// The example of src/app/ui/README.md, word for word.

#include "app/ui/Window.h"

namespace Runtime {

struct SnackModalData : IModalData {
    SnackModalData(int32_t price, engine::DateTime end) : price(price), end(end) {}
    int32_t price;
    engine::DateTime end;
};

namespace {

struct SnackModal : BaseModal<SnackModalData> {
    Ref<Countdown> _timer;
    Ref<PriceButton> _buyBtn;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<SnackModalData> data) override {
        _timer->ShowUntil(data->end);
        _buyBtn->SetPrice({MoneyType::Gem, data->price});
        _buyBtn->OnBuy(ResourceSpendSourceType::None, "snack", [this] { Grant(); });
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        co_return;
    }

    void Grant() {
        const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResource(
            {MoneyType::SkipAds, 1}, ResourceEarnSourceType::None);
        DataUtils::DisplayRewards(granted, _buyBtn->object().position());
    }

    FIELDS_AND_BASE(SnackModal, BaseModal, _timer, _buyBtn, _closeBtn)
};
COMPONENT(SnackModal);

void OfferSnack(engine::DateTime end) { OpenModal("ui-modal-snack", make<SnackModalData>(30, end)); }

struct ReadmeWindow : FeatureTest {
    // The layout has to be defined before a test opens the window. at(0) throws if the README has
    // no xml block, so a moved or renamed README fails here and not later with a missing window.
    ReadmeWindow() { engine.define("ui-modal-snack", blocks("xml").at(0)); }

    // Paths count from the folder above the assets. A file that can't be opened gives an empty
    // string, and blocks() then finds nothing.
    std::string source(const char* file) {
        return (std::ostringstream() << std::ifstream(engine.assets().parent_path() / file).rdbuf()).str();
    }
    /// The code of the README's example.
    std::vector<std::string> blocks(const std::string& language) {
        const std::string readme = source("src/app/ui/README.md"), fence = "```" + language + "\n";
        std::vector<std::string> found;
        // Code after "Good to know" isn't part of the example. When no fence is left, find() gives
        // npos, which is less than nothing, and the loop ends. Without that heading the right side
        // is npos as well, and the blocks are read to the end of the text.
        for (size_t at = 0; (at = readme.find(fence, at)) < readme.find("Good to know");) {
            at += fence.size();
            // The block keeps its last newline and leaves out the closing fence. The position
            // stays at the start of the block, and the next search goes on from there.
            found.push_back(readme.substr(at, readme.find("```", at) - at));
        }
        return found;
    }
    void offer() {
        OfferSnack(engine::DateTime::utcNow() + engine::TimeSpan::fromHours(2.5));
        waitFor("ui-modal-snack");
    }
};

TEST_F(ReadmeWindow, IsTheOneCompiledHereAndSellsWhatThePlayerCanPay) {
    const std::string compiled = source("tests/app/readme_test.cpp");
    // The count is checked first, because a loop over no blocks would pass without comparing
    // anything.
    EXPECT_EQ(blocks("cpp").size(), 3u);
    for (const std::string& block : blocks("cpp")) EXPECT_NE(compiled.find(block), std::string::npos) << block;

    // The price is 30, so 29 gems are one too few. With two more there are 31, and the purchase
    // leaves 1, which is too few again: the price must return to the colour it had at first.
    setOwned(MoneyType::Gem, 29);
    offer();
    const Ref<Text> price = find("_buyBtn/price")->get<Text>();
    EXPECT_EQ(price->text(), "30");
    const engine::Colour lacking = price->colour();
    press("_buyBtn");
    EXPECT_NE(lastToast, "") << "the way to more gems is still locked";
    EXPECT_EQ(owned(MoneyType::SkipAds), 0);
    give(MoneyType::Gem, 2);
    EXPECT_NE(price->colour(), lacking);
    press("_buyBtn");
    EXPECT_EQ(price->colour(), lacking);
    savePicture("readme-window");

    restart();
    EXPECT_EQ(owned(MoneyType::Gem), 1);
    EXPECT_EQ(owned(MoneyType::SkipAds), 1);
}

TEST_F(ReadmeWindow, CountsDownAndTellsOfTheEndOnlyInItsOpening) {
    offer();
    skipHours(1);
    // A few frames have passed since the offer of two and a half hours, so after one hour slightly
    // less than 1h 30m is left and the minutes are cut off. Two hours later the end is past, and
    // the text stops at zero.
    EXPECT_EQ(text("_timer"), "1h 29m");
    skipHours(2);
    EXPECT_EQ(text("_timer"), "0m 0s");

    const Ref<Countdown> timer = find("_timer")->get<Countdown>();
    timer->words = "in {0}";
    int ends = 0;
    // The first round lets the countdown end, which must be told once although it runs on for half
    // a second. The second cancels its token before the end is noticed, so the count has to stay
    // at 1.
    for (const bool isClosed : {false, true}) {
        engine::CancelSource opening;
        double left = 61;
        timer->Show([&] { return left; }, opening.token(), [&] { ++ends; });
        EXPECT_EQ(text("_timer"), "in 1m 1s");
        left = -1;
        if (isClosed) opening.cancel();
        run(0.5f);
        EXPECT_EQ(ends, 1);
    }
}

TEST_F(ReadmeWindow, IsNamedWhenItGetsTheWrongData) {
    // Opening a window without data hands it EmptyModalData. The message must name the window and
    // both types, and no window may stay behind.
    expectTrouble("ui-modal-snack was handed EmptyModalData, expected SnackModalData");
    OpenModal("ui-modal-snack");
    run(1);
    EXPECT_FALSE(find("ui-modal-snack"));
}

}  // namespace
}  // namespace Runtime
