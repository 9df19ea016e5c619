#pragma once

#include <map>
#include <string>

#include "engine/SceneObject.h"

namespace engine {

// Makes a plain stand-in for content that nobody has drawn yet: the component itself, a label for each text
// it links to, a box for each other object or component, and a button for each of its operations, called like
// it. All can be seen and pressed. Counts ("namespace::Class.member") go before those of the hints.
Component& MakeWireframe(const TypeInfo& type, SceneObject& object,
                         const std::map<std::string, int>& counts = {});

}  // namespace engine
