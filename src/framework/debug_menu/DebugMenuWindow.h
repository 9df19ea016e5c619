#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "DebugMenuItems.h"
#include "engine/Event.h"

namespace framework {

// The testers' menu over the left part of the screen: a tree of entries to walk through and press, some of
// which have keys. Four fingers or the back-quote key open it. Only builds for testers have the menu.
class DebugMenuWindow : public engine::Component {
 public:
  // Work on the one window of the running scenes. A path is that of a category, or just its caption.
  static bool TryOpenMenu(const std::string& path);
  static void CloseMenu();
  static bool NeedUseDebugMenu();

  void OpenMenu();
  void Close();
  void Toggle();
  bool IsOpen() const { return _isEnabled; }
  float Width() const;  // in pixels

  // What is shown: one category and its entries.
  struct Item {
    DebugMenuItemHold item;
    std::string name;
    std::string fullName;  // with those above it: "Lobby/Test/Empty"
    std::string hotKey;
    engine::Color color;
    Item* parent = nullptr;
    std::vector<std::unique_ptr<Item>> subItems;

    bool IsCategory() const { return item.Get<IDebugMenuItemCategory>(); }
  };
  const Item& ActiveMenu() const { return *_activeMenu; }
  void Press(Item& entry);
  void GoBack();
  // For scripts: presses the entry at the end of such a path, "Cheats/Coins", or opens the menu there. The
  // beginning of its caption is enough. A path without one is an error.
  void Choose(const std::string& path);

  void OnStart() override;
  void OnUpdate() override;
  void OnEnable() override;
  void OnDisable() override { _keys.Drop(); }

  engine::Event<> OnOpen;
  engine::Event<> OnClose;

  engine::Ref<DebugMenuItemsProvider> Provider;
  float MenuWidth = 0.5f;  // of the screen's; upright it takes more
  bool rememberLastPath = false;
  engine::Ref<engine::SceneObject> bacgroundBlockerCollider;  // keeps touches from what is behind
  DESCRIBE(DebugMenuWindow, (Component), Provider, MenuWidth, rememberLastPath, bacgroundBlockerCollider,
           Choose)

 private:
  void InitMenu();
  std::unique_ptr<Item> MakeItem(const DebugMenuItemHold& item, Item* parent);
  void BindHotKeys(Item& item);
  void OnKey(const std::string& key);
  void Show(Item& category);
  Item* FindCategory(Item& item, std::string_view name);
  Item& FindClosest(std::string_view path);
  static Item* FindEntry(Item& item, const std::function<bool(const std::string& fullName)>& isIt);
  engine::Task<> HideBlocker();

  bool _isEnabled = false;
  std::unique_ptr<Item> _rootMenuItem;
  Item* _activeMenu = nullptr;
  std::string _lastPath;
  std::map<std::string, Item*> _hotKeys;
  bool _pressedOutside = false;  // right of the menu
  engine::Connection _keys;
  engine::TaskHandle _hideBlocker;
};

}  // namespace framework
