/*
 * Plays the steps of a tutorial as tasks on a stage that lies over the scene. Short calls such as
 * Tap, Say and Point hand their step to the stage of the tutorial system. A step sets what is
 * meant, what is spoken of and whether it is dark; OnUpdate then fades the cover, and OnLateUpdate
 * places arrow, bubble and guide around it frame by frame. LetGo clears all this at the end of a
 * step. A step that something else has overtaken ends in CutShort, which destroys the stage.
 */
#include "Tutor.h"

#include <algorithm>

#include "TutorialSystem.h"
#include "app/reports/InitializationFunnel.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Touches.h"
#include "framework/log/Log.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/FitText.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

using namespace engine;
using app::InitializationFunnel::PostBreadcrumb;
using app::ServiceProvider::tutorialSystem;

REGISTER(Tutor)

static constexpr float fadeTime = 0.2f;   // of the dark
static constexpr float walkTime = 0.45f;  // of the guide

// --- Questions

bool Tutor::IsIn(std::string_view scene) {
  const auto isSame = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
  return std::ranges::equal(World::Current().scenes.Active().name, scene, isSame);
}
bool Tutor::HasPlayed(std::string_view name) { return tutorialSystem->HasPlayed(name); }
bool Tutor::IsCompleted(std::string_view name) { return tutorialSystem->IsCompleted(name); }
double Tutor::IdleTime() { return tutorialSystem->IdleTime(); }

bool Tutor::IsOpen(ui::WindowType window) { return ui::WindowManager::Current().IsWindowOpened(window); }

// A window that can't open in this scene isn't about to, though it waits.
bool Tutor::IsQuiet() {
  const ui::WindowManager& windows = ui::WindowManager::Current();
  const bool isWindowComing =
      windows.CanOpenWindows() ? windows.CanOpenNewWindow() : windows.WillOpenAnyWindow();
  if (windows.IsAnyWindowOpened() || isWindowComing) return false;
  const auto machine = slot_machine::FindPlayedSlot();
  // Without a slot machine there is nothing more to wait for.
  return !machine || machine->IsReady();
}

// The stage lies over all buttons, and locks pass by themselves: neither counts.
static bool IsFree(const TouchItem& button) {
  const SceneObject& object = button.Owner();
  World& world = object.GetWorld();
  const auto area = object.Get<Collider>();
  const auto camera = Camera::Showing(world, object.layer);
  if (!button.IsActiveAndEnabled() || !area || !camera) return false;
  // One bit for each layer: all are set, then the three that don't count are taken out.
  uint64_t counted = ~uint64_t(0);
  for (const auto* layer : {"Tutorial", "ScreenLock", "Crossfade"})
    counted &= ~(uint64_t(1) << world.Layer(layer));
  // Only the centre of the button is tested, so one that is covered at its edge still counts as
  // free.
  const auto touched = Touches::AllAt(camera->ToScreen(Vector3(area->Bounds().Center())), counted);
  return !touched.empty() && touched.front() == &object;
}

// The first that can be tapped; else the first at all, if any.
static Ref<TouchItem> FindButton(std::string_view tag) {
  Ref<TouchItem> first;
  for (const SceneObject* tagged : World::Current().Root().FindTagged(tag))
    if (const auto button = tagged->Find<TouchItem>()) {
      if (IsFree(*button)) return button;
      if (!first) first = button;
    }
  return first;
}

bool Tutor::CanTap(std::string_view tag) {
  const auto button = FindButton(tag);
  // FindButton may fall back on a button that is covered, so this has to be asked again.
  return button && IsFree(*button);
}

// --- Steps

static SceneObject* FindFirst(const std::string& tag) {
  const auto tagged = tag.empty() ? std::vector<SceneObject*>() : World::Current().Root().FindTagged(tag);
  return tagged.empty() ? nullptr : tagged.front();
}

