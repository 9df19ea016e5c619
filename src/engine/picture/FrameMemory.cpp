#include "FrameMemory.h"

#include <SDL_stdinc.h>
#include <malloc.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <mutex>
#include <utility>

namespace engine {

namespace {

constexpr size_t large = 1 << 20;  // less comes from the heap

class Blocks {
 public:
  // The smallest that has room.
  void* Take(size_t size) {
    const std::lock_guard lock(_lock);
    void** best = nullptr;
    for (void*& block : _blocks)
      if (const size_t room = malloc_usable_size(block);
          room >= size && room <= 2 * size && (!best || room < malloc_usable_size(*best)))
        best = &block;
    return best ? std::exchange(*best, nullptr) : nullptr;
  }
  void Keep(void* block) {
    const std::lock_guard lock(_lock);
    const auto empty = std::ranges::find(_blocks, nullptr);
    if (empty != _blocks.end()) {
      *empty = block;
      return;
    }
    std::free(std::exchange(_blocks[_next], block));
    _next = (_next + 1) % _blocks.size();
  }

 private:
  std::mutex _lock;
  std::array<void*, 12> _blocks{};
  size_t _next = 0;
};
Blocks& blocks = *new Blocks;  // SDL gives back its last memory when all else has ended

void* Allocate(size_t size) {
  void* const kept = size >= large ? blocks.Take(size) : nullptr;
  return kept ? kept : std::malloc(size);
}
void Free(void* block) {
  if (malloc_usable_size(block) >= large)
    blocks.Keep(block);
  else
    std::free(block);
}

}  // namespace

void KeepMemoryOfFrames() {
  SDL_SetMemoryFunctions(Allocate, std::calloc, std::realloc, Free);
  mallopt(M_TRIM_THRESHOLD, 16 << 20);  // the heap needn't shrink after each frame
}

}  // namespace engine
