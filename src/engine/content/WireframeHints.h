#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Ref.h"
#include "engine/TypeInfo.h"

namespace engine {

// What classes can't tell of themselves when a wireframe is made of them: settings/Wireframe.json. Classes
// may be named without their namespaces.
class WireframeHints : public Object {
 public:
  std::map<std::string, int> counts;                           // of objects in a list: "MessageBox.rows"
  std::map<std::string, std::string> classes;                  // the one to make where a link wants another
  std::map<std::string, std::vector<std::string>> companions;  // what a component needs beside it
  std::map<std::string, std::string> animators;                // the states of one: "BankWindow.animator"
  std::vector<std::string> hidden;                             // operations that only animations call
  DESCRIBE(WireframeHints, (), counts, classes, companions, animators, hidden)
};

}  // namespace engine
