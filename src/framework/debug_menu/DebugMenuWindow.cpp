/*
 * Keeps the testers' menu: a tree of entries, the category on show and the hot keys. Each opening
 * asks the provider for the entries and builds the tree anew, then uses the last path to return to
 * where the tester was. Touches, keys and the static calls all lead to OpenMenu, Close or Press,
 * while DebugMenuView draws the active category and reports presses. Pointers into the tree hold
 * only until the next InitMenu.
 */
#include "DebugMenuWindow.h"

#include "DebugMenuView.h"
#include "engine/World.h"
#include "engine/touch/TextInput.h"
#include "engine/touch/Touches.h"
#include "framework/device/Platform.h"
#include "framework/log/DebugUtils.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

REGISTER(DebugMenuWindow)

using engine::Touches;

static constexpr auto toggleKey = "`";

// Null unless there is exactly one window, so that callers never pick one of several at random.
static DebugMenuWindow* TheWindow() {
  const auto windows = engine::World::Current().Root().FindAll<DebugMenuWindow>();
  return windows.size() == 1 ? windows.front().Get() : nullptr;
}

bool DebugMenuWindow::TryOpenMenu(const std::string& path) {
  DebugMenuWindow* window = TheWindow();
  if (!window || !window->IsActiveAndEnabled()) return false;
  // Set before opening, because InitMenu reads it to choose the category.
  window->_lastPath = path;
  window->OpenMenu();
  return true;
}

void DebugMenuWindow::CloseMenu() {
  if (DebugMenuWindow* window = TheWindow()) window->Close();
}

bool DebugMenuWindow::NeedUseDebugMenu() { return Platform::IsDebug(); }

void DebugMenuWindow::OnEnable() {
  _keys = Touches::KeyPressed().Connect([this](const std::string& key) { OnKey(key); });
}

void DebugMenuWindow::OnStart() {
  // InitMenu uses the provider without a check, so a window without one is switched off here.
  if (!NeedUseDebugMenu() || !Provider) return SetEnabled(false);
  InitMenu();
  DebugMenuView::AddTo(*this);
}

float DebugMenuWindow::Width() const {
  constexpr float upright = 0.8f;
  const engine::Vector2 screen = GetWorld().screen;
  // An upright screen gives the menu at least 0.8 of its width. With a MenuWidth of 0.4, 1080 by
  // 1920 gives 864 pixels and 1920 by 1080 gives 768.
  return screen.x * (screen.x < screen.y ? std::max(MenuWidth, upright) : MenuWidth);
}

void DebugMenuWindow::OnUpdate() {
  const auto& fingers = Touches::Fingers();
  // Remembers where the touch began. Closing needs it to begin and to be outside the menu, so a
  // finger that slides off the list doesn't close it.
  if (!fingers.empty() && fingers.front().phase == engine::Touch::Phase::Began)
    _pressedOutside = fingers.front().pixel.x > Width();
  if (!_isEnabled && Touches::Count() == 4)
    OpenMenu();
  else if (_isEnabled && Touches::Count() > 0 && _pressedOutside && fingers.front().pixel.x > Width())
    Close();
}

void DebugMenuWindow::OpenMenu() {
  Log::Trace("Open debug menu.");
  // The four fingers that open the menu may have begun outside it, and would close it again in the
  // next frame.
  _pressedOutside = false;
  OnOpen.Fire();
  InitMenu();
  // An open menu gets its fresh tree above, but needs no change to the blocker.
  if (std::exchange(_isEnabled, true)) return;
  // A close just before may still be waiting to switch the blocker off, which would then happen
  // under the open menu.
  _hideBlocker.Stop();
  if (bacgroundBlockerCollider) bacgroundBlockerCollider->SetActive(true);
}

void DebugMenuWindow::Close() {
  _isEnabled = false;
  _hideBlocker.Stop();
  _hideBlocker = Run(HideBlocker());
  OnClose.Fire();
  Log::Trace("Close debug menu.");
}

// A frame later, so that the touch that closes the menu doesn't reach what is behind it.
engine::Task<> DebugMenuWindow::HideBlocker() {
  co_await engine::NextFrame();
  if (bacgroundBlockerCollider) bacgroundBlockerCollider->SetActive(false);
}

void DebugMenuWindow::Toggle() {
  if (_isEnabled)
    Close();
  else
    OpenMenu();
}

void DebugMenuWindow::InitMenu() {
  // The keys point into the old tree, which ends when the root is replaced below.
  _hotKeys.clear();
  const DebugMenuItemHold root = Provider->GetItem();
  DebugUtils::Assert(root.Get(), "The debug menu has no root");
  _rootMenuItem = MakeItem(root, nullptr);
  BindHotKeys(*_rootMenuItem);
  // The last path may be a bare category name, found anywhere in the tree, or a full path, which
  // is then followed as far as it still leads.
  Item* named = FindCategory(*_rootMenuItem, _lastPath);
  Show(named ? *named : FindClosest(_lastPath));
}

