#include "Atlas.h"

#include <algorithm>
#include <cmath>
#include <future>

#include "Paint.h"
#include "engine/World.h"
#include "engine/content/ContentReader.h"

namespace engine {

REGISTER(Atlas)

static std::shared_ptr<Object> LoadAtlas(World& world, const std::string& name) {
  const size_t path = name.find(':') + 1;
  const std::string file = name.substr(0, path) + "pictures/" + name.substr(path);
  const auto text = world.assets.Read(file + ".json");
  if (!text) return nullptr;
  const auto atlas = std::dynamic_pointer_cast<Atlas>(
      ContentReader(world, file + ".json", *text).ReadSettings(typeid(Atlas)));
  for (const auto& [sprite, entry] : atlas->sprites) {
    if (!entry.like.empty() && !atlas->sprites.contains(entry.like))
      throw std::invalid_argument(file + ".json: " + sprite + " is like " + entry.like +
                                  ", which is missing");
    if (std::min({entry.size.x, entry.size.y, entry.detail}) <= 0)
      throw std::invalid_argument(file + ".json: " + sprite + " needs a size");
  }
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

namespace {

// A drawn sprite and its place in the texture.
struct Drawing {
  std::string name;
  std::function<Texture::Pixels()> draw;
  float density;  // pixels to a world unit
  Vector2 size;   // in pixels, as are the others
  int width, height, x = 0, y = 0;
  int smear = 0;
};

// Each point becomes the mean of those above and below it, as far as this reaches.
Texture::Pixels Smear(const Texture::Pixels& pixels, int width, int reach) {
  const int height = int(pixels.size()) / width, count = 2 * reach + 1;
  Texture::Pixels smeared(pixels.size());
  for (int x = 0; x < width; ++x) {
    Color sum{0, 0, 0, 0};  // of what is in reach, each as strong as it covers
    const auto add = [&](int y, float sign) {
      if (y < 0 || y >= height) return;
      const Color color = Paint::FromPixel(pixels[size_t(y * width + x)]).ToColor();
      const float alpha = color.a * sign;
      sum = {sum.r + color.r * alpha, sum.g + color.g * alpha, sum.b + color.b * alpha, sum.a + alpha};
    };
    for (int y = -reach; y < height; ++y) {
      add(y + reach, 1);
      add(y - reach - 1, -1);
      if (y < 0 || sum.a < 1e-3f) continue;
      smeared[size_t(y * width + x)] =
          Paint(Color{sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a / float(count)}).ToPixel();
    }
  }
  return smeared;
}

// In rows, the highest first. Returns the size of it all.
std::pair<int, int> Pack(std::vector<Drawing>& drawings) {
  constexpr int gap = 2;
  std::ranges::stable_sort(drawings, std::greater(), &Drawing::height);
  int area = 0, width = 0;
  for (const auto& drawing : drawings) {
    area += (drawing.width + gap) * (drawing.height + gap);
    width = std::max(width, drawing.width + gap);
  }
  width = std::max(width, int(std::sqrt(float(area)) * 1.1f));
  int x = 0, y = 0, rowHeight = 0;
  for (auto& drawing : drawings) {
    if (x + drawing.width > width) {
      x = 0;
      y += std::exchange(rowHeight, 0);
    }
    drawing.x = x;
    drawing.y = y;
    x += drawing.width + gap;
    rowHeight = std::max(rowHeight, drawing.height + gap);
  }
  return {width, y + rowHeight};
}

Texture::Pixels Draw(const std::vector<Drawing>& drawings, int width, int height) {
  std::vector<std::future<Texture::Pixels>> parts;
  for (const auto& drawing : drawings)
    parts.push_back(std::async(std::launch::async, [&drawing] {
      return drawing.smear > 0 ? Smear(drawing.draw(), drawing.width, drawing.smear) : drawing.draw();
    }));
  Texture all(width, height);
  for (size_t i = 0; i < drawings.size(); ++i)
    all.Put(drawings[i].x, drawings[i].y, drawings[i].width, drawings[i].height, parts[i].get().data());
  return all.GetPixels();
}

}  // namespace

void Atlas::MakeSprites(World& world, const std::shared_ptr<Texture>& picture) {
  for (const auto& [name, entry] : sprites)
    if (entry.shapes.empty() && entry.like.empty() && picture)
      Add(name, picture, {entry.corner, entry.corner + entry.extent}, pixelsPerUnit, 1);

  const float finest = std::max(world.screen.y, 720.f) / 10;
  std::vector<Drawing> drawings;
  for (const auto& [name, entry] : sprites) {
    const auto shapes = SpreadOut(entry.like.empty() ? entry.shapes : sprites.at(entry.like).shapes, parts);
    const float density = finest * entry.detail;
    const Vector2 pixels = entry.size * density;
    if (!shapes.empty())
      drawings.push_back({.name = name,
                          .draw = DrawShapes(world, shapes, entry.size, density),
                          .density = density,
                          .size = pixels,
                          .width = int(std::ceil(pixels.x)),
                          .height = int(std::ceil(pixels.y)),
                          .smear = int(entry.smear * density / 2)});
  }
  if (drawings.empty()) return;
  const auto [width, height] = Pack(drawings);
  const auto draw = [=] { return Draw(drawings, width, height); };
  const auto texture = std::make_shared<Texture>(width, height, draw);
  for (const auto& drawing : drawings) {
    const Vector2 corner{float(drawing.x), float(drawing.y)};
    Add(drawing.name, texture, {corner, corner + drawing.size}, drawing.density, drawing.density);
  }
}

void Atlas::Add(const std::string& name, const std::shared_ptr<Texture>& texture, const Rect& area,
                float density, float borderScale) {
  const Entry& entry = sprites.at(name);
  auto& sprite = _made[LowerCase(name)] = std::make_unique<Sprite>(texture, area, density);
  sprite->pivot = entry.pivot;
  const auto& [left, bottom, right, top] = entry.borders;
  sprite->borders = {left * borderScale, bottom * borderScale, right * borderScale, top * borderScale};
}

}  // namespace engine
