/*
 * Shows the missions of the day as rows, with the prize for them all beside them. Opening asks for
 * a newer state, and each Update draws everything from the state it is given. Taps go back to the
 * presenter, to the mission's slot or to the mini slot. The rows share the one progress manager
 * made in OnCreate.
 */
#include "MissionsWindow.h"

#include "app/services/Game.h"
#include "commerce/vip_room/VipRoomPresenter.h"
#include "engine/World.h"
#include "events/mini_slot/MiniSlotWindow.h"
#include "framework/analytics/TrackGameEvent.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace events::missions {

using namespace engine;

REGISTER(MissionsWindowMissionView)
REGISTER_EVENT_WINDOW(MissionsWindow, "missions", MissionsWindow::Open())

// --- A mission

void MissionsWindowMissionView::Show(const MissionData& mission,
                                     const std::shared_ptr<lobby::LobbyProgressManager>& progressManager) {
  // Compared before _mission is overwritten: if this view showed mission 7 as ready and now gets
  // it as done, the slip is punched. A view that is new, or showed another mission, only gets the
  // "IsTaken" look.
  const bool isTakenNow = mission.id == _mission.id && _mission.IsReady() && mission.isDone;
  _mission = mission;
  missionTitleLabel->SetText(mission.Title());
  progressLabel->SetText(mission.Amount());
  progress->SetValue(float(mission.Part()));
  coinsRewardLabel->SetText(ui::Number(mission.coinsReward));
  // The way to the slot is offered only while the mission is open and the slot list knows its
  // slot.
  toSlotButton->SetActive(!mission.isComplete && !mission.isDone &&
                          app::SlotGameSlotsInfo::Current().GetInfo(mission.slotId));
  takeRewardButton->SetActive(mission.IsReady());
  animator->SetBool("IsTaken", mission.isDone);
  if (isTakenNow) animator->SetTrigger("TakeReward");
  // An empty name and "0" both mean no picture; for these ShowNamed isn't called, and the picture
  // is hidden, as it is when ShowNamed fails.
  itemIcon->Owner().SetActive(!mission.itemIcon.empty() && mission.itemIcon != "0" &&
                              itemIcon->ShowNamed(mission.itemIcon));
  // The booth gets a record made up of just the name and isAvailable, so the player's own access
  // to the slot doesn't come into it here.
  app::SlotAvailabilityInfo slot;
  slot.name = mission.slotId;
  slot.isAvailable = true;
  icon->SetupNewInfo({.info = std::move(slot),
                      .progressManager = progressManager,
                      .hideHints = nullptr,
                      .comingSoonInfo = std::nullopt,
                      .noInteractionState = true},
                     false);
}

void MissionsWindowMissionView::TakeReward() { TheEvent().TakeReward(_mission.id, *takeRewardButton); }

void MissionsWindowMissionView::LoadScene() {
  const auto window = Owner().FindAbove<MissionsWindow>();
  const auto slot = slot_machine::FindPlayedSlot();
  // The player is already in that slot, so closing the window is enough and nothing is loaded.
  if (slot && slot->Name() == _mission.slotId) return window->Close();
  icon->LoadScene();
}

// --- The window

void MissionsWindow::OnCreate() { _progressManager = std::make_shared<lobby::LobbyProgressManager>(); }

// It shows at once what was known, and then how far the player has come since.
void MissionsWindow::OnOpen() {
  framework::TrackGameEvent::LogShowScreen("Mission");
  // Reset for each opening, so a window opened after the prize was claimed stays open.
  _wasUnclaimed = false;
  TheEvent().RequestConfig();
}

void MissionsWindow::Update(const MissionsConfig& now) {
  // Closes only if the prize is claimed while the window is open: the first Update stores true for
  // an unclaimed day, and a later one with isClaimed finds it. The rest isn't drawn then.
  if (std::exchange(_wasUnclaimed, !now.isClaimed) && now.isClaimed) return Close();
  ui::ShowRows(*missionViews, *missionViews->Find<MissionsWindowMissionView>(SceneObject::Among::All),
               now.missions,
               [this](auto& view, const MissionData& one) { view.Show(one, _progressManager); });
  timer->StartTimer(now.untilNextDay);
  rewardNotTakenView->SetActive(!now.isClaimed);
  rewardTakenView->SetActive(now.isClaimed);
  coinsRewardLabel->SetText(ui::Number(now.coinsReward));
  packsRewardLabel->SetText(ui::Number(now.rewardInCollectionPacks));
  miniSlotButton->Owner().SetActive(!now.isClaimed);
  // Until the prize is due the button is seen but can't be used.
  miniSlotButton->SetUsable(now.HasPrize());
  miniSlotPreviewAnimator->SetBool("IsActive", now.HasPrize());
}

void MissionsWindow::MiniSlotTap() {
  // Asked again at the tap, by the state of that moment and not by the button's look.
  if (Now().HasPrize()) mini_slot::MiniSlotWindow::Show();
}

// Missions may have opened the VIP room.
void MissionsWindow::OnClosed() {
  EventWindow::OnClosed();
  app::PresenterOf<commerce::VipRoomPresenter>().RequestConfig();
}

}  // namespace events::missions
