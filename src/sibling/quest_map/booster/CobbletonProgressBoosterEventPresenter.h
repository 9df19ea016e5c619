#pragma once

#include <optional>
#include <vector>

#include "app/slot/ISlotXQuest.h"
#include "events/kit/TimedEvent.h"

namespace sibling::quest_map {

class LobbySlotXIslandsController;

// Where a booster comes from. The names are the server's.
enum class CQProgressBoosterType {
  Undefined,
  endless_sale,
  email_bonus,
  bonus_xp,
  email_promo,
  email,
  payment,
  login,
  level,
  airplane,
  subscription,
  challenge_start,
  box,
};
DESCRIBE_ENUM(CQProgressBoosterType, Undefined, endless_sale, email_bonus, bonus_xp, email_promo, email,
              payment, login, level, airplane, subscription, challenge_start, box)

// Multiplies for a time what spins add to a quest. It waits until the player spins.
struct CQProgressBoosterInfo {
  int id = 0;
  app::Countdown endIn = {};  // seconds, of one that runs or is on sale
  int duration = 0;           // seconds
  int mode = 0;               // by how much it multiplies
  int64_t coins = 0;          // that come with it
  bool started = false;
  bool wasWindow = false;  // the player has been told of it, and has its coins
  CQProgressBoosterType type = CQProgressBoosterType::Undefined;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(CQProgressBoosterInfo, (), id, endIn, duration, (mode, xp), (coins, reward), (started, start),
           wasWindow)
};

struct CQProgressBoosterEventConfig : events::EventState {
  bool showActivateWindow = false;  // of the boosters that are new, when the map opens
  std::optional<CQProgressBoosterInfo> payment;
  std::vector<CQProgressBoosterInfo> activeList;  // the first one runs, or is the next to do so
  void OnRead(const framework::JsonObject& record);
  void ReadAround(const framework::JsonObject& record, const framework::JsonObject& reply);
  DESCRIBE(CQProgressBoosterEventConfig, (EventState))

  const CQProgressBoosterInfo* GetActiveBooster(size_t index) const;  // or none
};

// Knows the player's boosters, and the one that comes with what the bank sells now. Whoever gives one says so
// by IRewardsUI::Refresh.
class CobbletonProgressBoosterEventPresenter : public events::EventOf<CQProgressBoosterEventConfig> {
 public:
  using EventOf::EventOf;
  static CobbletonProgressBoosterEventPresenter& Current();
  static bool IsQuestValid(const app::ISlotXQuest& quest);  // for which boosters count

  const CQProgressBoosterInfo* First() const;   // that runs, or is the next to do so; or none
  const CQProgressBoosterInfo* OnSale() const;  // or none
  const CQProgressBoosterInfo* TakeNewOffer();  // the same once, when it is to be presented
  bool HasButton() const override { return First() || OnSale(); }
  bool WantsToOpen() const override { return false; }  // the map opens its windows

  void UpdateConfigAndCheckBoosters();
  // Tells the player of the first one that is new to them. From the map the way leads on to its quests.
  void CheckBoosters(engine::Ref<LobbySlotXIslandsController> map = nullptr);
  // Its coins fly from the button. The player is told why they don't.
  engine::Task<> CollectBooster(CQProgressBoosterInfo booster, engine::Ref<engine::SceneObject> button);
  void CollectSilently(const CQProgressBoosterInfo& booster);

 protected:
  void OnStateReceived(const State& state) override;

 private:
  void TakeOver(const framework::JsonObject& reply, uint64_t number) override;
  engine::Task<> AskAndCheckBoosters();
  engine::Task<> AskOnceOneIsOver();

  engine::TaskHandle _end, _question;
  engine::Tasks _tasks;
};

}  // namespace sibling::quest_map
