#include "NoMoneyOffers.h"

#include "social/email/EmailOffers.h"
#include "ui/windows/WindowService.h"

namespace game {

void NoMoneyOffers::ShowBank(const std::string& source, Next next) {
  ui::WindowService::ShowBank(source, std::move(next));
}

void NoMoneyOffers::PromoteEmail(Next next) { social::EmailOffers::OfferWithoutMoney(std::move(next)); }

}  // namespace game
