#pragma once

#include "ExpBusterViews.h"
#include "events/kit/EventWindow.h"

namespace events::exp_booster {

// Lets the player start a booster, now or later.
class ExpBusterWindow
    : public ui::WindowOf<ui::WindowType::ExpBusterWindow, ExpBusterConfig, BaseEventWindow> {
 public:
  static std::string Path() { return "exp_booster:Window"; }
  static void OpenStrongest(std::function<void()> onClose);

  void ClaimBonus();
  bool TryClose() override;

  engine::Ref<ExpBusterView> view;
  engine::Ref<engine::SceneObject> btnsController;    // of a booster that must be started
  engine::Ref<engine::SceneObject> choiceController;  // of any other
  DESCRIBE(ExpBusterWindow, (WindowOf), view, btnsController, choiceController, ClaimBonus)

 protected:
  void Fill(const ExpBusterConfig& booster) override;
  void OnState() override {}
};

// Opens the window by itself: with the first lobby of a run if the server wants that, and from then on in
// each lobby and for each new booster, unless a stronger one runs.
class ExpBusterController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(ExpBusterController, (Component))

 private:
  void OpenWindow();

  engine::Connection _offer;
};

}  // namespace events::exp_booster
