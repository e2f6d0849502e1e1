/*
 * Runs the pool, the asset loader and the audio manager together in a small scene. Sound effects
 * are played by objects rented from the pool, so the number of idle objects shows whether a sound
 * is out or has returned. Music and looped sounds use two fixed sources of the scene instead. Most
 * checks run the scene for a while and then look at volumes, clips or active objects, so the
 * durations are part of what is tested.
 */
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/assets/PoolManager.h"
#include "core/assets/ReturnPool.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/util/CurrentPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/templates/Pool.h"
#include "support/EngineTest.h"

using namespace Runtime;
using engine::AudioSource;
using engine::Object;
using engine::Ref;

namespace {

constexpr const char* Scene = R"(
    <template>
        <PoolManager/>
        <AudioManager/>
        <object name="_musicAudioSource"><AudioSource loop="true"/></object>
        <object name="_sfxLoopAudioSource"><AudioSource loop="true"/></object>
    </template>)";

// The singles are installed as a member, before the constructor loads the scene whose managers are
// fetched through Get. The levels start at 5 and are changed by the tests; a change takes effect
// with UpdateSettings.
struct CoreServices : engine::EngineTest {
    engine::Installed<Singles> singles;
    int music = 5, sound = 5;

    CoreServices() {
        engine.define("managers", Scene);
        engine.load("managers");
        CurrentSettings::MusicLevel = [this] { return music; };
        CurrentSettings::SoundLevel = [this] { return sound; };
        Get<AssetLoader>().Initialize();
    }
    ~CoreServices() override {
        // The functions set in the constructor refer to this fixture, so they are replaced by ones
        // that need no object before it is gone.
        CurrentSettings::MusicLevel = CurrentSettings::SoundLevel = [] { return 5; };
    }

    static AudioManager& audio() { return Get<AudioManager>(); }
    static Ref<AudioSource> musicSource() { return find("managers/_musicAudioSource")->get<AudioSource>(); }
    // Counts the sound objects lying in the pool; one that is rented and playing is not among
    // them.
    static size_t idleSounds() { return Get<PoolManager>().GetPool(AudioConstant::PREFAB_KEY_SFX_ITEM).idle(); }
};

TEST_F(CoreServices, ObjectsComeBackToTheirPool) {
    engine.define("guest", "<template/>");
    auto& pools = Get<PoolManager>();
    const Ref<Object> guest = finish(pools.Rent("guest", false));
    EXPECT_EQ(guest->name(), "guest");
    EXPECT_FALSE(guest->active());
    // The object is renamed to show that it finds its way back without its name.
    guest->setName("guest.17");
    pools.Return(guest);
    // The returned object is handed out first; while it is out, the next request has to make
    // another one.
    EXPECT_EQ(finish(pools.Rent("guest")), guest);
    EXPECT_NE(finish(pools.Rent("guest")), guest);
    EXPECT_THROW(pools.GetPool(""), std::invalid_argument);
}

TEST_F(CoreServices, EffectsReturnByThemselves) {
    engine.define("timed", "<template><ReturnPoolAfterDuration/></template>");
    engine.define("smoky", R"(
        <template>
            <AutoReturnPool isReturnByParticleTime="true" returnDelayTime="0.5"/>
            <object><Particles startLifetime="1" simulationSpeed="2"/></object>
            <object><Particles startLifetime="1 to 2" simulationSpeed="2"/></object>
            <object active="false"><object><Particles startLifetime="9"/></object></object>
        </template>)");
    const Ref<Object> timed = finish(Get<PoolManager>().Rent("timed"));
    const Ref<Object> smoky = finish(Get<PoolManager>().Rent("smoky"));
    // The particles decide, not the given 0.5: the longest lifetime, 2, at speed 2 lasts one
    // second. The 9 doesn't count, as its parent is inactive.
    EXPECT_FLOAT_EQ(smoky->get<AutoReturnPool>()->ReturnDelayTime(), 1);
    // Both effects last about a second, so they are looked at shortly before, at 0.9, and shortly
    // after, at 1.1.
    run(0.9f);
    EXPECT_TRUE(timed->active());
    EXPECT_TRUE(smoky->active());
    run(0.2f);
    EXPECT_FALSE(timed->active());
    EXPECT_FALSE(smoky->active());
}

