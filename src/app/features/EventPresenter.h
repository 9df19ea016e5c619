#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "app/connection/CommandReply.h"
#include "engine/Event.h"
#include "engine/Ref.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

// What FeatureManagersContainer asks of each presenter.
class IEventPresenter {
 public:
  virtual ~IEventPresenter() = default;
  virtual void RequestInitialConfig() = 0;
  virtual void RequestConfig() = 0;
  // The server has answered once. After an error the feature counts as not running, so that the game starts.
  virtual bool IsInitialized() const = 0;
  // Another player has other states, and answers that were meant for the last one count no more.
  virtual void OnPlayerChanged() {}
  // The server may have changed it meanwhile. Until it has answered a question that was asked later, the state
  // may be shown, but nothing is offered, sold or played by it.
  virtual void MarkAsOld() {}
  virtual bool IsOld() const { return false; }

  // Where another project alone has the feature, its presenter asks nothing and never has a state.
  bool isInProject = true;
  // There was an error, and no new state since then: FeatureManagersContainer asks again.
  bool hasFailed = false;
  engine::Event<> OnError;
};

// What the server last said of a feature; it tests as false while the feature doesn't run. Who uses it then
// gets an error, which the game survives.
template <class T>
class StateOf : public std::shared_ptr<const T> {
 public:
  using std::shared_ptr<const T>::shared_ptr;
  StateOf(std::shared_ptr<const T> state) : std::shared_ptr<const T>(std::move(state)) {}

  const T& operator*() const { return *operator->(); }
  const T* operator->() const {
    if (const T* state = this->get()) return state;
    throw framework::InvalidOperationError("The feature doesn't run");
  }
};

// Knows what the server last said about a timed feature, such as a sale, and tells all who show it. A feature
// derives its own presenter and says there how it asks:
//
//   class GatchaEventPresenter : public EventPresenter<GatchaConfig> {
//     void GetConfigApi(OnConfig onSuccess, OnFailure onError) override {
//       _api.GetConfig(onSuccess, onError);
//     }
//
// Replies to its other commands go the same ways: SetState and ProcessError.
//
// Questions are numbered, and what they lead to in a server's answer is their state's number: an answer that
// comes after one to a later question changes nothing.
template <class T>
class EventPresenter : public engine::Object, public IEventPresenter {
 public:
  using State = StateOf<T>;
  using OnConfig = std::function<void(State)>;
  using OnFailure = std::function<void(const std::string& error)>;

  void RequestInitialConfig() override { RequestConfig(); }
  void RequestConfig() override { GetConfig(nullptr, nullptr); }
  virtual void RequestConfig(OnConfig onSuccess, OnFailure onError) {
    GetConfig(std::move(onSuccess), std::move(onError));
  }
  bool IsInitialized() const override { return _state || _isAnswered; }

  virtual const State& GetState() const { return _state; }
  const T& Now() const { return *GetState(); }  // an error while the feature doesn't run
  void SetState(State state) { SetState(std::move(state), TakeNumber()); }
  void SetState(State state, uint64_t number) {
    if (!isInProject || number < _stateNumber) return;
    _stateNumber = number;
    _state = std::move(state);
    if (!IsOld()) hasFailed = false;
    const State current = _state;
    OnStateReceived(current);
    engine::World::Current().Raise(OnStateChanged, current);
  }
  virtual void ResetState() { SetState(nullptr); }
  void OnPlayerChanged() override {
    _stateNumber = TakeNumber();
    MarkAsOld();
  }
  void MarkAsOld() override { _firstNewNumber = TakeNumber(); }
  bool IsOld() const override { return isInProject && _stateNumber < _firstNewNumber; }

  // What the player has taken isn't offered again before the server has told of it, also where that question
  // fails. The state isn't old by that: all else in it still is for them.
  void MarkAsTaken(const std::string& what) { _taken[what] = TakeNumber(); }
  bool IsTaken(const std::string& what) const {
    const auto taken = _taken.find(what);
    return taken != _taken.end() && _stateNumber < taken->second;
  }

  uint64_t TakeNumber() { return ++_lastNumber; }  // for what is asked now
  uint64_t StateNumber() const { return _stateNumber; }

  engine::Event<const State&> OnStateChanged;

 protected:
  // Answers by one of the two, once.
  virtual void GetConfigApi(OnConfig onSuccess, OnFailure onError) = 0;
  virtual void OnStateReceived(const State&) {}  // before all others hear of it
  virtual void ProcessError(const std::string& error) {
    framework::Log::Error(error);
    engine::World::Current().Raise(OnError);
  }

 private:
  void GetConfig(OnConfig onSuccess, OnFailure onError);

  State _state;
  uint64_t _stateNumber = 0, _lastNumber = 0;
  uint64_t _firstNewNumber = 0;  // an earlier state is old
  bool _isAnswered = false;
  std::map<std::string, uint64_t> _taken;  // the number of the first state that may know of it
};

template <class T>
void EventPresenter<T>::GetConfig(OnConfig onSuccess, OnFailure onError) {
  if (!isInProject) {
    _isAnswered = true;
    return CommandReply::Deliver(onSuccess, GetState());
  }
  const OnConfig onConfig = engine::IfAlive(this, [=, this, number = TakeNumber()](const State& state) {
    _isAnswered = true;
    engine::World::Current().Guard([&] { SetState(state, number); });
    CommandReply::Deliver(onSuccess, GetState());
  });
  const OnFailure onFailure = engine::IfAlive(this, [=, this](const std::string& error) {
    _isAnswered = true;
    CommandReply::Deliver(onError, error);
    ProcessError(error);
  });
  CommandReply::Succeeds([&] { GetConfigApi(onConfig, onFailure); }, onFailure);
}

class IExpirableEventState {
 public:
  virtual ~IExpirableEventState() = default;
  virtual int EndIn() const = 0;  // seconds
};

// Of a feature that ends at a time.
template <std::derived_from<IExpirableEventState> T>
class ExpirableEventPresenter : public EventPresenter<T> {};

}  // namespace app
