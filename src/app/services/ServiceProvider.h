#pragma once

#include "AppMicroServices.h"
#include "ProjectType.h"
#include "engine/Task.h"

namespace app {

// A service by its name, and as what everybody sees it: a class, an interface of it (when folders below need
// the service, too), or the type of a plain value. It is a constant that stands beside the class:
//
//   namespace ServiceProvider {
//   inline constexpr Service<FriendsPresenter> friendsPresenter{"friendsPresenter"};
//   }
//
// and reads like a pointer:
//
//   ServiceProvider::userServices->IncreaseMoney(5);  // an error when it isn't there yet
//   if (auto* friends = ServiceProvider::friendsPresenter.Find()) friends->Update();
//   co_await ServiceProvider::userServices.WaitForInitialization();
//
// The first use starts the services.
template <class T>
class Service {
 public:
  using Handler = framework::IServiceHandler<T>;

  consteval explicit Service(const char* name) : _name(name) {}
  constexpr const char* Name() const { return _name; }

  typename Handler::Reference operator*() const { return GetHandler()->GetInstance(); }
  T* operator->() const { return &GetHandler()->GetInstance(); }
  // None (or the value's default) before the service is there, and when this build hasn't got it.
  typename Handler::Nullable Find() const { return GetHandler()->GetInstanceNullable(); }

  bool IsInitialized() const { return GetHandler()->IsInitialized(); }
  engine::Until WaitForInitialization() const {
    return framework::ServiceHandlerExtension::WaitForInitialization(GetHandler());
  }
  // For code that keeps it, or waits for OnInitialized.
  framework::ServiceHandler<T> GetHandler() const { return AppMicroServices::GetService<T>(_name); }

 private:
  const char* _name;
};

class ClientInfo;
class ICoroutineService;
class IServerConnection;
class NetworkStateProvider;
class ServerKeyValuePreferences;
class SettingsPrefab;
class SlotGlobalEvents;
class UserInfo;
class UserServices;

// The way of windows, features and scenes to the services.
namespace ServiceProvider {

inline constexpr Service<ProjectType> projectType{"projectType"};
inline constexpr Service<ICoroutineService> coroutineService{"coroutineService"};
inline constexpr Service<SettingsPrefab> settings{"settings"};
inline constexpr Service<SlotGlobalEvents> globalEvents{"globalEvents"};
inline constexpr Service<NetworkStateProvider> networkStateProvider{"networkStateProvider"};
inline constexpr Service<IServerConnection> serverConnection{"serverConnection"};
inline constexpr Service<ClientInfo> clientInfo{"clientInfo"};
inline constexpr Service<UserInfo> userInfo{"userInfo"};
inline constexpr Service<UserServices> userServices{"userServices"};
inline constexpr Service<ServerKeyValuePreferences> serverKeyValueStorage{"serverKeyValuePreferences"};

inline void Initialize() { AppMicroServices::Initialize(); }
inline bool IsInitialized() { return AppMicroServices::IsInitialized(); }
// Waits until all services are there, without starting them.
inline engine::Until WaitForInitialization() { return engine::Until(IsInitialized); }
engine::Until InitAndWaitForInitialization();
void Reset();  // makes all services anew

// Chooses the value that belongs to this project.
template <class T>
T ChooseForProject(T velmora, T cobbleton, T duskwater) {
  switch (*projectType) {
    case ProjectType::VelmoraSlots:
      return velmora;
    case ProjectType::CobbletonSlots:
      return cobbleton;
    case ProjectType::DuskwaterSlots:
      return duskwater;
    default:
      throw framework::OutOfRangeError("There is nothing for this project", "projectType");
  }
}
// Lets the game go on as another project after the next reset.
void SwitchProjectType(ProjectType target);

}  // namespace ServiceProvider

}  // namespace app
