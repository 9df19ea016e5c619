/*
 * Keeps one toggle of a list on: a toggle that turns on selects its own index, and Show then sets
 * each toggle to match.
 */
#include "ToggleGroup.h"

#include <algorithm>
#include <utility>

namespace engine {

REGISTER(ToggleGroup)

void ToggleGroup::OnCreate() {
  for (const auto& toggle : _toggles)
    if (toggle) Join(*toggle);
  Show();
}

void ToggleGroup::Add(Toggle& toggle) {
  _toggles.push_back(&toggle);
  Join(toggle);
  Show();
}

void ToggleGroup::Clear() {
  _connections.Clear();
  _toggles.clear();
}

void ToggleGroup::Select(int index) {
  // The index is stored before Show runs, so a toggle that reports back from SetOn finds it
  // already selected and the round ends here.
  if (std::exchange(_selected, index) == index) return;
  Show();
  Changed.Fire(index);
}

void ToggleGroup::Join(Toggle& toggle) {
  toggle.staysOn = true;
  _connections += toggle.Changed.Connect([this, link = Ref<Toggle>(&toggle)](bool on) {
    if (on) Select(int(std::ranges::find(_toggles, link) - _toggles.begin()));
  });
}

void ToggleGroup::Show() {
  const auto toggles = _toggles;  // subscribers of Changed may rebuild the toggles
  const int selected = _selected;
  for (int i = 0; i < int(toggles.size()); ++i)
    if (toggles[size_t(i)]) toggles[size_t(i)]->SetOn(i == selected);
}

}  // namespace engine
