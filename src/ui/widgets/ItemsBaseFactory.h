#pragma once

#include <map>

#include "framework/scene/Pool.h"

namespace ui {

// One look of many that a screen shows again and again, such as a plant. It stands on the look's root.
class BaseItemForFactory : public engine::Component {
 public:
  virtual void BeforeDispose() = 0;  // forgets whom it was shown for

  std::string id;
  DESCRIBE(BaseItemForFactory, (Component), id)
};

// Hands out copies of a few looks by their ids, and takes them back for the next use.
class ItemsBaseFactory : public engine::Component {
 public:
  using Item = engine::Ref<BaseItemForFactory>;

  Item CreateItem(const std::string& itemId);  // none, and an error in the log, for an unknown id
  void DisposeItem(const Item& item);
  Item GetFirstPrefab() const { return items.empty() ? nullptr : items.front(); }

  std::vector<Item> items;  // templates, each with an id of its own
  DESCRIBE(ItemsBaseFactory, (Component), items)

 protected:
  virtual void LogNotFoundError(const std::string& itemId) const;

 private:
  void InitIfNeed();
  bool CheckExists(const std::string& itemId) const;

  std::map<std::string, framework::Pool> _pool;
};

}  // namespace ui
