/*
 * Shows what the player gets and hands over the coins' arrival once. Fill stores the callback in
 * _arrive; ProvideReward moves it into the landing of the money animation, and OnClosed fires it
 * if it was never moved. The button and TryClose both lead to ProvideReward, where _isTaking lets
 * only the first call through.
 */
#include "ThanksWindow.h"

#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"

namespace ui {

using framework::Locale;
using Reason = ThanksWindowInfo::Reason;

REGISTER_WINDOW(ThanksWindow, ThanksWindow::Show({Reason::Bought, 1'800'000, 2}))

static const char* TextOf(Reason reason) {
  switch (reason) {
    case Reason::ConnectedNetwork:
      return "thanks_network";
    case Reason::JoinedCommunity:
      return "thanks_community";
    case Reason::RatedUs:
      return "thanks_rated";
    case Reason::Bought:
      return "thanks_bought";
  }
  return "";
}

void ThanksWindow::Fill(const ThanksWindowInfo& info) {
  // Left over from the last opening, the flag would make ProvideReward return at once.
  _isTaking = false;
  _arrive = info.onArrival ? info.onArrival : app::ServiceProvider::userServices->ExpectMoney(info.coins);
  message->SetText(Locale::GetText(TextOf(info.reason)));
  const auto show = [](engine::SceneObject& view, engine::TextMesh& label, int64_t amount) {
    view.SetActive(amount > 0);
    label.SetText(Number(amount));
  };
  show(*coinsView, *coinsLabel, info.coins);
  show(*packsView, *packsLabel, info.collectionPacks);
  // A card counts as a gift even without coins or packs. The star shows only when there is no
  // gift.
  const bool isGift = info.coins > 0 || info.collectionPacks > 0 || info.card;
  star->SetActive(!isGift);
  buttonLabel->SetKey(isGift ? "collect" : "ok");
  rewards->ForceAlign();
  if (info.card)
    for (const auto& provider : Owner().FindAll<ThanksWindowDonateAdditionalIconsProvider>())
      Run(ShowAdditionalIcon(provider, info.card));
}

engine::Task<> ThanksWindow::ShowAdditionalIcon(
    engine::Ref<ThanksWindowDonateAdditionalIconsProvider> provider,
    std::shared_ptr<const app::BankCard> card) {
  // An icon may come late or not at all. It is kept in two lists: one for the layout, one for
  // OnClosed to clean up. The rewards are aligned again, as Fill did so before it came.
  const auto icon = co_await provider->AddIcon(card, &rewards->Owner());
  if (!icon) co_return;
  _additionalIcons.push_back(icon);
  rewards->objects.push_back(icon);
  rewards->ForceAlign();
}

void ThanksWindow::ClickThanksBtn() {
  TrackAction("thxButton");
  ProvideReward();
}

bool ThanksWindow::TryClose() {
  ProvideReward();
  // True even while the coins still fly; the window then closes when they land.
  return true;
}

void ThanksWindow::ProvideReward() {
  if (std::exchange(_isTaking, true)) return;
  const ThanksWindowInfo& info = Opened();
  if (info.collectionPacks > 0) {
    ResourcesAnimationManager::PlayAnimation(ESlotResources::CollectionPack, *button);
    app::IRewardsUI::Current().Refresh(app::ResourceType::CollectionPacks);
  }
  // Without coins no animation would close the window later, so it closes now, and OnClosed fires
  // _arrive.
  if (info.coins < 1) return Close();
  if (info.card)
    for (const auto& handler : Owner().FindAll<ThanksWindowProvideRewardHandler>())
      GetWorld().Guard([&] { handler->ProvideReward(*info.card); });
  if (info.card && info.card->plantBoxType > 0)
    ResourcesAnimationManager::PlayAnimation(ESlotResources::Plant, *button, nullptr,
                                             info.card->plantBoxType);
  // The window may be gone before the coins land, so the callback moves into the lambda and the
  // window is held by a Ref that is checked. Emptying _arrive keeps OnClosed from firing it a
  // second time.
  const auto land = [arrive = std::exchange(_arrive, nullptr), window = engine::Ref<ThanksWindow>(this)] {
    engine::Fire(arrive);
    app::ServiceProvider::userServices->RequestUserData();
    app::IRewardsUI::Current().Refresh(app::ResourceType::Coins);
    if (window) window->Close();
  };
  ResourcesAnimationManager::PlayAnimation(ESlotResources::Money, *button, land);
}

// However it went, the coins are the player's.
void ThanksWindow::OnClosed() {
  // Each icon leaves the layout's list before it is destroyed, so the next opening aligns none of
  // the old ones.
  for (const auto& icon : std::exchange(_additionalIcons, {})) {
    std::erase(rewards->objects, icon);
    if (icon) icon->Destroy();
  }
  engine::Fire(std::exchange(_arrive, nullptr));
}

}  // namespace ui
