#pragma once

#include "sibling/canal/DuskwaterServiceWithServer.h"

namespace sibling::canal {

// A kind of tokens. Quests bring them, and the fortune teller takes them.
struct FortuneTellerTokenClass {
  int id = 0;
  std::string code;  // of its picture
  DESCRIBE(FortuneTellerTokenClass, (), id, code)
};

struct FortuneTellerToken {
  int id = 0;  // of its kind
  int count = 0;
  DESCRIBE(FortuneTellerToken, (), id, count)
};
int CountOf(const std::vector<FortuneTellerToken>& tokens, int id);

struct FortuneTellerPrediction {
  int id = 0;
  int level = 0;  // the lowest comes first
  int64_t reward = 0;
  std::string textOnCard;
  std::vector<FortuneTellerToken> cost;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(FortuneTellerPrediction, (), id, level, reward, (textOnCard, text_on_card), cost)
};

struct FortuneTellerPredictionStatus {
  FortuneTellerPrediction prediction;
  bool received = false;
};

// What the player has in this period.
struct FortuneTellerStatus {
  std::vector<FortuneTellerToken> tellerTokens;
  std::vector<FortuneTellerPredictionStatus> predictionStatuses;  // by their levels
  app::Countdown validTill;
  int64_t bonus = 0;  // which reminders promise
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(FortuneTellerStatus, (), (tellerTokens, user_tokens), (validTill, ttl), bonus)

  const FortuneTellerPrediction* GetNextPrediction() const;  // none once all are received
  bool IsEnoughTokens(const std::vector<FortuneTellerToken>& cost) const;
  bool CanMadeNextPrediction() const;
  bool IsReceived(int predictionId) const;
};

struct FortuneTellerState : events::EventState {
  std::vector<FortuneTellerTokenClass> allTokens;
  std::vector<FortuneTellerPrediction> allPredictions;
  FortuneTellerStatus status;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(FortuneTellerState, (EventState), (allTokens, tokens), (allPredictions, predictions))

  FortuneTellerStatus ReadStatus(const framework::JsonObject& reply) const;
};

// What the fortune teller has just told.
struct ToldFortune {
  explicit ToldFortune(const FortuneTellerPrediction& prediction);

  const FortuneTellerPrediction prediction;
  const ui::SureRewards coins;
};

// Tells fortunes for tokens, a few in each period. When that is over, the next one is asked for.
class DwFortuneTeller : public DuskwaterServiceWithServer<FortuneTellerState> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwFortuneTeller& Current() { return app::PresenterOf<DwFortuneTeller>(); }

  bool CanMadeNextPrediction() const { return Running() && Now().status.CanMadeNextPrediction(); }
  int64_t CountOf(int tokenId) const;
  std::string PictureOf(int tokenId) const;

  // Buys the next one. The callback gets nothing when it isn't told, and the player knows why.
  using OnTold = std::function<void(std::shared_ptr<const ToldFortune>)>;
  void MakePrediction(OnTold onEnd);
  bool IsTelling() const { return _telling.IsRunning(); }

  void RequestInitialConfig() override;

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  State WithStatus(const framework::JsonObject& reply) const;
  engine::Task<> FollowPeriods();
  engine::Task<> Tell(FortuneTellerPrediction next, OnTold onEnd);

  engine::TaskHandle _periods, _telling;
};

}  // namespace sibling::canal
