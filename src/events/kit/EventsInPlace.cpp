#include "EventsInPlace.h"

#include <algorithm>

#include "app/connection/IServerConnection.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "lobby/LobbyEventButtons.h"
#include "lobby/LobbyPromoController.h"
#include "lobby/StartTurns.h"
#include "lobby/loading/BaseSceneLoader.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace events {

using namespace engine;

REGISTER(EventsInTurns)
REGISTER(EventWindowsInLobby)
static const ui::PartOfPlace upperBanner("LobbyUpperBanner", "events/upper-banner"),
    lowerBanner("LobbyLowerBanner", "events/lower-banner"), leftCorner("LobbyOffers", "events/left-corner"),
    rightCorner("LobbyEvents", "events/right-corner"), windows("Lobby", "events/windows");

void EventsInPlace::OnStart() {
  _hasStarted = true;
  for (TimedEvent* event : TimedEvent::All())
    _events += event->OnChange.Connect([this, event] { Update(*event); });
  UpdateAll();
}

// A place may be switched off, as on newcomers' maps. What was on its way there is loaded once it is back.
void EventsInPlace::OnEnable() {
  if (_hasStarted) UpdateAll();
}
void EventsInPlace::OnDisable() {
  std::erase_if(_shown, [](const auto& entry) {
    const Shown& shown = entry.second;
    if (!shown.hangs && shown.holder) shown.holder->Destroy();
    return !shown.hangs;
  });
}

void EventsInPlace::UpdateAll() {
  for (TimedEvent* event : TimedEvent::All()) GetWorld().Guard([&] { Update(*event); });
}

void EventsInPlace::Update(TimedEvent& event) {
  const std::string path = IsActiveAndEnabled() && event.Running() ? LookOf(event) : "";
  if (_shown.contains(&event) && _shown.at(&event).path != path) Forget(event);
  if (path.empty() || _shown.contains(&event)) return;
  _shown[&event] = {path, &Owner().AddChild(path)};
  Run(Load(&event, path));
}

void EventsInPlace::Forget(const TimedEvent& event) {
  const Shown shown = _shown.at(&event);
  _shown.erase(&event);
  if (shown.hangs) TakeDown(event);
  shown.holder->Destroy();
}

// Meanwhile the event may have ended, or begun anew under another name.
Task<> EventsInPlace::Load(Ref<TimedEvent> event, std::string path) {
  const auto holder = _shown.at(&*event).holder;
  const auto look = co_await ui::LoadPiece(holder, path);
  const auto shown = event ? _shown.find(&*event) : _shown.end();
  if (shown == _shown.end() || shown->second.holder != holder) co_return;
  if (!look) co_return Forget(*event);  // the next state tries again
  if (const auto view = look->Get<IEventView>()) view->Show(*event);
  shown->second.hangs = true;
  Hang(*event, *look);
}

std::string EventsInTurns::LookOf(const TimedEvent& event) const {
  if (!event.HasButton()) return {};
  const EventNames& names = event.names;
  switch (place) {
    case Place::UpperBanner:
      return event.PathOf(names.upperBanner);
    case Place::LowerBanner:
      return event.PathOf(names.lowerBanner);
    case Place::LeftCorner:
      return event.PathOf(names.leftCorner);
    case Place::RightCorner:
      return event.PathOf(names.rightCorner);
    case Place::SlotButton:
      return event.PathOf(names.slotButton);
  }
  return {};
}

void EventsInTurns::Hang(TimedEvent& event, SceneObject& look) {
  const auto turns = Owner().FindAbove<lobby::LobbyEventButtonsViewController>();
  look.name = event.Id();
  look.SetParent(*turns->btnsRoot, SceneObject::Keep::Local);
  look.SetActive(true);
  turns->AddBtn(event.Id(), look);
  const bool willEnd = event.Running() && event.Running()->endIn.Seconds() < EventState::always;
  if (place == Place::SlotButton && willEnd) turns->ShowNext(event.Id());
}

void EventsInTurns::TakeDown(const TimedEvent& event) {
  Owner().FindAbove<lobby::LobbyEventButtonsViewController>()->HideEventBtn(event.Id());
}

// Who is back from a slot or an event has already had a window here, such as that of a rocket.
static bool HasAnotherComeAfterReturn() {
  return !lobby::BaseSceneLoader::IsPrevSceneLoading() && ui::WindowManager::Current().HasOpenedAny();
}

// Whether its window may open by itself now. Others may at the next visit: those whose looks would have to be
// downloaded first, those whose state is old, and after another window those in which nothing waits for the
// player.
static bool Wants(const TimedEvent& event, bool handsOver) {
  return event.WantsToOpen() && !event.IsBusy() && event.CanOpenAtOnce() && event.HandsOver() == handsOver &&
         (event.NeedsPlayer() || !HasAnotherComeAfterReturn());
}
static void Open(bool handsOver) {
  for (TimedEvent* event : TimedEvent::All())
    if (Wants(*event, handsOver) && event->TakeItsTurnToOpen()) return event->OpenWindow("Login");
}

static bool WantsAny(bool handsOver) {
  return std::ranges::any_of(TimedEvent::All(),
                             [=](const TimedEvent* event) { return Wants(*event, handsOver); });
}

// A quest, or a spin that the player has left, makes all states old: only the new ones tell what it has
// brought.
static bool AreNewStatesOnTheirWay() {
  return app::ServiceProvider::serverConnection->IsChanging() ||
         std::ranges::any_of(TimedEvent::All(), &TimedEvent::IsBusy);
}

// Nothing opens below a finger that rests on a slot, or while one is being opened.
static bool IsFree(const Ref<lobby::LobbyPromoController>& promos) {
  const auto& windows = ui::WindowManager::Current();
  return !(promos && promos->IsShowingFirst()) && windows.CanOpenWindows() && !windows.IsAnyWindowOpened() &&
         !windows.CanOpenNewWindow() && !ui::ScreenLock::IsLocked() && Touches::Count() == 0;
}

// What has something for the player comes before what only wants to be known.
Task<> EventWindowsInLobby::OpenOne() {
  const auto promos = Owner().Scene()->Find<lobby::LobbyPromoController>();
  const FrameTime& now = GetWorld().Now();
  co_await Until([promos, &now, end = now.real + TimedEvent::patience] {
    return IsFree(promos) && (WantsAny(true) || !AreNewStatesOnTheirWay() || now.real >= end);
  });
  Open(true);
  if (!WantsAny(false)) co_return;
  if (co_await lobby::TakeTurnAtStart(lobby::StartGuest::Event)) Open(false);
}

}  // namespace events
