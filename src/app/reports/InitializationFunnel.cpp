/*
 * Queues the steps of a start and sends them to the server from one background task. The queue
 * belongs to the world and outlives the sessions, so steps may come before there is a session or
 * between two. A session first asks the server for an id, then takes the steps from the front and
 * repeats each until it gets a good reply. Errors in the log join the same queue until the success
 * mark is sent. Each start of the services replaces the session.
 */
#include "InitializationFunnel.h"

#include <algorithm>
#include <deque>

#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "framework/backend/BackendProviderEngine.h"
#include "framework/backend/PlatformNetwork.h"
#include "framework/device/Platform.h"
#include "framework/json/JsonText.h"
#include "framework/log/ExceptionLogger.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

namespace {

constexpr int API_VERSION = 1;

struct FunnelItem {
  std::string tag;
  std::string param;
  bool succesMarker = false;
  bool doneMarker = false;
};

// The longer the server fails, the less it is asked.
class Pause {
 public:
  // Gives the present pause and doubles the one after it, up to the longest: 5, 10, 20, 40, 60, 60
  // seconds.
  engine::Seconds Next() {
    constexpr double longest = 60;
    return engine::Seconds(std::exchange(_seconds, std::min(_seconds * 2, longest)));
  }

 private:
  double _seconds = 5;
};

// One start of the game, as the server knows it.
class Session : public engine::Object {
 public:
  Session(std::string apiUrl, std::string appVersion, std::deque<FunnelItem>& breadcrumbs)
      : _apiUrl(std::move(apiUrl)), _appVersion(std::move(appVersion)), _breadcrumbs(breadcrumbs) {
    _written = engine::World::Current().log.Written.Connect(OnWritten);
    // Comes last, when the fields that the task works with are set.
    _tasks.Run(SendAll());
  }

  // Also read by PostErrorBreadcrumb, which queues no more errors once it is true.
  bool successMarkSended = false;
  std::string uid;  // empty until it is known

 private:
  static void OnWritten(const engine::Log::Line& line);

  engine::Task<> SendAll();
  engine::Task<> Start();
  engine::Task<> Send(framework::Command command);
  engine::Task<engine::HttpReply> Post(framework::Command command);
  framework::Command DescribeStart() const;
  framework::Command DescribeStep(const FunnelItem& item) const;

  const std::string _apiUrl;
  const std::string _appVersion;
  // Owned by Funnel: what still waits here is left for the next session.
  std::deque<FunnelItem>& _breadcrumbs;
  // 0 until the server has given an id. Below 0, Send drops every command.
  int64_t _gameStartId = 0;
  // Set once a step with the done mark was handled; later steps with that mark are skipped.
  bool _done = false;
  engine::Connection _written;
  // Declared last and so destroyed first, while the fields that the running tasks use still exist.
  engine::Tasks _tasks;
};

// The session refers to the queue, so the queue is declared first and destroyed last.
struct Funnel {
  std::deque<FunnelItem> breadcrumbs;
  std::unique_ptr<Session> session;
};

}  // namespace

static const engine::PerWorld<Funnel> funnel;

void Session::OnWritten(const engine::Log::Line& line) {
  using enum engine::Log::Level;
  // Whatever is neither a plain line nor a warning counts as an error.
  if (line.level == Log || line.level == Warning) return;
  std::string text;
  // A message without a stack gives one line: "Boom" becomes "Boom\n".
  for (const std::string& part : {line.message, line.stack})
    if (!part.empty()) text += part + "\n";
  InitializationFunnel::PostErrorBreadcrumb(text);
}

engine::Task<> Session::SendAll() {
  // Every later command carries the id that this gets.
  co_await Start();
  while (true) {
    co_await engine::Until([this] { return !_breadcrumbs.empty(); });
    // Taken out of the queue before it is sent: while the send waits, Post may add steps and drop
    // the oldest.
    const FunnelItem item = std::move(_breadcrumbs.front());
    _breadcrumbs.pop_front();
    // Only a repeated done mark is held back. Steps without one are sent even after it.
    if (!item.doneMarker || !_done) co_await Send(DescribeStep(item));
    // The finish follows the step that brought it, once in a session. The flag is set after the
    // send, so errors that come up meanwhile are still queued.
    if (item.succesMarker && !successMarkSended) {
      co_await Send(
          framework::Command("systemCommands.gameLoading.finish",
                             JsonObject{{"api_version", API_VERSION}, {"id_loading", _gameStartId}}));
      successMarkSended = true;
    }
    // Set after the check above, or the first step with the mark would hold back itself.
    _done |= item.doneMarker;
  }
}

// Throws for each reply that holds no result for this command. Start runs it under a guard, so its
// id then stays 0 and it asks again.
static int64_t ReadGameStartId(const std::string& reply, int64_t commandId) {
  if (reply.empty()) throw framework::FormatError("JSON data not available");
  const auto json = framework::Json::Parse(reply);
  if (!json || !json->AsObject()) throw framework::FormatError("Parser return null for JSON:\n" + reply);
  const framework::BackEndResult pack(json->AsObject());
  if (pack.FatalError()) throw framework::InvalidOperationError(pack.ToString());
  const framework::CommandsResult results = pack.Result();
  const framework::CommandResult result = results ? results.GetResultById(commandId) : nullptr;
  if (!result) throw framework::KeyNotFoundError("id");
  if (result.Code() != 0) throw framework::InvalidOperationError(result.ToString());
  // A result without data gives 0 too, which makes Start ask again.
  return result.Data() ? result.Data().GetInt64("game_start_id") : 0;
}

