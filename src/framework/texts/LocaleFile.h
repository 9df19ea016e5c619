#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace framework {

// A table of texts as translators edit it: comma-separated cells, the languages in its first row and then a
// row for each text, which begins with its key.
//
//   key,en,ru
//   play,Play,Играть
//   "welcome","Hello, {name}!","Привет, {name}!"
class LocaleFile {
 public:
  explicit LocaleFile(std::string_view table);  // whatever is wrong in it, the rest is read

  struct Row {
    std::string key;
    std::vector<std::string> texts;  // in the order of the locales; the last ones may be missing
  };
  std::vector<std::string> locales;
  std::vector<Row> rows;
};

}  // namespace framework
