#pragma once

#include "BackendProviderEngine.h"

namespace framework {

// Stands in for a server in tests: its address is the text that answers every pack.
//
//   NetworkService::Init(CannedBackend(), R"({"commands":[]})", 0);
class CannedBackend : public IBackendProvider {
 public:
  std::unique_ptr<IBackend> Create(std::string_view reply, int) const override {
    return std::make_unique<Backend>(reply);
  }

 private:
  struct Backend : IBackend {
    explicit Backend(std::string_view reply) : reply(reply) {}
    void InvokeAsync(const CommandsPack&, std::function<void(const BackEndResult&)> onResult, bool) override {
      onResult(BackendProviderEngine::ReadReply(reply));
    }
    const std::string reply;
  };
};

}  // namespace framework
