/*
 * Plays whole purchases through the game's shop against a backend::Server and checks what the
 * player is told, what the server books and which orders stay open. TestStore keeps its orders on
 * that server, and Visit is one run of the game, so a second Visit on the same server meets what
 * the first left unfinished. Server::Switch makes a chosen command or path fail, and "ok" ends
 * that. Events gather in Visit's log while time passes, and Money asks the server anew. A few
 * tests do without the game and drive a billing, the parser or the server's confirmation directly.
 */
#include <filesystem>
#include <string>

#include "SlotGamePurchasesInterface.h"
#include "app/connection/IServerConnection.h"
#include "app/services/IWebView.h"
#include "app/services/TestGame.h"
#include "backend/Commands.h"
#include "backend/TestClient.h"
#include "engine/platform/Http.h"
#include "framework/log/Log.h"
#include "framework/values/Digest.h"

namespace commerce {
namespace {

using namespace engine;
using framework::JsonObject;

// A phone's store whose player always pays, unless the test says otherwise. The server keeps its orders.
struct TestStore : IStore {
  // The paths in Ask are added to this, so "buy" goes to /phone/buy, the path that the tests'
  // troubles name.
  explicit TestStore(std::string url) : server(std::move(url) + "/phone/") {}

  // A body that can't be parsed becomes a default Json. Callers therefore ask only for the array
  // or object they need, and take its absence for failure.
  Task<framework::Json> Ask(std::string path, std::optional<std::string> body = {}) {
    const HttpReply reply = co_await Http::Send({.address = server + path, .body = body});
    co_return framework::Json::Parse(reply.body).value_or(framework::Json());
  }
  // The order's "json" is text within JSON, so it is parsed a second time. The purchase token
  // becomes the transaction's id, which Consume sends back under its old name. The whole order
  // goes into the receipt as text under "Payload".
  static StorePayment Read(const JsonObject& order) {
    const JsonObject bought(order.GetString("json"));
    return {bought.GetString("productId"), bought.GetString("purchaseToken"),
            JsonObject{{"Payload", order.ToString()}}.ToString()};
  }
  // Open orders are raised before the products are returned, as IStore demands, and even when
  // isThere is false.
  Task<std::vector<StoreProduct>> Open(std::vector<std::string> ids) override {
    const framework::Json open = co_await Ask("orders?account=me");
    if (open.AsArray())
      for (const JsonObject& order : open.AsArray().AsObjects())
        World::Current().Raise(OnOpenPayment, Read(order));
    std::vector<StoreProduct> products;
    for (const std::string& id : ids) products.push_back({id, 1.5, "1,50 €", "EUR"});
    // An empty list is how a store that is away answers, as IStore has it.
    co_return isThere ? products : std::vector<StoreProduct>();
  }
  Task<StoreAnswer> Buy(std::string productId, std::string payload) override {
    // Noted before the question of cancelling, so the number of payloads counts the attempts that
    // reached the store, cancelled ones too.
    payloads.push_back(payload);
    if (isCancelling) co_return {.isCancelled = true};
    const JsonObject order{{"account", "me"}, {"productId", productId}, {"developerPayload", payload}};
    const JsonObject paid = (co_await Ask("buy", order.ToString())).AsObject();
    // Neither paid nor cancelled means that something went wrong. The server may still have kept
    // the order, as with "lose /phone/buy", and then the next Open tells of it.
    if (!paid) co_return {};
    co_return {.payment = Read(paid)};
  }
  Task<bool> Consume(std::string transactionId) override {
    co_return bool(
        (co_await Ask("consume", JsonObject{{"purchaseToken", transactionId}}.ToString())).AsObject());
  }

