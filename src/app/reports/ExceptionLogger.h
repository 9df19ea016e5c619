#pragma once

#include <exception>
#include <string>

// Tells the game's server of everything that goes wrong on the player's device: the error, where it was, the
// device and the last lines of the log. What comes again and again, and what ads complain about, is left out.
namespace app::ExceptionLogger {

void Init();  // from here on; a second time it does nothing
void SetGameVersion(const std::string& version);

// For an error that is no line of the log. The call never fails.
void SendException(const std::exception_ptr& error, bool sendGameData = false);

}  // namespace app::ExceptionLogger
