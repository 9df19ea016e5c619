#pragma once

#include "ShapeField.h"

namespace engine {

// Shapes one over the other in a picture of this size. They are drawn part by part, so that even a large
// picture needs little memory beside its pixels.
class ShapeDrawing {
 public:
  // Each shape is drawn once; SpreadOut repeats those that are seen several times.
  ShapeDrawing(World& world, std::vector<Shape> shapes, Vector2 size, float pixelsPerUnit);

  int Width() const { return int(std::ceil(_size.x * _pixelsPerUnit)); }
  int Height() const { return int(std::ceil(_size.y * _pixelsPerUnit)); }

  // What follows may run on any thread. After this, several may draw parts at once.
  void Prepare();
  void Forget() { _fields = std::vector<ShapeField>(); }  // frees what that has taken, until the next time
  // The pixels are those of the whole picture, in rows of this length.
  static constexpr int partSize = 128;
  void DrawPart(int left, int top, uint32_t* pixels, int rowLength) const;

 private:
  std::vector<Shape> _shapes;
  std::vector<std::optional<Lettering>> _letters;
  std::vector<ShapeField> _fields;
  Vector2 _size;
  float _pixelsPerUnit;
};

}  // namespace engine
