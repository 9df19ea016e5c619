#pragma once

#include <array>
#include <vector>

#include "events/kit/TimedEvent.h"

namespace events::exp_booster {

// A booster that the player has been given and is yet to start: for a time it multiplies their experience.
struct ExpBusterConfig {
  int multiplier = 0;
  int time = 0;  // seconds; none waits where there is less than one
  bool canAutoShowWindow = true;
  bool isForced = false;  // its window leaves no choice but to start it
  bool operator==(const ExpBusterConfig&) const = default;
  DESCRIBE(ExpBusterConfig, (), (time, seconds), (canAutoShowWindow, showWindow), isForced)
};

struct WaitingBoosters : EventState {
  std::vector<ExpBusterConfig> waiting;  // the strongest first; there is one at least
  DESCRIBE(WaitingBoosters, (EventState))
};

// Knows which boosters wait. They come by rewards, and whoever gives one says so by IRewardsUI::Refresh.
class ExpBusterPresenter : public EventOf<WaitingBoosters> {
 public:
  static constexpr std::array multipliers{8, 5, 4, 3, 2};

  using EventOf::EventOf;
  using EventOf::RequestConfig;
  void RequestConfig() override;  // only if the server may tell something new
  void OnPlayerChanged() override;

  // Starts one. False when it didn't; the player knows why.
  void Claim(int multiplier, std::function<void(bool isRunning)> onEnd);
  int GetActiveBuster() const;  // by how much the strongest that runs multiplies; 0 when none does

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> AskForAll(OnConfig onSuccess);
  engine::Task<> Start(int multiplier, std::function<void(bool isRunning)> onEnd);

  bool _isKnown = false;  // what the server has for this player
  std::vector<ExpBusterConfig> _shown;
  engine::Tasks _tasks;
};

inline ExpBusterPresenter& TheEvent() { return app::PresenterOf<ExpBusterPresenter>(); }

}  // namespace events::exp_booster
