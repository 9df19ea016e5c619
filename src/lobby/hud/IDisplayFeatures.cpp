#include "IDisplayFeatures.h"

namespace lobby {

// Filled before main() begins, and never changed by the game.
std::vector<const IDisplayFeatures*>& IDisplayFeatures::All() {
  static std::vector<const IDisplayFeatures*> features;
  return features;
}

IDisplayFeatures::IDisplayFeatures() { All().push_back(this); }
IDisplayFeatures::~IDisplayFeatures() { std::erase(All(), this); }

void IDisplayFeatures::AskFrom(size_t first, const std::string& slotName,
                               const std::function<void()>& leave) {
  for (size_t i = first; i < All().size(); ++i) {
    bool asks = false;
    engine::World::Current().Guard(
        [&] { asks = All()[i]->AskBeforeLeaving(slotName, [=] { AskFrom(i + 1, slotName, leave); }); });
    if (asks) return;
  }
  leave();
}

}  // namespace lobby
