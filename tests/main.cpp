#include <gtest/gtest.h>

#include "engine/render/Drawing.h"

namespace {

/// What belongs to the process, and not to one run of the game, must not reach the next test.
struct FreshStart : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { engine::GraphicsQuality::choose(0); }
};

}  // namespace

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return RUN_ALL_TESTS();
}
