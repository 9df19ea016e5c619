#pragma once

#include <memory>
#include <vector>

#include "BaseWindow.h"
#include "app/slot/IAction.h"

namespace ui {

// A step of a spin that opens windows and lasts until the player has closed them.
class OpenWindowAction : public app::IAction {
 public:
  explicit OpenWindowAction(std::vector<std::shared_ptr<BaseWindowInfo>> infos) : _infos(std::move(infos)) {}
  void Play() override;
  bool InProgress() override { return *_left > 0; }

 private:
  std::vector<std::shared_ptr<BaseWindowInfo>> _infos;
  std::shared_ptr<int> _left = std::make_shared<int>(0);  // requests that haven't ended
};

}  // namespace ui
