#pragma once

#include <memory>

#include "engine/World.h"

namespace app {

// An interface that one object fills for the whole game. Where nobody has put one, or an operation isn't
// overridden, what the interface itself says holds.
//
//   class IStore : public app::Replaceable<IStore> {...};
//   IStore::SetCurrent(std::make_shared<PhoneStore>());
//   IStore::Current().Open();
template <class T>
class Replaceable {
 public:
  virtual ~Replaceable() = default;

  static T& Current() {
    auto& current = *Place();
    if (!current) current = std::make_shared<T>();
    return *current;
  }
  static void SetCurrent(std::shared_ptr<T> object) { *Place() = std::move(object); }

 private:
  static const engine::PerWorld<std::shared_ptr<T>>& Place() {
    static const engine::PerWorld<std::shared_ptr<T>> place;
    return place;
  }
};

}  // namespace app
