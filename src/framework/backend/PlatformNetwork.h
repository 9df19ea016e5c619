#pragma once

#include <memory>
#include <string>

#include "Ping.h"
#include "engine/Task.h"
#include "engine/platform/Device.h"

// What the game knows of the device's way to the internet.
namespace framework::Platform {

engine::Reachability InternetReachability();
bool HasInternetConnection();
// Lets the network count as gone for so many seconds; with 0 that ends.
void FlagInternetNotReachable(double seconds);

// Who is asked whether the internet answers; at first a service that always says yes.
std::shared_ptr<IPingService> PingService();
void SetPingService(std::shared_ptr<IPingService> service);

// Ends as soon as the ping service gets through, or the server of an address answers.
engine::Task<> WaitForInternetConnection();
engine::Task<> WaitForInternetConnection(std::string pingUrl);

}  // namespace framework::Platform

namespace framework {

class IInternetAvailabilityService {
 public:
  virtual ~IInternetAvailabilityService() = default;
  virtual bool InternetAvailable() const = 0;
};

// Believes the device.
class InternetAvailabilityService : public IInternetAvailabilityService {
 public:
  bool InternetAvailable() const override;
};

}  // namespace framework
