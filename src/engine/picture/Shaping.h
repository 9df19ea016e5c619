#pragma once

#include <string_view>
#include <vector>

namespace engine {

class Font;
struct Letterform;

// Whether letters of a text run leftwards or depend on those beside them, as in Hebrew, Arabic and Hindi, or
// several characters are one emoji.
bool NeedsShaping(std::string_view text);

// The letters of such words from left to right, as they are seen. Those that stand alone are the same as in
// other texts.
std::vector<const Letterform*> Shape(Font& font, std::string_view words);

}  // namespace engine
