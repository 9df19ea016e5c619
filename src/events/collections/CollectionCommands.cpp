/*
 * Sends the album's commands to the server and turns the replies into typed results. Each command
 * object holds just a reference to the connection, which must outlive it, and hands its callbacks
 * on to CommandReply::Ask. Fetching the configuration is a plain question whose reply may be
 * cached; unpacking and claiming are wrapped in Change.
 */
#include "CollectionCommands.h"

#include "app/connection/RequireMembers.h"

namespace events::collections {

using namespace app;
using framework::JsonObject;

// Only entries is described for reading, so the other two lists are derived from it here, and
// entries must be filled before this runs. With A new, B known and C new, newEntries becomes A, C
// and duplicateEntries becomes B. It appends, so a second run on the same object would double both
// lists.
void CollectionUnpackResult::OnRead(const JsonObject& reply) {
  RequireMembers(reply, {"entries"});
  for (const CollectionUnpackEntry& entry : entries)
    (entry.isAlreadyCollected ? duplicateEntries : newEntries).push_back(entry);
}

GetCollectionConfigurationCommand::GetCollectionConfigurationCommand(IServerConnection& serverConnection)
    : _serverConnection(serverConnection) {
  // A command that starts to give cards or packs has to be added to this list, or the cached reply
  // outlives the change. The list is assigned, not extended, so building this object anew for each
  // request doesn't make it grow.
  serverConnection.Cache().GetOrCreateEntryForCommand("collection.configuration").clearOnCommands = {
      "slot.spin",         "x_slots.spin",     "y_slots.spin",     "collection.unpackAll",
      "collection.unpack", "collection.claim", "purchase.confirm", "vip.bonusClaim",
      "mission.claim",     "adminBonus.claim", "deepLink.track"};
}

void GetCollectionConfigurationCommand::GetConfiguration(
    std::function<void(std::shared_ptr<const CollectionConfiguration>)> onSuccess,
    CommandReply::OnError onError, const CollectionCodes& collectionCodes) const {
  CommandReply::Ask(_serverConnection, "collection.configuration", {{"collections", collectionCodes}},
                    CommandReply::Read<CollectionConfiguration>, std::move(onSuccess), std::move(onError));
}

void CollectionUnpackCommand::Unpack(
    std::function<void(std::shared_ptr<const CollectionUnpackResult>)> onSuccess,
    CommandReply::OnError onError, const CollectionCodes& collectionCodes) const {
  CommandReply::Ask(_serverConnection, Change("collection.unpack"), {{"collections", collectionCodes}},
                    CommandReply::Read<CollectionUnpackResult>, std::move(onSuccess), std::move(onError));
}

void CollectionUnpackAllCommand::UnpackAll(
    std::function<void(std::shared_ptr<const CollectionUnpackResult>)> onSuccess,
    CommandReply::OnError onError, const CollectionCodes& collectionCodes) const {
  CommandReply::Ask(_serverConnection, Change("collection.unpackAll"), {{"collections", collectionCodes}},
                    CommandReply::Read<CollectionUnpackResult>, std::move(onSuccess), std::move(onError));
}

void CollectionClaimCommand::Claim(
    std::function<void(std::shared_ptr<const CollectionClaimResult>)> onSuccess,
    CommandReply::OnError onError, const std::string& collectionCode) const {
  // The result lies one level down, under "reward", so the plain Read that the other commands use
  // would look for its members in the wrong object.
  const auto read = [](const JsonObject& reply) {
    RequireMembers(reply, {"reward"});
    return CommandReply::Read<CollectionClaimResult>(reply.GetObject("reward"));
  };
  CommandReply::Ask(_serverConnection, Change("collection.claim"), {{"collection", collectionCode}}, read,
                    std::move(onSuccess), std::move(onError));
}

}  // namespace events::collections
