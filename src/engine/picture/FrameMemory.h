#pragma once

namespace engine {

// Where the processor draws, SDL takes some megabytes for each frame and gives them back. Fetched anew from
// the system, they would cost most of a frame's time. From here on the last few blocks are kept for the next
// frame.
void KeepMemoryOfFrames();

}  // namespace engine
