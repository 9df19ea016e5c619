/*
 * Plays the game's part and checks what reaches the analytics services' libraries. Recorders stand
 * in for those libraries and write their calls as short texts into one shared string, so a single
 * comparison covers both the content and the order across services. The fixture mounts the
 * settings and starts the manager with a context that reads the fixture's user. A test can then
 * change that user, step the world, log events and take the text.
 */
#include "AnalyticsManager.h"
#include "AnalyticsServices.h"
#include "GameAnalytics.h"
#include "engine/TestWorld.h"
#include "engine/content/SceneFiles.h"
#include "engine/content/TestContent.h"
#include "framework/device/AndroidJava.h"

namespace framework {
namespace {

// Outlives a single test, so the fixture's constructor has to empty it.
std::string sent;

struct AppsFlyerRecorder : IAppsFlyer {
  void SetIsDebug(bool isDebug) override { sent += isDebug ? "AF.debug " : ""; }
  void Init(const std::string& developerKey) override { sent += "AF.init:" + developerKey + " "; }
  void Start() override { sent += "AF.start "; }
  void UpdateServerUninstallToken(const std::string& token) override { sent += "AF.token:" + token + " "; }
  void SendEvent(const std::string& name, const std::map<std::string, std::string>& values) override {
    sent += "AF." + name + JsonObject::FromObject(values).ToString() + " ";
  }
};

struct FacebookRecorder : IFacebook {
  // An empty onInit stands for a library that is ready. It begins empty, so Init calls back at
  // once.
  State GetState() override { return onInit ? State::InitializationInProgress : State::Initialized; }
  void Init(std::function<void()> call) override {
    if (GetState() == State::Initialized)
      call();
    else
      onInit = call;
  }
  void ActivateApp() override { sent += "FB.activate "; }
  void LogAppEvent(const std::string& name, std::optional<float>) override { sent += "FB." + name + " "; }
  // Written in hundredths to keep decimals out of the text: 4.99 USD becomes 499USD.
  void LogPurchase(double amount, const std::string& currency) override {
    sent += "FB.purchase:" + std::to_string(int(amount * 100)) + currency + " ";
  }
  std::function<void()> onInit;
};

class GoogleRecorder : public engine::Component, public IGoogleAnalytics {
 public:
  void StartSession(const std::string& version) override { sent += "GA.start:" + version + " "; }
  void LogEvent(const std::string& category, const std::string& action, int64_t value) override {
    sent += "GA." + category + "." + action + std::to_string(value) + " ";
  }
  void LogScreen(const std::string& name) override { sent += "GA.screen:" + name + " "; }
  // Category, price, quantity and currency don't get into the text, so the expectations below say
  // nothing about them.
  void LogItem(const std::string& transactionId, const std::string& name, const std::string& sku,
               const std::string&, double, int64_t, const std::string&) override {
    sent += "GA.item:" + transactionId + "," + name + "," + sku + " ";
  }
  DESCRIBE(GoogleRecorder, (Component))
};
// The registered name is the key that templates/google.json uses, and the Google settings point to
// that template as ":google".
REGISTER(GoogleRecorder)

struct AnalyticsManagerTest : testing::Test {
  engine::TestWorld world;
  // Not initialized at first, so the context's IsReady is false until a test changes it.
  SlotsAnalyticsContext::User user{
      .isInitialized = false, .id = "17", .isTester = false, .defaultSocialNetworkName = "fb"};

