#pragma once

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace app {

// One code base plays three games.
enum class ProjectType { Undefined, VelmoraSlots, CobbletonSlots, DuskwaterSlots };
DESCRIBE_ENUM(ProjectType, Undefined, VelmoraSlots, CobbletonSlots, DuskwaterSlots)

// The setting that tells which of them this is. Settings can be read before there are any services.
class ProjectTypeHolder : public engine::Object {
 public:
  static ProjectTypeHolder& Load();

  ProjectType projectType = ProjectType::Undefined;
  DESCRIBE(ProjectTypeHolder, (), projectType)
};

}  // namespace app
