#pragma once

#include <string>
#include <string_view>

// Secrets that outlive the run, such as the player's token. The secrets lie encrypted among the preferences;
// the key is a file of its own, which never leaves the device.
namespace framework::ProtectedPreferences {

void SetText(std::string_view key, std::string_view secret);  // saved with the other preferences
// Empty when there is none; an error when it can't be read. A plain text from an earlier version is protected
// from now on.
std::string GetText(std::string_view key);

}  // namespace framework::ProtectedPreferences
