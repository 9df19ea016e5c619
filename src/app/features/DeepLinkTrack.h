#pragma once

#include <functional>
#include <optional>
#include <string>

#include "app/connection/IServerConnection.h"
#include "app/rewards/Bonus.h"

namespace app {

// Tells the server by which link the game was opened; there may be a gift for it.
class IDeepLinkTrack {
 public:
  virtual ~IDeepLinkTrack() = default;
  // Gives the bonus, one with only an error text, or nothing. An address that can't be read is an error.
  virtual void Track(const std::string& url, std::function<void(Bonus::Link)> onSuccess,
                     std::function<void(const std::string& error)> onError) = 0;
};

class DeepLinkTrack : public engine::Object, public IDeepLinkTrack {
 public:
  explicit DeepLinkTrack(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void Track(const std::string& url, std::function<void(Bonus::Link)> onSuccess,
             std::function<void(const std::string& error)> onError) override;

  // The last part of velmoraslots://promo/PROMO; nothing for an empty address.
  static std::optional<std::string> TokenOf(const std::string& url);

 private:
  IServerConnection& _serverConnection;
};

}  // namespace app
