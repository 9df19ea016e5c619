#pragma once

#include "NetworkService.h"

namespace framework {

// Sends packs by HTTP. A request may take as long as the time-out says, including the wait for a network.
class BackendProviderEngine : public IBackendProvider {
 public:
  std::unique_ptr<IBackend> Create(std::string_view address, int timeoutMilliseconds) const override;

  // What a pack looks like on its way.
  static std::string WriteRequest(const CommandsPack& commands);
  // The reply that a text holds; an unreadable text becomes a fatal error.
  static BackEndResult ReadReply(std::string_view text);
};

}  // namespace framework