static std::string TextOf(const std::string& words, const Tutor::Values& values) {
  // Words that are empty stay empty, and Speak then hides the bubble.
  return words.empty() ? "" : ui::TextWith(words, values);
}
Task<> Tutor::Tap(std::string tag, std::string words, Values values) {
  return Tap(std::move(tag), std::move(words), std::move(values), "");
}
Task<> Tutor::Tap(std::string tag, std::string words, Values values, std::string about) {
  return tutorialSystem->Stage().WaitForTap(std::move(tag), TextOf(words, values), std::move(about));
}
Task<> Tutor::Say(std::string words, Values values) {
  return tutorialSystem->Stage().WaitForAnyTap(TextOf(words, values));
}
Task<> Tutor::Explain(std::string tag, std::string words, Values values) {
  return tutorialSystem->Stage().WaitForAnyTap(TextOf(words, values), std::move(tag));
}
Task<> Tutor::Point(std::string tag, Sign sign) {
  return tutorialSystem->Stage().WaitForAnything(std::move(tag), sign);
}
Task<> Tutor::Point(std::string tag, std::string words, Values values) {
  return tutorialSystem->Stage().WaitForAnything(std::move(tag), Sign::Tip, TextOf(words, values));
}
Task<> Tutor::Enter(std::string figure) { return tutorialSystem->Stage().BringGuide(std::move(figure)); }
Task<> Tutor::Leave() { return tutorialSystem->Stage().HoldUntilGuideLeft(); }

// Until the button has come, the player is held for a second only; who does something else then has left the
// tutorial's way.
Task<> Tutor::WaitForTap(std::string tag, std::string words, std::string about) {
  constexpr double patience = 5, patienceOnceShown = 1;
  PostBreadcrumb("tutorial.startWait", "TriggerClickOnUiItem");
  bool isTapped = false, wasShown = false;
  Connection taps;
  Hold();
  // Counts the seconds since the button could last be tapped; it is 0 as long as it can be.
  for (double away = 0; !isTapped; away += GetWorld().Now().delta) {
    const auto button = FindButton(tag);
    if (button && IsFree(*button)) {
      away = 0;
      // Set up only when the target changes: another button with the tag may have taken its place,
      // or LetGo has cleared it meanwhile. Assigning the connection lets go of the button before.
      if (_meant != &button->Owner()) {
        taps = button->Clicked.Connect([&isTapped] { isTapped = true; });
        Hold();
        Darken(&button->Owner(), FindFirst(about));
        Speak(words);
        wasShown = true;
      }
    } else if (button && away >= (wasShown ? patienceOnceShown : patience)) {
      // A button that was shown already may be covered for one second, one that wasn't yet for
      // five.
      co_await CutShort();  // something else has come over it
    } else if (away >= patience) {
      framework::Log::Error("Tutorial: there is no button {0} to tap", tag);
      // With no button at all the step is given up, but the tutorial goes on with the next one.
      break;
    } else if (away >= patienceOnceShown) {
      LetGo();
      // The player was let go when a second had passed. With 3 seconds away that was 2 seconds
      // ago, so an idle time of 1.5 means that they have done something since.
      if (IdleTime() < away - patienceOnceShown) co_await CutShort();
    }
    co_await NextFrame();
  }
  LetGo();
  PostBreadcrumb("tutorial.stopWait", "TriggerClickOnUiItem");
}

// Who has just tapped something else hasn't read the words yet.
Task<> Tutor::WaitForAnyTap(std::string words, std::string tag) {
  constexpr double leastTime = 0.4;
  PostBreadcrumb("tutorial.startWait", "TriggerAnyClick");
  const double begin = GetWorld().Now().game;
  bool isTapped = false, isCovered = false;
  // A press after 0.3 seconds is passed over, one after 0.5 ends the step.
  const Connection taps = Touches::AnyPress().Connect(
      [&isTapped, begin, this] { isTapped |= GetWorld().Now().game - begin >= leastTime; });
  const Connection windows =
      ui::WindowManager::Current().OnWindowOpened.Connect([&isCovered] { isCovered = true; });
  Hold();
  Darken(FindFirst(tag));
  // What is lit is only explained here: the tap that ends the step must not press it as well.
  for (auto& target : spotlight->targets) target.letsTouch = false;
  Speak(words);
  next->SetActive(true);
  co_await Until([&] { return isTapped || isCovered; });
  if (isCovered) co_await CutShort();
  LetGo();
  PostBreadcrumb("tutorial.stopWait", "TriggerAnyClick");
}

