#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "PlayScript.h"
#include "engine/Geometry.h"

namespace engine {

class SceneObject;

// Whether a text is the wanted one, or fits a wanted /pattern/.
bool Matches(const std::string& text, const std::string& wanted);

// Where a finger reaches the object's button, in pixels: its middle, or what else of it nothing lies over.
std::optional<Vector2> FindTouchable(const SceneObject& object);

// What every play script can say.
std::map<std::string, PlayScript::Word, std::less<>> PlayWords();

}  // namespace engine
