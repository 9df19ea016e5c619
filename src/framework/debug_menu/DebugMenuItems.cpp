/*
 * Builds entries for the testers' menu. One provider gathers the entries found in the running
 * scenes, sorts them and puts them below a root that is made anew for each call. The test category
 * makes its entries from captions and calls instead.
 */
#include "DebugMenuItems.h"

#include <unicode/coll.h>

#include <algorithm>

#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

REGISTER(DebugMenuItemsFromCurrentScene)
REGISTER(DebugMenuTest)

DebugMenuItemAction::DebugMenuItemAction(std::string caption, std::function<void()> action,
                                         engine::Color color, std::string hotKey)
    : caption(std::move(caption)), color(color), hotKey(std::move(hotKey)), _action(std::move(action)) {
  // Checks the members, because the parameters have been moved from by now.
  if (!_action) throw ArgumentNullError("action");
  if (this->caption.empty()) throw ArgumentError("Value cannot be null or empty.", "caption");
}

namespace {

// Owned by the holds that point to it, unlike the scene's entries that it lists.
class RootMenu : public engine::Object, public IDebugMenuItemCategory {
 public:
  explicit RootMenu(std::string caption) : _caption(std::move(caption)) {}

  std::string Caption() const override { return _caption; }
  DebugMenuItems GetChilds() override { return _items; }
  void AddChild(DebugMenuItemHold item) { _items.push_back(std::move(item)); }

 private:
  std::string _caption;
  DebugMenuItems _items;
};

}  // namespace

DebugMenuItemHold DebugMenuItemsFromCurrentScene::GetItem() {
  auto items = GetWorld().Root().FindAll<IDebugMenuItem>();
  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<icu::Collator> collator(
      icu::Collator::createInstance(engine::Device::Facts().locale.c_str(), error));
  // Sorts as the device's language does: in English "apple" comes before "Banana", where plain
  // bytes would put capitals first. Equal captions keep the order in which they were found.
  std::ranges::stable_sort(items, [&](const auto& a, const auto& b) {
    return collator->compareUTF8(a->Caption(), b->Caption(), error) == UCOL_LESS;
  });
  const auto root = std::make_shared<RootMenu>(GetWorld().scenes.Active().name);
  for (const auto& item : items) root->AddChild(item);
  return root;
}

DebugMenuItems DebugMenuTest::GetChilds() {
  DebugMenuItems items;
  // The call keeps its own copy of the caption, since it runs long after this function has
  // returned.
  const auto add = [&](const std::string& caption, engine::Color color, const std::string& hotKey) {
    items.push_back(std::make_shared<DebugMenuItemAction>(
        caption, [caption] { Log::Trace("Pressed {0}", caption); }, color, hotKey));
  };
  // Three coloured entries with hot keys, then 68 alike without, 71 in all, which makes a list
  // long enough to scroll.
  add("Test 1 Green", {0, 1, 0}, "Q");
  add("Test 2 Yellow", {1, 0.92156863f, 0.015686275f}, "W");
  add("Test 3 Cyan", {0, 1, 1}, "E");
  while (items.size() < 71) add("Empty", {}, "");
  return items;
}

}  // namespace framework
