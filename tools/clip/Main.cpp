// Makes the video with which the fair speaks of itself where others show ads, from the game's own pictures
// and music:
//
//   clip content build/play/bundles/videos/fair.mp4
#include <algorithm>
#include <cerrno>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <system_error>

#include "VideoWriter.h"
#include "engine/World.h"
#include "engine/picture/Sprite.h"
#include "engine/platform/Bundle.h"

using namespace engine;

static constexpr int width = 960, height = 540, rate = 25;
static constexpr float unit = height / 10.f;  // pixels, as on a screen of this size

// A picture at the size of its largest show.
static std::shared_ptr<Texture> Load(World& world, const std::string& name, float scale) {
  // Cuts the sprite out of its texture and resizes it once, so that no picture is made smaller by
  // more than Lay needs. One whose Size() is 4 wide becomes at scale 1.45 4 * 54 * 1.45 = 313
  // pixels wide.
  const auto sprite = world.assets.Find<Sprite>(name);
  if (!sprite) throw std::runtime_error("There is no picture " + name);
  const Vector2 size = sprite->Size() * (unit * scale), pixels = sprite->area.Size();
  return sprite->texture->Cut(int(sprite->area.min.x), int(sprite->area.min.y), int(pixels.x), int(pixels.y))
      ->Resize(int(size.x), int(size.y));
}

// Blends the picture over the canvas around its center, mixing four neighbours for each pixel. The
// scale must not pass 1, or the weights at the last row and column could turn negative, and the
// picture needs two pixels each way. Alpha stays within 0 and 1, for cover must not exceed 255.
static void Lay(Texture::Pixels& canvas, const Texture& picture, Vector2 center, float scale = 1,
                float alpha = 1) {
  const Vector2 size = Vector2(float(picture.Width()), float(picture.Height())) * scale;
  const Vector2 corner = center - size / 2;
  // Cuts the area to the canvas: a picture wholly outside leaves empty loops, so callers may slide
  // it in from beyond the edge.
  const auto inside = [](float value, int most) { return std::clamp(int(value), 0, most); };
  const uint32_t* const pixels = picture.GetPixels().data();
  for (int y = inside(corner.y, height); y < inside(corner.y + size.y, height); ++y) {
    // Measured between the centers of pixels: at scale 0.5 and corner 0, y = 0 gives 0.5 / 0.5 -
    // 0.5 = 0.5, halfway between rows 0 and 1. A corner between two pixels can make it negative,
    // hence the max.
    const float down = std::max((float(y) + 0.5f - corner.y) / scale - 0.5f, 0.f);
    // The row below is read, too, so the last one is reached as row Height() - 2 with dy = 256.
    const int row = std::min(int(down), picture.Height() - 2), dy = int((down - float(row)) * 256);
    for (int x = inside(corner.x, width); x < inside(corner.x + size.x, width); ++x) {
      const float right = std::max((float(x) + 0.5f - corner.x) / scale - 0.5f, 0.f);
      const int column = std::min(int(right), picture.Width() - 2), dx = int((right - float(column)) * 256);
      const uint32_t* const from = pixels + ptrdiff_t(row) * picture.Width() + column;
      // One channel of the four neighbours. The weights add up to 256 * 256, which the shift by 16
      // takes out again: 100 and 200 with dx = 128 and dy = 0 give 150.
      const auto mixed = [&](int shift) {
        const auto part = [&](int place) { return int(from[place] >> shift & 0xFF); };
        const int upper = part(0) * (256 - dx) + part(1) * dx;
        const int lower = part(picture.Width()) * (256 - dx) + part(picture.Width() + 1) * dx;
        return (upper * (256 - dy) + lower * dy) >> 16;
      };
      uint32_t& to = canvas[size_t(y) * width + size_t(x)];
      const int cover = int(float(mixed(24)) * alpha);
      if (cover <= 0) continue;
      uint32_t result = 0xFF000000;
      // Colors are not multiplied by their alpha beforehand: 200 over 100 with a cover of 51 gives
      // 100 + 100 * 51 / 255 = 120. The canvas itself stays opaque.
      for (const int shift : {0, 8, 16}) {
        const int under = int(to >> shift & 0xFF);
        result |= uint32_t(under + (mixed(shift) - under) * cover / 255) << shift;
      }
      to = result;
    }
  }
}

// From 0 to 1 while the time goes from one second to another, slowly at both ends.
static float Step(float from, float to, float now) {
  // The two seconds must differ. Step(0.2, 1, 0.4) is a quarter of the way and gives 0.16.
  const float part = std::clamp((now - from) / (to - from), 0.f, 1.f);
  return part * part * (3 - 2 * part);
}

// The build would take half a video for done.
static void Write(const std::filesystem::path& file, const std::string& bytes) {
  // The flush brings a full disk to light here rather than in the destructor, where nobody would
  // hear of it.
  std::ofstream stream(file, std::ios::binary);
  if (stream << bytes << std::flush) return;
  // Taken before close and remove, which may change errno.
  const std::system_error error(errno, std::generic_category(), file);
  stream.close();
  // A device given as the file is left alone.
  if (std::filesystem::is_regular_file(file)) std::filesystem::remove(file);
  throw error;
}

