/*
 * Keeps lists of listeners under names and hands out a whole list as one function. A name stays in
 * the map only while it has listeners, so an empty function from GetListener means that nobody
 * listens. The base class lets holders of different argument types be kept and cleared together.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "framework/values/Callback.h"

namespace framework {

class IDelegateHolder {
 public:
  virtual ~IDelegateHolder() = default;
  virtual void ClearAllListeners() = 0;
  virtual void ClearListener(std::string_view name) = 0;
};

// Listeners by name; the newest is called first.
template <class... Args>
class NamedDelegateHolder : public IDelegateHolder {
 public:
  using Listener = Callback<Args...>;

  void AddListener(std::string_view name, Listener function) {
    auto& listeners = _holder[std::string(name)];
    listeners.insert(listeners.begin(), std::move(function));
  }
  // False when nobody listens to the name.
  bool RemoveListener(std::string_view name, const Listener& function) {
    const auto entry = _holder.find(name);
    if (entry == _holder.end()) return false;
    auto& listeners = entry->second;
    // Searching from the back finds the oldest of equal listeners: A, B, A without A becomes A, B.
    const auto oldest = std::find(listeners.rbegin(), listeners.rend(), function);
    // The base of a reverse iterator lies one element further on, hence the step before
    // converting.
    if (oldest != listeners.rend()) listeners.erase(std::next(oldest).base());
    if (listeners.empty()) _holder.erase(entry);
    return true;
  }
  // Calls all that listen to the name now; none when nobody does.
  std::function<void(Args...)> GetListener(std::string_view name) const {
    const auto entry = _holder.find(name);
    if (entry == _holder.end()) return {};
    // The list is copied into the function, so changes made by a listener count from the next
    // GetListener on.
    return [listeners = entry->second](Args... args) {
      for (const Listener& listener : listeners) listener(args...);
    };
  }
  void ClearAllListeners() override { _holder.clear(); }
  void ClearListener(std::string_view name) override {
    if (const auto entry = _holder.find(name); entry != _holder.end()) _holder.erase(entry);
  }

 private:
  std::map<std::string, std::vector<Listener>, std::less<>> _holder;
};

}  // namespace framework
