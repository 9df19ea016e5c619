/*
 * Measures, shapes and draws the letters of one font: FreeType gives the forms, HarfBuzz picks and
 * places the glyphs. Callers get glyph numbers from Find or Shape and pass them to Width, Render
 * or Outline. Fonts of curves are drawn at the size asked for, fonts of fixed pictures at their
 * own and then scaled. Loading a glyph overwrites the one slot of the face, so even const methods
 * mustn't run on two threads at once.
 */
#include "Typeface.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_SYNTHESIS_H
#include <fmt/format.h>
#include <harfbuzz/hb-ft.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>

#include "Texture.h"

namespace engine {

static constexpr uint32_t white = 0x00FFFFFF;

static void Check(FT_Error error, const char* what) {
  if (error) throw std::runtime_error(std::string("A font can't be used: ") + what);
}

// The library must outlive the typeface. A file that can't be opened throws; a font without curves
// is set to its first fixed size, which its measures then come from.
Typeface::Typeface(FT_Library library, const std::string& file, int index, bool isThickened)
    : _library(library), _isThickened(isThickened) {
  Check(FT_New_Face(library, file.c_str(), index, &_face), file.c_str());
  if (!FT_IS_SCALABLE(_face)) FT_Select_Size(_face, 0);
}

// A shaper, if one was made, holds its own reference to the face, which therefore lasts until the
// shaper is destroyed after this body.
Typeface::~Typeface() { FT_Done_Face(_face); }

bool Typeface::IsColored() const { return !FT_IS_SCALABLE(_face); }

// A font of fixed pictures measures in their pixels.
static float SizeOf(FT_Face face) {
  // Scalable faces measure in font units, fixed pictures in 64ths of a pixel. With 1000 units an
  // advance of 500 gives 0.5; with pictures of 128 pixels, 8192 / (128 * 64) gives 1.
  return FT_IS_SCALABLE(face) ? float(face->units_per_EM) : float(face->size->metrics.y_ppem) * 64;
}

float Typeface::Ascent() const {
  return float(FT_IS_SCALABLE(_face) ? _face->ascender : _face->size->metrics.ascender) / SizeOf(_face);
}

float Typeface::Descent() const {
  return -float(FT_IS_SCALABLE(_face) ? _face->descender : _face->size->metrics.descender) / SizeOf(_face);
}

uint32_t Typeface::Find(char32_t character) const { return FT_Get_Char_Index(_face, character); }

float Typeface::Width(uint32_t glyph) const {
  // Unscaled loading gives font units whatever size Render set last, as SizeOf expects. A glyph
  // that can't be loaded has no width.
  const auto flags = FT_IS_SCALABLE(_face) ? FT_LOAD_NO_SCALE : FT_LOAD_DEFAULT;
  return FT_Load_Glyph(_face, glyph, flags) ? 0 : float(_face->glyph->advance.x) / SizeOf(_face);
}

std::vector<Letterform> Typeface::Shape(std::u16string_view text, bool isLeftward) const {
  if (!_shaper) {
    hb_face_t* const face = hb_ft_face_create_referenced(_face);
    _shaper.reset(hb_font_create(face), hb_font_destroy);
    hb_face_destroy(face);  // the shaper keeps it
  }
  const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(),
                                                                          hb_buffer_destroy);
  const auto length = int(text.size());
  hb_buffer_add_utf16(buffer.get(), reinterpret_cast<const uint16_t*>(text.data()), length, 0, length);
  // The direction is set before the guess, which fills in only what is unset, such as the script.
  // HarfBuzz returns leftward text from left to right too.
  hb_buffer_set_direction(buffer.get(), isLeftward ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_flags(buffer.get(), HB_BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES);
  hb_buffer_guess_segment_properties(buffer.get());
  hb_shape(_shaper.get(), buffer.get(), nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
  const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
  const auto size = float(hb_face_get_upem(hb_font_get_face(_shaper.get())));
  std::vector<Letterform> letters;
  constexpr float highest = 0.5f;  // a tower of signs would cover what stands above
  for (unsigned i = 0; i < count; ++i)
    letters.push_back({this, glyphs[i].codepoint, float(places[i].x_advance) / size,
                       float(places[i].x_offset) / size, IsColored(),
                       std::clamp(float(places[i].y_offset) / size, -highest, highest)});
  return letters;
}

Typeface::Image Typeface::Render(uint32_t index, float size, float outline) const {
  if (IsColored()) return RenderColored(index, size);
  // The size is in 64ths of a point, and at 72 dots per inch a point is a pixel: 16 becomes 1024.
  Check(FT_Set_Char_Size(_face, 0, FT_F26Dot6(size * 64), 72, 72), "size");
  if (FT_Load_Glyph(_face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
  if (_isThickened) FT_GlyphSlot_Embolden(_face->glyph);
  FT_Glyph glyph = nullptr;
  Check(FT_Get_Glyph(_face->glyph, &glyph), "glyph");
  if (outline > 0) {
    FT_Stroker stroker = nullptr;
    Check(FT_Stroker_New(_library, &stroker), "outline");
    FT_Stroker_Set(stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Leaves only the outer border, moved out by the radius, and frees the glyph it replaces. Two
    // pixels are a radius of 128.
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
  }
  Image image;
  // On success the bitmap replaces the glyph, which is freed; on failure the glyph stays. Either
  // way one is left for FT_Done_Glyph.
  if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& bitmap = drawn->bitmap;
    image = {int(bitmap.width), int(bitmap.rows), drawn->left, drawn->top, {}};
    // Only the coverage counts, as the alpha of white: 0x80 becomes 0x80FFFFFF. Rows lie pitch
    // bytes apart, not width.
    for (int y = 0; y < image.height; ++y)
      for (int x = 0; x < image.width; ++x)
        image.pixels.push_back(white | uint32_t(bitmap.buffer[y * bitmap.pitch + x]) << 24);
  }
  FT_Done_Glyph(glyph);
  return image;
}

std::string Typeface::Outline(uint32_t glyph, Vector2 place) const {
  struct Writer {
    Vector2 place;
    float scale;
    std::string path;

    int Add(char command, std::initializer_list<const FT_Vector*> points) {
      path += command;
      for (const FT_Vector* point : points)
        path += fmt::format("{:.3f} {:.3f} ", place.x * 100 + float(point->x) * scale,
                            -place.y * 100 - float(point->y) * scale);
      return 0;
    }
  };
  if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_SCALE)) return "";
  // With 1000 units the scale is 0.1, so the point (500, 700) of a glyph at (1, 0) is written as
  // 150 and -70: fonts count upwards, SVG downwards.
  Writer writer{place, 100 / SizeOf(_face), ""};
  using Point = const FT_Vector*;
  static const FT_Outline_Funcs functions{
      [](Point to, void* writer) { return static_cast<Writer*>(writer)->Add('M', {to}); },
      [](Point to, void* writer) { return static_cast<Writer*>(writer)->Add('L', {to}); },
      [](Point bend, Point to, void* writer) {
        return static_cast<Writer*>(writer)->Add('Q', {bend, to});
      },
      [](Point a, Point b, Point to, void* writer) {
        return static_cast<Writer*>(writer)->Add('C', {a, b, to});
      },
      0,
      0,
  };
  FT_Outline_Decompose(&_face->glyph->outline, &functions, &writer);
  return writer.path;
}

// A glyph's picture has one size, of which all others are made.
Typeface::Image Typeface::RenderColored(uint32_t glyph, float size) const {
  if (FT_Load_Glyph(_face, glyph, FT_LOAD_COLOR) || FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_NORMAL))
    return {};
  const FT_Bitmap& bitmap = _face->glyph->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || bitmap.width == 0 || bitmap.rows == 0) return {};
  Texture::Pixels pixels;
  for (unsigned y = 0; y < bitmap.rows; ++y)
    for (unsigned x = 0; x < bitmap.width; ++x) {
      const uint8_t* const from = bitmap.buffer + int(y) * bitmap.pitch + x * 4;
      // The colour comes multiplied with its alpha.
      const uint32_t alpha = from[3], half = alpha / 2;
      // Divides the alpha out again, rounded: 64 at alpha 128 gives (64 * 255 + 64) / 128 = 128.
      // Clear pixels become white, as there is nothing to divide by.
      const auto part = [&](int i) { return alpha ? std::min(255u, (from[i] * 255 + half) / alpha) : 255u; };
      pixels.push_back(part(2) | part(1) << 8 | part(0) << 16 | alpha << 24);
    }
  const float scale = size / float(_face->size->metrics.y_ppem);
  const auto scaled = [&](auto length) { return int(std::lround(float(length) * scale)); };
  const Texture whole(int(bitmap.width), int(bitmap.rows), std::move(pixels));
  // A picture 136 wide in a font of 128 pixels becomes 34 wide at size 32. At least one pixel
  // remains at tiny sizes.
  const auto fitting = whole.Resize(std::max(1, scaled(bitmap.width)), std::max(1, scaled(bitmap.rows)));
  return {fitting->Width(), fitting->Height(), scaled(_face->glyph->bitmap_left),
          scaled(_face->glyph->bitmap_top), fitting->GetPixels()};
}

}  // namespace engine
