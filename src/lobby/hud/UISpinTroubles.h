#pragma once

#include "BaseUIComponent.h"
#include "engine/picture/TextMesh.h"
#include "lobby/gifts/TimeBonusPresenter.h"
#include "ui/TroubleNotice.h"

namespace lobby {

// Tells the player why there is no spin: too few coins, a refusal of the server, or a reply that takes long.
class UISpinTroubles : public BaseUIComponent {
 public:
  engine::Ref<engine::SceneObject> noCoins;  // hides by itself
  engine::Ref<engine::TextMesh> failure;     // on a notice that hides by itself
  engine::Ref<ui::TroubleNotice> trouble;    // is on while the server keeps the machine from spinning

  void Init(Presenter presenter) override;
  void OnUpdate() override;
  DESCRIBE(UISpinTroubles, (BaseUIComponent), noCoins, failure, trouble)

 private:
  void WarnIfPoor();
  void WriteNoCoins(const TimeBonusPresenter::State& gift);

  bool _isAutoSpin = false;
};

}  // namespace lobby
