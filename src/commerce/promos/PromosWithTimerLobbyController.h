#pragma once

#include "PromosWithTimerPresenter.h"
#include "engine/Component.h"
#include "ui/texts/BaseTimer.h"

namespace commerce {

// Shows the offers for new players in the lobby: a button that counts down and, when the game has just
// started, their windows. It stands below the place for the buttons of offers.
class PromosWithTimerLobbyController : public engine::Component {
 public:
  void OnStart() override { Run(Begin()); }
  DESCRIBE(PromosWithTimerLobbyController, (Component))

 private:
  engine::Task<> Begin();
  void OnPromoUpdate();
  engine::Task<> OpenAtStart(int id);
  void LoadButton(const PromoData& promo);
  engine::Task<> HideButtonInTheEnd();

  engine::Ref<PromosWithTimerPresenter> _presenter;
  engine::Connection _update;
  engine::TaskHandle _hiding;
};

// The button; each offer's artwork has its own.
class PromosWithTimerLobbyBtn : public engine::Component {
 public:
  void ShowData(engine::Ref<PromosWithTimerPresenter> presenter, const PromoData& promo);
  void OpenPromo();

  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(PromosWithTimerLobbyBtn, (Component), timer, OpenPromo)

 private:
  engine::Ref<PromosWithTimerPresenter> _presenter;
  int _promoId = 0;
};

}  // namespace commerce
