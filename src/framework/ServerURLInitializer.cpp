/*
 * Asks a settings server for the address of the game's API. Run sends the project, version and
 * environment; Read takes the reply, keeps either the address or an error, and then fires
 * OnComplete.
 */
#include "ServerURLInitializer.h"

#include "Errors.h"
#include "Json.h"
#include "Log.h"

namespace framework {

void ServerURLInitializer::Run(std::string_view project, std::string_view readableVersion, bool isDebug) {
  const std::string body = JsonObject{
      {"project", project},
      {"version", readableVersion},
      {"env", isDebug ? "debug" : "release"},
      {"platform", "android"}}.ToString();
  Log::Trace("[SErverURLInitializer] send: {0}", body);
  _inProgress = true;
  _call =
      engine::Http::Send({.address = _settingsUrl, .body = body}, IfAlive(this, &ServerURLInitializer::Read));
}

void ServerURLInitializer::Terminate() {
  _inProgress = false;
  _call.Abort();
}

void ServerURLInitializer::Read(const engine::HttpReply& reply) {
  // Completed means answered, not successful: a failure sets it too, so listeners have to look at
  // the error. A failure leaves the earlier _serverUrl as it was.
  _isCompleted = true;
  _inProgress = false;
  _error.clear();
  try {
    if (reply.status == 0) throw framework::Error("[ServerUrlInitializer] www error: " + reply.error);
    Log::Trace("[SErverURLInitializer] response: {0}", reply.body);
    const JsonObject answer(reply.body);
    if (answer.GetString("status") != "ok") throw framework::Error(reply.body);
    _serverUrl = answer.GetObject("data").GetString("urlApi");
  } catch (const std::exception& error) {
    _error = error.what();
    Log::Error(_error);
  }
  // Fired outside the try, so what a listener throws isn't taken for a failed reply.
  OnComplete.Fire();
}

}  // namespace framework
