#pragma once

#include "engine/picture/TextMesh.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"
#include "ui/windows/WindowService.h"

namespace ui {

// Thanks the player for a purchase, or for something that the game rewards. What they got flies to its
// counters as soon as they take it; the server has booked it before.
class ThanksWindow : public WindowOf<WindowType::ThanksWindow, ThanksWindowInfo> {
 public:
  void ClickThanksBtn();
  bool TryClose() override;

  engine::Ref<engine::TextMesh> message, coinsLabel, packsLabel;
  engine::Ref<engine::SceneObject> coinsView, packsView;
  engine::Ref<AlignObjects> rewards;
  engine::Ref<engine::SceneObject> button;  // from which all flies
  DESCRIBE(ThanksWindow, (WindowOf), message, coinsLabel, packsLabel, coinsView, packsView, rewards, button,
           ClickThanksBtn)

 protected:
  void Fill(const ThanksWindowInfo& info) override;
  void OnClosed() override;

 private:
  void ProvideReward();

  std::function<void()> _arrive;  // shows the coins in the balance
  bool _isTaking = false;
};

}  // namespace ui
