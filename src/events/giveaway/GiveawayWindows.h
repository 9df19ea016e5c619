#pragma once

#include "GiveawayViews.h"
#include "events/kit/EventWindow.h"
#include "ui/rewards/RewardsRow.h"

namespace events::giveaway {

// What there is to win, and what to do for it.
class GiveawayWindow : public EventWindow<ui::WindowType::GiveawayWindow, GiveawayEvent> {
 public:
  static std::string Path() { return "giveaway:Window"; }
  static void OpenWhatIsNext(std::function<void()> onClose);  // this one, or one of those below

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> winnersLabel, moneyLabel, bottomDescriptionLabel;
  engine::Ref<MissionView> quest1, quest2;
  engine::Ref<GiveawayDrum> drum;
  DESCRIBE(GiveawayWindow, (EventWindow), timer, winnersLabel, moneyLabel, bottomDescriptionLabel, quest1,
           quest2, drum)

 protected:
  void Update(const GiveawayConfig& now) override;
};

// Both tasks are done: the player's lot is in the drum until the raffle.
class GiveawayCompleteWindow : public EventWindow<ui::WindowType::GiveawayCompleteWindow, GiveawayEvent> {
 public:
  static std::string Path() { return "giveaway:CompleteWindow"; }

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> moneyLabel;
  engine::Ref<GiveawayDrum> drum;
  DESCRIBE(GiveawayCompleteWindow, (EventWindow), timer, moneyLabel, drum)

 protected:
  void Update(const GiveawayConfig& now) override;
};

// The player has won. However they leave, they have it.
class GiveawayRewardWindow : public EventWindow<ui::WindowType::GiveawayRewardWindow, GiveawayEvent> {
 public:
  static std::string Path() { return "giveaway:RewardWindow"; }
  void Collect();
  bool TryClose() override;

  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> collectButton;
  engine::Ref<engine::ITextView> boostersLabel;
  DESCRIBE(GiveawayRewardWindow, (EventWindow), rewards, collectButton, boostersLabel, Collect)

 protected:
  void Update(const GiveawayConfig& now) override;

 private:
  engine::Task<> ClaimReward();
};

// Others have won.
class GiveawayLoseWindow : public EventWindow<ui::WindowType::GiveawayLoseWindow, GiveawayEvent> {
 public:
  static std::string Path() { return "giveaway:LoseWindow"; }
  void CloseWindow();
  bool TryClose() override;

  engine::Ref<engine::ITextView> winnersListLabel, descriptionLabel, endDateLabel;
  DESCRIBE(GiveawayLoseWindow, (EventWindow), winnersListLabel, descriptionLabel, endDateLabel, CloseWindow)

 protected:
  void Update(const GiveawayConfig& now) override;
};

// Tells in the lobby what has come of the raffle: as soon as it is known, and again in each lobby until the
// player has seen it.
class GiveawayLobbyController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(GiveawayLobbyController, (Component))

 private:
  void ShowResult();

  bool _hadResult = false;
  engine::Connection _offer;
};

}  // namespace events::giveaway
