#pragma once

#include <optional>

#include "Drawable.h"
#include "Fillable.h"
#include "Paint.h"
#include "Sprite.h"

namespace engine {

// Shows a sprite: as it is, stretched between its borders (Sliced), or repeated (Tiled), and only as far as
// it is filled. Without a sprite it is a plain rectangle of its size.
class SpriteRenderer : public Drawable, public Fillable {
 public:
  enum class Mode { Plain, Sliced, Tiled };
  enum class Filling { FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise };

  Ref<Sprite> sprite;
  Mode mode = Mode::Plain;
  Vector2 size;                  // in the object's own units; 0, 0 is the sprite's
  std::optional<Vector2> pivot;  // where the object stands in the picture; the sprite's own pivot unless set
  float fill = 1;
  Filling filling = Filling::FromLeft;  // the round ones begin at the top
  bool flipX = false, flipY = false;
  float grey = 0;  // 1 takes all its colours away

  void SetFill(float part) override { fill = part; }
  // By its name among the assets; false, and nothing changes, when there is none.
  bool ShowNamed(const std::string& name);

  Rect LocalBounds() const override;  // of the filled part
  Rect Bounds() const override { return Drawable::Bounds(); }
  void Draw(Canvas& canvas) override;
  DESCRIBE(SpriteRenderer, (), sprite, color, size, pivot, mode, fill, filling, flipX, flipY, grey,
           sortingOrder, SetFill, ShowNamed)

 private:
  Rect Whole() const;  // where the picture would be if it were full
  struct Look {
    const Texture* texture;
    Paint paint;
  };
  void Draw(Canvas& canvas, const Look& look) const;
  void DrawSliced(Canvas& canvas, const Look& look) const;
  void DrawTiled(Canvas& canvas, const Look& look) const;
  void DrawRound(Canvas& canvas, const Look& look) const;
  // Shows a part of the sprite, in pixels of its own, at its place, as far as that is filled.
  void DrawPart(Canvas& canvas, const Look& look, const Rect& part, Rect place) const;
};
DESCRIBE_ENUM(SpriteRenderer::Mode, Plain, Sliced, Tiled)
DESCRIBE_ENUM(SpriteRenderer::Filling, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise)

}  // namespace engine
