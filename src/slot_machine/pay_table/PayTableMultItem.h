#pragma once

#include <vector>

#include "PayTablePage.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"

namespace slot_machine {

// Tells what one kind of icon wins.
class PayTableMultItem : public engine::Component {
 public:
  virtual void UpdateData(const app::SlotPayTableRecord& record) = 0;
  // Puts a copy of the icon there, as the reels show it.
  void ShowIcon();

  int id = 0;                             // of the icon
  engine::Ref<engine::SceneObject> icon;  // where it is shown; none shows a picture of its own
  std::vector<engine::Ref<engine::TextMesh>> valueLabes;  // by the number of matching icons, from none
  DESCRIBE(PayTableMultItem, (Component), id, icon, valueLabes)
};

// Hides all numbers of matching icons that win nothing.
class DefaultPayTableMultItem : public PayTableMultItem {
 public:
  void UpdateData(const app::SlotPayTableRecord& record) override;

  std::vector<engine::Ref<engine::SceneObject>> additionalObjects;  // go with the labels
  engine::Ref<engine::Grid> rows;                                   // of what is left
  DESCRIBE(DefaultPayTableMultItem, (PayTableMultItem), additionalObjects, rows)
};

// A page of icons and what they win: all items below it.
class MultyplayersPayTablePage : public PayTablePage {
 public:
  void UpdateData(const app::SlotConfiguration& configuration) override;
  DESCRIBE(MultyplayersPayTablePage, (PayTablePage))
};

}  // namespace slot_machine
