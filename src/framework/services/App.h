#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/Event.h"
#include "engine/Ref.h"
#include "engine/Task.h"
#include "framework/values/Errors.h"

namespace framework {

class App;
struct Service;

// A plain value, such as an enumeration, as the instance of a service.
template <class T>
struct Boxed : engine::Object {
  explicit Boxed(T value) : value(std::move(value)) {}
  T value;
};

// Stands for a service that this build of the game doesn't have: the start goes on without it, and handles
// read as if it never came.
class AbsentService final : public engine::Object {};

class IServiceHandlerTypeInfo : public engine::Object {
 public:
  virtual const std::type_info& GetInstanceType() const = 0;
  bool IsInitialized() const;

 protected:
  friend class App;
  explicit IServiceHandlerTypeInfo(const Service& service) : _service(service) {}
  engine::Object* Instance() const;
  [[noreturn]] void ThrowMissing() const;
  [[noreturn]] void ThrowOther() const;
  virtual void NotifyInitialized() = 0;

 private:
  const Service& _service;
};

// The typed view of a named service. One may take and keep it before the service exists. T is the class or
// an interface of the service, or the type of a boxed value.
template <class T>
class IServiceHandler final : public IServiceHandlerTypeInfo {
 public:
  using Reference = std::conditional_t<std::is_class_v<T>, T&, T>;
  using Nullable = std::conditional_t<std::is_class_v<T>, T*, T>;

  Reference GetInstance() const {
    if (!IsInitialized()) ThrowMissing();
    if constexpr (std::is_class_v<T>)
      return *GetInstanceNullable();
    else
      return GetInstanceNullable();
  }
  Nullable GetInstanceNullable() const {
    if (!IsInitialized()) return {};
    if constexpr (std::is_class_v<T>) {
      if (T* instance = dynamic_cast<T*>(Instance())) return instance;
    } else {
      if (auto* box = dynamic_cast<Boxed<T>*>(Instance())) return box->value;
    }
    ThrowOther();
  }
  const std::type_info& GetInstanceType() const override { return typeid(T); }

  // Raised for services that report later; a service that is made at once is simply there.
  engine::Event<Reference> OnInitialized;

 private:
  friend class App;
  using IServiceHandlerTypeInfo::IServiceHandlerTypeInfo;
  void NotifyInitialized() override { OnInitialized.Fire(GetInstance()); }
};

template <class T>
using ServiceHandler = engine::Ref<IServiceHandler<T>>;

// What an initializer may do for its own service. The context may be kept.
class IAppContext {
 public:
  IAppContext() = default;

  App& GetApp() const { return *_app; }
  const std::string& Name() const;
  // Declares that the service needs the named one.
  void AddDependency(std::string_view name) const;
  template <class T>
  ServiceHandler<T> GetService(std::string_view name) const;
  // Reports the instance of an asynchronous service.
  void AddAsyncInitializedService(std::shared_ptr<engine::Object> instance) const;
  void RegisterServiceDataCleaner(std::function<void()> onCleanup) const;

 private:
  friend class App;
  IAppContext(App& app, Service& service) : _app(&app), _service(&service) {}

  App* _app = nullptr;
  Service* _service = nullptr;
};

class IServiceInitializer {
 public:
  virtual ~IServiceInitializer() = default;
  virtual void InquiryForDependencies(const IAppContext&) {}
};
class ISynchronousServiceInitializer : public IServiceInitializer {
 public:
  virtual std::shared_ptr<engine::Object> Initialize() = 0;
};
// The instance comes through IAppContext::AddAsyncInitializedService, at once or later.
class IAsyncServiceInitializer : public IServiceInitializer {
 public:
  virtual void InitializeAsync() = 0;
};

class IAppCoreServiceRegistrar {
 public:
  virtual ~IAppCoreServiceRegistrar() = default;
  virtual void RegisterServices(App& app) = 0;
};

class IAppServicesDump {
 public:
  virtual ~IAppServicesDump() = default;
  virtual void AppendGroup() = 0;
  virtual void AppendService(const std::string& name, bool async, const std::type_info* typeOfInstance,
                             const std::vector<std::string>& dependencies) = 0;
};

// One named service: who makes it, whom it needs, and its instance while there is one.
struct Service {
  std::string name;
  std::vector<Service*> dependencies = {};
  std::vector<Service*> references = {};  // services that need this one
  std::unique_ptr<ISynchronousServiceInitializer> synchronousInitializer = {};
  std::unique_ptr<IAsyncServiceInitializer> asyncInitializer = {};
  std::shared_ptr<engine::Object> instance = {};
  bool isAwaited = false;   // the maker was asked and has still to report
  int abandonedStarts = 0;  // broken off; their reports may still come
  std::function<void()> cleanupData = {};
  std::unique_ptr<IServiceHandlerTypeInfo> handler = {};

