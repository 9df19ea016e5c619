#pragma once

#include "BookOfRaBook.h"
#include "BookOfRaGoldIconAppearAnimation.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Curve.h"
#include "slot_machine/reels/ReelThinner.h"

namespace themes::bookofra {

// The golden icon of the free spins. When they begin, the books on the reels fly together into a large one,
// which shows it; from then on it is gold wherever it is seen.
class BookOfRaBookSpinExtraParser : public app::ExtraSpinActionsParserAbstract,
                                    public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  const std::vector<int>& GetGoldIcons() const { return _goldIcons; }
  int GoldOf(int itemId) const { return itemId + idModifier; }

  engine::Ref<BookOfRaBook> book;
  engine::Ref<engine::SceneObject> booksTarget;
  engine::Ref<BookOfRaGoldIconAppearAnimation> iconAppearAnimation;
  int idModifier = 10;
  int bookIconId = 200;
  engine::Curve easing = engine::Curve::Linear();
  float animationLength = 0.5f;  // seconds of the flight
  float iconsDelayDelta = 0.1f;  // seconds between the icons that fill a reel
  DESCRIBE(BookOfRaBookSpinExtraParser, (ExtraSpinActionsParserAbstract), book, booksTarget,
           iconAppearAnimation, idModifier, bookIconId, easing, animationLength, iconsDelayDelta)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;

  engine::Task<> ShowBook(Machine machine, int itemId);
  engine::Task<> FlyBooks(Machine machine);
  engine::Task<> Gild(Machine machine, int itemId);
  bool FillReels(const app::SpinInfo& info, app::IExtraSpinActionsContext& context);

  int _itemId = -1;  // of the coming free spins
  std::vector<int> _goldIcons;
};

// Lets the reels show the golden icon while they turn and when they stop.
class BookOfRaIconChangerThinner : public slot_machine::ReelThinner {
 public:
  void SetupNotThinnableRegion(int, int, int) override {}
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  engine::Ref<BookOfRaBookSpinExtraParser> bookOfRaBookSpinExtraParser;
  DESCRIBE(BookOfRaIconChangerThinner, (ReelThinner), bookOfRaBookSpinExtraParser)
};

}  // namespace themes::bookofra
