#pragma once

#include <string>
#include <string_view>

#include "engine/World.h"
#include "framework/log/DebugUtils.h"

namespace framework {

// A component of which one lives for the whole run, whatever scenes come and go. A second one is destroyed
// with its object. Once the one is gone, there is none any more.
template <class T>
class BaseSingletonBehaviour : public engine::Component {
 public:
  void OnCreate() override {
    auto* self = dynamic_cast<T*>(this);
    DebugUtils::Assert(self, "[SingletonBehaviour] template parameter should be derivated class");
    if (_one->instance) return Owner().Destroy();
    _one->instance = self;
    GetWorld().scenes.Keep(Owner());
    Init();
  }
  void OnDestroy() override {
    if (_one->instance.GetObject() != this) return;
    *_one = {nullptr, true};
    Clear();
  }

 protected:
  static engine::Ref<T> GetInstance() { return _one->instance; }
  static bool IsDestroyed() { return _one->destroyed; }

  virtual void Init() {}
  virtual void Clear() {}

 private:
  struct One {
    engine::Ref<T> instance;
    bool destroyed = false;
  };
  inline static const engine::PerWorld<One> _one;
};

// Made at its first use, on an object of its own.
template <class T>
class SingletonBehaviour : public BaseSingletonBehaviour<T> {
 public:
  static engine::Ref<T> Instance() {
    if (!SingletonBehaviour::GetInstance() && !SingletonBehaviour::IsDestroyed())
      engine::World::Current().Root().AddChild("").template Add<T>();
    return SingletonBehaviour::GetInstance();
  }
};

// Made at its first use from the template that is named like its class.
template <class T>
class ResourceSingletonBehaviour : public BaseSingletonBehaviour<T> {
 public:
  static engine::Ref<T> Instance() {
    if (!ResourceSingletonBehaviour::GetInstance() && !ResourceSingletonBehaviour::IsDestroyed()) Make();
    return ResourceSingletonBehaviour::GetInstance();
  }

 private:
  static void Make() {
    engine::World& world = engine::World::Current();
    std::string name = engine::TypeOf<T>().name;
    name.erase(0, name.rfind(':') + 1);
    const auto model = world.assets.Find<engine::SceneObject>(name);
    DebugUtils::Assert(model && model->template Get<T>(),
                       "[ResourceSingletonBehaviour] invalid resource prefab: " + name);
    model->Clone(world.Root()).name = name;
  }
};

// A component of which there is one at most at a time. The component goes with its scene.
template <class T>
class SingleSceneBehaviour : public engine::Component {
 public:
  static engine::Ref<T> Instance() { return *_instance; }

  void OnCreate() override {
    auto* self = dynamic_cast<T*>(this);
    DebugUtils::Assert(self, "[SingleSceneBehaviour] template parameter should be derivated class");
    DebugUtils::Assert(!*_instance, onlyOne);
    *_instance = self;
    Init();
  }
  void OnDestroy() override {
    DebugUtils::Assert(_instance->GetObject() == this, onlyOne);
    Clear();
    *_instance = nullptr;
  }

 protected:
  virtual void Init() {}
  virtual void Clear() {}

 private:
  static constexpr std::string_view onlyOne =
      "[SingleSceneBehaviour] this behaviour must be only only one in scene";
  inline static const engine::PerWorld<engine::Ref<T>> _instance;
};

}  // namespace framework
