#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Ref.h"

namespace engine {

// A picture in memory of which sprites show parts. It reaches the graphics card when it is first drawn.
class Texture : public Object {
 public:
  // Each pixel is 0xAABBGGRR: red comes first in memory. Rows go from top to bottom.
  Texture(int width, int height, std::vector<uint32_t> pixels = {});  // clear without any
  // A downloaded picture, PNG or JPEG; an error when it is neither.
  static std::shared_ptr<Texture> Read(std::string_view bytes);
  std::string ToPng() const;

  int Width() const { return _width; }
  int Height() const { return _height; }
  uint32_t Pixel(int x, int y) const { return _pixels[size_t(y) * size_t(_width) + size_t(x)]; }
  const std::vector<uint32_t>& Pixels() const { return _pixels; }

  // Draws over a part of it.
  void Put(int x, int y, int width, int height, const uint32_t* pixels);

 private:
  friend class Screen;

  int _width, _height;
  std::vector<uint32_t> _pixels;
  // Rows that the graphics card hasn't seen yet, and where it keeps the others.
  mutable int _changedFrom = 0, _changedTo;
  mutable size_t _slot = 0;
};

}  // namespace engine
