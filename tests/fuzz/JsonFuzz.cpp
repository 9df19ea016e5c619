#include <cstdlib>

#include "framework/json/Json.h"
#include "framework/json/JsonText.h"

using framework::Json;

// Whatever is read is written so that it reads the same again. Logs take any text.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  framework::HideSecrets({data, size});
  const auto value = Json::Parse({data, size});
  if (!value) return 0;
  const std::string text = value->ToString();
  const auto again = Json::Parse(text);
  const auto formatted = Json::Parse(value->ToString(true));
  if (!again || again->ToString() != text || !formatted || formatted->ToString() != text) std::abort();
  return 0;
}
