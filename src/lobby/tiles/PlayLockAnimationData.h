#pragma once

#include <string>

// The slots that have opened while the player was elsewhere: the lobby has yet to show that. They outlive the
// run.
namespace lobby::PlayLockAnimationData {

void Add(const std::string& slotId);
void Remove(const std::string& slotId);
bool Contains(const std::string& slotId);

}  // namespace lobby::PlayLockAnimationData
