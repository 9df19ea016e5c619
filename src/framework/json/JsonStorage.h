#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "Json.h"

// Where JSON values keep what they share; only their own files include this.
namespace framework::detail {

// Deeper nesting is refused, before it ends the stack.
inline constexpr int maxJsonDepth = 200;

struct JsonCharacters : JsonStorage {
  explicit JsonCharacters(std::string_view text) : text(text) {}
  std::string text;
};

// A key stands once. Few members are searched one by one, many through an index.
class JsonMembers : public JsonStorage {
 public:
  const std::vector<JsonMember>& List() const { return _list; }
  void Reserve(size_t count) { _list.reserve(count); }
  Json* Find(std::string_view key);
  // A repeated key keeps its place and gets the new value.
  void Put(std::string_view key, Json value);
  void Remove(std::string_view key);
  void Clear();

 private:
  using Index = std::unordered_map<std::string, size_t>;
  static constexpr size_t fewMembers = 32;

  void MakeIndex();

  std::vector<JsonMember> _list;
  std::unique_ptr<Index> _index;
};

struct JsonItems : JsonStorage {
  std::vector<Json> list;
};

}  // namespace framework::detail
