#pragma once

#include "IAdNetworks.h"
#include "engine/World.h"

namespace commerce {

// Networks for tests: a placement's id tells whether it has an ad, and whether the player watches it. An ad
// is loaded in a second.
class TestAdNetworks : public IAdNetworks {
 public:
  static TestAdNetworks& Use() {
    const auto networks = std::make_shared<TestAdNetworks>();
    SetCurrent(networks);
    return *networks;
  }

  engine::Task<bool> Load(AdPlacement placement) override {
    if (placement.kind == logged) log += placement.id + " ";
    co_await engine::Seconds(1);
    co_return !placement.id.starts_with("nofill");
  }
  engine::Task<AdEnd> Show(AdPlacement placement) override {
    log += "show ";
    co_await engine::Seconds(length);
    if (placement.id.starts_with("broken")) throw std::runtime_error("The network failed");
    co_return placement.id.starts_with("closed") ? AdEnd::Left : AdEnd::Watched;
  }
  std::string Take() { return std::exchange(log, ""); }

  std::string log;
  AdKind logged = AdKind::Rewarded;
  double length = 1;  // of an ad, in seconds
};

}  // namespace commerce
