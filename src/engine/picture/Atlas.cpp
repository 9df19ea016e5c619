/*
 * Turns an atlas's settings into sprites, either cut from a picture or drawn from shapes at a
 * density that suits the screen. LoadAtlas first completes the settings with common entries, parts
 * of another atlas and fast copies, then MakeSprites builds from them. Drawn sprites are measured
 * and packed into one texture straight away, while their pixels come from a function given to that
 * texture. The drawing is shared among threads in rounds, as smeared copies read the finished
 * pixels of their originals.
 */
#include "Atlas.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <future>
#include <thread>

#include "Paint.h"
#include "ShapeDrawing.h"
#include "engine/World.h"
#include "engine/content/ContentReader.h"

namespace engine {

REGISTER(Atlas)

static std::shared_ptr<Atlas> ReadAtlas(World& world, const std::string& file) {
  const auto text = world.assets.Read(file);
  if (!text) return nullptr;
  return std::dynamic_pointer_cast<Atlas>(ContentReader(world, file, *text).ReadSettings(typeid(Atlas)));
}

static std::shared_ptr<Object> LoadAtlas(World& world, const std::string& name) {
  // Without a colon find gives npos, and adding 1 wraps to 0: the bundle is empty and the name
  // whole. "shop:coin" gives 5, the bundle "shop:" and the file "shop:pictures/coin".
  const size_t path = name.find(':') + 1;
  const std::string bundle = name.substr(0, path);
  const std::string file = bundle + "pictures/" + name.substr(path);
  const auto atlas = ReadAtlas(world, file + ".json");
  if (!atlas) return nullptr;
  // Content that lies over other content (ContentOver.h) draws anew only what looks different there.
  if (const auto common = ReadAtlas(world, bundle + "common/pictures/" + name.substr(path) + ".json")) {
    // Takes over only names that are missing here, so the atlas's own entries win. It comes before
    // the checks, since a sprite may be like a common one.
    atlas->sprites.merge(common->sprites);
    atlas->parts.merge(common->parts);
  }
  for (const auto& [sprite, entry] : atlas->sprites) {
    if (!entry.like.empty() && !atlas->sprites.contains(entry.like))
      throw std::invalid_argument(file + ".json: " + sprite + " is like " + entry.like +
                                  ", which is missing");
    if (std::min({entry.size.x, entry.size.y, entry.detail}) <= 0)
      throw std::invalid_argument(file + ".json: " + sprite + " needs a size");
  }
  if (!atlas->partsOf.empty()) {
    // The atlas's own bundle goes first, then the name just as it is written.
    auto other = world.assets.Find<Atlas>(name.substr(0, path) + atlas->partsOf);
    if (!other) other = world.assets.Find<Atlas>(atlas->partsOf);
    if (!other) throw std::invalid_argument(file + ".json: There is no " + atlas->partsOf);
    // Copied, not merged, because merge would take the parts out of the other atlas. Parts of the
    // same name here stay.
    atlas->parts.insert(other->parts.begin(), other->parts.end());
  }
  // After the merge, so that common sprites get their fast copies too.
  atlas->AddFastCopies();
  const auto picture = world.assets.Read(file + ".png");
  try {
    atlas->MakeSprites(world, picture ? Texture::Read(*picture) : nullptr);
  } catch (const std::invalid_argument& error) {
    throw std::invalid_argument(file + ".json: " + error.what());
  }
  return atlas;
}
REGISTER_ASSET(Atlas, LoadAtlas)

Ref<Sprite> Atlas::Find(const std::string& name) const {
  const auto found = _made.find(LowerCase(name));
  return found == _made.end() ? nullptr : found->second.get();
}

void Atlas::AddFastCopies() {
  if (fastCopies <= 0) return;
  std::map<std::string, Entry> copies;
  for (const auto& [name, entry] : sprites) {
    // MakeSprites looks for shapes only one step along like, so a copy of a copy would find none.
    if (!entry.like.empty()) continue;
    Entry& copy = copies[name + "-fast"];
    copy.like = name;
    copy.smear = fastCopies;
    // Room for the smear: half of it above the sprite and half below.
    copy.size = entry.size + Vector2{0, fastCopies};
  }
  // An entry of that name from the settings stays as it is.
  sprites.merge(copies);
}

namespace {

// A drawn sprite and its place in the texture.
struct Drawing {
  std::string name;
  std::shared_ptr<ShapeDrawing> shapes = nullptr;  // none for a smeared copy...
  std::string like;                                // ...of this one
  float density;                                   // pixels to a world unit
  Vector2 size;                                    // in pixels, as are the others
  int width, height, x = 0, y = 0;
  // How many rows each point reaches up and down.
  int smear = 0;
};

// Calls work with each number below the count, on all processors but the one that the game needs.
void ShareOut(size_t count, const std::function<void(size_t)>& work) {
  // Each thread takes the next free number, so a slow piece of work holds up none of the others.
  std::atomic<size_t> next = 0;
  const auto help = [&] {
    for (size_t i = next++; i < count; i = next++) work(i);
  };
  std::vector<std::future<void>> helpers;
  // Starts at 2, for the calling thread works as well and one processor stays free: 8 processors
  // and plenty of work make 6 helpers. No more start than there is work, and none if the number of
  // processors is unknown, which is 0.
  for (size_t i = 2; i < std::min<size_t>(count + 1, std::thread::hardware_concurrency()); ++i)
    helpers.push_back(std::async(std::launch::async, help));
  help();
  // Waits for the helper and passes on what it threw.
  for (auto& helper : helpers) helper.get();
}

// Each point becomes the mean of those above and below it in the other drawing, as far as this one's smear
// reaches.
void Smear(const Drawing& from, const Drawing& to, Texture::Pixels& pixels, int rowLength) {
  using Light = std::array<float, 4>;  // a sum of colours, each as strong as it covers
  const float scale = from.density / to.density;
  const int wide = std::max(int(std::lround(scale)), 1);  // so many pixels become one
  const auto addPixels = [&](Light& sum, int x, int y) {
    // Lays the middles of both drawings on each other, so the copy's additional height is shared
    // between top and bottom.
    const Vector2 middle = (Vector2{float(x) + 0.5f, float(y) + 0.5f} - to.size / 2) * scale + from.size / 2;
    const int left = int(std::lround(middle.x - float(wide) / 2)),
              top = int(std::lround(middle.y - float(wide) / 2));
    // Pixels outside the original are left out of the sum but not out of the divisor, so they
    // count as transparent.
    for (int i = std::max(top, 0); i < std::min(top + wide, from.height); ++i)
      for (int j = std::max(left, 0); j < std::min(left + wide, from.width); ++j) {
        const Color color = Paint::FromPixel(pixels[size_t((from.y + i) * rowLength + from.x + j)]).ToColor();
        const float alpha = color.a / float(wide * wide);
        sum = {sum[0] + color.r * alpha, sum[1] + color.g * alpha, sum[2] + color.b * alpha, sum[3] + alpha};
      }
  };
  // Running sums make each mean a single subtraction, however long the smear. With a smear of 2,
  // row 5 is sums[8] - sums[3]: the rows 3 to 7, five of them.
  std::vector<Light> sums(size_t(to.height) + 1);  // of all pixels above
  for (int x = 0; x < to.width; ++x) {
    for (int y = 0; y < to.height; ++y) addPixels(sums[size_t(y) + 1] = sums[size_t(y)], x, y);
    for (int y = 0; y < to.height; ++y) {
      const Light &above = sums[size_t(std::max(y - to.smear, 0))],
                  &below = sums[size_t(std::min(y + to.smear + 1, to.height))];
      // The colours were weighted by their alpha, so they are divided by its sum. Where next to
      // nothing covers the point, that would divide by almost zero, hence the plain 0.
      const float alpha = below[3] - above[3];
      pixels[size_t((to.y + y) * rowLength + to.x + x)] =
          alpha < 1e-3f ? 0
                        : Paint(Color{(below[0] - above[0]) / alpha, (below[1] - above[1]) / alpha,
                                      (below[2] - above[2]) / alpha, alpha / float(2 * to.smear + 1)})
                              .ToPixel();
    }
  }
}

// In rows, the highest first, each drawing amid a gap. Returns the size of it all.
std::pair<int, int> Pack(std::vector<Drawing>& drawings) {
  constexpr int gap = 2;
  std::ranges::stable_sort(drawings, std::greater(), &Drawing::height);
  int area = 0, width = 0;
  for (const auto& drawing : drawings) {
    area += (drawing.width + gap) * (drawing.height + gap);
    width = std::max(width, drawing.width + gap);
  }
  // A little wider than a square of the same area, for rows are never quite full, and at least as
  // wide as the widest drawing, which must fit into a row. An area of 10000 gives 110.
  width = std::max(width, int(std::sqrt(float(area)) * 1.1f));
  int x = 0, y = 0, rowHeight = 0;
  for (auto& drawing : drawings) {
    // The first drawing in a row is its highest, thanks to the sorting, so little is lost above
    // the others.
    if (x + drawing.width + gap > width) {
      x = 0;
      y += std::exchange(rowHeight, 0);
    }
    drawing.x = x + gap / 2;
    drawing.y = y + gap / 2;
    x += drawing.width + gap;
    rowHeight = std::max(rowHeight, drawing.height + gap);
  }
  return {width, y + rowHeight};
}

// A card mixes neighbouring pixels, and what reaches the edge of its picture would fade there. So it goes on
// into the gap.
void FillGap(const Drawing& drawing, Texture::Pixels& pixels, int rowLength) {
  const auto at = [&](int x, int y) -> uint32_t& { return pixels[size_t(y * rowLength + x)]; };
  const int left = drawing.x, top = drawing.y;
  // Rounded down, so a last pixel that is only partly covered is overwritten too. With a width of
  // 10.4 there are 11 columns; 0 to 9 stay, and 10 and the gap beyond repeat column 9.
  const int right = left + int(drawing.size.x) - 1, bottom = top + int(drawing.size.y) - 1;  // wholly covered
  for (int y = top - 1; y <= top + drawing.height; ++y)
    for (int x = left - 1; x <= left + drawing.width; ++x)
      at(x, y) = at(std::clamp(x, left, right), std::clamp(y, top, bottom));
}

Texture::Pixels Draw(const std::vector<Drawing>& drawings, int width, int height) {
  Texture::Pixels pixels(size_t(width) * size_t(height));
  // Each round ends before the next begins: all shapes are prepared before parts of them are
  // drawn, and all originals are drawn before copies are smeared from them.
  ShareOut(drawings.size(), [&](size_t i) {
    if (drawings[i].shapes) drawings[i].shapes->Prepare();
  });
  std::vector<std::function<void()>> parts;
  // Cut into tiles, so that one large drawing keeps more than one thread busy. No two tiles share
  // a pixel, so they need no lock.
  for (const Drawing& drawing : drawings)
    for (int top = 0; drawing.shapes && top < drawing.height; top += ShapeDrawing::partSize)
      for (int left = 0; left < drawing.width; left += ShapeDrawing::partSize)
        parts.push_back([&, top, left] {
          drawing.shapes->DrawPart(left, top, &pixels[size_t(drawing.y * width + drawing.x)], width);
        });
  ShareOut(parts.size(), [&](size_t i) { parts[i](); });
  ShareOut(drawings.size(), [&](size_t i) {
    const Drawing& drawing = drawings[i];
    if (!drawing.shapes)
      Smear(*std::ranges::find(drawings, drawing.like, &Drawing::name), drawing, pixels, width);
    else
      drawing.shapes->Forget();
  });
  // Comes last, as it repeats the finished edges.
  for (const Drawing& drawing : drawings) FillGap(drawing, pixels, width);
  return pixels;
}

}  // namespace

void Atlas::MakeSprites(World& world, const std::shared_ptr<Texture>& picture) {
  for (const auto& [name, entry] : sprites)
    if (entry.shapes.empty() && entry.like.empty() && picture)
      Add(name, picture, {entry.corner, entry.corner + entry.extent}, pixelsPerUnit, 1);

  // Cameras show 10 units from top to bottom, but on a narrow screen as many as it takes to see enough
  // from side to side.
  constexpr float usualHeight = 10, leastWidth = 8.8f, leastDensity = 72;
  // Pixels to a world unit: 1920 by 1080 gives min(108, 218) = 108, an upright 1080 by 1920 gives
  // min(192, 122.7) = 122.7. Tiny screens still get 72.
  const float finest =
      std::max(std::min(world.screen.y / usualHeight, world.screen.x / leastWidth), leastDensity);
  std::vector<Drawing> drawings;
  for (const auto& [name, entry] : sprites) {
    const auto& shapes = entry.like.empty() ? entry.shapes : sprites.at(entry.like).shapes;
    if (shapes.empty()) continue;
    // An entry that is like another but has no smear is drawn anew from the same shapes, at its
    // own size and detail.
    const bool isSmeared = entry.smear > 0 && !entry.like.empty();
    const float density =
        finest * entry.detail * (isSmeared ? 0.5f : 1);  // nobody sees more of what rushes by
    const Vector2 pixels = entry.size * density;
    drawings.push_back({.name = name,
                        .like = entry.like,
                        .density = density,
                        .size = pixels,
                        .width = int(std::ceil(pixels.x)),
                        .height = int(std::ceil(pixels.y)),
                        .smear = int(entry.smear * density / 2)});
    if (!isSmeared)
      drawings.back().shapes =
          std::make_shared<ShapeDrawing>(world, SpreadOut(shapes, parts), entry.size, density);
  }
  if (drawings.empty()) return;
  const auto [width, height] = Pack(drawings);
  // Holds copies of all it needs, so it can run after this method has returned.
  const auto draw = [=] { return Draw(drawings, width, height); };
  const auto texture = std::make_shared<Texture>(width, height, draw);
  for (const auto& drawing : drawings) {
    const Vector2 corner{float(drawing.x), float(drawing.y)};
    // Drawn sprites give their borders in world units, hence the density as scale; those cut from
    // a picture give them in pixels and pass 1.
    Add(drawing.name, texture, {corner, corner + drawing.size}, drawing.density, drawing.density);
  }
}

void Atlas::Add(const std::string& name, const std::shared_ptr<Texture>& texture, const Rect& area,
                float density, float borderScale) {
  const Entry& entry = sprites.at(name);
  // Stored in lower case, as Find looks names up that way. Names that differ only in case share
  // one place, and the later one replaces the earlier.
  auto& sprite = _made[LowerCase(name)] = std::make_unique<Sprite>(texture, area, density);
  sprite->pivot = entry.pivot;
  const auto& [left, bottom, right, top] = entry.borders;
  sprite->borders = {left * borderScale, bottom * borderScale, right * borderScale, top * borderScale};
}

}  // namespace engine
