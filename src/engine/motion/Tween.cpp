/*
 * Runs values from where they are to a target over game time. Each factory ends in Run or Join,
 * which hand a shared State to the world's Player. On each Animate signal the Player advances
 * those that play and are part of no whole, and a whole advances its own steps. A State leaves
 * Playing once and never returns to it, so End, Kill and Complete may meet in any order, even from
 * callbacks. The Player then drops it from its list and clears its functions, which may hold the
 * tween itself.
 */
#include "Tween.h"

#include <algorithm>
#include <cmath>

#include "Path.h"
#include "engine/World.h"
#include "engine/picture/Drawable.h"

namespace engine {

namespace {

using IsDestroyed = bool (*)(const Object&);

// Between its destruction and the end of the frame an object still stands, but nobody moves it any more.
IsDestroyed HowToTell(const Object& owner) {
  // The type is looked up once, at the start of a tween, so each frame needs only a static_cast.
  // An owner of neither type ends its tween only when the Ref to it is empty.
  if (dynamic_cast<const SceneObject*>(&owner))
    return [](const Object& object) { return static_cast<const SceneObject&>(object).IsDestroyed(); };
  if (dynamic_cast<const Component*>(&owner))
    return [](const Object& object) { return static_cast<const Component&>(object).IsDestroyed(); };
  return [](const Object&) { return false; };
}

Vector3 PlaceOf(const SceneObject& object, Tween::Space space) {
  return space == Tween::Space::World ? object.transform.WorldPosition() : object.transform.Position();
}

void Place(SceneObject& object, const Vector3& place, Tween::Space space) {
  if (space == Tween::Space::World)
    object.transform.SetWorldPosition(place);
  else
    object.transform.SetPosition(place);
}

// Reads the whole place anew in each step and replaces one coordinate, so MoveX and MoveY can run
// on one object without undoing each other.
Tween MoveAxis(SceneObject& object, float Vector3::*axis, float to, double seconds, Tween::Space space) {
  return Tween::Value<float>(
      object, [=, &object] { return PlaceOf(object, space).*axis; },
      [=, &object](float now) {
        Vector3 place = PlaceOf(object, space);
        place.*axis = now;
        Place(object, place, space);
      },
      to, seconds);
}

}  // namespace

struct Tween::State {
  World& world = World::Current();
  Ref<const Object> owner;
  IsDestroyed isDestroyed = nullptr;

  // A whole overwrites the begin of its steps when their turn comes. The end is the moment at
  // which the tween was due, not the frame that noticed it; it stays 0 for one cut short.
  double begin = world.Now().game, delay = 0, seconds = 0, end = 0;
  std::function<void(float part)> step;
  Ease ease = Ease::Unset;
  Curve curve;

  enum { Single, Sequence, Together } kind = Single;
  std::vector<std::shared_ptr<State>> steps;  // which the whole alone advances
  size_t current = 0;                         // of a sequence
  bool isPart = false;                        // of another one

  // Shared, so that Show can hold on to the function while it runs, even if the call sets another
  // one.
  std::shared_ptr<std::function<void()>> onStep;
  std::function<void()> onEnd, onCutShort;
  enum { Playing, Ended, CutShort } phase = Playing;

  bool IsPlaying() const { return phase == Playing; }
  // A whole has no owner of its own, so only a single tween can lose it.
  bool IsOrphan() const { return kind == Single && (!owner || isDestroyed(*owner)); }
  bool IsOn(const Object& object) const {
    return owner == &object ||
           std::ranges::any_of(steps, [&](const auto& step) { return step->IsOn(object); });
  }

  void Advance();
  void AdvanceSequence();
  void AdvanceTogether();
  void Show(float part);
  void Complete();
  void End(double when);
  void Kill();
  void KillOn(const Object& object);
  void Forget();
};

// All tweens that play in a world.
class Tween::Player {
 public:
  static Player& Get() {
    static const PerWorld<Player> player;
    return *player;
  }
  ~Player() {
    for (const auto& tween : _tweens) tween->Forget();
  }