Task<> Tutor::WaitForAnything(std::string tag, Sign sign, std::string words) {
  PostBreadcrumb("tutorial.startWait", "TriggerStopPlayButtonTutorial");
  bool isOver = false;
  // Unlike the other steps this one neither holds the player nor darkens the scene. A press, a
  // window or the back key ends it.
  _isPointing = true;
  const auto end = [&isOver] { isOver = true; };
  const Connection taps = Touches::AnyPress().Connect(end);
  const Connection windows = ui::WindowManager::Current().OnWindowOpened.Connect(end);
  // Hold answers true to take the key for itself; this answers false and only notes that it came.
  const Connection backKey = Touches::OnBack([end] { return end(), false; });
  const auto aim = [&] {  // another button may take its place
    const auto button = FindButton(tag);
    _meant = button && IsFree(*button) ? &button->Owner() : nullptr;
    return bool(_meant);
  };
  if (aim()) {
    (sign == Sign::Tip ? *arrow : glow->Owner()).SetActive(true);
    Speak(words);
  }
  // Asking aim again also moves the signs, as it sets _meant anew. If no free button is left
  // before the player has done anything, the tutorial is cut short; that holds for the very first
  // look, too.
  co_await Until([&] { return isOver || !aim(); });
  _isPointing = false;
  if (!isOver) co_await CutShort();
  LetGo();
  PostBreadcrumb("tutorial.stopWait", "TriggerStopPlayButtonTutorial");
}

Task<> Tutor::BringGuide(std::string figure) {
  const auto model = GetWorld().assets.Find<SceneObject>(figure);
  // A missing figure is logged, and the tutorial goes on without a guide.
  if (!model) co_return framework::Log::Error("Tutorial: there is no figure {0}", figure);
  if (_guide) _guide->Destroy();
  _guide = &model->Clone(Owner());
  // 0 is out of sight and 1 is in his corner; PlaceGuide moves him on while this task waits.
  _guideWay = 0;
  _isGuideLeaving = false;
  bool isCovered = false;
  const Connection windows =
      ui::WindowManager::Current().OnWindowOpened.Connect([&isCovered] { isCovered = true; });
  Hold();
  Darken();
  co_await Seconds(walkTime);
  if (isCovered) co_await CutShort();
  LetGo();
}

Task<> Tutor::SendGuideAway() {
  if (!_guide) co_return;
  // Only the flag is set here: PlaceGuide walks him out, which takes walkTime, and he must not be
  // destroyed before that.
  _isGuideLeaving = true;
  co_await Seconds(walkTime);
  _guide->Destroy();
  _guide = nullptr;
}

// More is to come: who taps on quickly would press something else meanwhile.
Task<> Tutor::HoldUntilGuideLeft() {
  Hold();
  Darken();
  co_await SendGuideAway();
  LetGo();
}

// Never goes on.
Task<> Tutor::CutShort() {
  // The steps rely on this and have no return after it: what follows there is meant for a step
  // that ended well.
  Owner().Destroy();
  co_await NextFrame();
}

// --- The stage

void Tutor::OnCreate() {
  _cover = spotlight->Owner().Get<DarkCover>();
  // The opacity that the cover was given becomes the goal of the fade, and the cover itself starts
  // clear.
  _fullDarkness = std::exchange(_cover->color.a, 0.f);
}

void Tutor::Hold() {
  spotlight->SetEnabled(true);
  _backKey = Touches::OnBack([] { return true; });
}

// May be called again and again, as WaitForTap does while its button is away. The guide stays,
// since he may speak in the next step, too.
void Tutor::LetGo() {
  spotlight->SetEnabled(false);
  _backKey.Drop();
  _isDark = false;
  _meant = _about = nullptr;
  for (SceneObject* shown : {&*arrow, &*next, &glow->Owner(), &bubble->Owner()}) shown->SetActive(false);
}

void Tutor::Darken(SceneObject* lit, SceneObject* about) {
  _isDark = true;
  _meant = lit;
  _about = about;
  spotlight->targets.clear();
  if (lit) spotlight->targets.push_back({lit, 0});
  if (about) spotlight->targets.push_back({about, 0, false});  // the bubble lies where it would answer a tap
  // Without something lit there is nothing to point at.
  arrow->SetActive(lit);
}

void Tutor::Speak(const std::string& words) {
  text->SetText(words);
  bubble->Owner().SetActive(!words.empty());
}

