#pragma once

#include "PayTablePage.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"

namespace slot_machine {

// Small reels that show through which cells a pay line goes.
class PayTableLine : public engine::Component {
 public:
  void Show(int number, const std::vector<int>& rowsByReel, int rows, engine::Color color);

  engine::Ref<engine::TextMesh> number;
  engine::Ref<engine::SpriteRenderer> reels;  // repeats its picture for each cell
  engine::Ref<engine::SpriteRenderer> mark;   // of a cell; the model of all
  DESCRIBE(PayTableLine, (Component), number, reels, mark)
};

// A page of all the slot's pay lines, as large as there is room and in the colours that they have on the
// reels.
class PaylinePayTablePage : public PayTablePage {
 public:
  void UpdateData(const app::SlotConfiguration& configuration) override;

  engine::Ref<PayTableLine> linePrefab;
  engine::Ref<engine::SceneObject> linesRoot;  // the middle of the room
  engine::Vector2 room{8, 5};
  engine::Vector2 lineSize{4, 1.25f};  // with some space around
  DESCRIBE(PaylinePayTablePage, (PayTablePage), linePrefab, linesRoot, room, lineSize)
};

}  // namespace slot_machine
