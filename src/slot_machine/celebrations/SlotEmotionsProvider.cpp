/*
 * Looks up a celebration by name in the scene's list and lets it make the action. An unknown name
 * gives nullptr silently, while a listed entry without a celebration is logged as an error first.
 */
#include "SlotEmotionsProvider.h"

#include <algorithm>

#include "framework/log/Log.h"

namespace slot_machine {

REGISTER(SlotEmotionsProvider)

SlotEmotionsProvider::Action SlotEmotionsProvider::GetEmotion(const std::string& name, Parameters parameters) {
  const auto entry = std::ranges::find(emotions, name, &Emotion::name);
  if (entry == emotions.end()) return nullptr;
  if (entry->emotion) return entry->emotion->GetEmotion(std::move(parameters));
  framework::Log::Error("[SlotEmotionsProvider] Emotion not set for: {0}", name);
  return nullptr;
}

}  // namespace slot_machine
