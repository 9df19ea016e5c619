/*
 * Plays a short film in a test world and checks its colours, its sound, its end and its failures.
 * Play writes the bytes as an app file, starts the video and lets a moment pass; the two
 * connections then record in ends and failure what the video has fired.
 */
#include <gtest/gtest.h>

#include "VideoAnimation.h"
#include "VideoFile.h"
#include "engine/TestWorld.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/platform/Files.h"
#include "engine/sound/AudioSource.h"

namespace engine {
namespace {

struct VideoAnimationTest : testing::Test {
  TestWorld world;
  SceneObject& object = world.scenes.Active().AddChild("screen");
  VideoAnimation& video = object.Add<VideoAnimation>();
  // 20 seconds, first red, then blue; a tone of half a second.
  const std::string good = ReadFile("tests/fuzz/VideoFuzz/flag.mp4");
  int ends = 0;
  std::string failure;
  const Connection ended = video.Ended.Connect([&] { ++ends; });
  const Connection failed = video.Failed.Connect([&](const std::string& why) { failure = why; });

  void Play(std::string_view bytes) {
    Files::Write("film.mp4", bytes);
    video.file = "film.mp4";
    video.Play();
    world.Pass(0.1);
  }
  uint32_t Colour() {
    const uint32_t pixel = object.FindChild("Video")->Get<SpriteRenderer>()->sprite->texture->Pixel(32, 18);
    // Keeps the two highest bits of the lowest and the third byte, so a red of 0xF8 still reads
    // 0xC0.
    return pixel & 0xC000C0;  // the decoder's colours are nearly right
  }
};

TEST_F(VideoAnimationTest, ShowsEachPictureAtItsTime) {
  Play(good);
  EXPECT_EQ(Colour(), 0x0000C0u);
  EXPECT_FLOAT_EQ(video.length, 20);
  world.Pass(9.7);
  EXPECT_EQ(Colour(), 0x0000C0u);
  // Now at 0.1 + 9.7 + 0.5 = 10.3 seconds, past the change to blue in the middle.
  world.Pass(0.5);
  EXPECT_EQ(Colour(), 0xC00000u);
  video.Hold();
  world.Pass(20);
  EXPECT_EQ(ends, 0);
  video.Play();
  // The 20 seconds on hold don't count, so this goes from 10.3 to beyond 20 and ends the film
  // once.
  world.Pass(10);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(video.InProgress());
  video.Play();
  world.Pass(0.1);
  EXPECT_EQ(Colour(), 0x0000C0u);
}

TEST_F(VideoAnimationTest, CanBeSilencedWhileItPlays) {
  Play(good);
  const auto& sound = *object.FindChild("Video")->Get<AudioSource>();
  EXPECT_TRUE(sound.IsPlaying());
  EXPECT_EQ(sound.Loudness(), 1);
  video.volume = 0;
  world.Pass(0.1);
  EXPECT_TRUE(sound.IsPlaying());
  EXPECT_EQ(sound.Loudness(), 0);
}

TEST_F(VideoAnimationTest, FailsAtOnceWhenTheFileIsSpoilt) {
  std::string noPictures = good;
  const VideoFile file(good);
  // Just the pictures' bytes are overwritten, at the same size, so the tables stay valid: the file
  // opens, and the failure has to come from decoding.
  for (const auto& sample : file.pictures.samples)
    noPictures.replace(sample.offset, sample.size, std::string(sample.size, '\1'));
  const std::string spoilt[] = {"", "A reef by night", good.substr(0, good.size() / 2),
                                good.substr(0, good.size() - 1), noPictures};
  for (const std::string& bytes : spoilt) {
    SCOPED_TRACE(bytes.size());
    failure.clear();
    Play(bytes);
    EXPECT_NE(failure, "");
    EXPECT_FALSE(video.InProgress());
  }
}

}  // namespace
}  // namespace engine
