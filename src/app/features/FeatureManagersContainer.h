#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "EventPresenter.h"
#include "app/connection/IServerConnection.h"
#include "app/services/ServiceProvider.h"

namespace app {

// Holds the presenters of all timed features and asks for their states at once, so that the questions leave
// as one pack.
//
//   if (auto* gatcha = ServiceProvider::featureManagersContainer->Get<GatchaEventPresenter>()) ...
class FeatureManagersContainer : public engine::Object {
 public:
  explicit FeatureManagersContainer(IServerConnection& serverConnection);

  // No presenter when this build hasn't got the feature.
  template <class Presenter>
  Presenter* Get() const {
    for (const auto& presenter : _presenters)
      if (auto* found = dynamic_cast<Presenter*>(presenter.get())) return found;
    return nullptr;
  }

  void FollowUser(UserServices& userServices);  // another player has other states
  void InitializeAll();
  bool IsInitialized() const;

  void RequestNewState();
  // The states may be old by now, or one of them couldn't be had.
  void MarkAsDirty() { _isDirty = true; }
  void RequestNewStateIfDirty();
  void OnPurchaseRestored() { RequestNewState(); }

 private:
  void AskAll(void (IEventPresenter::*request)());

  IServerConnection& _serverConnection;
  std::vector<std::shared_ptr<IEventPresenter>> _presenters;
  std::vector<IEventPresenter*> _eventPresenters;  // presenters to ask, in their order
  engine::Connections _connections;
  bool _isDirty = false;
};

// Adds a feature's presenter to the game. The initializer stands in the presenter's .cpp; all services that
// the presenters need are there by then:
//
//   static const PresenterInitializer gatcha(1, [] {
//     return std::make_shared<GatchaEventPresenter>(*ServiceProvider::serverConnection);
//   });
class PresenterInitializer {
 public:
  using Make = std::function<std::shared_ptr<IEventPresenter>()>;
  static constexpr int isNotAsked = 0;

  // The place is that among the questions to the server.
  PresenterInitializer(int place, Make make);
};

namespace ServiceProvider {
inline constexpr Service<FeatureManagersContainer> featureManagersContainer{"featureManagers"};
}

}  // namespace app
