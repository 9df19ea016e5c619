#pragma once

#include <optional>
#include <vector>

#include "engine/picture/Drawable.h"

namespace ui {

// Fades all that is shown on its object and below it as one.
class ChangeColorTransp : public engine::Component {
 public:
  float Transp() const { return _transp; }
  void SetTransp(float transp);  // a part of what each had at first, from 0 to 1
  void RestoreTransparency() { SetTransp(1); }

  DESCRIBE(ChangeColorTransp, (Component), SetTransp, RestoreTransparency)

 private:
  struct Item {
    engine::Ref<engine::Drawable> drawable;
    float alpha;
    std::optional<float> lowerAlpha;  // of a text that fades downwards
  };
  void FindItems();

  std::vector<Item> _items;  // found when it first fades
  float _transp = 1;
};

}  // namespace ui
