#include "Projects.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "GameConstants.h"
#include "engine/World.h"
#include "engine/content/ContentOver.h"

namespace app {

namespace {

struct Folder {
  std::string_view path;
  std::vector<ProjectType> projects;
};

// Filled before main() begins, and never changed after.
std::vector<Folder>& Folders() {
  static std::vector<Folder> folders;
  return folders;
}

// From "src/" on: a compiler's cache may shorten what stands before it in one file and not in another.
std::string_view PathOf(std::source_location where) {
  const std::string_view path = where.file_name();
  const size_t root = path.rfind("src/");
  return root == path.npos ? path : path.substr(root);
}

}  // namespace

OnlyIn::OnlyIn(std::initializer_list<ProjectType> projects, std::source_location where) {
  const std::string_view path = PathOf(where);
  Folders().push_back({path.substr(0, path.rfind('/') + 1), projects});
}

bool IsInProject(std::source_location where) {
  return std::ranges::all_of(Folders(), [path = PathOf(where)](const Folder& folder) {
    return !path.starts_with(folder.path) || std::ranges::count(folder.projects, CurrentProject()) > 0;
  });
}

// Tutorials ask ten times a second, and looking for an asset takes memory.
static const engine::PerWorld<engine::Ref<ProjectTypeHolder>> heldProject;

ProjectType CurrentProject() {
  engine::Ref<ProjectTypeHolder>& holder = *heldProject;
  if (!holder) holder = engine::World::Current().assets.Find<ProjectTypeHolder>("ProjectTypeHolder");
  return holder ? holder->projectType : ProjectType::VelmoraSlots;
}

std::unique_ptr<engine::Content> OpenContent(const std::string& project) {
  return engine::PutOver(engine::OpenFolder("content"), engine::OpenFolder("content/projects/" + project));
}

LobbyScene LobbyOf(ProjectType project) {
  if (project == ProjectType::CobbletonSlots) return {std::string(GameConstants::LOBBY_MAP_X), "lobby-x"};
  if (project == ProjectType::DuskwaterSlots)
    return {std::string(GameConstants::LOBBY_Y), "duskwaterslots/park"};
  return {std::string(GameConstants::LOBBY), "lobby"};
}

}  // namespace app
