#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"

namespace slot_machine {

// What flies from a thing that was picked to the panel: a number or a picture. Themes may dress it up.
class BonusGameFlyingPoints : public engine::Component {
 public:
  virtual void SetData(int64_t reward);
  virtual void SetData(const engine::SceneObject& picture);  // a model to be copied
  virtual void OnStartAnimation(double /*duration*/) {}      // the flight begins
  virtual void OnEndAnimation() {}

  engine::Ref<engine::ITextView> label;                     // the one on its own object unless set
  engine::Ref<engine::SceneObject> pictureTransformParent;  // its own object unless set
  DESCRIBE(BonusGameFlyingPoints, (Component), label, pictureTransformParent)

 private:
  void ShowNumber(const std::string& text);

  engine::Ref<engine::SceneObject> _picture;
};

}  // namespace slot_machine
