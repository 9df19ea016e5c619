#pragma once

#include <map>
#include <string>
#include <vector>

#include "Sprite.h"
#include "engine/Component.h"
#include "engine/Event.h"

namespace engine {

// Stands in for a figure that moves by its bones: it keeps the times of its animations and shows a plain
// picture on its object's sprite renderer.
class SkeletalAnimation : public Component {
 public:
  struct Track {
    std::string animation;  // empty when nothing plays
    bool loop = false;
    float time = 0;
    float length = 0;
    float timeScale = 1;
    bool InProgress() const { return !animation.empty() && (loop || time < length); }
  };

  // Tracks play beside each other; a new animation ends the one on its track.
  Track& Play(const std::string& animation, bool loop = false, size_t track = 0);
  void PlayOnce(const std::string& animation) { Play(animation); }
  void PlayLoop(const std::string& animation) { Play(animation, true); }
  void Stop() { _tracks.clear(); }
  const Track& Current(size_t track = 0) const;
  bool InProgress() const { return Current().InProgress(); }
  Event<const std::string& /*animation*/> Ended;  // also at the end of each round of a loop

  float LengthOf(const std::string& animation) const;
  // Moves on at once; frames do so by themselves.
  void Advance(float seconds);

  const std::string& Skin() const { return _skin; }
  void SetSkin(const std::string& skin);

  std::map<std::string, float> lengths;  // of the animations, in seconds; others last one
  std::map<std::string, Ref<Sprite>> skins;
  std::string playOnEnable;  // in a loop
  float timeScale = 1;

  void OnCreate() override { SetSkin(_skin); }
  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(SkeletalAnimation, (Component), lengths, skins, _skin, playOnEnable, timeScale, PlayOnce, PlayLoop,
           Stop, SetSkin)

 private:
  void Advance(size_t track, float seconds);

  std::vector<Track> _tracks;
  std::string _skin;
};

}  // namespace engine
