#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

class Font;
class Sprite;
class World;
struct Letterform;

// Where the letters of a text stand, in parts of the font's size around the text's anchor.
class TextLayout {
 public:
  struct Style {
    Font* font = nullptr;
    float wrapWidth = 0;  // 0 breaks no lines
    float lineSpacing = 1;
    Vector2 anchor;  // the point of the text at the origin: 0, 0 is its lower left corner and 1, 1 the upper
                     // right one
    friend bool operator==(const Style&, const Style&) = default;
  };
  // False when the text stands so already.
  bool Set(World& world, const std::string& text, const Style& style);

  struct Letter {
    const Letterform* form;  // none for a picture
    Ref<Sprite> picture;
    Vector2 place;  // of its foot
    float width;
    std::optional<Color> color;  // instead of the text's
  };
  const std::vector<Letter>& Letters() const { return _letters; }
  const Rect& Bounds() const { return _bounds; }

 private:
  void AddLetters(World& world);
  void AddPicture(World& world, std::string_view name);
  void Add(const Letter& letter);
  void BreakLine(size_t at);
  void Arrange(float ascent, float descent);

  std::string _text;
  Style _style;
  std::vector<Letter> _letters;  // none for spaces
  Rect _bounds;

  // While a text is being set.
  std::vector<size_t> _lines;  // the first letter of each
  float _x = 0;
  size_t _word = 0;  // where the last word of the line begins
};

}  // namespace engine
