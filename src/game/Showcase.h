#pragma once

#include <string>

namespace engine {
class World;
}

namespace game {

// Shows one class of the game alone, however deep in the game it may be: a window over the first scene, and
// anything else in a scene of its own, by the template that has been made for it or else plainly.
void ShowClass(engine::World& world, const std::string& name);

}  // namespace game
