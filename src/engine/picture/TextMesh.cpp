/*
 * Draws a laid out text through letter textures that Fonts provides. Changing the text or a field
 * does no work by itself: LocalBounds and Draw compare text and style with the last layout and
 * renew it if they differ. Draw then chooses the size in which the letters are rendered, builds
 * their pieces again if layout, size, outline or font edition changed, and paints shadow,
 * outlines, letters and pictures in that order. Pieces are in pixels of the rendered size, which
 * the canvas space stretches to the real one.
 */
#include "TextMesh.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "Canvas.h"
#include "Fonts.h"
#include "Sprite.h"
#include "engine/World.h"

namespace engine {

REGISTER(TextMesh)

static constexpr int largestSize = 256 * 4;  // letters beyond are enlarged
static constexpr float capitals = 0.72f;     // their height, down which colours fade
static constexpr float pictureFoot = -0.2f;  // of one inside a line

// Shared by the texts of a world, so that measuring another text leaves a text's own layout alone.
static const PerWorld<TextLayout> measured;

void TextMesh::SetText(const std::string& text) {
  if (_text == text) return;
  _text = text;
  TextChanged.Fire();
}

TextLayout::Style TextMesh::GetStyle() const {
  // The anchors are listed in rows of three from the top: MiddleRight is 5, so column 2 and row 1,
  // which gives 1, 0.5.
  const int column = int(anchor) % 3, row = int(anchor) / 3;
  // The layout counts in parts of the font's size: a wrapWidth of 6 at size 2 becomes 3.
  return {&Fonts::Of(GetWorld()).Find(font),
          size > 0 ? wrapWidth / size : 0,
          lineSpacing,
          {float(column) / 2, 1 - float(row) / 2}};
}

// Adds to the flag instead of setting it: LocalBounds may renew the layout before Draw, whose own
// call then finds nothing new and would wipe out the news.
void TextMesh::Arrange() const { _isNew |= _layout.Set(GetWorld(), _text, GetStyle()); }

Rect TextMesh::LocalBounds() const {
  Arrange();
  return {_layout.Bounds().min * size, _layout.Bounds().max * size};
}

Rect TextMesh::Measure(const std::string& text) const {
  TextLayout& layout = measured.In(GetWorld());
  layout.Set(GetWorld(), text, GetStyle());
  return {layout.Bounds().min * size, layout.Bounds().max * size};
}

void TextMesh::Draw(Canvas& canvas) {
  Arrange();
  if (_layout.Letters().empty() || size <= 0 || color.a <= 0) return;
  const Canvas::Space space = canvas.GetSpace();
  // With size 0.5 and 108 pixels to a unit the font is 54 pixels high, and a _size of 216 fits it.
  const float pixels = size * space.y.Length();
  const bool isResized = ChooseSize(pixels);
  const int outlineSize = int(std::lround(outline * float(_size)));
  // Pieces keep plain pointers to textures of Fonts, so a new edition means looking them up again
  // even if the text is the same.
  if (_isNew || isResized || outlineSize != _outlineSize || _edition != Fonts::Of(GetWorld()).Edition()) {
    _outlineSize = outlineSize;
    RenderLetters();
  }
  // Letters that stand upright in their own size go to whole pixels, where they are sharp.
  const float scale = size * 4 / float(_size);
  Canvas::Space letters{space.x * scale, space.y * scale, space.origin};
  if (space.IsUpright() && std::abs(letters.x.x - 1) < 0.02f && std::abs(letters.y.y + 1) < 0.02f)
    letters = {{1, 0}, {0, -1}, {std::round(space.origin.x), std::round(space.origin.y)}};
  canvas.Enter(letters);
  DrawAll(canvas);
}

// While a text grows or shrinks, its letters are stretched, but to no more than twice their size: then they
// are drawn anew, in one of a few sizes, which the next text that grows finds drawn. When it rests they fit.
bool TextMesh::ChooseSize(float pixels) {
  const int fitting = std::clamp(int(std::lround(pixels * 4)), 4, largestSize);
  const uint64_t frame = GetWorld().Now().frame;
  // A text last seen several frames ago counts as resting and gets its fitting size at once.
  const bool isChanging =  // or seen twice in a frame, as by who films it
      _size > 0 && (frame == _seenFrame || (frame == _seenFrame + 1 && fitting != _fitting));
  _fitting = fitting;
  _seenFrame = frame;
  if (isChanging ? fitting <= _size * 2 : fitting == _size) return false;
  // A text at 100 that grows is stretched up to 200; at 201 it is drawn at 128. Once it rests at
  // 201 it is drawn at 201.
  _size = isChanging ? int(std::bit_floor(unsigned(fitting))) : fitting;
  return true;
}

void TextMesh::RenderLetters() {
  _isNew = false;
  _edition = Fonts::Of(GetWorld()).Edition();
  _outlines.clear();
  _letters.clear();
  for (const auto& letter : _layout.Letters()) {
    // Pictures have no form; DrawPictures takes them straight from the layout.
    if (!letter.form) continue;
    if (_outlineSize > 0) AddPiece(_outlines, letter, _outlineSize);
    AddPiece(_letters, letter, 0);
  }
}

void TextMesh::AddPiece(std::vector<Piece>& pieces, const TextLayout::Letter& letter, int outlineSize) const {
  const auto& glyph = Fonts::Of(GetWorld()).Find(*letter.form, _size, outlineSize);
  if (!glyph.texture) return;
  const float pixels = float(_size) / 4;
  // Rounded to whole pixels of the rendered size, so that Draw, which rounds the origin, keeps the
  // letters sharp.
  const Vector2 foot{std::round((letter.place.x + letter.form->indent) * pixels),
                     std::round(letter.place.y * pixels)};
  // Counted from the letter's own foot, so each line fades anew: 0 at 0.72 of the size and above,
  // 0.5 at 0.36, 1 at the foot and below.
  const auto fading = [&](float y) { return std::clamp(1 - y / pixels / capitals, 0.f, 1.f); };
  // A coloured letter gets a colour of its own here, so DrawAll applies just the alpha of the
  // text's colour to it.
  pieces.push_back({glyph.texture,
                    glyph.texels,
                    {glyph.place.min + foot, glyph.place.max + foot},
                    letter.form->isColored ? Color() : letter.color,
                    fading(glyph.place.max.y),
                    fading(glyph.place.min.y)});
}

void TextMesh::DrawAll(Canvas& canvas) const {
  if (shadow != Vector2() && shadowColor.a > 0) {
    const Canvas::Space space = canvas.GetSpace();
    canvas.Enter({space.x, space.y, space.Apply(shadow * (float(_size) / 4))});
    // Outlines are the larger shapes, so they cast the shadow where there are any.
    DrawPlain(canvas, _outlines.empty() ? _letters : _outlines, shadowColor);
    canvas.Enter(space);
  }
  DrawPlain(canvas, _outlines, outlineColor);
  for (const Piece& letter : _letters) {
    const Color upper = letter.color ? letter.color->WithAlpha(letter.color->a * color.a)
                        : lowerColor ? Mix(color, *lowerColor, letter.upper)
                                     : color;
    const Color lower = letter.color || !lowerColor ? upper : Mix(color, *lowerColor, letter.lower);
    canvas.Add(letter.texture, letter.place, letter.texels, upper, lower);
  }
  DrawPictures(canvas);
}

void TextMesh::DrawPlain(Canvas& canvas, const std::vector<Piece>& pieces, const Color& paint) const {
  const Paint faded = paint.WithAlpha(paint.a * color.a);
  for (const Piece& piece : pieces) canvas.Add(piece.texture, piece.place, piece.texels, faded);
}

void TextMesh::DrawPictures(Canvas& canvas) const {
  for (const auto& [form, picture, place, width, own] : _layout.Letters()) {
    if (!picture) continue;
    const Vector2 texel = picture->texture->TexelSize(), natural = picture->Size();
    // A picture of any shape comes out 1.1 high, from 0.2 below the foot of the letters to 0.9
    // above it.
    const Vector2 foot = place + Vector2{0, pictureFoot}, extent{width, width * natural.y / natural.x};
    const float pixels = float(_size) / 4;
    canvas.Add(picture->texture.get(), {foot * pixels, (foot + extent) * pixels},
               {picture->area.min * texel, picture->area.max * texel}, Color().WithAlpha(color.a));
  }
}

}  // namespace engine
