/*
 * Ties the sale of spades and lanterns to the hunt. A reply from the server is read into the
 * config, whose promo data is handed to the window anew each time it opens, while the button
 * depends on the hunt's presenter and not on the offer alone. The registered opener shows the
 * window as not urgent; other code may ask for the urgent one.
 */
#include "TreasureHuntPromo.h"

#include "TreasureHuntPresenter.h"

namespace events::treasure_hunt {

REGISTER(TreasureHuntPromosWindowSlot)
REGISTER_EVENT_WINDOW(TreasureHuntPromoWindow, "treasureHunt", TreasureHuntPromoWindow::Open(false))
static const AddEvent<TreasureHuntPromo> promo(27, {.configuration = "eventTreasureHunt.promotions",
                                                    .saysWhoAsks = false,
                                                    .answer = "promo",
                                                    .bundle = "treasure_hunt/",
                                                    .leftCorner = "_buttonVX",
                                                    .openWindow = [](std::function<void()> onClose) {
                                                      TreasureHuntPromoWindow::Open(false,
                                                                                    std::move(onClose));
                                                    }});

void TreasureHuntPromoConfig::OnRead(const framework::JsonObject& reply) {
  promo = reply.ToObject<commerce::PromoData>();
  name = promo.graphics;
  // Without an end in the reply the offer is taken to run on, so an endless sale needs no time
  // from the server.
  if (!promo.endIn) endIn = always;
}

// At the start the hunt may not be there yet.
bool TreasureHuntPromo::HasButton() const {
  const auto* const hunt = app::FindPresenter<TreasureHuntPresenter>();
  return hunt && hunt->Running();
}

void TreasureHuntPromoWindow::Open(bool isUrgent, std::function<void()> onClose) {
  const TreasureHuntPromoConfig& now = app::PresenterOf<TreasureHuntPromo>().Now();
  const auto info = std::make_shared<Info>(commerce::PromosWindowInfo{now.promo, "treasureHunt", nullptr});
  info->record.promo.madeAt = app::IPurchases::Current().Moment();  // spades are sold again and again
  info->isUrgent = isUrgent;
  info->onClose = std::move(onClose);
  BaseWindow::Show(info);
}

void TreasureHuntPromosWindowSlot::ShowData(const app::BankCard& purchase, OnBuyClick onBuyClick) {
  // The callback is moved into the base class here and must not be used below; purchase can still
  // be read.
  PromosWindowSlot::ShowData(purchase, std::move(onBuyClick));
  // The label is optional. A purchase with 50 reads "50%", with no plus before it.
  if (percentageLabel) percentageLabel->SetText(std::to_string(purchase.plusPercentage) + "%");
}

}  // namespace events::treasure_hunt
