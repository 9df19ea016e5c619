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
    if (!*_instance) *_instance = std::make_unique<T>();
    return **_instance;
  }

 protected:
  Singleton() { DebugUtils::Assert(!*_instance, "[Singleton] already instantiated!"); }

  inline static const engine::PerWorld<std::unique_ptr<T>> _instance;
};

// One that can be given up; the next use makes a fresh one.
template <class T>
class DisposableSingleton : public Singleton<T> {
 public:
  static void Dispose() { Singleton<T>::_instance->reset(); }
};

}  // namespace framework
