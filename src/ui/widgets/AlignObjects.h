#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace ui {

// Sets pictures and texts in a row or a column, as wide as each is now: an amount and its coin stay together
// however long the amount gets. What is off gets no place.
class AlignObjects : public engine::Component {
 public:
  // A row with its left end, its right end or its middle at this object; the same for columns.
  enum class AlignType { Left, Right, Center, Top, Bottom, Vcenter };
  AlignType alignType = AlignType::Center;
  std::vector<engine::Ref<engine::SceneObject>> objects;  // in their order
  float spacing = 0;
  float longest = 0;             // what would be longer shrinks; 0 never does
  float yOffset = 0;             // of all parts of a row
  bool saveOppositePos = false;  // each part of a row keeps its own height instead, and of a column its own x
  bool alignAtStart = false, alignOnEnable = false;
  bool alignOnTextFieldUpdate = false;  // whenever one of the texts changes
  float alignAfter = 0;                 // so many seconds later...
  float repeatEvery = 0;                // ...and again each time that these have passed; 0 does neither

  void ForceAlign();
  void WaitAndForceAlign();  // in the next frame, when the texts have found their language

  void OnEnable() override;
  void OnStart() override;
  void OnLateUpdate() override;
  DESCRIBE(AlignObjects, (Component), alignType, objects, spacing, longest, yOffset, saveOppositePos,
           alignAtStart, alignOnEnable, alignOnTextFieldUpdate, alignAfter, repeatEvery, ForceAlign)

 private:
  struct Part;
  std::vector<Part> Measure() const;
  void Align();
  engine::Task<> AlignByTime();
  engine::Task<> AlignInNextFrame();

  bool _isDue = false;
  engine::Connections _texts;
};
DESCRIBE_ENUM(AlignObjects::AlignType, Left, Right, Center, Top, Bottom, Vcenter)

}  // namespace ui
