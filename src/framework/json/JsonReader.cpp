/*
 * Turns JSON text into a Json value by recursive descent, with one cursor, _at, moving towards
 * _end. ReadValue looks at the first character and hands over to the method for that kind. A
 * finished value is pushed on _values; a container takes its items off again and is pushed as one
 * value. A false passes up through the callers and ends the whole read, so a failure restores no
 * state.
 */
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <array>
#include <charconv>
#include <cstddef>
#include <cstdlib>
#include <deque>
#include <iterator>
#include <memory_resource>

#include "Json.h"
#include "JsonStorage.h"

namespace framework {

// Reads JSON text in one pass. A reply is not refused for one odd value in it: half an emoji becomes a
// replacement character, a number beyond 64 bits a floating-point one.
class JsonReader {
 public:
  // Growing vectors would leave their old blocks unused in _memory, which gives nothing back
  // before it is destroyed. Reserving keeps a small reply to one block for keys and one for
  // values.
  explicit JsonReader(std::string_view text) : _at(text.data()), _end(text.data() + text.size()) {
    _keys.reserve(64);
    _values.reserve(128);
  }

  std::optional<Json> Read() {
    if (!ReadValue()) return {};
    SkipSpace();
    if (_at != _end) return {};
    return std::move(_values.front());
  }

 private:
  // Each reads one thing, and tells whether it could. Values go to the stack, where those of a container
  // wait for its end, so that it is allocated once in its final size.
  bool ReadValue() {
    SkipSpace();
    if (_at == _end) return false;
    switch (*_at) {
      case '{':
        return ReadObject();
      case '[':
        return ReadArray();
      case '"':
        if (!ReadText()) return false;
        return Push(_text);
      case 't':
        return SkipWord("true") && Push(true);
      case 'f':
        return SkipWord("false") && Push(false);
      case 'n':
        return SkipWord("null") && Push(nullptr);
      default:
        return ReadNumber();
    }
  }

  bool ReadObject() {
    // Outer containers have their entries lower on the same stacks. In {"a":1,"b":{"c":2}} the
    // inner object starts at key 2 but value 1, since the value of b is still being read, so both
    // marks are needed.
    const size_t firstKey = _keys.size();
    const size_t firstValue = _values.size();
    const bool complete = ReadItems('}', [this] {
      SkipSpace();
      if (_at == _end || *_at != '"' || !ReadText()) return false;
      // A key that had escapes lies in _unescaped, which the next such text overwrites, so it is
      // copied. The deque leaves its strings in place as it grows, and the views in _keys stay
      // valid.
      _keys.push_back(_text.data() == _unescaped.data() ? _escapedKeys.emplace_back(_text) : _text);
      SkipSpace();
      return Skip(':') && ReadValue();
    });
    if (!complete) return false;

    auto* const members = new detail::JsonMembers;
    JsonObject object{detail::JsonHold(members)};
    members->Reserve(_keys.size() - firstKey);
    for (size_t i = 0; i < _keys.size() - firstKey; ++i)
      members->Put(_keys[firstKey + i], std::move(_values[firstValue + i]));
    // The object's own entries go before it is pushed, so that the container around it finds one
    // value per item.
    _keys.resize(firstKey);
    _values.resize(firstValue);
    return Push(std::move(object));
  }

  bool ReadArray() {
    const size_t first = _values.size();
    if (!ReadItems(']', [this] { return ReadValue(); })) return false;

    auto* const items = new detail::JsonItems;
    JsonArray array{detail::JsonHold(items)};
    items->list.assign(std::move_iterator(_values.begin() + ptrdiff_t(first)),
                       std::move_iterator(_values.end()));
    _values.resize(first);
    return Push(std::move(array));
  }

  template <class ReadItem>
  bool ReadItems(char close, const ReadItem& readItem) {
    // Counted up on entry and down after the closing bracket, so siblings don't add up: 200 levels
    // are read, the 201st is refused.
    if (++_depth > detail::maxJsonDepth) return false;
    ++_at;
    SkipSpace();
    if (!Skip(close)) {
      do {
        if (!readItem()) return false;
        SkipSpace();
      } while (Skip(','));
      if (!Skip(close)) return false;
    }
    --_depth;
    return true;
  }

  bool ReadNumber() {
    const char* const start = _at;
    const bool negative = Skip('-');
    const char* const digits = _at;
    int64_t integer = 0;
    // Eighteen digits can't overflow int64_t, whose largest value has nineteen. A digit still
    // waiting after them sends the number to ReadLongNumber, which starts over from the sign.
    for (; IsDigit() && _at - digits < 18; ++_at) integer = integer * 10 + (*_at - '0');
    if (_at == digits) return false;
    if (!IsDigit() && (_at == _end || (*_at != '.' && *_at != 'e' && *_at != 'E')))
      return Push(negative ? -integer : integer);
    return ReadLongNumber(start);
  }
  bool IsDigit() const { return _at != _end && *_at >= '0' && *_at <= '9'; }

