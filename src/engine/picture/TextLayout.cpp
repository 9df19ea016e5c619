/*
 * Breaks a text with tags for pictures and colours into letters and gives each its place, in parts
 * of the font's size. Set first walks through the text, adding letters from left to right at _x
 * and noting in _lines where each line begins; Arrange then needs all widths to align the lines
 * and move everything to the anchor. Spaces leave no letter behind, just a gap and a place where
 * the line may break.
 */
#include "TextLayout.h"

#include <SDL_stdinc.h>

#include <algorithm>

#include "Fonts.h"
#include "Shaping.h"
#include "Sprite.h"
#include "engine/World.h"

namespace engine {

static constexpr float pictureHeight = 1.1f;  // of one inside a line

// Takes the next character off a text in UTF-8; what is broken reads as U+FFFD.
static char32_t TakeCharacter(std::string_view& text) {
  const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0u; };
  const uint32_t first = byte(0);
  const size_t length = first < 0x80       ? 1
                        : first >> 5 == 6  ? 2
                        : first >> 4 == 14 ? 3
                        : first >> 3 == 30 ? 4
                                           : 0;
  // Keeps the payload bits of the first byte. C3 A9 has length 2: C3 & 1F is 3, and 3 << 6 | 29
  // gives E9, an é.
  char32_t character = length == 1 ? first : first & (0x7Fu >> length);
  for (size_t i = 1; i < length; ++i) {
    if (byte(i) >> 6 != 2) {
      // The byte that doesn't fit stays in the text and is read as the start of the next
      // character. At the end of the text byte() gives 0, which lands here too.
      text.remove_prefix(i);
      return 0xFFFD;
    }
    character = character << 6 | (byte(i) & 0x3F);
  }
  text.remove_prefix(std::max<size_t>(length, 1));
  return length ? character : 0xFFFD;
}

// Takes `<sprite name="coins/gold">` off a text that begins so, and gives the name. A label may have turned
// it to capitals with the rest of its text.
static std::optional<std::string_view> TakePicture(std::string_view& text) {
  constexpr std::string_view begin = "<sprite name=\"", end = "\">";
  const bool begins =
      text.size() >= begin.size() && SDL_strncasecmp(text.data(), begin.data(), begin.size()) == 0;
  const size_t stop = begins ? text.find(end) : text.npos;
  // A tag that isn't closed stays in the text and is shown as plain letters.
  if (stop == text.npos) return {};
  const std::string_view name = text.substr(begin.size(), stop - begin.size());
  text.remove_prefix(stop + end.size());
  return name;
}

// Takes `^CFF8000FF` off a text: what follows has that colour.
static std::optional<Color> TakeColor(std::string_view& text) {
  if (!text.starts_with("^C") || text.size() < 10) return {};
  const auto color = Color::FromText("#" + std::string(text.substr(2, 8)));
  if (color) text.remove_prefix(10);
  return color;
}

// Works on its own copy of the view, so trying the tags takes nothing off the caller's text.
static bool EndsWords(std::string_view text) {
  const char first = text.front();
  return first == '\n' || (first == '<' && TakePicture(text)) || (first == '^' && TakeColor(text));
}

// Takes what stands before the next picture, colour or line.
static std::string_view TakeWords(std::string_view& text) {
  // The caller has already tried the first character as a tag or line break, so it is a word's
  // whatever it is; taking it also keeps the loop in AddLetters moving.
  size_t end = 1;
  while (end < text.size() && !EndsWords(text.substr(end))) ++end;
  const std::string_view words = text.substr(0, end);
  text.remove_prefix(end);
  return words;
}

bool TextLayout::Set(World& world, const std::string& text, const Style& style) {
  if (_text == text && _style == style) return false;
  _text = text;
  _style = style;
  _letters.clear();
  // The first line begins at letter 0, so _lines.back() exists from the start.
  _lines.assign(1, 0);
  _x = 0;
  _word = 0;
  AddLetters(world);
  Arrange(_style.font->Ascent(), _style.font->Descent());
  return true;
}

