#pragma once

#include <concepts>
#include <memory>

#include "App.h"

// Fills a service container with all registrars that made themselves known when the program started:
//
//   static const bool known = AppCoreFiller::Add<BankServices>();
namespace framework::AppCoreFiller {

using MakeRegistrar = std::unique_ptr<IAppCoreServiceRegistrar> (*)();

bool Add(MakeRegistrar make);

template <std::derived_from<IAppCoreServiceRegistrar> Registrar>
bool Add() {
  return Add([]() -> std::unique_ptr<IAppCoreServiceRegistrar> { return std::make_unique<Registrar>(); });
}

App& RegisterAllServicesFromDomain(App& app);

}  // namespace framework::AppCoreFiller
