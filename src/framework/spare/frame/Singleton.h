#pragma once

#include <memory>

#include "engine/World.h"
#include "framework/log/DebugUtils.h"

namespace framework {

// An object of which the running game has one, made at its first use:
//
//   class Timer : public Singleton<Timer> { ... };
//   Timer::Instance().AddDelayCall({this, &Lobby::ShowHint}, 5);
template <class T>
class Singleton : public engine::Object {
 public:
  static T& Instance() {
    if (!_one->instance) _one->owner = std::make_unique<T>();
    return static_cast<T&>(*_one->instance);
  }

 protected:
  Singleton() {
    DebugUtils::Assert(!_one->instance, "[Singleton] already instantiated!");
    _one->instance = this;  // what its constructor calls may need the object already
  }

  struct One {
    engine::Ref<Singleton> instance;
    std::unique_ptr<T> owner;
  };
  inline static const engine::PerWorld<One> _one;
};

// A singleton that can be given up; the next use makes a fresh one.
template <class T>
class DisposableSingleton : public Singleton<T> {
 public:
  static void Dispose() { Singleton<T>::_one->owner.reset(); }
};

}  // namespace framework
