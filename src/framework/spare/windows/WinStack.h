#pragma once

#include <memory>
#include <vector>

#include "WinSystem.h"

namespace framework::WinSystem {

class IWinStackInfo {
 public:
  virtual ~IWinStackInfo() = default;
  virtual WindowType GetWindowType() const = 0;
  virtual std::shared_ptr<BaseWindowInfo> CreateInfo() = 0;
};

// Windows that lead back to one another: each takes the place of the one before, which comes again when it
// closes.
class WinStack : public Singleton<WinStack> {
 public:
  using Info = std::shared_ptr<IWinStackInfo>;

  WinStack();
  static void ShowInStack(const Info& info) { Instance().PushInfo(info); }

  engine::Event<BaseWindowInfo&> ShowEvent;

 private:
  void PushInfo(const Info& info);
  void TryToShowStackHead();
  void ShowHeadNextFrame();

  std::vector<Info> _activeInfoStack;  // the last is the head
  Info _lastOpenInfo;
  engine::Connections _connections;
};

// Reads the back key: it closes the active window, else it may quit the app when it is pressed twice.
class BaseBackButtonService : public engine::Component {
 public:
  static constexpr double DoubleTapSpan = 0.5;

  void OnUpdate() override;

  DESCRIBE(BaseBackButtonService, (Component))

 protected:
  virtual bool HandlePress() { return WinManager::Instance().HandleBackButtonAction(); }
  virtual bool AllowAppQuit() const { return false; }
  virtual void OnHintTapTwiceToQuit() {}

 private:
  double _lastStamp = -1;
  bool _waitingSecondTap = false;
};

}  // namespace framework::WinSystem
