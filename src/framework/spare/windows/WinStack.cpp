/*
 * Keeps a history of windows on top of WinManager, and turns the Escape key into closing a window
 * or quitting. PushInfo closes the old head's window and leaves showing the new one to a later
 * call; when the head's window closes, it is popped and the one below is requested. The stack only
 * sends requests, and WinManager decides when a window opens.
 */
#include "WinStack.h"

#include "engine/touch/Touches.h"
#include "framework/frame/EventDispatcher.h"

namespace framework::WinSystem {

REGISTER(BaseBackButtonService)

WinStack::WinStack() {
  WinManager& manager = WinManager::Instance();
  _connections += manager.OnRestart.Connect([this] {
    // Restart ends windows without OnWindowClosed, so the history is dropped here. If
    // _lastOpenInfo stayed, pushing the same info again would show nothing.
    _activeInfoStack.clear();
    _lastOpenInfo = nullptr;
  });
  _connections += manager.OnWindowClosed.Connect([this](const WindowType& type) {
    if (_activeInfoStack.empty() || !(_activeInfoStack.back()->GetWindowType() == type)) return;
    _activeInfoStack.pop_back();
    TryToShowStackHead();
  });
  _connections += manager.OnWindowUnregistered.Connect([this](const WindowType& type, const auto&) {
    std::erase_if(_activeInfoStack, [&](const Info& info) { return info->GetWindowType() == type; });
    ShowHeadNextFrame();
  });
}

void WinStack::PushInfo(const Info& info) {
  const Info before = _activeInfoStack.empty() ? nullptr : _activeInfoStack.back();
  // The new head goes in before the old window closes, so the OnWindowClosed handler finds another
  // type at the back and pops nothing.
  _activeInfoStack.push_back(info);
  if (before) WinManager::Instance().CloseWindow(before->GetWindowType());
  ShowHeadNextFrame();
}

void WinStack::ShowHeadNextFrame() {
  if (const auto dispatcher = EventDispatcher::Instance())
    dispatcher->AddSingleCall({this, &WinStack::TryToShowStackHead});
}

void WinStack::TryToShowStackHead() {
  if (_activeInfoStack.empty() || _activeInfoStack.back() == _lastOpenInfo) return;
  _lastOpenInfo = _activeInfoStack.back();
  const auto info = _lastOpenInfo->CreateInfo();
  WinManager::Instance().ShowWindow(info);
  ShowEvent.Fire(*info);
}

void BaseBackButtonService::OnUpdate() {
  const double now = GetWorld().Now().real;
  const bool isSoon = _lastStamp >= 0 && now - _lastStamp <= DoubleTapSpan;
  if (engine::Touches::IsKeyNew("Escape")) {
    if (HandlePress() || !AllowAppQuit()) return;
    // A press at 1.0 s starts the wait; a second at 1.4 s quits, while none by 1.5 s brings the
    // hint.
    _waitingSecondTap = !isSoon;
    if (!isSoon) {
      _lastStamp = now;
    } else {
      DebugUtils::Log("[BaseBackButtonService] Application.Quit()");
      GetWorld().Quit();
    }
  } else if (_waitingSecondTap && !isSoon) {
    _waitingSecondTap = false;
    OnHintTapTwiceToQuit();
  }
}

}  // namespace framework::WinSystem
