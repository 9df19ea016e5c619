/*
 * Computes a 32-bit hash by stirring in one unit at a time and mixing once more at the end; bytes
 * and texts share both steps.
 */
#include "HashUtils.h"

#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace framework::JenkinsHash {

static uint32_t Add(uint32_t hash, uint32_t unit) {
  hash = (hash + unit) * 1025;
  return hash ^ hash >> 6;
}
static uint32_t Finish(uint32_t hash) {
  hash *= 9;
  hash ^= hash >> 11;
  return hash * 32769;
}

uint32_t Generate(std::span<const uint8_t> data) {
  uint32_t hash = 0;
  for (const uint8_t byte : data) hash = Add(hash, byte);
  return Finish(hash);
}

uint32_t Generate(std::string_view text) {
  uint32_t hash = 0;
  for (int32_t i = 0, size = int32_t(text.size()); i < size;) {
    UChar32 character;
    U8_NEXT_OR_FFFD(text.data(), i, size, character);
    // A character beyond 16 bits counts as two units, lead first: U+1F600 adds 0xD83D, then
    // 0xDE00.
    if (character > 0xFFFF) hash = Add(hash, U16_LEAD(character));
    hash = Add(hash, character > 0xFFFF ? U16_TRAIL(character) : uint32_t(character));
  }
  return Finish(hash);
}

}  // namespace framework::JenkinsHash
