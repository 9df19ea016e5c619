#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_font_t;

namespace engine {

class Typeface;

// A letter as a font shows it, in parts of the font's size.
struct Letterform {
  const Typeface* typeface = nullptr;
  uint32_t glyph = 0;
  float width = 0;  // up to the next letter
  // Digits are equally wide, so that a counter doesn't tremble, and signs stand at their letters.
  float indent = 0;
  bool isColored = false;
  float rise = 0;  // above the line
  friend auto operator<=>(const Letterform&, const Letterform&) = default;
};

// One font file. Measures are parts of the font's size, unless they are called pixels.
class Typeface {
 public:
  Typeface(FT_LibraryRec_* library, const std::string& file, int index, bool isThickened = false);
  ~Typeface();
  Typeface(const Typeface&) = delete;
  Typeface& operator=(const Typeface&) = delete;

  float Ascent() const;   // of a line, above the letters' foot
  float Descent() const;  // below it
  bool IsColored() const;
  uint32_t Find(char32_t character) const;  // its glyph; 0 when there is none
  float Width(uint32_t glyph) const;        // up to the next letter
  // The letters that some characters become beside each other, from left to right.
  std::vector<Letterform> Shape(std::u16string_view text, bool isLeftward) const;

  // A glyph at a size in pixels; with an outline it is the widened form that shows behind the letter.
  struct Image {
    int width = 0, height = 0;
    int left = 0, top = 0;  // of the upper left corner, from where the letter stands; upwards
    std::vector<uint32_t> pixels;
  };
  Image Render(uint32_t glyph, float size, float outline) const;
  // The form of a glyph that stands at this place, as a path of SVG in hundredths of the size, downwards.
  std::string Outline(uint32_t glyph, Vector2 place) const;

 private:
  Image RenderColored(uint32_t glyph, float size) const;

  FT_LibraryRec_* _library;
  FT_FaceRec_* _face = nullptr;
  mutable std::shared_ptr<hb_font_t> _shaper;  // made when it is first needed
  const bool _isThickened;
};

}  // namespace engine
