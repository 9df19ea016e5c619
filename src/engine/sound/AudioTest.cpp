/*
 * Checks sources, listener, synthesized clips and recordings, mostly by comparing text. A Recorder
 * takes the place of the speakers and writes starts, stops and pauses into a string shared with
 * the fixture, so a whole course of events is compared as one line. The test world's clock moves
 * the sounds on: a test calls the source, lets time pass and then looks at the position or the
 * notes. The last two tests open real speakers, whose library is set up through environment
 * variables before it is first used.
 */
#include <sndfile.h>

#include <cmath>
#include <filesystem>
#include <fstream>

#include "AudioListener.h"
#include "AudioRecorder.h"
#include "AudioSource.h"
#include "Synthesizer.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace engine {
namespace {

using Notes = std::shared_ptr<std::string>;

// Notes what would be heard.
class Recorder : public AudioOutput {
 public:
  explicit Recorder(Notes notes) : _notes(std::move(notes)) {}
  // Holds the notes and a copy of the name itself, so that its stop can still be written when the
  // clip or the recorder has gone.
  struct Recorded : Sound {
    Recorded(Notes notes, std::string name) : notes(std::move(notes)), name(std::move(name)) {}
    void SetVolume(float volume) override { this->volume = volume; }
    void SetLoop(bool) override {}
    void Stop() override { *notes += "stop " + name + ", "; }
    const Notes notes;
    const std::string name;
    float volume = 0;
  };
  std::unique_ptr<Sound> Start(const AudioClip& clip, float position, float, bool) override {
    *_notes += clip.name + " from " + std::to_string(std::lround(position * 10)) + ", ";
    auto sound = std::make_unique<Recorded>(_notes, clip.name);
    // A plain pointer, good only as long as the voice keeps the sound; look at it before the
    // source is stopped.
    last = sound.get();
    return sound;
  }
  void Pause(bool paused) override { *_notes += paused ? "pause, " : "resume, "; }
  bool IsLost() const override { return isLost; }
  bool isLost = false;
  Recorded* last = nullptr;

