#pragma once

#include <optional>

#include "events/kit/TimedEvent.h"

namespace events::double_or_nothing {

struct DoNConfig : EventState {
  DESCRIBE(DoNConfig, (EventState))
};

// What is at stake, and the cards so far.
struct DoNWindowConfig {
  int64_t reward = 0;           // coins
  std::vector<bool> prevCards;  // whether each was red, the last one first

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DoNWindowConfig, (), reward)
};

// What has come of a guess.
struct DoNWindowResult : DoNWindowConfig {
  bool win = false;
  bool isRed = false;  // the new card
  DESCRIBE(DoNWindowResult, (DoNWindowConfig), win, isRed)
};

// After a large win the player may bet it on the colour of the next card. The balance changes when it is
// over: what a right guess has doubled is still at stake.
class DoNPresenter : public EventOf<DoNConfig> {
 public:
  using EventOf::EventOf;

  void GetWindowConfig(std::function<void(DoNWindowConfig)> onSuccess, app::CommandReply::OnError onError);
  // Bets the stake. Nothing comes where the server refuses or can't be asked, which the player reads.
  engine::Task<std::optional<DoNWindowResult>> MakeChoose(bool isRed, int64_t stake);
  bool HasWon() const { return !_won.empty(); }  // what the player hasn't collected
  // What has been won since the first guess flies from the button.
  engine::Task<> Collect(engine::Ref<engine::SceneObject> button);

 private:
  void TakeOver(const framework::JsonObject&, uint64_t) override {}  // no answer but one has the state

  std::vector<ui::GivenRewards> _won;  // with each right guess since the stake was asked for
  engine::Tasks _losses;
};

inline DoNPresenter& TheEvent() { return app::PresenterOf<DoNPresenter>(); }

}  // namespace events::double_or_nothing
