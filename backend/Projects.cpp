#include "Projects.h"

#include <algorithm>
#include <array>
#include <map>
#include <stdexcept>
#include <string>

namespace backend {

// From "backend/" on: a compiler's cache may shorten what stands before it in one file and not in another.
static std::string_view PathOf(std::source_location where) {
  const std::string_view path = where.file_name();
  const size_t root = path.rfind("backend/");
  return root == path.npos ? path : path.substr(root);
}

// By file; filled before main() begins, and never changed after.
static std::map<std::string_view, std::vector<Project>>& Files() {
  static std::map<std::string_view, std::vector<Project>> files;
  return files;
}

static constexpr std::array<std::string_view, 3> names{"velmora", "cobbleton", "duskwater"};

std::string_view NameOf(Project project) { return names.at(size_t(project)); }

Project ReadProject(std::string_view name) {
  const auto found = std::ranges::find(names, name);
  if (found == names.end()) throw std::invalid_argument("There is no project " + std::string(name));
  return Project(found - names.begin());
}

OnlyIn::OnlyIn(std::initializer_list<Project> projects, std::source_location where) {
  Files()[PathOf(where)] = projects;
}

bool IsIn(Project project, std::source_location where) {
  const auto file = Files().find(PathOf(where));
  return file == Files().end() || std::ranges::count(file->second, project) > 0;
}

}  // namespace backend
