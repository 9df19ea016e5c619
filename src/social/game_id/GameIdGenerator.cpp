/*
 * Checks codes of eight symbols by a Luhn sum over an alphabet of 32, which notices a mistyped
 * symbol.
 */
#include "GameIdGenerator.h"

#include "framework/values/Errors.h"

namespace social {

// Without symbols that look like others.
static constexpr std::string_view alphabet = "123456789ABCDEFGHJKMNPQRSTUVWXYZ";
static constexpr size_t length = 8;

char GameIdGenerator::LuhnChecksum(std::string_view payload) {
  constexpr size_t symbols = alphabet.size();
  size_t sum = 0;
  for (size_t i = 0; i < payload.size(); ++i) {
    const size_t value = alphabet.find(payload[i]);
    if (value == alphabet.npos) throw framework::FormatError("Invalid ID");
    const bool countsDouble = (payload.size() - i) % 2 == 0;
    const size_t count = countsDouble ? 2 * value : value;
    // P has the value 21; doubled it is 42, which counts as 42 - 31 = 11, the sum of its two
    // digits in base 32.
    sum += count < symbols ? count : count - (symbols - 1);
  }
  // ABCDEFG sums to 120, and 120 % 32 = 24 leaves 8, the symbol 9. The outer remainder turns 32
  // into 0.
  return alphabet[(symbols - sum % symbols) % symbols];
}

bool GameIdGenerator::IsValid(std::string_view id) {
  return id.size() == length && id.find_first_not_of(alphabet) == id.npos &&
         id.back() == LuhnChecksum(id.substr(0, length - 1));
}

}  // namespace social
