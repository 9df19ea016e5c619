#pragma once

#include "SlotsVideoAdController.h"
#include "lobby/hud/MainUI.h"
#include "ui/PressedLook.h"

namespace commerce {

// Offers a video to a player who runs out of coins in a slot.
class UIVideoAdButton : public lobby::BaseUIComponent {
 public:
  void ShowVideo();

  engine::Ref<ui::PressedLook> buttonView;
  engine::Ref<engine::SceneObject> busyIndicator;  // while the server is asked, before and after a video
  void OnCreate() override;
  void OnStart() override { Run(Join()); }
  void OnUpdate() override;
  void Init(Presenter presenter) override;
  DESCRIBE(UIVideoAdButton, (BaseUIComponent), buttonView, busyIndicator, ShowVideo)

 private:
  engine::Task<> Join();
  bool CanShowButton() const;
  void UpdateButton();
  std::string Source() const { return "slot_" + _presenter->SlotMachine()->Name(); }

  engine::Ref<lobby::MainUI> _ui;
  engine::Ref<SlotsVideoAdController> _slotVideoAdController;
  bool _isPlaying = false;
};

}  // namespace commerce
