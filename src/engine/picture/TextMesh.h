#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Drawable.h"
#include "ITextView.h"
#include "TextLayout.h"
#include "engine/Event.h"

namespace engine {

class Texture;

// A text in the scene, in any language, with emoji and with pictures inside its lines:
// `<sprite name="coins/gold">`. Fonts that lack a character are helped out by others.
class TextMesh : public Drawable, public ITextView {
 public:
  enum class Anchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
  };

  const std::string& Text() const override { return _text; }
  void SetText(const std::string& text) override;  // an equal one costs nothing
  Event<> TextChanged;
  // The bounds any text would have here, in the object's own space.
  Rect Measure(const std::string& text) const;

  float size = 0.5f;                     // of the font, in the object's own units; capitals have 0.7 of it
  std::optional<Color> lowerColor;       // the letters fade to it from the top down
  Anchor anchor = Anchor::MiddleCenter;  // the point of the text where its object stands
  float wrapWidth = 0;                   // 0 breaks no lines
  float lineSpacing = 1;
  float outline = 0;  // the width of an outline, as a part of the size
  Color outlineColor{0, 0, 0, 1};
  Vector2 shadow;  // the way from the letters to their shadow, as a part of the size
  Color shadowColor{0, 0, 0, 0.5f};
  std::string font;  // a family known to the system; the game's own without one

  Rect LocalBounds() const override;
  void Draw(Canvas& canvas) override;
  DESCRIBE(TextMesh, (), _text, color, size, lowerColor, anchor, wrapWidth, lineSpacing, outline,
           outlineColor, shadow, shadowColor, font, sortingOrder, SetText)

 private:
  TextLayout::Style GetStyle() const;
  void Arrange() const;
  bool ChooseSize(float pixels);
  void RenderLetters();
  struct Piece {  // a letter or its outline
    const Texture* texture;
    Rect texels, place;  // in pixels from the object
    std::optional<Color> color;
    float upper, lower;  // how far its edges are on the way to the lower colour
  };
  void AddPiece(std::vector<Piece>& pieces, const TextLayout::Letter& letter, int outlineSize) const;
  void DrawAll(Canvas& canvas) const;
  void DrawPlain(Canvas& canvas, const std::vector<Piece>& pieces, const Color& paint) const;
  void DrawPictures(Canvas& canvas) const;

  std::string _text;
  mutable TextLayout _layout;
  mutable bool _isNew = false;  // the letters aren't those of the layout yet
  std::vector<Piece> _outlines, _letters;
  // The letters' size in quarters of a pixel, and the one that would fit best where it was last seen.
  int _size = 0, _fitting = 0;
  uint64_t _seenFrame = 0;
  int _outlineSize = 0, _edition = 0;
};
DESCRIBE_ENUM(TextMesh::Anchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight,
              LowerLeft, LowerCenter, LowerRight)

}  // namespace engine
