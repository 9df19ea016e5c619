#pragma once

#include <cstdint>
#include <random>

namespace engine {

// The game's dice. A seed makes a run repeat.
class Random {
 public:
  explicit Random(uint64_t seed = FreshSeed()) : _source(seed) {}
  void Seed(uint64_t seed) { _source.seed(seed); }

  // From low up to high, which is not among them; low when there is nothing between.
  int Range(int low, int high) {
    return high > low ? std::uniform_int_distribution<int>(low, high - 1)(_source) : low;
  }
  // Both ends are among them.
  float Range(float low, float high) { return low + (high - low) * Unit(); }
  float Unit() { return float(_source() >> 40) / float((1 << 24) - 1); }

  // For std::ranges::shuffle(cards, world.random).
  using result_type = std::mt19937_64::result_type;
  static constexpr result_type min() { return std::mt19937_64::min(); }
  static constexpr result_type max() { return std::mt19937_64::max(); }
  result_type operator()() { return _source(); }

 private:
  static uint64_t FreshSeed() {
    std::random_device device;
    return uint64_t(device()) << 32 | device();
  }

  std::mt19937_64 _source;
};

}  // namespace engine
