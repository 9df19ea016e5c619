#pragma once

#include "AbstractReelWindow.h"
#include "IReelWindowVisual.h"
#include "SlotReelLayout.h"
#include "slot_machine/icons/SlotReelItemFactory.h"

namespace slot_machine {

// A reel of one cell, beside those of the machine, that shows one of a few values. A VisualReel on its object
// draws it, and a SeparateReelSpinAnimation turns it.
class SeparateReel : public AbstractReelWindow {
 public:
  // Where it lands next. A value that it hasn't got changes nothing.
  void SetSpinResult(int value);
  void SetupState(int value);  // the same, seen at once

  int ReelNumber() const override { return 0; }
  Reel& GetReel() override { return *_strip; }
  IReelItemFactory& Factory() const override { return *factory; }
  const IReelLayout& Layout() const override { return *layout; }
  int IndexOnReel() const override { return _index; }
  int WindowSize() const override { return 1; }
  void SetupItems(int index) override { _index = index; }
  void SetupItems(const std::vector<int>&, int index) override { _index = index; }
  void SetVisual(engine::Ref<IReelWindowVisual> visual) override { _visual = std::move(visual); }
  engine::Ref<IReelWindowVisual> Visual() const override { return _visual; }
  engine::Ref<app::IReelItem> CreateItem(int itemId) override;
  void DisposeItem(const engine::Ref<app::IReelItem>& item) override { factory->DisposeItem(item); }

  void OnCreate() override;
  void OnStart() override;

  std::vector<int> values;  // the ids of its icons
  engine::Ref<SlotReelItemFactory> factory;
  engine::Ref<SlotReelLayout> layout;
  DESCRIBE(SeparateReel, (AbstractReelWindow), values, factory, layout)

 private:
  std::unique_ptr<Reel> _strip;
  int _index = 0;
  engine::Ref<IReelWindowVisual> _visual;
};

}  // namespace slot_machine
