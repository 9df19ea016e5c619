#pragma once

#include "app/shop/IPurchases.h"
#include "events/wheel_of_fortune/WheelEvent.h"

namespace sibling {

// The wheel as the server last described it. It stays for ever. As a product it is a paid turn.
struct WOFXConfig : events::EventState, app::Product {
  struct Sector {
    int color = 0;
    int64_t coins = 0;  // that a free turn brings
    DESCRIBE(Sector, (), color, coins)
  };
  struct Color {
    int color = 0;
    int level = 0;
    int upgradeAttempts = 0;  // how often it can be upgraded now
    int64_t upgradeCost = 0;
    DESCRIBE(Color, (), color, level, upgradeAttempts, upgradeCost)
  };
  struct PayTable {
    struct Level {
      int level = 0;
      std::vector<int64_t> sectors;
      DESCRIBE(Level, (), level, sectors)
    };
    int color = 0;
    std::vector<Level> payTable;
    DESCRIBE(PayTable, (), color, payTable)
  };

  std::vector<Sector> sectors;
  std::vector<Color> colors;
  std::vector<PayTable> payTables;
  int64_t upgradesLeft = 0;
  std::vector<int> activeSectors;
  int multiplierPaid = 1;
  int paidSpinsLeft = 0;
  app::Countdown timeToNextSpin;
  bool isAvailable = false;  // for a free turn

  int SpinCount() const { return paidSpinsLeft + (isAvailable ? 1 : 0); }
  int64_t TimeToNextSpin() const { return timeToNextSpin.WholeLeft(); }
  const Color* FindColor(int color) const;
  // What the colour pays at a level; none where the server doesn't tell.
  const std::vector<int64_t>* FindSums(int color, int level) const;

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(WOFXConfig, (EventState, Product), sectors, colors, payTables, upgradesLeft, activeSectors,
           multiplierPaid, paidSpinsLeft, timeToNextSpin)
};

// A wheel of four colours, which quests let the player upgrade. A paid turn counts several times.
class WOFXPresenter : public events::wheel_of_fortune::WheelEvent<WOFXConfig> {
 public:
  explicit WOFXPresenter(events::EventNames names);

  // Where turns have no type, those that were paid come before the free one.
  bool IsPaidFirst() const;
  engine::Task<std::optional<events::wheel_of_fortune::WOFResult>> Spin(
      events::wheel_of_fortune::WheelSpinType type);

  // Whoever is led to the map for want of coins finds the wheel open there.
  void SetNoMoneyReason() { _isForNoMoney = true; }
  bool NeedsPlayer() const override { return _isForNoMoney; }
  bool WantsToOpen() const override;
  bool TakeItsTurnToOpen() override { return true; }  // whenever it wants to
  void OnOpened();
  static engine::Event<>& OnRewardTaken();  // of a turn

 protected:
  void OnStateReceived(const State& state) override;

 private:
  bool _isForNoMoney = false, _hasPlayed = false;
  engine::Connection _slots;
};

}  // namespace sibling
