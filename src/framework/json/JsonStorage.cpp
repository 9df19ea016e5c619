/*
 * Keeps the members of an object in a list in order of arrival, and finds them by walking it or,
 * above fewMembers, through a map from key to position that Find makes when first needed.
 */
#include "JsonStorage.h"

namespace framework::detail {

Json* JsonMembers::Find(std::string_view key) {
  if (_list.size() > fewMembers) {
    if (!_index) MakeIndex();
    const auto found = _index->find(std::string(key));
    return found == _index->end() ? nullptr : &_list[found->second].value;
  }
  for (JsonMember& member : _list)
    if (member.key == key) return &member.value;
  return nullptr;
}

void JsonMembers::MakeIndex() {
  _index = std::make_unique<Index>();
  for (size_t i = 0; i < _list.size(); ++i) _index->emplace(_list[i].key, i);
}

void JsonMembers::Put(std::string_view key, Json value) {
  if (Json* const earlier = Find(key)) {
    *earlier = std::move(value);
    return;
  }
  if (_index) _index->emplace(key, _list.size());
  _list.push_back({std::string(key), std::move(value)});
}

void JsonMembers::Remove(std::string_view key) {
  // Later members move up, which makes the positions in the index wrong; Find makes it anew when
  // it needs one.
  if (std::erase_if(_list, [&](const JsonMember& member) { return member.key == key; })) _index.reset();
}

void JsonMembers::Clear() {
  _list.clear();
  _index.reset();
}

}  // namespace framework::detail
