/*
 * Keeps one colour and multiplier per world and shows them on the enabled icons. Setup stores both
 * before it raises the event, because the connected icons read the shared mask again in
 * UpdateState.
 */
#include "IndianaFreeSpinWildIcon.h"

#include "engine/World.h"

namespace themes::indiana {

REGISTER(IndianaFreeSpinWildIcon)

namespace {

struct Mask {
  std::string color;
  int multiplier = 1;
  engine::Event<> changed;
};
const engine::PerWorld<Mask> mask;

}  // namespace

void IndianaFreeSpinWildIcon::Setup(const std::string& color, int multiplier) {
  mask->color = color;
  mask->multiplier = multiplier;
  engine::World::Current().Raise(mask->changed);
}

int IndianaFreeSpinWildIcon::Multiplier() { return mask->multiplier; }

void IndianaFreeSpinWildIcon::OnEnable() {
  _change = mask->changed.Connect([this] { UpdateState(); });
  // An icon enabled after the last Setup has missed its event, so it reads the current mask here.
  UpdateState();
}

void IndianaFreeSpinWildIcon::UpdateState() const {
  for (const auto& [color, icon] : states) icon->SetActive(color == mask->color);
  if (multiplier) multiplier->SetText(mask->multiplier > 1 ? "x" + std::to_string(mask->multiplier) : "");
}

}  // namespace themes::indiana
