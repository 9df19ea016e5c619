/*
 * Runs the game's shop, from the server's list of cards to the thanks for what was bought.
 * RefreshPurchases loads the list and hands its ids to _bank, whose answer reaches TakePrices and
 * sets _isInited; purchases wait for that flag. _bank pays through the billing that ChooseBilling
 * names and has each payment, new or left open, checked by ConfirmPurchase. That asks the server
 * and lets OnConfirmed show the goods. What _bank reports at the end becomes OnPurchaseSuccess or
 * OnPurchaseFailed. The initializers below build the shop and hold the start of the game until it
 * has been answered.
 */
#include "SlotGamePurchasesInterface.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/connection/NetworkStateProvider.h"
#include "app/features/SupportPageService.h"
#include "app/player/User.h"
#include "app/services/ICoroutineService.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/shop/PurchaseRestorationService.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "framework/values/EnumUtils.h"
#include "slot_machine/actions/SendRequestSpinParser.h"
#include "ui/rewards/CollectReward.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"
#include "ui/windows/WindowService.h"

namespace commerce {

using namespace app;
using namespace engine;
using framework::JsonObject;
using framework::Locale;
using framework::Log::Trace;

// A card that can't be read is left out, and the others stay.
void PurchaseConfiguration::OnRead(const JsonObject& reply) {
  // Guard stands around each card and not around the loop, so an exception ends only the card that
  // threw it. A missing list counts as empty.
  const auto read = [&](const char* list, std::vector<BankCard>& cards) {
    for (const framework::Json& card : reply.GetArray(list, {}))
      World::Current().Guard([&] { cards.push_back(card.AsObject().ToObject<BankCard>()); });
  };
  read("items", bankCards);
  read("additionalItems", additionalItems);
}

SlotGamePurchasesInterface::SlotGamePurchasesInterface(Ref<IServerConnection> connection,
                                                       Ref<UserServices> userServices)
    : _connection(std::move(connection)),
      _userServices(std::move(userServices)),
      _page([this](const std::string& productId) { return FindProduct(productId); }),
      _bank([this] { return ChooseBilling(); },
            [this](PurchaseResult purchase) { return ConfirmPurchase(std::move(purchase)); }),
      _promos(_connection) {
  User::UseOffers(&_promos);
  const auto refresh = [this](const SlotUserProfile&) {
    // Forgets before it loads: loading lets the store tell its open payments again, and they are
    // then judged for the user who is there now.
    _bank.ForgetOpenPayments();
    RefreshPurchases();
  };
  _connections += _userServices->OnUserChanged.Connect(refresh);
  _connections += _userServices->OnUserInitialized.Connect(refresh);
  _connections += _bank.OnGetInventoryFinish.Connect([this](const auto& products) { TakePrices(products); });
  // Success is told when the payment is consumed, not yet when the server confirms it.
  _connections += _bank.OnConsumeSuccess.Connect(
      [this](const std::string& productId) { World::Current().Raise(OnPurchaseSuccess, productId); });
  _connections += _bank.OnConsumeFailed.Connect(
      [this](const PurchaseData& data, bool isCancelled) { ReportFailure(data, isCancelled); });
  _connections += _bank.OnConsumeDelayed.Connect([this](const PurchaseData& data) { ReportDelay(data); });
  // The handler stays with the parser, so IfAlive keeps it from reaching a shop that is gone.
  slot_machine::SendRequestSpinParser::OnCommand("purchase.configuration",
                                                 IfAlive(this, [this] { RefreshPurchases(); }));
  // Both are followed whichever of them sells now, since a payment made on the page may still be
  // open when the store sells, and the other way round. This has to precede the first loading,
  // which may already tell of such payments.
  _bank.FollowOpenPayments(_store);
  _bank.FollowOpenPayments(_page);
  RefreshPurchases();
}

// Looks through the bank's cards first, so they win where both lists have the id, and gives null
// for an unknown one. The pointer leads into _configuration, which a new loading replaces, so it
// must not be kept across a co_await.
const BankCard* SlotGamePurchasesInterface::FindProduct(const std::string& productId) const {
  for (const auto* cards : {&_configuration.bankCards, &_configuration.additionalItems})
    if (const auto card = std::ranges::find(*cards, productId, &BankCard::productId); card != cards->end())
      return &*card;
  return nullptr;
}

// Clearing _isInited makes new purchases wait for the new list. The loading under way is stopped,
// or its late answer could overwrite the newer one.
void SlotGamePurchasesInterface::RefreshPurchases() {
  _isInited = false;
  _loading.Stop();
  _loading = _tasks.Run(LoadConfiguration());
}

// Asks until a configuration comes, ten seconds after each failure and only while the network is
// there. The flag _isInited isn't set here but in TakePrices, once the bank has finished with the
// ids.
Task<> SlotGamePurchasesInterface::LoadConfiguration() {
  constexpr double secondsToNextTry = 10;
  const Ref<NetworkStateProvider> network = app::ServiceProvider::networkStateProvider.Find();
  while (true) {
    co_await Until([network] { return !network || network->CurrentState() == InternetState::Ok; });
    if (auto configuration = co_await AskForConfiguration()) {
      _configuration = *std::move(configuration);
      break;
    }
    // A failure is an answer, too, and lets the game start. As _isInited stays false, purchases go
    // on waiting.
    _wasAnswered = true;
    co_await Seconds(secondsToNextTry);
  }
  std::vector<std::string> skus;
  for (const auto* cards : {&_configuration.bankCards, &_configuration.additionalItems})
    for (const BankCard& card : *cards) skus.push_back(card.productId);
  _bank.TryUpdateInventory(std::move(skus));
}

// Turns the two callbacks of Ask into something to wait for. A failure is logged here and comes
// back as nullopt, so callers only decide whether to try again.
Task<std::optional<PurchaseConfiguration>> SlotGamePurchasesInterface::AskForConfiguration() {
  const Answer<std::shared_ptr<const PurchaseConfiguration>> answer;
  CommandReply::Ask(*_connection, "purchase.configuration", {}, CommandReply::Read<PurchaseConfiguration>,
                    std::function<void(std::shared_ptr<const PurchaseConfiguration>)>(answer.Success()),
                    answer.Failure());
  // The first star opens the optional answer, the second the shared pointer, and the configuration
  // is copied because it is const.
  if (const auto configuration = co_await answer) co_return **configuration;
  NetworkProblemByResponse::LogError(answer.Error());
  co_return std::nullopt;
}

// A list without products tells that there is no store. The cards keep their prices in dollars.
void SlotGamePurchasesInterface::TakePrices(const std::vector<StoreProduct>& products) {
  // Kept beside the cards for two uses: DescribeForServer takes price and currency from here, and
  // MakePurchase takes an empty list for a store that is away.
  _prices = products;
  for (const StoreProduct& product : products)
    for (auto* cards : {&_configuration.bankCards, &_configuration.additionalItems})
      if (const auto card = std::ranges::find(*cards, product.id, &BankCard::productId); card != cards->end())
        card->UpdateLocalizedPrice(product.localizedPrice);
  // Set for an empty list as well, so the shop opens without a store. It comes before the event,
  // so listeners find the shop ready.
  _isInited = _wasAnswered = true;
  World::Current().Raise(OnCardsChanged);
}

// Leaves _isInited as it is, so purchases need not wait for this refresh.
void SlotGamePurchasesInterface::RefreshPurchasesWithoutReInit() { _tasks.Run(MergeConfiguration()); }
void SlotGamePurchasesInterface::RefreshCards() {
  // Another IPurchases may be current. The cast then gives null, and nothing is refreshed.
  if (const auto shop = dynamic_cast<SlotGamePurchasesInterface*>(&Current()))
    shop->RefreshPurchasesWithoutReInit();
}

// Updates only cards that the shop already has. New ones are not added, and those that the server
// no longer names stay. If the question fails, all remains as it was.
Task<> SlotGamePurchasesInterface::MergeConfiguration() {
  const auto fresh = co_await AskForConfiguration();
  if (!fresh) co_return;
  const auto merge = [](std::vector<BankCard>& cards, const std::vector<BankCard>& newer) {
    for (const BankCard& card : newer)
      if (const auto old = std::ranges::find(cards, card.productId, &BankCard::productId); old != cards.end())
        old->UpdateDataWithoutPrices(card);
  };
  merge(_configuration.bankCards, fresh->bankCards);
  merge(_configuration.additionalItems, fresh->additionalItems);
  World::Current().Raise(OnCardsChanged);
}

// Chosen anew at each call, so the way to pay can change while the game runs. Without the page's
// service the store sells.
Ref<IBillingBehavior> SlotGamePurchasesInterface::ChooseBilling() {
  const SupportPageService* page = app::ServiceProvider::supportPage.Find();
  if (page && page->Active()) return &_page;
  return &_store;
}

namespace {

// Who pays, as the store and the server are told.
struct Buyer {
  std::string userId;
  int64_t level = 0;
  std::string appVersion;
};

}  // namespace

// Before a user is known the id is empty and the level 0. A negative build counts as 0, so version
// 1.2 with build -1 becomes "1.2.0".
static Buyer FindBuyer() {
  const auto& client = app::ServiceProvider::clientInfo;
  const auto& version = client->AppVersion();
  const SlotUserProfile* player = User::UserData();
  return {.userId = client->User() ? client->User()->UserId() : "",
          .level = player ? player->level : 0,
          .appVersion = fmt::format("{}.{}.{}", version.major, version.minor, std::max(version.build, 0))};
}

// A product without a card, or a missing session, fails at once. Otherwise this returns before
// anything is paid, and the outcome comes by the events. The payload reads like "u1,1,1.2.0", and
// is made now, so it names who tapped even if the wait is long.
void SlotGamePurchasesInterface::MakePurchase(const std::string& productId, const std::string& source,
                                              const std::string& sourceWindow, bool updateUser,
                                              int64_t coins) {
  Trace("[SlotGamePurchasesInterface] MakePurchase {0}", productId);
  if (!FindProduct(productId) || !_connection->IsSessionInitialized())
    return ReportFailure({productId}, false);
  // This clears _isInited, so BuyWhenOpen below waits for the store's new answer instead of using
  // the empty one.
  if (_isInited && _prices.empty()) RefreshPurchases();  // the store was away, and may be back
  const Buyer buyer = FindBuyer();
  _tasks.Run(
      BuyWhenOpen({.cardId = productId,
                   .developerPayload = fmt::format("{},{},{}", buyer.userId, buyer.level, buyer.appVersion),
                   .source = source,
                   .window = sourceWindow,
                   .updateUser = updateUser,
                   .coins = coins}));
}

// The store tells first what is paid already.
Task<> SlotGamePurchasesInterface::BuyWhenOpen(PurchaseData data) {
  constexpr double patience = 15;
  // _isInited means that the inventory has been answered, and with it the open payments told.
  // Whoever bought before that could pay twice for the same thing, so after 15 seconds without an
  // answer the purchase fails.
  co_await UntilOrAfter(patience, [this] { return _isInited; });
  if (!_isInited) co_return ReportFailure(data, false);
  _bank.BuyProduct(std::move(data));
}

void SlotGamePurchasesInterface::ReportFailure(const PurchaseData& data, bool isCancelled) {
  // Players who cancel know it already: they get no message and the log no error. The event is
  // raised in both cases, so that whoever sold it can stop waiting.
  if (!isCancelled) {
    framework::Log::Error("Purchase failed");
    Tell("purchase_failed_", data);
  }
  World::Current().Raise(OnPurchaseFailed, data.cardId);
}

// Whoever sold it goes on without: nobody knows for how long.
void SlotGamePurchasesInterface::ReportDelay(const PurchaseData& data) {
  // Raises the event of a failure, though the payment is still open. OnPurchaseSuccess may follow
  // for the same product later, so listeners must not take the failure for the last word.
  Tell("purchase_late_", data);
  World::Current().Raise(OnPurchaseFailed, data.cardId);
}

// Players may be buying something else by now, so the message names the coins. Of what an earlier run has
// sold nobody knows whether the card tells them all, unless the player is thanked for it.
void SlotGamePurchasesInterface::Tell(const std::string& texts, const PurchaseData& data) const {
  const BankCard* card = FindProduct(data.cardId);
  // A purchase of an earlier run has no window. For it the coins are named only if its card shows
  // a window.
  const bool isKnown = card && (card->showWindow || !data.window.empty());
  const int64_t coins = isKnown ? card->coins + data.coins : 0;
  // The key is built from the prefix: "purchase_late_" gives "purchase_late_coins" with a sum,
  // "purchase_late_text" without. A card of 100'000 coins sold with 5'000 extra tells of 105'000.
  const std::string text = coins > 0 ? framework::LocaleExtension::GetText(
                                           Locale::CurrentLocale(), texts + "coins", {{"coins", coins}})
                                     : Locale::GetText(texts + "text");
  ui::MessageBox::Tell(Locale::GetText(texts + "title"), text);
}

// The receipt is a secret: neither it nor a reply that may quote it is logged.
JsonObject SlotGamePurchasesInterface::DescribeForServer(const PurchaseResult& purchase) const {
  JsonObject description(purchase.payment.jsonForServer);
  // A restored payment has no source or window worth telling, so they are added to it only where
  // the description carries "purchaseData".
  if (!purchase.restore || description.ContainsNonNullValue("purchaseData")) {
    description.SetString("source", purchase.data.source);
    description.SetString("window", purchase.data.window);
  }
  // The price in the player's own currency, as the store gave it. If the store named none for this
  // card, the field is left out.
  const auto price = std::ranges::find(_prices, purchase.data.cardId, &StoreProduct::id);
  if (price != _prices.end())
    description.SetObject("paymentCurrency",
                          {{"amount", float(price->price)}, {"currency", price->currency}});
  if (Device::Facts().platform == Platform::IPhone) {
    const Buyer buyer = FindBuyer();
    description.SetString("userId", buyer.userId);
    description.SetInt64("userLevel", buyer.level);
    description.SetString("apk", buyer.appVersion);
  }
  return description;
}

namespace {

// What the server says to a payment. Only an answer without a code that tells of "pay" refuses it for good.
struct Reply {
  explicit Reply(const JsonObject& data) : data(data) {}
  // An error leaves data null, by which ConfirmPurchase tells the two apart. The code stays
  // ERR_SUCCESS unless the result holds a fatal error.
  explicit Reply(const framework::BackEndResult& result)
      : isLost(CommandReply::IsAnswerLost(result.ToString())) {
    if (const auto error = result.FatalError()) code = error.Code();
    isRefusedForGood = code == framework::ERR_SUCCESS && !result.GetString("pay").empty();
  }
  JsonObject data = nullptr;
  int64_t code = framework::ERR_SUCCESS;
  bool isLost = false, isRefusedForGood = false;
};

}  // namespace

// The result tells _bank how the payment stands. Given means booked for this player, Foreign
// booked for another one, and Refused a final no. Pending means that it may still succeed, and
// Left that it is not for the present player to settle.
Task<Confirmation> SlotGamePurchasesInterface::ConfirmPurchase(PurchaseResult purchase) {
  co_await User::WaitForInitialization();
  const std::string productId = purchase.data.cardId;
  const BankCard* card = FindProduct(productId);
  // Copied before the wait, as the card may be gone when the answer comes. Without a card the
  // revenue is 0.
  const float revenue = card ? card->price : 0;
  // A payment may be asked about repeatedly, but must be counted as a sale only once.
  if (!purchase.wasAsked)
    framework::TrackGameEvent::LogInAppPurchase(productId, 1, revenue, "USD", purchase.payment.transactionId);

  // Remembered, because the player may change accounts while the server answers. The answer then
  // belongs to somebody else, and nothing of it may reach the new player.
  const std::string buyer = FindBuyer().userId;
  const Answer<Reply> answer;
  // Errors go to Success as well, since the code below has to look into them.
  CommandReply::Send(
      *_connection, Change("purchase.confirm"), DescribeForServer(purchase),
      [found = answer.Success()](const JsonObject& data) { found(Reply{data}); },
      [found = answer.Success()](const framework::BackEndResult& result) { found(Reply(result)); });
  const auto reply = co_await answer;
  if (FindBuyer().userId != buyer) co_return Confirmation::Left;
  if (!reply) co_return Confirmation::Pending;
  if (!reply->data) {
    if (!purchase.wasAsked)
      framework::Log::Error("[ConfirmCommand] {0} isn't confirmed, code {1}", productId, reply->code);
    // The server has answered and didn't accept somebody else's payment, so it is left to them. If
    // only the answer was lost, it stays pending like the player's own.
    if (purchase.payment.isForeign && !reply->isLost) co_return Confirmation::Left;
    co_return reply->isRefusedForGood ? Confirmation::Refused : Confirmation::Pending;
  }
  Trace("[ConfirmCommand] {0} is confirmed", productId);
  const JsonObject info = reply->data.GetObject("info", JsonObject());
  // An answer without a userId is taken to mean the present buyer.
  if (info.GetString("userId", buyer) != buyer) co_return Confirmation::Foreign;
  if (const auto& player = _userServices->UserData()) {
    // Must be looked at before the revenue is added, or a first purchase would never be noticed.
    if (player->donate == 0) RefreshPurchases();  // newcomers may be sold something else
    player->donate += revenue;                    // as the next profile tells
  }
  World::Current().Raise(app::ServiceProvider::globalEvents->OnPurchaseComplete, "usd", revenue);
  // The payment is booked by now, so an exception while showing it must not keep Given from being
  // returned.
  World::Current().Guard([&] { OnConfirmed(purchase, info); });
  co_return Confirmation::Given;
}

// Payments of an earlier run are confirmed while the game still starts, and each has its own thanks.
static Task<> Thank(ui::ThanksWindowInfo thanks, std::function<void()> onClose) {
  const ui::WindowManager& windows = ui::WindowManager::Current();
  constexpr auto window = ui::WindowType::ThanksWindow;
  // WillOpenWindow counts thanks that were requested but aren't open yet. Without it, two payments
  // waiting here could both ask for the window at once.
  co_await Until([&] {
    return windows.TakesRequests() && !windows.IsWindowOpened(window) && !windows.WillOpenWindow(window);
  });
  ui::WindowOf<ui::WindowType::ThanksWindow, ui::ThanksWindowInfo>::Show(thanks, onClose);
}

// Who is still where they have bought it sees it come. Scenes are no windows, and count as if they were
// there.
static bool IsSellerThere(const PurchaseResult& purchase) {
  const std::string& name = purchase.data.window;
  const auto window = framework::EnumUtils::TryGetValueByLowerCaseString<ui::WindowType>(name);
  // An empty name, as an earlier run leaves it, means that nobody is there. A name that is no
  // window's is a scene's and counts as there. For a window it depends on whether it is open now.
  return !name.empty() && (!window || ui::WindowManager::Current().IsWindowOpened(*window));
}

// The server has booked the goods: whatever fails here, they are the player's.
void SlotGamePurchasesInterface::OnConfirmed(const PurchaseResult& purchase, const JsonObject& info) {
  const JsonObject extra = info.GetObject("extra", JsonObject());
  World::Current().Raise(OnProcessExtra, extra);
  // Takes a copy of the flag and not the purchase, which is only a reference here, while this
  // function may be called much later, when the thanks are closed.
  const auto restore = [isRestored = purchase.restore] {
    // The game may begin anew before the window has closed.
    auto* const restoration = app::ServiceProvider::purchaseRestoration.Find();
    if (isRestored && restoration) restoration->OnPurchaseRestore();
  };
  // The card is the one that the server names, not the one asked for, and may be missing. The
  // server's own number of coins goes before the card's.
  const BankCard* card = FindProduct(info.GetString("productId"));
  const int64_t coins = extra.GetInt64("coins", card ? card->coins : 0);
  // Coins that come late aren't seen to come, whatever else is.
  const bool isLate = purchase.restore, isSellerThere = IsSellerThere(purchase);
  // Coins bought just now go unseen only if the seller's window has closed, and late ones in any
  // case. Goods without coins go unseen only if they are late and the seller is gone, too.
  const bool isUnseen = coins > 0 ? isLate || !isSellerThere : isLate && !isSellerThere;
  if (card && (card->showWindow || isUnseen)) {
    ui::ThanksWindowInfo thanks{.reason = ui::ThanksWindowInfo::Reason::Bought, .coins = coins};
    thanks.collectionPacks = card->collectionPacks;
    if (card->showWindow || coins > 0) thanks.card = std::make_shared<const BankCard>(*card);
    // An earlier answer may have been lost. Then a profile may have brought the coins by now.
    thanks.onArrival = isLate ? ui::RefreshBalance : _userServices->ExpectMoney(coins);
    // The restoration is told when the window closes. In the other branch there is no window to
    // wait for, so it is told at once.
    _tasks.Run(Thank(thanks, restore));
  } else {
    restore();
    if (purchase.data.updateUser) _userServices->RefreshUserData();
  }
}

// The lambda takes its services in the order of Needs. Those it ignores are listed so that they
// are there before the shop, which looks for the support page by itself. The service owns the
// shop, and IPurchases gets only its pointer.
static const ServiceInitializer purchasesInitializer(
    app::ServiceProvider::purchasesInterface,
    Needs(app::ServiceProvider::slotGameInterface, app::ServiceProvider::serverConnection,
          app::ServiceProvider::userServices, app::ServiceProvider::coroutineService,
          app::ServiceProvider::supportPage),
    [](auto, Ref<IServerConnection> connection, Ref<UserServices> userServices, auto...) {
      const auto shop = std::make_shared<SlotGamePurchasesInterface>(connection, userServices);
      IPurchases::SetCurrent(shop.get());
      return shop;
    });

// The game starts without a shop, too.
constexpr Service<bool> shopAnswer{"shopAnswer"};
// Waits for an answer of whatever kind, so a failed catalogue or an absent store delays the start
// but doesn't prevent it.
static const ServiceInitializer shopAnswerInitializer(
    shopAnswer, Needs(app::ServiceProvider::purchasesInterface), [](Ref<IPurchases> shop) static->Task<bool> {
      co_await shop->WaitForAnswer();
      co_return true;
    });

}  // namespace commerce
