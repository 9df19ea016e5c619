#pragma once

#include "slot_machine/reels/SlotMachineReels.h"

namespace game {

// Lets one try the reels on its object alone, without a server.
class ReelsShowcase : public engine::Component {
 public:
  void Spin();  // or stop
  void ShowNextLine();

  void OnStart() override;
  DESCRIBE(ReelsShowcase, (Component), Spin, ShowNextLine)

 private:
  slot_machine::SlotMachineReels& Reels() const { return *Owner().Get<slot_machine::SlotMachineReels>(); }
  app::SlotMap ChooseMap() const;

  std::shared_ptr<app::SlotReels> _strips;
  size_t _line = 0;
};

}  // namespace game
