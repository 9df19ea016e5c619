/*
 * Keeps the list of features and puts their questions to a player who wants to leave a slot.
 * Objects enter the list in their constructor and are filtered by project at each call. AskFrom
 * goes through them until one asks, and that feature's answer resumes with the next.
 */
#include "IDisplayFeatures.h"

#include "app/services/Projects.h"
#include "slot_machine/machine/PlayedSlot.h"

namespace lobby {

// Filled before main() begins, and never changed by the game.
std::vector<const IDisplayFeatures*>& IDisplayFeatures::All() {
  // Made at the first call, since features in other .cpp files may be constructed before any
  // static of this one.
  static std::vector<const IDisplayFeatures*> features;
  return features;
}

std::vector<const IDisplayFeatures*> IDisplayFeatures::OfThisProject() {
  std::vector<const IDisplayFeatures*> features = All();
  std::erase_if(features, [](const auto* feature) { return !app::IsInProject(feature->_where); });
  return features;
}

IDisplayFeatures::IDisplayFeatures(std::source_location where) : _where(where) { All().push_back(this); }
IDisplayFeatures::~IDisplayFeatures() { std::erase(All(), this); }

void IDisplayFeatures::Leave(const std::function<void()>& leave) {
  if (const auto slot = slot_machine::FindPlayedSlot())
    AskFrom(0, slot->Name(), leave);
  else
    leave();
}

void IDisplayFeatures::AskFrom(size_t first, const std::string& slotName,
                               const std::function<void()>& leave) {
  const auto features = OfThisProject();
  for (size_t i = first; i < features.size(); ++i) {
    bool asks = false;
    // An exception leaves asks false, and the loop goes on. The inner function copies the name and
    // leave, because the answer may come long after this call has returned.
    engine::World::Current().Guard(
        [&] { asks = features[i]->AskBeforeLeaving(slotName, [=] { AskFrom(i + 1, slotName, leave); }); });
    if (asks) return;
  }
  leave();
}

}  // namespace lobby
