#pragma once

#include "framework/backend/NetworkService.h"

namespace lobby {

// The player has gone on with the same account on another device: this one tells them, and begins anew.
class DeviceChangeProcessor : public framework::IDeviceChangeErrorProcessor {
 public:
  bool Process(const framework::BackEndResult& result,
               const std::function<void(const framework::BackEndResult&)>& onError) override;
};

}  // namespace lobby
