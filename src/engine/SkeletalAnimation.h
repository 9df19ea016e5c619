#pragma once

#include <map>
#include <string>

#include "Component.h"
#include "Event.h"
#include "Sprite.h"

namespace engine {

// Stands in for a figure that moves by its bones: it keeps the times of its animations and shows a plain
// picture on its object's sprite renderer.
class SkeletalAnimation : public Component {
 public:
  struct Track {
    std::string animation;  // empty when nothing plays
    bool loop = false;
    float time = 0;
    float start = 0, end = 0;
    float timeScale = 1;
    float Length() const { return end - start; }
    bool IsOver() const { return !loop && time >= Length(); }
  };

  Track& Play(const std::string& animation, bool loop = false, int track = 0);
  void PlayOnce(const std::string& animation) { Play(animation); }
  void PlayLoop(const std::string& animation) { Play(animation, true); }
  void Stop(int track = 0);
  const Track& Current(int track = 0) const;
  bool InProgress() const;
  float LengthOf(const std::string& animation) const;
  bool Has(const std::string& animation) const { return lengths.contains(animation); }
  // Moves on at once; frames do so by themselves.
  void Advance(float seconds);
  Event<const Track&> Ended;  // also at the end of each round of a loop

  const std::string& Skin() const { return _skin; }
  void SetSkin(const std::string& skin);

  std::map<std::string, float> lengths;  // of the animations, in seconds; 1 for others
  std::map<std::string, Ref<Sprite>> skins;
  std::string playOnEnable;  // in a loop
  float timeScale = 1;

  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(SkeletalAnimation, (Component), lengths, skins, _skin, playOnEnable, timeScale, PlayOnce, PlayLoop,
           SetSkin)

 private:
  std::map<int, Track> _tracks;
  std::string _skin;
};

}  // namespace engine
