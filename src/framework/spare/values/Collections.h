/*
 * Searches, draws from and combines standard containers through free templates that keep no state
 * of their own. Random picks take their numbers from the current world, so the order in which
 * draws are made matters when a seed is to be repeated. Draws over an enumeration pass through the
 * draw over a list, and the list functions that test membership share one linear search by ==. Two
 * small classes at the end hold callables: one combines tests of a value, the other turns a signed
 * comparison into an ordering.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <ranges>
#include <string>
#include <vector>

#include "engine/World.h"
#include "framework/log/DebugUtils.h"
#include "framework/texts/StringUtils.h"
#include "framework/values/EnumUtils.h"
#include "framework/values/Errors.h"

// What the standard library lacks for lists, queues and maps. Dice are those of the running game, so that
// its seed repeats them.
namespace framework {

namespace Extension {

template <class Items>
bool IsNullOrEmpty(const Items& items) {
  return std::ranges::empty(items);
}
template <class Items>
bool IsNullOrNotExactSize(const Items& items, size_t sizeNeed) {
  return std::ranges::size(items) != sizeNeed;
}
template <class Items, class Action>
void ForEach(Items&& items, const Action& action) {
  for (auto&& item : items) action(item);
}
// Converts each item when it is reached.
template <std::ranges::viewable_range Items, class Converter>
auto Convert(Items&& items, Converter converter) {
  // The view refers to a container passed by name, which must therefore outlive it. The converter
  // runs again whenever an item is read again, so it should give the same answer each time.
  return std::views::transform(std::forward<Items>(items), std::move(converter));
}
template <class Items, class Action>
void ForEachPair(const Items& items, const Action& action) {
  // The second iterator starts behind the first, so no element meets itself and no pair comes
  // twice: n elements give n(n-1)/2 calls, 3 for "abc". An empty container never gets as far as
  // std::next.
  for (auto first = items.begin(); first != items.end(); ++first)
    for (auto second = std::next(first); second != items.end(); ++second) action(*first, *second);
}
template <class Items>
std::optional<std::ranges::range_value_t<Items>> TryGetRandomElement(const Items& items) {
  if (items.empty()) return {};
  // The size is passed as the upper bound, so this relies on Range leaving that bound out.
  return items[size_t(engine::World::Current().random.Range(0, int(items.size())))];
}

}  // namespace Extension

namespace ArrayHelper {

template <class Items, class T>
bool Exists(const Items& items, const T& element) {
  return std::ranges::find(items, element) != std::ranges::end(items);
}
template <class T>
std::vector<T>& Shuffle(std::vector<T>& items) {
  // Swaps a random element of the first count ones to the end of that part, then shortens the part
  // by one. Four elements take three draws, with the bounds 4, 3 and 2. The list itself is changed
  // and returned by reference.
  for (size_t count = items.size(); count > 1; --count)
    std::swap(items[size_t(engine::World::Current().random.Range(0, int(count)))], items[count - 1]);
  return items;
}
// So many draws, in which one element may come more than once.
template <class T>
std::vector<T> Shuffle(const std::vector<T>& items, int count) {
  // An empty list fails even when no draws are wanted. With elements present, a count of 0 or less
  // gives an empty result.
  if (items.empty()) throw ArgumentError("List null or empty.");
  std::vector<T> drawn;
  for (int i = 0; i < count; ++i) drawn.push_back(*Extension::TryGetRandomElement(items));
  return drawn;
}

}  // namespace ArrayHelper

namespace RandomUtils {

template <class T>
T GetRandomValue(const std::vector<T>& values, bool skipZeroItem = false, bool skipLastItem = false) {
  const int count = int(values.size());
  // A single value is kept although it is also the last one, so that skipLastItem alone can't
  // leave nothing.
  const int end = skipLastItem && count > 1 ? count - 1 : count;
  // The flag counts as 0 or 1, the first index allowed. An empty list fails with 0 <= 0, a single
  // value with skipZeroItem as 1 <= 1, and two values with both flags likewise.
  if (end <= int(skipZeroItem)) throw OutOfRangeError("There is no value to choose from", "values");
  return values[size_t(engine::World::Current().random.Range(skipZeroItem, end))];
}

}  // namespace RandomUtils

namespace EnumUtils {

template <class Enum>
Enum GetRandomValue(bool skipZeroItem = false, bool skipLastItem = false) {
  // The flags go by position in the list from GetValues: they leave out its first and last
  // entries, not an enumerator of a certain name.
  return RandomUtils::GetRandomValue(GetValues<Enum>(), skipZeroItem, skipLastItem);
}

}  // namespace EnumUtils

namespace ListHelper {

template <class T>
std::vector<T> Subtract(const std::vector<T>& one, const std::vector<T>& other) {
  std::vector<T> rest;
  // Keeps the order and the repeats of the first list, while one match in the other drops all
  // equal elements: {1, 2, 1, 3} without {2} is {1, 1, 3}. The time grows with the product of both
  // sizes.
  std::ranges::copy_if(one, std::back_inserter(rest),
                       [&](const T& item) { return !ArrayHelper::Exists(other, item); });
  return rest;
}
// Drops empty links and pointers.
template <class T>
void ClearNullValues(std::vector<T>& list) {
  // Whatever tests false goes, so a list of plain numbers would lose its zeros. The rest keep
  // their order.
  std::erase_if(list, [](const T& item) { return !item; });
}
template <class T>
T GetValueSave(const std::vector<T>& list, int index) {
  // The sign is tested before the cast, since a negative index would become a huge size_t. Outside
  // the list a default value comes back, which can't be told from a stored one.
  return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : T();
}
template <class T>
std::vector<T> GetElementsByIds(const std::vector<T>& list, const std::vector<int>& ids) {
  std::vector<T> elements;
  for (const int id : ids) {
    // Ids are positions in the list. They may repeat and come in any order, which the result
    // follows; a single bad one fails the whole call.
    if (id < 0 || size_t(id) >= list.size()) throw OutOfRangeError("Index was out of range", "ids");
    elements.push_back(list[size_t(id)]);
  }
  return elements;
}
template <class T>
void Print(const std::vector<T>& list, std::string& text) {
  text += "[" + StringUtils::Join(list, ", ") + "]";
}

}  // namespace ListHelper

namespace QueueUtils {

template <class T>
void MoveHeadToTail(std::deque<T>& queue) {
  if (queue.empty()) throw InvalidOperationError("Queue empty.");
  // Appending to a deque leaves references to its elements valid, so the front may be moved from
  // while the queue grows. Its emptied shell is popped afterwards.
  queue.push_back(std::move(queue.front()));
  queue.pop_front();
}
template <class T>
void RemoveAt(std::deque<T>& queue, int index) {
  if (index < 0 || size_t(index) >= queue.size()) throw OutOfRangeError("Index was out of range", "index");
  queue.erase(queue.begin() + index);
}
template <class T>
void Remove(std::deque<T>& queue, const T& element) {
  // Takes out the first equal element and leaves later ones; without a match nothing happens.
  const auto found = std::ranges::find(queue, element);
  if (found != queue.end()) queue.erase(found);
}

}  // namespace QueueUtils

namespace DictionaryHelper {

template <class Key, class Value>
std::map<Value, Key> Reflect(const std::map<Key, Value>& map) {
  std::map<Value, Key> reflected;
  // Keys come in ascending order and later ones overwrite, so of several keys with the same value
  // the largest stays: {1: a, 2: a} becomes {a: 2}.
  for (const auto& [key, value] : map) reflected[value] = key;
  return reflected;
}
template <class Key, class Value>
std::map<Key, Value> Intersection(const std::map<Key, Value>& one, const std::map<Key, Value>& other,
                                  bool resolveWithFirst) {
  std::map<Key, Value> common;
  for (const auto& [key, value] : one)
    if (const auto found = other.find(key); found != other.end())
      common[key] = resolveWithFirst ? value : found->second;
  return common;
}
template <class Key, class Value>
std::map<Key, Value> Union(const std::map<Key, Value>& one, const std::map<Key, Value>& other,
                           bool resolveWithFirst) {
  // Inserting never replaces an entry that is there, so the map that wins a conflict has to go in
  // first.
  std::map<Key, Value> all = resolveWithFirst ? one : other;
  all.insert((resolveWithFirst ? other : one).begin(), (resolveWithFirst ? other : one).end());
  return all;
}
template <class Key, class Value>
std::map<Key, Value> Subtract(std::map<Key, Value> one, const std::map<Key, Value>& other) {
  // Keys alone decide; values of the other map may differ. The first map is a copy, so the
  // caller's stays as it was.
  std::erase_if(one, [&](const auto& entry) { return other.contains(entry.first); });
  return one;
}
// Follows each link to its value; links that lead nowhere are left out.
template <class Key, class Link, class Value>
std::map<Key, Value> LinkWithKey(const std::map<Key, Link>& links, const std::map<Link, Value>& values) {
  std::map<Key, Value> linked;
  for (const auto& [key, link] : links)
    if (const auto found = values.find(link); found != values.end()) linked[key] = found->second;
  return linked;
}
template <class Key, class Value>
std::vector<std::pair<Key, Value>> ToList(const std::map<Key, Value>& map) {
  return {map.begin(), map.end()};
}
template <class Key, class Value>
void PrintAll(const std::map<Key, Value>& map) {
  for (const auto& [key, value] : map) DebugUtils::Log(fmt::format("\nKey: {}\nValue: {}\n", key, value));
}

}  // namespace DictionaryHelper

// Plain == compares in order; these functions don't mind the order, nor how often an element occurs.
namespace EqualHelper {

template <class Items>
bool AreEqualIgnoreOrder(const Items& one, const Items& other) {
  // Sizes count repeats, so {1, 2} and {1, 2, 2} differ while {1, 1, 2} and {1, 2, 2} are equal.
  return one.size() == other.size() &&
         std::ranges::all_of(one, [&](const auto& item) { return ArrayHelper::Exists(other, item); });
}
template <class Key, class Value, class Comparer = std::equal_to<>>
bool AreEqualDict(const std::map<Key, Value>& one, const std::map<Key, Value>& other,
                  const Comparer& comparer = {}) {
  // Keys are unique in a map, so with equal sizes it is enough to find those of one in the other.
  return one.size() == other.size() && std::ranges::all_of(one, [&](const auto& entry) {
           const auto found = other.find(entry.first);
           return found != other.end() && comparer(entry.second, found->second);
         });
}
template <class Key, class Value>
bool AreEqualIgnoreOrder(const std::map<Key, Value>& one, const std::map<Key, Value>& other) {
  // Keys must still match exactly; it is the collections stored as values that are compared
  // without regard to order.
  return AreEqualDict(one, other, [](const Value& a, const Value& b) { return AreEqualIgnoreOrder(a, b); });
}

}  // namespace EqualHelper

// Several tests of one value, each asked only while the answer is open.
template <class T>
class Predicates {
 public:
  using Test = std::function<bool(const T&)>;
  explicit Predicates(std::vector<Test> tests) : _tests(std::move(tests)) {}

  // Both ForAll functions are the negated ForAny of the opposite answer, so they stop as early as
  // those do. Without tests both ForAll are true and both ForAny false.
  bool TrueForAll(const T& value) const { return !FalseForAny(value); }
  bool FalseForAll(const T& value) const { return !TrueForAny(value); }
  bool TrueForAny(const T& value) const {
    return std::ranges::any_of(_tests, [&](const Test& test) { return test(value); });
  }
  bool FalseForAny(const T& value) const {
    return std::ranges::any_of(_tests, [&](const Test& test) { return !test(value); });
  }

 private:
  std::vector<Test> _tests;
};

// Lets a comparison that gives a signed number order sorted containers.
template <class T>
class ComparisonToComparerAdapter {
 public:
  using Comparison = std::function<int(const T&, const T&)>;
  explicit ComparisonToComparerAdapter(Comparison comparison) : _comparison(std::move(comparison)) {
    // Refused here, because an empty function would otherwise throw only at the first comparison,
    // deep inside a container.
    if (!_comparison) throw ArgumentNullError("comparison");
  }

  int Compare(const T& x, const T& y) const { return _comparison(x, y); }
  // Two values for which neither side is below the other count as the same key in a sorted
  // container, so a comparison giving 0 for different items makes a set or map keep just one of
  // them.
  bool operator()(const T& x, const T& y) const { return Compare(x, y) < 0; }

 private:
  Comparison _comparison;
};

}  // namespace framework
