#pragma once

#include <string>

namespace engine {

// The letters of a text from left to right, as they are seen: Arabic and Hebrew run the other way, Arabic
// letters join, and a short i of Hindi stands before its syllable. All else stays where it is.
std::string ToVisualOrder(const std::string& text);

}  // namespace engine
