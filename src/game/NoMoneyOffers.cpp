#include "NoMoneyOffers.h"

#include "social/game_id/GameIdService.h"
#include "ui/windows/WindowService.h"

namespace game {

void NoMoneyOffers::ShowBank(const std::string& source, Next next) {
  ui::WindowService::ShowBank(source, std::move(next));
}

void NoMoneyOffers::PromoteGameId(Next next) {
  if (auto* gameId = social::GameIdService::Find())
    gameId->Encourage("no_coins", std::move(next));
  else
    next();
}

}  // namespace game
