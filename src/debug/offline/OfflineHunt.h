#pragma once

namespace debug {

// The icons that led to a game of the offline hunt are spent.
void SpendIconsOf(int game);

}  // namespace debug
