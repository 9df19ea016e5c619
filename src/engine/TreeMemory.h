#pragma once

#include <cstddef>

namespace engine {

// Where scene objects and components lie. All of a clone share one piece of memory, so that cloning a tree
// asks for memory once; the piece is given back when the last of them has gone. All others lie alone.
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

  // The lists of a scene object lie there, too.
  template <class T>
  struct Allocator {
    using value_type = T;
    T* allocate(size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
    void deallocate(T* items, size_t count) { Give(items, count * sizeof(T)); }
    bool operator==(const Allocator&) const = default;
  };
};

}  // namespace engine