  AnalyticsManagerTest() {
    sent.clear();
    auto& services = AnalyticsServices::Current();
    services.appsFlyer = std::make_shared<AppsFlyerRecorder>();
    services.facebook = std::make_shared<FacebookRecorder>();
    // Every Java call gets the same answer, 0.125. The Firebase calls are only recorded, while the
    // volume test reads the number as the music volume.
    AndroidJava::SetReceiver([](const auto&, const std::string& method, const JsonArray& arguments) -> Json {
      sent += "FA." + method + arguments.ToString() + " ";
      return 0.125;
    });
    world.assets.Mount(
        "",
        std::make_unique<engine::TestContent>(engine::TestContent::Files{
            {"templates/google.json", R"({"GoogleRecorder": {}})"},
            {"settings/appsflyer.json", R"({"class": "AppsFlyerAnalytics", "developerKey": "key"})"},
            {"settings/facebook.json", R"({"class": "FacebookAnalytics"})"},
            {"settings/firebase.json", R"({"class": "FirebaseAnalytics"})"},
            {"settings/google.json", R"({"class": "GoogleAnalytics", "GoogleAnalyticsPrefab": ":google"})"},
            {"settings/analytics.json", R"({"trackers": ["appsflyer", "facebook", "firebase", "google"]})"},
        }));
    // Comes last, when the services, the Java receiver and the settings are in place. The lambda
    // returns the fixture's user anew at each question, so the context sees what a test changes
    // later.
    world.assets.Find<AnalyticsManager>("analytics")
        ->Init(std::make_shared<SlotsAnalyticsContext>("1.2", [this] { return user; }));
  }
  // Also empties the text, so each expectation covers only what came since the one before.
  std::string Take() { return std::exchange(sent, ""); }
};

TEST_F(AnalyticsManagerTest, APurchaseReachesAllServices) {
  TrackGameEvent::SetUserId("17");
  TrackGameEvent::LogShowScreen("Lobby");
  world.Step(1);
  EXPECT_EQ(Take(), "") << "nobody is known yet";
  user.isInitialized = true;
  world.Step(1);
  // The screen was logged before the user was known, yet it arrives now, after the service's own
  // start calls. The services follow the order of the trackers in settings/analytics.json;
  // Facebook adds nothing for a screen.
  EXPECT_EQ(Take(),
            "AF.debug AF.init:key AF.start FA.setAnalyticsCollectionEnabled[true] FA.setUserId[\"17\"] "
            "FA.setCurrentScreen[\"Lobby\"] GA.start:1.2 GA.screen:Lobby ");

  // One purchase takes a different form in each service: AppsFlyer gets all its values as texts,
  // Firebase gets the numbers as numbers.
  TrackGameEvent::LogInAppPurchase("coins", 1, 4.99, "USD", "t1");
  EXPECT_EQ(
      Take(),
      R"(AF.af_purchase{"af_currency":"USD","af_quantity":"1","af_revenue":"4.99"} FB.purchase:499USD )"
      R"(FA.logEvent["ecommerce_purchase",{"quantity":1,"value":4.99,"currency":"USD","item_id":"coins",)"
      R"("item_name":"coins","transaction_id":"t1"}] GA.item:t1,coins,coins )");
  TrackGameEvent::LogInAppPurchase("coins", 1, 4.99, "USD", "");
  // Without a transaction id each of the four trackers reports an error of its own.
  EXPECT_EQ(world.TakeErrors(),
            "AppsFlyer transaction id is empty.\nFacebookAnalytics transaction id is empty.\n"
            "Firebase transaction id is empty.\nGoogleAnalytics transaction id is empty.\n");
  AnalyticsServices::Current().TokenRefresh.Fire("t2");
  // Only the end is compared, since the text hasn't been taken since the purchase above.
  EXPECT_TRUE(Take().ends_with("AF.token:t2 "));
}

TEST_F(AnalyticsManagerTest, ATesterIsNotCounted) {
  // An empty isTester means that the profile isn't known yet, and the context then answers true.
  user = {.isInitialized = true, .id = "17", .isTester = {}, .defaultSocialNetworkName = ""};
  world.Step(1);
  // Drops what the start of the services has sent.
  Take();
  TrackGameEvent::SetUserId("18");
  TrackGameEvent::LogInAppPurchase("coins", 1, 4.99, "USD", "t1");
  TrackGameEvent::LogLogin();
  // The new user id still goes to Firebase, but neither the purchase nor the login goes to any
  // service.
  EXPECT_EQ(Take(), "FA.setUserId[\"18\"] ");
}

struct VolumeRecorder : engine::Object, IMusicVolumeTracker {
  void TrackVolume(int volume) override { volumes.push_back(volume); }
  std::vector<int> volumes;
};

TEST_F(AnalyticsManagerTest, TheVolumeIsReportedOnce) {
  VolumeRecorder recorder;
  MusicVolumeAnalytics::UseTracker(&recorder);
  for (int spin = 0; spin < 5; ++spin) MusicVolumeAnalytics::OnSpin();
  // The third of the five spins reports. The volume 0.125 makes 12.5 percent, and the tie is
  // rounded to the even 12.
  EXPECT_EQ(recorder.volumes, std::vector{12});
}

}  // namespace
}  // namespace framework
