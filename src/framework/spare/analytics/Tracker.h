/*
 * Declares the interface that an analytics back end implements, and the free functions through
 * which a caller reaches the registered back ends at once. A function here that shares its name
 * with a method of ITracker calls that method on them, while Add, HasTracker and ClearHistory
 * manage who listens and what is remembered.
 */
#pragma once

#include <string>

#include "engine/Ref.h"

namespace framework {

class ITracker {
 public:
  virtual ~ITracker() = default;
  virtual void SetUserId(const std::string& userId) = 0;
  virtual void LevelUp(int level) = 0;
  virtual void InAppPurchase(const std::string& name, int quantity, float revenue,
                             const std::string& currency, const std::string& transactionId) = 0;
  virtual void PlayerReachGoal() = 0;
  virtual void TutorialComplete() = 0;
  virtual void SocialLogin(const std::string& networkShortName, const std::string& userId,
                           const std::string& userName) = 0;
  virtual void ShowScreen(const std::string& screen) = 0;
};

// The elder sister of TrackGameEvent: one call for each event, and a history without end.
namespace Tracker {

void SetUserId(const std::string& userId);
void SocialLogin(const std::string& socialNetworkShortName, const std::string& socialNetworkUserId,
                 const std::string& socialNetworkUserName);
void LevelUp(int level);
void PlayerReachGoal();
void TutorialComplete();
void ShowScreen(const std::string& screen);
void InAppPurchase(const std::string& name, int quantity, float revenue, const std::string& currency,
                   const std::string& transactionId);

// Throws on a null tracker or one already added. With playHistory, the calls kept since the last
// ClearHistory are replayed before this returns.
void Add(const engine::Ref<ITracker>& tracker, bool playHistory);
bool HasTracker(const engine::Ref<ITracker>& tracker);
void ClearHistory();

}  // namespace Tracker

}  // namespace framework
