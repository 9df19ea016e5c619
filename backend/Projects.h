#pragma once

#include <initializer_list>
#include <source_location>
#include <string_view>
#include <vector>

namespace backend {

// Three games share the rules of their slots, and this server. A run of it serves one of them.
enum class Project { Velmora, Cobbleton, Duskwater };
Project ReadProject(std::string_view name);  // "cobbleton"; an error for an unknown one
std::string_view NameOf(Project project);

// Tells which projects have what a file adds to the server; the file begins with it. What has none is in all
// three.
//
//   static const OnlyIn projects{Project::Velmora};
class OnlyIn {
 public:
  OnlyIn(std::initializer_list<Project> projects,
         std::source_location where = std::source_location::current());
};
bool IsIn(Project project, std::source_location where);

// What files add to the server, each for its own projects. It is filled before main() begins, and never
// changed after.
template <class T>
class Added {
 public:
  void Add(T what, std::source_location where) { _all.push_back({what, where}); }
  std::vector<T> In(Project project) const {
    std::vector<T> found;
    for (const auto& [what, where] : _all)
      if (IsIn(project, where)) found.push_back(what);
    return found;
  }

 private:
  struct One {
    T what;
    std::source_location where;
  };
  std::vector<One> _all;
};

}  // namespace backend
