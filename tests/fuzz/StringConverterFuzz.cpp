#include <cstdlib>

#include "engine/World.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

using namespace framework;

// A text is refused, or its value has a text that gives the same value.
template <class Read, class Write>
static void Check(std::string_view text, const Read& read, const Write& write) {
  try {
    const auto value = read(text);
    if (read(write(value)) != value) std::abort();
  } catch (const Error&) {
  }
}

extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  static engine::World world;  // whose zone local times are in
  const std::string_view text(data, size);
  using namespace StringConverter;
  Check(text, ToInt32, [](int32_t value) { return ToString(value); });
  Check(text, ToBoolean, [](bool value) { return ToString(value); });
  Check(text, ToDateTime, [](const DateTime& value) { return ToString(value); });
  Check(text, ToTimeSpan, [](TimeSpan value) { return ToString(value); });
  Check(text, ServerDateFromString, [](const DateTime& value) { return ServerDateToString(value); });
  return 0;
}
