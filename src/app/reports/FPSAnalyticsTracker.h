#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/Ref.h"

namespace app {

// Frames a second in a scene; the tag says what the player was doing there.
struct FPSReport {
  std::string scene;
  std::string tag;
  float min = 0;
  float max = 0;
  float avg = 0;
  float median = 0;
};

class IFPSAnalyticsTracker {
 public:
  virtual ~IFPSAnalyticsTracker() = default;
  virtual void TrackFPS(const FPSReport& report) = 0;
};

// Writes them to the log.
class FPSAnalyticsTracker : public IFPSAnalyticsTracker {
 public:
  void TrackFPS(const FPSReport& report) override;
};

// Passes on only the first report of each scene and tag.
class FPSAnalyticsTrackerOnlyOnce : public engine::Object, public IFPSAnalyticsTracker {
 public:
  explicit FPSAnalyticsTrackerOnlyOnce(std::unique_ptr<IFPSAnalyticsTracker> wrapped);
  void TrackFPS(const FPSReport& report) override;

 private:
  std::unique_ptr<IFPSAnalyticsTracker> _wrapped;
  std::set<std::string> _reported;
};

}  // namespace app
