#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Geometry.h"

namespace engine {

class TextMesh;

// Stands in for a video: a card that counts its seconds. On a camera it fills the view, in front of all else.
// A file of the app (Files) that is named but missing fails.
class VideoAnimation : public Component {
 public:
  void Play();
  void Hold() { _playing = false; }  // at its position, until Play
  void Stop();
  bool InProgress() const { return _playing; }
  float Position() const { return _position; }  // seconds
  void SetPosition(float seconds);
  Event<> Ended;
  Event<const std::string& /*why*/> Failed;

  std::string file;
  float length = 20;
  bool loop = false;
  bool playOnEnable = false;
  Vector2 size{16, 9};

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { Stop(); }
  DESCRIBE(VideoAnimation, (Component), file, length, loop, playOnEnable, size, Play, Hold, Stop, SetPosition)

 private:
  bool _playing = false;
  float _position = 0;
  Ref<SceneObject> _card;
  Ref<TextMesh> _counter;
};

}  // namespace engine
