#include "TreeMemory.h"

#include <sanitizer/asan_interface.h>

#include <cstddef>
#include <new>
#include <utility>

namespace engine {

namespace {

// Stands at the beginning of a piece.
struct alignas(std::max_align_t) Shared {
  size_t holders;
};
// Stands before each object.
struct alignas(std::max_align_t) Header {
  Shared* piece;  // none for an object that lies alone
};
// What the objects come from now. They belong to the main thread alone.
struct Source {
  Shared* piece = nullptr;
  char* next = nullptr;
  size_t room = 0;
};
Source source;

void Release(Shared& piece) {
  if (--piece.holders == 0) ::operator delete(&piece);
}

}  // namespace

size_t TreeMemory::RoomFor(size_t size) {
  return sizeof(Header) + (size + sizeof(Header) - 1) / sizeof(Header) * sizeof(Header);
}

void* TreeMemory::Take(size_t size) {
  const size_t room = RoomFor(size);
  if (room > source.room) return new (::operator new(room)) Header{nullptr} + 1;
  source.room -= room;
  ++source.piece->holders;
  return new (std::exchange(source.next, source.next + room)) Header{source.piece} + 1;
}

void TreeMemory::Give(void* memory, size_t size) {
  Header* const header = static_cast<Header*>(memory) - 1;
  if (!header->piece) return ::operator delete(header);
  ASAN_POISON_MEMORY_REGION(memory, size);
  Release(*header->piece);
}

TreeMemory::Piece::Piece(size_t size) : _memory(::operator new(sizeof(Shared) + size)) {
  source = {new (_memory) Shared{1}, static_cast<char*>(_memory) + sizeof(Shared), size};
}

TreeMemory::Piece::~Piece() {
  source = {};
  Release(*static_cast<Shared*>(_memory));
}

}  // namespace engine