TEST_F(CoreServices, AssetsAreKeptAndMissingOnesAreTriedAgain) {
    auto& assets = Get<AssetLoader>();
    const auto click = finish(assets.LoadAudioClip(SoundIds::CLICK));
    EXPECT_TRUE(assets.LoadAudioClip(SoundIds::CLICK).isDone());
    EXPECT_EQ(finish(assets.LoadAudioClip(SoundIds::CLICK)), click);
    // Two exceptions are expected, one for each try: a failed load isn't kept, so the second call
    // really looks again. The caller gets an empty result, whereas a cancelled load throws.
    world.expected = {"exception ", "exception "};
    EXPECT_FALSE(finish(assets.LoadAudioClip("no-such-sound")));
    EXPECT_FALSE(finish(assets.LoadAudioClip("no-such-sound")));
    engine::CancelSource source;
    const auto cancelled = assets.LoadMaterial("gold_mat", source.token());
    source.cancel();
    EXPECT_THROW(finish(cancelled), engine::Cancelled);
}

TEST_F(CoreServices, SoundsFollowTheSettings) {
    finish(audio().PlaySfx(SoundIds::CLICK));
    EXPECT_EQ(idleSounds(), 0u);  // not set up yet: none was rented
    audio().UpdateSettings(true);
    finish(audio().PlaySfx(SoundIds::CLICK, AudioEnvironmentType::None, 0.5f));
    const Ref<AudioSource> item = find("sfx_item")->get<AudioSource>();
    EXPECT_TRUE(item->isPlaying());
    EXPECT_FLOAT_EQ(item->volume(), 0.4f);
    // A sound object goes back to the pool by itself once its clip has ended.
    run(item->clip()->length() + 0.2f);
    EXPECT_EQ(idleSounds(), 1u);

    finish(audio().PlaySfx(SoundIds::CLICK, AudioEnvironmentType::Looting));
    // With the level at 0 the one sound object must lie in the pool: the sound begun before is
    // ended and the last call rents nothing.
    sound = 0;
    audio().UpdateSettings(false);
    finish(audio().PlaySfx(SoundIds::CLICK));
    EXPECT_EQ(idleSounds(), 1u);
}

// Takes the music through changes of track, stops and changes of level. Stopping lowers the volume
// to 0 and BackVolumeMusic raises it again, each within the 1.1 seconds allowed; level 5 means a
// volume of 0.5.
TEST_F(CoreServices, MusicFadesAndStays) {
    audio().UpdateSettings(true);
    audio().PlayMusic(MusicIds::BACKGROUND_W1_1);
    // The new track doesn't start at once: it is still silent after half a second and plays by 2.5
    // seconds.
    run(0.5f);
    EXPECT_FALSE(musicSource()->isPlaying());
    run(2);
    EXPECT_TRUE(musicSource()->isPlaying());
    EXPECT_FLOAT_EQ(musicSource()->volume(), 0.5f);

    audio().StopMusic();
    run(1.1f);
    music = 3;
    // A new level must not wake stopped music. It is used when the volume comes back, which then
    // rises to 0.3.
    audio().UpdateSettings(false);
    EXPECT_EQ(musicSource()->volume(), 0);
    audio().BackVolumeMusic();
    run(1.1f);
    EXPECT_FLOAT_EQ(musicSource()->volume(), 0.3f);

    // Stopping right after the request silences the music but doesn't drop the change: when the
    // volume returns, the new track is the one in place.
    audio().PlayMusic(MusicIds::BACKGROUND_W2);
    audio().StopMusic();  // before the change has taken place
    run(1.1f);
    audio().BackVolumeMusic();
    run(1.1f);
    EXPECT_EQ(musicSource()->clip()->address(), MusicIds::BACKGROUND_W2);

    audio().PlayMusic(MusicIds::BACKGROUND_W1_1, 1, true);
    // The same during loading: the track that arrives late must stay at volume 0 until the music
    // is asked back.
    audio().StopMusic();  // while it loads
    run(2);
    EXPECT_EQ(musicSource()->volume(), 0);
    audio().BackVolumeMusic();
    run(1.1f);
    EXPECT_FLOAT_EQ(musicSource()->volume(), 0.3f);
    EXPECT_EQ(musicSource()->clip()->address(), MusicIds::BACKGROUND_W1_1);

    music = 0;
    audio().UpdateSettings(false);
    EXPECT_TRUE(musicSource()->mute());
}

TEST_F(CoreServices, AStoppedLoopStaysSilent) {
    audio().UpdateSettings(true);
    const Ref<AudioSource> loop = find("managers/_sfxLoopAudioSource")->get<AudioSource>();
    audio().PlayLoopSfx(SoundIds::SOUND_TICK);
    // The stop comes before the loop has begun to play and must still win. A later request plays
    // as usual, so the stop holds for the earlier one alone.
    audio().StopLoopSfx();
    run(0.1f);
    EXPECT_FALSE(loop->isPlaying());
    audio().PlayLoopSfx(SoundIds::SOUND_TICK);
    run(0.1f);
    EXPECT_TRUE(loop->isPlaying());
}

}  // namespace
