#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "Paint.h"
#include "engine/Geometry.h"

namespace engine {

class Texture;

// Collects what a frame shows: four-cornered parts of textures, from back to front. What a drawable adds lies
// in its object's own space.
class Canvas {
 public:
  struct Corner {
    Vector2 point;
    Paint paint;
    Vector2 texel;  // of the texture, each from 0 to 1
  };
  using Quad = std::array<Corner, 4>;  // round its edge

  // Without a texture the quad is plain.
  void Add(const Texture* texture, const Quad& quad);
  // The texels go from the upper left to the lower right corner of the place.
  void Add(const Texture* texture, const Rect& place, const Rect& texels, Paint upper, Paint lower);
  void Add(const Texture* texture, const Rect& place, const Rect& texels, Paint paint) {
    Add(texture, place, texels, paint, paint);
  }

  // Where points land, in pixels from the screen's upper left corner.
  struct Space {
    Vector2 x{1, 0}, y{0, 1}, origin;

    Vector2 Turn(Vector2 way) const { return x * way.x + y * way.y; }
    Vector2 Apply(Vector2 point) const { return origin + Turn(point); }
    Space Apply(const Matrix& inner) const {
      return {Turn(inner.x.Flat()), Turn(inner.y.Flat()), Apply(inner.origin.Flat())};
    }
    Rect Around(const Rect& area) const;
    bool IsUpright() const { return x.y == 0 && y.x == 0 && x.x > 0 && y.y < 0; }
  };
  const Space& GetSpace() const { return _space; }
  void Enter(const Space& space) { _space = space; }
  // What follows is seen only there, in pixels.
  void Clip(const Rect& area) { _clip = area; }
  void Clear();
  // Neighbours whose common edge lies within a pixel may leave a gap when the processor draws them.
  void GoToWholePixels();

  // What goes to the graphics card in one piece.
  struct Batch {
    const Texture* texture;
    Rect clip;
    size_t first, count;  // quads
  };
  const std::vector<Batch>& Batches() const { return _batches; }
  const std::vector<Quad>& Quads() const { return _quads; }

 private:
  Quad& Next(const Texture* texture);

  Space _space;
  Rect _clip;
  std::vector<Batch> _batches;
  std::vector<Quad> _quads;
};

}  // namespace engine