// Builds the whole tree below an entry at once, so a category must not contain itself, directly or
// through others.
std::unique_ptr<DebugMenuWindow::Item> DebugMenuWindow::MakeItem(const DebugMenuItemHold& item,
                                                                 Item* parent) {
  const IDebugMenuItem& entry = *item.Get();
  const std::string name = entry.Caption();
  auto made = std::make_unique<Item>(item, name, parent ? parent->fullName + "/" + name : name,
                                     entry.HotKey(), entry.Color(), parent);
  DebugMenuItems children;
  if (auto* category = item.Get<IDebugMenuItemCategory>())
    engine::World::Current().Guard([&] { children = category->GetChilds(); });
  for (const auto& child : children)
    if (child.Get()) made->subItems.push_back(MakeItem(child, made.get()));
  return made;
}

// Of two with the same key the later one has it.
void DebugMenuWindow::BindHotKeys(Item& item) {
  // OnKey handles the toggle key before it looks at the bound ones, so an entry could never be
  // reached by it.
  if (!item.hotKey.empty() && item.hotKey != toggleKey) _hotKeys[item.hotKey] = &item;
  for (const auto& child : item.subItems) BindHotKeys(*child);
}

void DebugMenuWindow::OnKey(const std::string& key) {
  // While a text field has the focus, keys are typing and not commands.
  if (!_rootMenuItem || engine::TextInput::Focused()) return;
  if (key == toggleKey) return Toggle();
  const auto bound = _hotKeys.find(key);
  if (bound == _hotKeys.end()) return;
  // An action runs without opening the menu; a category opens it at its own page.
  if (!bound->second->IsCategory()) return Press(*bound->second);
  Log::Trace("Open debug menu by hotkey.");
  _lastPath = bound->second->fullName;
  OpenMenu();
}

void DebugMenuWindow::Press(Item& entry) {
  if (entry.IsCategory()) return Show(entry);
  // The action may open the menu anew, which ends the tree that holds the entry.
  const DebugMenuItemHold kept = entry.item;
  if (auto* action = kept.Get<IDebugMenuItemAction>()) action->Act();
}

void DebugMenuWindow::GoBack() {
  if (_activeMenu->parent) Show(*_activeMenu->parent);
}

void DebugMenuWindow::Choose(const std::string& path) {
  InitMenu();
  const std::string end = "/" + path;
  // A full ending wins over a mere part: "Test" takes "Main/Test" even if "Main/Testing" comes
  // earlier. If nothing ends that way, "Tes" still finds the first entry whose name starts with
  // it.
  Item* entry = FindEntry(*_rootMenuItem, [&](const std::string& name) { return name.ends_with(end); });
  if (!entry) entry = FindEntry(*_rootMenuItem, [&](const std::string& name) { return name.contains(end); });
  if (!entry) throw ArgumentError("The testers' menu has no entry " + path, "path");
  if (!entry->IsCategory()) return Press(*entry);
  _lastPath = entry->fullName;
  OpenMenu();
}

DebugMenuWindow::Item* DebugMenuWindow::FindEntry(
    Item& item, const std::function<bool(const std::string& fullName)>& isIt) {
  // Looks at an entry before its children, so of several matches on one branch the uppermost is
  // found.
  if (isIt(item.fullName)) return &item;
  for (const auto& child : item.subItems)
    if (Item* const found = FindEntry(*child, isIt)) return found;
  return nullptr;
}

void DebugMenuWindow::Show(Item& category) {
  _activeMenu = &category;
  // The next InitMenu reads this path, so a rebuilt tree shows the same category again.
  if (rememberLastPath) _lastPath = category.fullName;
}

DebugMenuWindow::Item* DebugMenuWindow::FindCategory(Item& item, std::string_view name) {
  if (!item.IsCategory()) return nullptr;
  if (item.name == name) return &item;
  for (const auto& child : item.subItems)
    if (Item* found = FindCategory(*child, name)) return found;
  return nullptr;
}

// The last category on the path that there still is.
DebugMenuWindow::Item& DebugMenuWindow::FindClosest(std::string_view path) {
  // The added slash keeps "Main/Test" from matching the path "Main/Testing".
  const auto leadsTo = [&](const auto& item) {
    return item->IsCategory() && (path == item->fullName || path.starts_with(item->fullName + "/"));
  };
  Item* closest = _rootMenuItem.get();
  // Goes one level down in each turn and stops where no child leads on. For "Main/Test/Old"
  // without "Old" that is "Main/Test", and the root if nothing fits.
  for (;;) {
    const auto next = std::ranges::find_if(closest->subItems, leadsTo);
    if (next == closest->subItems.end()) return *closest;
    closest = next->get();
  }
}

}  // namespace framework
