/*
 * Plays a film's time without its pictures. OnCreate builds the card and its counter, which the
 * other methods rely on; OnUpdate then adds each frame's time while playing, and SetPosition keeps
 * the position in range and shows the seconds left, rounded up.
 */
#include "VideoAnimation.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cmath>

#include "Camera.h"
#include "SpriteRenderer.h"
#include "TextMesh.h"
#include "engine/World.h"
#include "engine/platform/Files.h"

namespace engine {

REGISTER(VideoAnimation)

void VideoAnimation::OnCreate() {
  SceneObject& card = Owner().AddChild("Video");
  _card = &card;
  card.SetActive(false);
  if (const auto camera = Owner().Get<Camera>()) {
    card.layer = std::countr_zero(camera->layers);
    card.transform.SetPosition({0, 0, camera->near + 1});
    // Keeps the proportions: 16 by 9 before a camera of height 18 becomes 32 by 18.
    size = size * (camera->height / size.y);
  }
  card.Add<SpriteRenderer>([this](SpriteRenderer& back) {
    back.size = size;
    back.color = {0.08f, 0.08f, 0.12f};
  });
  _counter =
      &card.AddChild("Seconds").Add<TextMesh>([this](TextMesh& counter) { counter.size = size.y / 6; });
  _counter->Owner().transform.SetPosition({0, 0, -0.01f});
}

void VideoAnimation::OnEnable() {
  if (playOnEnable) Play();
}

void VideoAnimation::Play() {
  if (!file.empty() && !Files::Exists(file)) return Failed.Fire("There is no video " + file);
  if (_position >= length) _position = 0;
  _playing = true;
  SetPosition(_position);
  _card->SetActive(true);
}

void VideoAnimation::Stop() {
  _playing = false;
  _position = 0;
  if (_card) _card->SetActive(false);
}

void VideoAnimation::SetPosition(float seconds) {
  _position = std::clamp(seconds, 0.f, length);
  _counter->SetText(fmt::format("{:.0f}", std::ceil(length - _position)));
}

void VideoAnimation::OnUpdate() {
  if (!_playing) return;
  const float position = _position + float(GetWorld().Now().delta);
  SetPosition(loop && length > 0 ? std::fmod(position, length) : position);
  // Tests the time before it was wrapped, so a loop fires Ended at each turn too. The state is
  // settled first, so a listener may call Play again.
  if (position < length) return;
  _playing = loop;
  Ended.Fire();
}

}  // namespace engine
