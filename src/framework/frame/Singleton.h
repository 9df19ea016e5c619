#pragma once

#include <memory>

#include "engine/During.h"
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
    if (!_one->instance) Make();
    return *_one->instance;
  }

 protected:
  Singleton() { DebugUtils::Assert(!_one->instance, "[Singleton] already instantiated!"); }

  struct One {
    std::unique_ptr<T> instance;
    bool isBeingMade = false;
  };
  inline static const engine::PerWorld<One> _one;

 private:
  static void Make() {
    DebugUtils::Assert(!_one->isBeingMade, "[Singleton] used while it is made!");
    const engine::During making(_one->isBeingMade);
    _one->instance = std::make_unique<T>();
  }
};

// One that can be given up; the next use makes a fresh one.
template <class T>
class DisposableSingleton : public Singleton<T> {
 public:
  static void Dispose() { Singleton<T>::_one->instance.reset(); }
};

}  // namespace framework