  // A fraction, or an integer that may be too long for 64 bits.
  bool ReadLongNumber(const char* start) {
    int64_t integer = 0;
    const auto whole = std::from_chars(start, _end, integer);
    double number = 0;
    const auto real = std::from_chars(start, _end, number);
    _at = real.ptr;
    // Both reads start at the sign. If they stop at the same place and the integer fits, it is
    // kept: 1000000000000000000 stays an integer, 2.5 doesn't because the integer stops at the
    // point, and 9223372036854775808 overflows and becomes a double.
    if (whole.ptr == real.ptr && whole.ec == std::errc()) return Push(integer);
    // from_chars leaves number at 0 for too large and too small alike. strtod tells them apart:
    // 1e999 gives infinity, 1e-999 gives 0.
    if (real.ec == std::errc::result_out_of_range)
      number = std::strtod(std::string(start, real.ptr).c_str(), nullptr);
    return Push(number);
  }

  // Leaves the text in _text. Without escapes it is still that of the source.
  bool ReadText() {
    const char* const start = ++_at;
    _isAscii = true;
    SkipPlain();
    _text = {start, size_t(_at - start)};
    if (!Skip('"')) {
      _unescaped = _text;
      while (!Skip('"')) {
        if (_at == _end || !ReadEscape()) return false;
        const char* const plain = _at;
        SkipPlain();
        _unescaped.append(plain, _at);
      }
      _text = _unescaped;
    }
    if (!_isAscii) ReplaceInvalidBytes();
    return true;
  }
  void SkipPlain() {
    // Quote and backslash are ASCII and can't occur inside a longer UTF-8 character, so going byte
    // by byte is enough.
    for (; _at != _end && *_at != '"' && *_at != '\\'; ++_at) _isAscii &= U8_IS_SINGLE(*_at);
  }

  // Inside the game all texts are UTF-8.
  void ReplaceInvalidBytes() {
    std::string valid;
    for (int32_t i = 0, size = int32_t(_text.size()); i < size;) {
      const int32_t start = i;
      UChar32 character;
      U8_NEXT(_text.data(), i, size, character);
      valid += character < 0 ? "\ufffd" : _text.substr(size_t(start), size_t(i - start));
    }
    // A valid text keeps its view, so a key from the source needs no copy in ReadObject.
    if (valid == _text) return;
    _unescaped = std::move(valid);
    _text = _unescaped;
  }

  bool ReadEscape() {
    static constexpr std::string_view letters = "\"\\/bfnrtu";
    if (++_at == _end) return false;
    const size_t found = letters.find(*_at++);
    if (found == letters.npos) return false;
    if (letters[found] == 'u') return ReadCharacter();
    _unescaped += "\"\\/\b\f\n\r\t"[found];
    return true;
  }
  bool ReadCharacter() {
    UChar32 character = 0;
    if (!ReadUnit(character)) return false;
    if (U16_IS_LEAD(character) && _end - _at >= 2 && _at[0] == '\\' && _at[1] == 'u') {
      const char* const next = _at;
      UChar32 trail = 0;
      _at += 2;
      if (!ReadUnit(trail)) return false;
      if (U16_IS_TRAIL(trail))
        character = U16_GET_SUPPLEMENTARY(character, trail);
      else
        _at = next;
    }
    if (U16_IS_SURROGATE(character)) character = 0xFFFD;
    char bytes[U8_MAX_LENGTH];
    size_t size = 0;
    U8_APPEND_UNSAFE(bytes, size, character);
    _unescaped.append(bytes, size);
    return true;
  }
  bool ReadUnit(UChar32& unit) {
    if (_end - _at < 4) return false;
    const auto [stop, error] = std::from_chars(_at, _at + 4, unit, 16);
    if (stop != _at + 4 || unit < 0) return false;
    _at += 4;
    return true;
  }

  void SkipSpace() {
    while (_at != _end && (*_at == ' ' || *_at == '\n' || *_at == '\r' || *_at == '\t')) ++_at;
  }
  bool Skip(char expected) {
    if (_at == _end || *_at != expected) return false;
    ++_at;
    return true;
  }
  bool SkipWord(std::string_view word) {
    if (!std::string_view(_at, _end).starts_with(word)) return false;
    _at += word.size();
    return true;
  }
  template <class Value>
  bool Push(Value&& value) {
    _values.emplace_back(std::forward<Value>(value));
    return true;
  }

  const char* _at;
  const char* const _end;
  // Points into the source or into _unescaped, and holds until the next ReadText.
  std::string_view _text;
  std::string _unescaped;
  bool _isAscii = true;
  // Most replies need no other memory for what waits.
  std::array<std::byte, 8192> _buffer;
  // Has to stand after _buffer and before the two vectors: members are destroyed in reverse order,
  // and the vectors give their memory back to it.
  std::pmr::monotonic_buffer_resource _memory{_buffer.data(), _buffer.size()};
  std::pmr::vector<std::string_view> _keys{&_memory};
  std::pmr::vector<Json> _values{&_memory};
  std::deque<std::string> _escapedKeys;
  int _depth = 0;
};

std::optional<Json> Json::Parse(std::string_view text) { return JsonReader(text).Read(); }

}  // namespace framework
