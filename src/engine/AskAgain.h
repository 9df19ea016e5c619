#pragma once

namespace engine {

class World;

// Tasks are asked once a frame whether their waits are over, the oldest first: what a younger one finds out
// reaches an older one a frame later, and so on through all that wait for each other. After this call the
// current frame asks them again as long as some of them end, so that news reaches everybody at once. No task
// goes on twice in a frame, though.
void AskTasksAgain(World& world);

}  // namespace engine