void Tutor::OnUpdate() {
  // The whole way takes fadeTime, however dark the cover gets: with a full darkness of 0.7, a
  // frame of 0.05 seconds changes it by 0.175.
  const float step = float(GetWorld().Now().delta) / fadeTime * _fullDarkness;
  _cover->color.a = std::clamp(_cover->color.a + (_isDark ? step : -step), 0.f, _fullDarkness);
}

Task<> Tutor::Fade() {
  // OnUpdate does the fading, and only if LetGo has ended the dark before; this just gives it the
  // time.
  co_await Seconds(fadeTime);
  co_await SendGuideAway();
}

namespace {

struct Side {
  Vector2 way;  // from what is meant
  float angle;  // of the arrow that stands there and points back
  bool IsUpright() const { return way.x == 0; }
  float Of(Vector2 size) const { return IsUpright() ? size.y : size.x; }
  // The free space between what is meant and the edge of the view on this side: if the one ends at
  // 3 and the view at 5, the room above is 2.
  float Room(const Rect& meant, const Rect& view) const {
    return Of(way.x + way.y > 0 ? view.max - meant.max : meant.min - view.min);
  }
};

// Above or below, where it fits, and else beside.
Side SideWithMostRoom(const Rect& meant, const Rect& view, Vector2 needed) {
  constexpr Side sides[]{{{0, 1}, 0}, {{0, -1}, 180}, {{-1, 0}, 90}, {{1, 0}, -90}};
  // Below zero where the words and the arrow don't fit.
  const auto left = [&](const Side& side) { return side.Room(meant, view) - side.Of(needed); };
  // If both have the same room, above wins, as the first of the two.
  const Side upright = std::max(sides[0], sides[1], [&](auto& a, auto& b) { return left(a) < left(b); });
  // If above leaves -1, below -2, left 3 and right 1, the left is taken. If nothing fits, it is
  // the side that lacks least.
  return left(upright) >= 0 ? upright : std::ranges::max(sides, {}, left);
}

Vector2 Within(const Rect& view, Vector2 center, Vector2 size) {
  const auto within = [](float value, float min, float max) {
    // In a view from 0 to 10, a box of 4 around 9 moves to 8. A box of 12 gives the bounds 6 and
    // 4, which clamp doesn't allow, so it is centred at 5.
    return min > max ? (min + max) / 2 : std::clamp(value, min, max);
  };
  return {within(center.x, view.min.x + size.x / 2, view.max.x - size.x / 2),
          within(center.y, view.min.y + size.y / 2, view.max.y - size.y / 2)};
}

}  // namespace

void Tutor::OnLateUpdate() {
  SceneObject& speech = bubble->Owner();
  if (speech.IsActive()) {
    if (const auto lines = text->Owner().Get<ui::FitText>()) lines->Fit();
    // The text is fitted first, since the bubble takes its size from it.
    bubble->size =
        text->LocalBounds().Size() + Vector2{next->IsActive() ? 1.6f : 1, 0.8f};  // with room for the arrow
  }
  const Vector2 words = speech.IsActive() ? bubble->size : Vector2();
  next->transform.SetPosition(Vector2{words.x / 2 - 0.45f, 0.2f - words.y / 2});

  const Rect screen = Owner().Get<Camera>()->View();
  // Leaves a margin of 0.2 on each side of the screen.
  const Rect view = Rect::Around(screen.Center(), screen.Size() - Vector2{0.4f, 0.4f});
  const Rect meant = _meant ? TutorialSpotlight::AreaOf(*_meant, Owner()) : Rect();
  const Vector2 place = _meant ? PlaceSigns(meant, view, words) : view.Center();
  // The place for a speech without a guide; with one it holds only if the words can't go over his
  // head.
  speech.transform.SetPosition(place);
  tip->SetActive(false);
  if (!_guide) return;

  // Over the guide's head, unless that hides what he speaks of.
  const Rect guide = PlaceGuide(meant, screen);
  const Vector2 overHead = Within(view, {guide.Center().x, guide.max.y + 0.2f + words.y / 2}, words);
  if (!Rect::Around(overHead, words).Overlap(meant).IsEmpty()) return;
  speech.transform.SetPosition(overHead);
  tip->SetActive(true);
  // Relative to the bubble, which Within may have pushed aside: with the guide at 2 and the bubble
  // at 3, the tip stands at -1 and still points at him.
  tip->transform.SetPosition(Vector2{guide.Center().x - overHead.x, -words.y / 2 + 0.02f});
}

