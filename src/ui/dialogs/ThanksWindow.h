#pragma once

#include "app/shop/BankCard.h"
#include "engine/picture/TextMesh.h"
#include "framework/texts/ToolkitTextLocalizeView.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"
#include "ui/windows/WindowService.h"

namespace ui {

// Shows what a feature gives with a purchase besides coins. Its template stands in the place "Thanks".
class ThanksWindowDonateAdditionalIconsProvider : public engine::Component {
 public:
  // Makes the icon below the row, as soon as it can be had; none where the purchase has nothing of it.
  virtual engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                                 engine::Ref<engine::SceneObject> row) = 0;
  DESCRIBE(ThanksWindowDonateAdditionalIconsProvider, (Component))
};

// Does what a feature does when the player takes its share of a purchase. Stands there, too.
class ThanksWindowProvideRewardHandler : public engine::Component {
 public:
  virtual void ProvideReward(const app::BankCard& card) = 0;
  DESCRIBE(ThanksWindowProvideRewardHandler, (Component))
};

// Thanks the player for a purchase, or for something that the game rewards. What they got flies to its
// counters as soon as they take it; the server has booked it before.
class ThanksWindow : public WindowOf<WindowType::ThanksWindow, ThanksWindowInfo> {
 public:
  void ClickThanksBtn();
  bool TryClose() override;

  engine::Ref<engine::TextMesh> message, coinsLabel, packsLabel;
  engine::Ref<engine::SceneObject> coinsView, packsView;
  engine::Ref<engine::SceneObject> star;  // where there is nothing to take
  engine::Ref<AlignObjects> rewards;
  engine::Ref<engine::SceneObject> button;  // from which all flies
  engine::Ref<framework::ToolkitTextLocalizeView> buttonLabel;
  DESCRIBE(ThanksWindow, (WindowOf), message, coinsLabel, packsLabel, coinsView, packsView, star, rewards,
           button, buttonLabel, ClickThanksBtn)

 protected:
  void Fill(const ThanksWindowInfo& info) override;
  void OnClosed() override;

 private:
  void ProvideReward();
  engine::Task<> ShowAdditionalIcon(engine::Ref<ThanksWindowDonateAdditionalIconsProvider> provider,
                                    std::shared_ptr<const app::BankCard> card);

  std::vector<engine::Ref<engine::SceneObject>> _additionalIcons;
  std::function<void()> _arrive;  // shows the coins in the balance
  bool _isTaking = false;
};

}  // namespace ui
