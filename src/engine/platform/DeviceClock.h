#pragma once

namespace engine {

// Seconds since the device was switched on. This clock goes on while the device sleeps, and players can't
// set it.
double SecondsSinceBoot();

}  // namespace engine
