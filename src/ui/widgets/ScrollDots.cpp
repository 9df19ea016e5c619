/*
 * SetData makes the number of dots fit, lights the one whose index is current and lets the grid
 * place them. Dots are rebuilt when a count other than 0 differs from what is there, and else just
 * switched.
 */
#include "ScrollDots.h"

namespace ui {

REGISTER(ScrollDots)

void ScrollDots::SetData(int currentDot, int totalDots) {
  // With no dots and no count, there are as many as reach the current one: index 2 makes 3.
  if (totalDots == 0 && _dots.empty()) totalDots = currentDot + 1;
  if (totalDots != 0 && totalDots != int(_dots.size())) RebuildDots(totalDots);
  for (size_t i = 0; i < _dots.size(); ++i) _dots[i]->SetOn(int(i) == currentDot);
  grid->Reposition();
}

void ScrollDots::RebuildDots(int newCount) {
  for (const auto& each : _dots) {
    each->Owner().SetActive(false);  // the grid gives it no place any more
    each->Owner().Destroy();
  }
  _dots.clear();
  for (int i = 0; i < newCount; ++i) {
    _dots.push_back(&engine::SceneObject::Clone(*dot, grid->Owner()));
    _dots.back()->Owner().SetActive(true);
  }
  // The model is hidden after the copying, and each copy is activated by itself.
  dot->Owner().SetActive(false);
}

}  // namespace ui