  std::string server;
  std::vector<std::string> payloads;
  bool isThere = true, isCancelling = false;
};

// One run of the game with that store. The next one on the same server has the same player.
struct Visit : private app::TestRun {
  // The folder hangs on the server's name, so a later Visit to the same server finds the files of
  // the same player.
  explicit Visit(const backend::Server& server)
      : TestRun(FolderOf(server), server), store(std::make_shared<TestStore>(server.Url())) {}
  // Quits while the members still live, since the event handlers write to log.
  ~Visit() { world.Quit(); }
  // The store has to be current before the services start, because the shop is built among them.
  // The log listens only once the game is ready, so a payment that is settled during the start
  // doesn't appear in it.
  Visit& Start() {
    IStore::SetCurrent(store);
    app::ServiceProvider::Initialize();
    EXPECT_TRUE(IsReadyWithin(60));
    connections += Shop().OnPurchaseSuccess.Connect([this](const std::string& id) { log += id + " "; });
    connections +=
        Shop().OnPurchaseFailed.Connect([this](const std::string& id) { log += "no " + id + " "; });
    return *this;
  }
  app::IPurchases& Shop() const { return app::IPurchases::Current(); }
  void Buy(const std::string& id) { Shop().MakePurchase(id, "test", "Test", false); }
  // Gives pending work time to finish, then empties the log. Each call therefore tells only what
  // has come since the last one.
  std::string Log() {
    world.Pass(4);
    return std::exchange(log, "");
  }
  // The first wait lets purchases settle, the second lets the profile arrive. Without the request,
  // the sum could be one that the game has reckoned itself.
  int64_t Money() {  // by the server's books
    world.Pass(3);
    app::ServiceProvider::userServices->RequestUserData();
    world.Pass(1);
    return app::ServiceProvider::userServices->Money();
  }

  using TestRun::world;
  std::shared_ptr<TestStore> store;
  std::string log;
  // Declared after log, so it is destroyed first, and no handler is left when log goes.
  Connections connections;

