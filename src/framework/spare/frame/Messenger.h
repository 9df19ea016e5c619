/*
 * Routes a broadcast from a name and a list of argument types to its listeners. Adding, removing
 * and broadcasting go through Holder(), which makes the holder for these types on first use and
 * keeps it in MessageSystem. The same name with other types is therefore another message:
 * Messenger<int> does not reach listeners of Messenger<double>.
 */
#pragma once

#include <memory>
#include <typeindex>

#include "NamedDelegateHolder.h"
#include "framework/values/Errors.h"

namespace framework {

// All listeners of the message bus.
class MessageSystem {
 public:
  static void ClearAllListeners();
  static void ClearListener(std::string_view name);

 private:
  template <class...>
  friend class Messenger;
  static std::unique_ptr<IDelegateHolder>& HolderOf(std::type_index type);
};

enum class MessengerMode { DontRequireReceiver, RequireReceiver };

// Calls whoever listens to a message's name with arguments of just these types, the newest first.
//
//   Messenger<int>::AddListener("coins", {this, &Counter::Show});
//   Messenger<int>::Broadcast("coins", 5);
template <class... Args>
class Messenger {
 public:
  using Listener = Callback<Args...>;

  static void AddListener(std::string_view name, Listener function) {
    Holder().AddListener(name, std::move(function));
  }
  static bool RemoveListener(std::string_view name, const Listener& function) {
    return Holder().RemoveListener(name, function);
  }
  static std::function<void(Args...)> GetListener(std::string_view name) {
    return Holder().GetListener(name);
  }
  static void Broadcast(std::string_view name, Args... args,
                        MessengerMode mode = MessengerMode::DontRequireReceiver) {
    // The listener is a copy of the present list, so callbacks may add or remove listeners while
    // it runs.
    if (const auto listener = GetListener(name)) return listener(args...);
    if (mode == MessengerMode::RequireReceiver)
      throw InvalidOperationError("Receiver for message '" + std::string(name) + "' not found.");
  }

 private:
  static NamedDelegateHolder<Args...>& Holder() {
    // The key is this exact instantiation, so what lies under it was made with the same Args and
    // the static_cast below fits.
    auto& holder = MessageSystem::HolderOf(typeid(Messenger));
    if (!holder) holder = std::make_unique<NamedDelegateHolder<Args...>>();
    return static_cast<NamedDelegateHolder<Args...>&>(*holder);
  }
};

}  // namespace framework
