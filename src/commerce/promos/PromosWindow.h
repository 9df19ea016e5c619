#pragma once

#include "CashbackHintInWindowsController.h"
#include "PromosWindowBaseView.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

struct PromosWindowInfo {
  PromoData promo;
  std::string eventId;  // the place that it came from
  std::function<void(bool isBought)> onPromoResult;
};

// What the windows of all offers do.
class BasePromosWindow : public ui::BaseWindow {
 public:
  void CancelPromo();
  void BuyItem(const std::string& productId);

  engine::Ref<engine::SceneObject> viewRoot;
  engine::Ref<engine::SceneObject> loadingAnimation;
  DESCRIBE(BasePromosWindow, (BaseWindow), viewRoot, loadingAnimation, CancelPromo)

 protected:
  void ShowPromo(const PromosWindowInfo& info);
  // Each look has a bundle of its own there. Only offers in "promos/" can do with a plain one.
  virtual std::string Folder() const { return promos; }
  void OnClosed() override;

 private:
  static constexpr auto promos = "promos/";

  std::string ChooseView() const;  // the name of its bundle and of the template there; empty without a bundle
  void ShowView(const PromosWindowBaseView& prefab);
  void Tell(bool isBought);
  void Finish(bool isBought);
  engine::Task<> CloseUnlessLoaded();

  PromosWindowInfo _opened;
  engine::Ref<engine::SceneObject> _viewPlace;  // holds the view's bundle
  engine::Ref<PromosWindowBaseView> _currentView;
  bool _isOpenerWaiting = false;
  std::string _paidProduct;  // while the player pays for it
  engine::Connections _purchases;
};

// A window of offers that a feature has beside the common one:
//
//   class TreasureHuntPromoWindow : public PromosWindowOf<WindowType::TreasureHuntPromoWindow> {
//     std::string Folder() const override { return "treasure_hunt/"; }
//   };
template <ui::WindowType windowType>
class PromosWindowOf : public ui::WindowOf<windowType, PromosWindowInfo, BasePromosWindow> {
 public:
  DESCRIBE(PromosWindowOf, (ui::WindowOf<windowType, PromosWindowInfo, BasePromosWindow>))

 protected:
  void Fill(const PromosWindowInfo& info) override { this->ShowPromo(info); }
};

// An offer, in the look that its bundle has for it or else in a plain one.
class PromosWindow : public PromosWindowOf<ui::WindowType::PromosWindow> {
 public:
  DESCRIBE(PromosWindow, (PromosWindowOf))
};

}  // namespace commerce
