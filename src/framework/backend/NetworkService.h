#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "BackEndResult.h"
#include "Command.h"
#include "engine/Event.h"

namespace framework {

// Carries packs of commands to a server and brings its replies back.
class IBackend {
 public:
  virtual ~IBackend() = default;
  // Always calls back, and once; a pack that couldn't be sent has a fatal error for a reply.
  virtual void InvokeAsync(const CommandsPack& commands, std::function<void(const BackEndResult&)> onResult,
                           bool commandTypeAsync) = 0;

  std::string sessionIdentifier;  // empty without a session
  std::optional<std::string> userIdentifier;
};

class IBackendProvider {
 public:
  virtual ~IBackendProvider() = default;
  virtual std::unique_ptr<IBackend> Create(std::string_view address, int timeoutMilliseconds) const = 0;
};

// Is told that the player has gone on to another device.
class IDeviceChangeErrorProcessor {
 public:
  virtual ~IDeviceChangeErrorProcessor() = default;
  // True when the processor takes care of the change; the command's sender then hears nothing more.
  virtual bool Process(const BackEndResult& result,
                       const std::function<void(const BackEndResult&)>& onError) = 0;
};

// The game's connection to its server: the transport in use, and whose session it speaks for.
//
//   NetworkService::Init(BackendProviderEngine(), settings.serverUrl, 15000, true);
class NetworkService {
 public:
  // A second Init needs leave; session and user must then be set again.
  static void Init(const IBackendProvider& provider, std::string_view url, int timeoutMilliseconds,
                   bool allowReinit = false);
  static bool IsInitialized();

  static bool IsSessionIntialized();
  static const std::string& SessionIdentifier();
  static void SetupSessionIdentifier(std::string_view sid);
  static void ResetSessionIdentifier();
  static void SetupUserIdentifier(std::string_view uid);  // does nothing before Init

  // Sends a pack at once, whatever the state of session and network. Commands go through BackEndRequest.
  static void InvokeAsync(const CommandsPack& commands, std::function<void(const BackEndResult&)> onResult,
                          bool commandTypeAsync);

  static void SetDeviceChangeErrorHandler(std::shared_ptr<IDeviceChangeErrorProcessor> handler);
  static bool ProcessDeviceChange(const BackEndResult& result,
                                  const std::function<void(const BackEndResult&)>& onError);

  // Set by the last reply: the server is being worked on.
  static bool IsServerMaintenance();
  static void SetServerMaintenance(bool maintenance);

  // The results in every reply; none when the request failed as a whole.
  static engine::Event<const CommandsResult&>& PacketSniffer();
};

}  // namespace framework
