#pragma once

#include "DwLobbyZone.h"
#include "engine/touch/ScrollArea.h"
#include "lobby/ILobbyItemsController.h"
#include "lobby/IOpenToAllLobby.h"

namespace sibling::canal {

// A step of the hill, with its part of the locks.
class DwHillStep : public engine::Component {
 public:
  void Place(float bank, const DwBankLayout& layout);

  engine::Ref<engine::SceneObject> lock, water;
  DESCRIBE(DwHillStep, (Component), lock, water)
};

// The canal, which climbs a hill: the first slot is at its foot, and above the last one it says what is to
// come. The map rests where the player has played last. The slot that somebody asks for opens by itself once
// its keys are there.
class DwLobbyMap : public engine::Component, public lobby::ILobbyItemsController {
 public:
  void Init() override;
  void ShowItems(std::vector<app::SlotAvailabilityInfo> slots) override;
  bool IsTapsEnabled() const override { return !_isScrolling; }
  void EnableScrolling(bool enable) override { scroll->SetEnabled(enable); }
  const std::vector<engine::Ref<lobby::LobbyItem>>& Items() const override { return _zones; }

  void EnterSlot(const std::string& slotName);  // as if the player had gone there and tapped its house
  void PlayGlow();                              // of the open houses, one after the other
  // On the way to a house, or shows how one opens, with the task that asked for it.
  bool IsBusy() const;

  DwBankLayout wide, upright;
  engine::Ref<lobby::LobbyItem> zonePrefab;
  std::vector<engine::Ref<DwHillStep>> stepPrefabs;  // by turns; the first one has its basin on the left
  engine::Ref<engine::ScrollArea> scroll;
  engine::Ref<engine::SceneObject> boat;  // of the keeper, who waits where the player has played last
  std::string comingSoon;                 // a slot that the server doesn't list yet
  double mapGlowTimeBetweenZones = 1, scrollTime = 0.5;  // seconds
  void OnUpdate() override;
  DESCRIBE(DwLobbyMap, (Component), wide, upright, zonePrefab, stepPrefabs, scroll, boat, comingSoon,
           mapGlowTimeBetweenZones, scrollTime)

 private:
  void Fill();
  void Build(size_t count);
  void Bind(lobby::LobbyItem& zone, const DwSlot& slot);
  void Arrange();
  void ShowWater();
  const DwBankLayout& Layout() const { return _isUpright ? upright : wide; }
  engine::Vector2 PlaceOf(int row) const;
  engine::Vector2 BoatPlaceAt(int row) const;
  size_t LastPlayed() const;
  engine::Task<> Enter(size_t zone);
  engine::Task<> Glow();
  const DwSlot* FindWanted() const;
  engine::Task<> OpenWanted();
  engine::Task<> ShowOpening(std::string slotName);

  std::vector<engine::Ref<lobby::LobbyItem>> _zones;  // from the foot of the hill upwards
  std::vector<engine::Ref<DwHillStep>> _steps;        // the same, with some more at both ends
  size_t _current = 0;                                // where the map rests
  int64_t _keysAtFirst = 0;                           // that the player had when they came
  bool _isUpright = false, _isScrolling = false, _isShowingOpening = false;
  engine::TaskHandle _entering, _glow, _opening;
  engine::Ref<lobby::IOpenToAllLobby> _openToAll;  // an event that lets players in without keys
  engine::Connections _connections;
};

}  // namespace sibling::canal
