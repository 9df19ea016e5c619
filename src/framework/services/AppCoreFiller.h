#pragma once

#include <concepts>
#include <functional>

#include "App.h"

// Fills a service container with all registrars that made themselves known when the program started:
//
//   static const bool known = AppCoreFiller::Add<BankServices>();
namespace framework::AppCoreFiller {

bool Add(std::function<void(App&)> registerServices);

template <std::derived_from<IAppCoreServiceRegistrar> Registrar>
bool Add() {
  return Add([](App& app) { Registrar().RegisterServices(app); });
}

App& RegisterAllServicesFromDomain(App& app);

}  // namespace framework::AppCoreFiller
