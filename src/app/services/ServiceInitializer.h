#pragma once

#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <tuple>
#include <vector>

#include "ServiceProvider.h"

namespace app {

// The services that must be there before another one is made.
template <class... T>
struct Needs {
  constexpr explicit Needs(Service<T>... services) : services(services...) {}
  std::tuple<Service<T>...> services;
};

// Adds a service to the game, with a function that makes it. The initializer stands in the .cpp of the
// service, and nowhere else is it mentioned:
//
//   static const ServiceInitializer friendsPresenterInitializer(
//       ServiceProvider::friendsPresenter,
//       Needs(ServiceProvider::serverConnection, ServiceProvider::socialNetworkManager),
//       [](Ref<IServerConnection> connection, Ref<SocialNetworkManager> networks) {
//         return std::make_shared<FriendsPresenter>(connection, networks);
//       });
//
// The function gets what it needs in the same order: a link to each, empty when this build hasn't got it, or
// a plain value. One that takes time is a task; whoever needs the service waits for it, and a reset stops it.
// After an error it runs again, for the game can't start without.
//
//   [](Ref<IServerConnection> connection) static -> Task<std::shared_ptr<Friends>> {
//     Answer<JsonObject> answer;
//     connection->CallWithSession("friends.get", {}, answer.Success(), answer.Failure());
//     co_return std::make_shared<Friends>(co_await answer);
//   }
class ServiceInitializer {
 public:
  template <class T, class... Needed, class Make>
  ServiceInitializer(Service<T> service, Needs<Needed...> needs, Make make,
                     std::source_location where = std::source_location::current());

 private:
  using Instance = std::shared_ptr<engine::Object>;
  using Names = std::vector<std::string>;

  friend void AddAbsentServices(framework::App& services);
  static void AddTo(framework::App& app, const std::string& name, Names needs,
                    std::function<Instance()> make);
  static void AddTo(framework::App& app, const std::string& name, Names needs,
                    std::function<engine::Task<Instance>()> make);
  static void Register(std::function<void(framework::App&)> addTo, std::source_location where);

  template <class T>
  static auto Link(Service<T> service) {
    if constexpr (std::is_class_v<T>)
      return engine::Ref<T>(service.Find());
    else
      return service.Find();
  }
  template <class T, class Made>
  static Instance Box(Made made) {
    if constexpr (std::is_class_v<T>) {
      static_assert(std::derived_from<typename Made::element_type, T>, "It makes another service");
      return made;
    } else {
      return std::make_shared<framework::Boxed<T>>(made);
    }
  }
  template <class T, class Made>
  static engine::Task<Instance> BoxLater(engine::Task<Made> task) {
    co_return Box<T>(co_await task);
  }
  template <class>
  static constexpr bool isTask = false;
  template <class Made>
  static constexpr bool isTask<engine::Task<Made>> = true;
};

template <class T, class... Needed, class Make>
ServiceInitializer::ServiceInitializer(Service<T> service, Needs<Needed...> needs, Make make,
                                       std::source_location where) {
  const auto names = std::apply([](auto... needed) { return Names{needed.Name()...}; }, needs.services);
  const auto call = [needs, make] {
    return std::apply([&](auto... needed) { return make(Link(needed)...); }, needs.services);
  };
  const auto addTo = [=](framework::App& app) {
    if constexpr (isTask<decltype(call())>)
      AddTo(app, service.Name(), names, std::function([call] { return BoxLater<T>(call()); }));
    else
      AddTo(app, service.Name(), names, std::function([call] { return Box<T>(call()); }));
  };
  Register(addTo, where);
}

}  // namespace app
