#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/render/Drawing.h"

namespace {

/// What belongs to the process, and not to one run of the game, must not reach the next test.
struct FreshStart : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { engine::GraphicsQuality::choose(0); }
};

}  // namespace

int main(int count, char** arguments) {
    // The same on every machine: English, and a zone west of Greenwich that gives away what mixes it up with UTC.
    setenv("LC_ALL", "C.UTF-8", 1);
    setenv("TZ", "NST3:30", 1);
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return RUN_ALL_TESTS();
}
