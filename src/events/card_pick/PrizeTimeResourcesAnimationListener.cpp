/*
 * While resources fly in, has the lobby's event buttons, if found above this object, show the one
 * with this object's name and pause, and lets them resume once the flight has ended.
 */
#include "PrizeTimeResourcesAnimationListener.h"

#include "lobby/LobbyEventButtons.h"

namespace events::card_pick {

REGISTER(PrizeTimeResourcesAnimationListener)

void PrizeTimeResourcesAnimationListener::OnAnimStart(int layer) {
  if (const auto turns = Owner().FindAbove<lobby::LobbyEventButtonsViewController>())
    turns->ShowBtnAndPause(Owner().name);
  ResourcesAnimationListener::OnAnimStart(layer);
}

void PrizeTimeResourcesAnimationListener::OnAnimEnd() {
  ResourcesAnimationListener::OnAnimEnd();
  if (const auto turns = Owner().FindAbove<lobby::LobbyEventButtonsViewController>()) turns->Resume();
}

}  // namespace events::card_pick