  bool HasInitializer() const { return synchronousInitializer || asyncInitializer; }
};

// Makes the long-lived services of the game in the order of their needs. Services are registered by name,
// ordered once by BakeInitialization, and started by Initialize, group by group: a group begins when the one
// before it is complete.
class App : public engine::Object {
 public:
  ~App() override;

  void AddServiceInitializer(std::string_view name,
                             std::unique_ptr<ISynchronousServiceInitializer> initializer);
  void AddServiceInitializer(std::string_view name, std::unique_ptr<IAsyncServiceInitializer> initializer);
  void AddAsyncInitializedService(std::string_view name, std::shared_ptr<engine::Object> instance);

  template <class T>
  ServiceHandler<T> GetService(std::string_view name) {
    Service& service = Find(name);
    if (!service.handler) service.handler.reset(new IServiceHandler<T>(service));
    if (auto* handler = dynamic_cast<IServiceHandler<T>*>(service.handler.get())) return handler;
    service.handler->ThrowOther();
  }

  bool HasInitializer(std::string_view name) const;

  void BakeInitialization();
  void Initialize();
  bool IsInitialized() const;
  std::vector<std::string> Awaited() const;  // names of services that hold up the start
  int GroupsCount() const { return int(_bakedInitialization.size()); }

  // Takes the instance of a service away, and before it those of all that need it.
  void CleanupService(std::string_view name);
  // Also breaks off a start that is under way.
  void CleanupAllServices();

  void MakeDump(IAppServicesDump& dump) const;

  engine::Event<const std::string& /*service*/, int /*index*/, int /*count*/, int /*group*/>
      OnAppInitializationProgress;
  engine::Event<> OnGroupProcessingBegin;
  engine::Event<> OnGroupProcessingEnd;

 private:
  friend class IAppContext;
  using GroupOfServices = std::vector<Service*>;
  struct Run {
    std::deque<const GroupOfServices*> waiting;
    const GroupOfServices* current = nullptr;
    bool isStartingGroup = false;
    int servicesCount = 0;
    int serviceIndex = 0;
    int groupIndex = 0;
  };

  Service& Find(std::string_view name);
  void InitNextGroups();
  void InitGroup(const std::shared_ptr<Run>& run);
  void InitServices(const GroupOfServices& group, const std::shared_ptr<Run>& run);
  static void Abandon(Service& service);
  void Clean(Service& service);
  void RequireBaked() const;
  static bool IsComplete(const GroupOfServices& group);

  std::vector<std::unique_ptr<Service>> _services;  // in the order in which they were first mentioned
  std::unordered_map<std::string_view, Service*> _servicesByName;
  bool _baked = false;
  std::vector<GroupOfServices> _bakedInitialization;
  std::shared_ptr<Run> _run;  // none when no start is under way
  std::vector<std::shared_ptr<engine::Object>> _cleaned;
};

template <class T>
ServiceHandler<T> IAppContext::GetService(std::string_view name) const {
  AddDependency(name);
  return _app->GetService<T>(name);
}

namespace ServiceHandlerExtension {

// The instance, or nothing (for a value: its default) without a handler or before there is one.
template <class T>
typename IServiceHandler<T>::Nullable TryGetInstance(const ServiceHandler<T>& handler) {
  if (!handler) return {};
  return handler->GetInstanceNullable();
}

//   co_await ServiceHandlerExtension::WaitForInitialization(purchases);
template <class T>
engine::Until WaitForInitialization(const ServiceHandler<T>& handler) {
  if (!handler) throw ArgumentNullError("handler");
  return engine::Until([handler] { return handler->IsInitialized(); });
}

}  // namespace ServiceHandlerExtension

}  // namespace framework
