#pragma once

#include <optional>

#include "app/accounts/ISocialNetworkManager.h"
#include "app/connection/ConstantCommandReccurring.h"
#include "app/features/Countdown.h"
#include "app/features/EventPresenter.h"

namespace commerce {

// For a while the piggy bank looks otherwise and has more in it.
struct PigBonusEvent {
  app::Countdown endIn;
  std::string purchase;  // the product that breaks it
  std::string graphics;  // begins the names of its looks
  DESCRIBE(PigBonusEvent, (), endIn, (purchase, productId), graphics)
};

// The piggy bank, into which a part of each bet goes. The player can buy what is in it.
struct PigBonusConfigResult {
  const PigBonusEvent* Sale() const {  // none unless one runs
    return bonusEvent && bonusEvent->endIn.Left() > 0 ? &*bonusEvent : nullptr;
  }
  const std::string& ProductToBuy() const { return Sale() ? Sale()->purchase : purchaseId; }

  int64_t bonusMoney = 0;
  float dolarMoney = 0;  // what it is worth
  int64_t limit = 0;     // of the coins
  float betPerc = 0;     // of each bet
  bool isBreaking = false;
  bool canAutoOpen = false;  // also for a player who has no coins left
  std::string purchaseId;
  bool showWindow = false;  // for the sale
  std::optional<PigBonusEvent> bonusEvent;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PigBonusConfigResult, (), (bonusMoney, money), (dolarMoney, cost), (limit, moneyboxLimitMoney),
           (betPerc, moneyboxPercent), isBreaking, (canAutoOpen, autoOpen), showWindow, (bonusEvent, promo))
};
using IPigBonusConfigResult = const PigBonusConfigResult;

class PigBonusPresenter : public app::EventPresenter<PigBonusConfigResult> {
 public:
  PigBonusPresenter(app::IServerConnection& connection, app::ISocialNetworkManager* accounts);
  static PigBonusPresenter& Current();

  // Whether a sale wants its window; once for each.
  bool TakeWindowShow() { return std::exchange(_needShowWindow, false); }
  // A spin has changed it.
  void TakeConfig(PigBonusConfigResult config);
  // Offers the coins to a player who has none left. Calls back once the window is closed, or at once.
  void TryOpenNoMoneyWindow(std::function<void()> onComplete);

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  struct Configuration : app::ConstantCommandReccurring {
    explicit Configuration(app::IServerConnection& connection)
        : ConstantCommandReccurring("moneybox.configuration", connection) {}
    framework::JsonObject GetArgs() const override { return {}; }
  };

  Configuration _configuration;
  bool _needShowWindow = false;
  engine::Connection _accounts;
};

}  // namespace commerce
