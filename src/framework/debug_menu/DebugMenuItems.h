#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace framework {

// An entry of the testers' menu. Whatever implements it is an engine::Object; components of the running scene
// are found by themselves.
class IDebugMenuItem {
 public:
  virtual ~IDebugMenuItem() = default;
  virtual std::string HotKey() const { return ""; }  // "F1", as Touches names it
  virtual std::string Caption() const = 0;
  virtual engine::Color Color() const { return {}; }
};

class IDebugMenuItemAction : public virtual IDebugMenuItem {
 public:
  virtual void Act() = 0;
};

// Holds an entry. An entry made for the menu stays as long as somebody holds it; a component of the scene
// goes with the scene.
class DebugMenuItemHold {
 public:
  DebugMenuItemHold() = default;
  template <std::derived_from<IDebugMenuItem> T>
  DebugMenuItemHold(std::shared_ptr<T> item) : _owned(item), _item(item.get()) {}
  DebugMenuItemHold(engine::Ref<IDebugMenuItem> item) : _item(std::move(item)) {}

  template <class T = IDebugMenuItem>
  T* Get() const {
    return dynamic_cast<T*>(_item.Get());
  }

 private:
  std::shared_ptr<IDebugMenuItem> _owned;
  engine::Ref<IDebugMenuItem> _item;
};
using DebugMenuItems = std::vector<DebugMenuItemHold>;

class IDebugMenuItemCategory : public virtual IDebugMenuItem {
 public:
  virtual DebugMenuItems GetChilds() = 0;  // asked for whenever the menu opens
};

// An entry made of a caption and a call.
class DebugMenuItemAction : public engine::Object, public IDebugMenuItemAction {
 public:
  DebugMenuItemAction(std::string caption, std::function<void()> action, engine::Color color = {},
                      std::string hotKey = "");

  std::string HotKey() const override { return hotKey; }
  std::string Caption() const override { return caption; }
  engine::Color Color() const override { return color; }
  void Act() override { _action(); }

  std::string caption;
  engine::Color color;
  std::string hotKey;

 private:
  std::function<void()> _action;
};

// Where a menu gets its root from.
class DebugMenuItemsProvider : public engine::Component {
 public:
  virtual DebugMenuItemHold GetItem() = 0;

  DESCRIBE(DebugMenuItemsProvider, (Component))
};

// All entries of the running scenes, by their captions.
class DebugMenuItemsFromCurrentScene : public DebugMenuItemsProvider {
 public:
  DebugMenuItemHold GetItem() override;

  DESCRIBE(DebugMenuItemsFromCurrentScene, (DebugMenuItemsProvider))
};

// Entries to try the menu itself.
class DebugMenuTest : public engine::Component, public IDebugMenuItemCategory {
 public:
  std::string HotKey() const override { return "F1"; }
  std::string Caption() const override { return "Test"; }
  engine::Color Color() const override { return {1, 0, 0}; }
  DebugMenuItems GetChilds() override;

  DESCRIBE(DebugMenuTest, (Component))
};

}  // namespace framework
