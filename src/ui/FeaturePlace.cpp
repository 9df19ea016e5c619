#include "FeaturePlace.h"

#include <map>
#include <set>

#include "engine/SceneObject.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;

REGISTER(FeaturePlace)

// By place; filled before main() begins, and never changed after.
static std::map<std::string, std::set<std::string>>& AllParts() {
  static std::map<std::string, std::set<std::string>> parts;
  return parts;
}

PartOfPlace::PartOfPlace(const std::string& place, const std::string& templateName) {
  AllParts()[place].insert(templateName);
}

void FeaturePlace::OnCreate() {
  const auto parts = AllParts().find(place);
  if (parts == AllParts().end()) return;
  for (const std::string& name : parts->second) {
    if (const auto model = GetWorld().assets.Find<SceneObject>(name))
      model->Clone(Owner());
    else
      framework::Log::Error("There is no template " + name + " for " + place);
  }
}

}  // namespace ui