void TextLayout::AddLetters(World& world) {
  std::optional<Color> color;
  const Letterform& space = _style.font->Find(' ');
  const auto add = [&](const Letterform& letter) {
    if (&letter != &space) return Add({&letter, nullptr, {0, letter.rise}, letter.width, color});
    // A space moves the pen without a check of the width, so spaces at the end of a line don't
    // break it.
    _x += space.width;
    _word = _letters.size();
  };
  const bool needsShaping = NeedsShaping(_text);
  for (std::string_view rest = _text; !rest.empty();) {
    if (const auto picture = TakePicture(rest)) {
      AddPicture(world, *picture);
    } else if (const auto next = TakeColor(rest)) {
      color = next;
    } else if (rest.starts_with('\n')) {
      rest.remove_prefix(1);
      BreakLine(_letters.size());
    } else if (needsShaping) {
      for (const Letterform* const letter : Shape(*_style.font, TakeWords(rest))) add(*letter);
    } else {
      for (std::string_view words = TakeWords(rest); !words.empty();)
        if (const char32_t character = TakeCharacter(words); character >= ' ')
          add(_style.font->Find(character));
    }
  }
}

void TextLayout::AddPicture(World& world, std::string_view name) {
  const auto picture = world.assets.Find<Sprite>(name);
  if (!picture) return;
  // A sprite of 2 by 1 becomes 2.2 wide, in parts of the font's size.
  const Vector2 size = picture->Size();
  Add({nullptr, picture, {}, size.x / size.y * pictureHeight, {}});
}

void TextLayout::Add(const Letter& letter) {
  // Breaks before the current word if the line has another before it, else within the word. With
  // width 5 and all widths 1, the e of "ab cdef" doesn't fit at 5: c and d move from 3 and 4 to 0
  // and 1, and e follows at 2. A line without letters takes even one that is too wide.
  if (_style.wrapWidth > 0 && _x + letter.width > _style.wrapWidth && _letters.size() > _lines.back())
    BreakLine(_word > _lines.back() ? _word : _letters.size());
  _letters.push_back(letter);
  _letters.back().place.x = _x;
  _x += letter.width;
}

void TextLayout::BreakLine(size_t at) {
  const float begin = at < _letters.size() ? _letters[at].place.x : _x;
  for (size_t i = at; i < _letters.size(); ++i) _letters[i].place.x -= begin;
  _x -= begin;
  // Two line breaks in a row note the same letter twice, which makes an empty line.
  _lines.push_back(at);
  _word = at;
}

void TextLayout::Arrange(float ascent, float descent) {
  _bounds = {};
  if (_letters.empty()) return;
  const auto end = [&](size_t line) { return line + 1 < _lines.size() ? _lines[line + 1] : _letters.size(); };
  const auto width = [&](size_t line) {
    if (end(line) == _lines[line]) return 0.f;
    const Letter& last = _letters[end(line) - 1];
    return last.place.x + last.width;
  };
  const float lineHeight = ascent + descent, step = lineHeight * _style.lineSpacing;
  // Three lines with ascent 0.9, descent 0.3 and spacing 1.5 are 1.2 + 2 * 1.8 = 4.8 high.
  Vector2 size{0, lineHeight + step * float(_lines.size() - 1)};
  for (size_t line = 0; line < _lines.size(); ++line) size.x = std::max(size.x, width(line));
  _bounds = {size * _style.anchor * -1, size * (Vector2{1, 1} - _style.anchor)};
  for (size_t line = 0; line < _lines.size(); ++line) {
    // The anchor also aligns the lines: what a line lacks to the widest one goes before it not at
    // all, by half or in full for 0, 0.5 and 1.
    const Vector2 begin{_bounds.min.x + (size.x - width(line)) * _style.anchor.x,
                        _bounds.max.y - ascent - step * float(line)};
    for (size_t i = _lines[line]; i < end(line); ++i) _letters[i].place = _letters[i].place + begin;
  }
}

}  // namespace engine
