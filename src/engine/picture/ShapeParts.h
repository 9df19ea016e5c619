#pragma once

#include <map>
#include <string>
#include <vector>

#include "Shape.h"

namespace engine {

// Groups of shapes by name, such as an eye, that others show as their part.
using ShapeParts = std::map<std::string, std::vector<Shape>>;

// Each shape as often as it is seen, one by one, and the shapes of a part where it is shown.
std::vector<Shape> SpreadOut(const std::vector<Shape>& shapes, const ShapeParts& parts);

}  // namespace engine
