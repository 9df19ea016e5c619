/*
 * Brings together what one reel needs to be shown: its strip, the factory and layout of its icons,
 * and the visual that moves them. Factory, layout and handmade strip are described fields, while
 * the visual and the server's strip are set at run time. The visual has to be there by OnStart,
 * which throws without it.
 */
#pragma once

#include "SlotReel.h"
#include "SlotReelLayout.h"
#include "slot_machine/icons/SlotReelItemFactory.h"

namespace slot_machine {

// The window of one of the machine's reels.
class SlotReelWindow : public engine::Component, public IReelWindow {
 public:
  engine::SceneObject& GameObject() const override { return Owner(); }
  int ReelNumber() const override { return _reelNumber; }
  // The reference lasts only until SetReelData or SetupItems with icons drops the copy, so ask
  // again after those.
  Reel& GetReel() override;
  IReelItemFactory& Factory() const override { return *_factory; }
  const IReelLayout& Layout() const override { return *_layout; }
  int IndexOnReel() const override { return _indexOnReel; }
  int WindowSize() const override { return _windowSize; }

  void SetReelData(std::shared_ptr<const app::IReel> data);  // the server's strip
  // Moves the window only; icons already written into the copy stay.
  void SetupItems(int indexOnReel) override { _indexOnReel = indexOnReel; }
  void SetupItems(const std::vector<int>& items, int indexOnReel) override;

  void SetVisual(engine::Ref<IReelWindowVisual> visual) override { _visual = std::move(visual); }
  engine::Ref<IReelWindowVisual> Visual() const override { return _visual; }
  engine::Ref<app::IReelItem> CreateItem(int itemId) override;
  void DisposeItem(const engine::Ref<app::IReelItem>& item) override { _factory->DisposeItem(item); }

  void OnStart() override;
  DESCRIBE(SlotReelWindow, (Component), _factory, _layout, _reel, _reelNumber, _windowSize)

 private:
  engine::Ref<SlotReelItemFactory> _factory;
  engine::Ref<SlotReelLayout> _layout;
  engine::Ref<SlotReel> _reel;
  int _reelNumber = 0;
  int _windowSize = 0;

  // Once set, it takes the place of _reel, which SetReelData clears.
  std::shared_ptr<const app::IReel> _reelData;
  std::unique_ptr<Reel> _rwReel;  // the copy that shows what the server says, made when it is needed
  int _indexOnReel = 0;
  engine::Ref<IReelWindowVisual> _visual;
};

}  // namespace slot_machine
