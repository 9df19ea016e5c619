/*
 * Reads a dotted version of two to four numbers, and packs one into a single integer that compares
 * in the same order as small parts do.
 */
#include "VersionExtension.h"

#include <algorithm>
#include <ranges>
#include <string>

#include "Errors.h"
#include "StringConverter.h"

namespace framework {

Version Version::Parse(std::string_view text) {
  Version version;
  int* const parts[] = {&version.major, &version.minor, &version.build, &version.revision};
  size_t count = 0;
  for (const auto part : std::views::split(text, '.')) {
    const std::string_view digits(part.begin(), part.end());
    // A fifth part is refused before it could be stored past the array; signs and spaces, which
    // ToInt32 would take, are refused too.
    if (count == std::size(parts) || digits.empty() || digits.find_first_not_of("0123456789") != digits.npos)
      throw FormatError("Not a version: " + std::string(text));
    *parts[count++] = StringConverter::ToInt32(digits);
  }
  if (count < 2) throw FormatError("Not a version: " + std::string(text));
  return version;
}

int32_t VersionExtension::ToInt32(const Version& version) {
  const int build = std::max(version.build, 0);
  const int revision = build > 0 ? std::max(version.revision, 0) : 0;
  return version.major * 1'000'000 + version.minor * 10'000 + build * 100 + revision;
}

}  // namespace framework
