/*
 * Moves buttons one at a time between a hidden and a shown place. OnUpdate drives it: in each
 * frame it decides whether a lone button stays, a staying one leaves or the next one starts, and
 * _turn holds the coroutine that carries this out. _current is the button that is coming or shown;
 * it is cleared before a button leaves, so a leaving one belongs to _turn alone. _next is an index
 * into _activeBtns and has to be corrected whenever an earlier entry goes.
 */
#include "LobbyEventButtons.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/TouchItem.h"
#include "framework/log/Log.h"

namespace lobby {

REGISTER(LobbyEventButtonsViewController)

using namespace engine;
using framework::Log::Error;
using framework::Log::Trace;

// The pointer leads into the vector, so it is good only until a button is added or erased.
LobbyEventButtonsViewController::Btn* LobbyEventButtonsViewController::FindBtn(const std::string& id) {
  const auto found = std::ranges::find(_activeBtns, id, &Btn::id);
  return found == _activeBtns.end() ? nullptr : &*found;
}

SceneObject& LobbyEventButtonsViewController::ShowEventBtn(const std::string& id, const SceneObject& prefab) {
  if (const Btn* const shown = FindBtn(id)) {
    Error("[LobbyEventButtonsViewController]Event button with id " + id + " is already instantiated");
    return *shown->object;
  }
  SceneObject& btn = prefab.Clone(*btnsRoot);
  btn.SetActive(true);
  AddBtn(id, btn);
  return btn;
}

// The instance waits in the hidden place until its turn comes. HideEventBtn will destroy it, even
// if the caller made it.
void LobbyEventButtonsViewController::AddBtn(const std::string& id, SceneObject& instance) {
  instance.transform.SetPosition(hidenPosition);
  _activeBtns.push_back({id, &instance});
}

void LobbyEventButtonsViewController::HideEventBtn(const std::string& id) {
  const Btn* const btn = FindBtn(id);
  if (!btn) return;
  if (btn->object == _current) StopTurn();
  btn->object->Destroy();
  // Counted before the erase, which makes btn invalid.
  const auto index = size_t(btn - _activeBtns.data());
  _activeBtns.erase(_activeBtns.begin() + ptrdiff_t(index));
  // With A, B, C, D and B on show, _next is 2. When A goes, C moves to index 1, so _next has to
  // become 1 or C would lose its turn.
  if (index < _next) --_next;
}

void LobbyEventButtonsViewController::ShowNext(const std::string& id) {
  const Btn* const btn = FindBtn(id);
  if (!btn || !_inProgress) return;  // something flies to another
  _next = size_t(btn - _activeBtns.data());
  // Otherwise OnUpdate would take this button for a staying one and count _next past the one just
  // chosen.
  _isStaying = false;
  _turn.Stop();
  if (_current) _turn = Run(Leave(std::exchange(_current, nullptr)));
}

void LobbyEventButtonsViewController::StopTurn() {
  _turn.Stop();
  if (_current) Tween::KillAll(*_current);
  if (_current) _current->transform.SetPosition(hidenPosition);
  _current = nullptr;
  _isStaying = false;
}

void LobbyEventButtonsViewController::ShowBtnAndPause(const std::string& id) {
  Trace("[LobbyEventButtonsViewController]ShowBtnAndPause " + id);
  const Btn* const btn = FindBtn(id);
  if (!btn) return Error("[LobbyEventButtonsViewController]Event button with id " + id + " is not found");
  _inProgress = false;
  StopTurn();
  _current = btn->object;
  _isStaying = true;
  Tween::KillAll(*_current);
  _current->transform.SetPosition(shownPosition);
  _next = size_t(btn - _activeBtns.data()) + 1;
}

// A button that is gone, or has no TouchItem, counts as not touched.
static bool IsTouched(const Ref<SceneObject>& btn) {
  const auto item = btn ? btn->Get<TouchItem>() : nullptr;
  return item && item->IsPressed();
}

void LobbyEventButtonsViewController::StandStillUnderFinger() {
  if (!_slide.IsPlaying() || std::ranges::none_of(_activeBtns, IsTouched, &Btn::object)) return;
  // Set before the kill, so that Slide finds it when its wait for the tween ends, and starts over.
  _isHeld = true;
  _slide.Kill();
}

void LobbyEventButtonsViewController::OnUpdate() {
  StandStillUnderFinger();
  if (beyondEdge > 0) HideBeyondEdge();
  // Compares with the last frame, so a change is noticed whether it comes from HideBeyondEdge or
  // from outside, and also during a pause.
  if (std::exchange(_hiddenAt, hidenPosition) != hidenPosition) MoveHidden();
  if (!_inProgress || _activeBtns.empty()) return;
  if (_current && _activeBtns.size() == 1) {
    // Already staying: nothing to do. Otherwise the turn is stopped before it can send the lone
    // button away, and the button slides in from wherever it is.
    if (std::exchange(_isStaying, true)) return;
    _turn.Stop();
    _next = 0;
    _turn = Run(Slide(_current, true));
  } else if (_isStaying) {
    _isStaying = false;
    // A lone button left _next at 0, its own index; the first that joined it stands at 1.
    ++_next;
    _turn.Stop();
    _turn = Run(Leave(std::exchange(_current, nullptr)));
  } else if (!_turn.IsRunning()) {
    if (_next >= _activeBtns.size()) _next = 0;
    _current = _activeBtns[_next++].object;
    _turn = Run(TakeTurn());
  }
}

void LobbyEventButtonsViewController::HideBeyondEdge() {
  const auto camera = Camera::Showing(GetWorld(), Owner().layer);
  // Without a camera there is no width to go by, and a scale of 0 can't be divided by; the old
  // position is kept.
  if (!camera || Owner().transform.WorldScale().x == 0) return;
  const float edge = camera->View().Size().x / 2;  // it may shake, but looks at the middle
  const Transform& place = Owner().transform;
  // From world units into those of the place. With a view 10 wide, beyondEdge 1 and the place at x
  // 2 with scale 0.5, this gives (5 + 1 - 2) / 0.5 = 8, which is 6 in the world, 1 beyond the edge
  // at 5.
  hidenPosition.x = (edge + beyondEdge - place.WorldPosition().x) / place.WorldScale().x;
}

// A screen of another shape may hide them elsewhere. Who is just leaving would go on to the old place.
void LobbyEventButtonsViewController::MoveHidden() {
  for (const Btn& btn : _activeBtns) {
    // The current one reads the new position when it slides out.
    if (btn.object == _current) continue;
    Tween::KillAll(*btn.object);
    btn.object->transform.SetPosition(hidenPosition);
  }
}

Tween LobbyEventButtonsViewController::SlideIn(SceneObject& btn) const {
  Tween::KillAll(btn);
  return Tween::Move(btn, shownPosition, innerTime).SetEase(openCurve);
}

Tween LobbyEventButtonsViewController::SlideOut(SceneObject& btn) const {
  Tween::KillAll(btn);
  return Tween::Move(btn, hidenPosition, outerTime).SetEase(closeCurve);
}

// Repeats until a slide ends without a finger stopping it. A repeated slide takes its full time
// again, for whatever way is left. The button may be destroyed during the wait for the finger, so
// it is checked afterwards.
Task<> LobbyEventButtonsViewController::Slide(Ref<SceneObject> btn, bool isComing) {
  do {
    _isHeld = false;
    if (IsTouched(btn)) co_await Until([btn] { return !IsTouched(btn); });
    if (!btn) co_return;
    _slide = isComing ? SlideIn(*btn) : SlideOut(*btn);
    co_await _slide;
  } while (_isHeld);
}

// With the default times a turn takes 0.5 + 3 + 0.5 = 4 seconds.
Task<> LobbyEventButtonsViewController::TakeTurn() {
  co_await Slide(_current, true);
  co_await Seconds(showTime);
  co_await Leave(std::exchange(_current, nullptr));
}

Task<> LobbyEventButtonsViewController::Leave(Ref<SceneObject> btn) { co_await Slide(btn, false); }

}  // namespace lobby
