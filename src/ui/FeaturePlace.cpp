/*
 * Fills a place in the scene with copies of the templates registered for it. PartOfPlace objects
 * enter the templates in a shared table; a place, once enabled, waits for the services if need be
 * and then clones its own, one time only.
 */
#include "FeaturePlace.h"

#include <algorithm>
#include <map>

#include "app/services/Projects.h"
#include "app/services/ServiceProvider.h"
#include "engine/SceneObject.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;

REGISTER(FeaturePlace)

// Where each template was registered, by place; filled before main() begins, and never changed after.
using Parts = std::map<std::string, std::source_location>;
static std::map<std::string, Parts>& AllParts() {
  // Built at the first call, so registrations from static objects elsewhere work in whatever order
  // these are constructed.
  static std::map<std::string, Parts> parts;
  return parts;
}

PartOfPlace::PartOfPlace(const std::string& place, const std::string& templateName,
                         std::source_location where) {
  // If a name is registered twice for a place, the first entry stays.
  AllParts()[place].emplace(templateName, where);
}

void FeaturePlace::OnEnable() {
  if (_isFilled) return;
  if (app::ServiceProvider::IsInitialized())
    Fill();
  else
    Run(FillOnceServicesStand());
}

Task<> FeaturePlace::FillOnceServicesStand() {
  co_await app::ServiceProvider::WaitForInitialization();
  Fill();
}

void FeaturePlace::Fill() {
  _isFilled = true;
  const auto parts = AllParts().find(place);
  if (parts == AllParts().end()) return;
  std::vector<std::string> names;
  for (const auto& [name, where] : parts->second)
    if (app::IsInProject(where)) names.push_back(name);
  // Names missing from order go last, alphabetically, since the map yields them sorted and the
  // sort is stable: A, B, C with the order C, A become C, A, B.
  std::ranges::stable_sort(names, {}, [this](const auto& name) { return std::ranges::find(order, name); });
  for (const std::string& name : names) {
    if (const auto model = GetWorld().assets.Find<SceneObject>(name))
      model->Clone(Owner());
    else
      framework::Log::Error("There is no template " + name + " for " + place);
  }
}

}  // namespace ui