// Gives the place for words behind the arrow.
Vector2 Tutor::PlaceSigns(const Rect& meant, const Rect& view, Vector2 words) {
  constexpr float arrowLength = 1.3f;
  // The arrow's length is added both ways, as the side isn't known yet; each side looks only at
  // its own direction.
  const Side side = SideWithMostRoom(meant, view, words + Vector2{arrowLength, arrowLength});
  const Vector2 edge = meant.Center() + side.way * side.Of(meant.Size()) / 2;
  arrow->transform.SetPosition(edge + side.way * arrowLength / 2);
  arrow->transform.SetAngle(side.angle);
  glow->Owner().transform.SetPosition(meant.Center());
  const float corner = TutorialSpotlight::CornerOf(*_meant, meant), drawnCorner = 0.5f;
  glow->Owner().transform.SetScale(corner / drawnCorner);
  // The scale fits the drawn corner to the real one, so the size is divided by it: a corner of
  // 0.25 gives a scale of 0.5 and twice the size, which ends up as large as what is meant, plus a
  // rim.
  glow->size = meant.Size() * (drawnCorner / corner) + Vector2{0.8f, 0.8f};
  const Vector2 place = Within(view, edge + side.way * (arrowLength + side.Of(words) / 2), words);
  const Rect kept = _about ? TutorialSpotlight::AreaOf(*_about, Owner()) : Rect();
  if (Rect::Around(place, words).Overlap(kept).IsEmpty()) return place;
  constexpr float gap = 0.2f;
  // Past what is spoken of, on the same side: if that is 2 high and the words are 1, their centres
  // lie 1.7 apart. Within may still push them back into view.
  const Vector2 beyond = kept.Center() + side.way * (side.Of(kept.Size() + words) / 2 + gap);
  return Within(view, side.IsUpright() ? Vector2{place.x, beyond.y} : Vector2{beyond.x, place.y}, words);
}

// In a corner where he hides nothing that is meant. To change it he leaves and comes anew.
Rect Tutor::PlaceGuide(const Rect& meant, const Rect& view) {
  const Rect figure = Drawable::BoundsOf(*_guide, *_guide);
  const auto corner = [&view](bool isRight) {
    return Vector2{isRight ? view.max.x : view.min.x, view.min.y};
  };
  const auto areaIn = [&](bool isRight) {
    // On the right he is mirrored: a figure that reaches from -1 to 3 then reaches from -3 to 1.
    const Rect area = isRight ? Rect{{-figure.max.x, figure.min.y}, {-figure.min.x, figure.max.y}} : figure;
    return Rect{area.min + corner(isRight), area.max + corner(isRight)};
  };
  const auto hides = [&](bool isRight) { return !areaIn(isRight).Overlap(meant).IsEmpty(); };
  // If he would hide it in either corner, he stays where he is instead of walking to and fro.
  const bool isWrong = hides(_isGuideRight) && !hides(!_isGuideRight);
  // A change of corner goes at twice the pace out; he comes in again at the usual one.
  const float step = float(GetWorld().Now().delta) / walkTime * (isWrong ? 2 : 1);
  _guideWay = std::clamp(_guideWay + (isWrong || _isGuideLeaving ? -step : step), 0.f, 1.f);
  // He changes sides only when he is fully out, or he would be seen to jump.
  if (isWrong && _guideWay == 0) _isGuideRight = !_isGuideRight;

  // The square lets him slow down as he arrives: halfway through, only a quarter of the distance
  // is left.
  const float away = (1 - _guideWay) * (1 - _guideWay) * figure.max.x;
  _guide->transform.SetPosition(corner(_isGuideRight) + Vector2{_isGuideRight ? away : -away, 0});
  _guide->transform.SetScale({_isGuideRight ? -1.f : 1.f, 1, 1});
  // The area where he will stand, not where he is on his way, so that the words over his head
  // don't walk with him.
  return areaIn(_isGuideRight);
}

}  // namespace lobby