  void Add(const std::shared_ptr<State>& tween) { _tweens.push_back(tween); }
  // Tweens that the visit adds wait for the next time.
  template <class Visit>
  void ForEach(const Visit& visit) const {
    // Goes by index up to the old count and holds each tween by its own pointer, since a visit may
    // add tweens and so move the whole list in memory.
    for (size_t i = 0, count = _tweens.size(); i < count; ++i)
      if (const auto tween = _tweens[i]; tween->IsPlaying() && !tween->isPart) visit(*tween);
  }

 private:
  void Advance() {
    ForEach([](State& tween) { tween.Advance(); });
    std::vector<std::shared_ptr<State>> ended;  // what goes with their callbacks may start others
    std::erase_if(_tweens, [&](const auto& tween) {
      // Run had already listed the part before Join took it. From then on the whole keeps it
      // alive.
      if (tween->isPart) return true;
      if (!tween->IsPlaying()) ended.push_back(tween);
      return !tween->IsPlaying();
    });
    // Only now, with the list in order again, may captured objects be destroyed: their destructors
    // can call Add, which must not happen within erase_if.
    for (const auto& tween : ended) tween->Forget();
  }

  std::vector<std::shared_ptr<State>> _tweens;
  // Declared after the list, so that it connects once the list exists and is destroyed before it.
  Connection _frames = World::Current().Animate.Connect([this] { Advance(); });
};

void Tween::State::Advance() {
  // Comes before the look at the delay, so that a tween which still waits is cut short with its
  // owner too.
  if (IsOrphan()) return Kill();
  const double now = world.Now().game, start = begin + delay;
  if (now < start) return;
  if (kind == Sequence) return AdvanceSequence();
  if (kind == Together) return AdvanceTogether();
  // With no seconds this holds from the start on, so the division below never has a zero under it.
  // Begun at 2 with a delay of 0.5 and 1 second to go, a tween shows 0.5 at 3; at 3.6 it shows 1
  // and ends as of 3.5.
  const bool isOver = now >= start + seconds;
  Show(isOver ? 1 : float((now - start) / seconds));
  if (isOver) End(start + seconds);
}

void Tween::State::AdvanceSequence() {
  // One frame may finish several steps. With 0.25 seconds, a Call and 0.25 seconds again, a frame
  // at 0.3 ends the first two as of 0.25 and shows the third at 0.05 / 0.25 = 0.2.
  while (IsPlaying()) {
    const double start = current == 0 ? begin + delay : steps[current - 1]->end;
    if (current == steps.size()) return End(start);
    const auto step = steps[current];
    if (step->IsPlaying()) {  // a step may have been killed or completed before its turn
      step->begin = start;
      step->Advance();
    }
    if (step->IsPlaying()) return;
    // A step cut short cuts the whole short, and with it the steps still to come.
    if (step->phase == CutShort) return Kill();
    ++current;
  }
}

void Tween::State::AdvanceTogether() {
  const double start = begin + delay;
  double last = start;
  // One without parts counts as ended, not as cut short.
  bool areOver = true, hasAnyEnded = steps.empty();
  // A part's callback may kill the whole, which ends the loop; End and Kill then do nothing.
  for (size_t i = 0; IsPlaying() && i < steps.size(); ++i) {
    const auto part = steps[i];
    if (part->IsPlaying()) {
      part->begin = start;
      part->Advance();
    }
    areOver &= !part->IsPlaying();
    hasAnyEnded |= part->phase == Ended;
    // Parts that were cut short have an end of 0 and so do not count here.
    last = std::max(last, part->end);
  }
  if (areOver && hasAnyEnded)
    End(last);
  else if (areOver)
    Kill();
}

// The step is the game's own code: it may fail, kill the tween or destroy its owner.
void Tween::State::Show(float part) {
  // Stays true if the step throws, because the line that clears it is then never reached.
  bool failed = true;
  world.Guard([&] {
    step(curve.empty() ? Apply(ease, part) : curve.Evaluate(part));
    failed = false;
  });
  if (failed || IsOrphan()) return Kill();
  if (const auto call = onStep; call && IsPlaying()) world.Guard(*call);
}

void Tween::State::Complete() {
  if (IsPlaying() && IsOrphan()) Kill();
  // For a sequence this goes on from the step whose turn it is. Tweens side by side never move
  // current from 0, so all of them are completed.
  for (; IsPlaying() && current < steps.size(); ++current) steps[current]->Complete();
  if (IsPlaying() && kind == Single) Show(1);
  End(world.Now().game);
}

void Tween::State::End(double when) {
  if (!IsPlaying()) return;
  // Set before the callback, so that a Kill or Complete from within it finds the tween over and
  // returns.
  phase = Ended;
  end = when;
  world.Guard([&] { Fire(onEnd); });
}

void Tween::State::Kill() {
  if (!IsPlaying()) return;
  phase = CutShort;
  // Steps tell of their end before the whole does; those already over ignore the call.
  for (const auto& step : steps) step->Kill();
  world.Guard([&] { Fire(onCutShort); });
}

// Of those that run side by side only the ones on the object are cut short.
void Tween::State::KillOn(const Object& object) {
  // A sequence cannot go on without one of its steps, so it dies as a whole, even if the object
  // belongs to a step nested deeper.
  if (kind != Together) {
    if (IsOn(object)) Kill();
    return;
  }
  for (const auto& part : steps) part->KillOn(object);
}

// The callbacks may hold the tween itself.
void Tween::State::Forget() {
  if (IsPlaying()) phase = CutShort;
  step = nullptr;
  onStep = nullptr;
  onEnd = onCutShort = nullptr;
  for (const auto& part : steps) part->Forget();
}

Tween Tween::Run(const Object& owner, double seconds, std::function<void(float part)> step) {
  const auto state = std::make_shared<State>();
  state->owner = &owner;
  state->isDestroyed = HowToTell(owner);
  // The order of the arguments matters: std::max returns the first when the comparison fails, so
  // NaN becomes 0 here, but would stay NaN the other way round.
  state->seconds = std::max(0., seconds);  // a quotient may have been no number
  state->step = std::move(step);
  Player::Get().Add(state);
  return Tween(state);
}

Tween Tween::Call(const Object& owner, std::function<void()> call) {
  // Over in its first frame, so the call runs as the end callback. Another OnEnd on this tween
  // would replace it.
  return Run(owner, 0, [](float) {}).OnEnd(std::move(call));
}

std::shared_ptr<Tween::State> Tween::Join(const std::vector<Tween>& parts) {
  const auto whole = std::make_shared<State>();
  for (const Tween& part : parts) {
    if (!part._state) continue;
    // Keeps the Player from advancing the part a second time beside its whole.
    part._state->isPart = true;
    whole->steps.push_back(part._state);
  }
  Player::Get().Add(whole);
  return whole;
}

Tween Tween::Sequence(std::vector<Tween> steps) {
  const auto whole = Join(steps);
  whole->kind = State::Sequence;
  return Tween(whole);
}

Tween Tween::Together(std::vector<Tween> parts) {
  const auto whole = Join(parts);
  whole->kind = State::Together;
  return Tween(whole);
}

Tween Tween::Move(SceneObject& object, const Vector3& to, double seconds, Space space) {
  return Value<Vector3>(
      object, [=, &object] { return PlaceOf(object, space); },
      [=, &object](const Vector3& now) { Place(object, now, space); }, to, seconds);
}

Tween Tween::Move(SceneObject& object, Vector2 to, double seconds, Space space) {
  return Value<Vector2>(
      object, [=, &object] { return PlaceOf(object, space).Flat(); },
      [=, &object](Vector2 now) { Place(object, Vector3(now, PlaceOf(object, space).z), space); }, to,
      seconds);
}

Tween Tween::MoveX(SceneObject& object, float to, double seconds, Space space) {
  return MoveAxis(object, &Vector3::x, to, seconds, space);
}

Tween Tween::MoveY(SceneObject& object, float to, double seconds, Space space) {
  return MoveAxis(object, &Vector3::y, to, seconds, space);
}

Tween Tween::MoveAlong(SceneObject& object, std::vector<Vector2> points, double seconds, Space space) {
  // Needs no start value: wherever the object is, the first step puts it on the path.
  return Run(object, seconds, [=, &object, points = std::move(points)](float part) {
    Place(object, Vector3(PointOnPath(points, part), PlaceOf(object, space).z), space);
  });
}

Tween Tween::Scale(SceneObject& object, const Vector3& to, double seconds) {
  Transform& transform = object.transform;
  return Value<Vector3>(
      object, [&transform] { return transform.Scale(); },
      [&transform](const Vector3& now) { transform.SetScale(now); }, to, seconds);
}

Tween Tween::Scale(SceneObject& object, float to, double seconds) {
  return Scale(object, Vector3(to, to, to), seconds);
}

Tween Tween::Turn(SceneObject& object, float angle, double seconds) {
  Transform& transform = object.transform;
  return Value<float>(
      object, [&transform, angle] { return angle - std::remainder(angle - transform.Angle(), 360.f); },
      [&transform](float now) { transform.SetAngle(now); }, angle, seconds);
}

Tween Tween::Fade(Drawable& drawable, float alpha, double seconds) {
  float& value = drawable.color.a;
  return Value<float>(
      drawable, [&value] { return value; }, [&value](float now) { value = now; }, alpha, seconds);
}

const Tween& Tween::SetEase(Ease ease) const {
  _state->ease = ease;
  return *this;
}

// A curve that isn't empty wins over an Ease, whichever was set last.
const Tween& Tween::SetEase(Curve curve) const {
  _state->curve = std::move(curve);
  return *this;
}

const Tween& Tween::SetDelay(double seconds) const {
  _state->delay = seconds;
  return *this;
}

const Tween& Tween::OnStep(std::function<void()> call) const {
  _state->onStep = call ? std::make_shared<std::function<void()>>(std::move(call)) : nullptr;
  return *this;
}

const Tween& Tween::OnEnd(std::function<void()> call) const {
  _state->onEnd = std::move(call);
  return *this;
}

const Tween& Tween::OnCutShort(std::function<void()> call) const {
  _state->onCutShort = std::move(call);
  return *this;
}

bool Tween::IsPlaying() const { return _state && _state->IsPlaying(); }

void Tween::Kill() const {
  if (_state) _state->Kill();
}

void Tween::Complete() const {
  if (_state) _state->Complete();
}

void Tween::KillAll(const Object& owner) {
  Player::Get().ForEach([&](State& tween) { tween.KillOn(owner); });
}

bool Tween::IsAnyOn(const Object& owner) {
  bool found = false;
  Player::Get().ForEach([&](const State& tween) { found |= tween.IsOn(owner); });
  return found;
}

bool Tween::Ended::IsOver(const FrameTime&) { return !_tween || !_tween->IsPlaying(); }

int64_t Mix(int64_t from, int64_t to, float part) {
  // Doubles hold every whole number only up to 2^53, so a larger target could be missed by
  // rounding. The clamp is for eases that overshoot: converting a double beyond the range of
  // int64_t is undefined.
  if (part == 1) return to;
  const double limit = 0x1p62;
  return int64_t(std::clamp(std::round(std::lerp(double(from), double(to), double(part))), -limit, limit));
}

}  // namespace engine
