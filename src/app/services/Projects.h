#pragma once

#include <initializer_list>
#include <memory>
#include <source_location>
#include <string>

#include "ProjectType.h"
#include "engine/Assets.h"

namespace app {

// Tells which projects have a feature, for all that its folder, and those below it, add to the game:
//
//   static const app::OnlyIn projects{app::ProjectType::DuskwaterSlots};
//
// It stands once, in any .cpp of the folder but a test. What has none is in all three.
class OnlyIn {
 public:
  OnlyIn(std::initializer_list<ProjectType> projects,
         std::source_location where = std::source_location::current());
};

// For what takes registrations: whether this project has what was registered there. The place is that
// registration's last argument, `std::source_location where = std::source_location::current()`. It can't be
// asked before main() begins.
bool IsInProject(std::source_location where);

// Also for code that runs before there are services. Without content it is the first one. Where only a value
// differs, ServiceProvider::ChooseForProject has it.
ProjectType CurrentProject();

// What all three games show, under what "content/projects/cobbleton" has in its place.
std::unique_ptr<engine::Content> OpenContent(const std::string& project);

// Each project has a lobby of its own. Content and code of all three call it "Lobby".
struct LobbyScene {
  std::string name, bundle;
};
LobbyScene LobbyOf(ProjectType project);

}  // namespace app
