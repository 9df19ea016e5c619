#pragma once

#include <vector>

#include "engine/picture/Particles.h"

namespace slot_machine {

// An effect of particles that plays over a reel.
class IntrigueFX : public engine::Component {
 public:
  void Play();
  void Stop();  // what flies already finishes its flight

  std::vector<engine::Ref<engine::Particles>> particleSystems;
  DESCRIBE(IntrigueFX, (Component), particleSystems, Play, Stop)
};

// Plays over the reels that keep the player in suspense.
class IntrigueFXManager : public engine::Component {
 public:
  void Play(int reelNumber);
  void Stop(int reelNumber);  // with the next frame

  engine::Ref<IntrigueFX> fxPrefab;                            // copied for each reel
  std::vector<engine::Ref<engine::SceneObject>> reelsFXRoots;  // where the copies stand: by reel

  void OnStart() override;
  void OnUpdate() override;
  DESCRIBE(IntrigueFXManager, (Component), fxPrefab, reelsFXRoots)

 private:
  struct ReelFX {
    engine::Ref<IntrigueFX> fx;
    bool hasToStop = false;
  };
  ReelFX& Find(int reelNumber, const char* error);

  std::vector<ReelFX> _fxInstances;
};

}  // namespace slot_machine