// Paints picture after picture from back to front, hands each to the writer, then adds the tune
// and writes the file in one go. Whatever throws on the way ends in the handler below with 1;
// wrong arguments give 2.
int main(int count, char** arguments) try {
  if (count != 3) {
    std::fputs("Usage: clip CONTENT FILE\n", stderr);
    return 2;
  }
  World world;
  const std::string content = arguments[1];
  world.assets.Mount("", OpenFolder(content));
  world.assets.Mount("lobby", OpenFolder(content + "/bundles/lobby"));

  const auto backdrop = Load(world, "slot/stage/backdrop", 1.15f);
  const auto title = Load(world, "title/title", 1.3f);
  const auto booth = Load(world, "lobby/booth", 1.45f), lights = Load(world, "lobby/lights", 1.45f);
  struct Machine {
    std::shared_ptr<Texture> poster, hero;
  };
  std::vector<Machine> machines;
  for (const std::string name : {"Aqua", "Jungle", "PeterPan", "Vampire", "Gladiators"})
    machines.push_back(
        {Load(world, "tiles/" + name + "/poster", 1.45f), Load(world, "heroes/" + name + "/hero", 2)});

  // Five machines end at 3.2 + 5 * 2.6 = 16.2 seconds, which leaves 3 for the closing title.
  // Another machine needs a greater length.
  constexpr float opening = 3.2f, each = 2.6f, length = 19.2f;
  const Vector2 middle{width / 2.f, height / 2.f};
  VideoWriter video(width, height, rate, 900'000);
  for (int picture = 0; picture < int(length * rate); ++picture) {
    const float now = float(picture) / rate, end = opening + each * float(machines.size());
    Texture::Pixels canvas(size_t(width) * height, 0xFF000000);
    Lay(canvas, *backdrop, middle + Vector2(60 - 120 * now / length, 0));
    for (size_t i = 0; i < machines.size(); ++i) {
      // The first machine comes from 2.9 to 3.6 and goes from 5.5 to 6.2, just while the second
      // comes, so the stage is never empty between them.
      const float begin = opening + each * float(i), come = Step(begin - 0.3f, begin + 0.4f, now);
      const float go = Step(begin + each - 0.3f, begin + each + 0.4f, now);
      if (come <= 0 || go >= 1) continue;
      // The booth comes from the left, its center moving from -288 to 288, and leaves upwards; the
      // hero comes from the right and leaves downwards.
      const Vector2 place{width * (0.3f - (1 - come) * 0.6f), middle.y - go * height * 1.1f};
      // The order matters: the booth goes over its poster, and the lights, whose alpha swings
      // between 0.3 and 1, over both.
      Lay(canvas, *machines[i].poster, place);
      Lay(canvas, *booth, place);
      Lay(canvas, *lights, place, 1, 0.65f + 0.35f * std::sin(now * 9));
      const float hop = std::abs(std::sin((now - begin) * 3.6f)) * 16;
      Lay(canvas, *machines[i].hero,
          {width * (0.7f + (1 - come) * 0.6f), middle.y - hop + go * height * 1.1f},
          0.92f + 0.05f * std::sin(now * 2));
    }
    // Shown twice: at the opening, gone by 3.2 seconds, and again after the last machine. In
    // between it is 0.
    const float name = now < end ? Step(0.2f, 1, now) * (1 - Step(opening - 0.4f, opening, now))
                                 : Step(end, end + 0.7f, now);
    if (name > 0) Lay(canvas, *title, middle, 0.6f + 0.35f * name + 0.02f * std::sin(now * 3), name);
    // The film rises from black in 0.4 seconds and sinks back in the last 0.5. This comes after
    // all layers, so it darkens them alike.
    const float light = Step(0, 0.4f, now) * (1 - Step(length - 0.5f, length, now));
    if (light < 1)
      for (uint32_t& pixel : canvas)
        pixel = 0xFF000000 | uint32_t(float(pixel & 0xFF) * light) |
                uint32_t(float(pixel >> 8 & 0xFF) * light) << 8 |
                uint32_t(float(pixel >> 16 & 0xFF) * light) << 16;
    video.Add(canvas);
  }

  const auto waltz = world.assets.Find<AudioClip>("lobby:waltz");
  AudioClip::Samples tune = waltz->GetSamples();
  // Counts samples of a single channel, as the clip below is declared with one. A longer tune is
  // cut, a shorter one ends in silence.
  tune.resize(size_t(length * float(waltz->rate)));
  const size_t fade = size_t(waltz->rate);
  // Goes backwards from the very last sample, which becomes 0, through one second. At 44100 a
  // second the product stays below 32768 * 44100, which an int holds.
  for (size_t i = 0; i < fade; ++i) {
    int16_t& sample = tune[tune.size() - 1 - i];
    sample = int16_t(sample * int(i) / int(fade));
  }
  const std::filesystem::path file = arguments[2];
  // A bare file name has no folder to make.
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
  Write(file, video.Finish(AudioClip("tune", std::move(tune), 1, waltz->rate)));
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
