#include "NoMoneyOffers.h"

#include "ui/windows/WindowService.h"

namespace game {

void NoMoneyOffers::ShowBank(const std::string& source, Next next) {
  ui::WindowService::ShowBank(source, std::move(next));
}

}  // namespace game
