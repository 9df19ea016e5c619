#pragma once

#include <string>

#include "engine/content/PlayScript.h"
#include "ui/windows/WindowClasses.h"

namespace engine {
class World;
}

namespace game {

// Shows one class of the game alone, however deep in the game it may be: a window over the first scene, and
// anything else in a scene of its own, by the template that has been made for it, in the app or in a bundle, or
// else plainly. The player has the level for it, and its event runs.
void ShowClass(engine::World& world, const std::string& name, const std::string& server);

// Lets the local server begin the event to which a window belongs, if it does.
engine::Task<> StartEventOf(ui::WindowClass window, engine::PlayScript::Word tellServer);

}  // namespace game
