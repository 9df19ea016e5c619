#pragma once

#include <optional>

#include "CollectionConfiguration.h"
#include "app/connection/CommandReply.h"

namespace events::collections {

// A card from a pack.
struct CollectionUnpackEntry {
  std::string collection;
  std::string card;
  bool isAlreadyCollected = false;
  int64_t compensation = 0;  // coins for a card that the player already has
  DESCRIBE(CollectionUnpackEntry, (), collection, card, isAlreadyCollected, compensation)
};

struct CollectionUnpackResult {
  std::vector<CollectionUnpackEntry> entries;  // all of them, in the order of the others
  std::vector<CollectionUnpackEntry> newEntries;
  std::vector<CollectionUnpackEntry> duplicateEntries;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(CollectionUnpackResult, (), entries)
};

struct CollectionClaimResult {
  int x2Exp = 0;  // seconds of doubled experience
  int64_t coins = 0;
  std::string unlockedSlot;
  DESCRIBE(CollectionClaimResult, (), x2Exp, coins, unlockedSlot)
};

// The collections that the game can show; none stands for all.
using CollectionCodes = std::optional<std::vector<std::string>>;

// Asks for the collections. The reply is good until something gives cards or packs.
class GetCollectionConfigurationCommand {
 public:
  explicit GetCollectionConfigurationCommand(app::IServerConnection& serverConnection);
  void GetConfiguration(std::function<void(std::shared_ptr<const CollectionConfiguration>)> onSuccess,
                        app::CommandReply::OnError onError, const CollectionCodes& collectionCodes) const;

 private:
  app::IServerConnection& _serverConnection;
};

class CollectionUnpackCommand {
 public:
  explicit CollectionUnpackCommand(app::IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void Unpack(std::function<void(std::shared_ptr<const CollectionUnpackResult>)> onSuccess,
              app::CommandReply::OnError onError, const CollectionCodes& collectionCodes) const;

 private:
  app::IServerConnection& _serverConnection;
};

class CollectionUnpackAllCommand {
 public:
  explicit CollectionUnpackAllCommand(app::IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void UnpackAll(std::function<void(std::shared_ptr<const CollectionUnpackResult>)> onSuccess,
                 app::CommandReply::OnError onError, const CollectionCodes& collectionCodes) const;

 private:
  app::IServerConnection& _serverConnection;
};

class CollectionClaimCommand {
 public:
  explicit CollectionClaimCommand(app::IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void Claim(std::function<void(std::shared_ptr<const CollectionClaimResult>)> onSuccess,
             app::CommandReply::OnError onError, const std::string& collectionCode) const;

 private:
  app::IServerConnection& _serverConnection;
};

}  // namespace events::collections
