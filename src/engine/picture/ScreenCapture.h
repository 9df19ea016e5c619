#pragma once

#include <memory>

#include "Texture.h"
#include "engine/Task.h"

namespace engine {

class Camera;
class World;

// Pictures of the running game. None of these needs a window.

// What the player sees, once this frame is complete.
Task<std::shared_ptr<Texture>> CaptureScreen();
// The same at once, as the scene stands now.
std::shared_ptr<Texture> DrawScreen(World& world);
// What one camera sees, in a picture of any size.
std::shared_ptr<Texture> DrawCamera(const Camera& camera, int width, int height);

}  // namespace engine
