#pragma once

#include "engine/touch/Grid.h"
#include "sibling/canal/DwSlots.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "ui/texts/MultiLabelText.h"

namespace debug {

// A slot of the canal as a plain button: it tells what the slot wants, opens it, or plays its quest.
class SlotZoneButton : public engine::Component {
 public:
  void Setup(int slotId);
  void OnButtonPreset();

  engine::Ref<engine::ITextView> slotName;
  DESCRIBE(SlotZoneButton, (Component), slotName, OnButtonPreset)

 private:
  void Show();

  int _slotId = 0;
  engine::Connections _changes;
};

// The canal for testers, without its map: "--project duskwater --tester --scene TestLobby". The way out of a
// slot leads back here.
class TestDwSlots : public engine::Component {
 public:
  void OnShowCollections();
  void OnShowQuests();

  engine::Ref<slot_machine::SlotMachineUIAggregator> uiAggregator;
  engine::Ref<engine::Grid> slotsGrid;
  engine::Ref<SlotZoneButton> slotZoneButtonPrototype;
  void OnStart() override { Run(Open()); }
  DESCRIBE(TestDwSlots, (Component), uiAggregator, slotsGrid, slotZoneButtonPrototype, OnShowCollections,
           OnShowQuests)

 private:
  engine::Task<> Open();
  void FillSlots();
};

}  // namespace debug
