#pragma once

#include "BlackFriday.h"
#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/WheelTextRunner.h"

namespace events::black_friday {

// How many packs are left, on number plates that roll while the player looks. The shelf behind them empties.
class PackagesLeftView : public engine::Component {
 public:
  void Show(std::function<int()> count);

  engine::Ref<ui::WheelTextRunner> packagesLeftTextRunner;
  // One of them shows. Both may be missing: what tells how many are left then stays.
  engine::Ref<engine::SceneObject> leftController, soldOutController;
  std::vector<engine::Ref<engine::SceneObject>> boxes;
  int packagesInBox = 20;
  int greatest = 999;  // that the plates can show
  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(PackagesLeftView, (Component), packagesLeftTextRunner, leftController, soldOutController, boxes,
           packagesInBox, greatest)

 private:
  std::function<int()> _count;
  std::optional<int> _shown;
};

// In lobby and bank: how many there are of all packs together.
class BlackFridayEventButton : public EventViewOf<BlackFridayEvent> {
 public:
  engine::Ref<PackagesLeftView> packagesLeft;
  DESCRIBE(BlackFridayEventButton, (EventViewOf), packagesLeft)

 protected:
  void Update(const BlackFridayConfig& now) override;
};

class BlackFridayWindowPurchaseView : public engine::Component {
 public:
  void ShowData(const BlackFridayConfig& now, const BlackFridayPurchase& pack);

  engine::Ref<engine::ITextView> coinsLabel, priceLabel, percentageLabel, x2BonusLabel;
  engine::Ref<PackagesLeftView> packagesLeft;
  void Buy();
  DESCRIBE(BlackFridayWindowPurchaseView, (Component), coinsLabel, priceLabel, percentageLabel, x2BonusLabel,
           packagesLeft, Buy)

 private:
  std::string _productId;
};

class BlackFridayWindow : public EventWindow<ui::WindowType::BlackFridayWindow, BlackFridayEvent> {
 public:
  void BuyPack(const std::string& productId) { Run(BuyOnly(productId)); }

  std::vector<engine::Ref<BlackFridayWindowPurchaseView>> purchases;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(BlackFridayWindow, (EventWindow), purchases, timer)

 protected:
  void Update(const BlackFridayConfig& now) override;
  void OnPrices() override { Update(Now()); }
  framework::JsonObject RecordOf(const std::string& action) const override;
};

}  // namespace events::black_friday
