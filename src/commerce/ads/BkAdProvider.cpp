/*
 * Fetches one video into a file and plays it from there. DownloadAd has to succeed before ShowAd,
 * which uses up the file, so each showing needs a download of its own.
 */
#include "BkAdProvider.h"

#include <fmt/format.h>

#include "VideoOverlay.h"
#include "app/player/User.h"
#include "app/services/SettingsPrefab.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "framework/analytics/GameAnalytics.h"

namespace commerce {

using namespace engine;

constexpr auto analyticsName = "bk_special";

// Those without a host are on the game's server.
static std::string Resolve(std::string_view address) {
  const bool isWhole = !address.starts_with('/');
  return (isWhole ? "" : app::ServiceProvider::settings->networkServiceSettings->ServerUrl()) +
         std::string(address);
}

// The first four characters are the mark and the language: "bken/reef.mp4" leaves "/reef.mp4",
// which gets the server's address in front. SpeaksTo must have accepted the entry, for substr
// throws on a shorter one.
BkAdProvider::BkAdProvider(std::string_view entry, std::string file)
    : _videoUrl(Resolve(entry.substr(4))), _file(std::move(file)) {}

Task<bool> BkAdProvider::DownloadAd() {
  constexpr int firstLevel = 2;
  constexpr double patience = 120;
  const app::SlotUserProfile* player = app::User::UserData();
  if (_isReady) co_return true;
  if (!player || player->level < firstLevel) co_return false;
  const HttpReply reply = co_await Http::Send({.address = _videoUrl, .timeLimit = patience});
  if (!reply.IsGood()) co_return false;
  Files::WriteQuickly(_file, reply.body);
  co_return _isReady = true;
}

Task<AdEnd> BkAdProvider::ShowAd() {
  constexpr float enough = 15;  // seconds that count as watched
  // Cleared before the first wait, so that nobody is offered the file while it plays or after it
  // is deleted.
  _isReady = false;
  framework::WindowActionAnalytics::TrackWindowAction(analyticsName, "open:" + _videoUrl);
  const VideoEnd end = co_await ShowVideoOverlay({.file = _file});
  framework::WindowActionAnalytics::TrackWindowAction(analyticsName, fmt::format("closed:{}", end.position));
  Files::Delete(_file);
  // NotShown lets AdUnit play a network's ad instead.
  if (end.hasFailed) co_return AdEnd::NotShown;
  // Stopped at 15 seconds it is Left, at 15.1 Watched. A shorter video counts when it is played to
  // its end.
  co_return end.isWhole || end.position > enough ? AdEnd::Watched : AdEnd::Left;
}

}  // namespace commerce