 private:
  // The process id keeps test programs that run side by side apart, and the server's name keeps
  // servers apart.
  static std::string FolderOf(const backend::Server& server) {
    const std::string folder =
        testing::TempDir() + "purchases." + std::to_string(getpid()) + "/" + server.Name();
    std::filesystem::create_directories(folder);
    return folder;
  }
};

struct PurchasesTest : testing::Test {
  // Removes the folders of all servers of this process. The Visits are local to the test's body,
  // so they are gone by now.
  ~PurchasesTest() {
    std::filesystem::remove_all(testing::TempDir() + "purchases." + std::to_string(getpid()));
  }
};

// Coins_1 brings 100'000 and coins_2 brings 300'000, so 400'000 shows that the second tap on
// coins_1 was not sold. It has no event of its own either.
TEST_F(PurchasesTest, WhatIsPaidIsGivenOnce) {
  backend::Server server;
  Visit visit(server);
  visit.Start();
  const int64_t before = visit.Money();
  EXPECT_EQ(visit.Shop().GetProduct("coins_1").localizedPrice, "1,50 €");

  visit.Buy("coins_1");
  visit.Buy("coins_1");  // a nervous finger
  visit.Buy("coins_2");
  EXPECT_EQ(visit.Log(), "coins_1 coins_2 ");
  EXPECT_EQ(visit.Money(), before + 400'000);
  // The payload begins with the user's id and level, here u1 and 1, and the app's version follows.
  EXPECT_TRUE(visit.store->payloads.at(0).starts_with("u1,1,")) << visit.store->payloads.at(0);

  // Cancelling raises the failure event but logs no error. An unknown product is turned away by
  // MakePurchase before it reaches the store, and that does log one.
  visit.store->isCancelling = true;
  visit.Buy("coins_1");
  EXPECT_EQ(visit.Log(), "no coins_1 ");
  EXPECT_EQ(visit.world.TakeErrors(), "");
  visit.Buy("unknown");
  EXPECT_EQ(visit.Log(), "no unknown ");
  EXPECT_EQ(visit.world.TakeErrors(), "Purchase failed\n");
  EXPECT_EQ(visit.Money(), before + 400'000);
}

// Whatever is lost on the way, a payment isn't.
TEST_F(PurchasesTest, APaymentThatWasNotConfirmedComesWithTheNextStart) {
  // The first three strike when the server should confirm, the fourth when the store answers the
  // purchase, and the fifth when the confirmed payment is consumed. In each case the order is
  // still open when the run ends.
  for (const std::string trouble : {"fail purchase.confirm 453", "drop purchase.confirm",
                                    "lose purchase.confirm", "lose /phone/buy", "drop /phone/consume"}) {
    SCOPED_TRACE(trouble);
    backend::Server server;
    int64_t before = 0;
    {
      Visit visit(server);
      before = visit.Start().Money();
      // Switched only after the start, so that neither the start nor the first look at the money
      // is disturbed.
      server.Switch(trouble);
      visit.Buy("coins_1");
      visit.Log();
      visit.Buy("coins_3");  // others don't wait for it
      visit.Log();
      visit.world.TakeErrors();
    }
    server.Switch("ok");
    // The first start settles what is open, and the second shows that nothing is given twice. The
    // sum is 100'000 for coins_1 and 750'000 for coins_3.
    for (int start = 0; start < 2; ++start) {
      Visit visit(server);
      EXPECT_EQ(visit.Start().Money(), before + 850'000);
    }
    EXPECT_EQ(httplib::Client(server.Url()).Get("/phone/orders?account=me")->body, "[]");
  }
}

// Without a second payment, a restart or a question of the player.
TEST_F(PurchasesTest, APaymentThatWasNotConfirmedComesAsSoonAsTheServerAnswers) {
  // Here everything happens within one run, so only troubles of the confirmation are tried: the
  // store has already told the game of the payment.
  for (const std::string trouble : {"fail purchase.confirm 453", "drop purchase.confirm",
                                    "lose purchase.confirm", "hang purchase.confirm"}) {
    SCOPED_TRACE(trouble);
    backend::Server server;
    Visit visit(server);
    const int64_t before = visit.Start().Money();
    server.Switch(trouble);
    visit.Buy("coins_1");
    visit.world.Pass(60);
    // This tap must not pay again. It ends in a second "no coins_1", and the single payload shows
    // that the store was asked just once.
    visit.Buy("coins_1");
    EXPECT_EQ(visit.Log(), "no coins_1 no coins_1 ");
    EXPECT_EQ(visit.store->payloads.size(), 1u);
    server.Switch("ok");
    visit.world.Pass(60);
    EXPECT_EQ(visit.Log(), "coins_1 ");
    EXPECT_EQ(visit.Money(), before + 100'000);
    visit.world.TakeErrors();
    // Once the old payment is settled, the same product can be bought anew, which makes 200'000
    // together.
    visit.Buy("coins_1");
    EXPECT_EQ(visit.Log(), "coins_1 ");
    EXPECT_EQ(visit.Money(), before + 200'000);
  }
}

// The first run leaves coins_1 paid but unconfirmed. In the second the player cancels a new
// purchase of the same product, and the old payment must neither count as its success nor be lost.
TEST_F(PurchasesTest, AnOldPaymentIsntTakenForTheNewOne) {
  backend::Server server;
  {
    Visit visit(server);
    visit.Start();
    server.Switch("fail purchase.confirm 453");
    visit.Buy("coins_1");
    visit.Log();
    visit.world.TakeErrors();
  }
  server.Switch("ok");
  // The delay carries the old confirmation past the start. So it arrives when the log already
  // listens and the new purchase has been cancelled, which gives "no coins_1" first and "coins_1"
  // after it.
  server.Switch("delay purchase.confirm 3");
  Visit visit(server);
  visit.store->isCancelling = true;
  visit.Start().Buy("coins_1");
  EXPECT_EQ(visit.Log(), "no coins_1 coins_1 ");
}

// Talks to the server without the game. A receipt counts only with the signature made for exactly
// its text, and however often it is confirmed, it brings its coins once.
TEST_F(PurchasesTest, TheServerTakesOnlyGenuineReceiptsAndEachForOnePlayer) {
  backend::Server server;
  backend::TestClient buyer(server.Url()), thief(server.Url(), "other");
  buyer.Enter();
  thief.Enter();
  // Each call makes a new order, so two receipts for the same product have different signatures.
  const auto buy = [&] {
    return backend::Json::Parse(
        buyer.http.Post("/phone/buy", R"({"account":"me","productId":"coins_1"})", "application/json")->body);
  };
  const auto confirm = [](backend::TestClient& client, const backend::Json& receipt) {
    return client.CodeOf("purchase.confirm", backend::Json::Object{{"paymentType", "google"},
                                                                   {"purchaseData", receipt["json"]},
                                                                   {"signature", receipt["signature"]}});
  };
  const backend::Json receipt = buy();
  backend::Json forged = receipt;
  std::string text = receipt["json"].Text();
  // Both names have seven characters, so only the product changes, while the signature stays that
  // of the old text.
  text.replace(text.find("coins_1"), 7, "coins_6");
  forged["json"] = text;
  EXPECT_EQ(confirm(buyer, forged), backend::WrongRequest);
  backend::Json unsignedOne = receipt;
  unsignedOne["signature"] = buy()["signature"];
  EXPECT_EQ(confirm(buyer, unsignedOne), backend::WrongRequest);

  // The second player starts with the same money as the buyer, so this one number serves for both
  // comparisons below.
  const int64_t before = buyer.Ask("user.profile")["money"].Integer();
  for (int i = 0; i < 3; ++i) EXPECT_EQ(confirm(buyer, receipt), 0);
  EXPECT_EQ(confirm(thief, receipt), 0) << "it is told whose it is";
  EXPECT_EQ(buyer.Ask("user.profile")["money"].Integer(), before + 100'000);
  EXPECT_EQ(thief.Ask("user.profile")["money"].Integer(), before);
}

// Another account may log in before the server has confirmed it. Only a guest takes it along.
TEST_F(PurchasesTest, APaymentBelongsToWhoHasPaid) {
  // The last field is what the log holds shortly after the purchase. A confirmation that hangs has
  // told nothing by then, neither success nor failure.
  const struct {
    bool isGuest;
    std::string trouble, told;
  } cases[] = {{false, "fail purchase.confirm 500", "no coins_1 "},
               {true, "fail purchase.confirm 500", "no coins_1 "},
               {false, "hang purchase.confirm", ""}};
  for (const auto& [isGuest, trouble, told] : cases) {
    SCOPED_TRACE(trouble + (isGuest ? ", a guest" : ""));
    backend::Server server;
    backend::TestClient payer(server.Url()), other(server.Url());
    int64_t before = 0;
    {
      Visit visit(server);
      before = visit.Start().Money();
      const auto& player = *app::ServiceProvider::clientInfo->User();
      // This client takes over the id and token of the game's player, so the books of that account
      // can still be read after the game has changed to another.
      payer.user = backend::Json::Object{{"uid", player.UserId()}, {"token", player.Token()}};
      // A linked social account makes the player more than a guest.
      if (!isGuest) server.Switch(R"(set social {"fb":{"id":"1"}})");
      server.Switch(trouble);
      visit.Buy("coins_1");
      EXPECT_EQ(visit.Log(), told);

      other.CreateUser();
      // The game goes on as another user while the first payment is still unconfirmed.
      app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(
          other.user["uid"].Text(), other.user["token"].Text(), nullptr, nullptr);
      visit.world.Pass(10);
      server.Switch("ok");
      visit.Buy("coins_1");
      visit.Log();
      EXPECT_EQ(visit.store->payloads.size(), 2u) << "what somebody else has paid closes nothing";
      visit.world.TakeErrors();
    }
    Visit visit(server);
    // The new user buys coins_1 too. After a guest both payments are theirs, 200'000, and the
    // guest's account has nothing more. Otherwise each account gets the 100'000 that it has paid
    // for.
    EXPECT_EQ(visit.Start().Money(), before + (isGuest ? 200'000 : 100'000));
    payer.StartSession();
    EXPECT_EQ(payer.Ask("user.profile")["money"].Integer(), before + (isGuest ? 0 : 100'000));
    EXPECT_EQ(httplib::Client(server.Url()).Get("/phone/orders?account=me")->body, "[]");
  }
}

// Shows pages to nobody, and follows their link of this name.
struct TestPage : app::IWebView {
  // Tells at once that the page has started, and follows the link in a task of its own, so the
  // caller has its answer before anything else happens.
  bool Show(const std::string& address) override {
    addresses.push_back(address);
    World::Current().Raise(PageStarted, address);
    tasks.Run(Follow(this, address));
    return true;
  }
  static Task<> Follow(TestPage* self, std::string address) {
    // Without a link to follow, the player closes the page.
    if (self->link.empty()) {
      World::Current().Raise(self->Closed);
      co_return;
    }
    std::string page = (co_await Http::Send({.address = address})).body;
    // Finds the link by its text. In href="/a?b">Pay< the cut falls on the quote before the
    // bracket, which leaves href="/a?b at the end, and what follows the last quote is /a?b.
    page = page.substr(0, page.find(">" + self->link + "<") - 1);
    const std::string host = address.substr(0, address.find('/', 8));
    const HttpReply reply = co_await Http::Send({.address = host + page.substr(page.rfind('"') + 1)});
    // The header names the page that was reached, and its address tells the billing how the
    // payment went.
    World::Current().Raise(self->PageStarted, reply.headers.at("content-location"));
  }
  std::string link;
  std::vector<std::string> addresses;
  Tasks tasks;
};

// The server's answer with a link makes the page active, and ChooseBilling then prefers it to the
// store. That the store has no payloads shows that it wasn't asked.
TEST_F(PurchasesTest, APageOfTheGamesOwnTakesTheStoresPlace) {
  backend::Server server;
  server.Switch("answer support.page {\"link\":\"" + server.Url() + "/pay\"}");
  Visit visit(server);
  visit.Start();
  const auto page = std::make_shared<TestPage>();
  app::IWebView::SetCurrent(page);
  const int64_t before = visit.Money();
  visit.Buy("coins_1");
  EXPECT_EQ(visit.Log(), "no coins_1 ") << "the player closed the page";
  page->link = "Pay";
  visit.Buy("coins_1");
  EXPECT_EQ(visit.Log(), "coins_1 ");
  EXPECT_EQ(visit.Money(), before + 100'000);
  EXPECT_TRUE(visit.store->payloads.empty());
  EXPECT_EQ(page->addresses.size(), 2u);
  for (const std::string& address : page->addresses)
    EXPECT_FALSE(framework::Log::GetBuffer(false).contains(address)) << "a signed address is a secret";
}

// Whoever sells at the next start.
TEST_F(PurchasesTest, WhatWasPaidOnThePageOrInTheStoreIsntForgottenByTheOther) {
  // The first run pays one way and loses the confirmation, and the next two sell the other way.
  // The payment is found all the same, because the shop follows the open payments of both.
  for (const bool isPaidOnPage : {true, false}) {
    SCOPED_TRACE(isPaidOnPage);
    backend::Server server;
    const std::string withPage = "answer support.page {\"link\":\"" + server.Url() + "/pay\"}";
    const std::string withoutPage = "answer support.page {}";
    int64_t before = 0;
    server.Switch(isPaidOnPage ? withPage : withoutPage);
    {
      Visit visit(server);
      before = visit.Start().Money();
      const auto page = std::make_shared<TestPage>();
      page->link = "Pay";
      app::IWebView::SetCurrent(page);
      server.Switch("drop purchase.confirm");
      visit.Buy("coins_1");
      visit.Log();
      EXPECT_EQ(page->addresses.size(), isPaidOnPage ? 1u : 0u);
      // Paid, but not given yet: without this check the later sum could come from the first run.
      EXPECT_EQ(visit.Money(), before);
      visit.world.TakeErrors();
    }
    server.Switch("ok");
    server.Switch(isPaidOnPage ? withoutPage : withPage);
    for (int start = 0; start < 2; ++start) {
      Visit visit(server);
      EXPECT_EQ(visit.Start().Money(), before + 100'000);
    }
  }
}

// The first entry has no productId and the last is no object. Each fails by itself and leaves an
// error, and "a" between them stays.
TEST_F(PurchasesTest, ACardThatCannotBeReadIsLeftOut) {
  TestWorld world;
  const JsonObject reply(R"({"items": [{"coins": 5}, {"productId": "a"}, 7], "additionalItems": []})");
  const auto read = reply.ToObject<PurchaseConfiguration>();
  ASSERT_EQ(read.bankCards.size(), 1u);
  EXPECT_EQ(read.bankCards[0].productId, "a");
  EXPECT_NE(world.TakeErrors(), "");
}

// The address of the server's page for an order, signed as the server itself does it.
std::string SignOrder(const backend::Server& server) {
  // The digest covers the Base64 text followed by the key, not the JSON. The address then carries
  // the digest, a dot and the Base64 text.
  const std::string data = framework::Digest::ToBase64(R"({"user_id":1,"product_id":"coins_1"})");
  return server.Url() + "/pay?data=" + framework::Digest::MD5(data + backend::Options().paymentKey) + "." +
         data;
}

TEST_F(PurchasesTest, ThePageCanAlsoComeSignedFromTheServer) {
  backend::Server server;
  Visit visit(server);
  visit.Start();
  const auto page = std::make_shared<TestPage>();
  app::IWebView::SetCurrent(page);
  // A billing of the test's own, beside the shop's, which only lends it the cards.
  WebBillingIos billing([&](const std::string& id) { return visit.Shop().FindProduct(id); });
  Tasks tasks;
  std::string outcome;
  // The pointers are parameters and not captures, because a coroutine keeps its parameters in its
  // frame, while captures would go with the lambda.
  const auto buy = [](WebBillingIos * billing, std::string * outcome) static->Task<> {
    const BillingAnswer answer = co_await billing->BuyItem("coins_1", "");
    *outcome = answer.payment       ? "paid " + answer.payment->productId
               : answer.isCancelled ? "cancelled"
                                    : "failed";
  };
  const std::string signedPage = "answer support.link {\"link\":\"" + SignOrder(server) + "\"}";
  // Each case has the server's switch, the link to follow and the outcome. A page that reports
  // failure counts as cancelled, like a closed one. Only when the server gives no link has the
  // purchase failed.
  const struct {
    std::string server, link;
    const char* outcome;
  } cases[] = {{signedPage, "Pay", "paid coins_1"},
               {signedPage, "Fail", "cancelled"},
               {signedPage, "", "cancelled"},  // the player closed it
               {"fail support.link 500", "Pay", "failed"}};
  for (const auto& [trouble, link, expected] : cases) {
    SCOPED_TRACE(link + " " + expected);
    server.Switch(trouble);
    page->link = link;
    // Emptied, so that a purchase that never ends shows as "" and not as the outcome of the case
    // before.
    outcome.clear();
    tasks.Run(buy(&billing, &outcome));
    visit.world.Pass(5);
    EXPECT_EQ(outcome, expected);
    visit.world.TakeErrors();
  }
}

// Sells a pack to everybody, with this receipt.
struct OtherStore : IStore {
  // Sells coins_1 whatever it is asked for, and tells of no open payments.
  Task<std::vector<StoreProduct>> Open(std::vector<std::string>) override {
    co_return std::vector{StoreProduct{"coins_1", 1.5, "1,50 €", "EUR"}};
  }
  Task<StoreAnswer> Buy(std::string productId, std::string) override {
    co_return {.payment = StorePayment{productId, "a.b", receipt}};
  }
  std::string receipt;
};

// Each case pairs the store's payload with the text for the server. A missing isSandbox gives
// isTest "0". The last payload has the shape of another store's, so no payment comes of it and
// nothing is sent.
TEST_F(PurchasesTest, EachStoreHasReceiptsOfItsOwn) {
  const struct {
    const char* payload;
    const char* forServer;
  } cases[] = {
      {R"({"receiptId": "r", "userId": "u", "isSandbox": true})",
       R"({"paymentType":"amazon","receiptId":"r","amazonUserId":"u","isTest":"1","sku":"coins_1","currency":"EUR"})"},
      {R"({"receiptId": "r", "userId": "u"})",
       R"({"paymentType":"amazon","receiptId":"r","amazonUserId":"u","isTest":"0","sku":"coins_1","currency":"EUR"})"},
      {R"({"json": "{}"})", ""}};
  TestWorld world;
  const auto store = std::make_shared<OtherStore>();
  IStore::SetCurrent(store);
  AmazonBillingBehaviorStore billing;
  Tasks tasks;
  for (const auto& [payload, forServer] : cases) {
    store->receipt = JsonObject{{"Payload", payload}}.ToString();
    std::string sent;
    const auto buy = [](AmazonBillingBehaviorStore * billing, std::string * sent) static->Task<> {
      // Comes first because the billing learns the currency from the products: "EUR" stands in the
      // expected text but not in the receipt.
      co_await billing->QueryInventory({"coins_1"});
      const BillingAnswer answer = co_await billing->BuyItem("coins_1", "");
      if (answer.payment) *sent = answer.payment->jsonForServer;
    };
    tasks.Run(buy(&billing, &sent));
    world.Pass(1);
    EXPECT_EQ(sent, forServer);
  }
  // Only the third case leaves an error, and it names the product without quoting the receipt.
  EXPECT_EQ(world.TakeErrors(), "[Billing]: the receipt of coins_1 can't be read\n");
}

// Start itself demands that the game is ready within its time. With a catalogue but no store the
// shop still counts as initialized, as an empty list is an answer. Without a catalogue it doesn't.
TEST_F(PurchasesTest, TheGameStartsWithoutAStoreOrACatalogue) {
  for (const std::string trouble : {"", "fail purchase.configuration 500", "hang purchase.configuration"}) {
    SCOPED_TRACE(trouble);
    backend::Server server;
    if (!trouble.empty()) server.Switch(trouble);
    Visit visit(server);
    visit.store->isThere = false;
    visit.Start();
    EXPECT_EQ(visit.Shop().IsInitialized(), trouble.empty());
    visit.world.TakeErrors();
  }
}

}  // namespace
}  // namespace commerce
