#pragma once

namespace engine {

class World;

// Lets the world find its scenes in the app and in all mounted bundles: "scenes/Lobby.json". scenes.json
// lists those that come with the app. Templates need no call: Assets finds "tiles/classic" in
// "templates/tiles/classic.json".
void UseSceneFiles(World& world);

}  // namespace engine
