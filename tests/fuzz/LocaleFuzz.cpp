/*
 * Reads the input as a locale file, then tries each text as a template and against its key as a
 * wildcard; an Error there ends the checks of that text alone.
 */
#include <cstdlib>

#include "framework/texts/LocaleFile.h"
#include "framework/texts/StringTemplate.h"
#include "framework/texts/Wildcard.h"
#include "framework/values/Errors.h"

using namespace framework;

// Whatever a table holds, its texts are filled or refused.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  static const Culture culture("en");
  const LocaleFile file({data, size});
  for (const auto& [key, texts] : file.rows)
    for (const std::string& text : texts) try {
        const StringTemplate filled(text);
        // With no values given, even a text with placeholders has to come back unchanged.
        if (filled.ToString({}, culture) != text) std::abort();
        filled.ToString({{"a", 5}, {"b", "c"}, {"", 1.5}}, culture);
        Wildcard(key).Match(text);
      } catch (const Error&) {
      }
  return 0;
}
