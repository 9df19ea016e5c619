#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>

#include "app/connection/CommandReply.h"
#include "engine/Event.h"
#include "engine/Ref.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace app {

// What FeatureManagersContainer asks of each presenter.
class IEventPresenter {
 public:
  virtual ~IEventPresenter() = default;
  virtual void RequestInitialConfig() = 0;
  virtual void RequestConfig() = 0;
  // The server has answered once. After an error the feature counts as not running, so that the game starts.
  virtual bool IsInitialized() const = 0;

  engine::Event<> OnError;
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
template <class T>
class EventPresenter : public engine::Object, public IEventPresenter {
 public:
  using State = std::shared_ptr<const T>;  // none while the feature doesn't run
  using OnConfig = std::function<void(State)>;
  using OnFailure = std::function<void(const std::string& error)>;

  void RequestInitialConfig() override { RequestConfig(); }
  void RequestConfig() override { GetConfig(nullptr, nullptr); }
  virtual void RequestConfig(OnConfig onSuccess, OnFailure onError) {
    GetConfig(std::move(onSuccess), std::move(onError));
  }
  bool IsInitialized() const override { return _state || _isAnswered; }

  virtual const State& GetState() const { return _state; }
  void SetState(State state) {
    _state = std::move(state);
    const State current = _state;
    OnStateReceived(current);
    engine::World::Current().Raise(OnStateChanged, current);
  }
  virtual void ResetState() { SetState(nullptr); }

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
  bool _isAnswered = false;
};

template <class T>
void EventPresenter<T>::GetConfig(OnConfig onSuccess, OnFailure onError) {
  const OnConfig onConfig = engine::IfAlive(this, [=, this](const State& state) {
    _isAnswered = true;
    engine::World::Current().Guard([&] { SetState(state); });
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
