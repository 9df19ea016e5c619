#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Scalar.h"

namespace engine {

// What a person wrote into a content file: JSON that may have // comments and a comma after the last item.
struct ContentValue {
  enum class Kind { Nothing, Scalar, List, Record };
  Kind kind = Kind::Nothing;
  Scalar scalar = {};
  std::vector<ContentValue> items = {};  // of a list or record
  std::string name = {};                 // within its record
  int line = 1;                          // of the file

  const ContentValue* Find(std::string_view member) const;
  // An error tells the line.
  static ContentValue Parse(std::string_view text);
};

}  // namespace engine
