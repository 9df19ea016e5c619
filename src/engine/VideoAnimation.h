#pragma once

#include <string>

#include "Component.h"
#include "Event.h"

namespace engine {

class TextMesh;

// Stands in for a video: a card that counts its seconds. A file that is named but missing ends in an error.
class VideoAnimation : public Component {
 public:
  void Play();
  void Hold();  // at its position, until Play
  void Stop();
  bool InProgress() const { return _playing; }
  float Position() const { return _position; }  // seconds
  void SetPosition(float seconds);
  Event<> Ended;
  Event<const std::string&> Failed;

  std::string file;
  float length = 20;
  bool loop = false;
  bool playOnEnable = false;

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(VideoAnimation, (Component), file, length, loop, playOnEnable, Play, Hold, Stop, SetPosition)

 private:
  void ShowPosition();

  bool _playing = false;
  float _position = 0;
  Ref<TextMesh> _counter;
};

}  // namespace engine
