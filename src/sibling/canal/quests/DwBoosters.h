#pragma once

#include "sibling/canal/DuskwaterServiceWithServer.h"

namespace sibling::canal {

// How many boosters the player has, and the quests on which one lies.
struct DwBoostersInfo {
  int availableBusters = 0;
  std::vector<int> activeInQuests;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwBoostersInfo, (), availableBusters, activeInQuests)
};

struct DwBoosterGiftForPayment {
  std::string productId;
  int boosters = 0;
  DESCRIBE(DwBoosterGiftForPayment, (), productId, boosters)
};

struct DwBoosterList : events::EventState {
  std::vector<DwBoosterGiftForPayment> boostersForPayment;
  DwBoostersInfo boostersInfo;
  int availableFromLevel = 1;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwBoosterList, (EventState), (boostersForPayment, bankCards), (boostersInfo, info),
           availableFromLevel)
};

// Knows the player's magnets for the crane. One that is attached to a quest lets its end bring more.
class DwBoosters : public DuskwaterServiceWithServer<DwBoosterList> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwBoosters& Current() { return app::PresenterOf<DwBoosters>(); }

  bool IsAttachedTo(int questId) const;
  int CountIn(const std::string& productId) const;  // that come with a pack of the bank

  // How many there are now. With them the player's boosters of experience are asked for, which have begun.
  void Update() { Run(AskForAll()); }

  // True once the server has it there, also when only its answer got lost.
  engine::Task<bool> AttachToQuest(int questId);

  void RequestInitialConfig() override;

 private:
  // These answers are a part of the state. What the packs bring stays as it was told at first.
  engine::Task<> AskForAll();
  engine::Task<> AskForInfo(app::CommandName command, framework::JsonObject arguments = {});

  engine::Connection _purchases;
};

}  // namespace sibling::canal
