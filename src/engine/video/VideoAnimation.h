#pragma once

#include <memory>
#include <string>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Geometry.h"

namespace engine {

class AudioSource;
class Film;
class Sprite;
class SpriteRenderer;
class TextMesh;

// Plays a video with its sound: an .mp4 among the app's own files (Files) or the assets. On a camera it fills
// the view, in front of all else. Without a file a card counts the seconds.
class VideoAnimation : public Component {
 public:
  VideoAnimation();
  ~VideoAnimation() override;

  void Play();
  void Hold();  // at its position, until Play
  void Stop();
  bool InProgress() const { return _playing; }
  float Position() const { return _position; }  // seconds
  Event<> Ended;
  Event<const std::string& /*why*/> Failed;  // it is over

  std::string file;
  float length = 20;  // without a file; a video has its own
  bool loop = false;
  bool playOnEnable = false;
  Vector2 size{16, 9};           // the video is as large as fits into it
  float volume = 1;              // of its sound; it may change meanwhile
  bool ignoresListener = false;  // is heard while the game is silent

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { Stop(); }
  DESCRIBE(VideoAnimation, (Component), file, length, loop, playOnEnable, size, volume, ignoresListener, Play,
           Hold, Stop)

 private:
  std::string Open();  // why that is impossible
  void Fail(const std::string& why);
  bool ShowFilm();
  void FitIn();

  bool _playing = false;
  float _position = 0;
  Ref<SceneObject> _card;
  Ref<SpriteRenderer> _picture;
  Ref<TextMesh> _counter;
  Ref<AudioSource> _sound;
  std::unique_ptr<Film> _film;
  std::shared_ptr<Sprite> _frame;
};

}  // namespace engine
