#pragma once

#include "BankWindowSlotsContainer.h"

namespace commerce {

// Where an event keeps what the bank shows of it: a bundle, and the names in it.
struct EventBankNames {
  std::string bundle;
  std::string banner;        // a template
  std::string bottomBanner;  // the small form of it
  std::string slotPrefabs;   // settings: a SlotPrefabsCollection
};

// Advertises an event in the bank for as long as it runs. An event derives its own, whose template it puts
// into the place "Bank".
class EventBankBannerController : public engine::Component {
 public:
  void OnUpdate() override;
  DESCRIBE(EventBankBannerController, (Component))

 protected:
  virtual bool HasActiveEvent() const = 0;
  virtual EventBankNames Names() const = 0;
  virtual std::string EventId() const = 0;  // of the banner
  virtual int Priority() const { return 1; }
  // Shows the event's data on the banner, once in each of its forms.
  virtual void UpdateBannerData(engine::SceneObject& banner) = 0;

 private:
  void LoadBanner();
  void ShowBanner(engine::SceneObject& full);

  bool _isActive = false;
};

// Gives the bank's cards the look of an event for as long as it runs. When it ends, the bank closes: its
// prices may have been those of the event.
class BaseEventBankWindowController : public AbstractBankWindowSlotPrefabsProvider {
 public:
  engine::Task<engine::Ref<SlotPrefabsCollection>> GetPrefabs() override;
  void OnEnable() override { _isActive = HasActiveEvent(); }
  void OnUpdate() override;
  DESCRIBE(BaseEventBankWindowController, (AbstractBankWindowSlotPrefabsProvider))

 protected:
  virtual bool HasActiveEvent() const = 0;
  virtual EventBankNames Names() const = 0;

 private:
  bool _isActive = false;
};

}  // namespace commerce
