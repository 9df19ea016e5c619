#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "TrackGameEvent.h"
#include "engine/Task.h"
#include "engine/TypeInfo.h"

namespace framework {

// What the trackers need to know of the player.
class IAnalyticsContext {
 public:
  virtual ~IAnalyticsContext() = default;
  virtual std::string AppVersion() const = 0;
  virtual bool IsReady() const = 0;  // the player is known
  virtual std::string UserId() const = 0;
  virtual bool IsTester() const = 0;
  virtual std::string DefaultSocialNetworkName() const = 0;  // "fb"
};

// Settings of one analytics service, and its tracker. The tracker joins the front once the player is known,
// and gets what happened before. What a tester does isn't told to the services.
class BaseEventsTracker : public engine::Object, public IGameEventsTracker {
 public:
  void Setup(std::shared_ptr<const IAnalyticsContext> context);

  virtual bool InitializationInProgress() { return false; }

  DESCRIBE(BaseEventsTracker, ())

 protected:
  virtual bool TryInit() = 0;  // false when there is no such service here

  const IAnalyticsContext& Context() const { return *_context; }
  bool IsSkipped(std::string_view service, const std::string& eventName) const;

 private:
  engine::Task<> InitializeRoutine();

  std::shared_ptr<const IAnalyticsContext> _context;
};

// Settings: which trackers the game uses.
class AnalyticsManager : public engine::Object {
 public:
  void Init(const std::shared_ptr<const IAnalyticsContext>& context);

  std::vector<engine::Ref<BaseEventsTracker>> trackers;
  DESCRIBE(AnalyticsManager, (), trackers)
};

}  // namespace framework
