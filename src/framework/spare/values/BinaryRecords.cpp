/*
 * Writes and reads values as a plain run of bytes with no type marks, so the reader must ask for
 * them in the order they were written. The writer appends to its data, while the reader moves an
 * offset through a view of the bytes. Texts carry their length in front, and dictionaries also
 * have fences by which the reader notices that it is out of step. Each format is spelled out
 * twice, once on each side, and both have to change together.
 */
#include "BinaryRecords.h"

#include <algorithm>
#include <utility>

#include "framework/values/BitConverterExtensions.h"

namespace framework {

static constexpr std::string_view dictionaryCountFence = "!";
static constexpr std::string_view beginDictionaryFence = "<dict>";
static constexpr std::string_view endDictionaryFence = "</dict>";

// The first three fields of an identifier are numbers, whose lowest byte comes first.
static Guid SwapFields(Guid value) {
  const auto first = value.bytes.begin();
  // Swapping twice gives back the start, so one function serves both directions. The fields take
  // 4, 2 and 2 bytes; the last eight stay as they are.
  std::reverse(first, first + 4);
  std::reverse(first + 4, first + 6);
  std::reverse(first + 6, first + 8);
  return value;
}

template <class T>
void BinaryWriter::WriteNumber(T value) {
  _data.resize(_data.size() + sizeof value);
  BitConverterExtensions::Write(value, _data, _data.size() - sizeof value);
}

void BinaryWriter::Write(const Guid& value) {
  const Guid swapped = SwapFields(value);
  _data.append(swapped.bytes.begin(), swapped.bytes.end());
}
void BinaryWriter::WriteVector2(const engine::Vector2& value) {
  WriteNumber(value.x);
  WriteNumber(value.y);
}
void BinaryWriter::WriteVector3(const engine::Vector3& value) {
  WriteVector2(value.Flat());
  WriteNumber(value.z);
}
void BinaryWriter::WriteUTF8String(std::string_view text) {
  // Counts bytes, not characters, and has a fixed width, unlike the lengths inside a dictionary.
  WriteNumber(int32_t(text.size()));
  _data += text;
}

void BinaryWriter::Write7BitEncodedInt(int32_t value) {
  // Unsigned, so that the shift brings in zeros and the loop ends for negative values too; -1
  // takes five bytes.
  auto rest = uint32_t(value);
  // Seven bits at a time, lowest first, with the top bit set while more follow: 300 becomes 172
  // and 2, read back as 44 + 2 * 128.
  for (; rest > 127; rest >>= 7) _data += char(rest | 128);
  _data += char(rest);
}

void BinaryWriter::Write(const std::map<std::string, std::string>& info) {
  WriteFence(dictionaryCountFence);
  Write7BitEncodedInt(int32_t(info.size()));
  // An empty dictionary is just the mark and a zero; the reader stops at the same place and
  // expects no fences.
  if (info.empty()) return;
  WriteFence(beginDictionaryFence);
  for (const auto& [key, value] : info) {
    for (const std::string& text : {key, value}) {
      Write7BitEncodedInt(int32_t(text.size()));
      _data += text;
    }
  }
  WriteFence(endDictionaryFence);
}

template <class T>
T BinaryReader::ReadNumber() {
  return BitConverterExtensions::Read<T>(_data, _offset);
}

std::string_view BinaryReader::ReadBytes(int64_t count) {
  // The count is compared with what is left rather than added to the offset, which could overflow.
  // Negative counts are caught first, as the cast would make them huge.
  if (count < 0 || size_t(count) > _data.size() - _offset) throw FormatError("The data ends too early");
  const std::string_view bytes = _data.substr(_offset, size_t(count));
  _offset += size_t(count);
  return bytes;
}

Guid BinaryReader::ReadGuid() {
  Guid value;
  std::ranges::copy(ReadBytes(int64_t(value.bytes.size())), value.bytes.begin());
  return SwapFields(value);
}
engine::Vector2 BinaryReader::ReadVector2() {
  const auto x = ReadNumber<float>();
  return {x, ReadNumber<float>()};
}
engine::Vector3 BinaryReader::ReadVector3() {
  // Read in a statement of its own, because the order in which arguments are evaluated isn't
  // fixed.
  const engine::Vector2 flat = ReadVector2();
  return engine::Vector3(flat, ReadNumber<float>());
}
std::string BinaryReader::ReadUTF8String() {
  // A negative length is taken as an empty text.
  return std::string(ReadBytes(std::max(ReadNumber<int32_t>(), 0)));
}

void BinaryReader::ReadFence(std::string_view pattern) {
  if (!_data.substr(_offset).starts_with(pattern)) throw InvalidOperationError("ReadFence Error");
  // Moves on only after a match, so a failed fence leaves the offset where it was.
  _offset += pattern.size();
}

int32_t BinaryReader::Read7BitEncodedInt() {
  uint32_t value = 0;
  // Five bytes at most, with shifts from 0 to 28; if the fifth still announces another, the number
  // is rejected.
  for (int shift = 0; shift < 35; shift += 7) {
    const auto byte = ReadNumber<uint8_t>();
    value |= uint32_t(byte & 127) << shift;
    if (byte < 128) return int32_t(value);
  }
  throw FormatError("Format_Bad7BitInt32");
}

std::string BinaryReader::ReadShortText() { return std::string(ReadBytes(Read7BitEncodedInt())); }

std::map<std::string, std::string> BinaryReader::ReadDictionary() {
  std::map<std::string, std::string> info;
  ReadFence(dictionaryCountFence);
  const int32_t count = Read7BitEncodedInt();
  if (count == 0) return info;
  ReadFence(beginDictionaryFence);
  for (int32_t i = 0; i < count; ++i) {
    // Read before the assignment, whose right side is evaluated first and would otherwise take the
    // key's bytes as the value. Of equal keys the last one wins.
    std::string key = ReadShortText();
    info[std::move(key)] = ReadShortText();
  }
  ReadFence(endDictionaryFence);
  return info;
}

}  // namespace framework
