/*
 * Draws the ladder from the controller's state: UpdateView runs when the configuration or the
 * availability of videos changes and when a request ends. Loading, watching and claiming each set
 * the window busy, and their callbacks must lift that before they call UpdateView, which does
 * nothing while busy. At the top step UpdateView itself starts the claim; below it GetMoney opens
 * VideoAdsClaimWindow, whose other choice leads back to ShowVideo.
 */
#include "VideoAdsWindow.h"

#include <algorithm>

#include "VideoAdsClaimWindow.h"
#include "VideoAdsCongrats.h"
#include "framework/texts/LocaleExtension.h"

namespace commerce {

using namespace engine;
using framework::Locale;
using framework::LocaleExtension::GetNumberToTextWithLetters, framework::LocaleExtension::GetText;

REGISTER_WINDOW(VideoAdsWindow, VideoAdsWindow::Show({"trial"}))

void VideoAdsWindow::Fill(const VideoAdsWindowInfo&) {
  _controller = &*app::ServiceProvider::slotVideoAdController;
  _progressInitialized = _wasRefused = false;
  SetBusy(true);
  _connections += _controller->OnVideoAvailabilityChanged.Connect([this] { UpdateView(); });
  _connections += _controller->OnConfigChanged.Connect([this] { UpdateView(); });
  const auto show = [this](const AdConfig::Link&) {
    SetBusy(false);
    UpdateView();
  };
  _controller->UpdateAdsConfig(IfAlive(this, show));
}

void VideoAdsWindow::OnClosed() { _connections.Clear(); }

void VideoAdsWindow::SetBusy(bool busy) {
  _isBusy = busy;
  busyIndicator->SetActive(busy);
  ladder->SetActive(!busy);
}

// Where there are more steps than places, the last place shows the last step.
std::vector<AdViewCheckPoint> VideoAdsWindow::ShownSteps() const {
  auto steps = _controller->Config()->checkPoints;
  // With 6 steps and 4 places, the steps at 3 and 4 go, which leaves 0, 1, 2 and 5. ShowProgress
  // relies on this limit, as it uses one index for steps and places.
  if (steps.size() > points.size()) steps.erase(steps.begin() + long(points.size()) - 1, steps.end() - 1);
  return steps;
}

void VideoAdsWindow::UpdateView() {
  if (_isBusy) return;
  if (!_controller->Config()) {
    Close();
    return SlotsVideoAdController::Say(Locale::GetText("ET_NO_ADS_NOW"));
  }
  const framework::ILocale& locale = Locale::CurrentLocale();
  const auto steps = ShownSteps();
  for (size_t i = 0; i < points.size(); ++i) {
    points[i]->Owner().SetActive(i < steps.size());
    if (i < steps.size()) points[i]->Show(steps[i], i);
  }
  watchButton->SetUsable(_controller->IsVideoAvailable());
  claimButton->SetUsable(_controller->Reward() > 0);
  priceValue->SetText(_controller->Reward() > 0
                          ? GetText(locale, "videoads_claim_{0}",
                                    {{"0", GetNumberToTextWithLetters(locale, _controller->Reward())}})
                          : Locale::GetText("collect"));
  message->SetText(Advise());
  ShowProgress(steps);
  const AdConfig& config = *_controller->Config();
  const bool isAtTop = _controller->Reward() > 0 && config.StepsReached() == config.checkPoints.size();
  // A refused claim ends in UpdateView again; without _wasRefused a reward still at the top would
  // be claimed over and over.
  if (isAtTop && !_wasRefused) AutoClaimMoney();
}

std::string VideoAdsWindow::Advise() const {
  const framework::ILocale& locale = Locale::CurrentLocale();
  const AdConfig& config = *_controller->Config();
  const size_t reached = config.StepsReached();
  if (!_controller->IsVideoAvailable())
    return Locale::GetText(_controller->IsVideoOnItsWay() ? "videoads_next" : "videoads_none_now");
  // At the top there is no next step to index.
  if (reached == config.checkPoints.size()) return "";
  const AdViewCheckPoint& next = config.checkPoints[reached];
  if (config.unusedShow <= 0) return GetText(locale, "videoads_watch_{0}", {{"0", next.show}});
  // With 7 watched and the next step at 10, this asks for 3 more.
  return GetText(
      locale, "videoads_watch_{0}_togetcoins_{1}",
      {{"0", next.show - config.unusedShow}, {"1", GetNumberToTextWithLetters(locale, next.money)}});
}

// Between two steps the bar is filled by the part of their videos that was watched.
void VideoAdsWindow::ShowProgress(const std::vector<AdViewCheckPoint>& steps) {
  const int watched = _controller->Config()->unusedShow;
  float value = 0;
  for (size_t i = 0; i < steps.size(); ++i) {
    const bool isLast = i + 1 == steps.size();
    const bool isReached = steps[i].show <= watched;
    // Lit on the highest step reached, not on those below it.
    points[i]->effect->SetActive(isReached && (isLast || watched < steps[i + 1].show));
    points[i]->reached->SetOn(isReached);
    if (!isReached) continue;
    value = points[i]->progresValue;
    if (!isLast) {
      // Steps at 5 and 10 with 7 watched give 2 / 5 = 0.4; between bar values of 0.2 and 0.6 that
      // is 0.36. If the next step is reached as well, the next round replaces the value.
      const float part = float(watched - steps[i].show) / float(steps[i + 1].show - steps[i].show);
      value = std::lerp(value, points[i + 1]->progresValue, std::min(part, 1.f));
    }
  }
  totalProgress->Owner().SetActive(watched > 0);
  totalProgress->SetText(GetText(Locale::CurrentLocale(), "videoads_watched", {{"0", watched}}));
  // A tween still running would overwrite the value set below. After opening, the bar first jumps
  // to its value; later it moves there from where it stands.
  _moving.Kill();
  if (!std::exchange(_progressInitialized, true)) return progress->SetValue(value);
  _moving = Tween::Value<float>(
      *progress, [this] { return progress->Value(); }, [this](float now) { progress->SetValue(now); }, value,
      1);
  _moving.SetEase(Ease::OutBounce);
}

void VideoAdsWindow::ShowVideo() {
  if (_isBusy) return;
  TrackAction("watch");
  SetBusy(true);
  // The bool isn't used: UpdateView reads the new state from the controller.
  const auto end = [this](bool) {
    SetBusy(false);
    UpdateView();
  };
  const std::string& source = Opened().source;
  _controller->ShowVideo(IfAlive(this, end), source.empty() ? "no_source_specified" : source);
}

// The claim window needs a step reached and one above it, so zero and the top leave earlier. With
// steps at 5, 10 and 20 and 7 watched, reached is 1: the window offers the reward at 5 and asks
// for 3 more videos for the one at 10.
void VideoAdsWindow::GetMoney() {
  const AdConfig& config = *_controller->Config();
  const size_t reached = config.StepsReached();
  if (_isBusy || reached == 0) return;
  if (reached == config.checkPoints.size()) return AutoClaimMoney();
  VideoAdsClaimWindow::Show({.point0 = config.checkPoints[reached - 1],
                             .point1 = config.checkPoints[reached],
                             .currentInterval = reached - 1,
                             .viewsNeed = config.checkPoints[reached].show - config.unusedShow,
                             .onShowMoreAd = IfAlive(this, &VideoAdsWindow::ShowVideo)});
}

void VideoAdsWindow::AutoClaimMoney() {
  SetBusy(true);
  const auto end = [this](const BookedCoins& coins) {
    // Has to be set before UpdateView, which reads it to decide whether to claim again.
    _wasRefused = coins.count == 0;
    if (coins.count > 0) VideoAdsCongrats::Show(coins);
    SetBusy(false);
    UpdateView();
  };
  _controller->ClaimReward(IfAlive(this, end));
}

}  // namespace commerce
