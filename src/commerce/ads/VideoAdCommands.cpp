/*
 * Sends the three ad commands to the server and turns each reply into a configuration. All of them
 * read it with ReadConfig, which numbers the questions, so that whoever gets the configurations
 * can tell an older one from a newer one.
 */
#include "VideoAdCommands.h"

#include "app/connection/CommandReply.h"
#include "app/connection/CommandsUtils.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace commerce {

using namespace app;
using framework::JsonObject;

VideoAdCommands::VideoAdCommands(IServerConnection& serverConnection) : _serverConnection(serverConnection) {
  // A kept reply to ad.config is out of date once a video is tracked or the balance changes, so
  // these commands clear it.
  auto& reply = serverConnection.Cache().GetOrCreateEntryForCommand("ad.config");
  reply.clearOnCommands.insert("ad.track");
  CommandsUtils::AddUserBalanceChangeCommands(reply.clearOnCommands);
}

auto VideoAdCommands::ReadConfig() {
  // The number is taken when the question is put, not when the reply is read. If question 4 is
  // answered after question 5, its configuration still carries the 4.
  return [question = ++_questions](const JsonObject& data) -> AdConfig::Link {
    const auto config = AdConfig::ParseAdConfig(data);
    // Thrown so that onSuccess never gets an empty configuration.
    if (!config) throw framework::FormatError("The reply has no configuration of ads");
    config->question = question;
    return config;
  };
}

void VideoAdCommands::GetAdConfig(OnConfig onSuccess, OnError onError) {
  CommandReply::Ask(_serverConnection, "ad.config", {}, ReadConfig(), std::move(onSuccess),
                    std::move(onError));
}

void VideoAdCommands::ClaimReward(OnConfig onComplete, OnError onError) {
  CommandReply::Ask(_serverConnection, Change("ad.claimReward"), {}, ReadConfig(), std::move(onComplete),
                    std::move(onError));
}

void VideoAdCommands::AdTrack(AdTrackType trackType, OnConfig onComplete, const std::string& source,
                              const std::string& providerId, const std::string& serverId, OnError onError) {
  // Exactly one of the three flags is 1: Start sends add 0, start 1, complete 0.
  const auto flag = [trackType](AdTrackType type) { return trackType == type ? 1 : 0; };
  // Serves a reply that can't be read, a call that fails and a call that can't be made, so each is
  // logged before the caller hears of it.
  const CommandReply::OnError noteError = [onError = std::move(onError)](const std::string& error) {
    framework::Log::Trace("videoAdManager: video ad adTrack error:{0}", error);
    engine::Fire(onError, error);
  };
  const JsonObject arguments{{"add", flag(AdTrackType::Add)},
                             {"start", flag(AdTrackType::Start)},
                             {"complete", flag(AdTrackType::Complete)},
                             {"source", source},
                             {"provider", providerId},
                             {"id", serverId}};
  // While services start, such a command is refused.
  CommandReply::Succeeds(
      [&] {
        _serverConnection.Call("ad.track", arguments,
                               CommandReply::Success(ReadConfig(), std::move(onComplete), noteError),
                               CommandReply::Failure(noteError));
      },
      noteError);
}

}  // namespace commerce
