/*
 * Keeps subscribers in a shared state and calls the connected ones in the order they were added.
 * Those who left are taken out at an Add or after a walk, once no walk is under way.
 */
#include "Event.h"

namespace engine {

struct Subscriptions::State {
  std::vector<std::shared_ptr<Subscriber>> subscribers;
  int visits = 0;

  // While a loop walks over the subscribers, none is taken out.
  void ForgetLeft() {
    if (visits == 0)
      std::erase_if(subscribers, [](const auto& subscriber) { return !subscriber->isConnected; });
  }
};

Connection Subscriptions::Add(std::shared_ptr<Subscriber> subscriber) {
  if (!_state) _state = std::make_shared<State>();
  _state->ForgetLeft();
  _state->subscribers.push_back(subscriber);
  return Connection(std::shared_ptr<bool>(subscriber, &subscriber->isConnected));
}

void Subscriptions::ForEach(const std::function<void(const Subscriber&)>& visit) const {
  // This copy keeps the state alive if a visit destroys the Subscriptions.
  const auto state = _state;
  if (!state) return;
  struct Visiting {
    explicit Visiting(State& state) : state(state) { ++state.visits; }
    ~Visiting() {
      --state.visits;
      state.ForgetLeft();
    }
    State& state;
  };
  const Visiting visiting(*state);
  // Subscribers added during the walk wait for the next; an index survives the vector's growth.
  for (size_t i = 0, count = state->subscribers.size(); i < count; ++i) {
    const auto subscriber = state->subscribers[i];
    if (subscriber->isConnected) visit(*subscriber);
  }
}

}  // namespace engine
