/*
 * Follows sound from the text of a recipe to a playing source. Recipe::read() turns patterns into
 * notes, Sound::prepare() readies them, and Mixer blends voices into a buffer of floats that the
 * tests measure by peaks and jumps. The AudioTest cases instead take clips from the catalogue and
 * watch an AudioSource keep time as the Core is stepped.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/frame/Core.h"

using namespace engine;

namespace {

const std::string Beep = "instrument beep\nsine decay=0.5\n";

// The second argument is the name under which complaints mention the text.
audio::Recipe recipe(const std::string& text) { return audio::Recipe::read(text, "test.sound"); }

TEST(Sounds, PatternsBecomeNotes) {
    // At tempo 120 a bar lasts 2 seconds and each of its 8 steps 0.25. "x---" therefore holds a
    // chord for 1 second, and "3'--" begins at 4 + 4 * 0.25 = 5 and lasts 0.75. In "7,+" the comma
    // lowers the seventh by an octave and the plus raises it by a semitone, giving key 67. Two
    // sections of two bars make 8 seconds.
    audio::Recipe music =
        recipe("loop\ntempo 120\nkey G major\nplay A B\n" + Beep +
               "section A\nchords C Am/E\nbeep: x---.... | b.......\nsection B = A\nbeep up=1: 1...3'--. | 7,+.......");
    struct Expected {
        float start, held;
        int key;
    };
    const std::vector<Expected> expected{{0, 1, 55 + 0}, {0, 1, 60},     {0, 1, 64},    {2, 0.25f, 69},
                                         {4, 0.25f, 67}, {5, 0.75f, 83}, {6, 0.25f, 67}};
    ASSERT_EQ(music.notes.size(), expected.size());
    // The notes of a chord are struck in no certain order.
    std::ranges::sort(std::span(music.notes).first(3), {}, &audio::Note::frequency);
    for (size_t i = 0; i < expected.size(); ++i) {
        EXPECT_NEAR(music.notes[i].start, expected[i].start, 0.01f) << i;
        // A note sounds for 0.96 of its written time.
        EXPECT_NEAR(music.notes[i].held, expected[i].held * 0.96f, 0.01f) << i;
        // Turns the frequency into a key number: 440 Hz is 69, and each octave adds 12.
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

std::shared_ptr<audio::Sound> prepared(const std::string& text) {
    const auto sound = std::make_shared<audio::Sound>(recipe(text));
    sound->prepare();
    return sound;
}

float peakOf(std::span<const float> samples) {
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

/// What the loudspeaker gets in the next while.
std::vector<float> listen(audio::Mixer& mixer, float seconds) {
    // There are two floats to a frame, left and right, and mix() is told the number of frames.
    std::vector<float> out(2 * size_t(seconds * audio::SampleRate));
    mixer.mix(out.data(), out.size() / 2);
    return out;
}

TEST(Sounds, LoopsHaveNoSeamAndSingleSoundsFade) {
    // At tempo 240 the bar lasts 1 second, and the note is struck at step six, after 0.75 seconds.
    // With its long decay it must be carried over the end of the loop.
    const std::string late = "tempo 240\ninstrument hum\nsine decay=2\nhum: ......1.";
    audio::Mixer mixer;
    const int voice = mixer.play(prepared("loop\n" + late), 0, 0, true);
    listen(mixer, 0.9f);  // it waits to be turned up
    mixer.setVolume(voice, 1);
    listen(mixer, 0);
    const std::vector<float> first = listen(mixer, 1), second = listen(mixer, 1);
    // These 2000 floats are 1000 frames, long before the next strike, so what is heard here comes
    // from the round before.
    EXPECT_GT(peakOf(std::span(second).first(2000)), 0.02f);  // it rings on beyond the end
    EXPECT_NEAR(peakOf(second), peakOf(first), 0.03f);        // and is struck again
    // The largest change between neighbouring frames of one channel near the end; a stride of two
    // stays in that channel. A greater jump from the last frame of one round to the first of the
    // next would be a click.
    float usual = 0;
    for (size_t i = first.size() - 2000; i + 2 < first.size(); i += 2)
        usual = std::max(usual, std::abs(first[i + 2] - first[i]));
    EXPECT_LE(std::abs(second.front() - first[first.size() - 2]), usual);
    mixer.stop(voice);
    // Leaves the stopped voice a moment to fade before complete silence is expected.
    listen(mixer, 0.02f);
    EXPECT_EQ(peakOf(listen(mixer, 1)), 0);

    const auto sound = prepared(late);
    mixer.play(sound, 0, 1, false);
    // Listens for exactly the recipe's length: the note would ring on, so the fade must bring its
    // end down to almost nothing.
    const std::vector<float> single = listen(mixer, sound->recipe().length);
    EXPECT_GT(peakOf(single), 0.1f);
    EXPECT_LT(peakOf(std::span(single).last(100)), 0.001f);
}

TEST(Sounds, ManyCoinsAreHardlyLouderThanOne) {
    const auto coin = prepared("instrument coin\nsine hertz=1000 decay=1\ncoin: x");
    const auto loudest = [&](int coins, float apart) {
        audio::Mixer mixer;
        float peak = 0;
        for (int i = 0; i < coins; ++i) {
            mixer.play(coin, 0, 1, false);
            // With no time apart this buffer is empty and all coins start together, to be heard in
            // the last listen(). With 0.02 seconds apart, 60 coins are spread over 1.2 seconds.
            peak = std::max(peak, peakOf(listen(mixer, apart)));
        }
        return std::max(peak, peakOf(listen(mixer, 1)));
    };
    EXPECT_FLOAT_EQ(loudest(20, 0), loudest(1, 0));
    EXPECT_LT(loudest(60, 0.02f), 1.6f * loudest(1, 0));
}

struct AudioTest : testing::Test {
    Core core;
    // The catalogue is installed before the audio and removed after it.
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
        if (address.starts_with("music-background-w1")) {
            EXPECT_GT(clip->length(), 180) << address;
        }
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
    // The half second beyond the clip's end is where the second round has got to.
    core.step(clip->length() + 0.5f);
    EXPECT_NEAR(source->time(), 0.5f, 0.001f);
    source->setTime(0);
    EXPECT_NEAR(source->time(), 0, 0.001f);
    EXPECT_TRUE(source->isPlaying());
    object->setActive(false);
    EXPECT_FALSE(source->isPlaying());
}

}  // namespace
