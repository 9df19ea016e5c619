/*
 * Creates the registered presenters and decides when they ask the server for their states. Static
 * PresenterInitializer objects fill a list ordered by place, and the container's constructor makes
 * the presenters from it. At the start they are asked once, and the container is handed out when
 * those that are asked have been answered. Later a change of player, a login to a network or a
 * purchase leads to a new round, while failed questions are repeated by a task of their own.
 */
#include "FeatureManagersContainer.h"

#include <algorithm>
#include <map>

#include "app/accounts/ISocialNetworkManager.h"
#include "app/player/ClientInfo.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ICoroutineService.h"
#include "app/services/Projects.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/shop/IPurchases.h"
#include "engine/World.h"

namespace app {

namespace {

struct Initializer {
  PresenterInitializer::Make make;
  std::source_location where;
};

}  // namespace

using Initializers = std::multimap<int, Initializer>;  // by their places

// Filled before main() and only read afterwards.
static Initializers& AllInitializers() {
  // Made on first use, because the static objects that register here live in several source files
  // whose order of construction isn't fixed.
  static Initializers initializers;
  return initializers;
}

PresenterInitializer::PresenterInitializer(int place, Make make, std::source_location where) {
  // Places fix the order of asking, so they must be unique; only isNotAsked and behindAll may be
  // shared. As this runs before main(), the exception ends the program at its start.
  if (place != isNotAsked && place != behindAll && AllInitializers().contains(place))
    throw std::logic_error("Two presenters have place " + std::to_string(place));
  AllInitializers().emplace(place, Initializer{std::move(make), where});
}

FeatureManagersContainer::FeatureManagersContainer(IServerConnection& serverConnection)
    : _serverConnection(serverConnection) {
  for (const auto& [place, initializer] : AllInitializers()) {
    // An initializer that throws costs only its own presenter; the loop goes on with the next.
    engine::World::Current().Guard([&] {
      _presenters.push_back(initializer.make());
      IEventPresenter& presenter = *_presenters.back();
      // Must be set before the first question, for a presenter outside its project then answers
      // itself and sends nothing.
      presenter.isInProject = IsInProject(initializer.where);
      _connections += presenter.OnError.Connect([this, &presenter] { OnFailure(presenter); });
      // Presenters that are left out here don't hold up the start and take no part in the rounds,
      // but they still hear of a new player and are asked again after a failure.
      if (place != PresenterInitializer::isNotAsked) _eventPresenters.push_back(&presenter);
    });
  }
}

void FeatureManagersContainer::FollowUser(UserServices& userServices) {
  // The presenters are told of the new player before the first one asks. OnPlayerChanged takes a
  // number, and an answer to a question with a lower one would be dropped.
  const auto refresh = [this](const SlotUserProfile&) {
    for (const auto& presenter : _presenters)
      engine::World::Current().Guard([&] { presenter->OnPlayerChanged(); });
    MarkAsDirty();
    RequestNewStateIfDirty();
  };
  _connections += userServices.OnUserChanged.Connect(refresh);
  _connections += userServices.OnUserInitialized.Connect(refresh);
  // The network that the player has just connected may bring offers of its own.
  if (const auto events = ServiceProvider::globalEvents.Find())
    _connections += events->OnUserLoggedIn.Connect([this](const auto&) { RequestNewState(); });
}

// Whoever hears of the purchase may still be at work on it. A booster among what was bought is asked for
// apart, for its presenter asks only once.
void FeatureManagersContainer::FollowPurchases(IPurchases& purchases) {
  _connections += purchases.OnPurchaseSuccess.Connect([this](const std::string&) {
    MarkAsOld();
    MarkAsDirty();
    // IfAlive drops the call if the container is gone by the time it runs.
    engine::World::Current().Post(engine::IfAlive(this, &FeatureManagersContainer::RequestNewStateIfDirty));
    engine::World::Current().Post([] { IRewardsUI::Current().Refresh(ResourceType::X2Exp); });
  });
}

// A presenter that fails doesn't keep the others from asking.
void FeatureManagersContainer::AskAll(void (IEventPresenter::*request)()) {
  for (IEventPresenter* presenter : _eventPresenters)
    engine::World::Current().Guard([&] { (presenter->*request)(); });
}

void FeatureManagersContainer::InitializeAll() { AskAll(&IEventPresenter::RequestInitialConfig); }

// A failed question counts as answered too, so being offline doesn't block the start. With no
// presenters to ask this is true at once.
bool FeatureManagersContainer::IsInitialized() const {
  return std::ranges::all_of(_eventPresenters, &IEventPresenter::IsInitialized);
}

void FeatureManagersContainer::RequestNewState() {
  const CommandsInOnePack pack(_serverConnection);
  // Cleared before asking, so that a change that is marked during the round isn't lost.
  _isDirty = false;
  AskAll(&IEventPresenter::RequestConfig);
}

void FeatureManagersContainer::OnFailure(IEventPresenter& presenter) {
  presenter.hasFailed = true;
  // One task serves all failures: while it runs, a further one only sets its flag, which the loop
  // sees on its next pass.
  if (!_askingAgain.IsRunning()) _askingAgain = _tasks.Run(AskFailedAgain());
}

// Whoever shows or offers something waits for its state, so a question that fails mustn't be the last.
engine::Task<> FeatureManagersContainer::AskFailedAgain() {
  constexpr double firstPause = 3, longestPause = 30;
  const auto hasFailed = [](const auto& presenter) { return presenter->hasFailed; };
  // The pauses are 3, 6, 12, 24 and then 30 seconds. The flag falls only with a new state, so a
  // presenter whose answer is still on its way is asked again.
  for (double pause = firstPause; std::ranges::any_of(_presenters, hasFailed);
       pause = std::min(pause * 2, longestPause)) {
    co_await engine::RealSeconds(pause);
    // Created after the pause, so that the pack isn't held open while the task sleeps.
    const CommandsInOnePack pack(_serverConnection);
    for (const auto& presenter : _presenters | std::views::filter(hasFailed))
      engine::World::Current().Guard([&] { presenter->RequestConfig(); });
  }
}

// RequestNewState clears the flag, so when several purchases have each posted this call, the later
// ones find nothing left to do.
void FeatureManagersContainer::RequestNewStateIfDirty() {
  if (_isDirty) RequestNewState();
}

// The presenters take what else they need from the ServiceProvider.
static const ServiceInitializer featureManagersInitializer(
    ServiceProvider::featureManagersContainer,
    Needs(ServiceProvider::serverConnection, ServiceProvider::userServices, ServiceProvider::projectType,
          ServiceProvider::globalEvents, ServiceProvider::clientInfo, ServiceProvider::coroutineService,
          ServiceProvider::socialNetworkManager, ServiceProvider::purchasesInterface),
    [](engine::Ref<IServerConnection> connection, engine::Ref<UserServices> userServices,
       auto...) static -> engine::Task<std::shared_ptr<FeatureManagersContainer>> {
      const auto container = std::make_shared<FeatureManagersContainer>(*connection);
      container->FollowUser(*userServices);
      container->FollowPurchases(IPurchases::Current());
      container->InitializeAll();
      co_await engine::Until([container] { return container->IsInitialized(); });
      co_return container;
    });

}  // namespace app
