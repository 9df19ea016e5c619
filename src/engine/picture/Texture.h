#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

class Painter;

// A picture in memory of which sprites show parts. It reaches the graphics card when it is first drawn. One
// that was made then leaves the memory, and comes back for whoever asks for its pixels.
class Texture : public Object {
 public:
  // Each pixel is 0xAABBGGRR: red comes first in memory. Rows go from top to bottom.
  using Pixels = std::vector<uint32_t>;
  Texture(int width, int height, Pixels pixels = {});  // clear without any
  // The pixels are made when somebody first needs them, on any thread.
  Texture(int width, int height, std::function<Pixels()> make);
  // A downloaded picture: PNG, JPEG, WebP or SVG. An error when it is none of them or too large.
  static std::shared_ptr<Texture> Read(std::string_view bytes);
  std::string ToPng() const;
  // A copy of a part, from the upper left corner; clear where it lies outside.
  std::shared_ptr<Texture> Cut(int x, int y, int width, int height) const;
  std::shared_ptr<Texture> Resize(int width, int height) const;  // a smooth copy

  int Width() const { return _width; }
  int Height() const { return _height; }
  Vector2 TexelSize() const { return {1 / float(_width), 1 / float(_height)}; }  // of the whole
  const Pixels& GetPixels() const;
  // Whether the pixels are there. The first question has them made, for whoever needn't wait.
  bool IsReady() const;
  uint32_t Pixel(int x, int y) const { return GetPixels()[size_t(y) * size_t(_width) + size_t(x)]; }
  const Texture& Grey() const;  // the same without its colours
  // Draws over a part of the picture.
  void Put(int x, int y, int width, int height, const uint32_t* pixels);

 private:
  friend class Painter;
  void LeaveTo(const Painter& painter) const;

  int _width, _height;
  mutable Pixels _pixels;
  std::function<Pixels()> _make;
  mutable bool _isMissing = false;            // the pixels aren't in memory
  mutable const Painter* _painter = nullptr;  // which has them on its card
  mutable std::future<Pixels> _making;
  mutable std::shared_ptr<Texture> _grey;
  const Texture* _colored = nullptr;         // the texture whose grey copy this is
  mutable int _changedFrom = 0, _changedTo;  // rows that the graphics card hasn't seen yet
  mutable size_t _slot = 0;                  // where a painter keeps the texture
};

}  // namespace engine
