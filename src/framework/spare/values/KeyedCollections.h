/*
 * Three keyed containers over std::map that differ in what they own. The first owns functions and
 * calls one per read, so its values are as fresh as their sources. The other two keep a pointer to
 * a map of someone else, which must outlive them, and changes made there show at once. One of
 * these just reads, while the other writes to the map and then fires an event.
 */
#pragma once

#include <functional>
#include <map>
#include <numeric>
#include <ranges>
#include <string>

#include "engine/Event.h"
#include "framework/values/Errors.h"

namespace framework {

// Named values that are worked out each time they are read.
template <class TKey, class TValue>
class DynamicDictionary {
 public:
  using Getter = std::function<TValue()>;

  void Add(TKey key, Getter getter) {
    // For a key already present emplace changes nothing, so the earlier getter stays in force when
    // this throws.
    if (!_getters.emplace(std::move(key), std::move(getter)).second)
      throw ArgumentError("An item with the same key has already been added.");
  }
  TValue operator[](const TKey& key) const {
    const auto found = _getters.find(key);
    if (found == _getters.end()) throw KeyNotFoundError("The given key was not present in the dictionary.");
    return found->second();
  }
  bool TryGetValue(const TKey& key, TValue& value) const {
    const bool contains = ContainsKey(key);
    // A missing key overwrites value with a default one, so nothing the caller put there survives.
    // The getter runs only for a key that is present.
    value = contains ? (*this)[key] : TValue();
    return contains;
  }
  bool ContainsKey(const TKey& key) const { return _getters.contains(key); }
  bool Remove(const TKey& key) { return _getters.erase(key) > 0; }
  auto Keys() const { return std::views::keys(_getters); }
  int Count() const { return int(_getters.size()); }
  void Clear() { _getters.clear(); }
  // Pairs, whose value is worked out when they are reached.
  auto Items() const {
    // The view refers to this dictionary and must not outlive it. Reading the same position twice
    // calls its getter twice.
    return std::views::transform(_getters,
                                 [](const auto& entry) { return std::pair(entry.first, entry.second()); });
  }

 private:
  std::map<TKey, Getter> _getters;
};

// Shows a map that its owner goes on changing, and only that one.
template <class Tk, class Tv>
class ReadOnlyDictionary {
 public:
  explicit ReadOnlyDictionary(const std::map<Tk, Tv>& wrapped) : _wrapped(&wrapped) {}

  const Tv& operator[](const Tk& key) const {
    const auto found = _wrapped->find(key);
    if (found == _wrapped->end()) throw KeyNotFoundError("The given key was not present in the dictionary.");
    return found->second;
  }
  bool ContainsKey(const Tk& key) const { return _wrapped->contains(key); }
  int Count() const { return int(_wrapped->size()); }
  auto begin() const { return _wrapped->begin(); }
  auto end() const { return _wrapped->end(); }

 private:
  const std::map<Tk, Tv>* _wrapped;
};

// How many there are of each thing, in a map that its owner keeps.
template <class Tk>
class Inventory {
 public:
  explicit Inventory(std::map<Tk, int>& container) : _container(&container) {}

  int operator[](const Tk& item) const {
    // Looks up with find because operator[] of the map would insert a 0 entry, which Count would
    // then include.
    const auto found = _container->find(item);
    return found == _container->end() ? 0 : found->second;
  }
  bool Contains(const Tk& item) const { return (*this)[item] > 0; }
  // Counts the kinds, whereas ItemsCount adds up their numbers: with 2 of one and 3 of another
  // they give 2 and 5.
  int Count() const { return int(_container->size()); }
  int ItemsCount() const {
    const auto counts = std::views::values(*_container);
    return std::accumulate(counts.begin(), counts.end(), 0);
  }
  int Add(const Tk& item, int count) {  // the new count
    Check(count);
    // A new item starts from 0. The sum is kept before the event, so a handler that changes the
    // map doesn't alter what is returned.
    const int sum = (*_container)[item] += count;
    ItemAdded.Fire(item);
    return sum;
  }
  // What is left; below 0 when there weren't so many.
  int Remove(const Tk& item, int count) {
    Check(count);
    // Taking 5 from 2 gives -3: the entry is erased, so no count below 1 is stored here, and the
    // caller learns that 3 were lacking. The event fires even if there were none.
    const int rest = (*this)[item] - count;
    if (rest > 0)
      (*_container)[item] = rest;
    else
      _container->erase(item);
    ItemRemoved.Fire(item);
    return rest;
  }
  auto begin() const { return _container->begin(); }
  auto end() const { return _container->end(); }

  engine::Event<const Tk&> ItemAdded;
  engine::Event<const Tk&> ItemRemoved;

 private:
  static void Check(int count) {
    // Runs before any change, so a refused count leaves the map alone and fires nothing.
    if (count < 1) throw OutOfRangeError("There must be at least one", "count");
  }

  std::map<Tk, int>* _container;
};

}  // namespace framework
