/*
 * Shows a film, or a countdown when no file is set, on a child object of its owner. OnCreate has
 * to come first, as Play and the updates use the parts that it makes. Play opens the film if none
 * is held; OnUpdate then has ShowFilm draw the picture of the position and moves the position on,
 * by the sound while that plays. Stop drops the film and rewinds, while Hold keeps both.
 */
#include "VideoAnimation.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>

#include "Film.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Painter.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/platform/Files.h"
#include "engine/sound/AudioSource.h"

namespace engine {

REGISTER(VideoAnimation)

VideoAnimation::VideoAnimation() = default;
VideoAnimation::~VideoAnimation() = default;

void VideoAnimation::OnCreate() {
  SceneObject& card = Owner().AddChild("Video");
  _card = &card;
  card.SetActive(false);
  if (const auto camera = Owner().Get<Camera>()) {
    // The camera has a mask of layers but an object has one number, so the lowest bit is taken:
    // 0b1000 gives 3.
    card.layer = std::countr_zero(camera->layers);
    card.transform.SetPosition({0, 0, camera->near + 1});
  }
  _picture = &card.Add<SpriteRenderer>();
  _sound = &card.Add<AudioSource>();
  _counter = &card.AddChild("Seconds").Add<TextMesh>();
  _counter->Owner().transform.SetPosition({0, 0, -0.01f});
}

void VideoAnimation::OnEnable() {
  if (playOnEnable) Play();
}

void VideoAnimation::Play() {
  // A Film runs just once, so at the end Stop drops it and Open makes a new one.
  if (_position >= length) Stop();
  if (!file.empty() && !_film)
    if (const std::string trouble = Open(); !trouble.empty()) return Fail(trouble);
  _playing = true;
  _card->SetActive(true);
  _counter->Owner().SetActive(!_film);
  FitIn();
  _sound->Resume();
}

void VideoAnimation::Hold() {
  _playing = false;
  _sound->Pause();
}

void VideoAnimation::Stop() {
  _playing = false;
  _position = 0;
  if (_card) _card->SetActive(false);
  _film = nullptr;
}

std::string VideoAnimation::Open() {
  auto bytes = Files::Read(file);
  // The app's own files come first, so one of them hides an asset of the same name.
  if (!bytes) bytes = GetWorld().assets.Read(file);
  if (!bytes) return "There is no video " + file;
  try {
    _film = std::make_unique<Film>(std::move(*bytes));
  } catch (const std::invalid_argument& error) {
    return file + ": " + error.what();
  }
  length = float(_film->Length());
  const Vector2 pixels = _film->Size();
  _frame = std::make_shared<Sprite>(std::make_shared<Texture>(int(pixels.x), int(pixels.y)));
  return {};
}

void VideoAnimation::Fail(const std::string& why) {
  Stop();
  Failed.Fire(why);
}

void VideoAnimation::FitIn() {
  const auto camera = Owner().Get<Camera>();
  const Vector2 place = camera ? camera->View().Size() : size;
  _picture->size = place;
  _picture->color = {0.08f, 0.08f, 0.12f};
  _counter->size = place.y / 6;
  if (!_film) return;
  const Vector2 whole = _frame->Size();
  // The smaller ratio keeps the whole picture inside: a frame of 4 by 4 in a place of 16 by 9
  // grows 2.25 times, to 9 by 9.
  _picture->size = whole * std::min(place.x / whole.x, place.y / whole.y);
  _picture->color = {1, 1, 1};
  _picture->sprite = _frame.get();
}

// False while nothing can be seen yet.
bool VideoAnimation::ShowFilm() {
  const bool waits = !Painter::HasWindow(GetWorld());  // then pictures of the game repeat from run to run
  if (waits) _film->WaitUntilReady();
  if (!_film->IsReady()) return false;
  if (_film->IsBroken()) {
    Fail(file + " has no picture that can be shown");
    return false;
  }
  if (!_sound->clip && _film->Sound()) {
    _sound->clip = _film->Sound().get();
    _sound->ignoresListener = ignoresListener;
    if (_playing) _sound->Play();
  }
  _sound->volume = volume;
  _film->Show(_position, *_frame->texture, waits);
  return true;
}

void VideoAnimation::OnUpdate() {
  if (_film) FitIn();
  // Until the film is ready the position stands still, and after a Fail there is no film left to
  // go on with.
  if (_film && !ShowFilm()) return;
  if (!_playing) return;
  // What is heard sets the time.
  _position = _sound->IsPlaying() ? std::max(_position, _sound->Position())
                                  : _position + float(GetWorld().Now().delta);
  // Rounded up, so 0.4 seconds left still read 1, and 0 comes just at the end.
  _counter->SetText(fmt::format("{:.0f}", std::ceil(std::max(length - _position, 0.f))));
  if (_position < length) return;
  _position = length;
  _playing = false;
  // The position equals the length here, so Play starts over. Ended fires after that, so its
  // listeners find a looping video in progress unless it failed to open.
  if (loop) Play();
  Ended.Fire();
}

}  // namespace engine
