/*
 * Sends the project, version, environment and platform as JSON to a settings address, and takes
 * the server's address from the reply. Run starts the request, and Read handles the reply and
 * fires OnComplete on success and failure alike.
 */
#include "ServerURLInitializer.h"

#include "framework/json/Json.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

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
  _isCompleted = true;
  _inProgress = false;
  // Only status 0 fails here; a reply with 404 goes on to ReadAnswer, where the body decides. This
  // also clears an earlier run's error.
  _error = reply.status == 0 ? reply.error : "";
  if (IsError())
    Log::Error("[ServerUrlInitializer] www error: {0}", _error);
  else
    ReadAnswer(reply.body);
  // Fired last, so that listeners find the flags, error and address set.
  OnComplete.Fire();
}

void ServerURLInitializer::ReadAnswer(const std::string& text) {
  try {
    Log::Trace("[SErverURLInitializer] response: {0}", text);
    const JsonObject answer(text);
    // The whole reply becomes the error text through the catch below. The qualifier is needed,
    // since plain Error names the method here.
    if (answer.GetString("status") != "ok") throw framework::Error(text);
    _serverUrl = answer.GetObject("data").GetString("urlApi");
  } catch (const std::exception& error) {
    _error = error.what();
    Log::Error(_error);
  }
}

}  // namespace framework
