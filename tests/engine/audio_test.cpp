#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Synth.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/frame/Core.h"

using namespace engine;

namespace {

const std::string Beep = "instrument beep\nsine decay=0.5\n";

audio::Recipe recipe(const std::string& text) { return audio::Recipe::read(text, "test.sound"); }

TEST(Sounds, PatternsBecomeNotes) {
    const audio::Recipe music =
        recipe("loop\ntempo 120\nkey G major\nplay A B\n" + Beep +
               "section A\nchords C Am/E\nbeep: x---.... | b.......\nsection B = A\nbeep up=1: 1...3'--. | 7,+.......");
    struct Expected {
        float start, held;
        int key;
    };
    const std::vector<Expected> expected{{0, 1, 55 + 0}, {0, 1, 60},     {0, 1, 64},    {2, 0.25f, 69},
                                         {4, 0.25f, 67}, {5, 0.75f, 83}, {6, 0.25f, 67}};
    ASSERT_EQ(music.notes.size(), expected.size());
    for (size_t i = 0; i < expected.size(); ++i) {
        EXPECT_NEAR(music.notes[i].start, expected[i].start, 0.01f) << i;
        EXPECT_NEAR(music.notes[i].held, expected[i].held * 0.96f, 0.01f) << i;
        EXPECT_NEAR(std::log2(music.notes[i].frequency / 440) * 12 + 69, float(expected[i].key), 0.01f) << i;
    }
    EXPECT_FLOAT_EQ(music.length, 8);
}

TEST(Sounds, MistakesNameTheirLine) {
    const std::pair<std::string, std::string> cases[] = {
        {"tempo fast", "test.sound:1: not a number: fast"},
        {Beep + "boop: 1", "test.sound:3: no instrument is called boop"},
        {Beep + "beep: 1.3 | 5", "test.sound:3: bar 1 of beep doesn't have 8 steps"},
        {"chords H", "test.sound:1: unknown chord H"},
        {"instrument a\nsine level=1>2", "test.sound:2: can't read \"level=1>2\""},
    };
    for (const auto& [text, complaint] : cases) {
        try {
            recipe(text);
            ADD_FAILURE() << text;
        } catch (const InputError& error) {
            EXPECT_EQ(error.what(), complaint);
        }
    }
}

TEST(Sounds, LoopsHaveNoSeamAndSingleSoundsFade) {
    const std::string late = "tempo 240\ninstrument hum\nsine decay=2\nhum: ......1.";
    const audio::Samples loop = audio::render(recipe("loop\n" + late));
    ASSERT_EQ(loop.size(), 2u * audio::SampleRate);
    const auto loudest = [](auto from, auto to) {
        int peak = 0;
        for (; from != to; ++from) peak = std::max(peak, std::abs(int(*from)));
        return peak;
    };
    EXPECT_GT(loudest(loop.begin(), loop.begin() + 2000), 3000);  // it rings on beyond the end
    int jump = std::abs(loop.front() - loop[loop.size() - 2]);
    int usual = 0;
    for (size_t i = loop.size() - 2000; i + 2 < loop.size(); i += 2)
        usual = std::max(usual, std::abs(loop[i + 2] - loop[i]));
    EXPECT_LE(jump, usual + 2);

    const audio::Samples single = audio::render(recipe(late));
    EXPECT_GT(loudest(single.begin(), single.end()), 3000);
    EXPECT_LT(loudest(single.end() - 100, single.end()), 50);
}

struct AudioTest : testing::Test {
    Core core;
    Installed<Catalogue> files{Catalogue::findFolder()};
    Installed<Audio> audio;
    Ref<Object> object = scene().create("speaker");

    AudioTest() { scene().add(*object); }
};

TEST_F(AudioTest, EveryRecipeOfTheGameIsSound) {
    const std::vector<std::string> all = files->addresses(".sound");
    EXPECT_GT(all.size(), 60u);
    for (const std::string& address : all) {
        if (address == "instruments") continue;
        const Ref<AudioClip> clip = audio->clip(address);
        const bool isBackground = address.starts_with("music-background");
        EXPECT_GT(clip->length(), isBackground ? 60 : 0.03f) << address;
    }
}

TEST_F(AudioTest, ASourceKeepsTimeInSilence) {
    const Ref<AudioSource> source = object->add<AudioSource>();
    const Ref<AudioClip> clip = audio->clip("sound-win");
    source->setClip(clip);
    source->play();
    core.step(clip->length() - 0.1f);
    EXPECT_TRUE(source->isPlaying());
    EXPECT_NEAR(source->time(), clip->length() - 0.1f, 0.001f);
    core.step(0.2f);
    EXPECT_FALSE(source->isPlaying());

    source->loop = true;
    source->play();
    core.step(clip->length() + 0.5f);
    EXPECT_NEAR(source->time(), 0.5f, 0.001f);
    source->setTime(0);
    EXPECT_NEAR(source->time(), 0, 0.001f);
    EXPECT_TRUE(source->isPlaying());
    object->setActive(false);
    EXPECT_FALSE(source->isPlaying());
}

}  // namespace
