/*
 * Lays out the features that are active in one centred row, and introduces those whose names
 * aren't in the preferences yet. Each late update compares children, room and camera with the last
 * frame, and works only when something differs. LayOut goes first, because Introduce keeps the x
 * that it has set.
 */
#include "FeatureStrip.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "engine/touch/TouchItem.h"

namespace lobby {

REGISTER(FeatureStrip)

using namespace engine;

// Late, since features come and go until then: a new one has its place before it is drawn.
void FeatureStrip::OnLateUpdate() {
  if (_features.size() != Owner().ChildCount()) {
    const auto children = Owner().Children();
    _features.assign(children.begin(), children.end());
    // All count as hidden after a change of children, so each active one is seen as new and laid
    // out.
    _areShown.assign(children.size(), false);
  }
  const float room = viewingCamera->View().Size().x - 2 * margin;
  bool hasChanged = std::exchange(_room, room) != room;
  for (size_t i = 0; i < _features.size(); ++i) {
    const bool isShown = _features[i] && _features[i]->IsActive();
    hasChanged |= isShown != _areShown[i];
    _areShown[i] = isShown;
  }
  if (hasChanged) LayOut(room);
  const bool isSeen = viewingCamera->IsActiveAndEnabled();
  // The exchange stands first so that _isSeen is up to date even when hasChanged alone would do.
  if (std::exchange(_isSeen, isSeen) != isSeen || hasChanged) IntroduceNew();
}

void FeatureStrip::LayOut(float room) {
  const auto count = float(std::ranges::count(_areShown, true));
  const float cell = std::min(cellWidth, room / std::max(count, 1.f));
  const float scale = std::min(1.f, cell / leastCellWidth);
  Owner().transform.SetScale(scale);
  // Positions are within the scaled strip, hence the division. With a room of 6, six features get
  // cells of 1 and a scale of 1/1.65, and stand 1.65 apart from -4.125 to 4.125, which is -2.5 to
  // 2.5 outside.
  float x = (1 - count) / 2 * cell / scale;
  for (size_t i = 0; i < _features.size(); ++i) {
    if (!_areShown[i]) continue;
    // Keeps y, as the feature may still be sliding in.
    _features[i]->transform.SetPosition(Vector2(x, _features[i]->transform.Position().y));
    x += cell / scale;
  }
}

// What is there when the player sees a lobby for the first time is no news.
void FeatureStrip::IntroduceNew() {
  if (!_isSeen) return;
  constexpr auto key = "SeenLobbyFeatures";  // "Gift|Friends|"
  const bool isFirstLobby = !Preferences::Has(key);
  const std::string before = Preferences::GetText(key);
  std::string seen = before;
  for (size_t i = 0; i < _features.size(); ++i) {
    if (!_areShown[i] || seen.contains(_features[i]->name + "|")) continue;
    seen += _features[i]->name + "|";
    if (!isFirstLobby) Introduce(*_features[i]);
  }
  if (seen != before) Preferences::SetText(key, seen);
}

void FeatureStrip::Introduce(SceneObject& feature) {
  constexpr float below = -3;
  constexpr double delay = 0.7, seconds = 0.5;
  feature.transform.SetPosition(Vector2(feature.transform.Position().x, below));
  Tween::MoveY(feature, 0, seconds).SetEase(Ease::OutBack).SetDelay(delay);
  SceneObject& mark = newMark->Clone(feature);
  // The mark may be gone at a later tap, so the handler depends on its life.
  if (const auto item = feature.Get<TouchItem>())
    _taps += item->Clicked.Connect(IfAlive(&mark, [&mark] { mark.Destroy(); }));
}

}  // namespace lobby
