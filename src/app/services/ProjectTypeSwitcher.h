#pragma once

#include <memory>

#include "ProjectType.h"

namespace app {

// What else must change when the game goes on as another project. A registered class gets its call then:
//
//   static const bool known = ProjectTypeSwitcher::Register<MapSwitcher>();
class ProjectTypeSwitcher {
 public:
  virtual ~ProjectTypeSwitcher() = default;
  virtual void SwitchToVelmoraSlots() = 0;
  virtual void SwitchToCobbletonSlots() = 0;
  virtual void SwitchToDuskwaterSlots() = 0;

  static void SwitchProjectType(ProjectType projectType);

  template <class Switcher>
  static bool Register() {
    return Register([]() -> std::unique_ptr<ProjectTypeSwitcher> { return std::make_unique<Switcher>(); });
  }

 private:
  using Make = std::unique_ptr<ProjectTypeSwitcher> (*)();
  static bool Register(Make make);
};

}  // namespace app
