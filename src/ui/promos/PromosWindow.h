#pragma once

#include "CashbackHintInWindowsController.h"
#include "PromosWindowBaseView.h"
#include "ui/windows/WindowOf.h"

namespace ui {

struct PromosWindowInfo {
  PromoData promo;
  std::string eventId;  // the place that it came from
  std::function<void(bool isBought)> onPromoResult;
};

// An offer, in the look that its bundle has for it or else in a plain one.
class PromosWindow : public WindowOf<WindowType::PromosWindow, PromosWindowInfo> {
 public:
  void CancelPromo();
  void BuyItem(const std::string& productId);
  bool TryClose() override;

  engine::Ref<engine::SceneObject> viewRoot;
  engine::Ref<engine::SceneObject> loadingAnimation;
  engine::Ref<CashbackHintInWindowsController> cashbackHintController;
  DESCRIBE(PromosWindow, (WindowOf), viewRoot, loadingAnimation, cashbackHintController, CancelPromo)

 protected:
  void Fill(const PromosWindowInfo& info) override;
  void OnClosed() override;

 private:
  std::string ChooseView() const;  // the name of its bundle and of the template there; empty without a bundle
  void ShowView(const PromosWindowBaseView& prefab);
  void Tell(bool isBought);
  void Finish(bool isBought);
  bool IsLoading() const { return _viewPlace && !_currentView; }

  engine::Ref<engine::SceneObject> _viewPlace;  // holds the view's bundle
  engine::Ref<PromosWindowBaseView> _currentView;
  bool _isOpenerWaiting = false;
  engine::Connections _purchase;
};

}  // namespace ui
