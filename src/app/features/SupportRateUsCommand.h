/*
 * Lets the rating window report each step of the player to the server. The interface takes the
 * step as a text, the command sends it over the connection, and the inline functions below spare
 * callers from writing the texts themselves.
 */
#pragma once

#include <functional>
#include <string>

#include "app/connection/IServerConnection.h"

namespace app {

// Tells the server what the player does when asked to rate the game: "show", "close", "rate" or "support".
class ISupportRateUs {
 public:
  virtual ~ISupportRateUs() = default;
  // Any text is accepted by the type, so a misspelt one is noticed by the server at the earliest.
  // The functions below avoid that.
  virtual void SupportRateUs(const std::string& action, std::function<void()> onSuccess,
                             std::function<void(const std::string& error)> onError) = 0;
};

class SupportRateUsCommand : public engine::Object, public ISupportRateUs {
 public:
  explicit SupportRateUsCommand(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void SupportRateUs(const std::string& action, std::function<void()> onSuccess,
                     std::function<void(const std::string& error)> onError) override;

 private:
  // Held by reference: the connection must outlive the command.
  IServerConnection& _serverConnection;
};

// The four of them by name.
namespace SupportRateUsExtension {

using OnSuccess = std::function<void()>;
using OnError = std::function<void(const std::string& error)>;

// Takes the interface and not the command, so it works with any implementation. The callbacks come
// by value and are moved on, as in the three that follow.
inline void Show(ISupportRateUs& command, OnSuccess onSuccess, OnError onError) {
  command.SupportRateUs("show", std::move(onSuccess), std::move(onError));
}
inline void Close(ISupportRateUs& command, OnSuccess onSuccess, OnError onError) {
  command.SupportRateUs("close", std::move(onSuccess), std::move(onError));
}
inline void Rate(ISupportRateUs& command, OnSuccess onSuccess, OnError onError) {
  command.SupportRateUs("rate", std::move(onSuccess), std::move(onError));
}
inline void Support(ISupportRateUs& command, OnSuccess onSuccess, OnError onError) {
  command.SupportRateUs("support", std::move(onSuccess), std::move(onError));
}

}  // namespace SupportRateUsExtension

}  // namespace app
