#pragma once

#include "ItemsContainer.h"
#include "PayLine.h"
#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// Shows what a spin has won: the lines, and the icons on them that move.
class PayLinesController : public engine::Component {
 public:
  using WinningLines = std::vector<app::SlotWinningPayLine>;

  // Both hide the lines that were shown and return an action to play. "All at once" ends when the icons have
  // moved; "one by one" goes round until somebody stops it.
  std::shared_ptr<app::IStoppableAction> ShowAllWinningLines(const WinningLines& winningLines,
                                                             app::ISlotMachine& machine,
                                                             const app::SlotPayLines& payLines);
  std::shared_ptr<app::IStoppableAction> ShowAllWinningLinesOneByOne(const WinningLines& winningLines,
                                                                     app::ISlotMachine& machine,
                                                                     const app::SlotPayLines& payLines);
  // Moves the icons of playAnimationOnIcons. There is no action without any.
  std::shared_ptr<app::IAction> GetAdditionalIconsAnimation(app::ISlotMachine& machine);

  void Activate(bool active);  // all lines and marks
  std::vector<engine::Ref<PayLine>> GetLines() const;
  engine::Ref<PayLine> GetLine(int lineId, bool leftToRight) const;                     // or none
  engine::Ref<engine::SceneObject> GetBorder(const app::ItemLocation& location) const;  // or none

  std::vector<engine::Ref<PayLine>> lines;     // that count from the first reel
  std::vector<engine::Ref<PayLine>> linesRtl;  // whose wins are counted from the last reel
  std::vector<int> dontPlayIconAnimation;      // ids of icons that win standing still...
  std::vector<int> playAnimationOnIcons;       // ids of icons that move wherever they stand
  std::vector<engine::Ref<ItemsContainer>> additionalItemsContainers;  // asked before the reels
  float defaultHiliteTime = 2;  // seconds for a line on which no icon moves
  // Reels of the lines that are shown elsewhere, several of them on one reel of a single row.
  struct ReelRemap {
    int reelFrom = 0, reelTo = 0;
    DESCRIBE(ReelRemap, (), reelFrom, reelTo)
  };
  std::vector<ReelRemap> rellsRemapping;
  // Frames around cells: by reel and row.
  struct ReelBorders {
    std::vector<engine::Ref<engine::SceneObject>> borders;
    DESCRIBE(ReelBorders, (), borders)
  };
  std::vector<ReelBorders> borders;

  void OnEnable() override { Activate(false); }  // what was shown when the reels were hidden
  DESCRIBE(PayLinesController, (Component), lines, linesRtl, dontPlayIconAnimation, playAnimationOnIcons,
           additionalItemsContainers, defaultHiliteTime, rellsRemapping, borders)

 private:
  struct Winnings;
  class Showing;
  class AllAtOnce;
  class OneByOne;

  engine::Ref<app::IReelItem> FindItem(const app::ISlotMachine& machine, const app::ItemLocation& cell) const;
};

}  // namespace slot_machine
