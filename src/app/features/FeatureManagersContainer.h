#pragma once

#include <functional>
#include <memory>
#include <source_location>
#include <vector>

#include "EventPresenter.h"
#include "app/connection/IServerConnection.h"
#include "app/services/ServiceProvider.h"

namespace app {

class IPurchases;

// Holds the presenters of all timed features and asks for their states at once, so that the questions leave
// as one pack. Where one fails, it is asked for again until it is answered, and it alone.
//
//   if (auto* gatcha = FindPresenter<GatchaEventPresenter>()) ...
class FeatureManagersContainer : public engine::Object {
 public:
  explicit FeatureManagersContainer(IServerConnection& serverConnection);

  // No presenter when this build hasn't got the feature. Where only this project hasn't, it is there, but
  // has no state.
  template <class Presenter>
  Presenter* Get() const {
    for (const auto& presenter : _presenters)
      if (auto* one = dynamic_cast<Presenter*>(presenter.get())) return one;
    return nullptr;
  }
  // All that are of this kind, in the order of their places.
  template <class Presenter>
  std::vector<Presenter*> GetAll() const {
    std::vector<Presenter*> found;
    for (const auto& presenter : _presenters)
      if (auto* one = dynamic_cast<Presenter*>(presenter.get())) found.push_back(one);
    return found;
  }

  void FollowUser(UserServices& userServices);  // another player has other states
  void FollowPurchases(IPurchases& purchases);  // one may change any of them
  void InitializeAll();
  bool IsInitialized() const;

  void RequestNewState();
  // To be asked for by the next scene: they may be old by now.
  void MarkAsDirty() { _isDirty = true; }
  // They are old: the server has changed something that any of them may tell. See IEventPresenter.
  void MarkAsOld() { AskAll(&IEventPresenter::MarkAsOld); }
  void RequestNewStateIfDirty();
  void OnPurchaseRestored() { RequestNewState(); }

 private:
  void AskAll(void (IEventPresenter::*request)());
  void OnFailure(IEventPresenter& presenter);
  engine::Task<> AskFailedAgain();

  IServerConnection& _serverConnection;
  std::vector<std::shared_ptr<IEventPresenter>> _presenters;
  std::vector<IEventPresenter*> _eventPresenters;  // presenters to ask, in their order
  engine::Connections _connections;
  bool _isDirty = false;
  engine::TaskHandle _askingAgain;
  engine::Tasks _tasks;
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
  static constexpr int behindAll = 100;  // for several, in any order

  // The place is that among the questions to the server. Nobody else may have it, or the game doesn't start.
  PresenterInitializer(int place, Make make, std::source_location where = std::source_location::current());
};

namespace ServiceProvider {
inline constexpr Service<FeatureManagersContainer> featureManagersContainer{"featureManagers"};
}

// None also where the game has yet to make its presenters.
template <class Presenter>
Presenter* FindPresenter() {
  const auto* container = ServiceProvider::featureManagersContainer.Find();
  return container ? container->Get<Presenter>() : nullptr;
}

// The presenter of a feature: PresenterOf<VipStatusPresenter>().IsVip(). An error, which the game survives,
// where this build hasn't got the feature or its presenter couldn't be made.
template <class Presenter>
Presenter& PresenterOf() {
  if (auto* presenter = FindPresenter<Presenter>()) return *presenter;
  throw framework::InvalidOperationError("The game hasn't got this feature");
}

}  // namespace app
