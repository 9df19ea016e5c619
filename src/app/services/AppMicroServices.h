#pragma once

#include <string_view>

#include "framework/services/App.h"

// The container of the game's services. Code reaches them through ServiceProvider; a service joins them with
// a ServiceInitializer.
namespace app::AppMicroServices {

void Initialize();  // does nothing when the start has been asked for already
bool IsStarted();
bool IsInitialized();         // all services are there
framework::App& Container();  // starts it, if nobody has

template <class T>
framework::ServiceHandler<T> GetService(std::string_view name) {
  return Container().GetService<T>(name);
}
// No service before it is there. The question starts nothing.
template <class T>
typename framework::IServiceHandler<T>::Nullable TryGetService(std::string_view name) {
  if (!IsStarted()) return {};
  return GetService<T>(name)->GetInstanceNullable();
}

// Takes all services away, or those that need the named one; also in the middle of a start. The next
// Initialize makes them again.
void Reset();
void CleanupService(std::string_view name);

}  // namespace app::AppMicroServices
