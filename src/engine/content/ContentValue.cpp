/*
 * Turns JSON text into a tree of ContentValues. Parse sets RapidJSON's reader going, which calls
 * Builder for what it finds: scalars become items of the innermost open list or record, and an
 * opening bracket adds a new value that stays open until its end. Builder looks at the same stream
 * as the reader, so it can tell the line of a value or an error. A call that returns false stops
 * the reader, and its refusal becomes the message.
 */
#include "ContentValue.h"

#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

// Takes the parser's findings and puts them together.
class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
 public:
  explicit Builder(const rapidjson::MemoryStream& stream) : _stream(stream) {}

  bool Null() { return Add({}); }
  bool Bool(bool value) { return AddScalar(value); }
  // Numbers come as text, so that a whole one can stay an integer: 7 takes the first way, 7.0 and
  // 7e2 the second. A whole one for which ToInteger gives nothing is still tried as a number.
  bool RawNumber(const char* text, unsigned length, bool) {
    const std::string number(text, length);
    const bool isWhole = number.find_first_of(".eE") == std::string::npos;
    if (const auto whole = ToInteger(number); whole && isWhole) return AddScalar(*whole);
    if (const auto value = ToNumber(number)) return AddScalar(*value);
    return Refuse(number + " is no number that can be kept");
  }
  bool String(const char* text, unsigned length, bool) { return AddScalar(std::string(text, length)); }
  bool Key(const char* text, unsigned length, bool) {
    _name.assign(text, length);
    if (_open.back()->Find(_name)) return Refuse(_name + " stands here twice");
    return true;
  }
  bool StartObject() { return Open(ContentValue::Kind::Record); }
  bool StartArray() { return Open(ContentValue::Kind::List); }
  bool EndObject(unsigned) { return Close(); }
  bool EndArray(unsigned) { return Close(); }

  int Line() {
    // Counts only the newlines since the last call, so a long text is gone through once and not
    // anew for each value.
    _line += int(std::count(_stream.begin_ + _counted, _stream.src_, '\n'));
    _counted = _stream.Tell();
    return _line;
  }

  ContentValue root;
  std::string refusal;

 private:
  static constexpr size_t deepest = 100;

  bool AddScalar(Scalar scalar) {
    return Add({.kind = ContentValue::Kind::Scalar, .scalar = std::move(scalar)});
  }
  bool Add(ContentValue value) {
    value.line = Line();
    if (_open.empty()) {
      root = std::move(value);
    } else {
      if (_open.back()->kind == ContentValue::Kind::Record) value.name = std::move(_name);
      _open.back()->items.push_back(std::move(value));
    }
    return true;
  }
  bool Open(ContentValue::Kind kind) {
    if (_open.size() == deepest) return Refuse("Nested too deeply");
    Add({.kind = kind});
    // The pointer holds because only the innermost open value gets new items: its parent's vector
    // can't grow, and so move it, before Close.
    _open.push_back(_open.empty() ? &root : &_open.back()->items.back());
    return true;
  }
  bool Close() {
    _open.pop_back();
    return true;
  }
  bool Refuse(std::string why) {
    refusal = std::move(why);
    return false;
  }

  const rapidjson::MemoryStream& _stream;
  std::vector<ContentValue*> _open;
  std::string _name;
  size_t _counted = 0;
  int _line = 1;
};

}  // namespace

const ContentValue* ContentValue::Find(std::string_view member) const {
  const auto found = std::ranges::find(items, member, &ContentValue::name);
  return found == items.end() ? nullptr : &*found;
}

ContentValue ContentValue::Parse(std::string_view text) {
  constexpr unsigned flags = rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag |
                             rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseValidateEncodingFlag |
                             rapidjson::kParseIterativeFlag;
  // RapidJSON would take a byte order mark for a wrong first value.
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  rapidjson::MemoryStream stream(text.data(), text.size());
  Builder builder(stream);
  const auto result = rapidjson::Reader().Parse<flags>(stream, builder);
  if (result.IsError())
    throw std::runtime_error(
        "line " + std::to_string(builder.Line()) + ": " +
        (builder.refusal.empty() ? rapidjson::GetParseError_En(result.Code()) : builder.refusal));
  // A plain return would copy here, as root is a member of the builder.
  return std::move(builder.root);
}

}  // namespace engine
