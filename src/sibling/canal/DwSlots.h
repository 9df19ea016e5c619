#pragma once

#include <memory>
#include <string_view>

#include "app/slot_list/GetAvailableSlotsExCommand.h"
#include "events/quests/SlotXQuest.h"
#include "sibling/canal/DuskwaterServiceWithServer.h"

namespace sibling::canal {

// A slot at the canal, and what opens it.
struct DwSlot {
  int id = 0;
  std::string name, displayName;
  bool isVip = false;
  int level = 0, keysSilver = 0, keysGold = 0;
  bool isAvailable = false;
  int64_t lastSpinAt = 0;                             // 0: never
  std::shared_ptr<events::quests::SlotXQuest> quest;  // none while it is closed
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwSlot, (), id, name, displayName, isVip, level, keysSilver, keysGold, isAvailable, lastSpinAt)

  bool CanOpen() const;  // it is closed, and the player has its keys and level
  bool CanOpen(int64_t userLevel) const;
};

struct DwSlotList : events::EventState {
  std::vector<DwSlot> slots;  // from the foot of the hill upwards
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwSlotList, (EventState))

  const DwSlot* Next() const;  // the first closed one; none once all are open
};

// Knows the slots and their quests. The lobby's own list comes by the same command: one answer serves both.
class DwSlots : public DuskwaterServiceWithServer<DwSlotList> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwSlots& Current() { return app::PresenterOf<DwSlots>(); }

  const std::vector<DwSlot>& All() const;  // empty before the server has told of them
  const DwSlot* Find(int id) const;
  const DwSlot* Find(std::string_view name) const;

  // Gives its keys away for it. That goes on when the player leaves the park, which shows it once they are
  // back. When the answer is lost, the server is asked what has become of it.
  engine::Task<bool> OpenSlot(int id);
  bool IsOpening() const { return _opening.IsRunning(); }
  engine::Event<const DwSlot&> OnSlotOpened;

  // The answer to a quest's last spin tells of the next one in its slot.
  void SetQuest(const events::quests::SlotXQuest& next);
  bool IsOffered(const events::quests::SlotXQuest& quest) const;  // it can be played now

  void RequestInitialConfig() override;

 protected:
  framework::JsonObject Arguments() const override { return {}; }  // as the lobby asks

 private:
  engine::Task<> OpenToEnd(int id, std::function<void(bool isOpen)> onEnd);

  engine::TaskHandle _opening;
};

}  // namespace sibling::canal
