#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "framework/values/Guid.h"

namespace framework {

// Puts values one behind the other into a block of bytes. Fences between them find out a reader that lost
// its place.
class BinaryWriter {
 public:
  void Write(const Guid& value);
  void WriteVector2(const engine::Vector2& value);
  void WriteVector3(const engine::Vector3& value);
  void WriteUTF8String(std::string_view text);
  void Write(const std::map<std::string, std::string>& info);
  void WriteFence(std::string_view pattern = "<-fence->") { _data += pattern; }
  void Write7BitEncodedInt(int32_t value);

  const std::string& Data() const { return _data; }

 private:
  template <class T>
  void WriteNumber(T value);

  std::string _data;
};

// Reads them again in the same order. The data must outlive it.
class BinaryReader {
 public:
  explicit BinaryReader(std::string_view data) : _data(data) {}

  Guid ReadGuid();
  engine::Vector2 ReadVector2();
  engine::Vector3 ReadVector3();
  std::string ReadUTF8String();
  std::map<std::string, std::string> ReadDictionary();
  void ReadFence(std::string_view pattern = "<-fence->");
  int32_t Read7BitEncodedInt();

 private:
  template <class T>
  T ReadNumber();
  std::string_view ReadBytes(int64_t count);
  std::string ReadShortText();

  std::string_view _data;
  size_t _offset = 0;
};

}  // namespace framework
