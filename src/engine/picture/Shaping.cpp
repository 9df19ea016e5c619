#include "Shaping.h"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/uniset.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <memory>

#include "Fonts.h"

namespace engine {

using icu::UnicodeSet, icu::UnicodeString;
using Letters = std::vector<const Letterform*>;

// Their letters run leftwards or depend on those beside them.
static const UnicodeSet complexScripts = UnicodeSet()
                                             .add(0x590, 0x109F)      // from Hebrew to Burmese
                                             .add(0x1780, 0x1C7F)     // from Khmer to Santali
                                             .add(0xA800, 0xABFF)     // from Sylheti to Manipuri
                                             .add(0xFB1D, 0xFDFF)     // Hebrew and Arabic in other forms
                                             .add(0xFE70, 0xFEFE)     // Arabic, too
                                             .add(0x10800, 0x11FFF)   // from Cypriot to Tamil
                                             .add(0x1E800, 0x1EFFF);  // from Mende to Arabic

// They only change what stands before them.
static constexpr char16_t keycap = 0x20E3;
static const UnicodeSet modifiers = UnicodeSet()
                                        .add(keycap)
                                        .add(0x200B, 0x200F)     // joiners
                                        .add(0x2066, 0x2069)     // marks around names
                                        .add(0xFE00, 0xFE0F)     // variants
                                        .add(0x1F3FB, 0x1F3FF)   // skin colours
                                        .add(0xE0000, 0xE0FFF);  // tags

static const UnicodeSet flagLetters(0x1F1E6, 0x1F1FF);  // two are one flag
static const UnicodeSet reasons = *UnicodeSet(flagLetters).addAll(complexScripts).addAll(modifiers).freeze();

bool NeedsShaping(std::string_view text) {
  const auto length = int32_t(text.size());
  return reasons.spanUTF8(text.data(), length, USET_SPAN_NOT_CONTAINED) < length;
}

// Of a word in a complex script, or of what people take for one character.
static Letters ShapePiece(Font& font, const UnicodeString& piece, bool isLeftward) {
  const UChar32 first = piece.char32At(0), second = piece.char32At(U16_LENGTH(first));
  const bool isComplex = complexScripts.contains(first);
  constexpr UChar32 firstSymbol = 0x2000, asText = 0xFE0E;  // digits are emoji only on a keycap, © never
  const bool mayBeEmoji =
      piece.indexOf(keycap) >= 0 || (first >= firstSymbol && second != asText &&
                                     (modifiers.contains(second) || flagLetters.contains(second)));
  const Letterform& single = font.Find(char32_t(first), mayBeEmoji);
  Letters letters;
  if (isComplex || (mayBeEmoji && single.isColored)) {
    const std::u16string_view text(piece.getBuffer(), size_t(piece.length()));
    // A sign that the font lacks would be a box beside its letter.
    for (const Letterform& letter : single.typeface->Shape(text, isComplex && isLeftward))
      if (letter.glyph || !single.glyph) letters.push_back(&font.Keep(letter));
    return letters;
  }
  for (int32_t i = 0; i < piece.length(); i = piece.moveIndex32(i, 1)) {
    const UChar32 character = piece.char32At(i);
    if (character >= ' ' && !modifiers.contains(character))
      letters.push_back(&font.Find(char32_t(isLeftward ? u_charMirror(character) : character)));
  }
  return letters;
}

Letters Shape(Font& font, std::string_view words) {
  const auto text = UnicodeString::fromUTF8(words);
  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<icu::BreakIterator> characters(
      icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), error));
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), ubidi_close);
  ubidi_setPara(order.get(), text.getBuffer(), text.length(), UBIDI_LTR, nullptr, &error);
  const int32_t runs = ubidi_countRuns(order.get(), &error);
  if (U_FAILURE(error)) return {};
  characters->setText(text);
  // The font of a letter in a complex script.
  const auto fontAt = [&](int32_t at) {
    const UChar32 character = text.char32At(at);
    return complexScripts.contains(character) ? font.Find(char32_t(character)).typeface : nullptr;
  };

  Letters letters;
  for (int32_t run = 0; run < runs; ++run) {
    int32_t at = 0, length = 0;
    const bool isLeftward = ubidi_getVisualRun(order.get(), run, &at, &length) == UBIDI_RTL;
    const int32_t end = at + length;
    const auto left = ptrdiff_t(letters.size());
    while (at < end) {
      const int32_t begin = at;
      do at = std::min(characters->following(at), end);
      while (at < end && fontAt(at) && fontAt(at) == fontAt(begin));
      const Letters piece = ShapePiece(font, text.tempSubStringBetween(begin, at), isLeftward);
      letters.insert(isLeftward ? letters.begin() + left : letters.end(), piece.begin(), piece.end());
    }
  }
  return letters;
}

}  // namespace engine
