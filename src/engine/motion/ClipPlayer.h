#pragma once

#include <memory>

#include "AnimationClip.h"
#include "engine/Component.h"
#include "engine/Event.h"

namespace engine {

// Plays one clip on its object.
class ClipPlayer : public Component {
 public:
  Ref<AnimationClip> clip;
  bool playOnEnable = false;

  void Play();       // from its beginning
  void Stop();       // leaves everything as it is
  void ShowStart();  // what the clip shows at its beginning, without playing it
  bool IsPlaying() const { return _playing; }
  float Length() const { return clip ? clip->Length() : 0; }

  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(ClipPlayer, (Component), clip, playOnEnable, Play, Stop, ShowStart)

 private:
  struct Bound;
  std::shared_ptr<Bound> Bind();
  void Advance();

  std::shared_ptr<Bound> _bound;
  bool _playing = false;
  Connection _frames;
};

}  // namespace engine
