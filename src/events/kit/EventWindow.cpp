/*
 * Runs what event windows share while they are open: following the event's states, buying, telling
 * the statistics, and shielding the window during a purchase or a question to the server. Follow
 * has to come first, as the rest uses the event it stores. From then on the event's signals lead
 * to the state, the shield or the way out, until closing drops the connections.
 */
#include "EventWindow.h"

#include "app/shop/IPurchases.h"
#include "engine/World.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/TouchItem.h"

namespace events {

using namespace engine;

void BaseEventWindow::Follow(TimedEvent& event) {
  _event = &event;
  _isBuying = _hasFailed = _isPlaying = _isHandingOver = false;
  // A state that arrives during play isn't lost: PlayToEnd calls ShowState when the play is over.
  _connections += event.OnChange.Connect([this] {
    if (!_isPlaying) ShowState();
  });
  _connections += app::IPurchases::Current().OnCardsChanged.Connect([this] {
    if (!_isPlaying && _event->Running()) OnPrices();
  });
  _connections += event.OnBusyChange.Connect([this] { ShieldWhileBusy(); });
  _connections += event.OnFailure.Connect([this] { OnFailure(); });
  // Both names are set before the first record, which reads them, and kept because the event may
  // be over by the time "close" is recorded.
  _eventName = event.Running() ? event.Running()->name : "";
  _openedFrom = event.TakeOpenedFrom();
  TrackAction("loaded");
  TrackAction(RecordOf("open").ToString());
  // Where no scene asks anew, as in a slot after its quest, the window does.
  if (event.IsStateOld()) Run(event.Refresh());
  ShieldWhileBusy();
  ShowState();
}

framework::JsonObject BaseEventWindow::RecordOf(const std::string& action) const {
  framework::JsonObject record{{"action", action}};
  if (!_openedFrom.empty()) record.Set("source", _openedFrom);
  if (!_eventName.empty()) record.Set("name", _eventName);
  return record;
}

// Whoever leaves what waits for them, such as a reward, is told of it again.
void BaseEventWindow::ShowState() {
  if (!_event->Running()) return OnEventOver();
  if (!_event->NeedsPlayer()) _event->toldProgress = _event->Progress();
  OnState();
}

void BaseEventWindow::Play(Task<> task) {
  if (!std::exchange(_isPlaying, true)) Run(PlayToEnd(std::move(task)));
}

Task<> BaseEventWindow::PlayToEnd(Task<> task) {
  co_await Run(std::move(task));
  _isPlaying = _isHandingOver = false;
  // Shield does nothing when asked for what is already so. Only by taking it off first does a wait
  // that goes on get a new ring and a new second before the way out.
  ShieldAnew();
  ShowState();
}

void BaseEventWindow::HandOver() {
  _isHandingOver = true;
  ShieldWhileBusy();
}

Task<> BaseEventWindow::Leave() {
  Close();
  // Never goes on, so a played task that awaits this doesn't run its later steps in a closed
  // window.
  co_await Until([] { return false; });
}

void BaseEventWindow::OnFailure() {
  // Remembered until the next Follow, because Shield sets the way out by it when a wait ends.
  _hasFailed = true;
  ShowWayOut(true);
}

// Who has paid once mustn't be offered the same again: the window stays shut until the server has told what
// is next.
Task<bool> BaseEventWindow::Buy(std::string productId, std::string source, std::string window) {
  if (std::exchange(_isBuying, true)) co_return false;
  ShieldWhileBusy();
  TrackAction(RecordOf("buy:" + productId).ToString());
  const std::string here(NameOf(GetWindowType()));
  const TimedEvent::Sale sale = co_await _event->Buy(std::move(productId), source.empty() ? here : source,
                                                     window.empty() ? here : window);
  _isBuying = false;
  ShieldWhileBusy();
  if (sale == TimedEvent::Sale::Paid) Close();
  co_return sale == TimedEvent::Sale::Seen;
}

void BaseEventWindow::Shield(bool isShielded) {
  constexpr float side = 100, nearerThanAll = -12;
  if (!_waiting && isShielded) {
    _waiting = &Owner().AddChild("Waiting");
    _waiting->SetActive(false);
    _waiting->transform.SetPosition({0, 0, nearerThanAll});
    _waiting->Add<BoxCollider>([](BoxCollider& area) { area.size = {side, side}; });
    _waiting->Add<TouchItem>();
  }
  // A second reason to wait doesn't restart the ring. If a purchase shields the window and the
  // event turns busy half a second later, the way out still shows one second after the purchase
  // began.
  if (!_waiting || _waiting->IsActive() == isShielded) return;
  _waiting->SetActive(isShielded);
  _ring.Stop();
  if (isShielded) _ring = Run(ShowRing());
  if (!isShielded) ShowWayOut(_hasFailed);
}

Task<> BaseEventWindow::ShowRing() {
  constexpr double untilOneWantsToLeave = 1;
  const auto model = GetWorld().assets.Find<SceneObject>("kit/loading");
  if (!_loading && model) _loading = &model->Clone(*_waiting);
  if (_loading) _loading->SetActive(!ShowsWaiting());
  co_await Seconds(untilOneWantsToLeave);
  ShowWayOut(true);
  // A slot that waits for the window keeps all others from asking.
  while (_event) {
    // During a purchase no old state is asked for anew; the loop takes that up once the purchase
    // is over.
    co_await Until([this] { return !_isBuying && _event->IsStateOld(); });
    co_await _event->Refresh();
  }
}

void BaseEventWindow::OnClosed() {
  if (_event) TrackAction(RecordOf("close").ToString());
  _connections.Clear();
  if (_waiting) _waiting->SetActive(false);
}

}  // namespace events