 private:
  const Notes _notes;
};

class AudioTest : public testing::Test {
 protected:
  TestWorld world;
  const Notes notes = std::make_shared<std::string>();
  AudioClip music{"music", std::vector<int16_t>(44100)};  // one second
  // A fifth of a second: 8820 of 44100 samples.
  AudioClip click{"click", std::vector<int16_t>(8820)};
  AudioSource& source = world.scenes.Active().AddChild("player").Add<AudioSource>(
      [this](AudioSource& made) { made.clip = &music; });
  Recorder& Record() {
    auto recorder = std::make_unique<Recorder>(notes);
    Recorder& recorded = *recorder;
    // The listener owns the recorder from here on, so the returned reference lasts until the
    // output is replaced.
    AudioListener::SetOutput(std::move(recorder));
    return recorded;
  }
};

TEST_F(AudioTest, GoesOnWhereItIsUntilItIsStoppedOrEnds) {
  Record();
  source.Play();
  world.Pass(0.4);
  source.Play();
  EXPECT_FLOAT_EQ(source.Position(), 0.4f);
  source.Pause();
  EXPECT_FALSE(source.IsPlaying());
  world.Pass(0.3);
  source.Play();
  world.Pass(0.5);
  EXPECT_TRUE(source.IsPlaying());
  // 0.4, 0.5 and 0.1 make up the whole second; the 0.3 that passed during the pause don't count.
  world.Pass(0.1);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(source.Position(), 0);
  source.PlayDelayed(0.2);
  world.Pass(0.5);
  // Of the 0.5 seconds 0.2 went into the delay.
  EXPECT_FLOAT_EQ(source.Position(), 0.3f);
  source.Stop();
  EXPECT_EQ(source.Position(), 0);
  source.clip = &click;
  source.SetPosition(0.1f);
  source.Play();
  world.Pass(0.1);
  EXPECT_FALSE(source.IsPlaying());
  // Neither the end of the music nor that of the click leaves a "stop" here: Advance lets go of a
  // finished sound without cutting it off. The two stops come from Pause and Stop.
  EXPECT_EQ(*notes, "music from 0, stop music, music from 4, music from 0, stop music, click from 1, ");
  notes->clear();
  source.clip = &music;
  source.Play();
  source.SetPosition(0.5f);
  // SetPosition silences the music at once, but it is the next update that starts it again.
  world.Step(0.1);
  EXPECT_EQ(*notes, "music from 0, stop music, music from 5, ");
}

TEST_F(AudioTest, OneShotsFollowTheirSource) {
  Recorder& recorder = Record();
  source.volume = 0.5f;
  AudioListener::SetVolume(0.5f);
  source.PlayOneShot(click, 0.8f);
  source.PlayOneShot(click);
  EXPECT_TRUE(source.IsPlaying());
  world.Step(0.1);
  // The last sound is the second click: 0.5 of the source times 0.5 of the listener times its own
  // loudness of 1. The first would be at 0.2.
  EXPECT_FLOAT_EQ(recorder.last->volume, 0.25f);
  source.mute = true;
  // After 0.15 of its 0.2 seconds the click still plays, though muted: silence doesn't end a
  // sound.
  world.Step(0.05);
  EXPECT_EQ(recorder.last->volume, 0);
  EXPECT_TRUE(source.IsPlaying());
  source.Stop();
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(*notes, "click from 0, click from 0, stop click, stop click, ");
  source.PlayOneShot(click);
  world.Pass(0.2);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, LoopsInRealTimeAndRestsInTheBackground) {
  source.loop = true;
  source.Play();
  world.timeScale = 0;
  // 1.4 seconds of a loop of one second end at 0.4, although the game's clock stands still.
  for (int i = 0; i < 14; ++i) world.Step(0.1);
  EXPECT_NEAR(source.Position(), 0.4, 0.001);
  world.Pause(true);
  // These 0.3 seconds are left out because OnPause stamps the voices anew on the way back; only
  // the following 0.1 is added.
  world.Skip(0.3);
  world.Pause(false);
  world.Step(0.1);
  EXPECT_NEAR(source.Position(), 0.5, 0.001);
  source.Owner().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
  // Play does nothing on an inactive object, so no voice is left waiting for its return.
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

// A phone's card may lie over the game, which goes on behind it.
TEST_F(AudioTest, WhatBeginsInTheBackgroundIsntHeardAllAtOnceAfterIt) {
  Record();
  world.Pause(true);
  source.PlayOneShot(click);
  // Longer than the click's 0.2 seconds, so it runs out unheard in the background and nothing is
  // left to start after the return.
  world.Pass(0.5);
  source.PlayOneShot(click);
  world.Pass(0.5);
  world.Pause(false);
  world.Step(0.1);
  EXPECT_EQ(*notes, "pause, resume, ");
}

TEST_F(AudioTest, SoundGoesOnWhenALostOutputComesBack) {
  Recorder* current = nullptr;
  int tries = 0;
  AudioListener::UseOutputs([&]() -> std::unique_ptr<AudioOutput> {
    if (++tries == 2) return nullptr;  // the first one after the loss
    auto made = std::make_unique<Recorder>(notes);
    current = made.get();
    return made;
  });
  // Without the loop the music would end while there is no output, and nothing could come back.
  source.loop = true;
  source.Play();
  world.Pass(1.2);
  current->isLost = true;
  world.Pass(15);
  EXPECT_EQ(tries, 3);
  // The place of the return isn't compared, since it depends on when the outputs are tried again.
  EXPECT_TRUE(notes->starts_with("music from 0, stop music, music from ")) << *notes;
  EXPECT_TRUE(AudioListener::Output());
}

TEST_F(AudioTest, AClipMayGoWhileItPlays) {
  {
    AudioClip passing("passing", std::vector<int16_t>(44100));
    source.clip = &passing;
    source.Play();
    // The same clip is in the main voice and in a one-shot, as both must notice that it has gone.
    source.PlayOneShot(passing);
    world.Step(0.1);
  }
  world.Step(0.1);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, ReadsFilesAndNotes) {
  // The length is given because the bytes contain zeros, and a plain C string would end at the
  // first one.
  const std::string wave(
      "RIFF\x2C\0\0\0WAVEfmt "
      "\x10\0\0\0\1\0\2\0\x40\x1F\0\0\0\x7D\0\0\4\0\x10\0data\x08\0\0\0\1\0\2\0\3\0\4\0",
      52);
  world.assets.Mount("",
                     std::make_unique<TestContent>(TestContent::Files{
                         {"sounds/tick.wav", wave},
                         {"sounds/broken.ogg", "no sound"},
                         {"sounds/ring.json", R"({"voices": [{"release": 0, "notes": [["A4", 0, 0.5]]}]})"},
                         {"sounds/never.json", R"({"voices": [{"notes": [["A4", 0, -1]]}]})"},
                         {"sounds/wrong.json", R"({"voices": [{"notes": [["H4"]]}]})"}}));
  const auto tick = world.assets.Find<AudioClip>("tick");
  EXPECT_EQ(tick->GetSamples(), (std::vector<int16_t>{1, 2, 3, 4}));
  EXPECT_EQ(tick->channels, 2);
  EXPECT_FLOAT_EQ(tick->Length(), 2 / 8000.f);
  const auto& ring = world.assets.Find<AudioClip>("ring")->GetSamples();
  int waves = 0;
  // Counts the places where the wave rises through zero, one for each period: 440 hertz for 0.5
  // seconds make 220.
  for (size_t i = 1; i < ring.size(); ++i) waves += ring[i - 1] < 0 && ring[i] >= 0;
  EXPECT_NEAR(waves, 220, 1);
  // The note would end at -1 + 0.1, before the beginning, so what remains is the single silent
  // sample that a sound has at least.
  EXPECT_EQ(world.assets.Find<AudioClip>("never")->GetSamples(), std::vector<int16_t>{0});
  EXPECT_THROW(world.assets.Find<AudioClip>("broken"), std::exception);
  // H isn't among the letters A to G. A file that can't be understood throws, while a missing one
  // just gives an empty reference.
  EXPECT_THROW(world.assets.Find<AudioClip>("wrong"), std::exception);
  EXPECT_FALSE(world.assets.Find<AudioClip>("missing"));
}

TEST_F(AudioTest, ARecordingHoldsWhatWouldBeHeard) {
  // The process number keeps tests that run side by side from writing to the same file.
  const std::string path = testing::TempDir() + "AudioTest." + std::to_string(getpid()) + ".wav";
  AudioClip loud("loud", std::vector<int16_t>(22050, 16384));
  AudioListener::UseOutputs([] { return nullptr; });  // nor are there any later
  world.Pass(2.5);
  AudioListener::SetOutput(std::make_unique<AudioRecorder>(path));
  source.volume = 0.5f;
  world.Pass(0.2);
  source.PlayOneShot(loud);
  source.PlayOneShot(loud);
  world.Pass(0.8);
  AudioListener::SetOutput(nullptr);
  SF_INFO info{};
  SNDFILE* const file = sf_open(path.c_str(), SFM_READ, &info);
  std::vector<float> samples(size_t(info.frames));
  sf_readf_float(file, samples.data(), info.frames);
  sf_close(file);
  std::filesystem::remove(path);
  EXPECT_NEAR(double(samples.size()), 44100, 1);
  // 16384 is half of full scale, and the volume halves it again; two such sounds at 0.25 add up to
  // 0.5 for their half second.
  EXPECT_EQ(std::ranges::count(samples, 0.5f), 22050);
  EXPECT_EQ(std::ranges::count(samples, 0.f), std::ssize(samples) - 22050);
}

TEST_F(AudioTest, AllSoundsOfTheGameCanBeMade) {
  world.assets.Mount("", OpenFolder("content"));
  for (const auto& path : world.assets.Mounted("")->Paths()) {
    if (!path.starts_with("sounds/")) continue;
    // "sounds/" has 7 characters, so "sounds/tick.wav" with its dot at 11 gives the 4 characters
    // "tick".
    const auto clip = world.assets.Find<AudioClip>(path.substr(7, path.rfind('.') - 7));
    ASSERT_TRUE(clip) << path;
    int loudest = 0;
    for (const int sample : clip->GetSamples()) loudest = std::max(loudest, std::abs(sample));
    // A little less than a tenth of full scale; a clip that came out silent or nearly so fails
    // here.
    EXPECT_GT(loudest, 3000) << path;
  }
}

TEST_F(AudioTest, PlaysOnADevice) {
  const std::string configuration = testing::TempDir() + "AudioTest." + std::to_string(getpid());
  // The library's wave driver writes to a file instead of a sound card, so the test runs on
  // machines without one.
  std::ofstream(configuration) << "drivers=wave\n[wave]\nfile=/dev/null\n";
  setenv("ALSOFT_CONF", configuration.c_str(), 1);
  // This variable would take precedence over the drivers named in the configuration.
  unsetenv("ALSOFT_DRIVERS");
  auto speakers = OpenSpeakers();
  std::filesystem::remove(configuration);
  ASSERT_TRUE(speakers);
  AudioListener::SetOutput(std::move(speakers));
  source.loop = true;
  source.Play();
  source.PlayOneShot(click);
  world.Pass(0.3);
  source.Pause();
  source.Play();
  // Nothing is compared from here on: it is enough that the source gets through the loss of its
  // output in the middle of a loop.
  AudioListener::SetOutput(nullptr);
  world.Pass(0.3);
  source.Stop();
}

TEST(AudioDeathTest, WithoutADeviceThereAreNoSpeakers) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // the library reads its settings once in a process
  setenv("ALSOFT_DRIVERS", "null", 1);
  // The child process hands back the answer as its exit code: 0 when there are no speakers.
  EXPECT_EXIT(std::_Exit(OpenSpeakers() != nullptr), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace engine
