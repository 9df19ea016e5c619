/*
 * Copies numbers into and out of blocks of bytes, after checking that they fit. Reads move a
 * shared offset on, so fields must be read in the order in which they lie. Write leaves its offset
 * alone and returns the size instead.
 */
#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

#include "Errors.h"

// Numbers in blocks of bytes, the lowest byte first.
namespace framework::BitConverterExtensions {

// The copies below keep the processor's own order of bytes, which is the promised one just on such
// machines.
static_assert(std::endian::native == std::endian::little);

// How many bytes were written.
template <class T>
requires std::is_arithmetic_v<T>
int Write(T value, std::string& data, size_t offset = 0) {
  // The offset is tested first, because the unsigned subtraction would wrap to a huge number
  // behind the end. The string isn't made longer, so the caller must give it its size beforehand.
  if (offset > data.size() || data.size() - offset < sizeof value)
    throw OutOfRangeError("There is no room for the value", "offset");
  std::memcpy(&data[offset], &value, sizeof value);
  return sizeof value;
}

// Moves the offset behind what was read.
template <class T>
T Read(std::string_view data, size_t& offset) {
  if (offset > data.size() || data.size() - offset < sizeof(T))
    throw OutOfRangeError("The data ends before the value", "offset");
  T value;
  std::memcpy(&value, &data[offset], sizeof value);
  offset += sizeof value;
  return value;
}
inline int32_t ReadInt32(std::string_view data, size_t& offset) { return Read<int32_t>(data, offset); }
inline uint32_t ReadUInt32(std::string_view data, size_t& offset) { return Read<uint32_t>(data, offset); }
inline int64_t ReadInt64(std::string_view data, size_t& offset) { return Read<int64_t>(data, offset); }
inline uint64_t ReadUInt64(std::string_view data, size_t& offset) { return Read<uint64_t>(data, offset); }

}  // namespace framework::BitConverterExtensions
