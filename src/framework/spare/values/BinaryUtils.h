/*
 * Rotates 32-bit words, so that bits pushed out at one end return at the other.
 */
#pragma once

#include <bit>
#include <cstdint>

namespace framework::BinaryUtils {

inline uint32_t RotateLeft(uint32_t word, int bits = 1) { return std::rotl(word, bits); }
inline uint32_t RotateRight(uint32_t word, int bits = 1) { return std::rotr(word, bits); }

}  // namespace framework::BinaryUtils
