#pragma once

#include "PlayScript.h"

namespace engine {

// Whether a text is the wanted one, or fits a wanted /pattern/.
bool Matches(const std::string& text, const std::string& wanted);

// What every play script can say.
std::map<std::string, PlayScript::Word, std::less<>> PlayWords();

}  // namespace engine
