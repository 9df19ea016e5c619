/*
 * Turns text from the order of reading into the order of drawing, for a renderer that only goes
 * rightwards. Joining and moving vowels come first, as both need the letters in reading order; ICU
 * then reorders the whole.
 */
#include "VisualOrder.h"

#include <unicode/ubidi.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include <algorithm>
#include <cstdint>
#include <memory>

namespace engine {

// Whether a byte of UTF-8 begins a letter from U+0580 to U+0FFF. European ones are below.
static bool BeginsOther(char byte) { return uint8_t(byte) >= 0xD6 && uint8_t(byte) <= 0xE0; }

static void PutVowelsFirst(std::u16string& text) {
  constexpr char16_t shortI = 0x93F, dot = 0x93C, joiner = 0x94D;
  for (size_t i = 1; i < text.size(); ++i) {
    if (text[i] != shortI) continue;
    // Walks back over the whole cluster: in 0x915 0x94D 0x937 0x93F it goes from index 2 to 0, and
    // the vowel is moved there, before both consonants.
    size_t first = i - 1;
    while (first > 0 && (text[first] == dot || text[first] == joiner || text[first - 1] == joiner)) --first;
    std::rotate(text.begin() + first, text.begin() + i, text.begin() + i + 1);
  }
}

std::string ToVisualOrder(const std::string& text) {
  if (std::ranges::none_of(text, BeginsOther)) return text;
  const auto letters = icu::UnicodeString::fromUTF8(text);
  std::u16string joined(size_t(letters.length()), 0);
  UErrorCode error = U_ZERO_ERROR;
  // The result may be shorter, as lam and alef become one sign. ICU calls do nothing after a
  // failure, so one test at the end is enough.
  joined.resize(size_t(u_shapeArabic(letters.getBuffer(), letters.length(), joined.data(), letters.length(),
                                     U_SHAPE_LETTERS_SHAPE | U_SHAPE_LENGTH_GROW_SHRINK, &error)));
  PutVowelsFirst(joined);

  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), ubidi_close);
  const auto length = int32_t(joined.size());
  ubidi_setPara(order.get(), joined.data(), length, UBIDI_LTR, nullptr, &error);
  std::u16string seen(joined.size(), 0);
  ubidi_writeReordered(order.get(), seen.data(), length, UBIDI_DO_MIRRORING | UBIDI_KEEP_BASE_COMBINING,
                       &error);
  std::string result;
  return U_SUCCESS(error) ? icu::UnicodeString(seen.data(), length).toUTF8String(result) : text;
}

}  // namespace engine
