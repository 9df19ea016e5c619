#pragma once

#include <cstdint>
#include <string_view>

namespace framework {

struct Version {
  int major = 0;
  int minor = 0;
  int build = -1;  // none
  int revision = -1;

  static Version Parse(std::string_view text);  // 1.2, 1.2.3 or 1.2.3.4
};

namespace VersionExtension {

// 1.2.3.4 is 1020304: how the server compares versions.
int32_t ToInt32(const Version& version);

}  // namespace VersionExtension

}  // namespace framework
