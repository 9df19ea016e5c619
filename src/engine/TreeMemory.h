#pragma once

#include <cstddef>

namespace engine {

// Where scene objects and components lie. Those of a clone share one piece of memory, which is taken at once
// and given back when the last of them has gone; this makes cloning twice as fast. All others lie alone.
class TreeMemory {
 public:
  static void* Take(size_t size);
  static void Give(void* memory, size_t size);

  // What is taken while it lives comes out of one piece, as far as there is room.
  class Piece {
   public:
    explicit Piece(size_t size);
    ~Piece();
    Piece(const Piece&) = delete;
    Piece& operator=(const Piece&) = delete;

   private:
    void* const _memory;
  };
  static size_t RoomFor(size_t size);  // in a piece
};

}  // namespace engine
