#pragma once

#include "Json.h"

// Where JSON values keep what they share; only their own files include this.
namespace framework::detail {

// Deeper nesting is refused, before it ends the stack.
inline constexpr int maxJsonDepth = 200;

struct JsonCharacters : JsonStorage {
  explicit JsonCharacters(std::string_view text) : text(text) {}
  std::string text;
};

struct JsonMembers : JsonStorage {
  std::vector<JsonMember> list;

  Json* Find(std::string_view key) {
    for (JsonMember& member : list)
      if (member.key == key) return &member.value;
    return nullptr;
  }
  // A repeated key keeps its place and gets the new value.
  void Put(std::string_view key, Json value) {
    if (Json* const earlier = Find(key))
      *earlier = std::move(value);
    else
      list.push_back({std::string(key), std::move(value)});
  }
};

struct JsonItems : JsonStorage {
  std::vector<Json> list;
};

}  // namespace framework::detail
