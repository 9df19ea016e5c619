#pragma once

#include "IVideoAdProvider.h"

namespace commerce {

// Has a sample for everybody, where no network is to be had. Testers switch it.
class MockVideoProvider : public IVideoAdProvider {
 public:
  std::string ProviderId() const override { return "editor"; }
  engine::Task<bool> DownloadAd() override;
  bool IsAdAvailable() const override { return _available; }
  engine::Task<AdEnd> ShowAd() override;
  void ChangeAvailability(bool available);

 private:
  bool _available = true;
};

}  // namespace commerce
