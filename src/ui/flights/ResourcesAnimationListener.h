#pragma once

#include <optional>

#include "ChangeColorTransp.h"
#include "ESlotResources.h"
#include "engine/Event.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Camera.h"

namespace ui {

// A counter on the screen, to which the resources of its type fly while it is on. Where several are, the
// youngest one gets them. What hides behind a window or a shade is lifted over it while they arrive and a
// little longer, and only shows there.
class ResourcesAnimationListener : public engine::Component {
 public:
  engine::Ref<engine::Camera> ViewingCamera() const;
  virtual engine::Vector2 GetPosition() const;  // as its camera shows it
  virtual void OnAnimStart(int layer);          // something flies here, and is seen on that layer
  virtual void OnAnimEnd();                     // what flew has arrived

  ESlotResources type = ESlotResources::Money;
  engine::Ref<ChangeColorTransp> transpChange;  // the part that is lifted; none is possible
  float inDuration = 0.3f, outDuration = 0.3f;  // in which it fades
  float outDelay = 0;

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
  DESCRIBE(ResourcesAnimationListener, (Component), type, transpChange, inDuration, outDuration, outDelay)

 private:
  engine::Tween Fade(float transp, float seconds);
  bool IsCovered() const;
  void Lift(int layer);
  void Drop();

  int _arriving = 0;
  double _shownUntil = 0;        // though nothing arrives any more
  std::optional<int> _ownLayer;  // while it is lifted
  double _veiledUntil = 0;       // the last window goes
  bool _isShown = false;         // there, or about to be
  engine::Tween _fade;
};

}  // namespace ui
