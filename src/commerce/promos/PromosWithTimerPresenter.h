#pragma once

#include <set>

#include "Promos.h"
#include "app/features/EventPresenter.h"

namespace commerce {

// The offers for new players, which stand for some time. The lobby has a button for them.
class PromosWithTimerPresenter : public app::EventPresenter<std::vector<PromoData>> {
 public:
  explicit PromosWithTimerPresenter(engine::Ref<app::IServerConnection> connection)
      : _connection(std::move(connection)) {}

  bool HasPromo() const;  // that the player can still buy
  // Shortly before the end of one that ran for longer, whenever the server was last asked.
  bool EndsSoon(const PromoData& promo) const;
  void OpenPromo(int id);
  bool InProgress() const { return _asking.IsRunning(); }  // the server is asked right now

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> Ask(OnConfig onSuccess, OnFailure onError);

  engine::Ref<app::IServerConnection> _connection;
  std::set<int> _longOnes;
  engine::TaskHandle _asking;
  engine::Tasks _tasks;
};

}  // namespace commerce
