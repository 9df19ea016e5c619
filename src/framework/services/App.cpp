/*
 * Collects named services, sorts them by their dependencies into groups and starts one group after
 * the other. Find makes an entry at the first mention of a name, until BakeInitialization closes
 * the set. Initialize puts the groups into a Run, and InitNextGroups moves it on, both at the
 * start and whenever an asynchronous service reports. Cleaning goes the other way, from the
 * dependents to what they need.
 */
#include "App.h"

#include <algorithm>
#include <ranges>

#include "TopologicalSort.h"
#include "engine/World.h"

namespace framework {

bool IServiceHandlerTypeInfo::IsInitialized() const {
  return _service.instance && !dynamic_cast<const AbsentService*>(_service.instance.get());
}
engine::Object* IServiceHandlerTypeInfo::Instance() const { return _service.instance.get(); }
void IServiceHandlerTypeInfo::ThrowMissing() const {
  throw InvalidOperationError("Service not initialized yet: " + _service.name);
}
void IServiceHandlerTypeInfo::ThrowOther() const {
  throw CastError("Service has another type: " + _service.name);
}

const std::string& IAppContext::Name() const { return _service->name; }
void IAppContext::AddDependency(std::string_view name) const {
  // The needed service may be registered later, since Find makes an entry for a new name. After
  // baking, an unknown name throws.
  Service& needed = _app->Find(name);
  // Each dependency is listed once, together with its way back in references, which Clean follows.
  if (std::ranges::count(_service->dependencies, &needed)) return;
  _service->dependencies.push_back(&needed);
  needed.references.push_back(_service);
}
void IAppContext::AddAsyncInitializedService(std::shared_ptr<engine::Object> instance) const {
  _app->AddAsyncInitializedService(_service->name, std::move(instance));
}
void IAppContext::RegisterServiceDataCleaner(std::function<void()> onCleanup) const {
  _service->cleanupData = std::move(onCleanup);
}

App::~App() {
  // Goes backwards so that a service is released before the ones it needs.
  for (const GroupOfServices& group : _bakedInitialization | std::views::reverse)
    for (Service* service : group | std::views::reverse) service->instance.reset();
}

Service& App::Find(std::string_view name) {
  if (const auto known = _servicesByName.find(name); known != _servicesByName.end()) return *known->second;
  if (_baked)
    throw InvalidOperationError("Initialization sequence already baked, so you can't add new service");
  Service& service = *_services.emplace_back(new Service{std::string(name)});
  // The key is a view of the name inside the service. It stays valid because the service lives on
  // the heap and doesn't move when the vector grows; the name must not change.
  return *(_servicesByName[service.name] = &service);
}

static void RequireNew(const Service& service) {
  if (service.instance)
    throw InvalidOperationError("Trying to add service initializer to initialized service");
  if (service.HasInitializer()) throw InvalidOperationError("Trying to change service initializer");
}

static void RequireInitializer(const Service& service) {
  if (!service.HasInitializer())
    throw InvalidOperationError("Service does not have registered initializer: " + service.name);
}

void App::AddServiceInitializer(std::string_view name,
                                std::unique_ptr<ISynchronousServiceInitializer> initializer) {
  Service& service = Find(name);
  RequireNew(service);
  service.synchronousInitializer = std::move(initializer);
  // The initializer names its needs here, which may add further services while this one is being
  // registered.
  service.synchronousInitializer->InquiryForDependencies(IAppContext(*this, service));
}

void App::AddServiceInitializer(std::string_view name,
                                std::unique_ptr<IAsyncServiceInitializer> initializer) {
  Service& service = Find(name);
  RequireNew(service);
  service.asyncInitializer = std::move(initializer);
  service.asyncInitializer->InquiryForDependencies(IAppContext(*this, service));
}

void App::AddAsyncInitializedService(std::string_view name, std::shared_ptr<engine::Object> instance) {
  Service& service = Find(name);
  if (!instance) throw ArgumentNullError("instance");
  // A start that was broken off may still report. That report is counted off and dropped, unless a
  // new start is awaited: after one abandoned start the count goes from 1 to 0 and the instance is
  // ignored.
  if (service.abandonedStarts > 0 && !service.isAwaited) {
    --service.abandonedStarts;
    return;
  }
  if (service.instance) throw InvalidOperationError("Service already initialized");
  service.instance = std::move(instance);
  service.isAwaited = false;
  // The instance is in place before listeners hear of it, so they can read it through the handler.
  // An AbsentService raises no event.
  if (service.handler && service.handler->IsInitialized())
    engine::World::Current().Guard([&] { service.handler->NotifyInitialized(); });
  // This report may have completed the current group, and then the next one starts from here.
  InitNextGroups();
}

bool App::HasInitializer(std::string_view name) const {
  // Looks the name up directly, because Find would add an unknown one or throw after baking.
  const auto known = _servicesByName.find(name);
  return known != _servicesByName.end() && known->second->HasInitializer();
}

void App::BakeInitialization() {
  std::vector<Service*> services;
  for (const auto& service : _services) services.push_back(service.get());
  // Services with fewer dependencies come first, and those with equally many keep the order in
  // which they were first mentioned.
  std::ranges::stable_sort(services, {}, [](const Service* service) { return service->dependencies.size(); });

  const auto dependencies = [](const Service* service) -> const auto& { return service->dependencies; };
  services = TopologicalSort::Sort(services, dependencies, [](const Service* service, const auto&) {
    throw InvalidOperationError("Cycle detected with service: " + service->name);
  });
  // A service that was only named as a dependency has no initializer and stops the baking here,
  // unless its instance was already given. The baked flag is set last, so a failure leaves it
  // unset.
  for (const Service* service : services)
    if (!service->instance) RequireInitializer(*service);
  _bakedInitialization = TopologicalSort::MakeGroups(
      services, dependencies, [](const Service* service) { return service->asyncInitializer != nullptr; });
  _baked = true;
}

void App::RequireBaked() const {
  if (!_baked) throw InvalidOperationError("Initialization sequence not baked");
}

bool App::IsComplete(const GroupOfServices& group) {
  return std::ranges::all_of(group, [](const Service* service) { return service->instance != nullptr; });
}

// With no services at all this is true once baked, and false before.
bool App::IsInitialized() const { return _baked && std::ranges::all_of(_bakedInitialization, IsComplete); }

std::vector<std::string> App::Awaited() const {
  std::vector<std::string> names;
  if (_run && _run->current)
    for (const Service* service : *_run->current)
      if (!service->instance) names.push_back(service->name);
  return names;
}

void App::Initialize() {
  RequireBaked();
  if (_run) throw InvalidOperationError("Initialization already in progress");
  _run = std::make_shared<Run>();
  for (const GroupOfServices& group : _bakedInitialization) {
    // Complete groups are skipped only at the front. With groups of 2, 3 and 1 services of which
    // just the middle one is incomplete, the last two are queued and the count is 4.
    if (_run->waiting.empty() && IsComplete(group)) continue;
    _run->waiting.push_back(&group);
    _run->servicesCount += int(group.size());
  }
  InitNextGroups();
}

void App::InitNextGroups() {
  // A service may report while its group is still being started, which leads back here. The flag
  // then holds the next group until the loop in InitServices has ended.
  while (_run && !_run->isStartingGroup && (!_run->current || IsComplete(*_run->current))) {
    if (_run->waiting.empty())
      _run.reset();
    else
      InitGroup(std::shared_ptr(_run));
  }
}

void App::InitGroup(const std::shared_ptr<Run>& run) {
  const GroupOfServices& group = *run->waiting.front();
  run->waiting.pop_front();
  run->current = &group;
  run->isStartingGroup = true;
  // Runs after a failure too, so that each begin is followed by its end. The flag is cleared
  // before listeners are called.
  const auto end = [&] {
    run->isStartingGroup = false;
    engine::World::Current().Raise(OnGroupProcessingEnd);
  };
  try {
    engine::World::Current().Raise(OnGroupProcessingBegin);
    InitServices(group, run);
  } catch (...) {
    end();
    throw;
  }
  end();
}

// A service may break the start off from in here.
void App::InitServices(const GroupOfServices& group, const std::shared_ptr<Run>& run) {
  const int groupId = run->groupIndex++;
  for (Service* service : group) {
    // Another run or none means that the start was broken off, so the rest of the group isn't
    // begun.
    if (_run != run) return;
    // Progress is raised before the check for an instance, so services that are already there
    // count as well and the index can reach the total.
    engine::World::Current().Raise(OnAppInitializationProgress, service->name, ++run->serviceIndex,
                                   run->servicesCount, groupId);
    if (service->instance) continue;
    RequireInitializer(*service);
    if (service->asyncInitializer) {
      // Set before the call, because the service may report from inside it and the report clears
      // the flag.
      service->isAwaited = true;
      service->asyncInitializer->InitializeAsync();
    } else {
      auto instance = service->synchronousInitializer->Initialize();
      if (!instance) throw InvalidOperationError("Service initializer gave no instance: " + service->name);
      // If the start was broken off during Initialize, the new instance is dropped instead of
      // appearing after the cleanup.
      if (_run == run) service->instance = std::move(instance);
    }
  }
}

void App::CleanupService(std::string_view name) {
  RequireBaked();
  Clean(Find(name));
}

void App::CleanupAllServices() {
  RequireBaked();
  // The run is taken away first, which stops a loop in InitServices that may be further up the
  // stack. Only the current group can have services that are still awaited.
  if (const auto run = std::exchange(_run, nullptr); run && run->current)
    for (Service* service : *run->current) Abandon(*service);
  for (const GroupOfServices& group : _bakedInitialization)
    for (Service* service : group) Clean(*service);
}

// What the service has begun ends here, too.
void App::Abandon(Service& service) {
  if (!std::exchange(service.isAwaited, false)) return;
  ++service.abandonedStarts;
  if (service.cleanupData) service.cleanupData();
}

void App::Clean(Service& service) {
  // Also ends the repeated visits when several paths lead to one service. If C needs B and B needs
  // A, cleaning A takes C, B and A in this order, and later calls for B and C return here.
  if (!service.instance) return;
  for (Service* dependent : service.references) Clean(*dependent);
  if (service.cleanupData) service.cleanupData();
  // The service may be the very one that asked for its end, so it lives until the next frame.
  _cleaned.push_back(std::exchange(service.instance, nullptr));
  engine::World::Current().Post(engine::IfAlive(this, [this] { _cleaned.clear(); }));
}

void App::MakeDump(IAppServicesDump& dump) const {
  RequireBaked();
  for (const GroupOfServices& group : _bakedInitialization) {
    dump.AppendGroup();
    for (const Service* service : group) {
      std::vector<std::string> dependencies;
      for (const Service* dependency : service->dependencies) dependencies.push_back(dependency->name);
      // The type comes from the handler, so it is null for a service whose handler nobody has
      // asked for.
      dump.AppendService(service->name, service->asyncInitializer != nullptr,
                         service->handler ? &service->handler->GetInstanceType() : nullptr, dependencies);
    }
  }
}

}  // namespace framework
