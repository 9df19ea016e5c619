#pragma once

#include <set>
#include <vector>

#include "app/accounts/SocialNetworkArgs.h"
#include "engine/SceneObject.h"

namespace ui {

// What belongs to one network in a window, such as its button or its icon.
struct SocialNetworkObjectsGroup {
  app::SocialNetworkNames name = app::SocialNetworkNames::FB;
  std::vector<engine::Ref<engine::SceneObject>> objects;
  DESCRIBE(SocialNetworkObjectsGroup, (), name, objects)
};

inline void ShowOnly(const std::set<app::SocialNetworkNames>& networks,
                     const std::vector<SocialNetworkObjectsGroup>& groups) {
  for (const auto& group : groups)
    for (const auto& object : group.objects) object->SetActive(networks.contains(group.name));
}

}  // namespace ui
