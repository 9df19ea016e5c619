#pragma once

#include <string>

#include "IAdNetworks.h"

namespace commerce {

// One source of video ads, such as a placement of a network. It holds one ad at a time.
class IVideoAdProvider : public engine::Object {
 public:
  virtual std::string ProviderId() const = 0;  // the server's name for it
  virtual engine::Task<bool> DownloadAd() = 0;
  virtual bool IsAdAvailable() const = 0;
  virtual engine::Task<AdEnd> ShowAd() = 0;  // ends with it
};

// Ads of the device's networks.
class NetworkAdProvider : public IVideoAdProvider {
 public:
  NetworkAdProvider(std::string providerId, AdPlacement placement)
      : _providerId(std::move(providerId)), _placement(std::move(placement)) {}

  std::string ProviderId() const override { return _providerId; }
  engine::Task<bool> DownloadAd() override;
  bool IsAdAvailable() const override { return _isLoaded; }
  engine::Task<AdEnd> ShowAd() override;

 private:
  const std::string _providerId;
  const AdPlacement _placement;
  bool _isLoaded = false;
};

}  // namespace commerce