engine::Task<> Session::Start() {
  for (Pause pause; _gameStartId == 0; co_await pause.Next()) {
    co_await engine::Until(framework::Platform::HasInternetConnection);  // the server is told of which kind
    // Made anew for each try, as the network may have changed. The reply is searched for the id of
    // this very command.
    const framework::Command command = DescribeStart();
    const engine::HttpReply reply = co_await Post(command);
    if (reply.IsGood())
      engine::World::Current().Guard([&] { _gameStartId = ReadGameStartId(reply.body, command.Id()); });
    // The pause comes before the loop looks at its condition: without this line, a start that went
    // well would still wait at least five seconds.
    if (_gameStartId != 0) co_return;
  }
}

// Repeats one command until the reply is good, without reading its body. SendAll waits for it,
// which keeps the steps in order.
engine::Task<> Session::Send(framework::Command command) {
  if (_gameStartId < 0) co_return;  // the server doesn't want to know
  for (Pause pause; !(co_await Post(command)).IsGood();) co_await pause.Next();
}

engine::Task<engine::HttpReply> Session::Post(framework::Command command) {
  // Each try waits for a connection first, so time spent offline doesn't lengthen the pauses.
  co_await engine::Until(framework::Platform::HasInternetConnection);
  co_return co_await engine::Http::Send({.address = _apiUrl,
                                         .body = framework::BackendProviderEngine::WriteRequest(command),
                                         .headers = {{"Content-Type", "application/json"}},
                                         .timeLimit = 15});
}

static std::string_view NetworkName() {
  switch (framework::Platform::InternetReachability()) {
    case engine::Reachability::ReachableViaCarrierDataNetwork:
      return "mobile";
    case engine::Reachability::ReachableViaLocalAreaNetwork:
      return "local";
    default:
      return "none";
  }
}

framework::Command Session::DescribeStart() const {
  JsonObject data = framework::ExceptionLogger::DescribeDevice();
  data.Set("api_version", API_VERSION);
  data.Set("platform", framework::Platform::Os());
  data.Set("npotSupport", true);
  data.Set("version", _appVersion);
  data.Set("network", NetworkName());
  return framework::Command("systemCommands.gameLoading.start", data);
}

// Called when the step is sent, not when it is posted: a step that waited carries the user id
// known by then.
framework::Command Session::DescribeStep(const FunnelItem& item) const {
  return framework::Command("systemCommands.gameLoading.step", JsonObject{{"api_version", API_VERSION},
                                                                          {"uid", uid},
                                                                          {"id_loading", _gameStartId},
                                                                          {"step", item.tag},
                                                                          {"param", item.param}});
}

void InitializationFunnel::Initialize(const std::string& apiUrl, const std::string& appVersion) {
  // A session has to be dropped with Reset before the next one is made.
  if (funnel->session) throw framework::InvalidOperationError("Already initialized");
  funnel->session = std::make_unique<Session>(apiUrl, appVersion, funnel->breadcrumbs);
}

// Ends the session with its tasks and its connection to the log. The queue stays.
void InitializationFunnel::Reset() { funnel->session.reset(); }

// While the server can't be reached, the oldest ones make room.
static void Post(FunnelItem item) {
  constexpr size_t mostThatWait = 200;
  auto& breadcrumbs = funnel->breadcrumbs;
  breadcrumbs.push_back(std::move(item));
  // One is added and at most one dropped, so the size never passes 200: the 201st pushes out the
  // first.
  if (breadcrumbs.size() > mostThatWait) breadcrumbs.pop_front();
}

void InitializationFunnel::PostBreadcrumb(std::string_view tag, std::string_view param) {
  Post({std::string(tag), std::string(param)});
}
void InitializationFunnel::PostBreadcrumbWithSuccessMark(std::string_view tag, std::string_view param) {
  Post({std::string(tag), std::string(param), true});
}
void InitializationFunnel::PostBreadcrumbWithSuccessAndDoneMark(std::string_view tag,
                                                                std::string_view param) {
  Post({std::string(tag), std::string(param), true, true});
}

void InitializationFunnel::PostErrorBreadcrumb(std::string_view text) {
  // Without a session errors are queued as well. Secrets are hidden before the text is stored:
  // "token=hush" waits as "token=...".
  if (!funnel->session || !funnel->session->successMarkSended) Post({"error", framework::HideSecrets(text)});
}

void InitializationFunnel::SetUserId(std::string_view uid) {
  // Kept in the session only: without one the id is dropped, and a new session begins with an
  // empty one.
  if (funnel->session) funnel->session->uid = uid;
}

// Each start of the services begins a new one.
static std::shared_ptr<engine::Object> Begin(const engine::Ref<SettingsPrefab>& settings) {
  // Initialize throws while there is a session, so the old one goes first.
  InitializationFunnel::Reset();
  InitializationFunnel::Initialize(settings->networkServiceSettings->ServerUrl(),
                                   settings->GetBuildVersion());
  // Holds nothing. The service has to return an object, while the session itself lives in the
  // funnel.
  return std::make_shared<engine::Object>();
}

static constexpr Service<engine::Object> funnelService{"funnel"};
// The settings give the server's address and the version, so they must be there before.
static const ServiceInitializer funnelInitializer(funnelService, Needs(ServiceProvider::settings), Begin);

}  // namespace app
