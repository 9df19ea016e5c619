/*
 * Answers network errors with short pauses and counts them, separately for each world. An error
 * counts only while the platform claims a connection, the text may concern the network, and the
 * last pause began at least 5 s ago.
 */
#include "NetworkTransportSwitcher.h"

#include "app/player/StopWatchMimic.h"
#include "engine/World.h"
#include "framework/backend/PlatformNetwork.h"
#include "framework/backend/WWWErrorByResponce.h"
#include "framework/log/Log.h"

namespace app {

using framework::WWWErrorByResponce;
using framework::WWWErrorType;
using framework::Log::Trace;

namespace {

struct Pauses {
  int count = 0;
  StopWatchMimic sinceLast;
};
const engine::PerWorld<Pauses> pauses;

// An error of undefined type counts as well, since it may come from the network.
bool SpeaksOfTheNetwork(const std::string& error) {
  const WWWErrorType type = WWWErrorByResponce::GetWWWErrorType(error);
  return type == WWWErrorType::Undefined || type == WWWErrorType::BadInternet;
}

}  // namespace

bool NetworkTransportSwitcher::OnError(const std::string& error) {
  constexpr double secondsBetweenPauses = 5, pause = 1;
  constexpr int pausesToTry = 2;
  if (error.empty()) return false;
  if (!framework::Platform::HasInternetConnection() || !SpeaksOfTheNetwork(error) ||
      (pauses->sinceLast.IsRunning() && pauses->sinceLast.Elapsed() < secondsBetweenPauses)) {
    Trace("[NetworkTransportSwitcher] Skip error: {0}", error);
    return false;
  }
  framework::Platform::FlagInternetNotReachable(pause);
  pauses->sinceLast.Reset();
  pauses->sinceLast.Start();
  // With errors at 0, 3 and 6 s, the first pauses, the second is skipped, and the third makes the
  // count 2 and returns true.
  return ++pauses->count >= pausesToTry;
}

void NetworkTransportSwitcher::Reset() {
  framework::Platform::FlagInternetNotReachable(-1);
  *pauses = {};
}

}  // namespace app
